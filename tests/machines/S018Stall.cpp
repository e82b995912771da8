/*
 * Drives the board and the wheel of S018 without playing a spin. answer() puts prizes into the
 * shared pickInfo and raises the flag that says they have come; a test then starts the stage and
 * follows it by the names of its animator's states. The board takes its prizes one by one and adds
 * them up, times the bet, while the wheel turns for a single prize or jackpot.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"

#include "foundation/DataManager.h"
#include "machines/MachineGame.h"
#include "machines/S018/S018Animator.h"
#include "machines/S018/S018FreeGame.h"
#include "machines/S018/S018ReelMachine.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Coins = std::vector<std::uint64_t>;

struct S018Stall : testing::Test {
  ~S018Stall() override { table.game.expectNoErrors(); }
  void answer(Coins prizes, int jackpot = 0) {
    *DataManager::Instance().pickInfo = {std::move(prizes), {}, jackpot};
    set.BonusGameResponseSuccess = true;
  }
  // The stall goes on to what begins so, within a minute.
  bool comes(const std::string& state) {
    // Only the beginning is compared, so BonusGameResult is met by BonusGameResult_Multi as well;
    // where that matters, a test reads the whole name.
    return table.until([&] { return stage.ani->state().starts_with(state); }, 60);
  }

  // What lies on the board, from the middle above on, is 50 5 15 8 20 10 12 6; the last eight are the
  // wheel's.
  MachineGame table{"S018", {}, {5, 6, 8, 10, 12, 15, 20, 50, 30, 40, 60, 70, 80, 90, 200, 250}};
  // These references and the bet are taken from the table, so it has to be declared before them.
  S018Animator& stage = *table.part("Fair")->get<S018Animator>();
  S018FreeGame& board = *stage.freeGame;
  S018ReelMachine& set = *stage.reelMachine;
  const std::uint64_t bet = slotInfo().Bet;
};

TEST_F(S018Stall, TheLightStopsAtEachPrizeAndTheySumUp) {
  const Coins prizes{50, 5, 15, 8, 20, 10, 12, 6};
  answer(prizes);
  stage.BounsStart();
  std::uint64_t sum = 0;
  for (const std::uint64_t prize : prizes) {
    // Waiting for the idle state first keeps the next wait from being met by the prize before,
    // whose state may still be showing.
    ASSERT_TRUE(comes("BonusGameIdle"));
    ASSERT_TRUE(comes("BonusGameGetCredit"));
    EXPECT_EQ(board.litPiece->divided, prize);
    EXPECT_EQ(board.total_divided, sum += prize * bet);
  }
  ASSERT_TRUE(comes("BonusGameResult_Multi"));
  const std::string list = table.text("Stall/Result/List");
  EXPECT_EQ(std::count(list.begin(), list.end(), '+'), 7);
  EXPECT_NE(list.find("\n+ "), std::string::npos);
}

TEST_F(S018Stall, WhatWasWonBeforeComesFirstAndAPrizeOnNoPieceCounts) {
  answer({15});
  stage.BounsStart();
  ASSERT_TRUE(comes("BonusGameResult"));
  EXPECT_EQ(stage.ani->state(), "BonusGameResult");
  // No piece is marked 7. The list still grows to 15 and 7 times the bet, while the light has
  // nowhere new to go.
  answer({7});
  stage.Retrigger();
  ASSERT_TRUE(comes("BonusGameGetCredit"));
  EXPECT_EQ(board.litPiece->divided, 15u) << "it stays where it stopped last";
  ASSERT_TRUE(comes("BonusGameResult_Multi"));
  EXPECT_THAT(board.divided_List, testing::ElementsAre(15 * bet, 7 * bet));
}

TEST_F(S018Stall, WithoutAPrizeTheFreeGamesBeginAtOnce) {
  answer({});
  stage.BounsStart();
  ASSERT_TRUE(comes("BonusGameResult"));
  EXPECT_EQ(board.total_divided, 0u);
  EXPECT_TRUE(table.until([&] { return set.EqualsState(S018ReelMachine::States::FreePlay); }, 5));
}

TEST_F(S018Stall, TheWheelStopsAtItsPrizeHoweverSlowFramesAre) {
  const auto strip = table.part("Strip");
  std::vector<std::pair<Coins, int>> prizes{{{0}, 0}, {{}, 0}, {{10'000}, 100}, {{5000}, 101}, {{900}, 102}};
  for (const std::uint64_t prize : {30, 40, 60, 70, 80, 90, 200, 250}) prizes.push_back({{prize}, 0});
  for (const float frame : {1 / 60.0f, 1 / 4.0f}) {
    for (const auto& [coins, jackpot] : prizes) {
      // No prize and a prize of zero share the piece named 0; a jackpot's piece goes by its code
      // and not by its coins.
      const std::string name = std::to_string(jackpot ? jackpot : coins.empty() ? 0 : coins.front());
      SCOPED_TRACE(name);
      answer(coins, jackpot);
      board.JackpotBonusInit();
      stage.JackpotGameStart();
      ASSERT_TRUE(comes("JackpotGameIdle_Button"));
      table.press("Press");
      // Frames are given by hand so that each lasts as long as this pass asks, a sixtieth or a
      // quarter of a second.
      for (float time = 0; time < 30 && !stage.ani->state().starts_with("JackpotGameWin"); time += frame)
        table.game.frame(frame);
      EXPECT_EQ(stage.ani->state(),
                coins.empty() || coins.front() == 0 ? "JackpotGameWin2" : "JackpotGameWin");
      // The piece's place and the strip's shift cancel out when the piece stands at the mark.
      EXPECT_NEAR(strip->find(name)->position().y + strip->position().y, 0, 0.1f);
      stage.AllBonusGameEnd();
    }
  }
}

TEST_F(S018Stall, TheWheelWaitsForItsAnswerAndTurnsOnce) {
  answer({200});
  // answer() has raised the flag, so it is lowered again to keep the wheel waiting.
  set.BonusGameResponseSuccess = false;
  board.JackpotBonusInit();
  stage.JackpotGameStart();
  table.game.run(5);
  table.press("Press");
  table.game.run(2);
  EXPECT_EQ(stage.ani->state(), "JackpotGameOpen");
  set.BonusGameResponseSuccess = true;
  ASSERT_TRUE(comes("JackpotGameIdle_Button"));
  for (int i = 0; i < 3; ++i) table.press("Press");
  ASSERT_TRUE(comes("JackpotGameIdle_Spin"));
  table.press("Press");
  int prizes = 0;
  // The exact name is counted from here on for forty seconds, so a second turn set off by the
  // extra presses would show as 2.
  stage.ani->onEnter = {&stage, [&](const std::string& state) { prizes += state == "JackpotGameWin"; }};
  table.game.run(40);
  EXPECT_EQ(prizes, 1);
}

}  // namespace
}  // namespace tessarine
