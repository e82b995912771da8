/*
 * Tests how clips and state machines, written as scene text, play frame by frame: when their
 * events fire, where they leave an object and which state an animator picks. The fixture owns the
 * engine and steps it in slices of a chosen length, while each test copies its object from a
 * parsed scene. Events call the methods of the Gate component by name, and it strings the words
 * together, so that one comparison checks both which events came and in what order.
 */
#include "engine/Animation.h"

#include <gtest/gtest.h>

#include "engine/Class.h"
#include "engine/ClipTrack.h"
#include "engine/Engine.h"

#include "pack/PackedScene.h"

namespace tessarine {
namespace {

using engine::Animator;
using engine::ClipPlayer;

class Gate : public engine::Component {
 public:
  std::string heard;
  std::function<void()> onBang;
  void Say(std::string word) { heard += word + " "; }
  void Bang() {
    // The word is noted before the callback, since that may destroy the door and this component
    // with it.
    heard += "bang ";
    if (onBang) onBang();
  }
};
// Makes the class and its methods known by name, which the scene texts below rely on in "+ Gate",
// "Say" and "Bang".
const engine::Class<Gate> declared("Gate", [](auto& c) {
  c.method("Say", &Gate::Say);
  c.method("Bang", &Gate::Bang);
});

class AnimationTest : public testing::Test {
 protected:
  void frames(int count, float seconds = 0.25f) {
    for (int i = 0; i < count; ++i) engine.frame(seconds);
  }
  engine::Engine engine{{}};
};

// In open, c is written before b though it comes later, so the order heard must come from the
// times. Its last event sits on the very end of the clip, and two events of bang share the time
// 0.5.
constexpr auto clips = R"(
Door + Gate
  Leaf
  clip open 1
    Leaf x 0:0 1:100 linear
    0 Say a
    0.6 Say c
    0.5 Say b
    1 Say end
  clip swing 0.5 loop
    Leaf angle 0:0 0.5:90 linear
    0 Say zero
    0.4 Say four
  clip bang 1
    0.5 Bang
    0.5 Say after
    0.9 Say later
)";

TEST_F(AnimationTest, EventsFireOnceInTimeOrderHoweverLongTheFrames) {
  const PackedScene scene(clips);
  ASSERT_TRUE(scene.mistakes.empty()) << scene.mistakes[0];
  for (const float frame : {0.01f, 0.25f, 5.0f}) {
    const auto door = scene.copy("Door");
    const auto player = door->get<ClipPlayer>();
    const auto gate = door->get<Gate>();
    EXPECT_FALSE(player->playing()) << "it has no default clip";
    player->play("open");
    // Adds up to more than the clip's one second for each length: 5 frames of 0.25 make 1.25
    // seconds, and a single frame of 5 covers it all.
    frames(static_cast<int>(1.1f / frame) + 1, frame);
    EXPECT_EQ(gate->heard, "a b c end ") << frame;
    EXPECT_FALSE(player->playing());
    EXPECT_EQ(door->find("Leaf")->position().x, 100);
    EXPECT_EQ(player->clipNames(), (std::vector<std::string>{"open", "swing", "bang"}));

    gate->heard.clear();
    // Played backwards, the clip starts at its end, so the event at 1 comes first and Leaf
    // finishes on its first key, 0.
    player->setSpeed(-1);
    player->play("open");
    frames(static_cast<int>(1.1f / frame) + 1, frame);
    EXPECT_EQ(gate->heard, "end c b a ") << frame;
    EXPECT_EQ(door->find("Leaf")->position().x, 0);
  }
}

TEST_F(AnimationTest, ALoopingClipRepeatsItsEventsEachRound) {
  const PackedScene scene(clips);
  const auto door = scene.copy("Door");
  door->get<ClipPlayer>()->play("swing");
  // Rounds begin at 0, 0.5 and 1, so zero is heard three times and four at 0.4 and 0.9. The third
  // round stands at 0.25, halfway to 90 degrees. Another 0.2 seconds bring it to 0.45, past the
  // next four.
  frames(1, 1.25f);  // two rounds and a half at once
  EXPECT_EQ(door->get<Gate>()->heard, "zero four zero four zero ");
  EXPECT_NEAR(door->find("Leaf")->angle(), 45, 0.01);
  frames(1, 0.2f);
  EXPECT_EQ(door->get<Gate>()->heard, "zero four zero four zero four ");
}

TEST_F(AnimationTest, ATrackPlaysOneClipAfterTheOther) {
  const PackedScene scene(R"(
Figure + ClipTrack
  clip rise 1
    y 0:0 1:10 linear
  clip walk 1
    x 0:0 1:10 linear
  clip rest 1
    y 0:10 1:0 linear
)");
  const auto figure = scene.copy("Figure");
  const auto track = figure->get<engine::ClipTrack>();
  const auto player = figure->get<ClipPlayer>();
  const auto played = [&](int seconds) {  // in the middle of each
    std::string clips;
    for (int i = 0; i < seconds; ++i) {
      clips += (player->playing() ? player->current() : "-") + " ";
      frames(4);
    }
    return clips;
  };
  track->set("rise");
  track->add("walk", true);
  // Half a second of lead, so that each later look falls in the middle of a second and not on the
  // border between two clips.
  frames(2);
  EXPECT_EQ(played(4), "rise walk walk walk ");
  // Walk is in the middle of a round here. It ends that round, then a second passes with nothing
  // playing, then rest plays once.
  track->add("rest", false, 1);
  EXPECT_EQ(played(4), "walk - rest - ") << "the round ends first";

  track->set("walk", true);
  track->setSpeed(0.5f);
  // Half a second at half speed is a quarter of the clip, so x has gone a quarter of the way to
  // 10.
  frames(2);
  EXPECT_NEAR(figure->position().x, 2.5f, 0.01f);
  track->clear();
  frames(4);
  EXPECT_NEAR(figure->position().x, 2.5f, 0.01f) << "it stays as it stands";
}

TEST_F(AnimationTest, AnEventMayHideDestroyOrReplaceWhatPlaysIt) {
  const PackedScene scene(clips);
  struct Case {
    const char* name;
    std::function<void(engine::Object&)> act;
    const char* heard;
  };
  for (const Case& entry :
       {Case{"hide", [](auto& door) { door.setActive(false); }, "bang "},
        Case{"destroy", [](auto& door) { door.destroy(); }, "bang "},
        Case{"replace", [](auto& door) { door.template get<ClipPlayer>()->play("open"); }, "bang a b c end "},
        Case{"nothing", [](auto&) {}, "bang after later "}}) {
    const auto door = scene.copy("Door");
    const auto gate = door->get<Gate>();
    std::string heard;
    gate->onBang = [&] {
      // Copied out before the act, because after a destroy the gate can't be asked any more; the
      // loop below looks only while the reference still holds.
      heard = gate->heard;
      entry.act(*door);
    };
    door->get<ClipPlayer>()->play("bang");
    // 2.4 seconds in all, enough for the half of bang that plays before the event and the whole of
    // open after it.
    for (int i = 0; i < 8; ++i) {
      frames(1, 0.3f);
      if (gate) heard = gate->heard;
    }
    EXPECT_EQ(heard, entry.heard) << entry.name;
  }
}

TEST_F(AnimationTest, TheDefaultClipStartsEachTimeItsObjectIsShown) {
  const PackedScene scene("Door + Gate\n  clip in 0.5 default\n    0 Say in\n");
  const auto door = scene.copy("Door");
  frames(4);
  door->setActive(false);
  frames(1);
  door->setActive(true);
  EXPECT_TRUE(door->get<ClipPlayer>()->playing("in"));
  frames(4);
  EXPECT_EQ(door->get<Gate>()->heard, "in in ");
}

// The way leads from idle over close to open, and from there to wide, which has no clip. Only
// close moves Leaf; flash waits for a trigger and then goes back to idle.
constexpr auto statesText = R"(
Gate + Gate
  Leaf 7,0
  clip close 0.5
    Leaf x 0:0 0.5:50
    0.5 Say closed
  clip open 0.5
    0.5 Say open
  clip flash 0.5
    0 Say flash
  animator
    state idle when !IsClose !IsOpen
    state close from idle when IsClose
    state open from close when IsOpen then wide
    state wide
    state flash when @hit then idle
)";

