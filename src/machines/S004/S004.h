#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"

#include "slot/kit/KitSlot.h"

namespace tessarine {

class S004BonusGame;
class S004NeonsignEffect;
class S004ReelMachine;
class S004UIInformation;
class S004UIInterface;
class S004UiWin;

// Candy Forest. Three candies in a spin, or gathered in free games, start a roulette of characters. It stops
// at the wheel that gives free games, or at the game of the character that the server chose.
class S004 : public SlotWith<S004ReelMachine, S004UIInformation> {
 public:
  enum class States {
    None,
    Init,
    AutoPlay,
    Spin,
    BigWin,
    BonusBigWin,
    Bonus,
    Jackpot,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  S004() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void ResolutionSet() override;
  void OnFinishFreeGames(bool isWin) override;

  S004ReelMachine& GetReelMachine(int index) const;  // 0: the main set
  S004UiWin& total() const;
  S004NeonsignEffect& sign() const;
  S004BonusGame* BonusGame(int number) const;  // 0: the one that holds the game. May be none

  // ---- what plays over the machine ----
  void OnSpinEffect();
  void OnSlotSpinStop();
  void OnWinEffect();
  void OnBonusWinEffect();
  void OnAdventJackPotSymbol();
  void OnAdventCandy(int reelIndex);
  void OnBigWinOrMore();
  void OnBonusGameEffect();

  std::vector<engine::Ref<S004ReelMachine>> arrReelMachines;  // further boxes of the girl's game
  std::vector<engine::Ref<S004BonusGame>> arrBonusGames;      // by number; the first one is the dispatcher
  engine::Ref<S004UIInterface> uiInterface;
  engine::Ref<engine::Animator> GamePlayEffect;
  std::uint64_t bonusWinChip = 0;  // won by the last bonus game
  int GameSelectNumber = 0;        // for developers: the game that candies win, whatever the answer names

 protected:
  void play() override;
  void initReelSets() override;
  void spinStarts() override;
  void landAnswer() override;
  void showTotal() override;
  void totalShown() override;
  void showCelebration() override { OnBigWinOrMore(); }

 private:
  void celebrateBonus();
  void OnBonusBigWinPopupButton();
  void effect(const char* state, StateValue sign);
};

}  // namespace tessarine
