/*
 * Steps tweens through simulated frames of an eighth of a second and checks positions, scales,
 * angles, colours and the order of end events. The fixture's game drives the frames, while its
 * callbacks append names to one string, so that the string shows which tweens ended and in what
 * order. A separate test feeds the easing functions directly and needs no game.
 */
#include "shell/Tween.h"

#include "engine/Draw.h"

#include "Game.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Vec3;

class TweenTest : public ::testing::Test {
 protected:
  Game game;
  engine::Ref<Object> object = Object::create("object");
  std::string told;
  engine::Callback<> tell(const std::string& what) {
    // Copies the name but holds the fixture by pointer, so a callback must not run after the
    // fixture is gone.
    return [this, what] { told += what + " "; };
  }
};

TEST_F(TweenTest, AFollowUpMovesInTheFrameItsPredecessorEnds) {
  AddTween(object, TweenMoveLocal(0, 8, 0, 0.25f).Next(TweenMoveTo(0, 100, 0, 1).EndEvent(tell("end"))),
           TweenScale(2, 2, 2, 0.5f));
  game.frame();
  EXPECT_EQ(object->position().y, 4);
  EXPECT_EQ(object->scale().x, 1.25f);
  game.frame();
  // The first move ends at 8 in this frame, and its follow-up already covers a whole frame of its
  // own: 100 * 0.125 = 12.5.
  EXPECT_EQ(object->position().y, 8 + 12.5f);
  game.run(1);
  EXPECT_EQ(object->position().y, 108);
  EXPECT_EQ(told, "end ");
  EXPECT_FALSE(object->get<Tweener>()) << "gone with the last tween";
}

TEST_F(TweenTest, ADelayOfNothingEndsAtTheNextStepAndStandsStillWhileHidden) {
  AddTween(object, TweenDelay(0).EndEvent(tell("now")));
  EXPECT_EQ(told, "");
  object->setActive(false);
  game.run(1);
  EXPECT_EQ(told, "");
  object->setActive(true);
  game.frame();
  EXPECT_EQ(told, "now ");
}

TEST_F(TweenTest, KillingDropsTheEndEvenFromInsideAnEndEvent) {
  AddTween(object, TweenDelay(0.1f).EndEvent(tell("lost")));
  KillTween(object);
  AddTween(object, TweenDelay(0.1f).EndEvent([&] {
    told += "kills ";
    KillTween(object);
    // Added after the kill, so it survives; the sibling waiting to report "killed" does not.
    AddTween(object, TweenDelay(0.1f).EndEvent(tell("new")));
  }),
           TweenDelay(0.1f).EndEvent(tell("killed")));
  game.run(1);
  EXPECT_EQ(told, "kills new ");
}

TEST_F(TweenTest, FlushingEndsOneStepLaterAtTheExactValue) {
  const auto child = Object::create("child", object.get());
  const auto lone = Object::create("lone", child.get());
  AddTween(object, Tween2DRotate(90, 10).Next(TweenDelay(0.5f).EndEvent(tell("follow-up"))));
  AddTween(lone, TweenMoveLocal(5, 0, 0, 10));
  game.frame();
  // Flushing does not move the object by itself; the next frame puts it at 360 - 90 = 270, and the
  // follow-up still runs after that.
  FlushTween(object);
  EXPECT_GT(object->angle(), 350) << "clockwise, and not there yet";
  game.frame();
  EXPECT_FLOAT_EQ(object->angle(), 270);
  EXPECT_LT(lone->position().x, 1) << "a child without a tween ends the way down";
  game.run(0.5f);
  EXPECT_EQ(told, "follow-up ");
}

TEST_F(TweenTest, EveryKindEndsWhereItSays) {
  object->setPosition({10, 20, 0});
  AddTween(object, TweenParabola(30, 50, 0, 1));
  game.run(0.5f);
  EXPECT_EQ(object->worldPosition(), (Vec3{20, 50, 0}));
  game.run(0.5f);
  EXPECT_EQ(object->worldPosition(), (Vec3{30, 20, 0}));
  AddTween(object, TweenPop(1));
  EXPECT_FLOAT_EQ(object->scale().x, 0.0001f);
  game.run(1);
  EXPECT_EQ(object->scale(), (Vec3{1, 1, 1}));
  AddTween(object, Tween2DRotateTo(90, 1));
  game.run(0.25f);
  // A rotation by angle alone would give 22.5 after a quarter of the time. Mixing the half angles
  // along the chord gives 2 * atan(0.25 sin 45 / (0.75 + 0.25 cos 45)) = 21.6.
  EXPECT_NEAR(object->angle(), 360 - 21.6f, 0.1f) << "rotations mix along the chord";
  game.run(0.75f);
  EXPECT_FLOAT_EQ(object->angle(), 270);
}

TEST_F(TweenTest, TransparencyReachesHiddenChildrenAndColourDoesNot) {
  const auto image = object->add<engine::Image>();
  image->color = {1, 0, 0, 0.5f};
  const auto child = Object::create("child", object.get());
  const auto text = child->add<engine::Text>();
  child->setActive(false);
  AddTween(object, TweenAlpha(0, 1));
  game.run(1);
  EXPECT_EQ(image->color, (engine::Color{1, 0, 0, 0}));
  // A hidden child is left alone for now, but its tween is not lost: it finishes once the child is
  // shown.
  EXPECT_EQ(text->alpha(), 1);
  child->setActive(true);
  game.run(1);
  EXPECT_EQ(text->alpha(), 0);
  child->setActive(false);
  AddTween(object, TweenColor({0, 0, 1, 1}, 1));
  game.run(1);
  child->setActive(true);
  game.run(1);
  EXPECT_EQ(image->color, (engine::Color{0, 0, 1, 1}));
  EXPECT_EQ(text->color, (engine::Color{1, 1, 1, 0}));
}

TEST(Easing, RunsFromStartToEnd) {
  using Ease = Tween::EasingFunction;
  const std::pair<Ease, float> halfWay[] = {
      {Tween::linear, 0.5f},           {Tween::easeInQuad, 0.25f},        {Tween::easeOutCubic, 0.875f},
      {Tween::easeInOutCubic, 0.5f},   {Tween::easeInQuart, 0.0625f},     {Tween::easeInQuint, 0.03125f},
      {Tween::easeOutQuint, 0.96875f}, {Tween::easeOutSine, 0.70710678f}, {Tween::easeOutElastic, 1.015625f},
      {Tween::spring, 1.3621f}};
  for (const auto& [ease, middle] : halfWay) {
    EXPECT_NEAR(ease(10, 20, 0), 10, 1e-4);
    EXPECT_NEAR(ease(10, 20, 1), 20, 1e-4);
    EXPECT_NEAR(ease(0, 1, 0.5f), middle, 1e-3);
  }
  // The two halves of this curve meet at 0.5, so the second one is checked on its own: 1 - 4 *
  // 0.25^3 = 0.9375.
  EXPECT_NEAR(Tween::easeInOutCubic(0, 1, 0.75f), 0.9375f, 1e-5);
}

}  // namespace
}  // namespace tessarine
