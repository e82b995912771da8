/*
 * Checks the figures of machine S016: the two orbs the player picks from, the babies in their
 * places and the father. The first two tests reach them through whole spins, the others call the
 * place or the father directly. Those calls are judged without running the clock in between, so
 * they see the state a call leaves at once.
 */
#include <gtest/gtest.h>

#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016ReelMachine.h"

namespace tessarine {
namespace {

const std::vector<int> loss{0, 1, 2, 4, 5, 6, 7, 4, 6, 7, 1, 2, 5, 5, 0};

struct S016CastTest : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S016", answers);
    set = &dynamic_cast<S016&>(*table->slot).reels();
  }
  ~S016CastTest() override { table->game.expectNoErrors(); }

  std::unique_ptr<MachineGame> table;
  S016ReelMachine* set = nullptr;
};

TEST_F(S016CastTest, ThePickedOrbHoldsWhatTheAnswerSays) {
  struct Pick {
    int times;
    bool left;
  };
  // The same two multipliers are tried on both plates, so the answer and not the side must decide
  // what the picked orb shows.
  const std::vector<Pick> picks{{20, true}, {20, false}, {1, true}, {1, false}};
  std::vector<std::string> answers;
  for (const Pick& pick : picks) {
    answers.push_back(spin({.window = loss, .multiplier = pick.times, .feature = 3}));
  }
  open(answers);
  const auto& faces = set->uiAnimator->arr_BigMultiText;
  for (const Pick& pick : picks) {
    SCOPED_TRACE(fmt::format("x{} {}", pick.times, pick.left ? "left" : "right"));
    const auto touch = table->part(pick.left ? "PlateA/Touch" : "PlateB/Touch");
    table->press();
    ASSERT_TRUE(table->until([&] { return touch->activeInScene(); }));
    table->game.run(20);  // the reels wait for the player
    EXPECT_FALSE(set->isReadyToStopReels);
    table->press(*touch);
    for (const bool picked : {true, false}) {
      // Face 0 belongs to the left plate and 1 to the right. For x20 on the left, face 0 shows its
      // child 0 and face 1 its child 1; for x1 on the left it is the other way round. The orb that
      // wasn't picked thus shows the opposite.
      const auto& face = faces[pick.left == picked ? 0 : 1];
      EXPECT_EQ(face->child(0)->active(), picked == (pick.times == 20));
      EXPECT_EQ(face->child(1)->active(), picked != (pick.times == 20));
    }
    if (pick.times == 20) {
      const auto father = set->uiAnimator->ani;
      EXPECT_TRUE(table->until([&] { return father->isState("BonusGame03_Lost"); })) << "nothing was won";
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S016CastTest, BabiesWhoRanOff) {
  open({spin({{21, 1, 2, 4, 5, 0, 6, 21, 6, 7, 1, 2, 4, 5, 21}, 2}),
        freeSpin({.window = loss, .multiplier = 5, .feature = 3}), freeSpin({.window = loss, .feature = 4})});
  const auto here = [&](int expected) {
    // An index below 0 marks an empty place.
    const auto& places = set->freeInfo->arr_Character;
    return std::count_if(places.begin(), places.end(), [](auto& place) { return place->Index >= 0; }) ==
           expected;
  };
  table->press();
  // All places must first be seen empty; only then does finding four babies prove that they came
  // back.
  ASSERT_TRUE(table->until([&] { return here(0); }, 60));
  EXPECT_TRUE(table->until([&] { return here(4); }, 3));
}

TEST_F(S016CastTest, ABabyThatTakesAPlaceOverSitsThere) {
  open({});
  S016CharacterController& place = *set->freeInfo->arr_Character.front();
  // Looks the figure up anew at each call, because SetIndex changes which one sits there.
  const auto height = [&] { return place.arr_Characters[place.Index]->find("Figure")->position().y; };
  place.SetIndex(2);
  EXPECT_LT(height(), 10);
  place.HideCharacter();
  place.SetIndex(3);
  EXPECT_GT(height(), 50) << "into an empty place it leaps";
}

TEST_F(S016CastTest, TheFatherNeverDoesTheSameTwice) {
  open({});
  S016Animator& father = *set->uiAnimator;
  for (int i = 0; i < 40; ++i) {
    // The name is copied before the call, so it can be compared with the state that Idle() sets.
    const std::string last = father.ani->state();
    father.Idle();
    EXPECT_NE(father.ani->state(), last);
  }
}

}  // namespace
}  // namespace tessarine
