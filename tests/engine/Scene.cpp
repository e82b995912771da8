/*
 * Runs a whole Engine without a window of its own making and checks the life of objects and
 * components: creation, copies, hiding, destruction, routines, named calls and places. Probes
 * append what happens to them to one shared string, and takeLife empties it, so each comparison
 * covers the time since the last one. Much of the work waits for a frame, which is why the tests
 * call frames between a change and its effect.
 */
#include "engine/Scene.h"

#include <gtest/gtest.h>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Log.h"

namespace engine {
namespace {

// Shared by all probes, so it also shows the order among several objects. The fixture clears it
// before each test.
std::string life;  // what the probes did, in order

class Probe : public Component {
 public:
  std::string mark = "p";
  Ref<Object> target;
  std::vector<Ref<Probe>> friends;
  void created() override { note("created"); }
  void shown() override { note("shown"); }
  void started() override { note("started"); }
  // Leaves no note, as one in every frame would bury the others.
  void step() override {
    if (onStep) onStep();
  }
  void hidden() override { note("hidden"); }
  void destroyed() override { note("destroyed"); }
  void Ping(int times) { note("ping" + std::to_string(times)); }
  // Runs up to co_await at once; the rest follows in a later frame.
  Routine Twice() {
    note("first");
    co_await nextFrame();
    note("second");
  }
  std::function<void()> onStep;