TEST_F(AnimationTest, FlagsStaySetAndLeadOnOnlyOnce) {
  const PackedScene scene(statesText);
  ASSERT_TRUE(scene.mistakes.empty()) << scene.mistakes[0];
  const auto object = scene.copy("Gate");
  const auto animator = object->get<Animator>();
  const auto gate = object->get<Gate>();
  EXPECT_TRUE(animator->isState("idle"));
  animator->setBool("IsClose", true);
  frames(6);
  EXPECT_TRUE(animator->isState("close"));
  EXPECT_EQ(object->find("Leaf")->position().x, 50);
  animator->setBool("IsOpen", true);
  frames(6);
  EXPECT_TRUE(animator->isState("wide"));
  EXPECT_EQ(object->find("Leaf")->position().x, 7) << "not moved by the new state, so as it was written";
  EXPECT_TRUE(animator->getBool("IsClose"));
  // With both flags down the condition of idle holds again, which leads out of wide.
  animator->clearBools();
  frames(1);
  EXPECT_TRUE(animator->isState("idle"));
  animator->setTrigger("hit");
  frames(8);
  EXPECT_TRUE(animator->isState("idle"));
  EXPECT_EQ(gate->heard, "closed open flash ");
}

TEST_F(AnimationTest, ParametersSurviveHidingAndShowingStartsAgain) {
  const PackedScene scene(statesText);
  const auto object = scene.copy("Gate");
  const auto animator = object->get<Animator>();
  std::string entered;
  animator->onEnter = [&](const std::string& state) { entered += state + " "; };
  object->setActive(false);
  animator->setBool("IsClose", true);
  animator->play("open");
  frames(2);
  EXPECT_FALSE(animator->isState("idle"));
  object->setActive(true);
  frames(2);
  // Both words come from the showing: the animator begins at idle, and the flag set while hidden
  // leads on to close. The open played in between is forgotten.
  EXPECT_EQ(entered, "idle close ");
}

