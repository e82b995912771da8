/*
 * One slice of the wheel on screen: Set gives it its prize once, then the machine lights, marks
 * and resets it for each bonus.
 */
#pragma once
#include "engine/Draw.h"

namespace tessarine {

class WheelPiece : public engine::Component {
 public:
  void Set(engine::Picture sprBg, engine::Picture sprNum, bool isJackpot);
  void Reset();
  void SetWin(bool isWin);  // the others are dimmed
  void LightOnOff(bool isOnOff);
  void WinEffectOff();

  engine::Ref<engine::Image> spriteBg, spriteNum;
  engine::Ref<engine::Object> goJackpot, goWinOff, winAnimator, lightAnimator;
};

}  // namespace tessarine
