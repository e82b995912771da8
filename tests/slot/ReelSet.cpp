/*
 * Tests the reel set from layout to win display: where the cells lie, how a spin result gets into
 * the strips, how reels come to rest, and how winning cells light up. The usual path is
 * Machine::answer, then OnResponseSuccess, which copies the result into the strips, and then a
 * scroll or a forced stop that brings it into the window. The tests drive the reels by hand
 * instead of through a whole round, so they decide the length of a frame and the moment of the
 * stop. The last test covers reel tables read from a package and the codes in them.
 */
#include <gmock/gmock.h>
#include <numeric>

#include "foundation/DataManager.h"
#include "slot/Machine.h"
#include "slot/PayTable.h"
#include "slot/Reel.h"
#include "slot/SymbolType.h"

namespace tessarine {
namespace {

using testing::Each;
using testing::ElementsAre;
using States = Symbol::States;

TEST(ReelSet, LaysItsCellsRoundTheMiddleWithAHiddenOneAtEachEnd) {
  Game game;
  Machine machine;
  // A cell and its gap take 110 by 84. Counted from the bottom left, place 0 of reel 0 lies two
  // steps from the middle: -2 * 110 and -2 * 84.
  EXPECT_EQ(machine.set->GetSymbolPosition(0, 0), (engine::Vec2{-220, -168}));
  EXPECT_EQ(machine.set->GetSymbolPosition(4, 4), (engine::Vec2{220, 168}));
  EXPECT_EQ(machine.set->reels[4]->GetSymbolCount(), 5);
  EXPECT_EQ(machine.set->reels[4]->symbolList[4]->object().name(), "Symbol5");
}

TEST(ReelSet, SplicesTheAnswerIntoTheStripsAndSkipsWhatDoesNotFit) {
  Game game;
  Machine machine(3, 5, 6);
  std::vector<int> window(15);
  std::iota(window.begin(), window.end(), 100);
  machine.answer(window);
  machine.set->OnResponseSuccess();
  EXPECT_EQ(machine.set->serverReelStrips(2, 4), 114);
  const Grid& strips = machine.set->reelStrips;
  // The bottom row comes first on a strip: reel 2 has 112, 107 and 102 from top to bottom reversed
  // in its window. The start moves up by one per reel, 3 for reel 2 and 4 for reel 3, whose third
  // symbol would need place 6 of a strip that ends at 5.
  EXPECT_THAT((std::vector{strips(2, 3), strips(2, 4), strips(2, 5)}), ElementsAre(112, 107, 102));
  EXPECT_THAT((std::vector{strips(3, 4), strips(3, 5)}), ElementsAre(113, 108));
  game.expectLog("Index out of range error. targetIndex=6/6");  // the top row of reel 3

  machine.answer({1, 2, 3});
  // Three symbols can't fill a window of fifteen, so the answer is refused as a whole.
  EXPECT_THROW(machine.set->OnResponseSuccess(), engine::JsonError);
}

// Scrolls all reels and lets them stop, with so many seconds a frame.
void spin(Game& game, Machine& machine, float frame) {
  for (const auto& reel : machine.set->reels) {
    for (int i = 0; i < 30; ++i) {
      game.frame(frame);
      reel->Spinning();
    }
    // The order matters: the stop indexes are prepared while the reel is still scrolling, then the
    // stop state is reset, and only after the loop is the remaining offset taken out. Stopping has
    // to clear looping itself, or the loop would not end.
    reel->InitAllSymbolStopIndex();
    reel->stopSymbolCount = 0;
    reel->looping = true;
    while (reel->looping) reel->Stopping();
    reel->AdjustStopPosition();
  }
}

TEST(ReelSet, RestsOnTheAnswerAtAnyFrameRateAndAfterAForcedStop) {
  // The 0 is no frame length but selects the forced stop.
  for (const float frame : {1 / 60.0f, 1 / 10.0f, 0.0f}) {
    Game game;
    Machine machine;
    machine.answer({0, 1, 2, 3, 4, 5, 6, 7, 20, 21, 23, 1, 2, 3, 0});
    machine.set->OnResponseSuccess();
    if (frame > 0) {
      spin(game, machine, frame);
    } else {
      for (const auto& reel : machine.set->reels) reel->SetForcedStopReel(States::Base);
    }
    // The answer is given row by row and the window read reel by reel, so reel 0 shows entries 0,
    // 5 and 10 of the answer: 0, 5 and 23.
    EXPECT_THAT(machine.window(), ElementsAre(0, 5, 23, 1, 6, 1, 2, 7, 2, 3, 20, 3, 4, 21, 0)) << frame;
    for (const auto& reel : machine.set->reels) {
      for (int row = 0; row < 3; ++row) {
        EXPECT_FLOAT_EQ(reel->GetStopSymbol(row)->object().position().y,
                        machine.set->GetSymbolPosition(reel->index, 3 - row).y);
      }
    }
  }
}

TEST(ReelSet, PutsAtMostOneSpecialSymbolOnAStrip) {
  Game game;
  Machine machine;
  int specials = 0;
  for (int round = 0; round < 100; ++round) {
    machine.set->RandomReelSymbols(0);
    for (int reel = 0; reel < 5; ++reel) {
      int here = 0;
      for (int i = 0; i < 20; ++i) here += machine.set->reelStrips(reel, i) > SymbolType::Wild;
      EXPECT_LE(here, 1);
      specials += here;
    }
  }
  // 100 rounds of five strips at three in ten give 150. The tolerance is wide because the strips
  // are random.
  EXPECT_NEAR(specials, 150, 50);  // on three strips of ten
}

TEST(ReelSet, TellsTheLastReelOfAForcedStop) {
  Game game;
  Machine machine;
  machine.set->reels[3]->isSpinning = machine.set->reels[4]->isSpinning = true;
  EXPECT_FALSE(machine.set->IsForcedStopReels(4));
  machine.set->isForcedStopReels = true;
  // A reel is the last one only if no later reel still spins: 4 qualifies, 3 does not. With all
  // reels at rest, -1 stands for none.
  EXPECT_TRUE(machine.set->IsForcedStopReels(4));
  EXPECT_FALSE(machine.set->IsForcedStopReels(3));
  machine.set->reels[3]->isSpinning = machine.set->reels[4]->isSpinning = false;
  EXPECT_TRUE(machine.set->IsForcedStopReels(-1));
}

TEST(ReelSet, LightsAllWinningLinesAndThenOneAfterTheOther) {
  Game game;
  Machine machine;
  PayTable::payLines = PayTable::GetPayLines(3, 5, 25);
  auto& lines = machine.set->reelSetInfo->winLineList;
  // The entries are line, length and pay. The first covers only three cells of the middle row, the
  // second all five of the top row.
  lines = {{0, 3, 5}, {1, 5, 100}};  // the middle row, the top row
  machine.set->ShowAllWinLineAndSymbol();
  const auto on = States::On, off = States::Off, win = States::Win;
  EXPECT_THAT(machine.states(),
              ElementsAre(on, on, on, on, on, on, on, on, off, off, off, off, off, off, off));
  // Showing a single line lights its cells but expects the others to be dimmed already.
  machine.set->ChangeWinSymbol(off);
  EXPECT_EQ(machine.set->ShowOneWinLineAndSymbol(0), lines[0]);
  EXPECT_THAT(machine.states(),
              ElementsAre(off, off, off, off, off, win, win, win, off, off, off, off, off, off, off));
  machine.set->ResetWinLinesAndSymbols();
  EXPECT_THAT(machine.states(), Each(States::Base));
}

TEST(ReelSet, ReadsReelTablesAndLeavesABrokenOneEmpty) {
  Game game;
  Machine machine(3, 2);
  openPackage({{"Slot2_Normal_ReelTable_Info", R"([{"W0":0,"W1":12},{"W0":23,"W1":-1}])"},
               {"Slot2_Free_ReelTable_Info", R"([{"W0":1}])"}});
  // The file names carry the machine number 2, which the Machine constructor has set.
  machine.set->SetReelStripsJson(4, 4);
  // A table row holds one symbol for both reels, W0 and W1, but the grid is read reel first: reel
  // 1, place 0 is the 12.
  EXPECT_EQ(machine.set->jsonReelStrips(1, 0), 12);
  machine.set->SetFreeReelStripsJson();
  // The free table lacks W1 for the second reel, so none of it is kept.
  EXPECT_TRUE(machine.set->jsonFreeReelStrips.empty());
  game.expectLog("Slot2_Free_ReelTable_Info");

  Reel& reel = *machine.set->reels[1];
  reel.stopIndexCount = 75;  // of a longer table
  // A count past the end wraps round the strip: with 20 places, 75 would read place 15.
  EXPECT_EQ(reel.nextFiller(), machine.set->reelStrips(1, 75 % machine.set->reelStripsLength));

  // Codes: a lower or upper symbol that this spin has given a number, any of a tier, or a symbol itself.
  const ReelMachine& set = *machine.set;
  machine.set->arrUpSymbolIndex = {7, 4, 6, 5};
  // 13 is the third upper symbol of this spin, so it reads entry 2 of the list, which is 6.
  EXPECT_EQ(set.GetJsonReelStripsSymbolIndex(13), 6);
  EXPECT_EQ(set.GetJsonReelStripsSymbolIndex(23), 23);
  EXPECT_EQ(set.GetJsonReelStripsSymbolIndex(-1), -1);
  // A code past the end of its tier falls back to the first entry and is logged.
  EXPECT_EQ(set.GetJsonReelStripsSymbolIndex(15), 7);  // the fifth of four
  game.expectLog("unknown code 15");
  // 0 and 10 draw at random from the lower symbols 0 to 3 and the upper ones 4 to 7, hence the
  // repeated calls.
  for (int i = 0; i < 50; ++i) {
    EXPECT_THAT(set.GetJsonReelStripsSymbolIndex(0), testing::AllOf(testing::Ge(0), testing::Le(3)));
    EXPECT_THAT(set.GetJsonReelStripsSymbolIndex(10), testing::AllOf(testing::Ge(4), testing::Le(7)));
  }
}

}  // namespace
}  // namespace tessarine
