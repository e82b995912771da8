#include "machines/S052/S052.h"

#include <cmath>
#include <gmock/gmock.h>

#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S052/S052Popup.h"
#include "machines/S052/S052ReelMachine.h"
#include "machines/S052/S052Symbol.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

using testing::ElementsAre;

// Row by row; the reels that a test needs get something else.
Ints with(const std::map<int, int>& cells, Ints window = {0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6}) {
  for (const auto& [cell, symbol] : cells) window.at(cell) = symbol;
  return window;
}

struct S052Test : testing::Test {
  void open(const std::vector<std::string>& answers, std::vector<std::uint64_t> level = {}) {
    table.reset();
    table = std::make_unique<MachineGame>("S052", answers, std::move(level));
    root = dynamic_cast<S052*>(table->slot.get());
    set = dynamic_cast<S052ReelMachine*>(root->reelMachine.get());
    root->ChangeBetting(0);  // 100 coins
  }
  std::string number(int row, int reel) const {  // that a coin shows
    const auto& cell = dynamic_cast<S052Symbol&>(*set->cellAt(row, reel));
    for (const auto& text : cell.arrBonusText) {
      if (text->object().activeInScene()) return text->text;
    }
    return {};
  }

  std::string heard;
  std::unique_ptr<MachineGame> table;
  engine::Ref<S052> root;
  engine::Ref<S052ReelMachine> set;
};

