/*
 * Plays whole rounds of the machine S059 against scripted server answers and checks what the
 * player would see, hear and be paid. A test opens a table with a list of answers, the paid spin
 * first and its free spins after it, then presses the button and waits for a condition to come
 * true within a time limit. The table and a tally of the sounds played are shared through the
 * fixture.
 */
#include "engine/Animation.h"
#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// Windows are three reels by three rows, written row by row, so the reel of an entry is its index
// modulo 3. The 21s of threeFree stand at 0, 4 and 8, one on each reel.
const Ints loss{0, 1, 2, 3, 4, 5, 6, 7, 0}, balloons{0, 0, 0, 3, 4, 5, 6, 7, 1};
const Ints threeFree{21, 3, 5, 0, 21, 2, 4, 1, 21};

struct S059Test : testing::Test {
  // The body runs before the members are destroyed, so the table is still alive here. It is used
  // unchecked: each test has to call open() first.
  ~S059Test() override { table->game.expectNoErrors(); }
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S059", answers);
    table->slot->ChangeBetting(0);  // five lines for 100 coins each
    // Set after the table is built, so sounds played during its construction are not in the tally.
    engine::SoundDevice::listen([this](const engine::SoundDevice::Entry& entry) {
      if (entry.operation == "play") ++heard[entry.name];
    });
  }
  bool showsTotal() {
    return table->until([&] { return table->part("TotalWin")->active(); }, 60);
  }

  std::unique_ptr<MachineGame> table;
  std::map<std::string, int> heard;
};

TEST_F(S059Test, FreeGamesNeedNoCoinsAndTheBoardCountsThemAndTheirWins) {
  // A pays value counts bets of one line, 100 coins here. The free spins bring 1, 0 and 3 of them,
  // so the board goes 100, 100, 400.
  open({spin({.window = threeFree, .games = 3}), freeSpin({balloons, 1}), freeSpin({loss}),
        freeSpin({balloons, 3})});
  // Exactly one bet of 5 * 100, so the free spins below run on an empty purse.
  myInfo().Chip(500);
  table->press();
  EXPECT_EQ(myInfo().Chip(), 0u);
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(table->text("Board/Count"), "3");
  for (const auto& [left, won] :
       std::vector<std::pair<std::string, std::string>>{{"2", "100"}, {"1", "100"}, {"0", "400"}}) {
    ASSERT_TRUE(table->until([&] { return table->text("Board/Count") == left; })) << left;
    EXPECT_TRUE(table->until([&] { return table->text("Board/Coins") == won; }, 8)) << left;
  }
  ASSERT_TRUE(showsTotal());
  table->game.run(2);
  EXPECT_EQ(table->text("TotalWin/Coins"), "400");
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), 400u);
  EXPECT_FALSE(table->part("TotalWin")->active());
}

TEST_F(S059Test, AJackpotInFreeGamesPaysItsCoinsIntoTheirTotal) {
  // Symbols 41, 42 and 43 are worth 1, 2 and 3 points: the second window has 43, 43 and 42, which
  // makes the 8 awaited below. Its 250'000 are coins already, while the 6 of the first spin means
  // 600.
  open({spin({.window = threeFree, .pays = 6, .games = 2}),
        freeSpin({.window = {43, 1, 2, 3, 43, 5, 6, 7, 42}, .pays = 250'000, .big = 3, .lines = {101}}),
        freeSpin({.window = loss, .big = 3})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(heard["se_freewin2"], 2);  // while the small win is counted, and after it
  const auto stage = table->part("Stage")->get<engine::Animator>();
  ASSERT_TRUE(table->until([&] { return stage->getInteger("Index") == 8; }));
  EXPECT_FALSE(SoundManager::Instance().IsPlayingCurrentBGM());
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Symbol8Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  EXPECT_EQ(slotInfo().jackpotList[1], 0);
  EXPECT_EQ(stage->getInteger("Index"), 0);
  EXPECT_TRUE(SoundManager::Instance().IsPlayingCurrentBGM());
  ASSERT_TRUE(showsTotal());
  // A second celebration, now for the total of the free games.
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), before - 500 + 600 + 250'000);
}

TEST_F(S059Test, ABoosterDoublesTheTotalOnItsPanel) {
  open({spin({.window = threeFree, .games = 1}), freeSpin({balloons, 6})});
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  table->press();
  ASSERT_TRUE(showsTotal());
  EXPECT_TRUE(table->until([&] { return table->text("TotalWin/Coins") == "600"; }, 1.5f));
  EXPECT_TRUE(table->until([&] { return table->text("TotalWin/Coins") == "1,200"; }, 2.5f));
  EXPECT_TRUE(table->part("Double/Badge")->active());
}

TEST_F(S059Test, OnlyThreeFreeWithANumberOfGamesWinThem) {
  // The first window has three 21s but no games, the second has games but four 21s.
  open({spin({threeFree}), spin({.window = {21, 3, 21, 0, 21, 2, 4, 1, 21}, .games = 8})});
  for (int round = 0; round < 2; ++round) {
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(heard["se_freewin2"], 0);
  }
}

// Wherever they lie.
TEST_F(S059Test, FourPointsHoldTheLastReelUntilThePlayerStopsIt) {
  // 43 on the first reel and 41 on the second make four points before the last reel stops. The
  // third answer has 42 and 41, one point short, so nothing is held.
  const std::string hope = spin({{43, 1, 2, 3, 4, 5, 6, 41, 0}});
  open({hope, hope, spin({{42, 41, 2, 3, 4, 5, 6, 7, 0}})});
  const auto lastFrame = table->part("Frame2")->get<engine::Animator>();
  const auto isHeld = [&] { return lastFrame->getBool("IsRainbow"); };
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until(isHeld, 5));
    // Forgets the stops of the first two reels, so that the 1 below is the last reel alone.
    heard.clear();
    if (stops) table->press("StopButton");
    // Unless it is stopped, the held reel must still be turning after 2.5 seconds.
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 2.5f), stops);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(heard["se_reelstop"], 1);
  }
  table->press();
  EXPECT_FALSE(table->until(isHeld, 5));
}

}  // namespace
}  // namespace tessarine
