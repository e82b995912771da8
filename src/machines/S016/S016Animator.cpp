/*
 * Turns requests from the machine into clips and animator parameters, and takes calls from those
 * clips back to the reels, the babies and the ticker. A few members carry a fact from one call to
 * a later one: endFree arms the closing, freeWildActive numbers the throws and otherPlate
 * remembers what wasn't picked. The clips and callLater() reach methods by the names registered at
 * the end.
 */
#include "machines/S016/S016Animator.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016ReelMachine.h"
#include "machines/S016/S016UIInformation.h"
#include "machines/S016/S016UIWin.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// ---- between spins ----

void S016Animator::Idle() {
  // A repeated draw moves on to the next clip: after 3, another 3 becomes 0. The follower of the
  // last clip thus has two chances in four, the other two one each. Index 0 stands for "Wait_01",
  // the rest for the numbered idles.
  const int drawn = engine::Random::below(4);
  wait = false;
  idleIndex = drawn == idleIndex ? (drawn + 1) % 4 : drawn;
  ani->play(idleIndex == 0 ? "Wait_01" : fmt::format("EventBox_Idle_0{}", idleIndex));
}

void S016Animator::Wait() {
  wait = true;
  reelMachine->checkTime = 0;
  ani->play("Wait_02");
}

void S016Animator::Win() {
  wait = false;
  ani->play(fmt::format("EventBox_Win_0{}", engine::Random::range(1, 5)));
}

// ---- free games, and a game in the base game ----

void S016Animator::StartFreeGame() {
  endFree = true;
  ani->play("BonusGame00_Start");
}

void S016Animator::EndFreeGame() {
  ani->play("BonusGame00_End");
}

void S016Animator::NormalGame() {
  // The places are filled first, in the babies' present mixed order, so that nobody is missing
  // once the father idles.
  reelMachine->freeInfo->SetAllCharacterIndex(true);
  Idle();
}

void S016Animator::SetCountActive(bool active) {
  obj_Count->setActive(active);
}

void S016Animator::SetDadFreeCountText(int count) {
  // The number swells to one and a half times its size and shrinks back, to draw the eye to the
  // change.
  AddTween(countText->object(), TweenScale(1.5f, 1.5f, 1, 0.05f).Next(TweenScale(1, 1, 1, 0.05f)));
  countText->set(std::to_string(count));
}

void S016Animator::FreeSpinStart(int index) {
  ani->play(fmt::format("BonusStart_0{}", index));
}

void S016Animator::FreeSpinEnd(int index) {
  // Above 2 nothing is played here: the multiplier and the father's attack close with gathering
  // clips of their own.
  if (index <= 2) ani->play(fmt::format("BonusEnd_0{}", index));
}

// ---- the multiplier ----

// The flag counts anew, though it may have been the same the last time.
void S016Animator::MultiBonus(bool BigBonus) {
  ani->setBool("BigChance", false);
  ani->setBool("BigChance", BigBonus);
}

int S016Animator::multiplier() const {
  return reelMachine->spinInfo.Multiplier;
}

void S016Animator::showFaces(std::size_t plate, bool isBig) {
  // Child 0 is the face for 20 and child 1 the one for less; one of them is on and the other off,
  // whatever was shown before.
  arr_BigMultiText.at(plate)->child(0)->setActive(isBig);
  arr_BigMultiText.at(plate)->child(1)->setActive(!isBig);
}

// Whichever is picked, it holds what the answer says.
void S016Animator::BigChanceButtonClick(bool left) {
  // The multiplier is settled before the pick. With 20 the picked plate shows 20 and the other the
  // lesser face; with 1 it is the other way round, so the player sees what was missed. Left with
  // 20 plays "BousGame03_BigChance_Aselect", right with 1 "BousGame03_BigChance_Bselect_1x".
  const bool isBig = multiplier() == 20;
  playSound("se_congratulation");
  UIInformationMultiLine();
  showFaces(left ? 0 : 1, isBig);
  showFaces(left ? 1 : 0, !isBig);
  ani->play(fmt::format("BousGame03_BigChance_{}select{}", left ? 'A' : 'B', isBig ? "" : "_1x"));
  // BigChanceEnd() comes 2.7 seconds later and gets no argument, so the plate that it must clear
  // is kept here.
  otherPlate = left ? 1 : 0;
  callLater("BigChanceEnd", 2.7f);
}

// What was picked stays until the reels have landed.
void S016Animator::BigChanceEnd() {
  for (const auto& face : arr_BigMultiText.at(otherPlate)->children()) face->setActive(false);
  ani->play("BonusBigEnd_03");
}

// Twenty times nothing is nothing to be glad about.
void S016Animator::MultiWin() {
  // "BigChance" still holds what MultiBonus() set, and so tells a game with plates from one where
  // a baby carried the number. MultiGameResult() turns off earlier for a multiplier of 1, so a big
  // chance that gets this far is a 20.
  if (!reelMachine->IsWin() || !ani->getBool("BigChance")) {
    ani->play(reelMachine->IsWin() ? "BonusGame03_Win" : "BonusGame03_Lost");
    return;
  }
  showFaces(0, multiplier() == 20);
  ani->play("BousGame03_BigChance_select_Win");
}

