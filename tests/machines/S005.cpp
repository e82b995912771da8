/*
 * Drives the S005 machine with written answers and checks its reels, lights, sounds, bonus cases
 * and free games. open() builds a table whose spins use up the answers in order, and pickBrings()
 * sets what the cases hold before they are picked. A test then presses buttons, lets game time run
 * until a condition holds, and reads the outcome from root, slotInfo() or myInfo().
 * isPlayersTurn() closes a round before the next press or a look at the balance.
 */
#include "machines/S005/S005.h"

#include <gtest/gtest.h>
#include <set>

#include "engine/Device.h"
#include "engine/Sound.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S005/S005Effects.h"
#include "machines/S005/S005ReelMachine.h"
#include "machines/S005/S005RingCases.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const Ints lossWindow{1, -1, 2, -1, 4, -1, 5, -1, 6};
const Ints bonusWindow{22, -1, 2, -1, 23, -1, 5, -1, 22};

// Built from the windows above, which have to stay above: constants of one source file are
// initialized in the order they stand.
const std::string loss = spin({lossWindow}), bonus = spin({bonusWindow});

struct S005Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S005", answers);
    root = dynamic_cast<S005*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // Reels 0 to 2 have a button of their own; 3 stands for the shared one.
  void stop(int reel) { table->press(reel < 3 ? "Stop" + std::to_string(reel) : "StopButton"); }
  bool casesStand() {
    const bool stand = table->until([&] { return table->part("RingCases")->activeInScene(); });
    table->game.run(1);  // the last one has come up
    return stand;
  }
  void pick(int index) { table->press("RingCaseOpen_" + std::to_string(index)); }
  Ints shown() const { return MachineGame::window(*root->reelMachine); }

  // The sound listener writes to it. Members are destroyed in reverse order, so declared before
  // table it still exists while the game shuts down.
  std::string heard;
  std::unique_ptr<MachineGame> table;
  engine::Ref<S005> root;
};

TEST_F(S005Test, ThePlayerStopsReelsInAnyOrderOrLeavesThemToStop) {
  struct Case {
    Ints presses;
    float gap, longest;  // seconds
  };
  // The limits tell the ways apart: once the presses cover the three reels, the round has to end
  // within 2 or 3 seconds. {2, 2} and {1, 0} leave at least one reel to stop by itself and get 10.
  const std::vector<Case> cases{{{0, 1, 2}, 0.3f, 3}, {{2, 1, 0}, 0.3f, 3}, {{1, 0, 2}, 0, 2},
                                {{0, 1, 3}, 0, 3},    {{2, 3}, 0.3f, 3},    {{2, 2}, 0.1f, 10},
                                {{1, 0}, 0.5f, 10},   {{}, 0, 10}};
  open(std::vector<std::string>(cases.size(), loss));
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.presses, " ")));
    table->press();
    table->game.run(1);
    for (const int reel : one.presses) {
      stop(reel);
      table->game.run(one.gap);
    }
    EXPECT_FALSE(slotInfo().IsStartSpin);
    ASSERT_TRUE(table->until([] { return slotInfo().IsStartSpin; }, one.longest));
    EXPECT_EQ(shown(), lossWindow);
    ASSERT_TRUE(table->isPlayersTurn());
  }
  table->game.expectNoLog("Exception");
}

