#pragma once
#include <vector>

#include "slot/WinType.h"
#include "slot/kit/FreeRun.h"
#include "slot/kit/PanelSlot.h"

namespace tessarine {

class AskAhead;
class KitReelMachine;
class Look;
class UINormalWin;
class UIWin;

// A machine's root as most machines have it: it takes the bet, starts the reels, asks, hands over the
// answer, celebrates what its reel sets report, and plays on by itself when told to.
//
// A machine fills the operations of a moment that is special in it, and lists its further states in
// play(), with KitSlot::play() for all others.
class KitSlot : public PanelSlot {
 public:
  using Moment = RoundData::Moment;
  using States = RootStates;
  explicit KitSlot(const RoundData& round) : PanelSlot(round) {}

  void step() override;
  void Init() override;
  void HideNeonsign() override;
  void OnClickSpinButton() override;
  void OnSpinResponseSuccess(IWebResponse& answer) override;

  // ---- celebrations ----
  virtual void OnWinPopupButton();
  virtual void OnJackpotPopupButton();
  virtual void OnFreeWinPopupButton();         // also when the total was too small for a popup
  virtual void OnFinishFreeGames(bool isWin);  // back to the base game, whatever has been celebrated
  void OnFreeGamesEnd();                       // for clips: their total
  virtual WinType GetJackpotType(int count) const;
  void showSign(Moment moment);

  // ---- several sets, and free spins ----
  virtual std::vector<KitReelMachine*> sets() const;  // that the spin plays: the main one
  KitReelMachine* lastWinner() const;                 // of them
  virtual bool isRunOver() const;                     // no free game is left
  virtual WinType totalType() const;                  // of what they won
  bool isBigTotal() const;
  virtual void startMusic();                   // of the base game, or of the free games that run
  void startFreeMusic();                       // with their first spin, if not before
  bool isUnread() const { return isUnread_; }  // the spin's answer came, but couldn't be shown

  engine::Ref<KitReelMachine> reelMachine;  // the main one
  engine::Ref<UIWin> uiWinPopup;            // may be none
  engine::Ref<Look> neonsignEffect;         // may be none
  FreeRun free{*this};
  AskAhead* ahead = nullptr;  // of machines that ask for their free spins one ahead

 protected:
  friend class FreeRun;

  // ---- what a machine may want to do in its own way ----
  virtual void play();             // a frame in the current state
  virtual void initReelSets();     // those of a paid spin
  virtual void initNumbers();      // the bottom bar
  virtual Turn turn() const;       // paid, or free while free games remain
  virtual void spinStarts();       // accepted; before the reels turn
  virtual void spinReels();        // all sets
  virtual void landAnswer();       // which all sets have read
  virtual void allSetsRest();      // of several: every set shows its result
  virtual void allSetsDone();      // each has been shown: the round goes on
  virtual void showTotal();        // of a run
  virtual void totalShown() {}     // for its time
  virtual void celebrateTotal();   // if it is a big one
  virtual void celebrateBigWin();  // of a round
  virtual void showCelebration();  // on the sign, while the popup comes
  virtual void roundGoesOn();      // nothing modal shows any more
  virtual int wonMeter() const;    // of the jackpot just won; -1: none restarts
  // What the jackpot's popup tells.
  virtual std::uint64_t jackpotCoins() const;

  void playOn() override;
  void stopReels() override;
  void spinAgain() override { startSpin(); }
  void failReels() override;
  void spinFailed() override;

  bool resumesFreeGames();  // after a spin without a result, once the player has closed the message
  void waitForPopups();     // then the round goes on
  void rest(const Rest& rest);

  const Turn& played() const { return turn_; }  // the running spin, or the last one

 private:
  friend class KitReelMachine;
  void restAfterAutoPlay();
  void showWinAgain(bool allFirst);
  void startSpin();
  void takeAnswer();
  void landAhead();
  void followSets();
  void celebrate(KitReelMachine& set, StateValue popup);
  void celebrateJackpot();

  Turn turn_;
  bool playsOn_ = false;         // the press comes from the machine itself, and isn't accepted yet
  bool isUnread_ = false;        // see isUnread()
  StateValue popup_;             // that several sets have won
  const Rest* after_ = nullptr;  // what has just been celebrated
};

// A root that knows its reel set, and its bar, by their own classes:
//
//   class S007 : public SlotWith<S007ReelMachine> {
template <class Reels, class Bar = UIInformation, class Base = KitSlot>
class SlotWith : public Base {
 public:
  using Base::Base;
  Reels& reels() const { return static_cast<Reels&>(*this->reelMachine); }
  Bar& ticker() const { return static_cast<Bar&>(Base::ticker()); }
};

}  // namespace tessarine
