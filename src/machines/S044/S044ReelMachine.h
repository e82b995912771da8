#pragma once
#include "slot/kit/ClassicReelMachine.h"

namespace tessarine {

class S044;
class S044UiAnimator;

// Hearts raise hope for more of them on the next reel. Once what the lines have won is counted, three of them
// turn the wheel.
class S044ReelMachine : public ReelsOf<S044, ClassicReelMachine> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    ResultReady,
    Result,
    Win,
    WinLine,
    WinLineEnd,
    WinJackpot,
    FreePlay,
    FreeEnd,
    WinBonus,
    ReadyBonus,
    BonusResult,
    ReadyPopup = 1000
  };
  static constexpr int heart = 23, freeHeart = 41;  // as the same looks in free games
  static constexpr int jackpotHearts = 9;
  S044ReelMachine() : ReelsOf(data()) {}
  static const ReelSetData& data();

  void Spin() override;
  void layWindow() override;
  float nextWait(int reel) override;
  std::string spinSound() const override { return data().spinSound; }
  void CheckReelLineEffect(int reel) override;
  void allReelsRest() override;
  using ClassicReelMachine::ShowWinSymbol;
  void ShowWinSymbol(const WinLine& line, Symbol::States state) override;
  int gamesWon() const override;
  void endWheel();     // its win has been shown
  void settleWheel();  // it turns back from what it has won

  engine::Ref<S044UiAnimator> uiAnimator;

 protected:
  void play() override;
  bool fits(int, int) const override { return false; }
  void decide() override;
  void findLines() override;
  void presentBonus() override;
  void presentFreeGames() override;
  void seen(Ready next) override;
  void lightJackpot() override;
  void showLine() override;
  std::uint64_t counted() const override;

 private:
  static bool isHeart(int symbol) { return symbol == heart || symbol == freeHeart; }
  int heartsUpTo(int reel) const;
  bool mayFollow(int reel) const;      // more of them, on the next reel
  enum Entry { Games, Added, Coins };  // of the answer; missing ones are 0
  std::uint64_t prize(Entry entry) const;
  int GetPickType() const;
  void takePrize();
  void lookUp();
  void showPrize();

  int pickType = -1;  // the slice that the wheel has won, until the next spin
};

}  // namespace tessarine
