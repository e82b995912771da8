#pragma once
#include <optional>
#include <string>

#include "slot/ReelMachine.h"

namespace tessarine {

class KitReel;
class KitSlot;

// What a reel set shows and when. The values given here are those of most machines.
struct ReelSetData {
  // The set's own numbers. of<States>() finds them by their names; `stopped` is the state after the last
  // reel has come to rest, Result unless the set has one before it.
  struct States {
    StateValue ready, start, spin, stopped, result, win, winLine, winLineEnd, readyPopup;
    template <class E>
    static States of() {
      States states{
          .ready = E::Ready, .start = E::Start, .spin = E::Spin, .stopped = E::Result, .result = E::Result};
      if constexpr (requires { E::Win; }) states.win = E::Win;
      if constexpr (requires { E::WinLine; }) states.winLine = E::WinLine;
      if constexpr (requires { E::WinLineEnd; }) states.winLineEnd = E::WinLineEnd;
      if constexpr (requires { E::ReadyPopup; }) states.readyPopup = E::ReadyPopup;
      return states;
    }
  };
  struct PayLines {
    float margin = 0.5f, depth = 2, height = 0.05f;
    std::optional<engine::Color> color;  // thin lines in this one; else ribbons in the pool's own
  };
  struct Special {  // so many of a symbol win what it stands for
    int symbol = -1, least = 3;
  };
  enum class LineSound { FirstPass, EveryPass };

  std::string log;        // begins the log line of a spin: "S002SlotMachines"
  std::string resultLog;  // and of its results
  States states;
  Special free{21, 3}, bonus, jackpot{23, 5};
  PayLines payLines;
  float oneLine = 1, allLines = 2;  // seconds that a winning line, and all together, are shown
  LineSound lineSound = LineSound::EveryPass;
  bool metersRiseInFreeGames = true;
  std::optional<engine::Vec3> winPlace;  // where the small-win counter goes for a line win
};

// A reel set as most machines have it: it spins its reels, lands them on the answer, decides what was
// won and shows that: the win counted once, then line by line until the next spin.
//
// A machine fills the operations of a moment that is special in it, and lists its further states in
// play(), with KitReelMachine::play() for all others.
class KitReelMachine : public ReelMachine {
 public:
  // What comes once nothing modal shows any more.
  enum class Ready { NothingWon, NoLines, PassOver, WinCounted };

  explicit KitReelMachine(const ReelSetData& data) : data(data) {}

  void step() override;
  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;  // after the stop button, once the last reel rests
  virtual void OnClickSpinButton();
  virtual void OnClickStopButton();
  void SetReadyPopup(Ready next);
  virtual bool IsWin() const;   // the last result paid
  virtual void showWinAgain();  // after a celebration, or when auto-play ends
  virtual void fail();          // no result comes: the reels rest

  // ---- told by the reels ----
  virtual void reelSpins(KitReel& reel);    // has been lifted
  virtual void releaseNext(KitReel& reel);  // goes on to land: the next one's turn
  virtual float nextWait(int reel);         // seconds that the one after `reel` spins on
  virtual void reelFalls(KitReel&) {}       // onto the result
  virtual void reelLands(KitReel& reel);    // has fallen
  virtual void allReelsRest();

  const ReelSetData& data;
  int specialSymbolCount = 0;  // in the last result

 protected:
  KitSlot& machine() const;
  virtual void play();        // a frame in the current state
  virtual void fillStrips();  // with what scrolls past: normal symbols and the wild
  virtual void startReels() { StartSpin(); }
  void drawPayLines(const ReelSetData::PayLines& lines);
  void keepWindow();                              // what the cells show now counts as the last result
  void openWith(const std::vector<int>& window);  // before the first spin, row by row

  // ---- the answer ----
  virtual void decide();  // by the special symbols; else it is a matter of lines
  virtual void winFreeGames();
  virtual void winBonus() {}
  virtual void winJackpot();
  virtual void winLines();

  // ---- the result, once the reels rest ----
  virtual void present();
  virtual bool takesOver() const;  // what was won keeps the spin button away until it has been shown
  virtual void presentFreeGames() {}
  virtual void presentBonus() {}
  virtual void presentJackpot() {}
  virtual void presentLines();
  virtual void presentNothing() { SetReadyPopup(Ready::NothingWon); }
  void lightLines();  // all of them, with the sound of a win
  void countWin();    // into the balance and over the reels; then line by line
  void showSum();     // in the ticker
  virtual void showLine();
  virtual void goOn(Ready next);

  bool isFirstPass = false;  // of the line cycle

 private:
  Ready next_ = Ready::NothingWon;
};

}  // namespace tessarine
