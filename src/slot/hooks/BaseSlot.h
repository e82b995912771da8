#pragma once
#include <string>

#include "slot/hooks/HookData.h"
#include "slot/kit/PanelSlot.h"

namespace tessarine {

class BaseNeonsignEffect;
class BaseReelMachine;
struct AnimationEvent;

// The root of a machine whose rounds run on hooks: the round is always the same, and the machine adds what
// happens at its moments. It derives this, BaseReel and BaseSymbol; its reel set is a BaseReelMachine.
//
// Clips end a feature: SendEvent "EnableSpin" lets the next spin come, "ShowWinPopup" celebrates first.
class BaseSlot : public PanelSlot {
 public:
  explicit BaseSlot(const HookData& data) : PanelSlot(data), data(data) {}

  void started() override;
  void step() override;
  void Init() override;
  void HideNeonsign() override;
  void OnClickSpinButton() override;
  void OnClickAutoButton() override;
  void OnSpinResponseSuccess(IWebResponse& answer) override;
  void RecieveAnimationEvent(const AnimationEvent& event);
  void startMusic();  // of the base game

  // ---- hooks, in the order of a round ----
  virtual void OnSlotSpinStart() {}       // all reels have started
  virtual void OnResponseSuccess() {}     // the reels know on what they land
  virtual void OnSlotSpinStop() {}        // all have landed
  virtual void OnSlotWinFreeSpin() {}     // also during free games; SetEnableSpin() starts the first one
  virtual void OnSlotWinBonus() {}        // the bonus, and the way back to the round, are the machine's
  virtual void OnSlotResultFreeSpin() {}  // free games are over; a clip leads back to the round
  virtual void RecieveAnimationSpecialEvent(const std::string&, engine::Object&) {}  // of a clip
  virtual void OnShowNormalWin(std::uint64_t) {}                                     // nobody calls these two
  virtual void OnCloseWinPopup() {}

  const HookData& data;
  engine::Ref<BaseReelMachine> reelMachine;
  engine::Ref<BaseNeonsignEffect> neonsignEffect;
  int reelRows = 0;                  // of each of `reelSets` reels
  engine::Vec2 symbolSize, spacing;  // of a cell, and between two

 protected:
  void playOn() override { OnClickSpinButton(); }
  void stopReels() override;
  void spinAgain() override;
  void failReels() override;
  void spinFailed() override;

 private:
  void startSpin(bool takesBet);
  void goOn();

  bool isSpinDue_ = false;  // the machine's own press was refused
  bool isUnread_ = false;   // the answer came, but couldn't be shown
};

}  // namespace tessarine
