#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/ClipSounds.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

class S054ReelMachine;

// Hands the machine's moments to its animators; their clips call back what goes with a picture.
class S054Animator : public ClipSounds {
 public:
  void SetRespinCount(int count);  // spins that the genie still holds
  void RespinEvent(bool active);
  void WinFree();
  void SetGameMode(bool freeGame);
  void FreeGameEndPopup();  // what the free games have brought

  // ---- told by clips ----
  void ShowBonusPopup();
  void ReSpinBGMSoundStart();
  void FristReelLineEffect();  // the second reel is awaited
  void FreeGameTotalPayout();  // counts up
  void SlotChageState_FreeGameResult();

  engine::Ref<S054ReelMachine> reelmachine;
  engine::Ref<engine::Animator> aniEvent;  // respin, free games won, their total
  engine::Ref<engine::Animator> aniMode;   // base or free games
  engine::Ref<engine::Text> textCredit;
  engine::Ref<engine::Animator> ani_multiply;  // of a booster

 private:
  CountUp total_{*this};
};

}  // namespace tessarine