TEST_F(S052Test, EveryRoundLeadsToTheNextAndAFullBoxToItsFreeGamesOnce) {
  struct Round {
    const char* name;
    Result result;
  };
  const std::vector<Round> rounds{
      {"nothing", {with({})}},
      {"a coin", {with({{3, 200}})}},
      {"a line", {with({{6, 5}, {7, 5}}), 15}},
      {"a line and a coin", {with({{6, 5}, {7, 5}, {3, 200}}), 15}},
      {"a big win and a coin", {.window = with({{6, 5}, {7, 5}, {3, 200}}), .pays = 600, .big = 1}},
      {"a jackpot",
       {.window = with({{0, 23}, {1, 23}, {2, 23}, {3, 23}, {4, 23}}), .pays = 70'000, .big = 1}},
      {"a jackpot and a coin",
       {.window = with({{0, 23}, {1, 23}, {2, 23}, {3, 23}, {4, 23}, {7, 200}}), .pays = 70'000, .big = 1}},
      {"a coin bonus", {with({{0, 100}, {6, 200}, {12, 300}}), 60}},
      {"a big coin bonus", {.window = with({{0, 100}, {6, 5000}, {12, 5000}}), .pays = 1010, .big = 1}},
      {"a bonus of coins without value", {with({{0, 8}, {6, 8}, {12, 8}})}},
  };
  const std::string lost = spin({with({})}), freeWin = freeSpin({with({{6, 5}, {7, 5}}), 15}),
                    freeBonus = freeSpin({with({{0, 100}, {6, 200}, {12, 300}}), 60});
  for (auto [name, result] : rounds) {
    for (const int games : {0, 2}) {
      for (const bool helps : {false, true}) {
        SCOPED_TRACE(fmt::format("{}, {} games{}", name, games, helps ? ", skipped" : ""));
        result.games = games;
        std::vector<std::string> answers{spin(result)};
        if (games) answers.insert(answers.end(), {freeWin, freeBonus});
        answers.push_back(lost);
        open(answers);
        const std::uint64_t before = myInfo().Chip();
        table->press();
        int opened = 0;
        bool wasFree = false;
        for (float time = 0; !table->isReady() || time < 1; time += Game::frameTime) {
          ASSERT_LT(time, 120);
          table->game.frame();
          opened += slotInfo().IsRemainFreeGames() && !wasFree;
          wasFree = slotInfo().IsRemainFreeGames();
          if (helps ? std::fmod(time, 0.4f) < Game::frameTime
                    : bool(GUIManager::Instance().ActionWinPopupClose))
            table->help();
        }
        EXPECT_EQ(opened, games > 0);
        const double pays = result.pays.asDouble(),
                     won = pays * (pays >= 70'000 ? 1 : 100) + (games ? 7500 : 0);
        EXPECT_EQ(myInfo().Chip(), before - 2500 + static_cast<std::uint64_t>(won));
        table->press();
        EXPECT_FALSE(slotInfo().IsStartSpin);
        EXPECT_TRUE(table->isPlayersTurn());
      }
    }
  }
}

// The pig may still be swallowing the coins of the round before.
TEST_F(S052Test, AQuickPlayerGetsHisFreeGames) {
  open({spin({with({{3, 200}})}), spin({.window = with({{3, 200}}), .games = 1}), freeSpin({with({})})});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  table->game.run(0.1f);
  table->press("StopButton");
  EXPECT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
}

TEST_F(S052Test, AWonJackpotStaysLit) {
  open({spin(
      {.window = with({{0, 23}, {1, 23}, {2, 23}, {3, 23}, {4, 23}, {7, 200}}), .pays = 70'000, .big = 1})});
  table->press();
  ASSERT_TRUE(table->celebrated() && table->isPlayersTurn());
  table->game.run(1);
  EXPECT_EQ(set->cellAt(0, 0)->state, Symbol::States::Win);
  EXPECT_EQ(set->cellAt(1, 0)->state, Symbol::States::Off);
}

TEST_F(S052Test, CoinsShowWhatTheyAreWorthHoweverTheReelsStop) {
  const std::string column = spin({with({{3, 105}, {8, 8}, {13, 1000}})});
  open({column, column});
  for (const bool stops : {false, true}) {
    table->press();
    table->game.run(0.5f);
    if (stops) table->press("StopButton");
    ASSERT_TRUE(table->rests());
    EXPECT_THAT((std::vector{number(0, 3), number(1, 3), number(2, 3)}), ElementsAre("10", "", "100"));
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S052Test, TheBonusCountsCoinsUpToTheFirstReelWithout) {
  struct Case {
    Ints window, cells, values;
    bool isWon;
  };
  const std::vector<Case> cases{
      {with({{0, 100}, {6, 200}, {12, 300}, {4, 500}}), {0, 4, 8}, {10, 20, 30, 50}, true},
      {with({{0, 100}, {10, 200}, {6, 300}, {2, 400}, {3, 500}}),
       {0, 2, 4, 6, 9},
       {10, 20, 30, 40, 50},
       true},
      {with({{0, 100}, {12, 300}}), {0}, {10, 30}, false},
      {with({{0, 100}, {6, 8}, {12, 300}}), {0}, {10, 30}, true},
  };
  for (const auto& [window, cells, values, isWon] : cases) {
    open({spin({window})});
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(set->bonusSymbolIndexList, cells);
    EXPECT_EQ(set->bonusSymbolDividedList, values);
    EXPECT_EQ(slotInfo().IsWinBonusGames, isWon);
  }
}

TEST_F(S052Test, AutoPlayWaitsForAFeatureAndGoesOnAfterIt) {
  for (const Result& result :
       {Result{.window = with({{3, 200}}), .games = 1}, Result{with({{0, 100}, {6, 200}, {12, 300}}), 60}}) {
    std::vector<std::string> answers{spin({with({})}), spin(result)};
    if (result.games) answers.push_back(freeSpin({with({})}));
    answers.push_back(spin({with({})}));
    open(answers);
    table->hold("SpinButton", 1.2f);
    EXPECT_FALSE(slotInfo().IsAutoPlay);  // while the bets show it only spins
    ASSERT_TRUE(table->isPlayersTurn());
    table->hold("SpinButton", 1.2f);
    ASSERT_TRUE(slotInfo().IsAutoPlay);
    ASSERT_TRUE(table->rests());
    root->OnClickSpinButton();
    EXPECT_EQ(*Slot::JsonDataLine, 2);
    EXPECT_TRUE(table->until([&] { return *Slot::JsonDataLine == static_cast<int>(answers.size()); }, 60));
  }
}

TEST_F(S052Test, ATeaserSpinLandsFromBothSides) {
  open({spin({.window = with({{3, 200}}), .games = 2}), freeSpin({with({})}),
        freeSpin({.window = with({{6, 5}, {7, 5}}), .pays = 600, .big = 1})});
  table->press();
  ASSERT_TRUE(table->until([&] { return set->BigWinSpinChance && set->reels.front()->isSpinning; }, 60));
  Ints landed;
  for (int frames = 0; landed.size() < 5 && frames < 1200; ++frames) {
    table->game.frame(1 / 60.0f);
    for (const auto& reel : set->reels) {
      if (!reel->isSpinning && std::find(landed.begin(), landed.end(), reel->index) == landed.end())
        landed.push_back(reel->index);
    }
  }
  EXPECT_THAT(landed, ElementsAre(0, 4, 1, 3, 2));
  for (const auto& reel : set->reels) EXPECT_NEAR(reel->object().position().y, 0, 0.001f);
}

TEST_F(S052Test, TheBoxShowsTheLevelThatTheServerKeeps) {
  open({spin({.window = with({{3, 200}}), .multiplier = 3}), spin({.window = with({{3, 200}}), .games = 1}),
        freeSpin({with({})})},
       {2});
  EXPECT_EQ(set->uiPopup->index, 1);
  table->press();
  EXPECT_TRUE(table->until([&] { return set->uiPopup->index == 2; }));
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(set->uiPopup->index, 2);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(set->uiPopup->index, 0);
}

TEST_F(S052Test, BetsGoRoundWithinWhatThePlayersLevelAllows) {
  open({});
  slotInfo().betList.clear();
  slotInfo().betLevelLimit.clear();
  for (int bet = 0; bet < 20; ++bet) {
    slotInfo().betList.push_back(static_cast<std::uint64_t>(100 * (bet + 1)));
    slotInfo().betLevelLimit.push_back(bet + 1);
  }
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.name.find("se_bet") != std::string::npos) heard = entry.name;
  });
  struct Step {
    int level, from;
    const char* button;
    int to;
    const char* sound;
  };
  const std::vector<Step> steps{{20, 0, "Up", 1, "se_bet1"},    {20, 9, "Up", 10, "se_bet9"},
                                {20, 19, "Up", 0, "se_bet0"},   {7, 6, "Up", 0, "se_bet0"},
                                {20, 10, "Down", 9, "se_bet9"}, {20, 0, "Down", 19, "se_bet9"},
                                {7, 0, "Down", 6, "se_bet6"}};
  for (const auto& [level, from, button, to, sound] : steps) {
    SCOPED_TRACE(fmt::format("{} from {} at level {}", button, from, level));
    myInfo().Level = level;
    root->ChangeBetting(from);
    table->press(button);
    EXPECT_EQ(slotInfo().BetIndex, to);
    EXPECT_EQ(set->BetLevel, to / 5);
    EXPECT_THAT(heard, testing::HasSubstr(sound));
  }
}

}  // namespace
}  // namespace tessarine
