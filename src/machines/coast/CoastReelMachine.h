#pragma once
#include "machines/coast/CoastData.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class CoastSlot;
class CoastWinSection;
class S010FreeGames;

// Seven rows, of which the frame chooses the four that pay. Outside it land symbols that only promise.
class CoastReelMachine : public ReelsOf<CoastSlot> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinFree,
    WinFreeEnd,
    FreeDrop,    // the symbols fall out
    FreeStart,   // the banner shows
    FreePlay,    // they fall back in
    FreeEnd,     // of one free game
    FreeFinish,  // of all: the total shows
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  explicit CoastReelMachine(const CoastData& coast) : ReelsOf(coast.set) {}

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void layWindow() override;
  void OnResponseSuccess() override;
  void fail() override;
  void SideSymbolChange(Symbol::States state) override;  // special ones beside the frame
  std::string spinSound() const override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  void allReelsRest() override {}  // the frame still moves
  bool CheckWinSpecialSymbol();    // as many as win something lie where the frame might stop
  void closeFreeGames();

  engine::Ref<CoastWinSection> winSection;
  engine::Ref<S010FreeGames> freeGames;

 protected:
  void play() override;
  void present() override;
  void presentFreeGames() override;
  void presentJackpot() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;

 private:
  int countLanded(int symbol, int reel, int firstRow, int rows) const;
  bool holds(int reel, int symbol) const;
  void hideWilds(int reel);
  void fillAround(int reel, int teaser);
  void ShowBigWild();
  void HideBigWild();
  void SetPlayMode(bool isFreeGame);  // the look of all symbols
  void MoveDown();
  void openFreeGames();

  bool isDown = true;  // the symbols lie in their places
};

}  // namespace tessarine
