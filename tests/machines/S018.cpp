/*
 * Plays whole rounds of the S018 machine through MachineGame and compares payouts, states and
 * timing with answers written beforehand. Five paws lead from the spin to the board, whose prizes
 * add up, then into free games where a paw pays that sum, and at last to the wheel. Answers are
 * used in that order: spin, the board's pick, free games, the wheel's pick. Where a late, empty or
 * unusable answer matters, a test goes online and gives the scripts their own answers. open() has
 * to come first, as the other helpers reach through the table it builds.
 */
#include "machines/S018/S018.h"

#include <gtest/gtest.h>
#include <numeric>

#include "engine/Input.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S018/S018FreeGame.h"
#include "machines/S018/S018ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

using States = S018ReelMachine::States;

constexpr int paw = 21;
// Cells are stored row by row at 5 * row + reel. Counted from zero, reels 1 and 3 have a symbol in
// the middle row alone, the others in the upper and lower rows; -1 fills the rest.
const Ints losing{0, -1, 3, -1, 1, -1, 4, -1, 2, -1, 3, -1, 0, -1, 4},
    winning{3, -1, 3, -1, 3, -1, 0, -1, 0, -1, 1, -1, 2, -1, 4};
const std::vector<std::uint64_t> prizes{10, 15,  20,  25,  30,  40,  50,  80,
                                        75, 125, 150, 200, 250, 300, 500, 999};

// Paws on the upper row, reel by reel, then on the lower one.
Ints withPaws(int count, Ints window = losing) {
  for (int i = 0; i < count; ++i) {
    // Up to six paws get a cell of their own: i = 5 gives reel 0, row 2, index 10, but i = 6 comes
    // back to reel 1, row 1, index 6, where i = 1 has already put one.
    const int reel = i % 5, row = reel % 2 ? 1 : i / 5 * 2;
    window[5 * row + reel] = paw;
  }
  return window;
}

struct S018Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // The old game is destroyed before the next is built; assignment alone would keep both alive
    // for a moment. root and set point into the table, so they are looked up anew.
    table.reset();
    table = std::make_unique<MachineGame>("S018", answers, prizes);
    root = dynamic_cast<S018*>(table->slot.get());
    set = dynamic_cast<S018ReelMachine*>(root->reelMachine.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  ~S018Test() override {
    if (table) table->game.expectNoErrors();
  }
  bool reaches(States state, float seconds = 90) {
    return table->until([&] { return set->EqualsState(state); }, seconds);
  }
  bool wins(std::uint64_t coins) {  // in the free games so far
    return table->until([&] { return slotInfo().FreeGamesTotalPayout == coins; }, 60);
  }
  // The round goes on by itself, but for what it leaves to the player.
  bool helpedUntil(const std::function<bool()>& condition) {
    int frames = 0;
    return table->until(
        [&] {
          const bool holds = condition();
          // The condition is tested first, so no help comes once it holds; until then every
          // sixtieth failed test calls for it.
          if (!holds && ++frames % 60 == 0) table->help();
          return holds;
        },
        300);
  }
  bool ends() {
    return helpedUntil([&] { return table->isReady(); });
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S018> root;
  engine::Ref<S018ReelMachine> set;
};

TEST_F(S018Test, LinesPayWhatTheServerPays) {
  open({});
  EXPECT_GT(table->linesPayAsDealt(), 2000);
}

TEST_F(S018Test, PawsPayWhatTheBoardHasPromisedSoFar) {
  open({spin({withPaws(5), 3}), picked({{10, 25}}), freeSpin({withPaws(2)}), freeSpin({withPaws(6), 1}),
        picked({{50}}), freeSpin({.window = withPaws(1, winning), .pays = 50, .lines = {1}}),
        freeSpin({withPaws(4)}), picked({{75}}), spin({losing})});
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(reaches(States::FreePlay));
  EXPECT_EQ(set->freeGame->total_divided, 3500u);
  EXPECT_EQ(slotInfo().FreeGamesCount, 3);
  // At 100 coins a line the board's 10 and 25 make 3,500. Two paws pay 7,000 and six more bring
  // 28,000, still at the old sum although that game opens the board again.
  ASSERT_TRUE(wins(2 * 3500));
  ASSERT_TRUE(wins(8 * 3500)) << "before the board has more";
  ASSERT_TRUE(reaches(States::FreePlay));
  EXPECT_EQ(set->freeGame->total_divided, 8500u);
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  const std::uint64_t games = 8 * 3500 + 5 * 8500 + 5000;
  ASSERT_TRUE(wins(games));
  ASSERT_TRUE(ends());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, games + 7500) << "with the wheel";
  EXPECT_EQ(myInfo().Chip(), balance + games + 7500);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S018Test, TheWheelMayWinAJackpot) {
  struct Case {
    int code;
    WinType type;
    int meter;  // that starts again
  };
  const std::vector<Case> cases{{100, WinType::GrandJackpot, 0},
                                {101, WinType::MajorJackpot, 1},
                                {102, WinType::MinorJackpot, 2},
                                {7, WinType::Jackpot, -1}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.code);
    // The free game shows no paw, so the whole payout comes from the wheel. With a jackpot code
    // its 77,000 is paid as it stands, not times 100 as a plain prize is.
    open({spin({withPaws(5), 1}), picked({{10}}), freeSpin({losing}),
          picked({.values = {77000}, .jackpot = one.code})});
    const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
    table->press();
    ASSERT_TRUE(helpedUntil([&] { return root->EqualsState(RootStates::Jackpot); }));
    EXPECT_EQ(root->GetJackpotType(0), one.type);
    EXPECT_EQ(root->wonMeter(), one.meter);
    ASSERT_TRUE(ends());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 77000u);
    EXPECT_EQ(myInfo().Chip(), balance + 77000);
  }
}