TEST_F(S005Test, LinesLightWhatPaysInThemAndTheirRowOfThePayTable) {
  struct Case {
    Ints window;
    int line;
    std::string lit;
    int row;
  };
  const std::vector<Case> cases{{row(20, 20, 20), 1, "... ### ...", 0},
                                {{6, 20, 6, -1, -1, -1, 1, 2, 4}, 2, "### ... ...", 1},
                                {{1, 2, 4, -1, -1, -1, 5, 4, 6}, 3, "... ... ###", 4},
                                {{3, -1, 5, -1, 1, -1, 5, -1, 2}, 4, "#.. .#. ..#", 9},
                                {{1, -1, 0, -1, 20, -1, 0, -1, 5}, 5, "..# ... #..", 10},
                                {{-1, 4, -1, 5, -1, 0, -1, 4, -1}, 1, "... ..# ...", 11}};
  std::vector<std::string> answers;
  for (const Case& one : cases)
    answers.push_back(spin({.window = one.window, .pays = 5, .lines = {one.line}}));
  open(answers);
  const auto& reels = root->reels();
  for (const Case& one : cases) {
    SCOPED_TRACE(one.row);
    table->press();
    table->game.run(1);
    table->press("StopButton");
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(MachineGame::lit(reels), one.lit);
    for (int row = 0; row < 12; ++row)
      EXPECT_EQ(reels.payTableEffect->arrPayTableCursor.at(row)->active(), row == one.row);
    // Answers number the lines from 1, the lights from 0.
    for (int line = 0; line < 5; ++line) EXPECT_EQ(reels.goPayLines.at(line)->active(), line == one.line - 1);
  }
}

TEST_F(S005Test, TheReelThatMayBringTheThirdCaseGlowsAndWhatLandsAfterHopesAreGoneIsSilent) {
  struct Case {
    Ints special, presses;
    std::set<int> lit;
    std::string heard;
  };
  // In the second case reel 0 brings a 22, so reel 1 glows; it lands without one, three are out of
  // reach, and neither it nor reel 2 is heard. In the fourth, reel 0 already misses, so the 22s on
  // the other two land in silence.
  const std::vector<Case> cases{{{}, {}, {}, "stop1 stop2 stop3 "},
                                {{0}, {}, {1}, "specialstop "},
                                {{0, 1}, {}, {1, 2}, "specialstop specialstop "},
                                {{1, 2}, {}, {}, "stop1 "},
                                {{0, 2}, {0, 2}, {1}, "specialstop specialstop "},
                                {{0, 1}, {0, 2}, {}, "specialstop stop3 specialstop "},
                                {{1, 0}, {1}, {2}, "specialstop specialstop "}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    // Reel 1 gets its symbol in the middle row and the others in the top row, because those cells
    // aren't blank in the losing window.
    for (const int reel : one.special) window[reel == 1 ? 4 : reel] = 22;
    answers.push_back(spin({window}));
  }
  open(answers);
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.operation == "play" && entry.name.find("stop") != std::string::npos)
      heard += entry.name.substr(3) + " ";
  });
  const auto glow = table->part("JewelLineEffect")->get<engine::Animator>();
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} / {}", fmt::join(one.special, " "), fmt::join(one.presses, " ")));
    std::set<int> lit;
    heard.clear();
    table->press();
    table->game.run(1);
    for (const int reel : one.presses) stop(reel);
    for (int frames = 0; frames < 1800 && !slotInfo().IsStartSpin; ++frames) {
      table->game.frame(1 / 60.0f);
      // The number counts reels from 1, and 0 means no glow, so 0 is skipped and the rest shifted.
      // Looking after every frame catches a short glow too.
      if (const int reel = glow->getInteger("SpecialSymbolCount")) lit.insert(reel - 1);
    }
    EXPECT_EQ(lit, one.lit);
    EXPECT_EQ(heard, one.heard);
    EXPECT_EQ(glow->getInteger("SpecialSymbolCount"), 0);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S005Test, NothingStaysLitAfterAJackpot) {
  open({spin({{23, -1, 2, -1, 23, -1, 5, -1, 23}, 5000})});
  const auto light = table->part("Frame1")->get<engine::Animator>();
  table->press();
  ASSERT_TRUE(table->until([&] { return light->getBool("IsJackpotSymbolWin"); }));
  ASSERT_TRUE(table->celebrated());
  EXPECT_FALSE(light->getBool("IsJackpotSymbolWin"));
  EXPECT_FALSE(root->reels().cellAt(1, 1)->IsWinSymbol());
}

