/*
 * Plays bonus game 7 twice and checks that the eaten cookie shows the multiplier of the spins and
 * that the wins are paid times that number. eats() starts the game and returns as soon as a cookie
 * is gone, so the payout is read later, once isPlayersTurn() holds.
 */
#include <gmock/gmock.h>

#include "engine/Draw.h"

#include "machines/S004Game.h"

namespace tessarine {
namespace {

struct S004Pigeon : S004Game {
  static constexpr int game = 7;
  std::string cookie(int i) const {
    return table->text(fmt::format("Cookie{}/Cookie/CookieText_{}", i, i + 1));
  }
  // Plays until a cookie is eaten, and tells which one.
  int eats() {
    EXPECT_TRUE(plays());
    EXPECT_TRUE(table->part("Thin/Slim")->activeInScene()) << "it is still fat";
    const auto whole = [&](int i) { return table->part(fmt::format("Cookie{}/Cookie/Whole", i)); };
    for (int i = 0; i < 8; ++i) EXPECT_TRUE(whole(i)->activeInScene()) << "cookie " << i;
    // Stays -1 if none vanishes in time, which tells that case from cookie 0.
    int eaten = -1;
    table->until(
        [&] {
          for (int i = 0; i < 8; ++i) {
            if (!whole(i)->activeInScene()) eaten = i;
          }
          return eaten >= 0;
        },
        60);
    return eaten;
  }
};

TEST_F(S004Pigeon, TheCookieThatItEatsMultipliesAllItsSpins) {
  const auto spins = [](int multiplier) {
    const Result loss{.window = losing, .multiplier = multiplier},
        win{.window = lineOfThree, .pays = 20, .lines = {1}, .multiplier = multiplier};
    return std::vector{loss, win, loss, win, loss, win};  // one more than it plays
  };
  open({bonus(game), bonus(game), spin({})});
  table->pickBrings({.values = {2, 3, 5, 10, 2, 3, 5, 10}, .spins = spins(5)});
  const int eaten = eats();
  ASSERT_GE(eaten, 0);
  std::vector<std::string> numbers;
  for (int i = 0; i < 8; ++i) numbers.push_back(cookie(i));
  // Which cookie bears which number is left open; the eaten one has to show the 5 of the spins.
  EXPECT_THAT(numbers, testing::UnorderedElementsAre("x2", "x2", "x3", "x3", "x5", "x5", "x10", "x10"));
  EXPECT_EQ(cookie(eaten), "x5");
  EXPECT_EQ(table->text("BG06_wing_body/BirdText"), "x5");
  ASSERT_TRUE(table->isPlayersTurn());
  // The first five spins hold two wins: 2 x 5 x 20 x 100 = 20,000. Playing the sixth would make it
  // 30,000.
  EXPECT_EQ(root->bonusWinChip, 2u * 5 * 20 * 100);

  table->pickBrings({.spins = spins(4)});  // which the list of numbers doesn't have
  EXPECT_EQ(cookie(eats()), "x4");
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 2u * 4 * 20 * 100);
  table->game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
