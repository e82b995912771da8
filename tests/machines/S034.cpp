/*
 * Plays the machine S034 on recorded answers, then asks the running server for what it pays. A
 * number from 7 to 11 in the centre starts a fever: a reel of its own takes the middle place,
 * climbs to that number and gives way again, and the win may show only then. isClimbing() tells
 * the tests when that starts and ends. Other tests check that the reel, the spin button and auto
 * play come back afterwards, and when the last reel is held. open() has to come first where a
 * table is used.
 */
#include "machines/S034/S034.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S034/S034FeverReel.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const std::string loss = spin({row(1, 0, 3)});

struct S034Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S034", answers);
    set = dynamic_cast<S034ReelMachine*>(dynamic_cast<S034*>(table->slot.get())->reelMachine.get());
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // The fever reel's object is active just for the climb, so this marks both its start and its
  // end.
  bool isClimbing() const { return set->FeverReel->object().active(); }
  // The middle row, with a # behind each cell that is lit.
  std::string middle() const {
    std::string cells;
    for (int reel = 0; reel < 3; ++reel) {
      const auto cell = set->cellAt(1, reel);
      cells += fmt::format("{}{} ", cell->Index, cell->Equals(Symbol::States::Win) ? "#" : "");
    }
    return cells;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S034ReelMachine> set;
};

TEST_F(S034Test, PaysAFeverOnceTheClimbIsOver) {
  // The temperature is the code dealt in the centre, the sides are its neighbours, and row is what
  // middle() must read after the climb.
  struct Fever {
    int temperature, multiple;
    Ints sides;
    const char* row;
  };
  // A 20 beside the 11 raises the expected win from 6 to 10. In the last round the whole row is
  // lit, since 5, 9 and 20 come with 7 where a 9 alone has 4.
  const std::vector<Fever> fevers{{7, 2, {-1, -1}, "-1 7# -1 "}, {8, 3, {5, -1}, "5 8# -1 "},
                                  {9, 4, {0, 4}, "0 9# 4 "},     {10, 5, {2, 23}, "2 10# 23 "},
                                  {11, 6, {3, 3}, "3 11# 3 "},   {11, 10, {-1, 20}, "-1 11# 20 "},
                                  {9, 7, {5, 20}, "5# 9# 20# "}};  // not what it pays: the whole row has won
  std::vector<std::string> answers;
  for (const Fever& fever : fevers) {
    answers.push_back(spin({row(fever.sides[0], fever.temperature, fever.sides[1]), fever.multiple}));
  }
  open(answers);
  for (const Fever& fever : fevers) {
    SCOPED_TRACE(fever.row);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    ASSERT_TRUE(table->until([&] { return isClimbing(); }));
    // While the climb runs the centre cell shows the marker, so the outcome isn't given away.
    EXPECT_EQ(set->cellAt(1, 1)->Index, S034FeverReel::marker);
    int highest = 0;  // in the middle
    // The condition doubles as a probe that runs while the test waits: it notes the highest step
    // on which the reel stood still, and fails if a win shows before the climb has ended. For 11
    // the highest step seen is 10.
    ASSERT_TRUE(table->until(
        [&] {
          if (!set->FeverReel->isSpinning)
            highest = std::max(highest, set->FeverReel->GetStopSymbol(1)->Index % 12);
          EXPECT_FALSE(isClimbing() && table->slot->isWin);
          return !isClimbing();
        },
        60));
    EXPECT_EQ(highest, std::min(fever.temperature, 10));  // the last step to the top is a clip's
    table->game.frame();
    EXPECT_EQ(middle(), fever.row);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(myInfo().Chip(), before - 100 + static_cast<std::uint64_t>(fever.multiple) * 100);
  }
}

// A fever that wins nothing itself ends as any other; so does one beside three jackpot symbols.
TEST_F(S034Test, GivesTheReelAndTheButtonBackWhateverAFeverWins) {
  // The first spin is a fever that pays nothing, the second has three 23 and pays 70,000 coins
  // outright. The third isn't reached, as 99 coins can't pay the bet of 100.
  open({spin({row(1, 8, 3)}), spin({.window = {23, -1, 23, -1, 7, -1, 23, -1, 1}, .pays = 70'000, .big = 3}),
        loss});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_FALSE(slotInfo().IsRemainBonusGames());
  EXPECT_TRUE(set->reels[1]->object().active());

  table->press();
  ASSERT_TRUE(table->until([&] { return isClimbing(); }));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 70'000u);  // coins, whatever the bet
  EXPECT_FALSE(isClimbing());
  ASSERT_TRUE(table->isPlayersTurn());

  myInfo().Chip(99);
  // The log entry shows that the button took the press again.
  table->press();
  table->game.expectLog("AllinBonus");
}

TEST_F(S034Test, PlaysOnByItselfAfterAFeverAndItsStopButtonDoesNotReachTheClimb) {
  open({spin({row(-1, 7, -1), 2}), loss});
  table->hold("SpinButton", 1.25f);
  ASSERT_TRUE(slotInfo().IsAutoPlay);
  ASSERT_TRUE(table->until([&] { return isClimbing(); }));
  ASSERT_TRUE(table->until([&] { return !isClimbing(); }));
  // A copy, because the counter itself moves on. A change without another press means that auto
  // play has taken the next answer.
  const int line = *Slot::JsonDataLine;
  EXPECT_TRUE(table->until([&] { return *Slot::JsonDataLine != line; }));
}

TEST_F(S034Test, HoldsTheLastReelForAThirdSeven) {
  struct Case {
    Ints row;
    bool hopes;
  };
  // Two of 5 or 20 raise hope, and so do two 23; a 20 does not stand in for a 23, and a pair of 4
  // is not enough.
  const std::vector<Case> cases{
      {{5, 20, 1}, true}, {{23, 23, 1}, true}, {{23, 20, 1}, false}, {{5, 23, 1}, false}, {{4, 4, 1}, false}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    answers.push_back(spin({row(one.row[0], one.row[1], one.row[2])}));
  }
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.row, " ")));
    table->press();
    // until() fails when the reels still turn after 4 seconds, so a failed wait means that the
    // last reel was held.
    EXPECT_EQ(!table->until([] { return slotInfo().IsStartSpin; }, 4), one.hopes);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST(S034Server, PaysFeversAloneAndJackpotsAnywhere) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 34}, {"BT", 1000}});
  const std::vector<std::pair<Ints, int>> rounds{
      {row(5, 9, 5), 4}, {row(20, 7, 20), 2}, {row(23, 23, 20), 0}, {row(4, 20, 4), 50}};
  const auto pays = [&](const Ints& window) {
    // The window holds for the spin that follows, so it is set before each one.
    server.control({{"do", "next window"}, {"value", window}});
    return server.send("slot_spin.php", {{"SI", 34}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}})["DV"].get<int>();
  };
  for (const auto& [window, multiple] : rounds) EXPECT_EQ(pays(window), multiple);
  // Three 23 in corners, on no common line, still pay at least a million. The rounds above expect
  // small multiples instead, such as 4 for a 9 between two 5s.
  EXPECT_GE(pays({23, -1, -1, -1, 2, 1, 23, -1, 23}), 1'000'000);
}

}  // namespace
}  // namespace tessarine