TEST_F(AnimationTest, TheLatestFlagDecidesAndGivesBackWhenItEnds) {
  const PackedScene scene(R"(
Cell + Gate
  clip off 1
  animator
    state base clip=off
    state win while IsWin clip=off
    state spin while IsSpin
    state three while Kind=3
)");
  ASSERT_TRUE(scene.mistakes.empty()) << scene.mistakes[0];
  const auto animator = scene.copy("Cell")->get<Animator>();
  const auto after = [&](const char* flag, int value) {
    // Only values above 1 are set as integers, so a Kind of 0 or 1 would go in as a flag.
    value > 1 ? animator->setInteger(flag, value) : animator->setBool(flag, value);
    frames(2);
    return animator->state();
  };
  EXPECT_EQ(after("IsWin", 1), "win");
  EXPECT_EQ(after("IsSpin", 1), "spin");
  EXPECT_EQ(after("Kind", 3), "three");
  // Kind 4 ends three, while IsWin and IsSpin are both still set; win is written before spin.
  EXPECT_EQ(after("Kind", 4), "win") << "of all that hold again, the first";
  EXPECT_EQ(after("IsWin", 0), "spin");
  animator->clearBools();
  animator->setBool("IsSpin", true);  // cleared and set in one call
  frames(2);
  EXPECT_EQ(animator->state(), "spin");
  EXPECT_EQ(after("IsSpin", 0), "base");
}

}  // namespace
}  // namespace tessarine
