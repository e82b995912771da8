/*
 * Plays machine S016 from prepared answers and checks what surrounds the result of a spin: how
 * long the reels turn, when the lights go out, when the father gets bored and how a booster
 * changes the total. The tests put their symbols into the middle row of a losing window, at cell 5
 * plus the reel's number. They then press and advance the game until the state in question is
 * reached.
 */
#include "machines/S016/S016.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016ReelMachine.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const Ints lossWindow{0, 1, 2, 4, 5, 6, 7, 4, 6, 7, 1, 2, 5, 5, 0};

struct S016Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S016", answers);
    set = &dynamic_cast<S016&>(*table->slot).reels();
  }
  ~S016Test() override {
    if (table) table->game.expectNoErrors();
  }

  std::unique_ptr<MachineGame> table;
  S016ReelMachine* set = nullptr;
};

TEST_F(S016Test, AReelTakesItsTimeWhileMoreMayCome) {
  struct Case {
    int symbol;
    Ints reels, slow;
  };
  // A 21 on reel 0 alone slows reel 2; with another on reel 1, reel 4 is slowed too. A 23 slows
  // the next reel only while the run from reel 0 is unbroken: on 0 and 1 it slows 1 and 2, on 1
  // and 2 none.
  const std::vector<Case> cases{{21, {0}, {2}},       {21, {0, 1}, {2, 4}}, {21, {2, 3}, {4}}, {21, {3}, {}},
                                {23, {0, 1}, {1, 2}}, {23, {1, 2}, {}},     {23, {4}, {}}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const int reel : one.reels) window[5 + reel] = one.symbol;
    answers.push_back(spin({window}));
  }
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} on {}", one.symbol, fmt::join(one.reels, " ")));
    std::set<int> slow;
    table->press();
    ASSERT_TRUE(table->until([&] {
      // Gathered while the spin goes on, as a condition that is checked again and again: a slowed
      // reel shows a longer duration than the machine's own.
      for (const auto& reel : set->reels) {
        if (reel->spinDuration > set->spinDuration) slow.insert(reel->index);
      }
      return slotInfo().IsStartSpin;
    }));
    EXPECT_EQ(Ints(slow.begin(), slow.end()), one.slow);
    EXPECT_FALSE(set->isPlayRainbowSound);
    for (const auto& light : set->lights) EXPECT_FALSE(light->active());
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S016Test, TheLightsGoOutBeforeAJackpotIsCelebrated) {
  Ints jackpot = lossWindow;
  std::fill_n(jackpot.begin() + 5, 5, 23);
  open({spin({jackpot, 1000})});
  const auto isLit = [](const auto& light) { return light->active(); };
  const auto& lights = set->lights;
  table->press();
  // Once the reels rest all lights must still be on, which proves that the check after the jackpot
  // sees them go out.
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(std::all_of(lights.begin(), lights.end(), isLit));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsWinJackpot; }));
  EXPECT_TRUE(std::none_of(lights.begin(), lights.end(), isLit));
}

TEST_F(S016Test, TheFatherGetsBoredUntilSomebodyPlays) {
  Ints win = lossWindow;
  win[5] = win[6] = win[7] = 3;
  open({spin({.window = win, .pays = 5, .lines = {1}}), spin({lossWindow})});
  const S016Animator& father = *set->uiAnimator;
  table->press();
  table->game.run(100);
  EXPECT_FALSE(father.wait) << "the win is still being shown";
  table->press();
  // Boredom sets in between 80 and 92 seconds after the press that lost, and the next press ends
  // it at once.
  table->game.run(80);
  EXPECT_FALSE(father.wait);
  table->game.run(12);
  EXPECT_TRUE(father.wait);
  table->press();
  EXPECT_FALSE(father.wait);
}

TEST_F(S016Test, ABoosterDoublesTheTotalOfFreeGames) {
  Ints games = lossWindow;
  games[5] = games[7] = games[9] = 21;
  open({spin({games, 1}), freeSpin({.window = {0, 1, 2, 4, 5, 3, 3, 3, 6, 7, 1, 2, 4, 5, 0},
                                    .pays = 5,
                                    .lines = {1},
                                    .feature = 2})});
  table->slot->ChangeBetting(0);
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  const auto says = [&](const char* text) {
    return table->until([&] { return table->text("Ticker/SingleLineText/Text") == text; }, 90);
  };
  table->press();
  // The order matters, since waiting moves the game on: first the plain 5 times 100 is shown, then
  // the doubled total.
  EXPECT_TRUE(says("YOU WON! 500"));
  EXPECT_TRUE(says("YOU WON! 1,000"));
  EXPECT_TRUE(table->part("Ticker/Double")->activeInScene());
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_FALSE(table->part("Ticker/Double")->activeInScene());
}

}  // namespace
}  // namespace tessarine
