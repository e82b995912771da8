/*
 * Drives the wheel of S044 by direct calls, without a spin, and checks where its art stands and
 * which state its animator is in. A turn goes through BonusGameStart, BonusGameResult and
 * BonusGameEnd, with time run in between so that the animations can play out.
 */
#include "machines/S044/S044UiAnimator.h"

#include <gtest/gtest.h>

#include "machines/MachineGame.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

struct S044Wheel : testing::Test {
  ~S044Wheel() override { table.game.expectNoErrors(); }
  void turnTo(int slice) {
    wheel.BonusGameStart(slice);
    table.game.run(14);
  }
  void settle() {
    wheel.BonusGameResult();
    table.game.run(2);
  }
  // How far this art is from the arrow's line, above the hub.
  float aside(const S044UiAnimator::Animators& art) const {
    const engine::Vec3 hub = table.part("HeartWheel/Wheel/Hub")->worldPosition();
    // Offsets are added with their signs, so pieces spread evenly about the line cancel out: -0.3
    // and 0.3 give 0. Art that is hidden or below the hub counts as very far away.
    float sum = 0;
    for (const auto& piece : art) {
      const engine::Vec3 place = piece->object().worldPosition();
      if (!piece->object().activeInScene() || place.y < hub.y) return 1e9f;
      sum += place.x - hub.x;
    }
    return std::abs(sum);
  }

  // Must stay ahead of wheel, which is looked up in it while the fixture is being built.
  MachineGame table{"S044", {}};
  S044UiAnimator& wheel = *table.part("HeartWheel")->get<S044UiAnimator>();
};

TEST_F(S044Wheel, StopsWithWhatWasWonUnderItsArrow) {
  for (const bool isFree : {false, true}) {
    const auto& games = isFree ? wheel.arrFree_freeGames_ani : wheel.arrFreeGames_ani;
    const std::vector<S044UiAnimator::Animators> slices{{isFree ? wheel.free_symbol1_ani : wheel.symbol1_ani},
                                                        isFree ? wheel.free_symbol2_ani : wheel.symbol2_ani,
                                                        isFree ? wheel.free_symbol3_ani : wheel.symbol3_ani,
                                                        {games[0]},
                                                        {games[1]},
                                                        {games[2]}};
    slotInfo().IsRemainFreeGames(isFree);
    for (int slice = 1; slice <= 6; ++slice) {
      if (!isFree) wheel.BonusGameEnd();  // the face for free games may show
      table.game.run(2);
      turnTo(slice);
      EXPECT_LT(aside(slices[slice - 1]), 0.01f) << slice << (isFree ? " free" : "");
      EXPECT_EQ(games[2]->getBool("IsWin"), slice == 6);
      settle();
    }
    EXPECT_FALSE(games[2]->getBool("IsWin"));
  }
}

TEST_F(S044Wheel, WhatIsSettledAtRestDoesNotEndTheNextTurn) {
  // Settling and ending a wheel that hasn't turned must leave nothing behind that would cut short
  // the turn to slice 2.
  settle();
  wheel.BonusGameEnd();
  table.game.run(1);
  turnTo(2);
  table.game.run(1);
  EXPECT_EQ(wheel.wheel_ani->state(), "turnDay2");
}

// The last free game may have turned it.
TEST_F(S044Wheel, ShowsItsFirstFaceAgainOnceFreeGamesAreOver) {
  // Here -1 means no second turn. Slice 4 wins free games, which is why restNight comes up first.
  for (int slice = -1; slice <= 6; ++slice) {
    turnTo(4);
    settle();
    EXPECT_EQ(wheel.wheel_ani->state(), "restNight");
    if (slice >= 0) turnTo(slice);
    wheel.BonusGameEnd();
    table.game.run(1);
    EXPECT_EQ(wheel.wheel_ani->state(), "restDay") << slice;
  }
}

}  // namespace
}  // namespace tessarine
