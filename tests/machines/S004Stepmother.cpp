/*
 * Plays bonus game 4 twice at one table and checks on which cells rocks appear, in which order,
 * and what is paid. rocks() starts the game and looks at the nine cells until it is over.
 */
#include <gmock/gmock.h>

#include "machines/S004Game.h"

namespace tessarine {
namespace {

struct S004Stepmother : S004Game {
  // Plays the game, and tells which rocks came to lie on the reels, one after the other.
  Ints rocks() {
    Ints found;
    const auto look = [&] {
      for (int i = 0; i < 9; ++i) {
        const bool lies = table->part(fmt::format("RockGroup/RockClone_{}", i))->activeInScene();
        // A cell is noted at first sight. Rocks first seen in the same look would be listed by
        // rising index, so 8, 4, 0 also shows that they come one by one.
        if (lies && std::find(found.begin(), found.end(), i) == found.end()) found.push_back(i);
      }
      return !slotInfo().IsRemainBonusGames();
    };
    EXPECT_TRUE(plays());
    EXPECT_TRUE(table->until(look, 60));
    return found;
  }
};

TEST_F(S004Stepmother, ARockFallsOnEveryWildFromTheRight) {
  open({bonus(4), bonus(4)});
  table->pickBrings({.spins = {{.window = {20, -1, 1, -1, 20, -1, 2, -1, 20}, .pays = 30, .lines = {1}}}});
  EXPECT_THAT(rocks(), testing::ElementsAre(8, 4, 0));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 3000u);

  table->pickBrings({.spins = {{{1, -1, 2, -1, 3, -1, 20, -1, 5}}}});
  EXPECT_THAT(rocks(), testing::ElementsAre(6)) << "nothing lies there from the last game";
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 0u);
  table->game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
