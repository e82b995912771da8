/*
 * Plays whole spins of machine S004 and checks how candies, lines and jackpots in an answer become
 * bonus games, free games and booked chips. The S004Game fixture supplies open(), the table, the
 * root and the reels; answers are listed in the order in which the spins use them up. Tests then
 * press and wait for a state of the reel machine or a count in slotInfo(). The last one goes on
 * line within a series, so its free spins are answered by request.
 */
#include "engine/Device.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "machines/S004/S004UIInterface.h"
#include "machines/S004Game.h"
#include "shell/ApplicationManager.h"

namespace tessarine {
namespace {

using States = S004ReelMachine::States;

struct S004Test : S004Game {
  // Nine places, row by row: place = row * 3 + reel. `three` therefore has a candy in row 0 on
  // reel 1 and in row 1 on reels 0 and 2, one on each reel.
  static inline const Ints three{0, 1, 0, 1, 0, 1, 0, 0, 0}, inMiddle{0, 0, 0, 1, 1, 1, 0, 0, 0},
      jackpots{-1, -1, -1, 23, 23, 23, -1, -1, -1};

  // Runs while the base's table still exists, and needs one: each test has to call open(), and one
  // that provokes errors must clear the log before it ends.
  ~S004Test() override { table->game.expectNoErrors(); }
  // Gives false when the time runs out, so it can also show that a state stays away for a while.
  bool reaches(States state, float seconds = 30) {
    return table->until([&] { return reels().EqualsState(state); }, seconds);
  }
};

TEST_F(S004Test, ThreeCandiesOnSweetsWinTheGameThatTheAnswerNames) {
  struct Case {
    const char* name;
    Result result;
    bool wins, winsJackpot = false;
  };
  // Three candies win only with one on each reel and a game that exists; the second case has two
  // on reel 0 and none in the middle. A jackpot that comes with a bonus game leaves IsWinJackpot
  // false, and only the one alone sets it.
  const std::vector<Case> cases{
      {"three", {.games = 5, .feature = 1, .items = three}, true},
      {"one in a gap", {.games = 5, .feature = 1, .items = {1, 0, 0, 1, 0, 1, 0, 0, 0}}, false},
      {"no such game", {.feature = 9, .items = three}, false},
      {"no game", {.items = three}, false},
      {"beside a jackpot",
       {.window = jackpots, .pays = 500000, .games = 5, .feature = 1, .items = inMiddle},
       true},
      {"a jackpot alone", {jackpots, 500000}, false, true}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    open({spin(one.result)});
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().IsWinBonusGames, one.wins);
    EXPECT_EQ(slotInfo().IsWinJackpot, one.winsJackpot);
  }
}

// Its lines would else come back over reels that turn, and a bonus would start twice.
TEST_F(S004Test, ASpinEndsWhatWasLeftToSeeOfTheLastWin) {
  open({spin({.window = lineOfThree, .pays = 20, .lines = {1}}),
        spin({.games = 5, .feature = 1, .items = three})});
  table->press();
  ASSERT_TRUE(reaches(States::WinCounted));
  table->press();
  EXPECT_FALSE(reaches(States::WinLine, 3));
  ASSERT_TRUE(reaches(States::WinBonus));
  EXPECT_TRUE(reaches(States::BonusGameUpdate, 30));
}

TEST_F(S004Test, ALineIsPaidBeforeItsCandiesStartOneRoulette) {
  open({spin({.window = lineOfThree, .pays = 20, .lines = {1}, .games = 2, .feature = 1, .items = inMiddle}),
        spin({}), spin({}), spin({})});
  // The count is made to fall from 5 to 4, as it does when a booster is used. The line still pays
  // a plain 20 * 100 = 2000.
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  const std::uint64_t before = myInfo().Chip();
  table->hold("SpinButton", 1.5f);
  ASSERT_TRUE(reaches(States::WinBonus));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 2; }, 60));
  EXPECT_EQ(myInfo().Chip(), before - 900 + 2000) << "one bet, one win";
  EXPECT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 90));
}

TEST_F(S004Test, FreeGamesCollectCandiesForOneMoreGame) {
  // Eight answers: the paid spin, its 2 free games and the 5 won with the last of them. Candies
  // add up over the games: one in the first and two in the second make three.
  open({spin({.games = 2, .feature = 1, .items = three}), spin({.items = {0, 1, 0, 0, 0, 0, 0, 0, 0}}),
        spin({.games = 5, .feature = 1, .items = {0, 0, 0, 1, 0, 1, 0, 0, 0}}),
        spin({.window = lineOfThree, .pays = 20, .lines = {1}}), spin({}), spin({}), spin({}), spin({})});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesSubCount == 1; }, 60));
  // The lights fill by number and not by reel: the first candy lies on reel 1, yet it lights place
  // 0.
  const auto& lit = root->uiInterface->activateCandy;
  ASSERT_TRUE(table->until([&] { return lit[0]; }));
  EXPECT_FALSE(lit[1]);
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 5; }, 60)) << "won with the last one";
  EXPECT_EQ(slotInfo().FreeGamesSubCount, 0);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 2000);
}

TEST_F(S004Test, ItsLightsReachFurtherOnLongScreens) {
  open({});
  // A reference to facts that all tests share, so the usual size has to be put back at the end.
  // ResolutionSet is called by hand after each change.
  engine::Vec2& screen = engine::Device::facts().screen;
  const engine::Vec2 usual = screen;
  for (const auto& [size, middle] :
       {std::pair{engine::Vec2{1440, 2960}, 420}, {engine::Vec2{540, 1080}, 430}}) {
    screen = size;
    root->ResolutionSet();
    EXPECT_EQ(
        table->part("ReelWin")->find("Reel_EffectParticle/MachineLineMiddle")->get<engine::Particles>()->size,
        middle);
  }
  screen = usual;
}

// The server has counted its candies, and waits for the game that they have won.
TEST_F(S004Test, CandiesOfAFreeGameThatCannotBeShownCountAllTheSame) {
  const Ints unreadable{1, 2}, one{0, 1, 0, 0, 0, 0, 0, 0, 0};
  open({spin({.games = 3, .feature = 1, .items = three})});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }, 60));
  ApplicationManager::Instance().isOnLine = true;
  table->game.answer(
      "slot_free_spin.php",
      {spin({.window = unreadable, .games = 2, .feature = 1, .items = three})});  // wins by itself
  table->game.answer("slot_free_spin.php",
                     {spin({.window = unreadable, .items = {0, 0, 0, 1, 0, 1, 0, 0, 0}})});
  table->game.answer("slot_free_spin.php", {spin({.games = 5, .feature = 1, .items = one})});
  table->game.answer("slot_free_spin.php", {spin({})});
  // The first game leaves 3 - 1 = 2, and its own win makes that 4. The second leaves 3 and brings
  // two candies; the third leaves 2, adds the missing candy and makes it 2 + 5 = 7.
  for (const auto& [left, games] : std::map<int, int>{{2, 2 + 2}, {3, 2 + 5}}) {
    // The copies in the capture lists are needed because C++17 lambdas can't capture structured
    // bindings by name.
    ASSERT_TRUE(table->until([&, left = left] { return slotInfo().FreeGamesCount == left; }, 90));
    table->game.run(1);
    table->help();  // the message
    ASSERT_TRUE(table->until([&, games = games] { return slotInfo().FreeGamesCount == games; }, 90));
  }
  EXPECT_EQ(slotInfo().FreeGamesSubCount, 0);
  // Must happen before the fixture's destructor, which expects a log without errors.
  table->game.clearLog();  // it tells of both
}

}  // namespace
}  // namespace tessarine
