// Free coins: whatever becomes of the popup that asked for them, the balance has them once.
#include "engine/Random.h"
#include "engine/Storage.h"

#include "foundation/Balance.h"
#include "foundation/ProcInterrupt.h"
#include "rewards/BonusClaim.h"
#include "rewards/PrizeWheel.h"
#include "rewards/WaitingCoins.h"
#include "shell/Lobby.h"

namespace tessarine {
namespace {

// Claims coins directly from the lobby, without a popup of the game's own, so each test decides
// who holds the granted coins and for how long.
class BonusTest : public LobbyTest {
 protected:
  BonusTest() { enter(); }
  void grants(const char* answer) { game.answer("bonus.php", {answer}); }
};

TEST_F(BonusTest, CoinsComeInOnceHoweverTheyEnd) {
  // Every claim starts from 50,000 and is worth 1000: BC 900 plus VP 100. The run of one second
  // lets the answer arrive, so the checks can follow directly.
  const auto claim = [&](int kind, BonusClaim::Granted granted) {
    game.forget("bonus.php");
    grants(R"({"EC":0,"CH":51000,"BC":900,"VP":100,"DX":3,"DT":60,"BP":2})");
    myInfo().Chip(50'000);
    BonusClaim::ask(kind, std::move(granted));
    game.run(1);
  };
  const auto marker = engine::Ref(info_obj::pn_dir->find("dir_classic"));
  WaitingCoins kept;
  // Moves the coins out of the callback. Left where they are, they would be paid when the claim
  // ends, as in the case without a callback.
  const BonusClaim::Granted keep = [&](const BonusClaim::Answer&, WaitingCoins& coins) {
    kept = std::move(coins);
  };

  claim(Def::BONUS_TYPE_DAILY_STAMP, {});
  EXPECT_EQ(myInfo().Chip(), 51'000) << "nobody wants them";
  EXPECT_EQ(myInfo().StampCount, 3) << "the game knows all the same";

  claim(Def::BONUS_TYPE_DAILY_STAMP, keep);
  EXPECT_EQ(myInfo().Chip(), 50'000);
  // The server's total already holds the 1000 that wait, so the player is shown 50,500. Paying
  // them later brings 51,500, and the second pay adds nothing.
  Balance::take(51'500);
  EXPECT_EQ(myInfo().Chip(), 50'500) << "a spin's answer, while they wait";
  kept.pay(*marker);
  kept.pay(*marker);
  EXPECT_EQ(myInfo().Chip(), 51'500);

  claim(Def::BONUS_TYPE_PURCHSE_SPIN, keep);
  EXPECT_TRUE(engine::Settings::has(ProcInterrupt::nameInterrupt)) << "should the game end now";
  // Dropping the coins pays them too and removes the setting that was stored for an interrupted
  // game.
  kept = {};
  EXPECT_EQ(myInfo().Chip(), 51'000) << "the popup has gone";
  EXPECT_FALSE(engine::Settings::has(ProcInterrupt::nameInterrupt));

  claim(Def::BONUS_TYPE_TIME, [&](const BonusClaim::Answer&, WaitingCoins& coins) {
    // The coins travel in the popup's arguments, so they are paid when the queue gives up on a
    // popup it can't open.
    ProcPopup::Insert("no such popup", {std::move(coins).forPopup()});
  });
  EXPECT_EQ(myInfo().Chip(), 51'000) << "its popup can't open";
  EXPECT_EQ(Balance::owed(), 0);
}

// The answer takes two seconds and the second ask comes after one. It sends no new request but
// takes over the callback, so only "open " is heard.
TEST_F(BonusTest, WhoAsksAgainTooEarlyGetsTheFirstAnswer) {
  game.answer("bonus.php", {R"({"EC":0,"CH":51000,"BC":1000,"BD":60})", 2});
  std::string heard;
  for (const char* popup : {"closed ", "open "}) {
    BonusClaim::ask(Def::BONUS_TYPE_DAILY_SPIN,
                    [&, popup](const BonusClaim::Answer&, WaitingCoins&) { heard += popup; });
    game.run(1);
  }
  game.run(3);
  EXPECT_EQ(heard, "open ");
  EXPECT_EQ(game.countRequests("bonus.php"), 1);
  EXPECT_EQ(myInfo().Chip(), 51'000);
}

// The slice that is named rests under the pointer, at any pace, from any place.
TEST_F(BonusTest, AWheelStopsAtItsPrize) {
  const auto wheel = engine::Object::create("wheel");
  for (int i = 0; i < 15; ++i) {
    // Fifteen slices of 24 degrees fill the circle. Slices 4 and 12 share the name "2000", so
    // either is a right place to stop. Slice i sits at -24 * i, and the wheel brings it to the
    // pointer at +24 * i.
    engine::Object::create(i % 8 == 4 ? "2000" : std::to_string(i), wheel.get())->setAngle(-24.0f * i);
  }
  class Turner : public engine::Component {};
  const auto turner = wheel->add<Turner>();
  for (const float frame : {0.1f, 1 / 60.0f}) {
    for (const bool bent : {false, true}) {
      wheel->setAngle(100);
      int stop = -1;
      std::string prize;
      // An empty name means that the answer isn't there yet. It is still empty in the first frame,
      // which must leave the wheel at 100 degrees.
      PrizeWheel kind{.wheel = wheel, .slices = wheel, .prize = [&] { return prize; }};
      kind.found = [&](int slice) { stop = slice; };
      if (bent) kind.speed = engine::Curve::smooth(0, 1);
      const auto routine = turner->run(turn(std::move(kind)));
      game.frame(frame);
      EXPECT_EQ(wheel->angle(), 100) << "it waits for the answer";
      prize = "2000";
      // Twelve seconds at most, so a wheel that never stops fails the test and doesn't hang it.
      for (float time = 0; time < 12 && routine.running(); time += frame) game.frame(frame);
      EXPECT_FALSE(routine.running());
      EXPECT_TRUE(stop == 4 || stop == 12) << stop;
      // The remainder drops full turns: for slice 4, both 96 and 456 degrees give 0.
      EXPECT_NEAR(std::remainder(wheel->angle() - 24.0f * stop, 360.0f), 0, 0.1f);
    }
  }
}

}  // namespace
}  // namespace tessarine
