/*
 * Counts amounts up in a label over simulated time and checks the text, the counting sound and how
 * often the end is reported. A component owns the count, as CountUp is built on its owner, and a
 * helper pairs it with a label and counts the reports.
 */
#include "slot/kit/CountUp.h"

#include <gtest/gtest.h>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/Machine.h"

namespace tessarine {
namespace {

struct Counter : engine::Component {
  CountUp count{*this};
};
static const engine::Class<Counter> declared("CountUpOwner");

struct Counting {
  void start(CountUp::Data data) {
    // Overwrites the done callback in the data, so a test reads the number of reports from the
    // member done.
    data.done = [this] { ++done; };
    counter->count.start(label, std::move(data));
  }
  engine::Ref<engine::Text> label = make<engine::Text>("label");
  engine::Ref<Counter> counter = make<Counter>("counter");
  int done = 0;
};

bool sounds() {
  return SoundManager::Instance().m_bPlayCouningSound;
}

TEST(CountUp, EndsOnTheExactAmountAndCountsOnToTheDouble) {
  Game game;
  Counting total;
  total.start({.to = 4001, .text = "WON {}!", .wait = 0.5f, .doubles = true});
  game.run(0.25f);
  EXPECT_EQ(total.label->text, "");
  // Now a second in: half of it was the wait, so the count is under way and sounds.
  game.run(0.75f);
  EXPECT_NE(total.label->text, "WON 4,001!");
  EXPECT_TRUE(sounds());
  game.run(0.75f);
  EXPECT_EQ(total.label->text, "WON 4,001!");
  EXPECT_FALSE(sounds());
  EXPECT_EQ(total.done, 0);
  game.run(2);
  EXPECT_EQ(total.label->text, "WON 8,002!");
  EXPECT_EQ(total.done, 1);
}

TEST(CountUp, ASkipShowsTheAmountAndADoubleStillFollows) {
  Game game;
  Counting total;
  total.start({.to = 4001, .doubles = true});
  total.counter->count.skip();
  EXPECT_EQ(total.label->text, "4,001");
  game.run(1);
  total.counter->count.skip();
  EXPECT_EQ(total.label->text, "8,002");
  EXPECT_EQ(total.done, 1);
}

TEST(CountUp, NothingIsNotDoubled) {
  Game game;
  Counting total;
  total.start({.doubles = true});
  // A zero amount has no second count, so the end must be reported within 1.1 seconds.
  game.run(1.1f);
  EXPECT_EQ(total.done, 1);
}

TEST(CountUp, IsOverAtOnceWhereNobodySeesIt) {
  Game game;
  Counting total;
  total.label->object().setActive(false);
  total.start({.to = 4001, .doubles = true});
  EXPECT_EQ(total.label->text, "8,002");
  EXPECT_EQ(total.done, 1);
}

TEST(CountUp, ItsSoundEndsWithItsOwner) {
  Game game;
  Counting total;
  total.start({.to = 4001});
  EXPECT_TRUE(sounds());
  total.counter->object().destroy();
  game.run(0.1f);
  EXPECT_FALSE(sounds());
}

TEST(CountUp, TheGameMayEndWhileItSounds) {
  Game game;
  // Destroyed before the game, since locals go in reverse order, while the count is still running.
  Counting total;
  total.start({.to = 4001});
  EXPECT_TRUE(sounds());
}

}  // namespace
}  // namespace tessarine
