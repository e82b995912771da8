#pragma once
#include <string>
#include <vector>

#include "slot/WinType.h"
#include "slot/kit/Ask.h"

namespace tessarine {

class KitReelMachine;
class UIInformation;
class UINormalWin;
class UISingleJackpot;
class UIWin;

// What a machine's rounds are made of. The values given here are those of most machines, so that a
// machine names only what is its own.
struct RoundData {
  // The machine's own numbers for what every machine does. of<States>() finds them by their names.
  struct States {
    StateValue none, init, delayAuto, autoPlay, spin, bigWin, jackpot, readyPopup;
    template <class E>
    static States of() {
      States states{.none = E::None, .init = E::Init, .spin = E::Spin};
      if constexpr (requires { E::DelayAuto; }) states.delayAuto = E::DelayAuto;
      if constexpr (requires { E::AutoPlay; }) states.autoPlay = E::AutoPlay;
      if constexpr (requires { E::BigWin; }) states.bigWin = E::BigWin;
      if constexpr (requires { E::Jackpot; }) states.jackpot = E::Jackpot;
      if constexpr (requires { E::ReadyPopup; }) states.readyPopup = E::ReadyPopup;
      return states;
    }
  };
  std::string code;               // "S002"
  std::string pressLog = "Slot";  // begins the log line of a pressed spin button
  std::string holdLog = "Slot";   // and of one that is held
  States states;
  int normalSymbols = 8;
  std::vector<int> specialSymbols;  // in the order of their pictures
  Ask spin = Ask::Spin, freeSpin = Ask::FreeSpin;
  std::string buttonSound = "se_button01";
  std::vector<int> meterDigits;          // of each jackpot meter
  engine::Vec3 winPlace{0, -320, 0};     // of the small-win counter
  float hold = 1;                        // seconds that the spin button is held for auto-play
  float delayAuto = 1, autoPlay = 0.3f;  // seconds before an automatic spin: after a popup, always
  float creditsDelay = 0;                // seconds from the end of a popup to the count of the balance
  float freeMusicVolume = 0.6f;
};

// A machine's root as most machines have it: it takes the bet, starts the reels, asks, hands over the
// answer, celebrates what its reel set reports, and plays on by itself when told to.
//
// A machine fills the operations of a moment that is special in it, and lists its further states in
// play(), with KitSlot::play() for all others.
class KitSlot : public Slot {
 public:
  explicit KitSlot(const RoundData& round) : round(round) {}

  void created() override;
  void step() override;
  void Init() override;
  void ChangeBetting(int index) override;
  void UpdateCredits() override;
  void SetCredits() override;
  void CheckAutoPlay() override;
  void OnSpinResponseSuccess(IWebResponse& answer) override;
  void OnSpinResponseError(ResponseType type) override;
  void OnClickBetButton() override;
  void OnClickSpinButton() override;
  void OnSpinButtonDown() override;
  void OnSpinButtonDownEnd() override;
  void OnClickAutoButton() override;
  void OnClickStopButton() override;

  virtual void OnWinPopupButton();  // the celebration of a big win has ended, or that of a jackpot
  virtual void OnJackpotPopupButton();
  virtual void OnFinishFreeGames(bool isWin);  // back to the base game after anything that was celebrated

  const RoundData& round;
  engine::Ref<KitReelMachine> reelMachine;  // the main reel set
  std::vector<engine::Ref<UISingleJackpot>> meters;
  engine::Ref<UIInformation> uiInformation;
  engine::Ref<UIWin> uiWinPopup;       // may be none
  engine::Ref<UINormalWin> normalWin;  // made by Init

 protected:
  // ---- what a machine may want to do in its own way ----
  virtual void play();                            // a frame in the current state
  virtual void startMusic() {}                    // of the base game
  virtual void initReelSets();                    // the main one
  virtual void initNumbers();                     // the bottom bar
  virtual void spinStarts();                      // accepted, paid or free; before the reels turn
  virtual void spinReels();                       // a paid spin
  virtual void spinFreeReels() {}                 // a free one
  virtual void endFreeGames() {}                  // none is left, and what the last one won has been shown
  virtual void takeAnswer(IWebResponse& answer);  // hands it to the reel sets
  virtual void checkLevelUp();                    // after an answer in the base game
  virtual void showCelebration() {}               // on the sign, while the popup comes
  virtual void popupBigWin();
  virtual void roundGoesOn();  // nothing modal shows any more
  virtual WinType jackpotType() const;
  virtual void failReels();  // of the running spin; see KitReelMachine::fail

  bool coversBet() const;
  bool resumesFreeGames();  // after one that failed, once the player has closed the message
  void playOn();            // the next automatic or free spin
  void pressPrompt();       // "Press Spin to Play", in a moment

 private:
  void restAfterAutoPlay();
  void startSpin();
  void startFreeMusic();
  void celebrateBigWin();
  void celebrateJackpot();
};

}  // namespace tessarine
