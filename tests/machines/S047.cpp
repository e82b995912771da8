/*
 * Plays S047, whose two sets of reels are dealt together, and checks that certain pictures cross
 * from one middle row to the same reel of the other before wins light up. The table of rounds
 * feeds both sides: the client test turns it into canned answers, the server test forces the same
 * windows and compares what they pay. A changed round therefore has to hold for both. Its orchards
 * are the rows as dealt, its shown text the rows after the crossing.
 */
#include "engine/Animation.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

// The middle row of an orchard as it is dealt, and what it pays with what has come over from the other one.
struct Orchard {
  Ints middle;
  std::uint64_t multiple = 0;
  int line = 1;
};

// Beside blanks lie golden apples, which mean nothing there.
Ints windowOf(const Ints& middle) {
  // Three rows of three cells: {1, -1, 2} becomes -1 23 -1 / 1 -1 2 / -1 23 -1.
  Ints window(9, -1);
  for (std::size_t reel = 0; reel < 3; ++reel) {
    window[3 + reel] = middle[reel];
    if (middle[reel] == -1) window[reel] = window[6 + reel] = 23;
  }
  return window;
}

std::string answer(const Orchard& upper, const Orchard& lower, int big = 0) {
  // A set that pays nothing names no line either, so the answer doesn't claim a winning line
  // without a win.
  const auto result = [](const Orchard& own) {
    return Result{.window = windowOf(own.middle),
                  .pays = own.multiple,
                  .lines = own.multiple > 0 ? Ints{own.line} : Ints{}};
  };
  return spin({.big = big, .sets = {result(upper), result(lower)}});
}

struct Round {
  const char* name;
  Orchard upper, lower;
  std::string shown, lit;  // the middle rows; a # for each cell that is lit
};

// A picture that crosses also stays where it was. With 5 1 2 above 0 3 5, the 5 of the first reel
// goes down and that of the last goes up, which gives 5 1 5 / 5 3 5. Where both rows have it on
// the same reel nothing changes, but both cells light.
const std::vector<Round> rounds{
    {"nothing", {{0, 1, 2}}, {{-1, -1, -1}}, "0 1 2 / -1 -1 -1", "... ..."},
    {"three above", {{1, 1, 1}, 120}, {{2, 3, 4}}, "1 1 1 / 2 3 4", "### ..."},
    {"three in both", {{4, 4, 4}, 10}, {{3, 3, 3}, 30}, "4 4 4 / 3 3 3", "### ###"},
    {"a basket goes down", {{5, 1, 2}, 1}, {{0, 3, 4}, 1}, "5 1 2 / 5 3 4", "#.. #.."},
    {"a barrow goes up, between blanks", {{1, -1, 2}, 1}, {{0, 6, 4}, 1}, "1 6 2 / 0 6 4", ".#. .#."},
    {"one each way", {{5, 1, 2}, 1}, {{0, 3, 5}, 1}, "5 1 5 / 5 3 5", "#.# #.#"},
    {"both have one", {{5, 1, 2}, 1}, {{5, 3, 4}, 1}, "5 1 2 / 5 3 4", "#.. #.."},
};

struct S047Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S047", answers);
    sets = dynamic_cast<KitSlot*>(table->slot.get())->sets();
    table->slot->ChangeBetting(0);  // 100 coins a set
  }
  std::string shown() const {
    Ints rows;
    for (const auto* set : sets) {
      for (int reel = 0; reel < 3; ++reel) rows.push_back(set->cellAt(1, reel)->Index);
    }
    return fmt::format("{} {} {} / {} {} {}", rows[0], rows[1], rows[2], rows[3], rows[4], rows[5]);
  }
  std::string lit() const {
    std::string cells;
    for (const auto* set : sets) {
      if (!cells.empty()) cells += ' ';
      for (int reel = 0; reel < 3; ++reel)
        cells += set->cellAt(1, reel)->Equals(Symbol::States::Win) ? '#' : '.';
    }
    return cells;
  }
  // How far the faintest picture can be seen.
  float faintest() const {
    // Starts at 1, so the result is lower only if some picture is partly faded.
    float least = 1;
    for (const auto* set : sets) {
      for (const auto& picture : set->object().all<engine::Image>(false))
        least = std::min(least, picture->color.a);
    }
    return least;
  }

  std::unique_ptr<MachineGame> table;
  std::vector<KitReelMachine*> sets;
};

