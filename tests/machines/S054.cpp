#include "machines/S054/S054.h"

#include <gmock/gmock.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S054/S054HoldWild.h"
#include "machines/S054/S054ReelMachine.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

using States = S054ReelMachine::States;
const Ints nothing{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0};
const Ints lamps{21, 1, 2, 3, 4, 5, 21, 7, 8, 9, 1, 2, 3, 4, 21, 6, 7, 8, 9, 0};
// Genies hold the first reel; then a genie and a wild come, and a second genie below the first one.
const Ints held{10, 1, 2, 3, 4, 10, 10, 7, 8, 9, 10, 2, 3, 20, 5, 10, 7, 8, 9, 0};
const Ints more{10, 3, 4, 5, 6, 10, 10, 9, 8, 7, 10, 10, 1, 20, 3, 10, 2, 20, 0, 1};
const Ints last{10, 5, 6, 7, 10, 10, 10, 0, 1, 2, 10, 10, 4, 20, 6, 10, 8, 20, 9, 3};

struct S054Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table.reset();
    table = std::make_unique<MachineGame>("S054", answers);
    root = dynamic_cast<S054*>(table->slot.get());
    set = &root->reels();
    root->ChangeBetting(0);  // 100 coins a line
  }
  bool spinsOn() {  // by itself
    return table->until([] { return !slotInfo().IsStartSpin; });
  }
  bool enters(States state) {
    return table->until([&] { return set->EqualsState(state); });
  }
  // What the held cells show, by their index: the height of a genie, 0 for a wild.
  std::map<int, int> shown() const {
    std::map<int, int> looks;
    for (const auto& cell : set->holdWild->holdWildList) {
      if (cell->ani->getBool("IsWild")) looks[cell->Index] = 0;
      for (int rows = 1; rows <= 4; ++rows) {
        if (cell->ani->getBool(fmt::format("IsGeni{}", rows))) looks[cell->Index] = rows;
      }
    }
    return looks;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S054> root;
  engine::Ref<S054ReelMachine> set;
};

TEST_F(S054Test, GeniesHoldTheReelsForTwoMoreSpinsOfWhichTheLastPays) {
  open({spin({held}), spin({more}), spin({last, 12}), spin({nothing})});
  const std::uint64_t bet = slotInfo().TotalBet, before = myInfo().Chip();
  const auto flags = [&] { return std::tuple(set->isReSpin, set->isReSpinCount, set->isReSpinStart); };
  table->press();
  EXPECT_EQ(flags(), std::tuple(true, 2, false));
  ASSERT_TRUE(enters(States::ReSpinWait));
  table->press("StopButton");  // too late
  table->game.run(1.75f);
  EXPECT_EQ(flags(), std::tuple(true, 2, true));
  EXPECT_EQ(shown(), (std::map<int, int>{{3, 4}}));
  table->game.run(5);
  EXPECT_TRUE(set->reels[1]->isSpinning);
  ASSERT_TRUE(enters(States::ReSpin));
  EXPECT_EQ(flags(), std::tuple(true, 2, true));
  EXPECT_EQ(shown(), (std::map<int, int>{{3, 4}, {5, 1}, {14, 0}}));

  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(flags(), std::tuple(true, 1, true));
  ASSERT_TRUE(enters(States::ReSpin));
  EXPECT_EQ(shown(), (std::map<int, int>{{3, 4}, {6, 2}, {11, 0}, {14, 0}}));
  for (const int reel : {0, 1}) {  // plain symbols lie below what was held
    EXPECT_LT(set->cellAt(1, reel)->Index, 10);
  }
  EXPECT_EQ(set->cellAt(2, 1)->Index, 10);
  EXPECT_EQ(slotInfo().WinTotalPayout, 0u);

  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(flags(), std::tuple(true, 0, true));
  ASSERT_TRUE(enters(States::ReSpinEnd));
  EXPECT_EQ(flags(), std::tuple(true, -1, true));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(flags(), std::tuple(true, -1, false));
  EXPECT_EQ(myInfo().Chip(), before - 3 * bet + 1200);

  table->press();
  EXPECT_FALSE(set->isReSpin);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(shown(), (std::map<int, int>()));
  table->game.expectNoLog("Exception");
}

// They come even when no coins are left.
TEST_F(S054Test, AnExtraSpinTakesWhatIsLeft) {
  open({spin({held}), spin({more}), spin({last, 12}), spin({nothing})});
  myInfo().Chip(slotInfo().TotalBet + 10);
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), 1200u);
}

