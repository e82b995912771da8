/*
 * Plays the special games of machine S016, alone, in auto play and within free games, and checks
 * what they pay and what they leave on the reels. Helpers turn a game, a window and a multiplier
 * into an answer, so that a test is mainly a list of answers to be used up in order. Answers name
 * cells row by row, while the wilds lying over the reels are numbered reel by reel, three to a
 * reel. With 100 coins a line, a winning window is worth 500 before a multiplier.
 */
#include <algorithm>
#include <gtest/gtest.h>
#include <set>

#include "engine/Animation.h"

#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016FreeWild.h"
#include "machines/S016/S016ReelMachine.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The middle row is line 1; three of symbol 3 pay 5.
const Ints loss{0, 1, 2, 4, 5, 6, 7, 4, 6, 7, 1, 2, 5, 5, 0},
    win{0, 1, 2, 4, 5, 3, 3, 3, 6, 7, 1, 2, 4, 5, 0},
    thrownLoss{0, 1, 2, 4, 5, 6, 7, 4, 6, 20, 1, 2, 5, 5, 0},
    thrownWin{0, 1, 2, 4, 5, 3, 3, 20, 6, 7, 1, 2, 4, 20, 0},
    longLoss{0, 1, 2, 4, 20, 6, 7, 4, 6, 20, 1, 2, 5, 5, 20},
    longWin{0, 1, 20, 4, 5, 3, 3, 20, 6, 7, 1, 2, 20, 5, 0};

// The position is the number sent as the answer's feature, from 0 for None to 4 for DadAttack, so
// the order must not change.
enum Game { None, BabyWilds, LongWild, Multiplier, DadAttack };

Result result(Game game, const Ints& window, int times) {
  // Windows are compared by their contents: only the three winning ones pay, and a new winning
  // window has to be added here.
  const bool wins = window == win || window == thrownWin || window == longWin;
  return {.window = window,
          .pays = wins ? 5 : 0,
          .lines = wins ? Ints{1} : Ints{},
          .multiplier = times,
          .feature = game};
}

std::string answer(Game game, const Ints& window, int times = 0, int big = 0) {
  Result answer = result(game, window, times);
  answer.big = big;
  return spin(answer);
}

// As answer(), but for a game within the free games; `games` is how many more of them it brings.
std::string freeAnswer(Game game, const Ints& window, int times = 0, int games = 0) {
  Result answer = result(game, window, times);
  answer.games = games;
  return freeSpin(answer);
}

struct S016FeaturesTest : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S016", answers);
    set = &dynamic_cast<S016&>(*table->slot).reels();
    table->slot->ChangeBetting(0);  // 100 coins a line
  }
  // Until the player's turn comes; he picks one of the plates, and closes what pops up.
  void play() {
    table->press();
    // Up to 400 steps of one second. Help is offered after each of them, since a game may stop and
    // wait for the player at any time.
    for (int second = 0; second < 400 && !table->isReady(); ++second) {
      table->game.run(1);
      table->help();
    }
    ASSERT_TRUE(table->isReady());
  }
  ~S016FeaturesTest() override {
    if (table) table->game.expectNoErrors();
  }

  std::unique_ptr<MachineGame> table;
  S016ReelMachine* set = nullptr;
};

TEST_F(S016FeaturesTest, EachGameLeavesWhatItPaysAndTheNextSpinPlays) {
  struct Case {
    std::string answer;
    std::uint64_t total;
  };
  const std::vector<Case> cases{{answer(BabyWilds, thrownWin), 500},
                                {answer(BabyWilds, thrownLoss), 0},
                                {answer(LongWild, longWin), 500},
                                {answer(LongWild, longLoss), 0},
                                {answer(Multiplier, win, 5), 2500},
                                {answer(Multiplier, win, 1), 500},
                                {answer(Multiplier, win, 20, 1), 10000},
                                {answer(Multiplier, loss, 10), 0},
                                {answer(Multiplier, loss, 20), 0},
                                {answer(DadAttack, loss), 0},  // only in free games
                                {answer(None, win), 500}};
  std::vector<std::string> answers;
  for (const Case& one : cases) answers.push_back(one.answer);
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.answer);
    play();
    // A failed ASSERT inside play() leaves only that helper, so the loop has to stop here by
    // itself.
    if (HasFatalFailure()) return;
    EXPECT_EQ(slotInfo().WinTotalPayout, one.total);
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
  }
}

TEST_F(S016FeaturesTest, AutoPlayGoesOnAfterEachGame) {
  const std::vector<std::string> answers{answer(BabyWilds, thrownWin), answer(BabyWilds, thrownLoss),
                                         answer(LongWild, longLoss),   answer(Multiplier, loss, 5),
                                         answer(Multiplier, win, 2),   answer(None, loss)};
  open(answers);
  table->hold("SpinButton", 1.2f);
  // Counts the answers used. The button is held only once, so reaching all six means that none of
  // the games stopped auto play.
  EXPECT_TRUE(table->until([&] { return *Slot::JsonDataLine == static_cast<int>(answers.size()); }, 240));
}

