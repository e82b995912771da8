#pragma once
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

class S034FeverReel;

// Fever Sevens: a fever on the middle reel pays only once a reel of its own has climbed to the temperature
// that the server has taken.
class S034 : public ClassicSlot {
 public:
  S034() : ClassicSlot(data()) {}
  static const RoundData& data();
};

class S034ReelMachine : public ClassicReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    WinBonus,
    ReadyPopup = 1000
  };
  S034ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void layWindow() override;
  void releaseNext(KitReel& reel) override;
  void ShowAllWinLineAndSymbol() override;

  engine::Ref<S034FeverReel> FeverReel;
  engine::Ref<Look> boardEffect;
  int targetSymbolIndex = 0;  // the temperature that the answer has taken, if any

 protected:
  void play() override;
  void fillStrips() override;
  void decide() override;
  bool raisesHope() const override;
  bool fits(int first, int next) const override;
  bool soundsSpecial(int reel) const override;
  bool isPremium(int symbol) const override;
  std::optional<Symbol::States> held(int) const override { return Symbol::States::On; }
  void CheckWinLine() override;
  void present() override;
  void presentBonus() override;
  void soundWin() const override;
  void lightWin(bool isBig) override;
  void showLine() override;

 private:
  bool CheckFreverWin() const;
};

}  // namespace tessarine
