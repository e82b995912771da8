/*
 * Plays scripted rounds of S024 and checks what coins, lines and purses pay. A line's pay is
 * multiplied by 100 coins and, in free games, by the multiplier of the chosen purse, while coins
 * pay as they stand and a jackpot is announced by a popup. Three purses stop the round until
 * choose() presses one; the answer to that choice stands in the list before those of the free
 * games it brings.
 */
#include "machines/S024/S024.h"

#include <gmock/gmock.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S024/S024ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const Ints threePurses{21, 1, 2, 3, 4, 5, 6, 21, 0, 1, 2, 3, 4, 5, 21};

// Coins pay beside the lines, or a jackpot: their answers end with that.
Result coins(int pay, const Result& result) {
  Result both = result;
  both.jackpots = {9000, 8000, 7000, 6000, 5000, pay};
  return both;
}

std::string choice(int games, int multiplier) {
  // The number of free games travels in pays, beside their multiplier.
  return picked({.spins = {{.pays = games, .multiplier = multiplier}}});
}

struct S024Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table.reset();
    table = std::make_unique<MachineGame>("S024", answers);
    root = dynamic_cast<S024*>(table->slot.get());
    set = dynamic_cast<S024ReelMachine*>(root->reelMachine.get());
    // The meters start above zero, so that a zero shows which one has started again.
    slotInfo().jackpotList.assign(5, 500);
    root->ChangeBetting(0);  // 100 coins a line
  }
  ~S024Test() override { table->game.expectNoErrors(); }
  bool choose(int purse) {
    const std::string name = "Pick" + std::to_string(purse);
    if (!table->until([&] { return table->part(name)->activeInScene(); })) return false;
    table->press(name);
    table->press(name);  // once is enough
    return true;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S024> root;
  engine::Ref<S024ReelMachine> set;
};

