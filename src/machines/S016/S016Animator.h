#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/ClipSounds.h"

namespace tessarine {

class S016ReelMachine;
class S016UIWin;

// The father's stage above the reels. The machine says what happens there; the stage's clips call back, and
// lead the games on.
class S016Animator : public ClipSounds {
 public:
  // ---- between spins ----
  void Idle();  // never the same twice
  void Wait();
  void Win();

  // ---- free games, and a game in the base game ----
  void StartFreeGame();
  void EndFreeGame();
  void NormalGame();
  void SetCountActive(bool active);
  void SetDadFreeCountText(int count);
  void FreeSpinStart(int index);
  void FreeSpinEnd(int index);
  void FreeIdle() { ani->play("BonusGame00_Idle"); }
  void SetFreeWildCount(int count) { ani->setInteger("FreeWildCount", count); }
  void Heart() { ani->play("BonusGame02_Heart"); }
  void Attack() { ani->play("BonusGame04_Attack"); }
  void Gathering4() { ani->play("BonusGame04_Gathering_Start"); }

  // ---- the multiplier ----
  void MultiBonus(bool BigBonus);
  void MultiBonusGameSpin(bool) { ani->play("BonusGame03_Gathering_End"); }
  void BigChanceButtonClick(bool left);
  void BigChanceEnd();
  void MultiWin();

  // ---- called by clips ----
  void BabiesPlay(int state);  // all of them, see S016CharacterController
  void FreeGameResult();
  void BonusGameIdle() { FreeIdle(); }
  void ActiveWildSymbol();  // the next one is thrown
  void ResetFreeWildInfo();
  void StartMultiBonusEvent();
  void UIInformationPick();
  void UIInformationMultiLine();
  void SoundMultiplierwin();
  void NotBatterySound();
  void SpinStopReady();

  // ---- a sum in a panel of its own ----
  void ShowFreeGameUIWin(std::uint64_t lineBet, std::uint64_t dividend, float duration,
                         const std::string& countingSound, int multi, engine::Callback<> callback);
  void ShowFreeGameRelayUIWin(std::uint64_t startchip, std::uint64_t winchip, float duration,
                              const std::string& countingSound, engine::Callback<> callback);
  void UIWinCountSkip();
  void HideFreeGameUIWin();

  engine::Ref<engine::Animator> ani;
  engine::Ref<S016ReelMachine> reelMachine;
  engine::Ref<engine::Text> countText;  // free games, as the father counts them
  engine::Ref<engine::Object> obj_Count;
  std::vector<engine::Ref<engine::Object>> arr_BigMultiText;  // left, right: a face for 20, and one for less
  engine::Ref<S016UIWin> uiwin;
  bool wait = false;     // the father is bored
  bool endFree = false;  // the next FreeGameResult() ends the free games

 private:
  int multiplier() const;
  void showFaces(std::size_t plate, bool isBig);

  int freeWildActive = 0;  // thrown so far
  int idleIndex = 0;
  std::size_t otherPlate = 1;  // than the picked one
};

}  // namespace tessarine
