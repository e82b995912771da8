// What the event shows over a room's machine.
#include "engine/Animation.h"

#include "jackpot_rush/JR_Wheel.h"
#include "jackpot_rush/JR_WheelPiece.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "machines/MachineGame.h"

namespace tessarine {
namespace {

// Slices are narrow and lie close: each must take the taps on all that is seen of it, and no more.
TEST(RushStage, AFingerHitsTheSliceItSees) {
  MachineGame table("S001", {});
  info_rush::Init();
  ProcRushWheel::PickStart();
  JR_Wheel::Instance->get<engine::Animator>()->play("pick");
  table.game.run(1);
  for (const auto& piece : JR_Wheel::Instance->arrWheelPieces) {
    for (const float radius : {115.0f, 210.0f, 300.0f}) {
      for (const float side : {-0.13f, 0.0f, 0.13f}) {  // of the way out; the edges lie at 0.158
        const engine::Vec3 at = piece->object().toWorld({radius, radius * side});
        const auto hits = engine::Pointer::hits(engine::Vec2{at.x, at.y} * (1 / engine::Canvas::unit));
        ASSERT_FALSE(hits.empty());
        EXPECT_EQ(hits.front()->path(), piece->object().path()) << radius << " " << side;
      }
    }
  }
}

TEST(RushStage, TheGreetingGoesByItselfAndComesAgain) {
  Game game;
  game.stage();
  const auto welcome = engine::Scene::find("Canvas2D")->find("Panel1_SlotJR/Welcome");
  for (int visit = 0; visit < 2; ++visit) {
    welcome->setActive(false);
    welcome->setActive(true);
    game.run(2);
    EXPECT_TRUE(welcome->active()) << visit;
    game.run(1);
    EXPECT_FALSE(welcome->active()) << visit;
  }
}

}  // namespace
}  // namespace tessarine
