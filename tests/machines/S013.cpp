/*
 * Plays the free games of machine S013 from prepared answers, and checks the marks left on the
 * reels, the winnings and the moon's phases. Three symbols 21 in a window bring the free games,
 * whose answers follow in the same list. One test leaves the spins out and calls the animator's
 * blows directly, with the random generator seeded so that chance is ruled out.
 */
#include <gmock/gmock.h>

#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S013/S013Animator.h"
#include "machines/S013/S013FreeWild.h"
#include "machines/S013/S013ReelMachine.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// A line of the three symbols 3, one of them wild, and another wild that wins nothing. `added` games come
// with as many symbols.
std::string attack(bool isAngry, int added = 0) {
  return freeSpin({.window = {20, 1, 2, 4, 5, 3, 3, 20, 6, 7, 1, 2, 4, added ? 22 : 5, 0},
                   .pays = 5,
                   .lines = {1},
                   .games = added,
                   .multiplier = isAngry});
}

const Ints moons{21, 1, 2, 4, 5, 0, 21, 6, 7, 1, 2, 4, 21, 5, 0};

struct S013Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // The old game is destroyed first; assigning the new one directly would build it while the old
    // one still existed.
    table.reset();
    table = std::make_unique<MachineGame>("S013", answers);
    reels = table->root->getInChildren<S013ReelMachine>();
    table->slot->ChangeBetting(0);  // 100 coins a line
  }
  ~S013Test() override {
    if (table) table->game.expectNoErrors();
  }
  std::vector<float> heights() const {  // of what sinks
    return {reels->object().parent()->position().y, reels->uiAnimator->object().position().y};
  }
  Ints marks() const {  // that are to be seen
    Ints cells;
    const auto& all = reels->freeWild->freeWildList;
    for (std::size_t i = 0; i < all.size(); ++i) {
      if (all[i]->active()) cells.push_back(static_cast<int>(i));
    }
    return cells;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S013ReelMachine> reels;
};

TEST_F(S013Test, TheWolfLeavesHisMarksAndAllComesBackToItsPlace) {
  struct Run {
    const char* name;
    int games;
    std::vector<std::string> spins;
  };
  const std::vector<Run> runs{
      {"three", 3, {attack(false), attack(true), attack(false)}},
      {"five, and one added",
       5,
       {attack(true), attack(true, 1), attack(false), attack(false), attack(true), attack(false)}},
      {"eight", 8, std::vector<std::string>(8, attack(false))},
  };
  for (const Run& run : runs) {
    SCOPED_TRACE(run.name);
    std::vector<std::string> answers = run.spins;
    // The spin that brings the free games has to be answered before they are, so it goes to the
    // front.
    answers.insert(answers.begin(), spin({moons, run.games}));
    open(answers);
    const auto places = heights();
    // Taken before the press with the bet already subtracted, so that at the end the balance
    // differs by the winnings alone.
    const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
    table->press();
    for (std::size_t game = 0; game < run.spins.size(); ++game) {
      ASSERT_TRUE(table->until([&] {
        return reels->isReadyToStopReels && slotInfo().IsRemainFreeGames() && !slotInfo().IsStartSpin;
      }));
      ASSERT_TRUE(table->rests());
      // Vectors compare element by element: the first height that differs decides.
      EXPECT_LT(heights(), places);
      EXPECT_THAT(marks(), testing::ElementsAre(0, 7));
      EXPECT_THAT(reels->freeWild->winWildList, testing::ElementsAre(reels->freeWild->freeWildList[7]));
    }
    ASSERT_TRUE(table->isPlayersTurn());
    // A game pays 5 times 100 coins, so the run of five with one added, six games in all, wins
    // 3000.
    const auto won = 500 * run.spins.size();
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, won);
    EXPECT_EQ(myInfo().Chip(), balance + won);
    table->game.run(2);
    EXPECT_EQ(heights(), places);
    EXPECT_THAT(marks(), testing::IsEmpty());
  }
}

TEST_F(S013Test, TheLastBlowOfAnAttackShowsAllMarksThoughNoneHasCome) {
  // Finds a seed whose first seven draws below 3 are all 0. With even draws that is about 1 chance
  // in 2187, so the search may try thousands of seeds.
  const auto noneComes = [](std::uint64_t seed) {
    engine::Random::seed(seed);
    for (int blow = 1; blow < 8; ++blow) {
      if (engine::Random::below(3) > 0) return false;
    }
    return true;
  };
  std::uint64_t seed = 1;
  while (!noneComes(seed)) ++seed;
  for (const Ints& cells : {Ints{7}, Ints{0, 7, 9}}) {
    open({});
    for (const int cell : cells) reels->freeWild->FreeSetting(cell, true);
    reels->uiAnimator->AngryAttackPlay();
    // Seeded only after the marks are set and the attack has begun, so that a draw made by those
    // calls could not shift the sequence.
    engine::Random::seed(seed);
    for (int blow = 1; blow < 8; ++blow) reels->uiAnimator->AngryModeWildSet();
    EXPECT_THAT(marks(), testing::IsEmpty());
    reels->uiAnimator->AngryModeWildSet();
    EXPECT_EQ(marks(), cells);
  }
}

TEST_F(S013Test, TheMoonFillsAndEmpties) {
  // The first window holds two symbols 21, the second none and the third three. The loss between
  // them must leave the phase where it was.
  open({spin({{21, 1, 2, 3, 4, 5, 21, 7, 0, 1, 2, 3, 4, 5, 6}}), spin({lossWindow}), spin({moons, 3})});
  const auto phase = [&] { return reels->uiAnimator->moon->current(); };
  table->press();
  EXPECT_TRUE(table->until([&] { return phase() == "Moon02"; }));
  EXPECT_TRUE(table->until([&] { return phase() == "Moon06"; }));
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(phase(), "Moon06");
  table->press();
  table->press("StopButton");
  EXPECT_TRUE(table->until([&] { return phase() == "Moon05"; }));
}

}  // namespace
}  // namespace tessarine
