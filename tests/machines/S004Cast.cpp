// Who and what stands round the reels of Candy Forest.
#include "engine/Animation.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/S004UIInterface.h"
#include "machines/S004/S004UiWin.h"
#include "machines/S004Game.h"

namespace tessarine {
namespace {

struct S004Cast : S004Game {};

TEST_F(S004Cast, TheLightLeapsToAnotherCharacterEachTime) {
  open({spin({})});
  S004UIInterface& stage = *root->uiInterface;
  // Gives the place of the one character that is lit, -1 if there is none and 99 if there are
  // several; the range check below refuses both.
  const auto lit = [&] {
    int lit = -1;
    for (int i = 0; i < 6; ++i) {
      if (stage.Charecters[i]->playing("Charecter_base")) lit = lit < 0 ? i : 99;
    }
    return lit;
  };
  for (int step = 0, last = -1; step < 50; ++step) {
    stage.CharecterHideAll();
    stage.RandomPattern(1);
    ASSERT_TRUE(lit() >= 0 && lit() < 6) << lit();
    // Compares with the step before and stores the new place in one go. The first step is held
    // against -1, which no character has.
    ASSERT_NE(lit(), std::exchange(last, lit()));
  }
}

TEST_F(S004Cast, TheTickerKeepsItsWordsWhileFreeGamesAreCountedAndWhenACandyWins) {
  open({spin({})});
  S004UIInformation& bar = root->ticker();
  const auto words = [&] { return bar.goSingleLineText->active() ? bar.textSingle->text : std::string(); };
  bar.SelectGameInfomation(8);
  bar.CountFreeGames(10, {}, false, 1, 0, false);
  table->game.run(0.5f);
  EXPECT_EQ(words(), "FREE  BONUS!");
  table->game.run(1);
  EXPECT_EQ(words(), "");
  EXPECT_EQ(bar.textCount->text, "10");
  // The third candy leaves the words of the second standing: the ticker doesn't count up to 3.
  for (const char* said : {"1 Candy collected", "2 Candies collected", "2 Candies collected"}) {
    bar.CountFreeGame(9);
    bar.ShowAddCandy();
    EXPECT_EQ(words(), said);
  }
}

TEST_F(S004Cast, ABoosterDoublesATotalThatThenGoes) {
  open({spin({})});
  S004UiWin& total = root->total();
  for (const bool doubles : {false, true}) {
    SCOPED_TRACE(doubles);
    // Writing 5 and then 4 makes the count fall, which doubles the total; two zeros leave it as it
    // is.
    for (const int left : {5, 4}) myInfo().item_2xbooster_count(doubles ? left : 0);
    total.ShowFreeGamesResult(WinType::BonusWin, 100, 10, {}, 10);
    table->game.run(3);
    EXPECT_EQ(total.textWinChip->text, doubles ? "2,000" : "1,000");
    // Five seconds after it was shown the doubled total has gone by itself, while the plain one
    // still stands.
    table->game.run(2);
    EXPECT_EQ(total.goWin->active(), !doubles);
  }
}

}  // namespace
}  // namespace tessarine
