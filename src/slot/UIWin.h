#pragma once
#include <cstdint>
#include <string>

#include "engine/Animation.h"
#include "engine/Callback.h"
#include "engine/Draw.h"

#include "slot/CountingSound.h"
#include "slot/WinType.h"

namespace tessarine {

// A machine's panel for the total of its free games and other awards. It counts up, doubles with a
// booster in use, stays a while and hides itself.
class UIWin : public engine::Component {
 public:
  void created() override;
  void step() override;
  void destroyed() override;

  // Kinds from Jackpot on are in coins, the others multiples of the line bet.
  virtual void ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                       const std::string& countingSound, engine::Callback<> callback, int length);
  void ShowWin(std::uint64_t winChip, const std::string& countingSound, float duration, int length,
               bool b2xBoosterPass);
  void HideWinPopup();
  void HideNow();  // a new spin doesn't wait for the panel to fade
  void WinCountSkip();
  void PlayCouningSound();
  void StopCouningSound();

  bool is2XBoosterEffect() const { return m_bIs2XBoosterEffect; }
  void is2XBoosterEffect(bool due);  // never while free games are left

  engine::Ref<engine::Object> goWin;
  engine::Ref<engine::Image> imageBonus;  // may be none
  engine::Ref<engine::Text> textWinChip;
  engine::Ref<engine::Animator> ani_multiply;  // may be none
  std::string countingSound = "se_chipcount";
  bool isStartNumberEffect = false, isEndNumberEffect = false;
  float timer = 0, timer_twice = 0;
  WinType winType = WinType::None;
  int length = 0;
  float duration = 0;
  float rest = 2;  // seconds that it stays after its count
  std::uint64_t startChip = 0, winChip = 0;

 protected:
  void start(std::uint64_t coins, float duration);
  void count(std::uint64_t from, std::uint64_t to, float duration);
  void write(std::uint64_t coins);

  engine::Vec3 textLocalScale;
  engine::Callback<> callback;

 private:
  void showDoubling();

  bool m_bIs2XBoosterEffect = false;
  CountingSound sound_{"se_chipcount"};
};

}  // namespace tessarine
