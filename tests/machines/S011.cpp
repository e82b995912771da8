/*
 * Plays the machine's free games from the choice of a potion, which sets their number, to the
 * choice of a ring, which multiplies what they have won. open() prepares the spins' answers and
 * the contents of both boards; pick() then waits for a potion or ring and taps it. The first entry
 * of each list is what the player gets, wherever the tap falls, and the others only fill the
 * places left. The fixture's destructor checks the log of errors after each test, so a test must
 * have called open().
 */
#include "machines/S011/S011.h"

#include <algorithm>
#include <gmock/gmock.h>

#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S011/PickBoard.h"
#include "machines/S011/S011Reel.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {
namespace {

const Ints lineWindow{3, 3, 3, 4, 5, 6, 7, 0, 1, 2, 4, 5, 6, 7, 0};

// Takes cells, not reels: a cell is row * 5 + reel, so 11 is the bottom row of reel 1.
Ints with(int symbol, Ints cells) {
  Ints window = lossWindow;
  for (const int cell : cells) window[cell] = symbol;
  return window;
}

const std::string bonus = spin({with(22, {0, 2, 4})}), loss = spin({lossWindow}),
                  freeLoss = freeSpin({lossWindow});

struct S011Test : testing::Test {
  // The first of games and the first of times are what the picks win. With seconds above zero the
  // boards appear before their contents are known.
  void open(const std::vector<std::string>& answers, const Ints& games = {2, 5, 8, 10, 15},
            const Ints& times = {3, 2, 5}, float seconds = 0) {
    table.reset();
    table = std::make_unique<MachineGame>("S011", answers);
    root = dynamic_cast<S011*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
    table->pickBrings({.values = games, .jackpots = times}, seconds);
  }
  ~S011Test() override { table->game.expectNoErrors(); }
  bool shows(const std::string& part, float seconds = 30) {
    return table->until([&] { return table->part(part)->activeInScene(); }, seconds);
  }
  void pick(const std::string& what) {
    // A ring comes up only after all the free games, hence the long limit. A failed ASSERT leaves
    // just this helper, and the test itself goes on.
    ASSERT_TRUE(shows(what + "/Tap", 200));
    table->press(what + "/Tap");
  }
  static Ints numbers(const PickBoard& board) {
    Ints all;
    // Each text has to begin with a number, as std::stoi throws otherwise.
    for (const auto& text : board.texts) all.push_back(std::stoi(text->text));
    return all;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S011> root;
};

TEST_F(S011Test, ThePrizesLieWhereThePlayerTapsAndTheRingMultipliesTheTotal) {
  for (const int place : {0, 1, 2}) {
    SCOPED_TRACE(place);
    open({bonus, freeSpin({lineWindow, 4}), freeSpin({lineWindow, 6}), loss});
    table->press();
    // Runs through potions 2 to 4 and rings 0 to 2, none of which may change the prize.
    pick(fmt::format("Potion{}", place + 2));
    EXPECT_EQ(numbers(*root->freegamePick)[place + 2], 2);
    EXPECT_THAT(numbers(*root->freegamePick), testing::UnorderedElementsAre(2, 5, 8, 10, 15));
    ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
    EXPECT_EQ(slotInfo().FreeGamesCount, 2);
    pick(fmt::format("Ring{}", place));
    EXPECT_EQ(numbers(*root->bonusPick)[place], 3);
    // The two games win 400 + 600 = 1,000, and the ring makes it 3,000.
    ASSERT_TRUE(table->until([&] { return root->sumText->text == "3,000"; }));
    EXPECT_EQ(root->resultText->text, "1,000");
    EXPECT_EQ(root->powText->text, "x3");
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().WinTotalPayout, 3000u);
    // The factors come in the pick's jackpots field, so they could be mistaken for new jackpot
    // meters.
    EXPECT_EQ(slotInfo().newBaseJackpotList, slotInfo().baseJackpotList);  // rings are no jackpots
  }
}

// The time to choose in begins when there is something to choose.
TEST_F(S011Test, WhoDoesntChooseGetsTheFirstPotionAndTheFirstRing) {
  open({bonus, freeLoss, freeLoss, loss}, {2, 5, 8, 10, 15}, {3, 2, 5}, 20);
  table->press();
  ASSERT_TRUE(shows("Potion0/Tap"));
  // This early tap must not count: later it is potion 0 that holds the 2.
  table->press("Potion4/Tap");  // nothing is in it yet
  ASSERT_TRUE(table->until([&] { return root->freegamePick->isOpen; }));
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }, 20));
  EXPECT_EQ(numbers(*root->freegamePick)[0], 2);
  ASSERT_TRUE(shows("Ring0/Tap", 60));
  ASSERT_TRUE(table->until([&] { return !root->bonusPick->isOpen; }, 20));
  EXPECT_EQ(numbers(*root->bonusPick)[0], 3);
  ASSERT_TRUE(shows("Kitchen/Total"));
  // Gives the factor and the sum time to appear, since a check at once could not tell that they
  // stay away.
  table->game.run(0.5f);
  EXPECT_EQ(root->resultText->text, "0");
  EXPECT_FALSE(root->powText->object().active());
  EXPECT_FALSE(root->sumText->object().active());
  ASSERT_TRUE(table->isPlayersTurn());
}