TEST_F(S016FeaturesTest, WildsLieOverTheirCellsAndOthersLandBelow) {
  // The wilds are in cells 0, 6, 9, 12 and 14. Cell 9, for example, is row 1 on reel 4 and so
  // becomes 4 * 3 + 1 = 13 in the list of wilds.
  const Ints five{20, 1, 2, 4, 5, 6, 20, 4, 6, 20, 1, 2, 20, 5, 20};  // more than there are babies
  open({answer(BabyWilds, thrownWin), answer(LongWild, longWin), answer(BabyWilds, five)});
  const auto shown = [](const WildLayer::Wilds& wilds) {
    std::set<int> places;
    for (std::size_t i = 0; i < wilds.size(); ++i) {
      if (wilds[i]->activeInScene()) places.insert(static_cast<int>(i));
    }
    return places;
  };
  table->press();
  ASSERT_TRUE(table->rests());
  // The answer's cells 7 and 13 are row 1 on reel 2 and row 2 on reel 3, hence 7 and 11. Only the
  // first lies on the winning middle row; the other must be off.
  EXPECT_EQ(shown(set->freeWild->freeWildList), (std::set{7, 11}));  // reel by reel
  EXPECT_EQ(set->freeWild->freeWildList[7]->get<Symbol>()->state, Symbol::States::Win);
  EXPECT_EQ(set->freeWild->freeWildList[11]->get<Symbol>()->state, Symbol::States::Off);
  // Below the wild at row 1 on reel 2 an ordinary symbol must have landed, not the 20 the answer
  // names.
  EXPECT_LE(set->cellAt(1, 2)->Index, 6);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  // The next press takes the wilds away at once, before the reels have come to rest again.
  EXPECT_TRUE(shown(set->freeWild->freeWildList).empty());
  ASSERT_TRUE(table->rests());
  // The long wild fills cells 2, 7 and 12, the whole of reel 2, and is shown as a single figure
  // numbered by its reel.
  EXPECT_EQ(shown(set->freeWild->aniBigWild), std::set{2});
  play();
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(shown(set->freeWild->freeWildList), (std::set{0, 4, 8, 13, 14}));
}

TEST_F(S016FeaturesTest, TheBabyWithTheAnswersMultiplierStaysLast) {
  // Some values come back later, so a baby left standing from an earlier spin could not pass
  // unnoticed: exactly one may be in its result state, and with the multiplier just answered.
  const Ints multipliers{7, 2, 10, 5, 7, 10};
  std::vector<std::string> answers;
  for (const int times : multipliers) answers.push_back(answer(Multiplier, win, times));
  open(answers);
  for (const int times : multipliers) {
    table->press();
    ASSERT_TRUE(table->rests());
    Ints carried;
    for (const auto& baby : set->freeInfo->arr_Character) {
      const auto figure = baby->arr_Characters.at(baby->Index);
      if (figure->get<engine::Animator>()->isState(figure->name() + "_ResultIdle"))
        carried.push_back(baby->Multiplier);
    }
    EXPECT_EQ(carried, Ints{times});
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S016FeaturesTest, WhatTheFatherHitsIsPlayedAsWell) {
  // Only symbols up to 3 can be hit: here the 0 in cell 6, the 1 in cell 12 and the 3 in cell 14.
  // He hits two of them, one for each game he adds.
  const Ints three{7, 7, 6, 5, 4, 6, 0, 7, 5, 5, 4, 5, 1, 7, 3};  // three toys that he can hit
  open({spin({{21, 1, 2, 4, 5, 0, 6, 21, 6, 7, 1, 2, 4, 5, 21}, 2}), freeAnswer(DadAttack, three, 0, 2),
        freeAnswer(Multiplier, win, 10), freeAnswer(LongWild, longWin), freeAnswer(BabyWilds, thrownLoss),
        answer(None, loss)});
  std::set<int> hit;
  table->press();
  ASSERT_TRUE(table->until(
      [&] {
        for (int i = 0; i < 15; ++i) {
          const auto& cell = set->freeWild->freeWildList[i];
          if (cell->active()) hit.insert(i);
        }
        // Two free games, less the one just begun, plus the two added. The cells are gathered
        // during the whole wait, not only at its end.
        return slotInfo().FreeGamesCount == 3;
      },
      90));
  EXPECT_EQ(hit.size(), 2u);
  // The list runs reel by reel, so the remainder by 3 is the row and the quotient the reel.
  for (const int cell : hit) EXPECT_LE(set->window(cell % 3, cell / 3), 3);
  play();  // it goes on by itself
  // Five of the six answers are used, so the added games were played as well. They make 5500: 5000
  // from x10 and 500 from the long wild.
  EXPECT_EQ(*Slot::JsonDataLine, 5);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5500u);
  play();
  EXPECT_EQ(slotInfo().WinTotalPayout, 0u);
}

TEST_F(S016FeaturesTest, TheMusicOfFreeGamesPlaysOnAfterAMissAndAJackpot) {
  Ints jackpot = loss;
  // Fills the middle row with 23, the jackpot on all five reels.
  std::fill_n(jackpot.begin() + 5, 5, 23);
  open({spin({{21, 1, 2, 4, 5, 0, 6, 21, 6, 7, 1, 2, 4, 5, 21}, 3}), freeAnswer(DadAttack, loss),
        freeSpin({jackpot, 1000}), freeAnswer(BabyWilds, thrownLoss), answer(None, loss)});
  const SoundManager& sounds = SoundManager::Instance();
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsWinJackpot; }, 90));
  // The celebration must be over before the music is checked, with one free game still to come.
  // After that game the other tune has to be back.
  ASSERT_TRUE(table->celebrated());
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_bonus4.mp3"));
  play();
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_bonus1.mp3"));
}

}  // namespace
}  // namespace tessarine
