/*
 * Dresses one slice of the wheel and switches the parts laid over it. Set gives the slice its
 * pictures and ends in Reset, so a slice that is set again starts without the marks of an earlier
 * result; SetWin, LightOnOff and WinEffectOff then change single parts.
 */
#include "machines/S001/S001WheelPiece.h"

#include "engine/Class.h"

namespace tessarine {

void S001WheelPiece::Set(engine::Picture sprBg, engine::Picture sprNum, bool isJackpot) {
  spriteBg->picture = std::move(sprBg);
  spriteNum->picture = std::move(sprNum);
  goJackpot->setActive(isJackpot);
  Reset();
}

void S001WheelPiece::Reset() {
  for (const auto& part : {goWinOff, winAnimator, lightAnimator}) part->setActive(false);
}

// Only switches on, so call Reset between two different results or both marks show.
void S001WheelPiece::SetWin(bool isWin) {
  (isWin ? winAnimator : goWinOff)->setActive(true);
}

void S001WheelPiece::LightOnOff(bool isOnOff) {
  lightAnimator->setActive(isOnOff);
}

void S001WheelPiece::WinEffectOff() {
  winAnimator->setActive(false);
}

static const engine::Class<S001WheelPiece> declared("S001WheelPiece", [](auto& c) {
  c.field("spriteBg", &S001WheelPiece::spriteBg);
  c.field("spriteNum", &S001WheelPiece::spriteNum);
  c.field("goJackpot", &S001WheelPiece::goJackpot);
  c.field("goWinOff", &S001WheelPiece::goWinOff);
  c.field("winAnimator", &S001WheelPiece::winAnimator);
  c.field("lightAnimator", &S001WheelPiece::lightAnimator);
});
static const engine::Class<S001WheelPieceBack> declaredBack("S001WheelPieceBack");

}  // namespace tessarine
