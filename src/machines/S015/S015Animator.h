#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"

#include "slot/kit/CountUp.h"

namespace tessarine {

// The table with the monsters and their host, the candles on it, and the board with what a feature has won.
class S015Animator : public engine::Component {
 public:
  enum class MonsterState { IsIn, IsBonusGame, IsCheer, IsBell, IsWine, IsSpin, IsEnd };

  void Play(int index, MonsterState state);  // 0 is the host, the others have the numbers of their symbols
  void AllPlay(MonsterState state);          // those who haven't come, too
  void BonusGameStart();
  void CandleOff(int number);  // the first, second or third
  void CandleOffSound();       // for clips
  void AllCandleOff();
  void BonusGameEnd();
  void FreeGameStart();
  void Ending(std::uint64_t total);  // counted up, and to its double with a booster

  engine::Ref<engine::Animator> backgroundAnimator;
  std::vector<engine::Ref<engine::Animator>> monsterAnimators;
  engine::Ref<engine::Text> Amount;
  engine::Ref<engine::Animator> ani_multiply;

 private:
  CountUp total_{*this};
};

}  // namespace tessarine
