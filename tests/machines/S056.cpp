/*
 * Plays the nine-cell machine S056 with prepared answers and checks its billboard, its jackpot and
 * the delay of its last reel. Each test calls open(), which also sets the lowest bet index, then
 * spins and waits for the reels to rest.
 */
#include "engine/Animation.h"

#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

struct S056Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S056", answers);
    table->slot->ChangeBetting(0);  // 100 coins
  }
  bool says(const std::string& state) const {
    return table->part("Machine")->get<engine::Animator>()->isState("S056_Billboard_" + state);
  }

  std::unique_ptr<MachineGame> table;
};

TEST_F(S056Test, SixDiamondsWinTheJackpotInCoins) {
  // Symbol 5 is the diamond: three in the upper row and three in the lower one make six.
  open({spin({.window = {5, 5, 5, -1, -1, -1, 5, 5, 5}, .pays = 250'000, .big = 3})});
  slotInfo().jackpotList = {777};
  table->press();
  ASSERT_TRUE(table->rests());
  table->game.frame();
  EXPECT_TRUE(says("Any6_On"));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  // The 777 set above must be gone once the jackpot is won.
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  EXPECT_EQ(table->text("Win/Value"), "250,000");
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S056Test, HoldsTheLastReelForMoreThanThreeDiamondsUntilThePlayerStopsIt) {
  // Four diamonds stand on the first two reels, so the last one decides.
  const Ints window{5, 5, 1, -1, -1, -1, 5, 5, 2};
  open({spin({window, 12}), spin({window, 12})});
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until([&] { return says("345"); }, 4));
    EXPECT_FALSE(table->until([] { return slotInfo().IsStartSpin; }, 2.5f));
    if (stops) table->press("StopButton");
    // By now 2.5 s have passed without an end. Within the next 0.75 s only the stopped round may
    // finish.
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 0.75f), stops);
    ASSERT_TRUE(table->rests());
    table->game.frame();
    EXPECT_TRUE(says("Any4_On"));
    EXPECT_EQ(MachineGame::window(*table->root->getInChildren<ReelMachine>()), window);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
