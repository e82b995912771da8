/*
 * Plays rounds on the S006 card machine and checks when the next answer is asked for, which reels
 * are held back, and what free games, jackpots and a booster add up to. open() replaces the game
 * and its list of answers; taken() tells how many are used up, which shows a spin too many or too
 * few. The fixture looks for errors as it is destroyed, so a test has to open a game first.
 */
#include <gmock/gmock.h>
#include <set>

#include "engine/Device.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/cards/CardReel.h"
#include "machines/cards/CardSlot.h"
#include "machines/cards/CardSymbol.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/hooks/BaseReelMachine.h"

// The rounds of hook-based machines, and the cards of the cabaret.
namespace tessarine {
namespace {

const Ints lossWindow{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3};
const Ints lineWindow{3, 3, 3, 4, 5, 6, 7, 0, 1, 2, 4, 5, 6, 7, 0, 1, 2, 4, 5, 6};

// On the first reels, in the lowest row.
Ints with(int symbol, int reels) {
  // Cells run row by row over five reels, so cell 15 begins the fourth and lowest row, and reels
  // may be 5 at the most.
  Ints window = lossWindow;
  for (int reel = 0; reel < reels; ++reel) window[15 + reel] = symbol;
  return window;
}

const std::string loss = spin({lossWindow});
const std::string win = spin({lineWindow, 10});
const std::string freeLoss = freeSpin({lossWindow});
const std::string freeWin = freeSpin({lineWindow, 10});
std::string freeGames(int games) {
  return spin({with(21, 3), games});
}

struct S006 : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table.reset();
    table = std::make_unique<MachineGame>("S006", answers);
    root = dynamic_cast<CardSlot*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // Checks the game opened last; one that open() replaced earlier in the test has gone unchecked.
  ~S006() override { table->game.expectNoErrors(); }
  int taken() const { return *Slot::JsonDataLine; }
  CardReel& reel(int index) const { return static_cast<CardReel&>(root->reelMachine->reel(index)); }
  // An ASSERT that fails in here ends this helper, not the test that called it.
  void playFreeGames() {
    table->press();
    ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
    ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 200));
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<CardSlot> root;
};

TEST_F(S006, AHeldPressAsksOnceAndNotAgainAsItEnds) {
  open({loss, loss, loss});
  table->hold("SpinButton", 0.4f);
  EXPECT_EQ(taken(), 1) << "a short press spins as it ends";
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  ASSERT_TRUE(table->isPlayersTurn());
  // Between 0.4 and 0.7 seconds a press turns into auto play. The third answer is there to be
  // taken, and counted, if letting go asked once more.
  table->hold("SpinButton", 0.7f);
  table->game.run(0.5f);
  EXPECT_TRUE(slotInfo().IsAutoPlay);
  EXPECT_EQ(taken(), 2);
}

TEST_F(S006, WhatAWheelHeldBackGoesOnOnceItIsGone) {
  for (const bool isFree : {false, true}) {
    open(isFree ? std::vector{freeGames(2), freeLoss, freeLoss} : std::vector{loss, loss, loss});
    if (isFree) {
      table->press();
      ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
    } else {
      table->hold("SpinButton", 0.7f);
    }
    // Set while the first round is under way: for 20 seconds no second answer may be taken, and
    // within one second of clearing it the next one has to be.
    root->JackpotWheel = true;
    table->game.run(20);
    EXPECT_EQ(taken(), 1);
    root->JackpotWheel = false;
    table->game.run(1);
    EXPECT_EQ(taken(), 2);
    if (isFree) EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  }
}

TEST_F(S006, AReelIsHeldBackWhileSomethingMayStillComeOnIt) {
  struct Case {
    int symbol;
    Ints lies, held;  // reels
  };
  // For 21, three on whichever reels will do. With one on reel 0, reel 3 waits because it and reel
  // 4 could still complete three; reel 4 doesn't, as two is the best left. One on reel 3 comes too
  // late to hold reel 4. A 23 has to lie on the reels from the first without a gap: the miss on
  // reel 3 lets reel 4 go, and 23s on reels 1 and 2 hold nothing.
  const std::vector<Case> cases{{21, {}, {}},  {21, {0}, {1, 2, 3}},          {21, {0, 1}, {1, 2, 3, 4}},
                                {21, {3}, {}}, {23, {0, 1, 2, 4}, {1, 2, 3}}, {23, {1, 2}, {}}};
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const int reel : one.lies) window[5 + reel] = one.symbol;
    open({spin({window})});
    table->press();
    std::set<int> held;
    ASSERT_TRUE(table->until([&] {
      for (int i = 0; i < 5; ++i) {
        if (reel(i).IsSpecialReady) held.insert(i);
      }
      return slotInfo().IsStartSpin;
    }));
    EXPECT_THAT(held, testing::ElementsAreArray(one.held))
        << one.symbol << ": " << testing::PrintToString(one.lies);
  }
}

