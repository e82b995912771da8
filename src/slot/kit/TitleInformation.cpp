/*
 * Switches an information bar between a welcome, the machine's title and neither, by two flags of
 * its animator. Changes of state go through ChangeInfoAnimator, which passes on only real ones.
 * While a popup covers the bar, step() turns both off, and it brings the title back afterwards.
 */
#include "slot/kit/TitleInformation.h"

#include "engine/Class.h"

#include "rewards/ProcReward.h"

namespace tessarine {

void TitleInformation::created() {
  ClassicInformation::created();
  mask = get<engine::Mask>();
}

void TitleInformation::shown() {
  // Sent directly, since ChangeInfoAnimator would ignore a state that hasn't changed.
  animate();
}

void TitleInformation::step() {
  ClassicInformation::step();
  const bool covered = mask && !mask->enabled() && ProcReward::IsPopup();
  if (covered) {
    maskCheck = true;
    ChangeInfoAnimator(State::Off);
  } else if (maskCheck) {
    // Cleared so that the title returns once; otherwise TitleInfo would hide the bar's messages
    // again in each step.
    maskCheck = false;
    TitleInfo();
  }
}

// ---- welcome and title ----

void TitleInformation::ChangeInfoAnimator(State state) {
  if (state == this->state) return;
  this->state = state;
  animate();
}

void TitleInformation::animate() {
  if (!ani) return;
  ani->setBool("IsWelcome", state == State::Welcome);
  ani->setBool("IsTitle", state == State::Title);
  ani->step();  // at once: a message stands in its place
}

void TitleInformation::HideAll() {
  ChangeInfoAnimator(State::Off);
  isCheckPressSpin = false;
  ClassicInformation::HideAll();
}

void TitleInformation::Welcome() {
  // Comes first, since it sets the state to Off and would undo the welcome.
  HideAll();
  ChangeInfoAnimator(State::Welcome);
  CheckPressSpinToPlay(true, welcome);
}

void TitleInformation::SpinStarts() {
  ClassicInformation::SpinStarts();
  TitleInfo();
}

void TitleInformation::TitleInfo() {
  HideAll();
  ChangeInfoAnimator(State::Title);
}

static const engine::Class<TitleInformation, ClassicInformation> declared("TitleInformation", [](auto& c) {
  c.field("ani", &TitleInformation::ani);
  c.field("welcome", &TitleInformation::welcome);
});

}  // namespace tessarine
