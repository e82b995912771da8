#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

struct ClassicSetData : ReelSetData {
  StateValue winJackpot;  // one is being shown
  float jackpot = 2;      // seconds that it is, before the popup

  // Of the machine `code`, with its states found by their names.
  template <class E>
  static ClassicSetData of(const std::string& code) {
    ClassicSetData data;
    data.log = code + "SlotMachines";
    data.resultLog = code + "ReelMachines.SetReelSeverData():: ";
    data.states = States::of<E>();
    data.winJackpot = E::WinJackpot;
    data.allLines = 1.5f;
    return data;
  }
};

// The reel set of a classic machine: three reels on which symbols and blanks take turns. What is won
// stands in the middle row; there are no lines to draw or to count through.
//
// A machine says which symbols are premium and which two on the first reels raise hope for the third,
// lights its frames, and decides when there is more to a round than a win.
class ClassicReelMachine : public KitReelMachine {
 public:
  explicit ClassicReelMachine(const ClassicSetData& data) : KitReelMachine(data), classic(data) {}

  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;
  void Spin() override;
  void placeResult(Reel& reel) override;
  bool IsWin() const override;
  void ShowAllWinLineAndSymbol() override;
  using KitReelMachine::ShowWinSymbol;
  void ShowWinSymbol(Symbol::States state);  // the winning cells

  void reelSpins(KitReel& reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  float nextWait(int reel) override;
  void SetForcedStopReels() override;

  const ClassicSetData& classic;
  bool SymbolLineEffect = false;  // the first two reels raise hope: the third one takes its time
  int SpecialSoundIndex = 0;      // so many reels from the left land with a special sound
  int reelSpinSoundIndex = 0;     // 1 to 3
  std::vector<bool> WinReelLine;  // the reel's middle cell is part of the win

 protected:
  void play() override;
  void fillStrips() override { NextRandomReelSymbols(); }
  void decide() override;
  bool takesOver() const override { return IsWin(); }
  void present() override;
  void presentLines() override;
  void presentJackpot() override;
  void goOn(Ready next) override;
  void showLine() override;

  // ---- a machine's own ----
  virtual void CheckWinLine();  // which reels win: all, unless it counts something
  virtual bool isPremium(int symbol) const = 0;
  virtual bool isPromising(int first, int second) const = 0;
  virtual void lightWin(bool isBig) = 0;

  int middle(int reel) const { return serverReelStrips(1, reel); }
  int highestSymbol() const;  // of the normal ones
  std::string spinSound() const;
  void stopRainbow();
};

}  // namespace tessarine
