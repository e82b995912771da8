#pragma once
#include <array>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

class S016CharacterController;
class S016ReelMachine;

// What the four babies do in the games that are played while the reels turn.
class S016FreeGameInfo : public engine::Component {
 public:
  enum Game { None, BabyWilds, LongWild, MultiplierGame, DadAttack };

  void BonusGameInit(int game);
  float SpinDealyTime(int game) const;  // seconds until the reels may stop; some games let them sooner
  void FreeGameEndChangeState(int game);
  void FreeGameCheck(int game);

  void SetCharacterIndex(int character, int picture);
  void SetAllCharacterIndex(bool isMixed);
  void SwapIndex();
  void AllCharacterWild() { showWilds(true); }
  void AllHideCharacterWild() { showWilds(false); }
  void AllHideCharacterMultiplier();
  void AllCharacterInfoReset();

  // ---- wilds ----
  void SetWildIndex(int wilds);
  void ActiveFreeWild(int wild);
  void StartLongWildGame();

  // ---- the multiplier ----
  void SetCharacterMultiplier();
  void StartMultiBonusGame();
  void MultiBonusOnClick(bool left);  // one of the two plates
  void MultiBonusGameResult();

  engine::Ref<S016ReelMachine> reelMachine;
  std::vector<engine::Ref<S016CharacterController>> arr_Character;
  engine::Ref<engine::Object> love;  // what the heart flies in

 private:
  S016CharacterController& character(int place) const;  // of the mixed order
  int wildCount() const;
  void showWilds(bool show);
  engine::Routine LongWildBonus();
  engine::Routine MultiBonus();

  std::array<int, 4> FreeWildIndex{0, 1, 2, 3};       // an order of the babies
  std::array<int, 4> FreeCharacterIndex{0, 1, 2, 3};  // who throws each wild
  std::array<int, 4> Multiplier{2, 5, 7, 10};         // that they carry
  bool clickCheck = false;                            // a plate has been picked
};

}  // namespace tessarine
