/*
 * Asks the S024 animator directly for moods and jackpot displays, without playing a round, and
 * reads the names of the states that follow.
 */
#include <gtest/gtest.h>

#include "machines/MachineGame.h"
#include "machines/S024/S024Animator.h"

namespace tessarine {
namespace {

using Character = S024Animator::CharacterState;

TEST(S024Cast, JackpotsAndFreeGamesAddToHisJoyUntilTheRoundIsOver) {
  MachineGame table("S024", {});
  const auto cast = table.part("Cast")->get<S024Animator>();
  struct Step {
    Character asked;
    std::string state;
  };
  // The order matters, as the same request can give different states: Win is cheer at first but
  // whirl once free games run, and there a jackpot brings frenzy instead of joy. Idle ends it all
  // with wait.
  const std::vector<Step> steps{{Character::Win, "cheer"},
                                {Character::JackpotorFreeWin, "joy"},
                                {Character::JackpotorFreeWin, "joy"},  // once is enough
                                {Character::FreeGameIdle, "jig"},
                                {Character::Win, "whirl"},
                                {Character::JackpotorFreeWin, "frenzy"},
                                {Character::FreeGameIdle, "jig"},
                                {Character::Idle, "wait"}};
  for (const Step& step : steps) {
    cast->CharacterStateChange(step.asked);
    table.game.run(0.25f);
    EXPECT_EQ(cast->CharacterAni->state(), step.state);
  }
}

TEST(S024Cast, ThePotFillsForAsLongAsTheJackpotWaits) {
  MachineGame table("S024", {});
  const auto cast = table.part("Cast")->get<S024Animator>();
  for (int meter = 0; meter < 5; ++meter) {
    const auto& pot = cast->arr_JackpotAnimator.at(meter);
    cast->ShowJackpotAni(meter);
    // The show has to last longer than 7.25 seconds and be over by 7.75. Near its end meter 0 has
    // Count9 active and meter 4 has Count5.
    table.game.run(7.25f);
    EXPECT_EQ(pot->state(), "show");
    EXPECT_TRUE(pot->object().find("Count" + std::to_string(9 - meter))->active());
    table.game.run(0.5f);
    EXPECT_EQ(pot->state(), "wait");
  }
}

}  // namespace
}  // namespace tessarine
