/*
 * Dresses one slice and switches its lights. SetWin only turns parts on, so Reset has to come
 * between two results, or a slice could show as winner and dimmed at once.
 */
#include "machines/wheel/WheelPiece.h"

#include "engine/Class.h"

namespace tessarine {

void WheelPiece::Set(engine::Picture sprBg, engine::Picture sprNum, bool isJackpot) {
  spriteBg->picture = std::move(sprBg);
  spriteNum->picture = std::move(sprNum);
  goJackpot->setActive(isJackpot);
  Reset();
}

void WheelPiece::Reset() {
  // The jackpot mark isn't among them: it belongs to the prize and stays until the next Set.
  for (const auto& part : {goWinOff, winAnimator, lightAnimator}) part->setActive(false);
}

void WheelPiece::SetWin(bool isWin) {
  (isWin ? winAnimator : goWinOff)->setActive(true);
}

void WheelPiece::LightOnOff(bool isOnOff) {
  lightAnimator->setActive(isOnOff);
}

void WheelPiece::WinEffectOff() {
  winAnimator->setActive(false);
}

static const engine::Class<WheelPiece> declared("WheelPiece", [](auto& c) {
  c.field("spriteBg", &WheelPiece::spriteBg);
  c.field("spriteNum", &WheelPiece::spriteNum);
  c.field("goJackpot", &WheelPiece::goJackpot);
  c.field("goWinOff", &WheelPiece::goWinOff);
  c.field("winAnimator", &WheelPiece::winAnimator);
  c.field("lightAnimator", &WheelPiece::lightAnimator);
});

}  // namespace tessarine
