/*
 * Plays a clip for each change of the scenery and keeps two flags that tell how far it has come;
 * the clips call EndIntro and StartFreeGameBGM by the names declared at the end.
 */
#include "machines/S057/S057UiAnimator_Intro.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void S057UiAnimator_Intro::play(const char* clip) {
  if (ani_mode) ani_mode->play(clip);
}

void S057UiAnimator_Intro::EndIntro() {
  isEndIntro = true;
  play("S057_Mode_Idle");
}

void S057UiAnimator_Intro::StartFreeGame() {
  isFreeGame = true;
  play("S057_Mode_Free_In");
}

void S057UiAnimator_Intro::EndFreeGame() {
  // Falls as the clip begins, so IsFreeGame() is false while the scenery still leaves.
  isFreeGame = false;
  play("S057_Mode_Free_Out");
}

void S057UiAnimator_Intro::StartFreeGameBGM() {
  playMusic({"02_BGM_FREESSPIN_BUFFALO.ogg"});
}

static const engine::Class<S057UiAnimator_Intro> declared("S057UiAnimator_Intro", [](auto& c) {
  c.field("ani_mode", &S057UiAnimator_Intro::ani_mode);
  c.method("EndIntro", &S057UiAnimator_Intro::EndIntro);
  c.method("StartFreeGameBGM", &S057UiAnimator_Intro::StartFreeGameBGM);
});

}  // namespace tessarine
