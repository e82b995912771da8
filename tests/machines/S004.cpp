#include "machines/S004/S004.h"

#include <gmock/gmock.h>

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInterface.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;
using States = S004ReelMachine::States;

const Ints loss{-1, 2, -1, 1, -1, 3, -1, 0, -1}, line{-1, -1, -1, 3, 3, 3, -1, -1, -1},
    jackpots{-1, -1, -1, 23, 23, 23, -1, -1, -1};
const Ints none(9), three{0, 1, 0, 1, 0, 1, 0, 0, 0};

struct Result {
  Ints window = loss;
  int dividend = 0;
  Ints candies = none;
  int bonus = 0, games = 0;
};

std::string flat(const Result& of) {
  return fmt::format(
      R"({{"EC":0,"CH":1500000,"DV":{},"SB":[{}],"WL":[{}],"CD":[{}],"BG":{},"FC":{},"BWKD":{})", of.dividend,
      fmt::join(of.window, ","), of.window == line ? "1" : "", fmt::join(of.candies, ","), of.bonus, of.games,
      of.dividend ? 0 : -1);
}

std::string spin(const Result& of) {
  return flat(of) + R"(,"LV":1,"XP":[0,9],"LC":[],"JC":[0],"JD":[1000],"VXP":[0,100]})";
}

std::string freeSpin(const Result& of) {
  return flat(of) + "}";
}

struct S004Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table.reset();
    table = std::make_unique<MachineGame>("S004", answers);
    root = dynamic_cast<S004*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  ~S004Test() override { table->game.expectNoErrors(); }
  void press() { table->press("SpinButton"); }
  bool reaches(States state, float seconds = 30) {
    return table->until([&] { return root->reels().EqualsState(state); }, seconds);
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S004> root;
};

TEST_F(S004Test, ThreeCandiesOnSweetsWinTheGameThatTheAnswerNames) {
  struct Case {
    const char* name;
    Result result;
    bool wins, winsJackpot = false;
  };
  Ints onGap = three;
  onGap[1] = 0, onGap[0] = 1;
  const std::vector<Case> cases{
      {"three", {.candies = three, .bonus = 1, .games = 5}, true},
      {"one on a gap", {.candies = onGap, .bonus = 1, .games = 5}, false},
      {"no such game", {.candies = three, .bonus = 9}, false},
      {"no game", {.candies = three}, false},
      {"before a jackpot", {jackpots, 500000, {0, 0, 0, 1, 1, 1, 0, 0, 0}, 1, 5}, true},
      {"a jackpot alone", {jackpots, 500000}, false, true}};
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    open({spin(one.result)});
    press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().IsWinBonusGames, one.wins);
    EXPECT_EQ(slotInfo().IsWinJackpot, one.winsJackpot);
  }
}

// Its lines would else come back over reels that turn, and a bonus would start twice.
TEST_F(S004Test, ASpinEndsWhatWasLeftToSeeOfTheLastWin) {
  open({spin({line, 20}), spin({.candies = three, .bonus = 1, .games = 5})});
  press();
  ASSERT_TRUE(reaches(States::Win));  // counted, and its lines still lit
  press();
  ASSERT_TRUE(reaches(States::WinBonus));
  table->game.expectNoLog("SetReadyPopup");
  EXPECT_EQ(root->reels().reelSetInfo->winLineList.size(), 0);
  ASSERT_TRUE(reaches(States::BonusGameUpdate, 20));
}

TEST_F(S004Test, ALineIsPaidBeforeItsCandiesStartTheRouletteOnce) {
  open({spin({line, 20, {0, 0, 0, 1, 1, 1, 0, 0, 0}, 1, 5}), freeSpin({}), freeSpin({}), freeSpin({}),
        freeSpin({}), freeSpin({}), spin({})});
  myInfo().UseItemBooster(true);
  const std::uint64_t before = myInfo().Chip();
  table->hold("SpinButton", 1.2f);
  ASSERT_TRUE(slotInfo().IsAutoPlay);
  ASSERT_TRUE(reaches(States::WinBonus));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 5; }, 40));
  EXPECT_EQ(myInfo().Chip(), before - 900 + 2000);  // one bet, one win
  EXPECT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 90));
}

TEST_F(S004Test, FreeGamesCollectCandiesForOneMoreGame) {
  const Ints one{0, 1, 0, 0, 0, 0, 0, 0, 0}, two{0, 0, 0, 1, 0, 1, 0, 0, 0};
  open({spin({.candies = three, .bonus = 1, .games = 2}), freeSpin({.candies = one}),
        freeSpin({.candies = two, .bonus = 1, .games = 5}), freeSpin({line, 20}), freeSpin({}), freeSpin({}),
        freeSpin({}), freeSpin({})});
  press();
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesSubCount == 1; }, 60));
  EXPECT_THAT(root->uiInterface->activateCandy, testing::ElementsAre(true, false, false));
  // The last free game wins more of them.
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 5; }, 60));
  EXPECT_EQ(slotInfo().FreeGamesSubCount, 0);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 2000);
}

}  // namespace
}  // namespace tessarine