TEST_F(S047Test, WhatGoesOverTakesItsColumnAlongBeforeAnythingLights) {
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(answer(round.upper, round.lower));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const std::uint64_t before = myInfo().Chip(), won = (round.upper.multiple + round.lower.multiple) * 100;
    table->press();
    // Stops as soon as both sets have landed, before rests() lets the round play out. A cell that
    // lit before the crossing would be caught here.
    ASSERT_TRUE(table->until([&] { return sets[0]->IsStoppedAllReels() && sets[1]->IsStoppedAllReels(); }));
    EXPECT_EQ(lit(), "... ...");
    EXPECT_EQ(faintest(), 1);  // also what has made room in an earlier round
    ASSERT_TRUE(table->rests());
    table->game.frame();
    EXPECT_EQ(shown(), round.shown);
    EXPECT_EQ(lit(), round.lit);
    table->game.run(1.25f);
    for (const KitReelMachine* set : sets) EXPECT_EQ(set->normalWin->isStartNumberEffect, set->IsWin());
    if (won > 0) {
      EXPECT_EQ(table->text("SingleLineText_/Text"), "YOU WON! " + Util::AddComma(won));
    } else {
      EXPECT_EQ(table->text("SingleLineText_/Text"), "Press Spin to Play");
    }
    ASSERT_TRUE(table->isPlayersTurn());
    // Each set costs its own 100 coins. Three in both, for example, costs 200 and wins (10 + 30) x
    // 100 = 4,000.
    EXPECT_EQ(myInfo().Chip(), before - 200 + won);
    EXPECT_EQ(lit(), round.lit);
  }
}

TEST_F(S047Test, OneOfThemCelebratesAJackpotForBoth) {
  // The jackpot's 50,000 are coins, while the lower set's 10 is multiplied by the bet: 50,000 + 10
  // x 100 = 51,000, celebrated in one popup.
  open({answer({{23, 23, 23}, 50'000, 100}, {{4, 4, 4}, 10}, 3), answer({{0, 1, 2}}, {{1, 2, 3}})});
  // Anything but 0 will do, so that the restart can be seen below.
  slotInfo().jackpotList = {777};
  table->press();
  ASSERT_TRUE(table->rests());
  table->game.frame();
  EXPECT_EQ(lit(), "### ###");
  EXPECT_TRUE(table->part("BlinkText")->active());  // "UNBELIEVABLE!"
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(table->text("Win/Value"), "51,000");
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 51'000u);
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();  // no second popup comes in between
  EXPECT_FALSE(slotInfo().IsStartSpin);
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S047Test, BothHoldTheirLastReelForAThirdGoldenAppleOfTheLowerOne) {
  // The pair of 23s lies in the lower set first and in the upper one next, and only the lower one
  // is a reason to hold. In the second round the wait runs out and the upper set's last reel has
  // stopped by then.
  open({answer({{0, 1, 2}}, {{23, 23, 1}}), answer({{23, 23, 2}}, {{0, 1, 2}})});
  for (const bool hopes : {true, false}) {
    SCOPED_TRACE(hopes);
    table->press();
    EXPECT_EQ(
        table->until([&] { return table->part("Frame2")->get<engine::Animator>()->getBool("IsRainbow"); }, 3),
        hopes);
    EXPECT_EQ(sets[0]->reels[2]->isSpinning, hopes);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(table->part("Frame2")->get<engine::Animator>()->getBool("IsRainbow"));
  }
}

TEST(S047Server, PaysForWhatLights) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 47}, {"BT", 500}});
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    Ints window = windowOf(round.upper.middle);
    const Ints lower = windowOf(round.lower.middle);
    // The server takes both windows as one list of 18 cells, the upper set's nine first.
    window.insert(window.end(), lower.begin(), lower.end());
    server.control({{"do", "next window"}, {"value", window}});
    const auto results =
        server.send("slot_spin.php?ex", {{"SI", 47}, {"BT", 500}, {"BD", 0}, {"AT", "N"}})["SP"];
    EXPECT_EQ(results[0]["DV"], round.upper.multiple);
    EXPECT_EQ(results[1]["DV"], round.lower.multiple);
    // The lower window comes back as it was dealt, without what crosses over from the upper one;
    // only the payment tells of that.
    EXPECT_EQ(results[1]["SB"], lower);
  }
}

}  // namespace
}  // namespace tessarine
