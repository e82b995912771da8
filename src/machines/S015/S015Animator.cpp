/*
 * Passes the moments of the game on to animator triggers and sounds. Monsters are addressed by
 * number through Play, which AllPlay repeats for the whole table, while the candle and feature
 * methods set triggers on the one background animator. Ending joins both and starts the count-up
 * of the total.
 */
#include "machines/S015/S015Animator.h"

#include <array>

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// The names stand in the order of MonsterState, as the state is used as their index; a new state
// needs its name at the same place.
void S015Animator::Play(int index, MonsterState state) {
  static constexpr std::array names{"IsIn", "IsBonusGame", "IsCheer", "IsBell", "IsWine", "IsSpin", "IsEnd"};
  // A negative index turns into a huge unsigned number here, so the one check below refuses it
  // too.
  const auto monster = static_cast<std::size_t>(index);
  if (monster >= monsterAnimators.size()) return;  // one that the server has made up
  engine::Animator& animator = *monsterAnimators[monster];
  for (const char* name : names) animator.resetTrigger(name);  // what it hasn't begun with
  animator.setTrigger(names.at(static_cast<std::size_t>(state)));
}

void S015Animator::AllPlay(MonsterState state) {
  for (int i = 0; i < static_cast<int>(monsterAnimators.size()); ++i) Play(i, state);
}

// ---- candles ----

void S015Animator::BonusGameStart() {
  playSound("se_fire");
  backgroundAnimator->setTrigger("IsBonusStart");
}

void S015Animator::CandleOff(int number) {
  backgroundAnimator->setTrigger("IsCandleOff" + std::to_string(number));
}

void S015Animator::CandleOffSound() {
  playSound("se_fire");
}

void S015Animator::AllCandleOff() {
  backgroundAnimator->setTrigger("IsAllCandleOff");
}

void S015Animator::BonusGameEnd() {
  backgroundAnimator->setTrigger("IsBonusEnd");
}

// ---- free games, and what has been won ----

void S015Animator::FreeGameStart() {
  playSound("se_freestart.mp3");
  backgroundAnimator->setTrigger("IsFreeStart");
}

// With a total of zero the monsters don't cheer, but the board still starts its count. The double
// is shown only with a booster and once no free games remain.
void S015Animator::Ending(std::uint64_t total) {
  backgroundAnimator->setTrigger("IsEnding");
  if (total > 0) AllPlay(MonsterState::IsCheer);
  total_.start(Amount, {.to = total,
                        .seconds = 0.7f,
                        .digits = 12,
                        .doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames(),
                        .badge = ani_multiply});
}

static const engine::Class<S015Animator> declared("S015Animator", [](auto& c) {
  c.field("backgroundAnimator", &S015Animator::backgroundAnimator);
  c.field("monsterAnimators", &S015Animator::monsterAnimators);
  c.field("Amount", &S015Animator::Amount);
  c.field("ani_multiply", &S015Animator::ani_multiply);
  c.method("CandleOffSound", &S015Animator::CandleOffSound);
});

}  // namespace tessarine
