#pragma once
#include "machines/gate/GateSlot.h"

namespace tessarine {

// The gate of fire: the first machine, and the one that others are measured by.
class S002 : public GateSlot {
 public:
  S002() : GateSlot(data()) {}
  static const GateData& data();

  void Init() override;
  void PayTableDisbleComponent() override;
  void PayTableEnableComponent() override;
  void OnFinishFreeGames(bool isWin) override;
  void freeGamesWon() override { HideJakcpotScreen(); }
  void ShowJakcpotScreen();
  void HideJakcpotScreen();  // slides the meter out of the way
  void ShowAllBG();          // of the free games; each landing reel then hides its own
  void hideBackground(int reelSet, int reel);

  std::vector<engine::Ref<engine::Object>> arrReelMachinesLeftBg, arrReelMachinesRightBg;
  std::vector<engine::Ref<engine::Object>> arrJackpotBG;

 protected:
  void play() override;
  void baseGameOpens() override { ShowJakcpotScreen(); }

 private:
  void slideJackpot(float height);
};

}  // namespace tessarine
