#pragma once
#include <string>

#include "engine/Animation.h"

#include "slot/kit/KitSlot.h"

namespace tessarine {

class S031BonusGame;
class S031ReelMachine;
class S031UIInformation;

// Dragon Eggs. Three free symbols let the player choose between many free games and high ones; five eggs
// turn the reels into a nest of six rows, in which eggs are gathered.
class S031 : public SlotWith<S031ReelMachine, S031UIInformation> {
 public:
  enum class States {
    None,
    Init,
    AutoPlay,
    Spin,
    BigWin,
    BonusBigWin,
    BonusGame,
    Jackpot,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  enum Egg { Plain, Maxi, Minor, Mini };  // what an egg holds: its value, or a jackpot
  S031() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void OnFreeWinPopupButton() override;
  void showMeters(int eggs = 1);  // what they hold; MAXI, MINOR and MINI so many times
  int Multi() const;              // of free games; 1 outside them
  Egg GetBonusType(int value) const;
  int shownValue(int egg) const;  // a plain one counts as often as free games say
  void SetGameMode(const std::string& mode, bool isOn);
  // The prizes of the eggs, as package 0, or of a package of free games.
  void RequestPickAPI(int package, const Success& take, const engine::Callback<>& giveUp);
  void offerPackages();
  void OnSelectFreeGame(int package);

  engine::Ref<engine::Animator> GamePlayMode;  // the stage
  engine::Ref<engine::Animator> Mother;        // the dragon: the same flags, and what is won
  engine::Ref<S031BonusGame> BonusGame;
  std::vector<int> FreeSpinMulti;  // of the packages

 protected:
  void play() override;
  void playOn() override;
  void showTotal() override;

 private:
  void takePackage();

  bool mayChoose_ = false;
};

}  // namespace tessarine
