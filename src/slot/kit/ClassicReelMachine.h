#pragma once
#include <string>
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

// The usual reel set of a classic machine, with states of its own, if it has any. What may scroll past is
// its own.
template <class E = ReelStates>
ReelSetData classicSet() {
  ReelSetData data;
  data.states = ReelSetData::States::of<E>();
  data.fillers.hasBlanks = true;
  data.teaser = {.rule = ReelSetData::Teaser::Rule::Pair, .seconds = 4.0f};
  data.loopsSpinSound = false;
  data.free = data.jackpot = {};
  data.payLines.form = ReelSetData::PayLines::Form::None;
  data.counter.place = {0, -40, 0};
  data.counterWait = 0.3f;
  data.buttonBack = 0.2f;
  data.bigWin = 1.8f;
  data.saysBigWin = false;
  data.hasCycle = false;
  data.allLit = Symbol::States::Win;
  data.nothingWon = data.winCounted = data.featureOver = {};
  return data;
}

// The reel set of a classic machine: three reels on which symbols and blanks take turns. What is won
// stands in the middle row, or on lines where a machine has them.
//
// Two jackpot symbols on the first reels raise hope for the third: a machine with more to hope for says so.
// It also decides when there is more to a round than a win.
class ClassicReelMachine : public KitReelMachine {
 public:
  using KitReelMachine::KitReelMachine;

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void ShowAllWinLineAndSymbol() override;
  using KitReelMachine::ShowWinSymbol;
  void ShowWinSymbol(Symbol::States state);     // the winning cells of the middle row
  void CheckReelLineEffect(int reel) override;  // words, sounds and frames, and what lights the cells

  std::string spinSound() const override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  float nextWait(int reel) override;
  void SetForcedStopReels() override;
  void fail() override;
  WinType winType() const override { return SpinInfo::GetSpinWinType(); }  // the server's word
  void placeResult(Reel& reel) override;

  bool SymbolLineEffect = false;  // the first two reels raise hope: the third one takes its time
  int SpecialSoundIndex = 0;      // so many reels from the left land with a special sound
  int reelSpinSoundIndex = 0;     // from 1
  std::vector<bool> WinReelLine;  // the reel's middle cell is part of the win

 protected:
  void decide() override;
  void findLines() override { CheckWinLine(); }
  void present() override;
  void lightWin(bool isBig) override;
  void lightJackpot() override;
  void showLine() override;

  // ---- a machine's own ----
  virtual void CheckWinLine();                   // which reels win: all, unless it counts something
  virtual bool raisesHope() const;               // the last reel is held
  virtual void awaitLast(bool) {}                // while it is: the teaser begins, or ends
  virtual bool fits(int first, int next) const;  // goes on with special stops that began with `first`
  virtual bool soundsSpecial(int reel) const { return reel < SpecialSoundIndex; }
  // What raises hopes for the last reel shows `held` on the first ones, where a machine has it; the others go
  // dark meanwhile.
  virtual bool isPremium(int symbol) const;  // the highest normal one, wilds and the machine's own
  virtual std::optional<Symbol::States> held(int) const { return {}; }  // by reel

  int middle(int reel) const { return window(1, reel); }
  int highestSymbol() const;  // of the normal ones
  void ReelChangeSymbolState(int reel, Symbol::States premium, Symbol::States other);
  void stopRainbow();
  void lightSymbol(int symbol);  // wherever it lies; the others go dark

 private:
  void lightHopes(int landed);
};

}  // namespace tessarine