TEST_F(S018Test, ReelsTakeTheirTimeWhileTheFifthPawMayCome) {
  struct Case {
    Ints paws;      // on each reel
    int trembling;  // at most, of them
    int patience;   // seconds, about
  };
  const std::vector<Case> cases{{{1, 1, 0, 0, 0}, 2, 0},  {{0, 0, 0, 1, 1}, 0, 0}, {{1, 1, 1, 0, 0}, 3, 10},
                                {{2, 1, 0, 1, 0}, 4, 14}, {{0, 2, 0, 1, 1}, 3, 5}, {{2, 1, 2, 0, 0}, 5, 8}};
  // The first answer is a plain loss, whose duration is the measure for the others.
  std::vector<std::string> answers{spin({losing})};
  for (const Case& one : cases) {
    Ints window(15, -1);
    for (int reel = 0; reel < 5; ++reel) {
      const auto cell = [&](int row) -> int& { return window[5 * row + reel]; };
      const int paws = one.paws[reel];
      cell(0) = paws > 0 ? paw : 3;
      cell(2) = paws > 1 ? paw : 0;
    }
    const int count = std::accumulate(one.paws.begin(), one.paws.end(), 0);
    answers.push_back(spin({window, count < 5 ? 0 : 1}));
  }
  open(answers);
  const auto suspense = [&] { return table->suspense(*set, Symbol::States::PreWin); };
  const auto usual = suspense();
  EXPECT_EQ(usual.cells, 0);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.paws, " ")));
    ASSERT_TRUE(table->isPlayersTurn());
    const auto seen = suspense();
    // The figures fit about five seconds for a reel that stops with three paws already down: 1 1 1
    // 0 0 leaves two such reels, hence 10, and 0 2 0 1 1 leaves one, hence 5.
    EXPECT_NEAR(seen.seconds - usual.seconds, one.patience, 1);
    EXPECT_EQ(seen.cells, one.trembling);
    EXPECT_FALSE(set->isPlayRainbowSound);
  }
}

TEST_F(S018Test, TheBoardWaitsForAPressWhereAutoPlayEndsForLackOfCoins) {
  open({spin({withPaws(5), 1}), picked({{10}}), freeSpin({losing}), picked({{75}})});
  // Enough for one spin with 10 coins over, so auto play can't pay for another.
  myInfo().Chip(slotInfo().TotalBet + 10);
  table->hold("SpinButton", 1.2f);
  ASSERT_TRUE(reaches(States::Bonus));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsAutoPlay; }));
  table->game.run(1);
  GUIManager::Instance().HidePopup(true);
  table->game.run(10);
  EXPECT_TRUE(set->EqualsState(States::Bonus));
  EXPECT_FALSE(root->uiButton->arrInfoButton.at(UIButton::Bet)->interactable);
  engine::Input::feedKey(engine::Key::Up, true);
  table->game.frame();
  table->screen.Process();
  EXPECT_EQ(slotInfo().BetIndex, 0) << "it keeps the bet that has won it";
  table->press();
  EXPECT_FALSE(root->uiButton->InteractableSpinButton());
  ASSERT_TRUE(reaches(States::FreePlay));
  ASSERT_TRUE(ends());
  EXPECT_EQ(myInfo().Chip(), 10u + 7500);
}

TEST_F(S018Test, PrizesMayComeLateOrNotAtAll) {
  open({});
  ApplicationManager::Instance().isOnLine = true;
  Game& game = table->game;
  game.answer("slot_spin.php", {spin({withPaws(5), 2})});
  game.answer("slot_free_spin.php", {freeSpin({withPaws(1)})});
  game.answer("slot_free_spin.php", {freeSpin({losing})});
  // The 10 holds this answer back for ten seconds, so the board is still waiting after the nine
  // below.
  game.answer("slot_pick.php", {picked({}), 10});
  game.answer("slot_pick.php", {picked({})});
  table->press();
  ASSERT_TRUE(reaches(States::Bonus));
  game.run(9);
  EXPECT_TRUE(set->EqualsState(States::Bonus));
  ASSERT_TRUE(reaches(States::FreePlay)) << "without a prize";
  ASSERT_TRUE(ends());
  EXPECT_EQ(game.countRequests("slot_free_spin.php"), 2);
  EXPECT_EQ(game.countRequests("slot_pick.php"), 2);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
}

// It may have won more prizes, without which the server plays no other game.
TEST_F(S018Test, AFreeGameThatCantBeShownIsTheLast) {
  open({});
  ApplicationManager::Instance().isOnLine = true;
  Game& game = table->game;
  game.answer("slot_spin.php", {spin({withPaws(5), 9})});
  game.answer("slot_pick.php", {picked({{10}})});
  game.answer("slot_free_spin.php", {freeSpin({withPaws(1)})});
  // Two cells can't fill the fifteen of the window. Though more games were promised, no third
  // request follows, and the total stays at the first game's one paw times 10 * 100.
  game.answer("slot_free_spin.php", {freeSpin({{paw, 0}, 8})});
  table->press();
  ASSERT_TRUE(wins(1000));
  ASSERT_TRUE(ends());
  EXPECT_EQ(game.countRequests("slot_free_spin.php"), 2);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1000u);
  game.clearLog();
}

}  // namespace
}  // namespace tessarine
