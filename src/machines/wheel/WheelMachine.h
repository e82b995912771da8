#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Curve.h"
#include "engine/Ui.h"

#include "machines/wheel/WheelData.h"
#include "machines/wheel/WheelPieceInfo.h"

namespace tessarine {

class WheelSlot;
class WheelIndicator;
class WheelPiece;
struct IWebResponse;

// The wheel bonus. The server has chosen the prize before the wheel turns; the player's swipe says how
// long and how far it turns until it stops there.
class WheelMachine : public engine::Component {
 public:
  enum class State { None, Spin, Win, WinEffect, End };

  void started() override;
  void step() override;
  void Init(WheelSlot& root);
  void Activate();
  void Deactivate();
  void OnSpinResponseSuccess(IWebResponse& answer);
  void OnScrollSpin();                               // the swipe area has moved
  const WheelPieceInfo* FindWheelPieceInfo() const;  // the slice of the answer; may be none
  engine::Routine SpinWheel(float duration, float targetAngle);
  void ShowWinEffect();
  void LightOnOff(bool isOnOff);
  void ChangeState(State state) { this->state = state; }

  engine::Ref<WheelPiece> wheelPieceClone;
  engine::Ref<engine::Object> wheelPieceBackClone, goWheelBack, goWheelFront, tfWheelPieces, fingerAnimation;
  engine::Ref<engine::Animator> animator;  // of the whole wheel, while it is the player's; may be none
  engine::Ref<engine::ScrollView> scrollrect;
  engine::Ref<engine::ScrollBar> scrollbar;
  engine::Ref<WheelIndicator> indicator;
  engine::Curve aniFrontCurve;
  std::vector<engine::Picture> arrSpriteColorBg, arrSpriteNum;

  std::vector<WheelPieceInfo> wheelPieceInfoList;
  std::vector<engine::Ref<WheelPiece>> wheelPieceList;
  const WheelPieceInfo* wheelPieceInfo = nullptr;  // where it will stop
  bool isSpinning = false;
  bool isStartWheelBonus = false;  // the prize is known: a swipe may start the wheel
  State state = State::None;

 private:
  const WheelData::Turning& data() const;
  int back(const WheelPieceInfo& info) const;  // the picture behind its prize
  void rest();
  bool over(float seconds);
  void award();
  void giveUp();

  engine::Ref<WheelSlot> slot;
  float timer = 0;
  bool isCelebrated = false;  // by a popup, else the coins are counted up here
};

}  // namespace tessarine
