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

// Its entries of the daily wheel and of the stamp card.
class UIDailySpin : public DueTile {
  void refresh() override;
};
class UIDailyStamp : public DueTile {
  void refresh() override { mark.stamp(); }
};

}  // namespace tessarine
