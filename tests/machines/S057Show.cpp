/*
 * Drives the display parts of S057 directly, without spinning: the free game counters, the result
 * board, the herd and the clips of single symbols. The fixture opens a table and takes the parts
 * from its scene. Tests call them as the machine would, let game time pass and read the texts and
 * animator states. Callbacks that count their calls show when a display has finished, and that it
 * reports this once.
 */
#include <gtest/gtest.h>

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S057/S057Symbol.h"
#include "machines/S057/S057UiAnimator_FreeGame.h"
#include "machines/S057/S057UiAnimator_Intro.h"
#include "machines/S057/S057UiInformation.h"
#include "slot/Reel.h"

namespace tessarine {
namespace {

using State = Symbol::States;

struct S057Show : testing::Test {
  ~S057Show() override { table.game.expectNoErrors(); }
  void beginFreeGames() {
    mode.StartFreeGame();
    table.game.run(5);
  }
  std::string foot(const std::string& number) const { return table.text("Mode/Foot/Games/" + number); }

  MachineGame table{"S057", {}};
  // The members from here on refer to objects inside the table or to each other, so their order
  // matters.
  engine::Object& stage = *table.part("Mode");
  S057UiAnimator_Intro& mode = *stage.get<S057UiAnimator_Intro>();
  S057UiInformation& words = *stage.get<S057UiInformation>();
  S057UiAnimator_FreeGame& herd = *stage.find("Herd")->get<S057UiAnimator_FreeGame>();
};

TEST_F(S057Show, CountsTheGamesAndWhatTheyWin) {
  int begun = 0;
  words.InitFreeGames();
  // The callback comes when the board is done, between 0.25 and 0.75 s after the call.
  words.SetFreeGameBorad(8, {&stage, [&] { ++begun; }});
  table.game.run(0.25f);
  EXPECT_EQ(begun, 0);
  table.game.run(0.5f);
  EXPECT_EQ(begun, 1);
  beginFreeGames();

  // The argument is the number of games left: 6 of 8 means that the second is being played.
  words.CountFreeGame(6);
  EXPECT_EQ(foot("Now/Text") + " of " + foot("All/Text"), "2 of 8");
  words.SetWinValue(300);
  table.game.run(2);
  // Wins are added up. The text starts from the 300 already shown and climbs to 1,000.
  words.SetWinValue(700);
  EXPECT_EQ(foot("Won"), "300") << "it goes on from there";
  words.ShowFreeGameBorad(5);
  table.game.run(0.5f);
  EXPECT_EQ(table.text("Mode/More/Board/Count"), "5");
  words.HideFreeGameBorad();
  // Closing the board ends the climb at once with the full sum. The five games it announced raise
  // the total from 8 to 13.
  EXPECT_EQ(foot("Won"), "1,000") << "the board closes in the middle of the count";
  table.game.run(5);
  EXPECT_FALSE(stage.find("More")->active());
  EXPECT_EQ(foot("All/Text"), "13");
  EXPECT_EQ(begun, 1);
}

TEST_F(S057Show, TheResultDoublesWithABooster) {
  for (const bool doubles : {false, true}) {
    // Setting 5 and then 4 makes the booster count fall by one, which is what doubles the result.
    // Two zeros leave it alone.
    for (const int left : {5, 4}) myInfo().item_2xbooster_count(doubles ? left : 0);
    int ended = 0;
    words.ShowFreeGameResult(60'000'000, {&stage, [&] { ++ended; }});
    table.game.run(2.2f);
    EXPECT_EQ(words.textFreeResult->text, "60,000,000");
    table.game.run(2.2f);
    // Twice 60,000,000 is 120,000,000, which is shortened to thousands. The callback follows only
    // after this, when the board closes.
    EXPECT_EQ(words.textFreeResult->text, doubles ? "120,000K" : "60,000,000");
    EXPECT_EQ(words.goMultiple->active(), doubles);
    EXPECT_EQ(ended, 0);
    table.game.run(4);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(words.goFreeResult->object().active());
  }
}

TEST_F(S057Show, OneAnimalAfterTheOtherJoinsTheHerd) {
  beginFreeGames();
  herd.InitFreeGameSymbol();
  int changed = 0, ended = 0;
  const engine::Callback<> change{&stage, [&] { ++changed; }}, end{&stage, [&] { ++ended; }};
  const auto next = [&] { return herd.remainGoldBuffalCount->text; };
  const auto count = [&](int buffaloes) {
    for (int i = 0; i < buffaloes; ++i) herd.AddGoldBuffaloCount();
  };
  EXPECT_EQ(next(), "4");
  count(5);
  // Five buffaloes are one more than the four needed, but the text stops at 0. The fifth is not
  // lost: the next mark is 7, so 2 remain once the eagle has joined.
  EXPECT_EQ(next(), "0");
  herd.FreeSymbolEgale(change, end);
  table.game.run(5);
  EXPECT_EQ(next(), "2");
  count(3);
  herd.FreeSymbolCougar(change, end);
  // A second call while the cougar is still joining must do nothing. That is why five calls give
  // only four changes and four ends below.
  herd.FreeSymbolCougar(change, end);
  table.game.run(5);
  // The total is now 8 and the next mark 13.
  EXPECT_EQ(next(), "5");
  herd.FreeSymbolWolf(change, end);
  table.game.run(5);
  herd.FreeSymbolDeer(change, end);
  table.game.run(5);
  EXPECT_EQ(changed, 4);
  EXPECT_EQ(ended, 4);
  EXPECT_EQ(herd.ani_mode->state(), "Joined3");

  herd.InitFreeGameSymbol();
  EXPECT_EQ(herd.AniType(), S057UiAnimator_FreeGame::FreeAniType::None);
  EXPECT_EQ(herd.totalGoldBuffaloCount->text + " " + next(), "0 4");
}

TEST_F(S057Show, PicturesPlayWhatTheirNamesTell) {
  const auto cell = table.part("Reels")->get<ReelMachine>()->reels.front()->GetSymbol(2);
  // Puts the symbol into the cell, goes through the states in order and returns the clip that its
  // picture is playing 0.2 s later.
  const auto play = [&](int symbol, std::vector<State> states) {
    cell->SetSymbol(symbol, 0);
    for (const State state : states) cell->ChangeState(state);
    table.game.run(0.2f);
    const auto shown = cell->arrGoSymbols.at(cell->GetClientSymbolIndex(symbol));
    return shown->get<engine::Animator>()->state();
  };
  struct Case {
    int symbol;
    std::vector<State> states;
    const char* clip;
  };
  // The pairs of states show that the way back to Base depends on the symbol: 0 returns to its
  // idle clip, while 21 goes on with Hold2 after a win or a hold.
  for (const Case& entry : std::vector<Case>{{0, {State::Win}, "S057_SB_Win"},
                                             {0, {State::Win, State::Base}, "S057_SB_Idle"},
                                             {10, {State::Win}, "S057_SB_Win_H5"},
                                             {11, {State::Hold}, "S057_SB_Gold_Hold"},
                                             {11, {State::Etc}, "S057_SB_Gold_Change"},
                                             {20, {State::Win}, "S057_SB_Win_x1_Start"},
                                             {43, {State::Win}, "S057_SB_Win_x3_Start"},
                                             {21, {State::Hold}, "S057_SB_Scatter_Hold1"},
                                             {21, {State::Win}, "S057_SB_Win_Scatter_Start"},
                                             {21, {State::Win, State::Base}, "S057_SB_Scatter_Hold2"},
                                             {21, {State::Hold, State::Base}, "S057_SB_Scatter_Hold2"}}) {
    EXPECT_EQ(play(entry.symbol, entry.states), entry.clip) << entry.symbol;
  }
  play(9, {State::Etc});
  table.game.run(2);
  // The cell itself changes its symbol once the clip has had time to finish.
  EXPECT_EQ(cell->Index, 10) << "an eagle has joined the herd";
}

}  // namespace
}  // namespace tessarine
