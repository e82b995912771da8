/*
 * Tests the egg game of S031, from the eggs that open it to the coins it pays. eggs() builds the
 * spin that starts it, land() queues the answer with the eggs of its spins, and the tests then
 * wait for states of the nest. By the numbers expected here, three spins are given and begin anew
 * with each egg that counts. The upper rows, codes 4 to 6, open at 8, 12 and 15 counted eggs, and
 * eggs behind a lock count once their row opens. An egg of 10 pays 1,000 coins.
 */
#include <gtest/gtest.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S031/LineLock.h"
#include "machines/S031/S031.h"
#include "machines/S031/S031BonusGame.h"
#include "machines/S031/S031EggItem.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const std::string loss = spin({lossWindow});

// So many eggs, worth 10 each.
std::string eggs(int count) {
  // Eggs replace the cells from the top left, so 5 fill the first row and 7 reach into the second;
  // count must not pass 15. Ints(5) in round brackets is five zeros, not one 5.
  Ints window{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6};
  std::fill_n(window.begin(), count, -10);
  return spin({.window = window, .meters = Ints(5)});
}

struct S031EggsTest : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S031", answers);
    slotInfo().baseJackpotList = {50'000, 10'000, 2505, 755, 255};
    root = dynamic_cast<S031*>(table->slot.get());
    nest = root->BonusGame;
    root->ChangeBetting(0);  // 100 coins a line
  }
  // The eggs of each spin, and the codes of their rows.
  void land(const std::vector<std::pair<Ints, Ints>>& spins, float seconds = 0) {
    // Hides the fixture's nest in this method. The two lists of a spin run side by side: egg i
    // goes to the row with code i. Seconds is how late the answer comes.
    Prizes nest;
    for (const auto& [eggs, rows] : spins) nest.spins.push_back({.window = eggs, .lines = rows});
    table->game.answer("slot_pick.php", {picked(nest), seconds});
  }
  // Eggs that each row of the board still waits for, from the top.
  std::string locks() const {
    // An open row has an empty text and leaves just its space: "6 3  " means that the third lock
    // is open.
    std::string needed;
    for (int i = 1; i <= 3; ++i)
      needed += table->text(fmt::format("BG_Lock{}/Pos_comp/unlock/unlock_2/Unlock_value", i)) + " ";
    return needed;
  }
  bool until(S031BonusGame::States state) {
    return table->until([&] { return nest->EqualsState(state); }, 200);
  }
  int lying() const {
    int count = 0;
    // Counts eggs that show in the scene, so one that is kept but switched off, itself or through
    // a parent, is not lying.
    for (const auto& egg : table->part("EggPos")->all<S031EggItem>()) count += egg->object().activeInScene();
    return count;
  }
  std::unique_ptr<MachineGame> table;
  engine::Ref<S031> root;
  engine::Ref<S031BonusGame> nest;
};

TEST_F(S031EggsTest, PaysTheEggsOfOpenRows) {
  struct Case {
    const char* name;
    int first;  // eggs on the reels
    std::vector<std::pair<Ints, Ints>> spins;
    std::uint64_t coins;
    WinType jackpot = WinType::None;
  };
  // In the fourth case 7 eggs leave row 4 shut. The egg in row 3 is the eighth and opens it, so
  // one of the two 20s counts: 7,000 + 1,000 + 2,000. The other stays behind the lock that needs
  // 12. In the last case 30 eggs give 30,000, and the full board adds the first base, 50,000 times
  // 100.
  const std::vector<Case> cases{
      {"nothing new", 5, {{}, {}, {}}, 5000},
      {"three more spins for each that counts",
       5,
       {{}, {}, {{-20}, {3}}, {}, {}, {{-50}, {1}}, {}, {}, {}},
       12'000},
      {"those behind a lock don't count", 5, {{{-100, -100}, {5, 6}}, {}, {}}, 5000},
      {"until it opens", 7, {{{-20, -20}, {4, 5}}, {{-10}, {3}}, {}, {}, {}}, 7000 + 1000 + 2000},
      {"a maxi egg", 5, {{{-2505, -2505}, {3, 3}}, {}, {}, {}}, 5000 + 2 * 250'500},
      {"all",
       15,
       {{{-10, -10, -10, -10, -10}, {4, 4, 4, 4, 4}},
        {{-10, -10, -10, -10, -10}, {5, 5, 5, 5, 5}},
        {{-10, -10, -10, -10, -10}, {6, 6, 6, 6, 6}}},
       30'000 + 5'000'000,
       WinType::GrandJackpot},
  };
  std::vector<std::string> answers;
  for (const Case& one : cases) answers.push_back(eggs(one.first));
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    // Drops the previous round's answer, so that this round gets the eggs that land() sets next.
    table->game.forget("slot_pick.php");
    land(one.spins);
    table->press();
    // A jackpot popup holds the game until it is closed, so it has to be celebrated before End can
    // be waited for.
    if (one.jackpot != WinType::None) {
      ASSERT_TRUE(table->until([&] { return bool(GUIManager::Instance().ActionWinPopupClose); }, 200));
      EXPECT_EQ(GUIManager::Instance().win_type, one.jackpot);
      ASSERT_TRUE(table->celebrated());
    }
    ASSERT_TRUE(until(S031BonusGame::States::End));
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, one.coins);
    ASSERT_TRUE(table->isPlayersTurn());
    // The board must be empty again, as the next case starts on the same table.
    EXPECT_EQ(lying(), 0);
    EXPECT_EQ(root->GamePlayMode->state(), "sleep");
  }
  table->game.expectNoErrors();
}

