/*
 * Turns calls about hearts and wheel slices into animator parameters, and leaves the movement to
 * the clips. Showing picks the paid or the free art by the state of the game at that moment.
 * Hiding puts out both, so the two calls need not fall in the same kind of game. A separate
 * component reads the disc's angle at each step and bends the arrow from it.
 */
#include "machines/S044/S044UiAnimator.h"

#include <algorithm>
#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

void light(const S044UiAnimator::Animators& art, bool isOn) {
  for (const auto& piece : art) piece->setBool("IsWin", isOn);
}

// A slice outside the list is passed over, so -1, for no slice, lights nothing.
void light(const S044UiAnimator::Animators& slices, int slice, bool isOn) {
  if (slice >= 0 && slice < static_cast<int>(slices.size())) slices[slice]->setBool("IsWin", isOn);
}

}  // namespace

// ---- the wheel ----

void S044UiAnimator::BonusGameStart(int slice) {
  playSound("se_bonusstart");
  // The number goes in before the trigger, so that the spin finds its slice already set.
  wheel_ani->setInteger("IsWheelNum", slice);
  wheel_ani->setTrigger("IsWheelSpin");
}

void S044UiAnimator::BonusGameResult() {
  wheel_ani->setTrigger("change_wheel");
}

void S044UiAnimator::BonusGameEnd() {
  wheel_ani->setTrigger("IsFreeEnd");
}

// ---- what lights up; free games may begin or end while it is lit ----

S044UiAnimator::Animators S044UiAnimator::artOf(int hearts, bool isFree) const {
  // One heart has a single animator, wrapped in a list here; a count outside 1 to 3 gives an empty
  // list, and light() then does nothing.
  switch (hearts) {
    case 1:
      return {isFree ? free_symbol1_ani : symbol1_ani};
    case 2:
      return isFree ? free_symbol2_ani : symbol2_ani;
    case 3:
      return isFree ? free_symbol3_ani : symbol3_ani;
    default:
      return {};
  }
}

void S044UiAnimator::ShowWinSymbol(int hearts) {
  light(artOf(hearts, slotInfo().IsRemainFreeGames()), true);
}

void S044UiAnimator::HideWinSymbol(int hearts) {
  for (const bool isFree : {false, true}) light(artOf(hearts, isFree), false);
}

void S044UiAnimator::ShowWinFree(int slice) {
  light(slotInfo().IsRemainFreeGames() ? arrFree_freeGames_ani : arrFreeGames_ani, slice, true);
}

void S044UiAnimator::HideWinFree(int slice) {
  for (const auto& slices : {arrFreeGames_ani, arrFree_freeGames_ani}) light(slices, slice, false);
}

void S044UiAnimator::JackpotWin(int hearts, bool isOn) {
  // The parameter is named after the count itself: 9 hearts switch the bool "9".
  jackpot_ani->setBool(std::to_string(hearts), isOn);
}

// The arrow over the wheel: every peg that passes bends it aside, and lets it go with a tick.
class S044Pointer : public engine::Component {
 public:
  void step() override {
    static constexpr float pegs = 21, bend = 32;
    // Pegs passed so far, 360 / 21 or about 17.1 degrees apart. The half puts angle 0 midway
    // between two of them, so a disc at rest there doesn't tick.
    const float passed = 0.5f - disc->angle() / 360 * pegs;
    const float seconds = engine::Clock::delta();
    sinceTick_ += seconds;
    if (std::floor(passed) != lastPeg_ && sinceTick_ > 0.06f) {  // faster ones melt into one another
      sinceTick_ = 0;
      playSound("se_pin");
    }
    // Kept up even when the tick was left out, so a peg that came too soon is dropped and not
    // heard late.
    lastPeg_ = std::floor(passed);
    // The arrow is pushed over the last 0.4 of the way to a peg: at 3.8 passed it stands at 0.2 /
    // 0.4 * 32 = 16 degrees.
    const float pushed = std::max(0.0f, passed - lastPeg_ - 0.6f) / 0.4f * bend;
    // Unpushed, it falls back by 192 degrees a second, a sixth of a second from full bend, and
    // never below 0.
    object().setAngle(std::max(pushed, object().angle() - 6 * bend * seconds));
  }

  engine::Ref<engine::Object> disc;

 private:
  float lastPeg_ = 0, sinceTick_ = 0;
};

static const engine::Class<S044UiAnimator, ClipSounds> declared("S044UiAnimator", [](auto& c) {
  c.field("wheel_ani", &S044UiAnimator::wheel_ani);
  c.field("jackpot_ani", &S044UiAnimator::jackpot_ani);
  c.field("symbol1_ani", &S044UiAnimator::symbol1_ani);
  c.field("symbol2_ani", &S044UiAnimator::symbol2_ani);
  c.field("symbol3_ani", &S044UiAnimator::symbol3_ani);
  c.field("free_symbol1_ani", &S044UiAnimator::free_symbol1_ani);
  c.field("free_symbol2_ani", &S044UiAnimator::free_symbol2_ani);
  c.field("free_symbol3_ani", &S044UiAnimator::free_symbol3_ani);
  c.field("arrFreeGames_ani", &S044UiAnimator::arrFreeGames_ani);
  c.field("arrFree_freeGames_ani", &S044UiAnimator::arrFree_freeGames_ani);
  c.method("ShowWinFree", &S044UiAnimator::ShowWinFree);
  c.method("HideWinFree", &S044UiAnimator::HideWinFree);
});
static const engine::Class<S044Pointer> pointer("S044Pointer",
                                                [](auto& c) { c.field("disc", &S044Pointer::disc); });

}  // namespace tessarine
