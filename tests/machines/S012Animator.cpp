/*
 * Drives the stage of machine S012 through its animator alone, with no spin played, and checks
 * state names, bubble widths and clip times. The fixture lets two seconds pass so that a guest is
 * already there when a test begins. The tests then call the stage and run the game clock before
 * they look, because the changes are played out over time.
 */
#include "machines/S012/S012Animator.h"

#include <gtest/gtest.h>

#include "machines/MachineGame.h"
#include "machines/S012/S012.h"
#include "machines/S012/S012ReelMachine.h"
#include "machines/S012/S012Sales.h"

namespace tessarine {
namespace {

using Guest = S012Order::Guest;
using Mood = S012Order::GuestMood;

struct S012Stage : testing::Test {
  S012Stage() : sales(dynamic_cast<S012&>(*table.slot).reels().sales), stage(*sales->uiAnimator) {
    table.game.run(2);  // the first guest has come
  }
  ~S012Stage() override { table.game.expectNoErrors(); }
  std::vector<engine::Picture> ices(int count) const {
    return {static_cast<std::size_t>(count), sales->IceCreamSprite.front()};
  }
  const std::string& left() const { return stage.leftAnimator->state(); }

  // Must stay the first member: `sales` is read out of the table and `stage` out of `sales`, and
  // members are built in the order they are declared.
  MachineGame table{"S012", {}, {1, 41, 43}};
  engine::Ref<S012Sales> sales;
  S012Animator& stage;
};

TEST_F(S012Stage, TheNextGuestComesOnceTheOneBeforeHimHasLeft) {
  EXPECT_EQ(left(), "bearOrder");
  const float forTwo = stage.leftSpeechbubble->size().x;
  stage.OrderResult(Mood::Bad, true);
  table.game.run(1);
  // The new order comes one second after the bear was dismissed, while he is still on his way out.
  // It has to wait: 0.2 seconds later he still shows "bearBad", and only the longer run brings the
  // rabbit.
  stage.Order(Guest::Rabbit, ices(5), true, false);
  table.game.run(0.2f);
  EXPECT_EQ(left(), "bearBad");
  table.game.run(2);
  EXPECT_EQ(left(), "rabbitOrder");
  EXPECT_GT(stage.leftSpeechbubble->size().x, forTwo);

  stage.RabbitChange(true);
  table.game.run(1);
  EXPECT_EQ(left(), "royalOrder");
  stage.OrderResult(Mood::Perfect, true);
  stage.AllCharacterOut();
  table.game.run(2);
  EXPECT_EQ(left(), "away");
  stage.Order(Guest::Seal, {}, true, false);
  table.game.run(2);
  EXPECT_EQ(left(), "sealOrder") << "nobody sends him away";
  EXPECT_TRUE(stage.leftSpeechbubble->child(5)->active()) << "he wants nothing";
}

TEST_F(S012Stage, WhatIsServedMovesInStep) {
  const auto clips = [&](int place) {
    return stage.leftSpeechbubble->child(place)->get<engine::ClipPlayer>();
  };
  stage.SpeechbubbleIcecreamEvent(0, true, true);
  table.game.run(0.3f);
  // Starts 0.3 seconds after the first clip, yet both must show the same time, so the later one
  // has to join at the point the first has reached.
  stage.SpeechbubbleIcecreamEvent(1, true, true);
  table.game.run(0.1f);
  EXPECT_EQ(clips(1)->current(), "Order1_On");
  EXPECT_FLOAT_EQ(clips(0)->time(), clips(1)->time());
}

TEST_F(S012Stage, MoreCoinsFallForABetterPrice) {
  // The steps lie at 1, 5, 10, 20 and 50. The pairs 4 and 5, 9 and 10, 49 and 50 test both sides
  // of a step.
  for (const auto& [pays, state] : std::vector<std::pair<int, std::string>>{{0, "none"},
                                                                            {1, "pay1"},
                                                                            {4, "pay1"},
                                                                            {5, "pay2"},
                                                                            {9, "pay2"},
                                                                            {10, "pay3"},
                                                                            {20, "pay4"},
                                                                            {49, "pay4"},
                                                                            {50, "pay5"}}) {
    stage.Coin(pays);
    table.game.run(0.1f);
    EXPECT_EQ(stage.coinAnimator->state(), state) << pays;
    table.game.run(1.5f);
  }
}

}  // namespace
}  // namespace tessarine
