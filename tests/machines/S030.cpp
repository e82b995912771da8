/*
 * Plays the machine S030 through MachineGame on recorded answers and checks what reaches the
 * player: coins, lit tiles, timing and buttons. A test first calls open(), which builds the table
 * and points root and set into it, then presses or holds the spin button and lets game time run
 * until a state comes. A spin with the sun in the centre leads to the board, whose prizes come in
 * a second answer. They are multiples of the 100 coins that ChangeBetting(0) stakes on a line.
 */
#include "machines/S030/S030.h"

#include <gtest/gtest.h>

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S030/S030BonusGame.h"
#include "machines/S030/S030ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

using States = S030ReelMachine::States;

constexpr int sun = 22, jackpot = 23, best = 5, wild = 20;
// The two windows differ in the centre cell alone: 1 loses there, the sun opens the board.
const Ints losing{3, -1, 4, -1, 1, -1, 0, -1, 3}, withSun{3, -1, 4, -1, sun, -1, 0, -1, 3};
// The tiles don't follow this order: the cases below expect 5 on tile 7, 8 on tile 3 and 100 on
// tile 0.
const std::vector<std::uint64_t> prizes{5, 8, 10, 15, 20, 20, 50, 100};

struct S030Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // The old table goes before the new one is built; the assignment alone would build the new one
    // while the old still lived.
    table.reset();
    table = std::make_unique<MachineGame>("S030", answers, prizes);
    root = dynamic_cast<S030*>(table->slot.get());
    set = &root->reels();
    root->ChangeBetting(0);  // 100 coins a line
  }
  ~S030Test() override {
    if (table) table->game.expectNoErrors();
  }
  // Tiles come in rising order, so expected lists must be sorted too, and a tile hit twice stands
  // there once.
  Ints litTiles() const {
    Ints lit;
    for (int tile = 0; tile < 8; ++tile)
      if (set->bonusgame->tiles[tile]->active()) lit.push_back(tile);
    return lit;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S030> root;
  engine::Ref<S030ReelMachine> set;
};

TEST_F(S030Test, TheBoardPaysEachPrizeAndLightsItsTile) {
  struct Case {
    Ints prizes, tiles;
    std::uint64_t multiple;
  };
  const std::vector<Case> cases{{{5}, {7}, 5},
                                {{100, 8, 100}, {0, 3}, 208},
                                {{20, 50}, {4, 6}, 70},  // of two tiles with 20 the first
                                {{33, 10}, {1}, 43},     // the board has no 33
                                {{}, {}, 0}};
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.prizes, " ")));
    open({spin({withSun}), picked({one.prizes}), spin({losing})});
    // Taken before the press with the bet already off, so that only the win is left to add: 100 +
    // 8 + 100 makes 208, or 20,800 coins, though the 100 lights one tile.
    const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
    table->press();
    ASSERT_TRUE(table->until([&] { return set->EqualsState(States::BonusEnd); }, 60));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, one.multiple * 100);
    EXPECT_EQ(myInfo().Chip(), balance + one.multiple * 100);
    EXPECT_EQ(litTiles(), one.tiles);
    table->press();
    EXPECT_EQ(litTiles(), Ints{});
  }
}

TEST_F(S030Test, LinesPayWhatTheServerPays) {
  open({});
  EXPECT_GT(table->linesPayAsDealt(), 500);
}

TEST_F(S030Test, TheLastReelsTakeTheirTimeWhileMoreMayCome) {
  struct Case {
    Ints window;
    int dark;  // cells of the first two reels, while the last one turns on
    float patience;
  };
  const std::vector<Case> cases{{{best, wild, -1, -1, -1, 1, 3, 1, -1}, 2, 6},
                                {{best, wild, -1, -1, -1, 1, wild, best, -1}, 0, 6},
                                {{3, -1, 4, -1, jackpot, -1, 0, -1, 3}, 0, 0},
                                {{jackpot, jackpot, -1, -1, -1, 0, 3, 1, -1}, 2, 3.6f}};
  // The losing spin in front gives the usual time that the cases are measured against.
  std::vector<std::string> answers{spin({losing})};
  for (const Case& one : cases) answers.push_back(spin({one.window}));
  open(answers);
  table->frameTime = 1 / 60.0f;
  const auto suspense = [&] { return table->suspense(*set, Symbol::States::Off); };
  const auto usual = suspense();
  EXPECT_EQ(usual.cells, 0);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.window, " ")));
    ASSERT_TRUE(table->isPlayersTurn());
    const auto seen = suspense();
    EXPECT_NEAR(seen.seconds - usual.seconds, one.patience, 0.7f);
    EXPECT_EQ(seen.cells, one.dark);
    EXPECT_FALSE(set->isPlayRainbowSound);
  }
}

TEST_F(S030Test, TheBoardWaitsForAPressWhereAutoPlayEndsForLackOfCoins) {
  open({spin({withSun}), picked({{10}})});
  // Enough for one spin; the 10 coins left can't pay for another, which ends auto play. The prize
  // of 10 then adds 1,000.
  myInfo().Chip(slotInfo().TotalBet + 10);
  table->hold("SpinButton", 1.2f);
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainBonusGames() && !slotInfo().IsAutoPlay; }));
  table->game.run(1);
  GUIManager::Instance().HidePopup(true);
  table->game.run(12);
  EXPECT_TRUE(slotInfo().IsRemainBonusGames());
  EXPECT_FALSE(root->uiButton->arrInfoButton.at(UIButton::Bet)->interactable)
      << "it keeps the bet that has won it";
  table->press();
  EXPECT_FALSE(root->uiButton->InteractableSpinButton());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), 10u + 1000);
}

TEST_F(S030Test, PrizesMayComeLateOrNotAtAll) {
  for (const Ints& won : {Ints{10, 25}, Ints{}}) {
    SCOPED_TRACE(won.size());
    open({});
    ApplicationManager::Instance().isOnLine = true;
    Game& game = table->game;
    game.answer("slot_spin.php?ex2", {spin({withSun})});
    // The prizes come 15 seconds after they are asked for, so the board is still expected to be
    // open after the 18 seconds below. The 25 has no tile but counts: (10 + 25) * 100 is 3,500.
    game.answer("slot_pick.php", {picked({won}), 15});
    table->press();
    game.run(18);
    EXPECT_TRUE(slotInfo().IsRemainBonusGames());
    ASSERT_TRUE(table->until([&] { return set->EqualsState(States::BonusEnd); }, 60));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, won.empty() ? 0u : 3500u);
  }
}

}  // namespace
}  // namespace tessarine
