#pragma once
#include <cstdint>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/CountUp.h"

namespace tessarine {

class S013ReelMachine;

// The werewolf, the moon above him and the window with the free games' total. His clips say when the box of
// reels sinks and when his marks appear.
class S013Animator : public engine::Component {
 public:
  // ---- told by the reels ----
  void comeIn();
  void cheer();
  void FreeSymbolFind(int count);  // so many free symbols have landed
  void DirectFreeGame();           // all of them at once
  void FreeSymbolInit();           // nothing came of them
  void StartFreeGame();
  void EndFreeGame();
  void FreeStartAttack();
  void AngryModeStart();
  void AngryModeEnd();
  void SetFreeGameResult(std::uint64_t coins);
  void SetMoney(std::uint64_t coins);

  // ---- told by his clips ----
  void FreeStartAttackEnd();
  void ReelAttackSound();
  void FreeWildSet();
  void AngryAttackPlay();
  void AngryModeWildSet();
  void AngryTextSound();
  void ReelBoxScreenOff();
  void WolfFireSound();

  bool IsAngryMode = false;
  engine::Ref<S013ReelMachine> reelmachine;
  engine::Ref<engine::Animator> uiAnimator;
  engine::Ref<engine::ClipPlayer> moon;
  engine::Ref<engine::Text> moneyText;
  engine::Ref<engine::Animator> ani_multiply;  // may be none

 private:
  static constexpr int reveals = 8;  // of an angry attack: by then all marks are there

  int freeWildActive = 0;  // reveals so far
  int freeWild = -1;       // the last mark that is there
  CountUp total_{*this};
};

}  // namespace tessarine