TEST_F(S005Test, SixCasesAreAllAndPayWhatTheyShow) {
  open({bonus, loss});
  // Contents go out in the order of opening, not by place: case 3 is opened first, gets the 20 and
  // shows 20 x 100 = 2,000. Kind 1 is credits, 2 free games, 0 sold out.
  table->pickBrings({.values = {20, 10, 5, 5, 5, 5, 0, 100}, .kinds = {1, 1, 1, 1, 1, 1, 0, 1}});
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(casesStand());
  for (const int index : {3, 3, 0, 7, 1, 2}) pick(index);  // an open one stays as it is
  // Six presses opened five cases, since 3 came twice: 20 + 10 + 5 + 5 + 5 = 45, times 100.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 4500u);
  pick(4);
  // Six cases are open by now, so this press adds nothing to 50 x 100.
  pick(5);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5000u);
  EXPECT_EQ(table->text("Prize3"), "CREDITS\n2,000");
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), balance + 5000);
  EXPECT_FALSE(table->part("RingCases")->active());
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S005Test, ASoldOutCaseEndsItAndFreeGamesBeginWithWhatCameBefore) {
  const Ints twoFree{21, -1, 2, -1, 21, -1, 5, -1, 6};
  open({bonus, freeSpin({twoFree, 2}), freeSpin({lossWindow}),
        freeSpin({.window = bonusWindow, .pays = 5, .lines = {1}}), freeSpin({lossWindow}), loss});
  table->pickBrings({.values = {4, 2, 0, 10, 50, 3, 10, 20}, .kinds = {1, 2, 0, 1, 1, 2, 1, 1}});
  table->press();
  ASSERT_TRUE(casesStand());
  for (const int index : {0, 1, 2, 3}) pick(index);  // the last one finds no case to open
  // The cases left shut show their contents as well; the eighth value, 20, falls to case 7.
  ASSERT_TRUE(table->until([&] { return table->text("Prize7") == "CREDITS\n2,000"; }));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 400u);  // what might have been isn't won
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  ASSERT_TRUE(table->until([&] { return table->part("Plus1")->active(); }));
  EXPECT_TRUE(table->part("Plus0")->active());
  EXPECT_FALSE(table->part("Plus2")->active());
  // Two were won, one of them is being played, and its two 21s bring two more: 2 - 1 + 2 = 3.
  EXPECT_EQ(slotInfo().FreeGamesCount, 3);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 60));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 900u);  // cases among them open nothing
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S005Test, TheFirstCaseMayBeSoldOut) {
  open({bonus, loss});
  table->pickBrings({.values = {0, 5, 8}, .kinds = {0, 1, 2}});
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(casesStand());
  pick(6);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), balance);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S005Test, CasesWithoutEnoughInThemEndWithAMessage) {
  // Two credits make neither six cases nor a sold-out one; in the second list the case with free
  // games holds 0 of them.
  for (const auto& [kinds, values] : {std::pair{Ints{1, 1}, Ints{5, 5}}, {Ints{1, 2, 0}, Ints{5, 0, 0}}}) {
    SCOPED_TRACE(kinds.size());
    open({bonus, loss});
    table->pickBrings({.values = values, .kinds = kinds});
    table->press();
    ASSERT_TRUE(table->rests());
    ASSERT_TRUE(table->isPlayersTurn());
    table->game.expectLog("SystemMessage");
    table->press();
    EXPECT_TRUE(table->isPlayersTurn());
    // Without this, open() would build the next game before the assignment destroys the old one,
    // and there is one game at a time.
    table.reset();
  }
}

TEST_F(S005Test, ItsGlowsReachFurtherOnLongScreens) {
  open({loss});
  const auto glow = table->part("GreenBig")->get<engine::Particles>();
  engine::Vec2& screen = engine::Device::facts().screen;
  // Later tests share the screen size, so it is put back at the end. The checks between are
  // EXPECT, which doesn't leave the test early as ASSERT would.
  const engine::Vec2 usual = screen;
  // The glow doesn't simply grow with the shape: 1080 x 2220 is longer than 720 x 1440 but gets
  // 450, not 460.
  for (const auto& [size, glows] : {std::pair{engine::Vec2{720, 1280}, 400},
                                    {engine::Vec2{1080, 2220}, 450},
                                    {engine::Vec2{720, 1440}, 460}}) {
    screen = size;
    root->ResolutionSet();
    EXPECT_EQ(glow->size, glows);
  }
  screen = usual;
}

}  // namespace
}  // namespace tessarine
