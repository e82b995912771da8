/*
 * Plays whole rounds on two machines, S010 and S026, from prepared server answers and checks what
 * the reels, the frame, the sounds and the free games show. Each test first calls open(), which
 * builds the table with its list of answers, then presses buttons and waits with until(), rests()
 * or isPlayersTurn() before it looks at the state. Answers are taken in list order, so
 * Slot::JsonDataLine tells how many have been used up. Where the two machines differ, the
 * expectation is tied to isTwin().
 */
#include <gmock/gmock.h>
#include <set>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/coast/CoastReelMachine.h"
#include "machines/coast/CoastSlot.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

// S010 and S026: seven rows, of which a frame chooses the four that pay.
namespace tessarine {
namespace {

// Written row by row, five reels to a row, so a cell's index is row * 5 + reel: index 7 is row 1
// of reel 2.
const Ints lossWindow{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3};
const Ints lineWindow{3, 3, 3, 3, 4, 5, 6, 7, 0, 1, 2, 5, 4, 5, 6, 7, 0, 1, 2, 0};  // on the first row
const Ints freeWindow{21, 1, 2, 4, 5, 0, 6, 21, 6, 7, 1, 2, 4, 5, 21, 7, 0, 1, 2, 3};
// Reels 1 and 2 hold 20 in all four rows; no other reel has one.
const Ints wildWindow{0, 20, 20, 3, 4, 5, 20, 20, 0, 1, 2, 20, 20, 5, 6, 7, 20, 20, 2, 3};
const Ints jackpotWindow{23, 1, 23, 4, 23, 0, 23, 4, 23, 7, 1, 2, 0, 5, 6, 7, 0, 1, 2, 3};

// Must stay below lossWindow, since constants of one file are initialised from top to bottom.
const std::string loss = spin({lossWindow});

class CoastTest : public testing::TestWithParam<const char*> {
 protected:
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>(GetParam(), answers);
    root = dynamic_cast<CoastSlot*>(table->slot.get());
    set = dynamic_cast<CoastReelMachine*>(root->reelMachine.get());
  }
  // Needs the table, so each test has to call open() first; before that the pointer is null.
  ~CoastTest() override { table->game.expectNoLog("Exception"); }
  // GetParam() is a const char*, and comparing two such pointers would compare addresses, hence
  // the std::string.
  bool isTwin() const { return GetParam() == std::string("S026"); }
  float frame() const { return table->part("WinSection")->position().y; }
  int count(int symbol, int reel) const {  // on all seven rows
    int count = 0;
    for (int row = 0; row < set->reelRows; ++row)
      count += set->reels[reel]->GetStopSymbol(row)->Index == symbol;
    return count;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<CoastSlot> root;
  engine::Ref<CoastReelMachine> set;
};

TEST_P(CoastTest, TheFrameStopsAtEachOfItsPlacesAndLightsTheLineThere) {
  open(std::vector<std::string>(40, spin({lineWindow, 5})));
  std::set<int> places;
  for (int round = 0; round < 40 && places.size() < 4; ++round) {
    table->press();
    ASSERT_TRUE(table->rests());
    const int place = set->firstRow;
    places.insert(place);
    // One row is 122 high: places 0, 1, 2 and 3 put the frame at 239, 117, -5 and -127.
    EXPECT_FLOAT_EQ(frame(), 239 - 122.0f * static_cast<float>(place));
    for (int row = 0; row < set->reelRows; ++row) {
      for (int reel = 0; reel < 5; ++reel) {
        const auto cell = set->reels[reel]->GetStopSymbol(row);
        // The window's first row lies at firstRow of the seven, and its 3s reach from reel 0 to
        // reel 3, so reel 4 stays dark.
        EXPECT_EQ(cell->IsWinSymbol(), row == place && reel < 4) << place << ": " << row << ", " << reel;
      }
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
  EXPECT_EQ(places.size(), 4u);
}

TEST_P(CoastTest, ASpinThatIsDueComesAlthoughAutoPlayHasEnded) {
  open({loss, loss, loss});
  table->hold("SpinButton", 1.25f);
  // In this state the next spin is already due; ending auto-play now doesn't prevent it.
  ASSERT_TRUE(table->until([&] { return root->EqualsState(CoastSlot::States::AutoPlay); }));
  table->press("AutoButton");
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  table->game.run(20);
  // The held spin and the one that was due. The third answer stays unused, so auto-play hasn't
  // gone on.
  EXPECT_EQ(*Slot::JsonDataLine, 2);
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_P(CoastTest, SymbolsBesideTheFramePromiseWhatTheWindowHolds) {
  Ints one = lossWindow, both = lossWindow;
  one[7] = both[7] = SymbolType::Free;
  both[10] = SymbolType::Jackpot;
  open({spin({one}), spin({both})});
  for (const int promised : {SymbolType::Free, SymbolType::Jackpot}) {
    table->press();
    ASSERT_TRUE(table->rests());
    // These reels have neither symbol in the window, so the count of 1 must come from the three
    // rows outside the frame. The second window holds both symbols, and there the jackpot is the
    // one promised.
    for (const int reel : {1, 3, 4}) EXPECT_EQ(count(promised, reel), 1) << reel;
    EXPECT_EQ(count(SymbolType::Free, 2), 1) << "the window's own";
    ASSERT_TRUE(table->isPlayersTurn());
    for (const auto& cell : table->root->all<Symbol>(false))
      EXPECT_FALSE(cell->Equals(Symbol::States::PreWin));
  }
}

TEST_P(CoastTest, APressShortensTheFramesWay) {
  open({loss, loss});
  float seconds[2] = {};
  for (float& time : seconds) {
    table->press();
    ASSERT_TRUE(table->until([&] { return SoundManager::Instance().IsFxSoundPlay("se_winboxspin"); }));
    if (&time == &seconds[1]) table->press("StopButton");
    // The comma adds a frame's time at each check and then tests IsStartSpin, so time measures
    // from the frame's sound onwards.
    ASSERT_TRUE(table->until([&] { return time += Game::frameTime, slotInfo().IsStartSpin; }));
    ASSERT_TRUE(table->isPlayersTurn());
  }
  EXPECT_LT(seconds[1], seconds[0]);
}

TEST_P(CoastTest, AReelOfWildsPaysAsFourAndShowsOneBigOne) {
  open({spin({freeWindow, 2}), freeSpin({wildWindow, 10}), freeSpin({lossWindow}), loss});
  table->press();
  // Reels count from 0, the parts from 1: big(1) asks for BigWild2.
  const auto big = [&](int reel) { return table->part("BigWild" + std::to_string(reel + 1))->active(); };
  ASSERT_TRUE(table->until([&] { return big(1); }, 60));
  EXPECT_FALSE(big(0));
  EXPECT_TRUE(big(2));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesTotalPayout > 0 && slotInfo().IsStartSpin; }));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 10 * slotInfo().Bet);
  // The answer has four wilds on this reel, yet its seven rows keep a single one.
  EXPECT_EQ(count(SymbolType::Wild, 1), 1);
  ASSERT_TRUE(table->until([&] { return !big(1); }));
  ASSERT_TRUE(table->rests());
  table->game.frame();
  EXPECT_TRUE(table->part("WinSection")->get<engine::Animator>()->isState("Free")) << "without a win";
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_P(CoastTest, FreeGamesWonAgainOpenWithTheBannerToo) {
  open({spin({freeWindow, 2}), freeSpin({freeWindow, 3}), freeSpin({lossWindow}), freeSpin({lossWindow}),
        freeSpin({lossWindow}), freeSpin({lineWindow, 7}), loss});
  table->press();
  const auto banner = table->part("FreeGames")->get<engine::Animator>();
  ASSERT_TRUE(table->until([&] { return banner->isState("start"); }));
  ASSERT_TRUE(table->until([&] { return banner->isState("again"); }, 60));
  // One of the two games is used and three are won: 2 - 1 + 3 = 4.
  EXPECT_EQ(slotInfo().FreeGamesCount, 4);
  ASSERT_TRUE(table->until([&] { return banner->isState("end"); }, 90));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 7 * slotInfo().Bet);
  ASSERT_TRUE(table->isPlayersTurn());
  // The paid spin, the game that won again and four more; the last answer isn't touched.
  EXPECT_EQ(*Slot::JsonDataLine, 6);
  const auto cell = set->cellAt(0, 0);
  EXPECT_NEAR(cell->object().angle(), 0, 0.1f) << "it has fallen back into its place";
}

TEST_P(CoastTest, OnlyTheBaySilencesItsMusicForAJackpot) {
  open({spin({.window = jackpotWindow, .pays = 500000, .big = 1}), loss});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(SoundManager::Instance().IsPlayingCurrentBGM(), isTwin());
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_P(CoastTest, FreeGamesGoOnAfterAJackpotAmongThem) {
  open({spin({freeWindow, 2}), freeSpin({jackpotWindow, 500000}), freeSpin({lineWindow, 1}), loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  ASSERT_TRUE(table->until([] { return slotInfo().IsWinJackpot; }));
  ASSERT_TRUE(table->celebrated());
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  // The jackpot's 500000 is counted in chips as it stands, the line's 1 in units of Bet.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 500000 + slotInfo().Bet);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(*Slot::JsonDataLine, 3);
}

TEST_P(CoastTest, TheBetButtonIsLitForThreeSpinsOnTheCoast) {
  open(std::vector<std::string>(3, loss));
  for (int spins = 0; spins < 3; ++spins) {
    // Looked at before each press: S026 is lit before all three spins and dark after the third,
    // S010 is dark throughout.
    EXPECT_EQ(table->part("BetButton/NewBet")->active(), isTwin());
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
  }
  EXPECT_FALSE(table->part("BetButton/NewBet")->active());
}

INSTANTIATE_TEST_SUITE_P(Machines, CoastTest, testing::Values("S010", "S026"));

}  // namespace
}  // namespace tessarine
