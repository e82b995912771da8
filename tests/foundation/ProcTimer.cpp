/*
 * Checks when timers fire, in what order, and what callbacks may do to the timer list while it is
 * being worked through. Timers are registered with a delay and optionally a period, and fire as
 * the game's clock moves on. The times are chosen so that lost fractions or a changed order would
 * show in the recorded text.
 */
#include "foundation/ProcTimer.h"

#include "engine/Clock.h"

#include "Game.h"

namespace tessarine {
namespace {

TEST(ProcTimer, FiresNewestFirstAndOnlyOnce) {
  Game game;
  std::string fired;
  game.after(0.5f, [&] { fired += "old "; });
  game.after(0.5f, [&] { fired += "new "; });
  // A delay of zero registers nothing that fires, not even in the next frame.
  game.after(0, [&] { fired += "never "; });
  game.run(0.375f);
  EXPECT_EQ(fired, "");
  game.run(2);
  EXPECT_EQ(fired, "new old ");
}

TEST(ProcTimer, CallbacksMayClearAndAddWithoutDisturbingTheOthers) {
  Game game;
  std::string fired;
  game.after(0.1f, [&] { fired += "a "; });
  // The callback below captures nothing and so reaches the text through this pointer, which must
  // be set before a timer fires.
  static std::string* told;
  told = &fired;
  const TimerCallback twice = [](engine::Value value) {
    *told += value.as<std::string>() + " ";
    ProcTimer::RegistTimer(0.1f, [](engine::Value) { *told += "added "; });
  };
  ProcTimer::RegistTimer(0.1f, twice, "b");
  // Being the newest it runs first, so it clears "b" before its turn in the same frame. What it
  // adds waits for a later frame.
  ProcTimer::RegistTimer(0.1f, [&](engine::Value) {
    fired += "clears ";
    ProcTimer::ClearTimerCallback(twice);
    ProcTimer::RegistTimer(0.1f, [&](engine::Value) { fired += "late "; });
  });
  game.frame();
  EXPECT_EQ(fired, "clears a ");
  game.run(1);
  EXPECT_EQ(fired, "clears a late ");
}

TEST(ProcTimer, AnEndlessTimerKeepsItsOvershootAndStandsStillWithTheGame) {
  Game game;
  std::string steps;
  int step = 0;
  ProcTimer::RegistTimer(0, 0.5f, [&](engine::Value) { steps += std::to_string(step) + " "; }, {});
  for (step = 1; step <= 8; ++step) game.frame(0.375f);
  // The clock reads 0.75, 1.125 and 1.5 at steps 2, 3 and 4, just past 0.5, 1.0 and 1.5. Dropping
  // the overshoot would give 2 4 6 8.
  EXPECT_EQ(steps, "2 3 4 6 7 8 ");
  engine::Clock::setScale(0);
  for (; step <= 12; ++step) game.frame(0.375f);
  EXPECT_EQ(steps, "2 3 4 6 7 8 ");
}

TEST(ProcTimer, EightHoursAreEightHours) {
  Game game;
  constexpr int frames = 8 * 3600 * 60;
  int fired = 0, frame = 0;
  ProcTimer::RegistTimer(8 * 3600, [&](engine::Value) { fired = frame; });
  for (frame = 1; frame <= frames + 60 && fired == 0; ++frame) {
    // Near 28800 seconds neighbouring floats lie about 0.002 apart, so adding 1/60 to a float
    // total would drift by far more than the 60 frames allowed.
    engine::Clock::advance(1 / 60.0f);
    ProcTimer::Process();
  }
  EXPECT_NEAR(fired, frames, 60);
}

}  // namespace
}  // namespace tessarine
