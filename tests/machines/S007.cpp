/*
 * Plays the S007 machine with written answers, and asks a running server which row of the board a
 * window pays. The client tests follow a spin from its answer through free games to the board, the
 * train with the multiplier, the popups and the balance. The server names the paying row and the
 * client lights the one it is told, so the two ends are tested apart but share the row numbers.
 */
#include "machines/S007/S007.h"

#include <algorithm>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S007/S007MultiplierBonus.h"
#include "machines/S007/S007ReelMachine.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const std::string loss = spin({row(0, 3, 1)});

struct S007Test : testing::Test {
  ~S007Test() override {
    if (table) table->game.expectNoErrors();
  }
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S007", answers);
    root = dynamic_cast<S007*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins
  }
  // The lit row of the board, counted from 0, or -1 for none.
  int lit() const { return table->part("Board/Rows")->get<engine::Animator>()->getInteger("Payout"); }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S007> root;
};

TEST_F(S007Test, OnlyTheMiddleRowWinsAndOnlyFromTheFirstReel) {
  struct Round {
    const char* name;
    std::string answer;
    int lit;
    int games;
    WinType popup;
  };
  // The answer decides, not the window: 1, 20, 1 lights row 5 when the answer names it, and
  // nothing when it pays 8 without a line.
  const std::vector<Round> rounds{
      {"cars on the last reels", spin({row(0, 24, 25)}), -1, 0, WinType::None},
      {"cars above the row", spin({{24, 25, 26, -1, -1, -1, 0, 1, 2}}), -1, 0, WinType::None},
      {"three alike", spin({.window = row(1, 20, 1), .pays = 8, .lines = {5}}), 5, 0, WinType::None},
      {"a win that names no row", spin({row(1, 20, 1), 8}), -1, 0, WinType::None},
      {"jackpot", spin({.window = row(23, 23, 23), .pays = 70'000, .big = 1}), -1, 0, WinType::Jackpot},
      {"a jackpot symbol among the cars", spin({.window = row(24, 23, 26), .pays = 1, .lines = {0}}), 0, 1,
       WinType::None},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(round.answer);
  // The last round wins one free game, which takes an answer of its own.
  answers.push_back(freeSpin({.window = row(0, 3, 1), .multiplier = 0}));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    table->press();
    ASSERT_TRUE(table->rests());
    table->game.run(0.5f);
    EXPECT_EQ(lit(), round.lit);
    EXPECT_EQ(slotInfo().FreeGamesCount, round.games);
    if (round.popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, round.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, 70'000u);
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S007Test, TheLastFreeGameMultipliesThemAll) {
  struct Run {
    int multiplier, face;  // -1: the train doesn't come
    std::uint64_t total;
  };
  // The free games pay 8 x 100 and 2 x 100, so 1000 before the multiplier of the last one: 3 makes
  // it 3000 and 20 makes it 20,000. With 0 the total stays as it is.
  const std::vector<Run> runs{{0, -1, 1000}, {1, 0, 1000}, {3, 1, 3000}, {20, 5, 20'000}};
  std::vector<std::string> answers;
  for (const Run& run : runs) {
    answers.push_back(spin({.window = row(24, 24, 24), .pays = 2, .lines = {0}}));
    answers.push_back(freeSpin({row(1, 1, 1), 8}));
    answers.push_back(freeSpin({.window = row(0, 1, 2),
                                .pays = 2,
                                .big = run.total > 10'000 ? 1 : 0,
                                .multiplier = run.multiplier}));
  }
  open(answers);
  const auto& train = *root->multiplierBonus;
  for (const Run& run : runs) {
    SCOPED_TRACE(run.multiplier);
    const std::uint64_t balance = myInfo().Chip();
    table->press();
    // In the run without a train the wait runs out and gives false, as expected there.
    const bool stops = table->until([&] { return train.EqualsState(S007MultiplierBonus::States::Win); }, 45);
    EXPECT_EQ(stops, run.face >= 0);
    if (stops) {
      // Cell 1 holds the face that counts and is read before sorting mixes the places. Sorted,
      // equal faces would be neighbours, so unique() finds nothing to drop if they all differ.
      Ints faces = MachineGame::window(train);
      EXPECT_EQ(faces[1], run.face);
      std::sort(faces.begin(), faces.end());
      EXPECT_EQ(std::unique(faces.begin(), faces.end()), faces.end());
    }
    if (run.total > 10'000) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_chip, run.total);
    }
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, run.total);
    EXPECT_EQ(myInfo().Chip(), balance - 100 + run.total);
  }
}

TEST_F(S007Test, AJackpotInTheLastFreeGameEndsThemWithItsCoinsInTheTotal) {
  // Two games, and one more won on the first, put the jackpot on the third and last.
  open({spin({.window = row(24, 25, 26), .pays = 2, .lines = {0}}), freeSpin({row(24, 24, 26), 1}),
        freeSpin({row(0, 3, 1)}),
        freeSpin({.window = row(23, 23, 23), .pays = 70'000, .big = 1, .multiplier = 0}), loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsWinJackpot; }, 60));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  // A second popup follows the jackpot's own: the total of the free games, which the multiplier 0
  // leaves at 70,000.
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 70'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S007Test, ReelsLandOneAfterTheOther) {
  open({loss});
  table->press();
  const auto turning = [&] {
    const auto& reels = root->reelMachine->reels;
    return std::count_if(reels.begin(), reels.end(), [](const auto& reel) { return reel->isSpinning; });
  };
  constexpr float frame = 1 / 60.0f;
  for (const int left : {3, 2, 1}) {
    // Waits up to 200 frames for the count, then looks again six frames later, so two reels
    // landing closer together than that fail.
    for (int i = 0; i < 200 && turning() != left; ++i) table->game.frame(frame);
    for (int i = 0; i < 6; ++i) table->game.frame(frame);
    EXPECT_EQ(turning(), left);
  }
}

TEST_F(S007Test, SymbolsAndBlanksTakeTurnsWhereverAReelLands) {
  std::vector<std::string> answers;
  for (int i = 0; i < 60; ++i) {
    Ints window(9);
    // The lowest bit of i shifted by the reel chooses whether that reel begins with a symbol or a
    // blank, and its rows alternate from there. For i = 1, reel 0 gets blank, 0, blank and the
    // others 0, blank, 0.
    for (int cell = 0; cell < 9; ++cell) window[cell] = ((i >> cell % 3) + cell / 3) % 2 == 0 ? 0 : -1;
    answers.push_back(spin({window}));
  }
  open(answers);
  for (int i = 0; i < 60; ++i) {
    table->press();
    if (i % 3 == 0) {
      // The stop falls at another moment each time, from 0 up to 57 x 0.04 = 2.28 seconds.
      table->game.run(static_cast<float>(i) * 0.04f);
      table->press("StopButton");
    }
    ASSERT_TRUE(table->isPlayersTurn());
    for (const auto& reel : root->reelMachine->reels) {
      // A copy, so the reel's own list keeps its order while neighbours are found by height.
      auto cells = reel->symbolList;
      std::sort(cells.begin(), cells.end(), [](const auto& a, const auto& b) {
        return a->object().position().y < b->object().position().y;
      });
      for (std::size_t cell = 1; cell < cells.size(); ++cell)
        EXPECT_NE(cells[cell]->Index == -1, cells[cell - 1]->Index == -1)
            << "round " << i << ", cell " << cell;
    }
  }
}

TEST(S007Server, NamesTheRowOfTheBoardThatPays) {
  struct Round {
    Ints window;
    int lights;
  };
  // Different windows can share a row: 0, 0, 0 and 2, 20, 2 both light 5. Row 0 takes 24, 23, 25,
  // with a jackpot symbol among the cars.
  const std::vector<Round> rounds{{row(20, 20, 20), 1}, {row(5, 20, 5), 2},  {row(4, 4, 4), 3},
                                  {row(3, 3, 20), 4},   {row(0, 0, 0), 5},   {row(2, 20, 2), 5},
                                  {row(0, 2, 1), 6},    {row(24, 23, 25), 0}};
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 7}, {"BT", 1000}});
  for (const Round& round : rounds) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(round.window, " ")));
    // Has to come before the spin, since it sets the window that the next one lands on.
    server.control({{"do", "next window"}, {"value", round.window}});
    const auto answer = server.send("slot_spin.php", {{"SI", 7}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}});
    EXPECT_EQ(answer["WL"].get<Ints>(), Ints{round.lights});
  }
}

}  // namespace
}  // namespace tessarine