TEST_F(S024Test, CoinsPayByTheirNumberUpToFiveJackpots) {
  struct Round {
    const char* name;
    Result result;
    std::uint64_t coins;  // in the balance, beside a jackpot
    std::string lit;
    WinType popup = WinType::None;
    int restarted = -1;  // meter
  };
  // Symbols 41, 42 and 43 count as one, two and three coins: 42 with 41 makes three, and three of
  // 43 make nine. Three or four coins join the line's pay, as in 10,000 + 20 * 100 = 12,000. Five
  // and nine win a jackpot, on meters 4 and 0, whose amount is checked in the popup instead; then
  // the coins alone are lit, even where a line pays too.
  const std::vector<Round> rounds{
      {"two coins", {{42, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}}, 0, "..... ..... ....."},
      {"three coins", coins(5'000, {{42, 1, 2, 41, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}}), 5'000,
       "#..#. ..... ....."},
      {"four coins beside a line", coins(10'000, {{43, 1, 2, 3, 41, 6, 6, 6, 0, 1, 2, 3, 4, 5, 7}, 20}),
       12'000, "#...# ###.. ....."},
      {"five coins", coins(30'500, {{43, 1, 2, 3, 42, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}}), 0, "#...# ..... .....",
       WinType::Symbol5Jackpot, 4},
      {"nine coins beside a line", coins(5'000'500, {{6, 6, 6, 43, 43, 5, 1, 7, 0, 1, 43, 3, 4, 5, 7}, 20}),
       2'000, "...## ..... #....", WinType::Symbol9Jackpot, 0},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(spin(round.result));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    table->press();
    ASSERT_TRUE(table->rests());
    table->game.run(0.1f);
    EXPECT_EQ(MachineGame::lit(*set), round.lit);
    EXPECT_EQ(slotInfo().WinTotalPayout, round.coins);
    if (round.popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, round.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, static_cast<std::uint64_t>(round.result.jackpots.back()));
    }
    ASSERT_TRUE(table->isPlayersTurn());
    for (int meter = 0; meter < 5; ++meter) {
      // With restarted at -1 the right side is false for each meter, so none may be zero.
      EXPECT_EQ(slotInfo().jackpotList[meter] == 0, meter == round.restarted) << meter;
    }
  }
}

TEST_F(S024Test, WhatHasWonIsQuietWhenItComesAgain) {
  // Symbol 6 comes back to the first cell but without a line, so the animator read below is the
  // one that has won before.
  const Ints again{6, 1, 2, 3, 4, 5, 0, 7, 0, 1, 2, 3, 4, 5, 6};
  open({spin({{6, 6, 6, 3, 4, 5, 1, 7, 0, 1, 2, 3, 4, 5, 7}, 20}), spin({lossWindow}), spin({again})});
  const auto state = [&] { return set->cellAt(0, 0)->arrGoSymbols[6]->get<engine::Animator>()->state(); };
  table->press();
  ASSERT_TRUE(table->rests());
  table->game.run(0.1f);
  EXPECT_EQ(state(), "win");
  for (int round = 0; round < 2; ++round) {
    ASSERT_TRUE(table->isPlayersTurn());
    table->press();
    ASSERT_TRUE(table->rests());
  }
  EXPECT_EQ(state(), "rest");
}

TEST_F(S024Test, TheChosenPurseMultipliesLinesAndNotCoins) {
  const Result line{{6, 6, 6, 3, 4, 5, 1, 7, 0, 1, 2, 3, 4, 5, 7}, 20};
  const Result three = coins(5'000, {{42, 1, 2, 41, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}});
  const Result jackpot = coins(30'500, {{43, 1, 2, 3, 42, 6, 6, 6, 0, 1, 2, 3, 4, 5, 7}, 20});
  open({spin({threePurses}), choice(3, 5), freeSpin(line), freeSpin(three), freeSpin(jackpot)});
  table->press();
  ASSERT_TRUE(choose(2));
  // At multiplier 5 the line pays 20 * 100 * 5 = 10,000. The coins then add 5,000 unmultiplied,
  // and the last game adds 10,000 for its line and 30,500 for the jackpot.
  const std::vector<std::uint64_t> totals{10'000, 15'000, 55'500};
  for (const std::uint64_t total : totals) {
    // The next spin has to be under way first, or rests() could be met by the game before.
    ASSERT_TRUE(table->until([] { return !slotInfo().IsStartSpin; }));
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, total);
  }
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 30'500u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 55'500u);
}

TEST_F(S024Test, CoinsBesidePursesAreCountedBeforeTheChoiceAndNoSpinStartsUntilThen) {
  Result both = coins(5'000, {threePurses});
  both.window[1] = 43;
  open({spin(both), choice(1, 2), freeSpin({lossWindow}), spin({lossWindow})});
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(slotInfo().WinTotalPayout, 5'000u);
  const auto isAsked = [&] { return table->part("Pick0")->activeInScene(); };
  // A press each quarter second tries to start a spin before the purses can be chosen; the flag
  // has to stay up every time.
  for (float time = 0; !isAsked(); time += 0.25f) {
    ASSERT_LT(time, 30);
    table->press();
    ASSERT_TRUE(slotInfo().IsStartSpin);
    table->game.run(0.25f);
  }
  ASSERT_TRUE(choose(0));
  ASSERT_TRUE(table->isPlayersTurn());
  // The spin, the choice and the free game have used three answers; a spin started by one of the
  // presses would have taken the fourth.
  EXPECT_EQ(*Slot::JsonDataLine, 3);
}

TEST_F(S024Test, AChoiceWithinFreeGamesKeepsTheirTotal) {
  const Result line{{6, 6, 6, 3, 4, 5, 1, 7, 0, 1, 2, 3, 4, 5, 7}, 20};
  open({spin({threePurses}), choice(2, 2), freeSpin(line), freeSpin({threePurses}), choice(1, 3),
        freeSpin(line)});
  table->press();
  ASSERT_TRUE(choose(0));
  // The last free game has to begin first: a purse of the first choice might still be active, and
  // choose() would press that one.
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 0; }));
  ASSERT_TRUE(choose(1));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 4'000u + 6'000u);
}

TEST_F(S024Test, APurseThatBringsNothingEndsTheFreeGames) {
  // A choice of zero games and an answer without any fields have to end alike.
  for (const bool isAnswered : {true, false}) {
    SCOPED_TRACE(isAnswered);
    open({spin({threePurses}), isAnswered ? choice(0, 0) : "{}", spin({lossWindow})});
    table->press();
    ASSERT_TRUE(choose(3));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
    table->game.clearLog();
  }
}

}  // namespace
}  // namespace tessarine
