/*
 * Plays machine S057 from spin to payout and checks which runs it lights, what it pays, how it
 * waits for moons and how its free games proceed. Windows are lists of 20 cells, row by row with
 * five reels each, so a cell's number is row x 5 + reel. Tests pass scripted answers to open() in
 * the order they will be used, except for one that passes none and recalculates what each spin
 * pays. The fixture also counts the sounds played, by name.
 */
#include "machines/S057/S057.h"

#include <gmock/gmock.h>
#include <set>

#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S057/S057ReelMachine.h"
#include "machines/S057/S057UiAnimator_FreeGame.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Joined = S057UiAnimator_FreeGame::FreeAniType;

// No symbol of the first reel (0, 2, 4, 6) stands on the second (1, 3, 5, 7), so no run can begin.
// Tests build their windows on this one to be sure that nothing else wins.
const Ints loss{0, 1, 0, 1, 2,  //
                2, 3, 2, 3, 4,  //
                4, 5, 4, 5, 6,  //
                6, 7, 6, 7, 8};
// One run only: 4 on the first three reels. The three 5s in the third row do not count because
// they begin on the second reel.
const Ints kings{4, 4, 4, 1, 2,  //
                 2, 3, 2, 3, 4,  //
                 0, 5, 5, 5, 6,  //
                 6, 7, 6, 7, 8};

// Takes the window by value, so loss and kings stay as they are. Cell 7, for example, is row 1,
// reel 2, counted from 0.
Ints with(Ints window, const std::map<int, int>& cells) {
  for (const auto& [cell, symbol] : cells) window[cell] = symbol;
  return window;
}
const Ints threeMoons = with(loss, {{0, 21}, {7, 21}, {14, 21}});

struct S057Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S057", answers);
    set = dynamic_cast<S057ReelMachine*>(dynamic_cast<S057&>(*table->slot).reelMachine.get());
    table->slot->ChangeBetting(0);  // 100 coins
    engine::SoundDevice::listen([this](const engine::SoundDevice::Entry& entry) {
      if (entry.operation == "play") ++heard[entry.name];
    });
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S057ReelMachine> set;
  std::map<std::string, int> heard;
};

TEST_F(S057Test, LightsRunsOfASymbolWhereverItStands) {
  struct Round {
    const char* name;
    Ints window;
    std::vector<std::pair<int, int>> runs;  // symbol, reels
    std::string lit;
  };
  // A run has to start on the first reel and is listed once, though all its cells light up. In the
  // second round the 3s on reels 1 to 3 get no run from the wild 42 on reel 0. In the fourth, the
  // wild 41 on reel 1 links the 4s, 2s and 6s on both sides of it. Symbols 10 and 11 run together
  // and are reported as 10.
  const std::vector<Round> rounds{
      {"none", loss, {}, "..... ..... ..... ....."},
      {"a wild alone belongs to what ends its run",
       {4, 4, 0, 1, 2, 7, 3, 4, 3, 4, 6, 8, 2, 0, 0, 42, 5, 3, 1, 8},
       {{4, 3}},
       "##... ..#.. ..... #...."},
      {"two of a kind on the first reel", with(kings, {{5, 4}}), {{4, 3}}, "###.. #.... ..... ....."},
      {"a wild helps them all", with(kings, {{1, 41}}), {{4, 3}, {2, 3}, {6, 3}}, "###.. #.#.. ..... #.#.."},
      {"gold buffaloes run with the others",
       with(loss, {{0, 11}, {6, 10}, {12, 11}, {18, 10}}),
       {{10, 4}},
       "#.... .#... ..#.. ...#."},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(spin({round.window, round.runs.empty() ? 0 : 300}));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    table->press();
    ASSERT_TRUE(table->rests());
    table->game.run(2.5f);
    std::vector<std::pair<int, int>> runs;
    for (const WinReel& win : set->reelSetInfo->winReelList) runs.emplace_back(win.Symbol, win.SameCount);
    EXPECT_EQ(runs, round.runs);
    EXPECT_EQ(MachineGame::lit(*set), round.lit);
    ASSERT_TRUE(table->isPlayersTurn());
  }
  table->game.expectNoErrors();
}