TEST_F(S011Test, GamesWonByFreeSymbolsEndWithoutARing) {
  // Two games are won and the first of them adds one, which uses up the three free answers. The
  // line's 4 stays 400 coins, as no ring multiplies it.
  open({spin({with(21, {0, 2, 4}), 2}), freeSpin({with(21, {1, 2, 3}), 1}), freeSpin({lineWindow, 4}),
        freeLoss, loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().WinTotalPayout, 400u);
  EXPECT_FALSE(table->part("Kitchen/Rings")->activeInScene());
  // Has to come before the destructor, which fails the test on errors still in the log.
  table->game.clearLog();  // they have no picture here
}

TEST_F(S011Test, AJackpotOfTheLastFreeGameIsMultipliedToo) {
  open({bonus, freeSpin({.window = with(23, {0, 1, 2, 3, 4}), .pays = 5000, .big = 3}), loss},
       {1, 5, 8, 10, 15});
  const std::uint64_t meter = slotInfo().GetTotalJackpot(0);
  table->press();
  pick("Potion1");
  // There are two celebrations: this one for the jackpot of 5,000 itself, and one after the ring
  // for 5,000 x 3 = 15,000. The meter must come out of both unchanged.
  ASSERT_TRUE(table->celebrated());
  pick("Ring2");
  ASSERT_TRUE(table->until([&] { return root->sumText->text == "15,000"; }));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 15'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().GetTotalJackpot(0), meter);
}

TEST_F(S011Test, AWildInTheBottomRowOfAFreeGameGrowsOverItsReel) {
  // Cells 1, 6 and 11 fill reel 1 with symbol 20, while cell 3 is the top of reel 3 and must not
  // make that reel grow.
  open({bonus, freeSpin({with(20, {1, 6, 11, 3})}), freeLoss});
  const auto isBig = [&](int reel) {
    return static_cast<S011Reel&>(*root->reelMachine->reels[reel]).ani->isState("alive");
  };
  table->press();
  pick("Potion0");
  ASSERT_TRUE(table->until([&] { return isBig(1); }, 60));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsSpin; }));
  EXPECT_FALSE(isBig(3));  // only in the top row
  EXPECT_FALSE(root->reelMachine->cellAt(0, 1)->arrGoSymbols[8]->active());
  ASSERT_TRUE(table->until([&] { return !isBig(1); }));
  ASSERT_TRUE(shows("Ring0/Tap", 60));
  // After the big picture has gone, each cell shows its own again. The pictures are not ordered by
  // symbol number, so GetClientSymbolIndex() finds the right one.
  for (int row = 0; row < 3; ++row) {
    const auto& cell = *root->reelMachine->cellAt(row, 1);
    EXPECT_TRUE(cell.arrGoSymbols[cell.GetClientSymbolIndex(cell.Index)]->active());
  }
}

TEST_F(S011Test, APickThatTellsTooLittleStillLeadsOn) {
  // One number of games and no factor at all: the number then stands on all five potions, and the
  // win stays 4 x 100 = 400.
  open({bonus, freeSpin({lineWindow, 4}), loss}, {1}, {});
  table->press();
  pick("Potion3");
  EXPECT_EQ(numbers(*root->freegamePick), Ints(5, 1));
  pick("Ring2");
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().WinTotalPayout, 400u);
}

// Hope then rises on reels that stand already.
TEST_F(S011Test, ReelsStoppedBeforeTheAnswerKeepNoSparks) {
  open({});
  ApplicationManager::Instance().isOnLine = true;
  // The answer takes two seconds, so the stop below comes before the machine knows what the reels
  // will show.
  table->game.answer("slot_spin.php", {bonus, 2});
  const auto sparks = [&] {
    const auto& reels = root->reelMachine->reels;
    return std::count_if(reels.begin(), reels.end(), [](const auto& reel) {
      return static_cast<const S011Reel&>(*reel).rainbowEffect->activeInScene();
    });
  };
  table->press();
  root->OnClickStopButton();  // by the space key, while the button is away
  ASSERT_TRUE(table->until([] { return !slotInfo().IsSpin; }));
  EXPECT_EQ(sparks(), 0);
}

// Three hundred times the bet is a big win; the server's balance has it all.
TEST_F(S011Test, TheMultipliedTotalIsCelebratedAndComesToTheBalance) {
  open({}, {1, 5, 8, 10, 15}, {5, 2, 3});
  ApplicationManager::Instance().isOnLine = true;
  const std::uint64_t before = myInfo().Chip();
  // The bet of 2,500 is off the balance here. The free game wins 1,500 x 100 = 150,000, times 5 is
  // 750,000, and the second answer's balance holds all of that already, so adding the factor's
  // share again would overshoot.
  table->game.answer("slot_spin.php", {spin({.window = with(22, {0, 2, 4}), .balance = before - 2500})});
  table->game.answer(
      "slot_free_spin.php",
      {freeSpin({.window = lineWindow, .pays = 1500, .big = 2, .balance = before - 2500 + 750'000})});
  table->press();
  pick("Potion2");
  pick("Ring1");
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 750'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().OldChip, before - 2500 + 750'000);
}

}  // namespace
}  // namespace tessarine
