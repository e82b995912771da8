#pragma once
#include "rewards/DueMark.h"
#include "shell/CustomPopup.h"

namespace tessarine {

// "New_Bonus_coin": every source of free coins, and what is due.
class BonusPopup : public CustomPopup {
 public:
  // An entry has been tapped: false when it must not lead anywhere now. Afterwards no other one does.
  static bool leaves();

  void Init(const engine::Arguments&) override;
  void started() override;
  void step() override;
  void OnClickDilaySpin();
  void OnClickDailyStamp();
  void OnClickFreebies();
  void OnClickRewardAd();
  void OnClickCloseButton();

 private:
  void showDue();

  DueMark video;
};

// Its entries of the daily wheel
class UIDailySpin : public engine::Component {
 public:
  void created() override;
  void step() override;

 private:
  DueMark mark;
};

// and of the stamp card.
class UIDailyStamp : public engine::Component {
 public:
  void created() override;
  void step() override;

 private:
  DueMark mark;
};

}  // namespace tessarine
