/*
 * Plays machine S015 from prepared answers: monsters gather at the table over several spins, and
 * once all six are there a game of picking gifts begins. The gifts bring credits, free games or
 * candles, and the third candle ends the picking. The tests follow this path through the guests,
 * the ticker, the totals and the player's balance. With the lowest bet set by the fixture a line
 * costs 100 coins, so the amounts expected are a hundred times the values in the answers.
 */
#include "machines/S015/S015.h"

#include <gtest/gtest.h>
#include <set>

#include "engine/Animation.h"
#include "engine/Draw.h"
#include "engine/Sound.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S015/S015Animator.h"
#include "machines/S015/S015FreeWild.h"
#include "machines/S015/S015PickGame.h"
#include "machines/S015/S015ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// Read row by row, five reels to a row. No symbol stands on two neighbouring reels, so no line of
// equal symbols can run through it.
const Ints lossWindow{0, 1, 2, 4, 5, 6, 7, 0, 1, 2, 4, 5, 6, 7, 0};

std::string answer(Ints window, const Ints& monsters = {}, int pays = 0, int big = 0) {
  for (std::size_t i = 0; i < monsters.size(); ++i) window[i] = 40 + monsters[i];
  return spin({.window = window, .pays = pays, .big = big, .lines = pays ? Ints{1} : Ints{}});
}
const std::string loss = answer(lossWindow), sixCome = answer(lossWindow, {1, 2, 3, 4, 5, 6});

struct S015Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S015", answers);
    root = dynamic_cast<S015*>(table->slot.get());
    bet(0);  // 100 coins a line
  }
  void bet(int index) {
    root->ChangeBetting(index);
    table->game.run(2);  // until all have come or gone
  }
  // Within the fixture and its tests this name hides the free function that builds an answer,
  // which is why the tests use answer() for that. A failed ASSERT here leaves only this helper;
  // the test itself goes on.
  void spin() {
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
  }
  // Bonus games may remain while the gifts can't be pressed yet, so both are asked.
  bool mayPick() const {
    return slotInfo().IsRemainBonusGames() && table->part("Gift0")->get<engine::Button>()->interactable;
  }
  void pick(int gift) {
    table->press("Gift" + std::to_string(gift));
    table->game.run(0.25f);
  }
  // Who sits at the table, beside the host.
  Ints guests() const {
    Ints guests;
    // Starts at 1 because place 0 is the host's; from there the index is the monster's number.
    for (int i = 1; i <= 6; ++i) {
      if (root->reels().animator->monsterAnimators[i]->state() != "Away") guests.push_back(i);
    }
    return guests;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S015> root;
};

TEST_F(S015Test, MonstersStayUntilAHigherBetIsPlayed) {
  open({answer(lossWindow, {3}), answer(lossWindow, {1}, 5), answer(lossWindow, {5}), answer(lossWindow, {2}),
        loss});
  spin();
  spin();
  // The guests are counted upward, so monster 1 is listed first although 3 came a spin earlier.
  // The second spin also paid, and that must not send anyone away.
  EXPECT_EQ(guests(), (Ints{1, 3}));
  bet(1);
  EXPECT_EQ(guests(), Ints{});
  // No spin is played at the higher bets, so going back to the lowest brings the same guests
  // again.
  bet(2);
  bet(0);
  EXPECT_EQ(guests(), (Ints{1, 3}));
  spin();
  EXPECT_EQ(guests(), (Ints{1, 3, 5}));
  bet(1);
  spin();
  EXPECT_EQ(guests(), Ints{2});
  // This time a spin was played at the higher bet. Its guest 2 stays after the return, and 1, 3
  // and 5 are gone for good.
  bet(0);
  spin();
  EXPECT_EQ(guests(), Ints{2});
  EXPECT_EQ(root->reels().activeMoster, Ints{2});
}

