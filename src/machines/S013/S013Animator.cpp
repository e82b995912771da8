/*
 * Drives the werewolf, the moon and the total window through triggers, flags and named clips. The
 * reels and the round start a scene, and the clips then call back at the right moment to move the
 * box or show marks. In a plain attack FreeWildSet() shows all marks at once; in an angry one
 * AngryModeWildSet() deals them out over eight calls. IsAngryMode also tells the reels how slowly
 * the box falls.
 */
#include "machines/S013/S013Animator.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "machines/S013/S013FreeWild.h"
#include "machines/S013/S013NeonsignEffect.h"
#include "machines/S013/S013ReelMachine.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

using Move = S013ReelMachine::ReelState;

void S013Animator::comeIn() {
  uiAnimator->setTrigger("IsComeIn");
}

void S013Animator::cheer() {
  uiAnimator->setTrigger("IsWin");
}

// ---- the moon ----

void S013Animator::FreeSymbolFind(int count) {
  // The flag goes up with the first symbol, while the counter follows each one. Only counts up to
  // three choose a moon clip: two symbols play Moon02, a fourth leaves the moon as it is.
  if (count == 1) uiAnimator->setBool("IsFreeSymbol", true);
  uiAnimator->setInteger("IsFreeSymbolCount", count);
  if (count <= 3) moon->play(fmt::format("Moon{:02}", count));
}

void S013Animator::DirectFreeGame() {
  uiAnimator->setBool("IsFreeSymbol", false);
  uiAnimator->setTrigger("IsDirectFreeGame");
  moon->play("Moon05");
}

void S013Animator::FreeSymbolInit() {
  // No symbol was counted, so there is nothing on the moon to take back.
  if (uiAnimator->getInteger("IsFreeSymbolCount") == 0) return;
  uiAnimator->setBool("IsFreeSymbol", false);
  uiAnimator->setInteger("IsFreeSymbolCount", 0);
  moon->play("Moon06");
}

// ---- free games ----

void S013Animator::StartFreeGame() {
  uiAnimator->setBool("IsFreeSymbol", false);
  // The counter goes back here too, so that a later FreeSymbolInit() finds nothing to undo.
  uiAnimator->setInteger("IsFreeSymbolCount", 0);
  SoundManager::Instance().Play("se_monster.mp3", true);
  uiAnimator->setTrigger("IsFreeGameStart");
}

void S013Animator::EndFreeGame() {
  IsAngryMode = false;
  stopSound("se_monster");
  playSound("se_freeend");
  uiAnimator->setTrigger("IsFreeGameEnd");
}

void S013Animator::SetFreeGameResult(std::uint64_t coins) {
  total_.start(moneyText, {.to = coins,
                           .seconds = 0.7f,
                           .digits = 11,
                           .wait = 3.1f,
                           .doubles = myInfo().UseItemBooster(),
                           .badge = ani_multiply});
}

void S013Animator::SetMoney(std::uint64_t coins) {
  moneyText->set(Util::ShortFormatNumber(coins, 11));
}

void S013Animator::FreeStartAttack() {
  // The flag stays up until a clip calls FreeStartAttackEnd().
  uiAnimator->setBool("FreeGameAttack", true);
}

void S013Animator::FreeStartAttackEnd() {
  uiAnimator->setBool("FreeGameAttack", false);
}

void S013Animator::ReelAttackSound() {
  reelmachine->ReelBoxMove(Move::Down);
  playSound("se_reelstart");
}

void S013Animator::FreeWildSet() {
  reelmachine->freeWild->Active();
}

// ---- the angry attack ----

void S013Animator::AngryModeStart() {
  IsAngryMode = true;
  uiAnimator->setTrigger("IsAngryMode");
}

void S013Animator::AngryModeEnd() {
  IsAngryMode = false;
  uiAnimator->setTrigger("IsAngryModeEnd");
}

void S013Animator::AngryAttackPlay() {
  // Each angry attack must begin here: with the count left at eight, AngryModeWildSet() would show
  // no more marks and not sink the box.
  freeWildActive = 0;
  freeWild = -1;
}

// None, one or two more marks each time; the last time all, and the box sinks.
void S013Animator::AngryModeWildSet() {
  S013FreeWild& marks = *reelmachine->freeWild;
  const int last = static_cast<int>(marks.activeList.size()) - 1;
  const bool isLast = ++freeWildActive == reveals;
  if (freeWild < last && freeWildActive <= reveals) {
    // With six marks last is 5. If seven calls have brought freeWild to 3, the eighth adds the
    // remaining two; min() below keeps an early run from passing 5.
    const int more = isLast ? last - freeWild : engine::Random::below(3);
    freeWild = std::min(freeWild + more, last);
    marks.Active(freeWild);
    if (more > 0) playSound("se_soil");
  }
  // Without marks last is -1 and nothing is shown, yet the eighth call still sinks the box.
  if (isLast) reelmachine->ReelBoxMove(Move::Down);
}

void S013Animator::AngryTextSound() {
  reelmachine->AllChangeReelLineEffect(ReelLineEffect::EffectType::None);
  reelmachine->reelBoxScreen->setActive(true);
  playSound("se_angrytext");
}

void S013Animator::ReelBoxScreenOff() {
  reelmachine->reelBoxScreen->setActive(false);
}

void S013Animator::WolfFireSound() {
  playSound("se_fire");
  reelmachine->showSign(S013NeonsignEffect::States::AngryFree);
}

// The clips find these methods by their strings, so a renamed method must keep its string.
static const engine::Class<S013Animator> declared("S013Animator", [](auto& c) {
  c.field("reelmachine", &S013Animator::reelmachine);
  c.field("uiAnimator", &S013Animator::uiAnimator);
  c.field("moon", &S013Animator::moon);
  c.field("moneyText", &S013Animator::moneyText);
  c.field("ani_multiply", &S013Animator::ani_multiply);
  c.method("FreeStartAttackEnd", &S013Animator::FreeStartAttackEnd);
  c.method("ReelAttackSound", &S013Animator::ReelAttackSound);
  c.method("FreeWildSet", &S013Animator::FreeWildSet);
  c.method("AngryAttackPlay", &S013Animator::AngryAttackPlay);
  c.method("AngryModeWildSet", &S013Animator::AngryModeWildSet);
  c.method("AngryTextSound", &S013Animator::AngryTextSound);
  c.method("ReelBoxScreenOff", &S013Animator::ReelBoxScreenOff);
  c.method("WolfFireSound", &S013Animator::WolfFireSound);
});

}  // namespace tessarine
