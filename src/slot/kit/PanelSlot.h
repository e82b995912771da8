#pragma once
#include <vector>

#include "slot/kit/RoundData.h"

namespace tessarine {

class LevelNote;
class UIInformation;
class UISingleJackpot;

// What a root has whatever its rounds are: buttons, the held spin button, bets, meters, the shown balance,
// and what follows a request that has failed.
class PanelSlot : public Slot {
 public:
  explicit PanelSlot(const RoundData& round) : round(round), autoPlayTime(round.autoPlay) {}

  void created() override;
  void ChangeBetting(int index) override;
  void UpdateCredits() override;
  void SetCredits() override;
  void CheckAutoPlay() override;
  void sound(Press button) const override;
  void ShowLevelPopup() override;  // which level the next bet asks for
  void HideLevelPopup() override;

  void OnSpinButtonDown() override;
  void OnSpinButtonDownEnd() override;
  void OnClickAutoButton() override;
  void OnClickStopButton() override;
  void OnClickBetButton() override;
  void OnSpinResponseError(ResponseType type) override;

  UIInformation& ticker() const;         // a mute one where there is no bar
  void winOffLine(std::uint64_t coins);  // recorded answers know no balance
  virtual void restartMeter(int index);  // from its new base; nothing for -1

  const RoundData& round;
  float autoPlayTime;  // seconds before each automatic spin
  std::vector<engine::Ref<UISingleJackpot>> meters;
  engine::Ref<UIInformation> uiInformation;
  engine::Ref<LevelNote> levelNote;  // may be none

 protected:
  virtual void initMeters();
  virtual void playOn() {}      // auto-play has begun, or goes on
  virtual void stopReels() {}   // by the player
  virtual void spinAgain() {}   // the request that failed has been sent once more
  virtual void failReels() {}   // there will be no result: they rest
  virtual void spinFailed() {}  // the player's turn comes without a result
  virtual void checkLevelUp();  // after an answer in the base game
  bool coversBet() const;
  void pressPrompt();  // "Press Spin to Play", in a moment
};

}  // namespace tessarine
