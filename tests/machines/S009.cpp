/*
 * Plays rounds of the machine on prepared answers and checks its lines, its jackpot, the lights
 * and cells of its reels, and a bonus game in which the player shoots at the cells of the window.
 * A bonus round needs two things from a test: an answer with guns in its window, and the prizes
 * given to pickBrings() before the press. Then rangeStands() waits until taps are taken, and
 * shoot() fires them. What the shots win goes into FreeGamesTotalPayout, which the free games, if
 * some were won, carry on from.
 */
#include "machines/S009/S009.h"

#include <gtest/gtest.h>
#include <set>

#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S009/S009BonusGame.h"
#include "machines/S009/S009ReelMachine.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The guns, symbol 22, lie in cells 0, 6 and 12, so shoot(reel, reel) taps one on each of the
// reels 0 to 2.
const Ints bonusWindow{22, 1, 2, 4, 5, 0, 22, 4, 6, 7, 1, 2, 22, 5, 0};
// One 23 on each reel, whatever its row; the window below lacks the one on reel 4.
const Ints jackpotWindow{23, 1, 2, 4, 23, 0, 23, 23, 6, 7, 1, 2, 4, 23, 0};
const Ints fourJackpots{23, 1, 2, 4, 5, 0, 23, 23, 6, 7, 1, 2, 4, 23, 0};

const std::string loss = spin({lossWindow}), bonus = spin({bonusWindow});

struct S009Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S009", answers);
    root = dynamic_cast<S009*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // Taps the cell that shows a row of a reel. False when it takes no tap.
  bool shoot(int row, int reel) {
    // True means that the button was enabled, not that a shot was fired: a second tap on the same
    // cell is taken as well but brings no prize.
    const auto cell = root->reelMachine->cellAt(row, reel)->get<engine::Button>();
    if (!cell->enabled()) return false;
    table->press(cell->object());
    return true;
  }
  bool rangeStands() {
    return table->until([&] { return root->BonusGame->EqualsState(S009BonusGame::States::TouchReady); });
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S009> root;
};

TEST_F(S009Test, PaysItsLinesAndTheJackpot) {
  struct Round {
    const char* name;
    std::string answer;
    std::uint64_t coins;
    WinType popup;
  };
  // Line pays are units of 100 coins, so 30 gives 3,000, but the jackpot's 70,000 are coins
  // already. Four jackpot symbols with a pay of 5 are an ordinary win of 500 without a popup. The
  // last loss shows that nothing of the jackpot stays behind.
  const std::vector<Round> rounds{
      {"loss", loss, 0, WinType::None},
      {"line", spin({lineWindow, 5}), 500, WinType::None},
      {"big line", spin({.window = lineWindow, .pays = 30, .big = 1}), 3000, WinType::BigWin},
      {"four jackpot symbols", spin({fourJackpots, 5}), 500, WinType::None},
      {"five jackpot symbols", spin({.window = jackpotWindow, .pays = 70'000, .big = 1}), 70'000,
       WinType::Jackpot},
      {"loss again", loss, 0, WinType::None},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(round.answer);
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().WinTotalPayout, round.coins);
    if (round.popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, round.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, round.coins);
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
  table->game.expectNoLog("Exception");
}

TEST_F(S009Test, ReelsLightUpWhileAFeatureMayCome) {
  struct Case {
    int symbol;
    Ints reels, lit;
  };
  // Guns need three on any reels: with {3, 4} only one has landed before the last reel, so nothing
  // lights up. Jackpot symbols must come without a gap from reel 0: {0} lights reel 1 alone, as
  // that reel then fails to bring one, and {1, 2, 3, 4} lights none.
  const std::vector<Case> cases{
      {22, {0}, {1, 2, 3}}, {22, {0, 1}, {1, 2, 3, 4}}, {22, {2, 3}, {3, 4}},  {22, {3, 4}, {}},
      {23, {0}, {1}},       {23, {0, 1, 2}, {1, 2, 3}}, {23, {1, 2, 3, 4}, {}}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const int reel : one.reels) window[5 + reel] = one.symbol;
    answers.push_back(spin({window}));
  }
  open(answers);
  const auto& lights = dynamic_cast<S009ReelMachine&>(*root->reelMachine).lights;
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} on {}", one.symbol, fmt::join(one.reels, " ")));
    std::set<int> lit;
    table->press();
    // Looks at the lights after every single frame, so that a short one isn't missed. The limit of
    // 1800 frames, 30 seconds of game time, ends the loop if IsStartSpin never comes.
    for (int frames = 0; frames < 1800 && !slotInfo().IsStartSpin; ++frames) {
      table->game.frame(1 / 60.0f);
      for (int reel = 0; reel < 5; ++reel) {
        if (lights[reel]->active()) lit.insert(reel);
      }
    }
    EXPECT_EQ(Ints(lit.begin(), lit.end()), one.lit);
    ASSERT_TRUE(table->isPlayersTurn());
    for (int reel = 0; reel < 5; ++reel)
      EXPECT_TRUE(root->reelMachine->cellAt(1, reel)->Equals(Symbol::States::Base));
  }
}