// The server reckons by itself; here its answers are held against what the client has found.
TEST_F(S057Test, LightsWhatTheServerPays) {
  open({});
  slotInfo().betList = {1000};  // as recorded
  table->slot->ChangeBetting(0);
  int paid = 0;
  for (int round = 0; round < 150; ++round) {
    table->press();
    ASSERT_TRUE(table->until([&] { return set->isReadyToStopReels; }));
    for (bool seen = false; !table->isReady(); table->game.frame()) {
      // True only at the moment when the flag rises, so each spin is checked once. The flag is
      // already up when the loop begins, and seen starts as false to catch that. Later rises
      // within the same round are checked as well.
      if (!std::exchange(seen, set->isReadyToStopReels) && set->isReadyToStopReels) {
        std::uint64_t coins = 0;
        for (const WinReel& win : set->reelSetInfo->winReelList) {
          std::uint64_t ways = 1;
          for (int reel = 0; reel < win.SameCount; ++reel) {
            std::uint64_t cells = 0;
            for (int row = 0; row < 4; ++row) {
              const int symbol = set->window(row, reel);
              // A symbol above 40 counts as several cells, 42 as two. Symbol 20 counts as one cell
              // of any run, and 11 also counts for 10.
              if (symbol > 40) cells += static_cast<std::uint64_t>(symbol - 40);
              cells += symbol == 20 || symbol == win.Symbol || (symbol == 11 && win.Symbol == 10);
            }
            ways *= cells;
          }
          // The cells of the reels are multiplied into ways. With 2, 1 and 1 cells and a dividend
          // of 10, that is 2 x 10 x 1000 / 50 = 400 coins at the bet of 1000.
          coins += ways * static_cast<std::uint64_t>(win.Dividend) * 1000 / 50;
        }
        ASSERT_EQ(coins, set->spinInfo.Dividend) << testing::PrintToString(MachineGame::window(*set));
        paid += coins > 0;
      }
      // A win popup would hold up the game, so it is dealt with here.
      if (GUIManager::Instance().ActionWinPopupClose) table->help();
    }
  }
  // Makes sure that enough spins have won for the comparison to mean something.
  EXPECT_GT(paid, 30);
}

