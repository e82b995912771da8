#pragma once
#include "engine/Animation.h"

#include "slot/hooks/BaseSlot.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

class PickBoard;

// Witch's Kitchen. Bonus symbols let the player pick a potion, which holds free games, and after them a ring,
// which multiplies all that they have won.
class S011 : public BaseSlot {
 public:
  S011() : BaseSlot(hookData()) {}
  static const HookData& hookData();

  void step() override;
  void OnSlotSpinStart() override;
  void OnSlotSpinStop() override;
  void OnSlotWinFreeSpin() override;
  void OnSlotWinBonus() override;
  void OnSlotResultFreeSpin() override;
  void RecieveAnimationSpecialEvent(const std::string& event, engine::Object& source) override;
  void OnShowNormalWin(std::uint64_t price) override;
  void OnCloseWinPopup() override;

  void OnClickFreegameItem(int place);
  void OnClickBonusItem(int place);
  void ShowBonusWin();  // by a ring's clip, once the total has been multiplied

  engine::Ref<PickBoard> freegamePick, bonusPick;  // potions and rings
  engine::Ref<engine::Animator> animator;          // of both choices
  engine::Ref<engine::Animator> spinAni;
  engine::Ref<engine::Text> freespinText;                  // free games in the potion
  engine::Ref<engine::Text> resultText, powText, sumText;  // their total, the multiplier, and what it makes
  engine::Ref<engine::Animator> ani_multiply;              // where a booster doubles that; may be none
  engine::Ref<engine::Object> normalWin;
  engine::Ref<engine::Text> winPrice;
  float MAX_SELECT_TIME = 10;  // seconds to choose in

 private:
  void calmReels();  // no big wild stays
  void StartPickGame();
  void lay(std::vector<std::uint64_t> games, std::vector<std::uint64_t> times);
  void multiply(std::uint64_t times);
  void endBonus();
  void celebrate();

  CountUp sum_{*this};
  bool isSumDue_ = false;
};

}  // namespace tessarine
