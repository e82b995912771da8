/*
 * Checks machine S055 in two ways. The S055 tests play the whole machine through its buttons and
 * follow the state of its reels. The S055Displays tests leave the reels out: they build a small
 * scene from the text in displays, call S055ScatterEvent as a spin would, and compare the names of
 * the visible children. Both fixtures demand on destruction that the game has met no errors.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Input.h"

#include "machines/MachineGame.h"
#include "machines/S055/S055DisplayBoard.h"
#include "machines/S055/S055ScatterEvent.h"
#include "machines/S055/S055SymbolElement.h"
#include "machines/S055/S055Wheel.h"
#include "pack/PackedScene.h"
#include "slot/Reel.h"
#include "slot/TempReelMachine.h"

namespace tessarine {
namespace {

using testing::ElementsAre, testing::FloatNear;
using States = TempReelMachine::States;

struct S055 : testing::Test {
  ~S055() override { table.game.expectNoErrors(); }
  bool shows(const char* button) const { return table.part(button)->activeInScene(); }

  MachineGame table{"S055", {}};
  // This points into the table, which therefore has to be declared, and so built, before it.
  TempReelMachine& set = *table.part("Reels")->get<TempReelMachine>();
};

TEST_F(S055, SpinsStopsAndPlaysOnByItself) {
  table.press();
  // The first spin is left to stop by itself and may take 5 s. The second is stopped by hand after
  // 0.5 s and has only 0.8 s to come to rest.
  EXPECT_TRUE(table.until([&] { return set.EqualsState(States::Ready); }, 5));

  table.press();
  table.game.run(0.5f);
  table.press("StopButton");
  EXPECT_TRUE(table.until([&] { return set.EqualsState(States::Ready); }, 0.8f));
  table.game.run(2);

  // Holding the button for 1.1 s starts the automatic play. The loop presses nothing more, so the
  // second and third spin can only come from that.
  table.hold("SpinButton", 1.1f);
  for (int spin = 0; spin < 3; ++spin) {
    EXPECT_TRUE(table.until([&] { return set.EqualsState(States::Spin); }, 1));
    EXPECT_TRUE(table.until([&] { return set.EqualsState(States::ReadyResult); }, 5));
  }
  table.press("AutoButton");  // between two spins
  table.game.run(1);
  // Still Ready a second later, though the next automatic spin had to begin within that time in
  // the loop above.
  EXPECT_TRUE(set.EqualsState(States::Ready));
  EXPECT_TRUE(shows("SpinButton"));
}

TEST_F(S055, AFingerThatSlidesOffTheSpinButtonStartsNothing) {
  const engine::Vec2 button = [&] {
    const auto corners = table.part("SpinButton")->worldCorners();
    // Half the sum of two opposite corners is the centre, and 100 pixels go to one unit, hence 50.
    // Corners at (1, 1) and (3, 2) would give the pixel (200, 150).
    return (corners[0] + corners[2]) * 50;
  }();
  engine::Input::feedPointer(button, true);
  table.game.run(0.3f);
  // The finger stays down while it moves 300 pixels to the left, and then rests there longer than
  // a hold needs. Neither a spin nor automatic play may come of it.
  engine::Input::feedPointer(button + engine::Vec2{-300, 0}, true);
  table.game.run(2);
  EXPECT_TRUE(set.EqualsState(States::Ready));
  engine::Input::feedPointer(button + engine::Vec2{-300, 0}, false);
}

TEST_F(S055, ReelsFanOutAndTheirCellsBend) {
  std::vector<float> leans;
  for (const auto& reel : set.reels) {
    const float angle = reel->GetSymbol(0)->object().parent()->angle();
    // Angles above 180 are turned into negative ones, so a reel leaning by 355.2 degrees counts as
    // -4.8.
    leans.push_back(angle > 180 ? angle - 360 : angle);
  }
  EXPECT_THAT(leans, testing::Pointwise(FloatNear(0.01f), {-4.8f, -3.0f, 0.0f, 3.0f, 4.8f}));

  const auto cell = [&](int row) -> engine::Object& { return set.reels[2]->GetStopSymbol(row)->object(); };
  // The middle row faces the viewer: full height and no depth. The rows above and below lie
  // equally far back at -24, but the upper one is stretched and the lower one squeezed.
  EXPECT_NEAR(cell(1).scale().y, 1, 0.001f);
  EXPECT_NEAR(cell(1).position().z, 0, 0.001f);
  EXPECT_GT(cell(0).scale().y, 1.1f);
  EXPECT_LT(cell(2).scale().y, 0.7f);
  EXPECT_NEAR(cell(0).position().z, -24, 0.001f);
  EXPECT_NEAR(cell(2).position().z, -24, 0.001f);
}

// Indentation makes children, + attaches a component with its fields, and hidden objects start
// inactive. A loop writes its body once for each number, so F$i becomes F0 to F3, and [F0..3]
// lists the same four. The piece lamps is used twice, for Paid and Free. The tests look objects up
// by these names, and the landing clips last 1.8 s, which the wheel test has to wait out.
const char* const displays = R"(
piece lamps
  for i in 1..10
    Count_$i + S055ScatterCounter
      dim hidden
      normal
      hit hidden
      hit_ani hidden
Displays
  + S055ScatterEvent wheel=Wheel displayBoard=Board outLine=Frames freeSpineBG=Back multi=1
  Board + S055DisplayBoard scatterCounter=Paid scatterCount_FreeSpin=Free
    Paid : lamps
    Free : lamps
  Frames + S055OutLine outLines=[F0..3]
    for i in 0..3
      F$i
  Back
  Symbol + S055SymbolElement elements=[E0..3]
    for i in 0..3
      E$i
  Wheel hidden + S055Wheel wheel_in=In wheel_ing=Turns wheel_end=End freeSpin_Multi_In=[M1..6] wheel=Disc
    aniCurve=[linear 0:1 1:0.2] endAnimator=End freeSpineBG=Back
    In
    Turns
    Disc
    End
      for i in 1..6
        clip 3_Wheel_end_$(i)ani 1.8
          scale 0:1 1.8:1
      animator
        state none
        for i in 1..6
          state 3_Wheel_end_$(i)ani
    for i in 1..6
      M$i
)";

struct S055Displays : testing::Test {
  // A slip in the scene text shows up here and not as a puzzling failure later.
  S055Displays() { EXPECT_THAT(scene.mistakes, testing::IsEmpty()); }
  ~S055Displays() override { game.expectNoErrors(); }
  template <class T>
  T& get(const char* path) const {
    return *root->find(path)->get<T>();
  }
  // Which of its children are to be seen.
  std::vector<std::string> shown(const char* path) const {
    std::vector<std::string> names;
    for (const auto& child : root->find(path)->children()) {
      if (child->active()) names.push_back(child->name());
    }
    return names;
  }

  Game game;
  PackedScene scene{displays};
  // Copied from scene, and event in turn is taken from root, so the three members must keep this
  // order.
  engine::Ref<engine::Object> root = scene.copy("Displays");
  S055ScatterEvent& event = *root->get<S055ScatterEvent>();
};

TEST_F(S055Displays, TheBoardCountsScattersInTwoRows) {
  using State = S055ScatterEvent::SCATTER_STATE;
  event.SetScatterState(State::HIT, 3);
  EXPECT_THAT(shown("Board"), ElementsAre("Paid"));
  // The lamp of the last scatter counted plays hit_ani, while the next one stays normal. Free
  // spins use the other row, and the paid one is then hidden.
  EXPECT_THAT(shown("Board/Paid/Count_3"), ElementsAre("hit_ani"));
  EXPECT_THAT(shown("Board/Paid/Count_4"), ElementsAre("normal"));
  event.SetScatterState(State::FREESPINE, 10);
  EXPECT_THAT(shown("Board"), ElementsAre("Free"));
  EXPECT_THAT(shown("Board/Free/Count_10"), ElementsAre("hit_ani"));
}

TEST_F(S055Displays, FramesAndSymbolsShowOneStateAtATime) {
  event.SetHit();
  EXPECT_THAT(shown("Frames"), ElementsAre("F1"));
  EXPECT_FALSE(root->find("Back")->active());
  event.SetJackpot();
  EXPECT_THAT(shown("Frames"), ElementsAre("F2"));
  event.SetNormal();
  EXPECT_THAT(shown("Frames"), ElementsAre("F0"));
  get<S055SymbolElement>("Symbol").SetElements(S055SymbolElement::SymbolElementStatesEnum::APPEAR);
  EXPECT_THAT(shown("Symbol"), ElementsAre("E2", "E3"));  // the fourth is none of its own
}

TEST_F(S055Displays, TheWheelLandsOnItsMultiplierWhichComesDown) {
  // The disc's resting angle for multipliers 1 to 6. Multiplier 3, for example, takes angles[2],
  // so the disc stops at 60 and M3 comes down.
  const float angles[] = {120, 300, 60, 240, 180, 0};
  for (int multiplier = 1; multiplier <= 6; ++multiplier) {
    // Switched off by hand, because the round before left it on and the last check would otherwise
    // prove nothing.
    event.freeSpineBG->setActive(false);
    event.multi = multiplier;
    event.SetFreeSpine();
    EXPECT_THAT(shown("Frames"), ElementsAre("F3"));
    EXPECT_THAT(shown("Board/Paid/Count_5"), ElementsAre("hit_ani"));
    EXPECT_THAT(shown("Wheel"), ElementsAre("In", "Disc"));
    // The limit of 600 frames lets a wheel that does not land fail the checks below, where an open
    // loop would hang.
    for (int frame = 0; frame < 600 && !root->find("Wheel/End")->active(); ++frame) game.frame();
    EXPECT_NEAR(root->find("Wheel/Disc")->angle(), angles[multiplier - 1], 0.01f);
    EXPECT_TRUE(root->find("Wheel/End")
                    ->get<engine::Animator>()
                    ->isState(fmt::format("3_Wheel_end_{}ani", multiplier)));
    // Covers the landing clip of 1.8 s and the fall of the multiplier to -300 after it.
    game.run(2.7f);
    const std::string name = fmt::format("M{}", multiplier);
    EXPECT_THAT(shown("Wheel"), ElementsAre("Disc", name));
    EXPECT_NEAR(root->find("Wheel/" + name)->position().y, -300, 0.1f);
    EXPECT_TRUE(event.freeSpineBG->active());
  }
}

}  // namespace
}  // namespace tessarine
