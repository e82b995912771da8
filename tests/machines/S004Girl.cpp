/*
 * Plays bonus game 2 with scripted spins and checks in which order its sets of reels stop, what
 * they pay together, and that a list of the wrong length pays nothing. What the pick brings is set
 * first, then plays() spins into the game, and the sets are watched until no bonus game remains.
 */
#include "engine/Draw.h"

#include "machines/S004/S004Symbol.h"
#include "machines/S004Game.h"
#include "slot/Reel.h"
#include "slot/SymbolType.h"

namespace tessarine {
namespace {

struct S004Girl : S004Game {
  static constexpr int game = 2;
  const Result loss{.window = {-1, 2, -1, 1, -1, 3, -1, 0, -1}, .multiplier = 0},
      win{.window = {3, 1, 3, -1, -1, -1, 0, 2, 4}, .pays = 10, .lines = {1}, .multiplier = 5};
};

TEST_F(S004Girl, BoxesStopFromTheTopDownAndPayTimesTheirMultipliers) {
  open({bonus(game), bonus(game), bonus(game), spin({})});
  for (const int boxes : {6, 4, 5}) {
    SCOPED_TRACE(boxes);
    std::vector<Result> spins(static_cast<std::size_t>(boxes + 1), loss);
    spins.front() = spins.back() = win;
    table->pickBrings({.spins = spins});
    ASSERT_TRUE(plays());
    Ints stopped;
    // A set counts as stopped on the change from turning to still, so one that hasn't begun to
    // turn isn't taken for a stopped one.
    std::vector<bool> turned(static_cast<std::size_t>(boxes + 1));
    table->until(
        [&] {
          for (int set = 0; set <= boxes; ++set) {
            const bool turns = root->GetReelMachine(set).reels.back()->isSpinning;
            if (turned[set] && !turns) stopped.push_back(set);
            turned[set] = turns;
          }
          return !slotInfo().IsRemainBonusGames();
        },
        60);
    Ints topDown;
    for (int set = boxes; set >= 0; --set) topDown.push_back(set);
    EXPECT_EQ(stopped, topDown);
    ASSERT_TRUE(table->isPlayersTurn());
    // The first and the last spin win: 2 x 5 x 10 x 100 coins = 10,000.
    EXPECT_EQ(root->bonusWinChip, 2 * 5 * 10 * 100u);
    EXPECT_FALSE(static_cast<S004Symbol&>(*reels().cellAt(1, 1)).GoMutl->object().active());
    EXPECT_TRUE(reels().cellAt(1, 1)->Equals(SymbolType::Blank)) << "between two sweets";
  }
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoErrors();
}

TEST_F(S004Girl, AnAnswerForMoreOrFewerBoxesThanThereAreHandsBack) {
  open({bonus(game), bonus(game)});
  // Four to six boxes take five to seven spins, so 4 and 8 lie just outside.
  for (const std::size_t spins : {4u, 8u}) {
    SCOPED_TRACE(spins);
    table->pickBrings({.spins = std::vector<Result>(spins, win)});
    ASSERT_TRUE(plays());
    ASSERT_TRUE(isOver());
    table->help();
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(root->bonusWinChip, 0u);
  }
}

}  // namespace
}  // namespace tessarine
