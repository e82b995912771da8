#include <gtest/gtest.h>

#include "machines/MachineGame.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016ReelMachine.h"

namespace tessarine {
namespace {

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
  const std::vector<Pick> picks{{20, true}, {20, false}, {1, true}, {1, false}};
  std::vector<std::string> answers;
  for (const Pick& pick : picks) {
    answers.push_back(fmt::format(
        R"({{"EC":0,"DV":0,"SB":[0,1,2,4,5,6,7,4,6,7,1,2,5,5,0],"WL":[],"SK":3,"MT":{},"LC":[],"JC":[0],"VXP":[0,100],"BWKD":-1}})",
        pick.times));
  }
  open(answers);
  const auto& faces = set->uiAnimator->arr_BigMultiText;
  for (const Pick& pick : picks) {
    SCOPED_TRACE(fmt::format("x{} {}", pick.times, pick.left ? "left" : "right"));
    const auto touch = table->part(pick.left ? "PlateA/Touch" : "PlateB/Touch");
    table->press("SpinButton");
    ASSERT_TRUE(table->until([&] { return touch->activeInScene(); }));
    table->game.run(20);  // the reels wait for the player
    EXPECT_FALSE(set->isReadyToStopReels);
    table->press(*touch);
    for (const bool picked : {true, false}) {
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
  open(
      {R"({"EC":0,"DV":2,"SB":[21,1,2,4,5,0,6,21,6,7,1,2,4,5,21],"WL":[],"LC":[],"JC":[0],"VXP":[0,100],"BWKD":-1})",
       R"({"EC":0,"FK":3,"FS":[{"DV":0,"SB":[0,1,2,4,5,6,7,4,6,7,1,2,5,5,0],"WL":[],"MT":5,"FC":0}],"BWKD":-1})",
       R"({"EC":0,"FK":4,"FS":[{"DV":0,"SB":[0,1,2,4,5,6,7,4,6,7,1,2,5,5,0],"WL":[],"MT":0,"FC":0}],"BWKD":-1})"});
  const auto here = [&](int expected) {
    const auto& places = set->freeInfo->arr_Character;
    return std::count_if(places.begin(), places.end(), [](auto& place) { return place->Index >= 0; }) ==
           expected;
  };
  table->press("SpinButton");
  ASSERT_TRUE(table->until([&] { return here(0); }, 60));
  EXPECT_TRUE(table->until([&] { return here(4); }, 3));
}

TEST_F(S016CastTest, TheFatherNeverDoesTheSameTwice) {
  open({});
  S016Animator& father = *set->uiAnimator;
  for (int i = 0; i < 40; ++i) {
    const std::string last = father.ani->state();
    father.Idle();
    EXPECT_NE(father.ani->state(), last);
  }
}

}  // namespace
}  // namespace tessarine