TEST_F(S057Test, CelebratesABigWinUnlessAMoonShows) {
  open({spin({.window = kings, .pays = 30'000, .big = 1}),
        spin({.window = with(kings, {{19, 21}}), .pays = 30'000, .big = 1})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 30'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_FALSE(GUIManager::Instance().ActionWinPopupClose);
  // Both spins pay in full, with or without the popup: 2 x 30,000 less two bets of 100.
  EXPECT_EQ(myInfo().Chip(), before + 59'800);
}

TEST_F(S057Test, AutoPlayThatRunsOutOfCoinsShowsItsLastWinAgain) {
  open({spin({kings, 20})});
  // The bet leaves 50 and the win makes it 70, too little for another 100, so automatic play ends
  // after one spin.
  myInfo().Chip(150);
  table->hold("SpinButton", 1.25f);
  ASSERT_TRUE(table->until([] { return slotInfo().IsAutoPlay; }));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsAutoPlay; }));
  EXPECT_EQ(myInfo().Chip(), 70u);
  const std::string win = "###.. ..... ..... .....";
  EXPECT_EQ(MachineGame::lit(*set), win);
  ASSERT_TRUE(table->until([&] { return MachineGame::lit(*set) == "..... ..... ..... ....."; }, 3));
  EXPECT_TRUE(table->until([&] { return MachineGame::lit(*set) == win; }, 3));
}

TEST_F(S057Test, AThirdMoonIsAwaited) {
  // Moons on reels 0 and 1 leave three reels to wait for. Moons on reels 0 and 3 leave just the
  // last one.
  open({spin({loss}), spin({with(loss, {{0, 21}, {6, 21}})}), spin({with(loss, {{0, 21}, {8, 21}})})});
  std::vector<float> seconds;
  std::vector<int> raised;
  for (int round = 0; round < 3; ++round) {
    table->press();
    float time = 0;
    std::set<int> shown;
    for (; !slotInfo().IsStartSpin; time += Game::frameTime) {
      for (int i = 0; i < 3; ++i) {
        // A set, because an effect stays on for many frames and must count once.
        if (set->ReelEffectList[i]->active()) shown.insert(i);
      }
      table->game.frame();
    }
    seconds.push_back(time);
    raised.push_back(static_cast<int>(shown.size()));
    ASSERT_TRUE(table->isPlayersTurn());
  }
  EXPECT_THAT(raised, testing::ElementsAre(0, 3, 1));
  // The extra time for each reel that is waited for. The first spin, without moons, gives the time
  // to compare with.
  const float wait = set->spinDelay + 1 - set->stopDuration;
  EXPECT_NEAR(seconds[1] - seconds[0], 3 * wait, 0.6f);
  EXPECT_NEAR(seconds[2] - seconds[0], wait, 0.6f);
  EXPECT_EQ(heard["06_S1_APPEAR1_BUFFALO"], 2);
  EXPECT_EQ(heard["06_S1_APPEAR2_BUFFALO"], 2);
}

TEST_F(S057Test, GoldBuffaloesBringOneAnimalAfterTheOtherIntoTheHerd) {
  const Ints gold = with(loss, {{10, 9}, {15, 8}});  // beside an eagle and a cougar
  open({spin({.window = threeMoons, .pays = 500, .games = 4}),
        freeSpin({with(gold, {{2, 11}, {7, 11}, {12, 11}})}),
        freeSpin({with(gold, {{2, 11}, {7, 11}, {12, 11}, {17, 11}})}), freeSpin({loss}),
        freeSpin({with(gold, {{2, 11}}), 200})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  struct Game {
    int gold;
    Joined joined;
    int eagle, cougar;  // what their cells have become
  };
  // Three gold buffaloes bring nobody. Four more make seven and the eagle joins, so its 9 becomes
  // 10. The third game has no gold and changes nothing; its cells show the plain 4 and 6 of loss.
  // One more makes eight and the cougar follows.
  for (const Game& game : {Game{3, Joined::None, 9, 8}, Game{7, Joined::Egale, 10, 8},
                           Game{7, Joined::Egale, 4, 6}, Game{8, Joined::Cougar, 9, 10}}) {
    const int line = *Slot::JsonDataLine;
    // The next answer must have been taken first, or the FreeEnd left from the game before would
    // satisfy the second wait.
    ASSERT_TRUE(table->until([&] { return *Slot::JsonDataLine > line; }, 60));
    ASSERT_TRUE(table->until([&] { return set->EqualsState(S057ReelMachine::States::FreeEnd); }, 60));
    EXPECT_EQ(set->freeGameGoldBuffaloCount, game.gold);
    EXPECT_EQ(set->ani_mode_freegame->AniType(), game.joined);
    EXPECT_EQ(set->cellAt(2, 0)->Index, game.eagle);
    EXPECT_EQ(set->cellAt(3, 0)->Index, game.cougar);
  }
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 700u) << "with what the winning spin paid";
  // 500 from the spin and 200 from the last free game, less the bet of 100.
  EXPECT_EQ(myInfo().Chip(), before + 600);
}

TEST_F(S057Test, AFreeGameThatFailsCountsOnce) {
  // Two games and one more make three, played by answers 3, 4 and 5. Answer 2 is an error, so that
  // game is asked for again. Answer 5 has too few cells to show, yet its game is used up.
  open({spin({.window = threeMoons, .games = 2}), R"({"EC":5})", freeSpin({kings, 100}),
        freeSpin({.window = with(loss, {{0, 21}, {6, 21}}), .games = 1}), freeSpin({{1, 2, 3}}),
        spin({loss})});
  table->press();
  for (const int line : {2, 5}) {  // not answered; answered, but nothing that could be shown
    ASSERT_TRUE(table->until([] { return slotInfo().IsResponseError; }, 90));
    EXPECT_EQ(*Slot::JsonDataLine, line);
    table->help();
    table->until([] { return !slotInfo().IsResponseError; });
  }
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(*Slot::JsonDataLine, 5);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 100u);
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
}

}  // namespace
}  // namespace tessarine