// ---- called by clips ----

void S016Animator::BabiesPlay(int state) {
  // The clip passes a bare number, taken as a place in the enum: 2 makes them Shake. An empty
  // place ignores the call.
  for (const auto& baby : reelMachine->freeInfo->arr_Character)
    baby->CharacterAnimationPlay(static_cast<S016CharacterController::States>(state));
}

void S016Animator::FreeGameResult() {
  // The flag is taken back in the same step, so a second call from a clip can't change the state
  // again.
  if (std::exchange(endFree, false)) reelMachine->ChangeState(S016ReelMachine::States::FreeFinish);
}

void S016Animator::ActiveWildSymbol() {
  // Throws are numbered 0, 1, 2 and so on until ResetFreeWildInfo(). A clip may call more often
  // than there are wilds, since ActiveFreeWild() ignores numbers past the last.
  reelMachine->freeInfo->ActiveFreeWild(freeWildActive++);
}

void S016Animator::ResetFreeWildInfo() {
  freeWildActive = 0;
  // The animator's count goes to 0 as well, so a caller that wants another number has to set it
  // after this, as BonusGameInit() does.
  SetFreeWildCount(0);
}

void S016Animator::StartMultiBonusEvent() {
  reelMachine->freeInfo->StartMultiBonusGame();
}

void S016Animator::UIInformationPick() {
  reelMachine->machine().ticker().Pick();
}

void S016Animator::UIInformationMultiLine() {
  UIInformation& ticker = reelMachine->machine().ticker();
  ticker.HideAll();
  if (slotInfo().IsRemainFreeGames()) ticker.goMultiLineText->setActive(true);
}

void S016Animator::SoundMultiplierwin() {
  // Times 1 adds nothing to the win, so it gets no sound.
  if (multiplier() != 1) playSound("se_multiplierwin");
}

void S016Animator::NotBatterySound() {
  // Below 1 TargetAttackEvent() shoots at no symbol at all.
  if (reelMachine->spinInfo.FreeGameCount < 1) playSound("se_move1");
}

void S016Animator::SpinStopReady() {
  // startGame() keeps the reels turning in the multiplier game, and MultiBonus() returns from a
  // big chance without letting them go. This call can do it instead, with the same two steps in
  // the same order.
  reelMachine->SetSpinDuration(2);
  reelMachine->SetReadyToStopReels();
}

// ---- a sum in a panel of its own ----

void S016Animator::ShowFreeGameUIWin(std::uint64_t lineBet, std::uint64_t dividend, float duration,
                                     const std::string& countingSound, int multi,
                                     engine::Callback<> callback) {
  uiwin->ShowWin(lineBet, dividend, duration, countingSound, multi, std::move(callback), 10);
}

void S016Animator::ShowFreeGameRelayUIWin(std::uint64_t startchip, std::uint64_t winchip, float duration,
                                          const std::string& countingSound, engine::Callback<> callback) {
  uiwin->ShowWin(startchip, winchip, duration, countingSound, std::move(callback), 10);
}

void S016Animator::UIWinCountSkip() {
  uiwin->WinCountSkip();
}

void S016Animator::HideFreeGameUIWin() {
  uiwin->HideWinPopup();
}

// These names are what clips and callLater() look up, so renaming one here needs the same change
// there. "PlaySound", "PlaySoundLoop" and "StopSound" lead to methods that are called differently
// in the code.
static const engine::Class<S016Animator, ClipSounds> declared("S016Animator", [](auto& c) {
  c.field("ani", &S016Animator::ani);
  c.field("reelMachine", &S016Animator::reelMachine);
  c.field("countText", &S016Animator::countText);
  c.field("obj_Count", &S016Animator::obj_Count);
  c.field("arr_BigMultiText", &S016Animator::arr_BigMultiText);
  c.field("uiwin", &S016Animator::uiwin);
  c.method("BigChanceEnd", &S016Animator::BigChanceEnd);
  c.method("BabiesPlay", &S016Animator::BabiesPlay);
  c.method("FreeGameResult", &S016Animator::FreeGameResult);
  c.method("BonusGameIdle", &S016Animator::BonusGameIdle);
  c.method("ActiveWildSymbol", &S016Animator::ActiveWildSymbol);
  c.method("ResetFreeWildInfo", &S016Animator::ResetFreeWildInfo);
  c.method("StartMultiBonusEvent", &S016Animator::StartMultiBonusEvent);
  c.method("UIInformationPick", &S016Animator::UIInformationPick);
  c.method("UIInformationMultiLine", &S016Animator::UIInformationMultiLine);
  c.method("SoundMultiplierwin", &S016Animator::SoundMultiplierwin);
  c.method("NotBatterySound", &S016Animator::NotBatterySound);
  c.method("SpinStopReady", &S016Animator::SpinStopReady);
  c.method("PlaySound", &S016Animator::SoundPlay);
  c.method("PlaySoundLoop", &S016Animator::SoundPlayLoop);
  c.method("StopSound", &S016Animator::SoundStop);
});

}  // namespace tessarine