TEST_F(S015Test, GiftsBringFreeGamesThatBeginWithTheirCredits) {
  // Wilds lie in cells 3, 7 and 13. Only the one in cell 7 completes 3, 3, 20 on the middle row,
  // hence one winning and two losing wilds below.
  const Ints sprayed{0, 1, 2, 20, 5, 3, 3, 20, 6, 7, 1, 2, 4, 20, 0};
  open({sixCome, freeSpin({.window = sprayed, .pays = 5, .lines = {1}, .items = {6}}),
        freeSpin({.window = lossWindow, .items = {6, 2}}), loss});
  // Kind 1 is credits, 2 free games and 3 a candle. They are dealt in the order of picking, not by
  // the gift's number: the six gifts that count bring 50, 2 games, candle, candle, 3, candle. That
  // makes 53 credits, or 5300 coins, and 2 free games.
  table->pickBrings({.values = {50, 2, 0, 0, 3, 0, 10, 10, 10, 10, 10, 10, 10, 10, 10},
                     .kinds = {1, 2, 3, 3, 1, 3, 1, 1, 1, 1, 1, 1, 1, 1, 1}});
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(table->until([&] { return mayPick(); }));
  for (const int gift : {7, 7, 0, 14, 3, 1, 2, 9}) pick(gift);  // once each, and none after the third candle
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5300u);

  // Item numbers start at 1 and this list at 0, so item 6 is found at 5.
  const S015FreeWildSymbol& wilds = *root->reels().freeWild->arrFreeWild.at(5);
  ASSERT_TRUE(table->until([&] { return !wilds.activeList.empty(); }));
  EXPECT_FALSE(slotInfo().IsStartSpin) << "the reels turn until all wilds are there";
  EXPECT_EQ(wilds.winWildList.size(), 1u);
  EXPECT_EQ(wilds.loseWildList.size(), 2u);
  ASSERT_TRUE(table->rests());
  // The wilds lie above the reels: the answer names three symbols 20, but the cells below must
  // show none.
  const Ints shown = MachineGame::window(root->reels());
  EXPECT_EQ(std::count(shown.begin(), shown.end(), 20), 0);
  ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesCount == 0 && !wilds.activeList.empty(); }));
  for (const auto& wild : wilds.activeList)
    EXPECT_EQ(wild->get<engine::Image>()->color.r, 1) << "dark since the last game";
  ASSERT_TRUE(table->isPlayersTurn());
  // The 5300 of the gifts plus 5 times 100 from the first free game; the second one wins nothing.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5800u);
  EXPECT_EQ(myInfo().Chip(), balance + 5800);
  EXPECT_FALSE(table->part("Board")->active());
  EXPECT_EQ(guests(), Ints{});
  for (const auto& pattern : root->reels().freeWild->arrFreeWild) EXPECT_TRUE(pattern->activeList.empty());
  spin();
  table->game.expectNoLog("Exception");
}

TEST_F(S015Test, ABigWinComesBeforeTheGifts) {
  // The monsters 1 to 5 take the top row and leave the five 3s in the middle, so this spin pays
  // 600 and also completes the table, where 6 has been sitting since the spin before.
  const std::string big = answer({0, 0, 0, 0, 0, 3, 3, 3, 3, 3, 0, 1, 2, 4, 5}, {1, 2, 3, 4, 5}, 600, 1);
  for (const bool isAutoPlay : {false, true}) {
    SCOPED_TRACE(isAutoPlay);
    open({answer(lossWindow, {6}), big, loss, loss, loss, loss});
    table->pickBrings({.values = {5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 0, 0, 0},
                       .kinds = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 3, 3, 3}});
    spin();
    // Holding the button for 1.5 seconds starts auto play; an eighth of a second is a plain press.
    table->hold("SpinButton", isAutoPlay ? 1.5f : 0.125f);
    ASSERT_TRUE(table->celebrated());
    ASSERT_TRUE(table->until([&] { return mayPick(); }));
    for (int gift = 0; gift < 12; ++gift) pick(gift);  // only candles are left
    EXPECT_EQ(slotInfo().IsAutoPlay, isAutoPlay);
    ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesTotalPayout == 6000; }));
    ASSERT_TRUE(
        table->until([] { return slotInfo().FreeGamesTotalPayout == 6000 && slotInfo().IsStartSpin; }));
    if (isAutoPlay) {
      // Auto play goes on by itself after the gifts, so a further spin must have begun before it
      // is switched off. The extra losses in the list answer such spins.
      ASSERT_TRUE(table->until([] { return !slotInfo().IsStartSpin; })) << "the next spin";
      table->press("AutoButton");
    }
    ASSERT_TRUE(table->isPlayersTurn());
    // Ends this game before the next round opens one, as open() builds the new table before it
    // lets go of the old.
    table.reset();
  }
}

TEST_F(S015Test, GiftsWaitForWhatTheyHoldAndAreEmptyWithoutIt) {
  open({sixCome, loss});
  // The prizes arrive only after 10 seconds: at 9 picking must still be barred. There is one value
  // for two kinds, and five gifts are picked, so all but the first add nothing and the total stays
  // 50 times 100.
  table->pickBrings({.values = {50}, .kinds = {1, 1}}, 10);
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainBonusGames(); }));
  table->game.run(9);
  EXPECT_FALSE(mayPick());
  ASSERT_TRUE(table->until([&] { return mayPick(); }));
  for (const int gift : {0, 1, 2, 3, 4}) pick(gift);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5000u);
  spin();
}