// Two free symbols let the third reel's neighbours wait: stopped in that time, it has nothing to say later.
TEST_F(S006, AReelThatWasStoppedWhileItWaitedStaysOutOfTheNextSpin) {
  open({spin({with(21, 2)}), loss});
  table->press();
  // The press below has to fall while reel 2 is held back, which is when both are true.
  ASSERT_TRUE(
      table->until([&] { return reel(2).EqualsState(BaseReel::States::Stop) && reel(2).IsSpecialReady; }));
  table->press("StopButton");
  ASSERT_TRUE(table->until([&] { return slotInfo().IsSpinEnable; }, 1.5f));
  table->press();
  Ints order;
  table->until([&] {
    for (int i = 0; i < 5; ++i) {
      // A reel that isn't turning at the first look is listed at once, so one that sits the spin
      // out would come before its turn.
      if (!reel(i).isSpinning && std::find(order.begin(), order.end(), i) == order.end()) order.push_back(i);
    }
    return order.size() == 5;
  });
  EXPECT_THAT(order, testing::ElementsAre(0, 1, 2, 3, 4));
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S006, TheTotalHoldsWhatCameBeforeFreeGamesWereWonAgain) {
  // Two games and one more won on the second make three free spins, four answers with the paid
  // one. The 10 x 100 of the first has to outlast the new win.
  open({freeGames(2), freeWin, freeSpin({with(21, 3), 1}), freeLoss});
  playFreeGames();
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1000u);
  EXPECT_EQ(taken(), 4);
}

TEST_F(S006, AJackpotOnTheLastFreeGameEndsThemAndCounts) {
  open({freeGames(2), freeWin, freeSpin({with(23, 5), 5000}), loss});
  const std::uint64_t balance = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsWinJackpot; }, 60));
  ASSERT_TRUE(table->celebrated());
  EXPECT_FALSE(slotInfo().IsRemainFreeGames());
  // 10 x 100 from the first game, plus a jackpot whose 5000 is already in coins.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 6000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(taken(), 3);
  EXPECT_EQ(myInfo().Chip(), balance - 5000 + 6000);
}

TEST_F(S006, AWinWithoutALineIsShownAndCounted) {
  open({spin({lossWindow, 10})});
  const std::uint64_t balance = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(root->isWin);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(table->text("Credits/Value"), "996,000");
  // The round costs 5000 and wins 10 x 100, which leaves 996,000 of a million.
  EXPECT_EQ(myInfo().Chip(), balance - 4000);
}

TEST_F(S006, ABetChosenLaterLeavesTheLastWinAsItWas) {
  open({win});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  // The ticker still tells the last win, and its amount has to stay that of the old bet.
  root->ChangeBetting(1);
  for (const std::string words : {"1Line", "YOU WON! 1,000"}) {
    EXPECT_TRUE(table->until([&] { return table->text("Ticker/SingleLineText/Text").starts_with(words); }))
        << words;
  }
}

TEST_F(S006, AfterFreeGamesEveryCardLiesFaceDownInItsPlace) {
  const std::string girls = freeSpin({with(20, 2)});
  open({freeGames(2), girls, freeSpin({with(21, 3), 1}), girls, girls, loss});
  playFreeGames();
  EXPECT_TRUE(root->GirlEffect[0]->active());
  EXPECT_FALSE(root->GirlEffect[2]->active());
  ASSERT_TRUE(table->isPlayersTurn());
  for (int i = 0; i < 5; ++i) {
    EXPECT_FALSE(root->GirlEffect[i]->active());
    // A reel has six places for four rows, so cards outside the window are checked too. Place 3
    // lies at height 0.
    for (int place = 0; place < 6; ++place) {
      const auto& card = static_cast<const CardSymbol&>(*reel(i).GetSymbol(place));
      const auto back = card.get<engine::Image>();
      EXPECT_TRUE(back->enabled() && !card.bShowSymbol) << i << ", " << place;
      EXPECT_FLOAT_EQ(back->color.a, 1);
      EXPECT_FLOAT_EQ(card.object().scale().x, 1);
      EXPECT_FLOAT_EQ(card.object().position().y,
                      static_cast<float>(place - 3) * root->reelMachine->cellPitch());
    }
  }
}

TEST_F(S006, ABoosterDoublesTheTotalOfFreeGames) {
  open({freeGames(1), freeWin, loss});
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  playFreeGames();
  // Waited for one after the other: the plain 10 x 100 has to show before it is doubled.
  for (const char* total : {"1,000", "2,000"}) {
    EXPECT_TRUE(table->until([&] { return root->freeGamePrice->text == total; }, 5)) << total;
  }
  EXPECT_TRUE(root->freeGamePrice->object().activeInScene());
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S006, AutoPlayThatEndsWhileFreeGamesCloseGivesTheButtonBackAfterThem) {
  open({freeGames(1), freeWin, loss});
  table->hold("SpinButton", 0.7f);
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  table->game.run(0.5f);
  // Auto play ends after the last free game but before the round does, so the spin button has to
  // stay locked until the player's turn.
  table->press("AutoButton");
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  EXPECT_FALSE(root->uiButton->InteractableSpinButton());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(taken(), 2);
  table->press();
  EXPECT_EQ(taken(), 3);
}

TEST_F(S006, ItsGlowsReachFurtherOnLongScreens) {
  open({});
  const auto sizeOf = [&](const engine::Ref<engine::Object>& glow) {
    return glow->get<engine::Particles>()->size;
  };
  // A reference to the shared device facts, which is why the usual size is put back below.
  engine::Vec2& screen = engine::Device::facts().screen;
  const engine::Vec2 usual = screen;
  for (const auto& [size, side, dancer] :
       {std::tuple{engine::Vec2{1080, 2220}, 690, 410}, {engine::Vec2{720, 1440}, 710, 420}}) {
    screen = size;
    root->ResolutionSet();
    EXPECT_EQ(sizeOf(table->part("SildeEff_2")), side);
    EXPECT_EQ(sizeOf(table->part("CharacterWildEff")->child(0)), dancer);
    EXPECT_EQ(sizeOf(table->part("Character")->child(4)->child(0)), dancer);
  }
  screen = usual;
}

}  // namespace
}  // namespace tessarine
