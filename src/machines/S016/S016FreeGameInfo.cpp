/*
 * Directs the babies through the games and decides when the reels may stop. BonusGameInit()
 * prepares a game, and the two longer ones go on as routines that wait, play clips and at last
 * release the reels. FreeWildIndex is shared by the games: it seats the babies when they are
 * mixed, and in the multiplier game it is the order in which they run off. The wilds themselves
 * belong to freeWild, whose list gives their number.
 */
#include "machines/S016/S016FreeGameInfo.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeWild.h"
#include "machines/S016/S016ReelMachine.h"
#include "shell/Tween.h"

namespace tessarine {

using Pose = S016CharacterController::States;

void S016FreeGameInfo::BonusGameInit(int game) {
  switch (game) {
    case BabyWilds:
      // Shuffled before the babies sit down, or the new order wouldn't show in this game.
      SwapIndex();
      SetAllCharacterIndex(true);
      // The reset writes a count of 0, so the true one has to follow it.
      reelMachine->uiAnimator->ResetFreeWildInfo();
      reelMachine->uiAnimator->SetFreeWildCount(wildCount());
      SetWildIndex(wildCount());
      AllCharacterWild();
      break;
    case LongWild:
      // The wilds are shuffled here, not the babies, who take the seats of their last order.
      reelMachine->freeWild->SwapIndex();
      SetAllCharacterIndex(true);
      StartLongWildGame();
      break;
    case MultiplierGame:
      // Opens the plates for one pick.
      clickCheck = false;
      // Here place i gets baby i; FreeWildIndex is left to serve as the running order.
      SetAllCharacterIndex(false);
      SetCharacterMultiplier();
      StartMultiBonusGame();
      break;
    case DadAttack:
      reelMachine->CheckTargetSymbol();
      break;
    default:
      break;
  }
}

float S016FreeGameInfo::SpinDealyTime(int game) const {
  switch (game) {
    case BabyWilds:
      // One wild takes 13 seconds, three take 17, and any other number 15.
      return wildCount() == 1 ? 13 : wildCount() == 3 ? 17 : 15;
    case LongWild:
      // Longer than LongWildBonus() needs: with 5 reels, all wild, that is 4.5 + 5 * 2.5 + 0.3 =
      // 17.3 seconds. The routine then cuts the time short itself.
      return 23;
    case DadAttack:
      return 5;
    default:
      // The multiplier game gets 10 too, though its routine runs longer; there the reels wait to
      // be released.
      return 10;
  }
}

void S016FreeGameInfo::FreeGameEndChangeState(int game) {
  using States = S016ReelMachine::States;
  // The father's attack still has its shots to come, so it goes on to Bonus instead of ending.
  reelMachine->ChangeState(game == DadAttack ? States::Bonus : States::FreeEnd);
}

void S016FreeGameInfo::FreeGameCheck(int game) {
  if (game != BabyWilds) reelMachine->ChangeState(S016ReelMachine::States::Result);
}

// ---- the babies ----

S016CharacterController& S016FreeGameInfo::character(int place) const {
  // With an order of {2, 0, 3, 1}, place 0 is the baby at arr_Character[2].
  return *arr_Character.at(FreeWildIndex.at(place));
}

void S016FreeGameInfo::SetCharacterIndex(int character, int picture) {
  arr_Character.at(character)->SetIndex(picture);
}

void S016FreeGameInfo::SetAllCharacterIndex(bool isMixed) {
  // The same array is read another way here than in character(): entry i says which picture sits
  // at i.
  for (int i = 0; i < static_cast<int>(arr_Character.size()); ++i)
    SetCharacterIndex(i, isMixed ? FreeWildIndex.at(i) : i);
}

void S016FreeGameInfo::SwapIndex() {
  engine::Random::shuffle(FreeWildIndex);
}

void S016FreeGameInfo::showWilds(bool show) {
  for (const auto& baby : arr_Character) baby->SetCharacterWild(show);
}

void S016FreeGameInfo::AllHideCharacterMultiplier() {
  for (const auto& baby : arr_Character) baby->HideCharacterMultiplier();
}

void S016FreeGameInfo::AllCharacterInfoReset() {
  for (const auto& baby : arr_Character) {
    // The reset needs the baby still in its place, so hiding comes second.
    baby->CharacterInfoReset();
    baby->HideCharacter();
  }
}

// ---- wilds ----

int S016FreeGameInfo::wildCount() const {
  return static_cast<int>(reelMachine->freeWild->activeList.size());
}

void S016FreeGameInfo::SetWildIndex(int wilds) {
  // Who throws first depends on the number of wilds: one comes from place 0, two come from 3 and
  // then 1, three from 0, 1 and 3.
  if (wilds == 1) {
    FreeCharacterIndex = {0, 1, 2, 3};
  } else if (wilds == 2) {
    FreeCharacterIndex = {3, 1, 2, 0};
  } else {
    FreeCharacterIndex = {0, 1, 3, 2};
  }
}

void S016FreeGameInfo::ActiveFreeWild(int wild) {
  if (wild < 0 || wild >= wildCount()) return;
  // With more than four wilds the throwers start over: wild 4 comes from the first one again.
  const auto thrower = FreeCharacterIndex[static_cast<std::size_t>(wild) % FreeCharacterIndex.size()];
  playSound("se_wild");
  // What is passed on is the baby who sits there, not the number of the place.
  reelMachine->freeWild->Active(wild, arr_Character.at(thrower)->Index);
}

void S016FreeGameInfo::StartLongWildGame() {
  run(LongWildBonus());
}

engine::Routine S016FreeGameInfo::LongWildBonus() {
  S016FreeWild& wilds = *reelMachine->freeWild;
  co_await engine::seconds(4.5f);
  for (int i = 0; i < reelMachine->reelCols; ++i) {
    // A wild reel takes 2 seconds more than the 0.5 of a plain one. The heart waits 1.65 and flies
    // 0.35, so it lands just as the wild appears.
    if (wilds.CheckShowBigWild(i)) {
      reelMachine->uiAnimator->Heart();
      love->setPosition({});
      AddTween(love, TweenDelay(1.65f).Next(TweenMoveTo(wilds.placeOf(i), 0, 0, 0.35f)));
      co_await engine::seconds(2);
      wilds.ShowBigWild(i);
    }
    co_await engine::seconds(0.5f);
  }
  co_await engine::seconds(0.3f);
  reelMachine->uiAnimator->FreeSpinEnd(LongWild);
  // The time is shortened before the release, so the reels don't turn for what is left of the 23
  // seconds.
  reelMachine->SetSpinDuration(1.7f);
  reelMachine->SetReadyToStopReels();
}

// ---- the multiplier ----

void S016FreeGameInfo::SetCharacterMultiplier() {
  // Entry i is what the baby at i carries; MultiBonus() relies on the two staying in step until it
  // has found the carrier.
  engine::Random::shuffle(Multiplier);
  for (std::size_t i = 0; i < arr_Character.size(); ++i)
    arr_Character[i]->SetCharacterMultiplier(Multiplier.at(i));
}

void S016FreeGameInfo::StartMultiBonusGame() {
  // The animator has to know whether plates are coming before the babies start to run.
  reelMachine->uiAnimator->MultiBonus(reelMachine->isBigChance());
  run(MultiBonus());
}

// The babies run off one after the other. The last one carries what the answer multiplies by; where none
// does, the player picks one of two plates.
engine::Routine S016FreeGameInfo::MultiBonus() {
  S016Animator& stage = *reelMachine->uiAnimator;
  const auto go = [this](int place, Pose pose) {
    playSound("se_multipliermove");
    character(place).CharacterAnimationPlay(pose);
  };
  co_await engine::seconds(10);
  for (const auto& baby : arr_Character) baby->CharacterAnimationPlay(Pose::Shake);
  const auto carrier = std::find(Multiplier.begin(), Multiplier.end(), reelMachine->spinInfo.Multiplier);
  if (carrier != Multiplier.end()) {
    SwapIndex();
    const int last = static_cast<int>(carrier - Multiplier.begin());
    // The carrier changes places with whoever was last. With multipliers {7, 2, 10, 5} and an
    // answer of 2 the carrier is 1, and an order of {1, 3, 0, 2} becomes {2, 3, 0, 1}. For 1 or 20
    // nobody is found and the old order will do.
    std::swap(*std::find(FreeWildIndex.begin(), FreeWildIndex.end(), last), FreeWildIndex.back());
  }
  co_await engine::seconds(1);
  go(0, Pose::Move);
  co_await engine::seconds(0.3f);
  go(1, Pose::Move);
  character(2).CharacterAnimationPlay(Pose::Shake2);
  character(3).CharacterAnimationPlay(Pose::Shake2);
  co_await engine::seconds(1);
  go(2, Pose::Move);
  character(3).CharacterAnimationPlay(Pose::Shake3);
  co_await engine::seconds(1.2f);
  // In a big chance the fourth baby leaves as well, and the routine ends without releasing the
  // reels, as the pick is still to come.
  if (reelMachine->isBigChance()) {
    go(3, Pose::Move);
    co_await engine::seconds(1);
    stage.MultiBonusGameSpin(true);
    co_return;
  }
  stage.MultiBonusGameSpin(false);
  co_await engine::seconds(1);
  playSound("se_congratulation");
  character(3).CharacterAnimationPlay(Pose::Move2);
  co_await engine::seconds(1);
  playSound("se_multipliermove");
  co_await engine::seconds(1);
  playSound("se_multiplierwin");
  reelMachine->SetSpinDuration(2);
  // The carrier has come back with its number by now, so the reels may land.
  reelMachine->SetReadyToStopReels();
  character(3).CharacterAnimationPlay(Pose::ResultIdle);
}

void S016FreeGameInfo::MultiBonusOnClick(bool left) {
  // The first pick counts; a second, on either plate, would turn the faces round again.
  if (std::exchange(clickCheck, true)) return;
  stopSound("se_pick1");
  playSound("se_pick2");
  reelMachine->uiAnimator->BigChanceButtonClick(left);
}

void S016FreeGameInfo::MultiBonusGameResult() {
  playSound("se_multipliermove");
  // Place 3 is still the carrier, because the order isn't shuffled between MultiBonus() and the
  // result. Shuffling it in between would make the wrong baby shout.
  character(3).SetCharacterText(reelMachine->IsWin());
  character(3).CharacterAnimationPlay(Pose::ResultMove);
}

// The scene fills the fields and calls the two methods by these names, so they have to stay in
// step with it.
static const engine::Class<S016FreeGameInfo> declared("S016FreeGameInfo", [](auto& c) {
  c.field("reelMachine", &S016FreeGameInfo::reelMachine);
  c.field("arr_Character", &S016FreeGameInfo::arr_Character);
  c.field("love", &S016FreeGameInfo::love);
  c.method("MultiBonusOnClick", &S016FreeGameInfo::MultiBonusOnClick);
  c.method("FreeGameCheck", &S016FreeGameInfo::FreeGameCheck);
});

}  // namespace tessarine