TEST_F(S015Test, EachGiftIsToldAndAddedToThoseBefore) {
  open({sixCome});
  table->pickBrings({.values = {10, 5, 20, 30, 0, 0, 0, 9, 9, 9, 9, 9, 9, 9, 9},
                     .kinds = {1, 2, 1, 1, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3}});
  table->press();
  ASSERT_TRUE(table->until([&] { return mayPick(); }));
  struct Case {
    std::string told;
    // With a wait of 0 the free games have been told but not added, so the ticker still shows 0.
    // The 5 appears together with the credits of the third gift, 1,000 + 2,000.
    float wait;  // for the next one, which may come before this is added
    std::string credits, games;
  };
  int gift = 0;
  for (const Case& one : {Case{"CREDITS 1,000", 3, "1,000", "0"}, Case{"FREE GAMES 5", 0, "1,000", "0"},
                          Case{"CREDITS 2,000", 3, "3,000", "5"}}) {
    pick(gift++);
    EXPECT_EQ(table->text("Ticker/SingleLineText/Text"), one.told);
    EXPECT_EQ(guests().size(), 6u) << "all are glad of it";
    table->game.run(one.wait);
    EXPECT_EQ(table->text("Ticker/MultiLineText/Text(win)"), one.credits);
    EXPECT_EQ(table->text("Ticker/MultiLineText/Text(count)"), one.games);
  }
}

TEST_F(S015Test, AfterTheThirdCandleOnlyPrizesAreTurnedOverAndABoosterDoublesWhatWasWon) {
  open({sixCome, loss});
  table->pickBrings({.values = {7, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0},
                     .kinds = {1, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3}});
  // The count drops from 5 to 4, as when one booster is used. The ending then counts 7 times 100
  // first and doubles it to 1,400.
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  table->press();
  ASSERT_TRUE(table->until([&] { return mayPick(); }));
  for (const int gift : {0, 1, 2, 3}) pick(gift);
  ASSERT_TRUE(table->until([&] { return !table->text("Gift14/Left/Amount").empty(); }));
  // The brings still left are all candles, yet the gifts 4 to 14 must show an amount. Gift 14 is
  // waited for first.
  for (int gift = 4; gift < 15; ++gift) EXPECT_NE(table->text(fmt::format("Gift{}/Left/Amount", gift)), "");
  ASSERT_TRUE(table->until([&] { return table->text("Ending/Amount") == "700"; }));
  EXPECT_TRUE(table->until([&] { return table->text("Ending/Amount") == "1,400"; }, 3));
  ASSERT_TRUE(table->isPlayersTurn());
}

TEST_F(S015Test, AJackpotIsAwaitedWhileEveryReelHasBroughtOne) {
  struct Case {
    Ints jackpots;
    Ints lit;
    std::string heard;
  };
  const std::vector<Case> cases{
      {{}, {}, "reelstop1 reelstop2 reelstop3 reelstop4 reelstop5 "},
      {{0, 1}, {1, 2}, "specialstop specialstop reelstop3 reelstop4 reelstop5 "},
      {{1, 2}, {}, "reelstop1 reelstop2 reelstop3 reelstop4 reelstop5 "},
      {{0, 1, 2, 3}, {1, 2, 3, 4}, "specialstop specialstop specialstop specialstop reelstop5 "}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const int reel : one.jackpots) window[reel] = 23;
    answers.push_back(answer(window));
  }
  open(answers);
  std::string heard;
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.operation == "play" && entry.name.find("stop") != std::string::npos)
      heard += entry.name.substr(3) + " ";
  });
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.jackpots, " ")));
    std::set<int> lit;
    heard.clear();
    table->press();
    // Goes on in single frames, for at most 30 seconds, so that a light which is on only for a
    // moment is noticed too.
    for (int frames = 0; frames < 1800 && !slotInfo().IsStartSpin; ++frames) {
      table->game.frame(1 / 60.0f);
      for (int reel = 0; reel < 5; ++reel) {
        if (table->part("Light" + std::to_string(reel))->active()) lit.insert(reel);
      }
    }
    EXPECT_EQ(Ints(lit.begin(), lit.end()), one.lit);
    EXPECT_EQ(heard, one.heard);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
