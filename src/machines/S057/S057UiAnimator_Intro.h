#pragma once
#include "engine/Animation.h"

namespace tessarine {

// The scenery: the herd that runs past as the machine opens, and the night of the free games.
class S057UiAnimator_Intro : public engine::Component {
 public:
  bool IsEndIntro() const { return isEndIntro; }
  bool IsFreeGame() const { return isFreeGame; }  // their scenery is up
  void StartFreeGame();
  void EndFreeGame();

  // ---- called by the clips ----
  void EndIntro();
  void StartFreeGameBGM();

  engine::Ref<engine::Animator> ani_mode;

 private:
  void play(const char* clip);

  bool isEndIntro = false, isFreeGame = false;
};

}  // namespace tessarine