 protected:
  void note(const std::string& what) { life += mark + ":" + what + " "; }
};

class LoudProbe : public Probe {
 public:
  // Hides Probe::Ping rather than overriding it, since that one isn't virtual. A call by name has
  // to find this one through the Class declaration.
  void Ping(int times) { note("PING" + std::to_string(times)); }
};

// Runs before the tests, while globals are set up. The names given here are what call and run look
// for, and the declared fields include the references that a copy must redirect.
const Class<Probe> declaredProbe("Probe", [](auto& c) {
  c.field("mark", &Probe::mark);
  c.field("target", &Probe::target);
  c.field("friends", &Probe::friends);
  c.method("Ping", &Probe::Ping);
  c.routine("Twice", &Probe::Twice);
});
// Declares just what differs; "Twice" has to be found through the base Probe.
const Class<LoudProbe, Probe> declaredLoudProbe("LoudProbe",
                                                [](auto& c) { c.method("Ping", &LoudProbe::Ping); });

class SceneTest : public ::testing::Test {
 protected:
  SceneTest() : engine({}) { life.clear(); }
  // A quarter of a second is exact in binary, so two frames make exactly the 0.5 that a routine
  // waits for.
  void frames(int count, float seconds = 0.25f) {
    for (int i = 0; i < count; ++i) engine.frame(seconds);
  }
  std::string takeLife() { return std::exchange(life, ""); }
  Engine engine;
};

TEST_F(SceneTest, CreationRunsInsideTheCopyEvenUnderAHiddenParentAndStartWaits) {
  const auto original = Object::create("original");
  original->add<Probe>()->mark = "a";
  // Throws away the notes of the original, so that the next ones belong to the copy.
  takeLife();
  const auto hidden = Object::create("hidden");
  hidden->setActive(false);
  // Under a hidden parent the copy is created but not shown; its start waits for a frame after it
  // is shown.
  original->copy(hidden.get());
  EXPECT_EQ(takeLife(), "a:created ");
  hidden->setActive(true);
  EXPECT_EQ(takeLife(), "a:shown ");
  frames(2);
  EXPECT_EQ(takeLife(), "a:started a:started ");  // the original and the copy, once each
  hidden->destroy();
  // Destruction waits for the end of the frame, and then the hidden note comes before the
  // destroyed one.
  EXPECT_EQ(takeLife(), "");
  frames(1);
  EXPECT_EQ(takeLife(), "a:hidden a:destroyed ");
}

TEST_F(SceneTest, WhatIsSwitchedOffStartsWhenItIsSwitchedOn) {
  const auto probe = Object::create("probe")->add<Probe>();
  // The second probe has the same mark and stays on: the first "p:started" is its own, the later
  // one belongs to the probe that was off.
  Object::create("other")->add<Probe>();
  probe->setEnabled(false);
  takeLife();
  frames(2);
  EXPECT_EQ(takeLife(), "p:started ");
  probe->setEnabled(true);
  frames(2);
  EXPECT_EQ(takeLife(), "p:started ");
}

// The target and the first friend lie inside the original and must turn into their counterparts in
// the copy. The second friend lies outside and stays the same object.
TEST_F(SceneTest, ReferencesInsideACopyPointIntoTheCopy) {
  const auto original = Object::create("original");
  const auto inner = Object::create("inner", original.get());
  const auto outside = Object::create("outside");
  auto probe = original->add<Probe>();
  probe->target = inner;
  probe->friends = {inner->add<Probe>(), outside->add<Probe>()};
  const auto copied = original->copy()->get<Probe>();
  EXPECT_EQ(copied->target, copied->find("inner"));
  EXPECT_EQ(copied->friends[0], copied->find("inner")->get<Probe>());
  EXPECT_EQ(copied->friends[1], outside->get<Probe>());
}

TEST_F(SceneTest, LookUpsSkipWhatIsHiddenOrGoing) {
  const auto top = Object::create("top");
  const auto child = Object::create("Text(win)", top.get());
  const auto probe = child->add<Probe>();
  EXPECT_EQ(Scene::find("Text(win)"), child);
  EXPECT_EQ(Scene::find("top/Text(win)"), child);
  child->setActive(false);
  // A search of the whole scene passes over hidden objects, while one from a given parent still
  // finds them.
  EXPECT_FALSE(Scene::find("Text(win)"));
  EXPECT_FALSE(Scene::find<Probe>());
  EXPECT_EQ(top->find("Text(win)"), child);
  EXPECT_EQ(top->getInChildren<Probe>(), probe);
  probe->destroy();
  // A destroyed component is no longer found at once, but existing references hold until the frame
  // ends.
  EXPECT_FALSE(child->get<Probe>());
  EXPECT_TRUE(probe) << "alive until the frame ends";
  frames(1);
  EXPECT_FALSE(probe);
}

TEST_F(SceneTest, AFailingStepIsLoggedAndTheOthersGoOn) {
  int steps = 0;
  const auto first = Object::create("first")->add<Probe>();
  const auto second = Object::create("second")->add<Probe>();
  // Using the empty reference throws inside the step. The failure must be logged with object and
  // class, and the second probe must still step in both frames.
  first->onStep = [&] { first->target->setActive(false); };  // there is no target
  second->onStep = [&] { ++steps; };
  std::string logged;
  Log::setTerminal(false);
  Log::subscribe([&](const std::string& text, const std::string&, LogKind) { logged += text; });
  frames(2);
  EXPECT_EQ(steps, 2);
  EXPECT_NE(logged.find("first Probe: nothing here"), std::string::npos) << logged;
}

TEST_F(SceneTest, RoutinesBeginAtOnceAndEndWithTheirObject) {
  const auto probe = Object::create("probe")->add<LoudProbe>();
  takeLife();
  probe->run("Twice");
  // The routine speaks before the probe has even started, because run doesn't wait for a frame.
  EXPECT_EQ(takeLife(), "p:first ");
  frames(1);
  EXPECT_EQ(takeLife(), "p:started p:second ");
  probe->run("Twice");
  // Hiding ends the routine for good: showing the object again in the same moment doesn't bring
  // "second" back.
  probe->setActive(false);
  probe->setActive(true);
  takeLife();
  frames(2);
  EXPECT_EQ(takeLife(), "");
  probe->setActive(false);
  // On a hidden object run gives an empty handle.
  EXPECT_FALSE(probe->run("Twice"));
}

// quick ends without waiting, so the first inner begins within run itself. After 0.5 seconds it
// ends and the second begins in the same frame; after another 0.5 its exception reaches the catch
// in outer.
TEST_F(SceneTest, RoutinesWaitForTimeForOneAnotherAndPassFailuresOn) {
  const auto probe = Object::create("probe")->add<Probe>();
  std::string story;
  struct Tale {
    // The text is held by reference across the waits, so it must outlive the routine, as the
    // test's local does.
    static Routine inner(std::string& story, bool fails) {
      story += "in ";
      co_await seconds(0.5f);
      if (fails) throw std::runtime_error("lost");
      story += "out ";
    }
    static Routine quick(std::string& story) {
      story += "quick ";
      co_return;
    }
    static Routine outer(std::string& story) {
      co_await quick(story);
      co_await inner(story, false);
      story += "after ";
      try {
        co_await inner(story, true);
      } catch (const std::exception& failure) {
        story += failure.what();
      }
    }
  };
  const auto handle = probe->run(Tale::outer(story));
  EXPECT_EQ(story, "quick in ");
  frames(2);
  EXPECT_EQ(story, "quick in out after in ");
  frames(2);
  EXPECT_EQ(story, "quick in out after in lost");
  EXPECT_FALSE(handle.running());
}

TEST_F(SceneTest, NamedCallsReachTheMostDerivedMethodAndMayWait) {
  const auto probe = Object::create("probe")->add<LoudProbe>();
  takeLife();
  probe->call("Ping", 3);
  EXPECT_EQ(takeLife(), "p:PING3 ");
  Log::setTerminal(false);
  // An unknown name gives false and doesn't disturb the next frame.
  EXPECT_FALSE(probe->call("Pong"));
  int steps = 0;
  probe->onStep = [&] { ++steps; };
  frames(1);
  EXPECT_EQ(steps, 1);
}

// The child's (5, 0) is doubled to (10, 0), turned by 90 degrees to (0, 10) and moved by (10, 20),
// which gives (10, 30).
TEST_F(SceneTest, PlacesFollowTheirParents) {
  const auto parent = Object::create("parent");
  const auto child = Object::create("child", parent.get());
  parent->setPosition({10, 20, 1});
  parent->setAngle(90);
  parent->setScale(2);
  child->setPosition({5, 0});
  EXPECT_NEAR(child->worldPosition().x, 10, 1e-4);
  EXPECT_NEAR(child->worldPosition().y, 30, 1e-4);
  const auto other = Object::create("other");
  // With true the place in the world is kept and the local one worked out anew.
  child->setParent(other.get(), true);
  EXPECT_NEAR(child->worldPosition().y, 30, 1e-4);
  EXPECT_NEAR(child->angle(), 90, 1e-4);
  child->setAngle(-30);
  // Angles are given from 0 up to 360, so -30 reads as 330.
  EXPECT_NEAR(child->angle(), 330, 1e-4);
  parent->setScale(0);
  EXPECT_EQ(parent->toLocal({1, 1}).x, 0) << "a flattened parent gives 0, never infinity";
}

// Depth goes outwards through position and scale: 1 + 0.5 * (6 + 4 * 3) = 10. A point at depth 2
// within the child also meets its own scale: 3 + 8 * 2 = 19, 6 + 4 * 19 = 82, 1 + 0.5 * 82 = 42.
TEST_F(SceneTest, DepthCountsTheScalesOfAllThatIsAbove) {
  const auto top = Object::create("top"), middle = Object::create("middle", top.get());
  const auto child = Object::create("child", middle.get());
  top->setScale({1, 1, 0.5f});
  top->setPosition({0, 0, 1});
  middle->setScale({1, 1, 4});
  middle->setPosition({0, 0, 6});
  child->setScale({1, 1, 8});  // no matter for its own depth
  child->setPosition({0, 0, 3});
  EXPECT_EQ(child->worldPosition().z, 10);
  EXPECT_EQ(child->toWorld({0, 0, 2}).z, 42);
  EXPECT_EQ(child->toLocal({0, 0, 42}).z, 2);
  child->setWorldPosition(child->worldPosition());
  EXPECT_EQ(child->position().z, 3);
  // Skipping the middle object means taking over its scale: depth 18 and scale 32 give the same 10
  // and 42.
  child->setParent(top.get(), true);
  EXPECT_EQ(child->worldPosition().z, 10);
  EXPECT_EQ(child->toWorld({0, 0, 2}).z, 42);
  top->setScale({1, 1, 0});
  EXPECT_EQ(child->toLocal({0, 0, 42}).z, 0);
}

// Positions count from the parent's middle. At a width of 200 the right edge is at 100, so the
// corner lands at 90; the stretched one loses 5 on both sides, 200 - 10 = 190.
TEST_F(SceneTest, AnchoredRectanglesFollowTheirParentsSize) {
  const auto parent = Object::create("parent");
  const auto corner = Object::create("corner", parent.get());
  const auto stretched = Object::create("stretched", parent.get());
  parent->setSize({100, 100});
  corner->setAnchors({{1, 1}, {1, 1}});
  corner->setAnchoredPosition({-10, -10});
  stretched->setAnchors({{0, 0}, {1, 1}});
  stretched->setOffsets({5, 5}, {-5, -5});
  EXPECT_EQ(stretched->size(), (Vec2{90, 90}));
  parent->setSize({200, 100});
  EXPECT_EQ(corner->position().x, 90);
  EXPECT_EQ(stretched->size(), (Vec2{190, 90}));
}

}  // namespace
}  // namespace engine
