/*
 * Writes the lines of the ticker: short blinking calls, and wins that count up. The father's
 * counter is kept in step with the free games.
 */
#include "machines/S016/S016UIInformation.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "machines/S016/S016Animator.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// Another line takes its place.
void S016UIInformation::HideAll() {
  UIInformation::HideAll();
  // A count that still ran would write over the line that follows.
  total_.stop();
  if (ani_multiply) ani_multiply->setActive(false);
}

void S016UIInformation::Pick() {
  line(aniBlinkText, textBlink, 3, "PICK AN ORB!!");
}

void S016UIInformation::DadAttack() {
  line(aniBlinkText, textBlink, 3, "DAD ATTACK!!");
}

void S016UIInformation::WheelActivated() {
  line(aniBlinkText, textBlink, 3, "Wheel Activated");
}

void S016UIInformation::SpinTheWheel() {
  line(aniBlinkText, textBlink, 3, "SPIN THE WHEEL");
}

void S016UIInformation::FreeWin(std::uint64_t win, float duration, const std::string& countingSound) {
  UIInformation::FreeWin(win, countingSound);
  // Set after the base call, so that this duration is the one that stays.
  this->duration = duration;
}

void S016UIInformation::FreeSpinResult(std::uint64_t win) {
  singleLine({});
  // Without a win the line stays empty.
  if (win == 0) return;
  // Doubles with the booster only, and not while free games remain.
  total_.start(textSingle, {.to = win,
                            .seconds = 0.7f,
                            .digits = totalLength,
                            .text = "YOU WON! {}",
                            .doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames(),
                            .badge = ani_multiply});
}

void S016UIInformation::CopyMultiLineText(engine::Text& win, engine::Text& freecount) {
  win.set(textWin->text);
  freecount.set(textCount->text);
  // Comes last, since the texts have to be copied before the lines are hidden.
  HideAll();
}

void S016UIInformation::showFreeCount(int count) {
  UIInformation::showFreeCount(count);
  uiAnimator->SetDadFreeCountText(count);
}

static const engine::Class<S016UIInformation, UIInformation> declared("S016UIInformation", [](auto& c) {
  c.field("uiAnimator", &S016UIInformation::uiAnimator);
  c.field("ani_multiply", &S016UIInformation::ani_multiply);
});

}  // namespace tessarine