TEST_F(S054Test, LosesNoExtraSpinWithoutAnswerAndPlaysNoneTwice) {
  struct Case {
    std::string answer;
    int left;  // extra spins
  };
  for (const Case& one : {Case{spin({{10, 1, 2}}), 0}, Case{"0", 1}}) {
    SCOPED_TRACE(one.answer);
    open({spin({held}), one.answer, spin({last, 12}), spin({nothing})});
    table->press();
    ASSERT_TRUE(enters(States::ReSpin));
    ASSERT_TRUE(table->until([&] { return *Slot::JsonDataLine == 2; }));
    table->game.run(4);
    if (one.left) {
      EXPECT_EQ(set->isReSpinCount, 1);
      EXPECT_FALSE(root->uiButton->arrInfoButton.at(UIButton::Bet)->interactable);
      table->press();
    }
    ASSERT_TRUE(table->until([&] { return *Slot::JsonDataLine == 3; }));
    EXPECT_EQ(set->isReSpinCount, one.left);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(set->isReSpinCount, -1);
  }
}

TEST_F(S054Test, FreeGamesGoOnWhereExtraSpinsComeAmongThem) {
  open({spin({.window = lamps, .games = 2}), freeSpin({nothing}), freeSpin({held}), freeSpin({more}),
        freeSpin({last, 12}), spin({nothing})});
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(enters(States::WinFree));
  for (const int left : {1, 0, 0, 0}) {
    ASSERT_TRUE(table->rests());
    ASSERT_TRUE(spinsOn());
    EXPECT_EQ(slotInfo().FreeGamesCount, left);
    EXPECT_EQ(table->text("GamesLeft/Count"), std::to_string(left));
  }
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1200u);
  EXPECT_EQ(myInfo().Chip(), balance + 1200);
  EXPECT_FALSE(table->part("GamesLeft")->active());
  table->game.expectNoLog("Exception");
}

TEST_F(S054Test, MoreFreeGamesAreAddedWithinThem) {
  open({spin({.window = lamps, .games = 1}), freeSpin({.window = lamps, .games = 2}), freeSpin({nothing}),
        freeSpin({nothing}), spin({nothing})});
  table->press();
  ASSERT_TRUE(enters(States::FreeGameWinFree));
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(*Slot::JsonDataLine, 4);
}

// It stops the reels that raise hope at once, and the next one turns on.
TEST_F(S054Test, AStopPressKeepsTheHope) {
  const Ints two{21, 1, 2, 3, 4, 5, 21, 7, 8, 9, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0};
  struct Case {
    Ints window;
    std::size_t stops;
  };
  for (const auto& [window, stops] : {Case{two, 2}, Case{held, 1}}) {
    open({spin({window}), spin({nothing}), spin({nothing}), spin({nothing})});
    table->press();
    table->game.run(0.5f);
    table->press("StopButton");
    table->game.run(0.3f);
    EXPECT_FALSE(set->reels[stops - 1]->isSpinning);
    EXPECT_EQ(MachineGame::window(*set)[4 + stops], window[4 + stops]);
    EXPECT_TRUE(set->reels[stops]->isSpinning);
    EXPECT_EQ(table->part("Fire2")->active(), stops == 2);
    table->game.run(1.4f);
    EXPECT_TRUE(set->reels[stops]->isSpinning);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(table->part("Fire2")->active());
  }
}

TEST_F(S054Test, AStopPressLandsWhatRaisesNoHope) {
  open({spin({nothing})});
  table->press();
  table->game.run(0.5f);
  table->press("StopButton");
  table->game.run(2);
  for (const auto& reel : set->reels) EXPECT_FALSE(reel->isSpinning);
}

// Only genies pay for two.
TEST_F(S054Test, LightsTheLinesThatPay) {
  open({spin({{10, 10, 2, 3, 4, 5, 6, 7, 8, 9, 1, 1, 3, 4, 5, 6, 7, 8, 9, 0}, 5})});
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_FALSE(set->reelSetInfo->winLineList.empty());
  for (const WinLine& line : set->reelSetInfo->winLineList) EXPECT_EQ(line.SameCount, 2);
  EXPECT_TRUE(set->cellAt(0, 0)->IsWinSymbol());
  EXPECT_FALSE(set->cellAt(2, 0)->IsWinSymbol());
  EXPECT_EQ(slotInfo().WinTotalPayout, 500u);
}

TEST_F(S054Test, CelebratesABigWinThenShowsItsLines) {
  open({spin({.window = {10, 10, 10, 10, 10, 5, 6, 7, 8, 9, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0},
              .pays = 900,
              .big = 1}),
        spin({nothing})});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::BigWin);
  EXPECT_EQ(GUIManager::Instance().win_chip, 90'000u);
  ASSERT_TRUE(enters(States::WinLineEnd));
  ASSERT_TRUE(table->isPlayersTurn());
}

}  // namespace
}  // namespace tessarine
