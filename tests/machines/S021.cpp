/*
 * Checks when the lights of S021 appear on reels with wilds in a free game, and when they go out.
 * The table plays its first spin from the list, then goes online so that the free game's answer
 * can be held back by the test's parameter. Lights are compared as lists of the reels whose
 * objects are active.
 */
#include <gmock/gmock.h>

#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/cards/CardSlot.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"

// What the blue cabaret does in its own time; cards and rounds are those of S006.
namespace tessarine {
namespace {

const std::string oneFreeGame = spin({{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 21, 21, 21, 2, 3}, 1});
// A wild above the lowest row of the fourth reel, and one in that of the first; the first line wins.
const std::string wilds = freeSpin({{3, 3, 3, 20, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 20, 1, 2, 4, 3}, 10});

struct S021 : testing::TestWithParam<float> {
  std::vector<int> shown(const std::vector<engine::Ref<engine::Object>>& girls) const {
    std::vector<int> reels;
    for (std::size_t i = 0; i < girls.size(); ++i) {
      if (girls[i]->active()) reels.push_back(static_cast<int>(i));
    }
    return reels;
  }
  MachineGame table{"S021", {oneFreeGame}};
  CardSlot& root = dynamic_cast<CardSlot&>(*table.slot);
};

TEST_P(S021, TheLightsStayWhereWildsComeOnceThatIsKnown) {
  using testing::ElementsAre, testing::IsEmpty;
  root.ChangeBetting(0);
  table.press();
  ASSERT_TRUE(table.until([] { return slotInfo().IsRemainFreeGames(); }));
  ApplicationManager::Instance().isOnLine = true;
  table.game.answer("slot_free_spin.php", {wilds, GetParam()});
  ASSERT_TRUE(table.until([] { return slotInfo().FreeGamesCount == 0; }));

  // The lights are due 2.4 seconds after the start or with the answer, whichever is later: an
  // answer after 0.5 is checked at 2.0 and 2.8 seconds, one after 5 at 4.6 and 5.4.
  table.game.run(std::max(2.4f, GetParam()) - 0.4f);
  EXPECT_THAT(shown(root.GirlImage), IsEmpty());
  table.game.run(0.8f);
  EXPECT_THAT(shown(root.GirlImage), ElementsAre(0, 3));
  EXPECT_THAT(shown(root.GirlGlow), ElementsAre(0, 3));

  ASSERT_TRUE(table.rests());
  // Just the wild in the lowest row, on reel 0, has the effect; the one on reel 3 lies in the top
  // row.
  EXPECT_THAT(shown(root.GirlEffect), ElementsAre(0));
  ASSERT_TRUE(table.until([] { return !slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(root.freeGamePrice->text, "1,000");
  EXPECT_THAT(shown(root.GirlEffect), IsEmpty());
  table.game.expectNoErrors();
}

TEST(S021Lights, EndWithAGameThatCantBeShown) {
  MachineGame table("S021", {oneFreeGame, freeSpin({{0, 1, 2}})});
  table.press();
  // Three cells can't fill the twenty of the window, so the answer counts as an error and no glow
  // may remain.
  ASSERT_TRUE(table.until([] { return slotInfo().IsRemainFreeGames() && slotInfo().IsResponseError; }));
  table.game.run(0.5f);
  for (const auto& glow : dynamic_cast<CardSlot&>(*table.slot).GirlGlow) EXPECT_FALSE(glow->active());
}

INSTANTIATE_TEST_SUITE_P(AnswerAfter, S021, testing::Values(0.5f, 5.0f));

}  // namespace
}  // namespace tessarine
