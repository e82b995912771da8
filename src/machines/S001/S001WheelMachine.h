#pragma once
#include <vector>

#include "engine/Curve.h"
#include "engine/Ui.h"

#include "machines/S001/WheelPieceInfo.h"

namespace tessarine {

class S001;
class S001WheelIndicator;
class S001WheelPiece;
class S001WheelPieceBack;
struct IWebResponse;

// The wheel bonus. The server has chosen the prize before the wheel turns; the player's swipe says how
// long and how far it turns until it stops there.
class S001WheelMachine : public engine::Component {
 public:
  enum class State { None, Spin, Win, WinEffect, End };

  void started() override;
  void step() override;
  void Init(S001& root);
  void Activate();
  void Deactivate();
  void OnSpinResponseSuccess(IWebResponse& answer);
  void OnScrollSpin();                               // the swipe area has moved
  const WheelPieceInfo* FindWheelPieceInfo() const;  // the slice of the answer; may be none
  engine::Routine SpinWheel(float duration, float targetAngle);
  void ShowWinEffect();
  void LightOnOff(bool isOnOff);
  void ChangeState(State state) { this->state = state; }

  engine::Ref<S001WheelPiece> wheelPieceClone;
  engine::Ref<S001WheelPieceBack> wheelPieceBackClone;
  engine::Ref<engine::Object> goWheelBack, goWheelFront, tfWheelPieces, fingerAnimation;
  engine::Ref<engine::ScrollView> scrollrect;
  engine::Ref<engine::ScrollBar> scrollbar;
  engine::Ref<S001WheelIndicator> indicator;
  engine::Curve aniFrontCurve;
  std::vector<engine::Picture> arrSpriteColorBg, arrSpriteNum;

  std::vector<WheelPieceInfo> wheelPieceInfoList;
  std::vector<engine::Ref<S001WheelPiece>> wheelPieceList;
  const WheelPieceInfo* wheelPieceInfo = nullptr;  // where it will stop
  bool isSpinning = false;
  bool isStartWheelBonus = false;  // the prize is known: a swipe may start the wheel
  State state = State::None;

 private:
  void rest();
  bool over(float seconds);
  void award();
  void giveUp();

  engine::Ref<S001> s001;
  float timer = 0;
  bool isCelebrated = false;  // by a popup, else the coins are counted up here
};

}  // namespace tessarine
