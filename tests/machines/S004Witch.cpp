/*
 * Plays bonus game 6 three times and checks that eight bubbles dwindle one at a time to two, that
 * one of these shows the prize, and that the prize times the multiplier is paid.
 */
#include <gmock/gmock.h>

#include "engine/Draw.h"

#include "machines/S004Game.h"

namespace tessarine {
namespace {

struct S004Witch : S004Game {
  static constexpr int game = 6;
  std::vector<std::string> bubbles() const {
    std::vector<std::string> shown;
    for (int i = 1; i <= 8; ++i) {
      const auto ball = table->part(fmt::format("Credit_{}/Ball", i));
      if (ball->activeInScene()) shown.push_back(ball->getInChildren<engine::Text>()->text);
    }
    return shown;
  }
};

TEST_F(S004Witch, TheBubbleThatStaysIsPaid) {
  struct Case {
    int dividend, multiplier;
    Ints values;
    std::string text;
  };
  // The text is the prize before the multiplier: 200 x 100 shows as 20K, while 200 x 100 x 2 =
  // 40,000 is paid.
  const std::vector<Case> cases{{200, 2, {10, 20, 30, 50, 80, 100, 200, 400}, "20K"},
                                {50, 1, {7, 8}, "5K"},  // neither enough nor the right ones
                                {0, 1, {10, 20, 30, 50, 80, 100, 200, 400}, "0"}};
  open({bonus(game), bonus(game), bonus(game), spin({})});
  for (const Case& one : cases) {
    SCOPED_TRACE(one.text);
    table->pickBrings({.values = one.values,
                       .spins = {{.window = losing, .pays = one.dividend, .multiplier = one.multiplier}}});
    ASSERT_TRUE(plays());
    ASSERT_TRUE(table->until([&] { return bubbles().size() == 8; }));
    std::size_t left = 8;
    ASSERT_TRUE(table->until([&] {
      const std::size_t now = bubbles().size();
      EXPECT_GE(now + 1, left) << "two at once";
      // Keeps the count for the next look, so a drop from 8 to 6 between two looks fails the check
      // above.
      return (left = now) == 2;
    }));
    EXPECT_THAT(bubbles(), testing::Contains(one.text));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(root->bonusWinChip, 100u * one.dividend * one.multiplier);
  }
  table->game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
