#pragma once
#include "slot/ReelMachine.h"
#include "slot/kit/ReelSetData.h"

namespace tessarine {

class KitReel;
class KitSlot;
class Look;
class UINormalWin;

// A reel set as most machines have it: it spins its reels, lands them on the answer, decides what was
// won and shows that, one thing after the other: the win counted once, then line by line until the next
// spin.
//
// A machine fills the operations of a moment that is special in it, and lists its further states in
// play(), with KitReelMachine::play() for all others.
class KitReelMachine : public ReelMachine {
 public:
  using States = ReelStates;
  // What comes once nothing modal shows any more.
  enum class Ready { NothingWon, NoLines, PassOver, WinCounted, FeatureOver };

  explicit KitReelMachine(const ReelSetData& data) : data(data) {}

  void step() override;
  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;
  void placeResult(Reel& reel) override;
  void Spin() override;
  void StartSpin() override;
  void OnResponseSuccess() override;  // lands what readWindow() has read
  void SetForcedStopReels() override;
  void ShowAllWinLineAndSymbol() override;
  virtual void OnClickSpinButton();
  virtual void OnClickStopButton();
  void SetReadyPopup(Ready next);
  virtual bool IsWin() const;                // the last result paid
  virtual int gamesWon() const;              // free ones
  virtual WinType winType() const;           // of the last result
  virtual void showWinAgain(bool allFirst);  // after a celebration, or when auto-play ends
  bool presentNext();                        // of what was won; false when all has been shown
  bool linesComeNext() const { return !won_.empty() && won_.front() == Outcome::Win; }
  virtual void fail();                             // no result comes: the reels rest
  bool wasStopped() const { return wasStopped_; }  // this spin, by the player

  // ---- reels ----
  virtual std::vector<KitReel*> stopOrder() const;  // the reels of this spin; the others stand
  bool isInWindow(const KitReel& reel) const;       // one beside it has an index of its own
  virtual std::string spinSound() const { return data.spinSound; }

  void showFrame(int reel, StateValue effect);
  void AllChangeReelLineEffect(StateValue effect);
  virtual void clearFrames();

  // ---- told by the reels ----
  virtual void reelSpins(KitReel& reel);    // has been lifted
  virtual void reelTurns(KitReel& reel);    // for one more frame
  void reelStops(KitReel& reel);            // goes on to land
  virtual void releaseNext(KitReel& reel);  // it is the next one's turn
  virtual float nextWait(int reel);         // seconds that the one after `reel` spins on
  virtual void reelFalls(KitReel&) {}       // onto the result
  virtual void reelLands(KitReel& reel);    // has fallen, and CheckReelLineEffect() has seen it
  void reelRests();
  virtual void allReelsRest();

  const ReelSetData& data;
  int specialSymbolCount = 0;  // in the last answer's window, landed or not
  engine::Ref<UINormalWin> normalWin;
  std::vector<engine::Ref<Look>> arrReelLineEffect;  // the frames round the reels; may be none

  KitSlot& machine() const;

 protected:
  virtual void play();        // a frame in the current state
  virtual void fillStrips();  // with what scrolls past
  virtual void startReels() { StartSpin(); }
  virtual void hurryReels();  // the player has pressed stop, and the answer is in
  virtual void drawLines() { drawPayLines(data.payLines); }
  void drawPayLines(const ReelSetData::PayLines& lines);
  bool isFreeSpin() const;
  bool isLast(const KitReel& reel) const;  // to land
  // With `count` of them on the reels up to this one, a third may still land; every reel has held one.
  static bool scatterMayCome(int reel, int count);
  static bool jackpotMayCome(int reel, int count);

  // ---- the answer: each win... puts what it stands for on the list ----
  virtual void decide();
  virtual void winFreeGames();
  virtual void winBonus();
  virtual void winJackpot();
  virtual void winLines();
  virtual void findLines();                     // to light them up
  virtual double coinsWon() const;              // on lines
  virtual int multiplier() const { return 1; }  // of that; off line nobody books it
  virtual double jackpotCoins() const { return static_cast<double>(spinInfo.Dividend); }
  std::string resultLog() const;  // what the log lines of results begin with
  void won(Outcome what);
  bool isWon(const ReelSetData::Special& special) const;
  void pay(double coins, int times = 1);  // into the books of the round, and of the free games
  int countOf(int symbol) const;          // in the window
  // Takes the lines that the answer names, each with what the machine pays for it.
  template <class F>
  void takeLines(F&& pays) {
    for (const int number : spinInfo.winLineList) {
      if (hasLine(number - 1)) reelSetInfo->winLineList.push_back({number - 1, reelCols, pays(number - 1)});
    }
  }

  // ---- the result, once the reels rest ----
  virtual void present();
  virtual bool takesOver() const;  // what was won keeps the spin button away until it has been shown
  virtual void presentFreeGames();
  virtual void presentBonus() { seen(Ready::FeatureOver); }
  virtual void presentRespin() { seen(Ready::FeatureOver); }
  virtual void presentJackpot();
  virtual void presentLines();
  virtual void presentNothing() { seen(Ready::NothingWon); }
  virtual void seen(Ready next);    // what is left to show follows, then the next game, or the gate
  virtual void freeGameRested() {}  // for `freeRest`; the next one comes, or the total
  void nextFreeGame();              // or the total
  virtual void jackpotSeen() {}     // its popup comes
  virtual void lightWin(bool) {}    // frames and boards; true for a big one
  virtual void lightJackpot();
  void lightLines();  // all of them, with the sound of a win
  virtual void soundWin() const;
  virtual void countWin();  // into the balance, or the free games' total, and over the reels
  virtual std::uint64_t counted() const { return reelSetInfo->WinPayout; }  // shown over the reels
  virtual void winCounted();
  void returnButton();
  void showSum();  // in the ticker
  void showAllLines();
  virtual void showLine();
  virtual void tellLine(const WinLine& line);  // in the ticker
  virtual void goOn(Ready next);

  bool isFirstPass = false;  // of the line cycle

 private:
  static bool hasLine(int line);

  std::vector<Outcome> won_;  // and not shown yet
  Ready next_ = Ready::NothingWon;
  bool wasStopped_ = false, isStopKept_ = false;
  bool isButtonTaken_ = false;
};

// A reel set that knows its machine by its own class:
//
//   class S007ReelMachine : public ReelsOf<S007> {
template <class Root, class Base = KitReelMachine>
class ReelsOf : public Base {
 public:
  using Base::Base;
  Root& machine() const { return static_cast<Root&>(Base::machine()); }
};

}  // namespace tessarine