TEST_F(S031EggsTest, EggsOfARowThatOpensMayOpenTheNext) {
  open({spin({{-10, -10, -10, 3, 4, 5, 6, 7, 0, 1, -10, -10, -10, -10, 6}})});
  // Seven eggs lie on the reels. The one in row 1 makes 8 and opens row 4, whose four make 12 and
  // open row 5, whose one makes 13. The last lock then needs 15 - 13 = 2.
  land({{{-20, -20, -20, -20, -20}, {4, 4, 4, 4, 5}},
        {{-20}, {1}},
        {},
        {},
        {}});  // the eighth on the last reel
  table->press();
  ASSERT_TRUE(until(S031BonusGame::States::Win));
  EXPECT_EQ(locks(), "2   ");
}

TEST_F(S031EggsTest, TheFirstSpinWaitsForItsAnswer) {
  open({eggs(9), eggs(5)});
  for (const char* needed : {"6 3  ", "10 7 3 "}) {  // the second nest begins with closed rows
    table->game.forget("slot_pick.php");
    // The answer takes 8 seconds and the test looks after 7.5, when the nest must still be Ready.
    // With 9 eggs the locks need 15 - 9 = 6 and 12 - 9 = 3, and the third is open.
    land({{{-20}, {3}}, {}, {}, {}}, 8);
    table->press();
    ASSERT_TRUE(table->until([&] { return table->part("EggPos")->activeInScene(); }));
    EXPECT_EQ(locks(), needed);
    table->game.run(7.5f);
    EXPECT_TRUE(nest->EqualsState(S031BonusGame::States::Ready));
    ASSERT_TRUE(until(S031BonusGame::States::Win));
    ASSERT_TRUE(until(S031BonusGame::States::End));
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S031EggsTest, WithoutSpinsTheNestCloses) {
  open({eggs(5), loss});
  // An answer without spins: the nest has to close, log a message and give the turn back, so that
  // the loss can be played.
  land({});
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.expectLog("SystemMessage");
  EXPECT_EQ(lying(), 0);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S031EggsTest, EggsWithoutAPlaceAreLeftOut) {
  open({eggs(5)});
  // Five of the six eggs for row 1 find a place. The sixth and the one with code 0 are left out,
  // which leaves 5 * 2,000 on top of the first 5,000.
  land({{{-20, -20, -20, -20, -20, -20, -20}, {0, 1, 1, 1, 1, 1, 1}}, {}, {}, {}});
  table->press();
  ASSERT_TRUE(until(S031BonusGame::States::End));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5000 + 5 * 2000u);
  table->game.expectLog("no room for the egg -20 with the row code 1");
}

TEST_F(S031EggsTest, InFreeGamesEggsCountAsOftenAndJoinTheTotal) {
  open({spin({{21, 1, 2, 3, 4, 5, 6, 21, 0, 1, 2, 3, 4, 5, 21}}),
        freeSpin({{-10, -10, -10, -10, -10, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}}),
        freeSpin({{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}}), loss});
  // Both answers belong to the same address and are used in turn, so the package must be queued
  // before the eggs.
  table->game.answer("slot_pick.php", {picked({.spins = {{.pays = 2, .multiplier = 5}}})});
  land({{{-255}, {1}}, {}, {}, {}});
  table->press();
  ASSERT_TRUE(table->until([&] { return table->part("Package1")->activeInScene(); }));
  table->game.run(1);
  table->press("Package1");
  ASSERT_TRUE(until(S031BonusGame::States::End));
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }));
  // Five eggs of 10 and one of 255 make 305, counted five times at 100 coins: 152,500.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, (50 + 255) * 5 * 100u);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
