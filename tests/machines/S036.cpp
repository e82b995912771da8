/*
 * Plays the boost of S036 on recorded answers, and compares the running server's payouts with the
 * symbols reached. A 41 in the window starts rounds that lift the symbols of the middle row step
 * by step, and the win belongs to the row as it stands afterwards. The tests therefore look at the
 * window twice: as dealt when the reels rest, and lifted once the turn is back with the player.
 */
#include <gtest/gtest.h>

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

struct S036Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S036", answers);
    set = dynamic_cast<KitSlot*>(table->slot.get())->reelMachine;
    table->slot->ChangeBetting(0);  // 100 coins
  }
  Ints middle() const {
    const Ints window = MachineGame::window(*set);
    // Cells 3 to 5 are the middle row. The braces hold two iterators, so this copies the range
    // between them.
    return {window.begin() + 3, window.begin() + 6};
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<KitReelMachine> set;
};

TEST_F(S036Test, ABoostLiftsWhatIsAlikeBeforeItPays) {
  struct Boost {
    Ints window;
    int rounds;
    Ints reached;
  };
  // With the 41 in the middle row a round lifts by one: 5 becomes 7 in two. With the 41 above or
  // below it lifts by three: 4 becomes 7 in one. A 20 stays as it is, and 7 is the top, so 6 with
  // three rounds ends at 7.
  const std::vector<Boost> boosts{
      {row(5, 41, 5), 2, {7, 41, 7}},
      {row(0, 41, 0), 2, {2, 41, 2}},
      {row(20, 41, 3), 1, {20, 41, 4}},
      {row(6, 41, 6), 3, {7, 41, 7}},  // there is nothing above
      {{-1, 41, -1, 4, -1, 4, -1, 2, -1}, 1, {7, -1, 7}},
      {{-1, 2, -1, 2, -1, 2, -1, 41, -1}, 1, {5, -1, 5}},
  };
  std::vector<std::string> answers;
  for (const auto& [window, rounds, reached] : boosts)
    answers.push_back(spin({.window = window, .pays = 20, .games = rounds}));
  open(answers);
  for (const auto& [window, rounds, reached] : boosts) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(window, " ")));
    const std::uint64_t before = myInfo().Chip();
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(MachineGame::window(*set), window);
    EXPECT_TRUE(table->until([] { return slotInfo().IsRemainBonusGames(); }, 0.5f));
    EXPECT_TRUE(table->until([&] { return table->text("BlinkText/Text") == "BOOST CHANCE!"; }, 3));
    table->press();  // its button has gone
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(middle(), reached);
    EXPECT_EQ(myInfo().Chip(), before - 100 + 2000);
  }
}

TEST_F(S036Test, CelebratesAfterTheBoost) {
  // Pays 150 times 100 coins, and the popup must show that after the row has been lifted from 6 to
  // 7.
  open({spin({.window = row(6, 41, 6), .pays = 150, .big = 1, .games = 1})});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(middle(), (Ints{7, 41, 7}));
  EXPECT_EQ(GUIManager::Instance().win_chip, 15'000u);
  EXPECT_EQ(table->text("Win/Value"), "15,000");
  EXPECT_FALSE(table->part("BlinkText")->active());  // its chance is over
  ASSERT_TRUE(table->isPlayersTurn());
  // Three rows of three cells, with # for a lit one: just the middle row has won.
  EXPECT_EQ(MachineGame::lit(*set), "... ### ...");
}

TEST_F(S036Test, AutoPlayIsNotOrderedWhileAWinCounts) {
  open({spin({row(2, 2, 2), 15})});
  table->press();
  // The button already reacts while the win still counts; a hold of 1.2 seconds in that phase must
  // not start auto play.
  ASSERT_TRUE(
      table->until([&] { return table->slot->isWin && table->slot->uiButton->InteractableSpinButton(); }));
  table->hold("SpinButton", 1.2f);
  EXPECT_FALSE(slotInfo().IsAutoPlay);
}

TEST(S036Server, PaysForWhatIsReached) {
  // Indexed by the symbol reached: 0 pays 8 and 7 pays 100.
  const std::vector<int> pays{8, 12, 15, 20, 25, 40, 60, 100};
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 36}, {"BT", 1000}});
  const auto play = [&] {
    return server.send("slot_spin.php?ex", {{"SI", 36}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}});
  };
  for (const char* word : {"boost", "long boost"}) {
    // One side must be a std::string, as two char pointers would compare addresses instead of
    // letters.
    const int step = word == std::string("boost") ? 1 : 3;
    for (int i = 0; i < 20; ++i) {
      server.control({{"do", "next window"}, {"value", word}});
      const auto answer = play();
      // Cell 3 is the left end of the middle row. A 4 with one long round reaches 4 + 3 = 7 and
      // pays 100.
      const int rounds = answer["FC"], reached = answer["SP"][0]["SB"][3].get<int>() + rounds * step;
      ASSERT_GT(rounds, 0);
      // Must stop the test before the lookup below, since pays has no entry above 7.
      ASSERT_LE(reached, 7);
      EXPECT_EQ(answer["SP"][0]["DV"], pays[reached]);
    }
  }
}

}  // namespace
}  // namespace tessarine
