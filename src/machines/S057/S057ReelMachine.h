#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S057;
class S057UiAnimator_FreeGame;
class S057UiInformation;

// Pays a symbol on neighbouring reels from the first one on, wherever it stands there. The server counts;
// here the runs are found again to light them up.
class S057ReelMachine : public ReelsOf<S057> {
 public:
  enum class States {
    Ready,
    Start,
    Intro,
    Spin,
    Result,
    FreeGameWinFree,
    WinFree,
    FreeStart,
    FreePlay,
    FreeEnd,
    FreeFinish,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  static constexpr int SYMBOL_BUFFALO = 10, SYMBOL_GOLD_BUFFALO = 11;
  static constexpr int SYMBOL_WILD_X1 = 41, SYMBOL_WILD_X2 = 42, SYMBOL_WILD_X3 = 43;

  S057ReelMachine() : ReelsOf(data()) {}
  static const ReelSetData& data();

  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;
  int GetJsonReelStripsSymbolIndex(int jsonData) const override;
  void Spin() override;
  float nextWait(int reel) override;
  void CheckReelLineEffect(int reel) override;
  void ReelLineEffect(int shown);  // of the effects; -1: none
  void allReelsRest() override;

  // ---- what has won ----
  void CheckAnyLine();
  bool HaveSymbol(int reel, int symbol) const;          // or one that stands for it
  bool GetSymbolExistence(int symbol, int reel) const;  // itself

  // ---- how it is shown ----
  engine::Routine ShowAllWinSymbol();
  engine::Routine ProcessShowGoldBuffalo();
  engine::Routine ProcessShowWild();
  engine::Routine ProcessShowSymbol();

  engine::Ref<S057UiInformation> uiInformation;
  engine::Ref<S057UiAnimator_FreeGame> ani_mode_freegame;   // may be none
  std::vector<engine::Ref<engine::Object>> ReelEffectList;  // while a third scatter may come: on reels 2 to 4
  int freeGameGoldBuffaloCount = 0;                         // in these free games

 protected:
  void play() override;
  void fillStrips() override;
  void decide() override;
  void winFreeGames() override;
  double coinsWon() const override;
  void presentFreeGames() override;
  void presentLines() override;
  void freeGameRested() override;

 private:
  void ServerSymbolLog() const;
  void CheckPayTable(int symbol, int length);
  int reelsWithScatter(int last) const;  // up to this one
  void lightWins();
  void startFreeGames();
  void SetFreeGameBuffaloSymbol();
  void ChangeSymbolToBuffalo(int animal);

  engine::RoutineHandle presentation_;
  int longestRun_ = 0;       // among the wins
  int scatterSound_ = 1;     // number of the next one to land
  bool isChanging_ = false;  // an animal turns into buffaloes
};

}  // namespace tessarine