TEST_F(S009Test, AGunStandsOutUntilALineWins) {
  using Cell = Symbol::States;
  Ints window = lineWindow;
  // A single gun in the top row of reel 2, too few for a bonus. It is On while the line's cells
  // are Off; once the win is shown the two change places.
  window[2] = 22;
  open({spin({window, 5})});
  const auto shows = [&](int row, int reel, Cell state) {
    return root->reelMachine->cellAt(row, reel)->Equals(state);
  };
  table->press();
  ASSERT_TRUE(table->until([&] { return shows(0, 2, Cell::On); }));
  EXPECT_TRUE(shows(1, 0, Cell::Off));
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(shows(0, 2, Cell::Off));
  EXPECT_TRUE(shows(1, 0, Cell::Win));
}

TEST_F(S009Test, AStopTakesBackWhatTheSignHasPromised) {
  Ints window = lineWindow;
  window[0] = window[1] = 23;
  open({spin({window, 5})});
  const auto hopes = [&] {
    return table->part("Sign/Great")->get<engine::Animator>()->getBool("IsJackpotSymbol");
  };
  table->press();
  // The sign must have been seen to promise first, or the last check would pass on a sign that
  // never lit up.
  ASSERT_TRUE(table->until(hopes));
  table->press("StopButton");
  ASSERT_TRUE(table->rests());
  EXPECT_FALSE(hopes());
}

TEST_F(S009Test, ShotsWinThePrizesInTheServersOrder) {
  open({bonus, loss});
  // Values and kinds go in pairs, one pair a shot. Kinds 1 and 2 pay their value times 100 coins
  // and kind 4 is a miss, so three shots give 5,000 + 0 + 1,000 = 6,000.
  table->pickBrings({.values = {50, 0, 10, 10, 10, 100, 0, 5}, .kinds = {1, 4, 2, 2, 2, 1, 4, 2}, .big = 1});
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_FALSE(shoot(0, 0));
  const std::uint64_t balance = myInfo().Chip();
  ASSERT_TRUE(rangeStands());
  EXPECT_TRUE(shoot(0, 1));  // any cell fires, once
  // This tap is accepted but uses up no shot: were it one, the four accepted taps would reach the
  // fourth prize too and make 7,000.
  EXPECT_TRUE(shoot(0, 1));
  table->game.run(1);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5000u);
  EXPECT_TRUE(shoot(1, 1));
  EXPECT_TRUE(shoot(2, 2));
  EXPECT_FALSE(shoot(0, 0));  // three symbols, three shots
  table->game.run(1);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 6000u);
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 6000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().OldChip, balance + 6000);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S009Test, ShotsMayAllMiss) {
  open({bonus, loss});
  // The prizes after the three misses would pay, so a total of 0 also shows that those left over
  // are not given.
  table->pickBrings({.values = {0, 0, 0, 50, 50, 50, 50, 50}, .kinds = {4, 4, 4, 1, 1, 1, 1, 1}});
  table->press();
  ASSERT_TRUE(rangeStands());
  EXPECT_TRUE(table->part("Ticker/BlinkText")->active());
  for (int reel = 0; reel < 3; ++reel) EXPECT_TRUE(shoot(reel, reel));
  table->game.run(1);
  EXPECT_FALSE(table->part("Ticker/BlinkText")->active());  // there is nothing left to press
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S009Test, FreeGamesBeginWithWhatTheShotsHaveWon) {
  open({bonus, freeSpin({lineWindow, 5}), freeSpin({lossWindow}), freeSpin({bonusWindow, 2}), loss});
  // The first shot pays 4 x 100 coins, the second gives three free games, the third misses. The
  // games then add 500, 0 and 200 to the 400, which makes 1,100.
  table->pickBrings({.values = {4, 3, 0, 10, 10, 100, 0, 5}, .kinds = {2, 3, 4, 2, 2, 1, 4, 2}});
  table->press();
  ASSERT_TRUE(rangeStands());
  for (int reel = 0; reel < 3; ++reel) EXPECT_TRUE(shoot(reel, reel));
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 3);
  EXPECT_EQ(table->text("FreeGames/Count"), "3");
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 400u);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1100u);  // guns among them open nothing
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_TRUE(root->reelMachine->cellAt(0, 0)->Equals(Symbol::States::Base));
  EXPECT_EQ(root->GamePlayEffect->state(), "Noon");
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S009Test, PrizesThatDontFitTheShotsEndTheBonusWithAMessage) {
  struct Case {
    int guns;
    Ints kinds, values;
  };
  // The first case has three guns but only two prizes, the second nine of both, where the other
  // tests bring eight prizes. Either way the bonus must end by itself and hand the turn back.
  const std::vector<Case> cases{{3, {1, 1}, {50, 50}}, {9, Ints(9, 1), Ints(9, 5)}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    std::fill_n(window.begin(), one.guns, 22);
    answers.push_back(spin({window}));
  }
  answers.push_back(loss);
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.guns);
    table->pickBrings({.values = one.values, .kinds = one.kinds});
    table->press();
    ASSERT_TRUE(table->rests());
    ASSERT_TRUE(table->isPlayersTurn());
    table->game.expectLog("SystemMessage");
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
    EXPECT_EQ(root->GamePlayEffect->state(), "Noon");
  }
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

}  // namespace
}  // namespace tessarine
