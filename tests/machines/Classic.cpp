// What the classic machines pay for: a window at the reels' side and at the server's.
#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/kit/ClassicReelMachine.h"

namespace tessarine {
namespace {

// The table below fills this by position, so the order of the fields matters.
struct Win {
  // Used only to name the case when a check fails.
  const char* name;
  // Times the bet: 40 at a bet of 100 pays 4,000 coins.
  int multiple;
  // Nine cells, -1 for a blank.
  Ints window;
  std::string lit;          // row by row
  int stops = -1;           // reels from the left that land with a special sound, where the machine has some
  bool raisesHope = false;  // for the last one
};

// Puts three symbols into the middle row between blanks. For example row(1, 0, 4, 5, "#..")
// expects one times the bet and "... #.. ...", where # is a lit cell and a dot a dark one.
Win row(int multiple, int first, int second, int third, const std::string& lit, int stops = -1,
        bool raisesHope = false) {
  return {"",    multiple,  {-1, -1, -1, first, second, third, -1, -1, -1}, "... " + lit + " ...",
          stops, raisesHope};
}

// By machine number. The same cases are played on the reels and asked of the server, so a changed
// one has to hold for both. Cases with multiple 0 matter as much: they show what must not pay.
// Machines 36, 48, 56 and 59 leave stops at -1, which skips the sound checks. In the diagonals
// case of 59 the wild 20 sits in the centre and completes both 7 20 7 and 6 20 6, so five cells
// light up.
const std::map<int, std::vector<Win>> machines{
    {36,  // the first two bells pay alone; whatever else pays is the whole row
     {row(0, 3, 4, 5, "..."), row(40, 5, 5, 5, "###"), row(1, 0, 4, 5, "#.."), row(3, 0, 20, 3, "##."),
      row(8, 0, 1, 20, "###"), row(2, 4, -1, 1, "..#"), row(60, 6, 20, 6, "###"), row(0, 5, 41, 6, "...")}},
    {38,
     {row(0, 0, 4, 4, "...", 0), row(3, 0, 1, 2, "###", 0), row(20, 4, 3, 4, "###", 1),
      row(1, 41, 2, 4, "#..", 1), row(3, 41, 2, 3, "###", 1), row(10, 41, 20, 1, "###", 1, true),
      row(100, 20, 41, 4, "###", 3, true), row(100, 41, 42, 4, "###", 2, true),
      row(1, 41, 20, -1, "#..", 1, true), row(4, -1, 42, 41, ".##", 0)}},
    {39,
     {row(30, 3, 3, 3, "###", 0), row(6, 41, 3, 2, "###", 1), row(1, 41, 4, 2, "#..", 1, true),
      row(40, 3, 41, 4, "###", 0), row(16, 41, 44, 0, "###", 2, true), row(160, 20, 41, 4, "###", 3, true),
      row(900, 42, 20, 41, "###", 1, true), row(0, 23, 23, 4, "...", 2, true),
      row(0, 4, 23, 4, "...", 1, true), row(0, 21, 20, 20, "...", 0), row(3, -1, 43, 42, ".##", 0)}},
    {48,
     {{"loss", 0, {-1, -1, -1, 1, 0, 3, -1, -1, -1}, "... ... ..."},
      {"three alike", 10, {-1, -1, -1, 1, 1, 1, -1, -1, -1}, "... ### ..."},
      {"bars of all kinds", 3, {-1, -1, -1, 3, 1, 2, -1, -1, -1}, "... ### ..."},
      {"a cherry above the row", 2, {-1, 4, -1, 1, -1, 3, -1, 2, -1}, ".#. ... ..."},
      {"three cherries", 50, {-1, -1, -1, 4, 4, 4, -1, -1, -1}, "... ### ..."},
      {"a wild alone", 2, {-1, -1, -1, 0, 20, 3, -1, -1, -1}, "... .#. ..."},
      {"a wild between bars", 3, {-1, -1, -1, 2, 20, 3, -1, -1, -1}, "... ### ..."},
      {"a wild among sevens", 75, {-1, -1, -1, 0, 20, 0, -1, -1, -1}, "... ### ..."},
      {"a wild and two cherries", 7, {-1, -1, 4, 4, 20, -1, -1, -1, 2}, "..# ##. ..."}}},
    {49,  // points pay by themselves, all else is the whole row
     {row(0, 1, -1, 3, "...", 0), row(1, 1, 0, 3, "###", 0), row(20, 3, 20, 3, "###", 0),
      row(2, 43, 1, 2, "#..", 0), row(5, -1, 41, 43, ".##", 0), row(5, 42, 42, 4, "##.", 0, true),
      row(0, 41, 20, 1, "...", 0)}},
    {56,
     {{"loss", 0, {5, -1, -1, -1, 2, 3, 1, -1, -1}, "... ... ..."},
      {"three alike", 10, {-1, -1, -1, 1, 1, 1, -1, -1, -1}, "... ### ..."},
      {"a wild among them", 25, {-1, -1, -1, 3, 20, 3, -1, -1, -1}, "... ### ..."},
      {"a cherry alone", 1, {-1, -1, -1, 1, 0, 2, -1, -1, -1}, "... .#. ..."},
      {"a cherry and a wild", 5, {-1, -1, -1, 1, 0, 20, -1, -1, -1}, "... .## ..."},
      {"two diamonds", 1, {5, -1, 1, -1, 2, -1, 3, -1, 5}, "#.. ... ..#"},
      {"a wild is no diamond", 1, {-1, -1, -1, 5, 20, 5, -1, -1, -1}, "... #.# ..."},
      {"five diamonds", 80, {5, 5, 5, -1, -1, -1, 5, 5, 1}, "### ... ##."},
      {"two diamonds and a cherry", 2, {5, -1, 1, -1, 0, -1, 3, -1, 5}, "#.. .#. ..#"}}},
    {59,  // rows and diagonals; three points and more beside them, wherever they lie
     {{"loss", 0, {0, 1, 2, 3, 4, 5, 6, 7, 0}, "... ... ..."},
      {"a row", 6, {0, 0, 0, 3, 4, 5, 6, 7, 1}, "### ... ..."},
      {"a wild in both diagonals", 255, {7, 1, 6, 3, 20, 4, 6, 2, 7}, "#.# .#. #.#"},
      {"two points", 0, {41, 1, 2, 3, 41, 5, 6, 7, 0}, "... ... ..."},
      {"three points", 2, {41, 1, 2, 3, 4, 42, 6, 7, 0}, "#.. ..# ..."},
      {"four points and a row", 15, {43, 0, 1, 2, 2, 2, 4, 5, 41}, "#.. ### ..#"}}},
};

struct ClassicTest : testing::TestWithParam<int> {
  // A number that is not in the table throws here, before the test body starts.
  const std::vector<Win>& wins = machines.at(GetParam());
};

TEST_P(ClassicTest, LightsWhatItPaysFor) {
  std::vector<std::string> answers;
  // One answer for each case in the order of the table, so that each press in the loop below gets
  // the answer of its own case.
  for (const Win& win : wins) answers.push_back(spin({win.window, win.multiple}));
  MachineGame table(fmt::format("S{:03}", GetParam()), answers);
  const auto set = table.root->getInChildren<ClassicReelMachine>();
  // Has to come before the first press, since the expected win is counted at 100 coins a multiple.
  table.slot->ChangeBetting(0);  // 100 coins
  for (const Win& win : wins) {
    SCOPED_TRACE(fmt::format("{} {}", win.name, fmt::join(win.window, " ")));
    // Taken before the press, because the bet is part of what is checked.
    const std::uint64_t before = myInfo().Chip();
    table.press();
    ASSERT_TRUE(table.rests());
    // One more frame after the reels have come to rest, before the states of the symbols are read.
    table.game.frame();
    EXPECT_EQ(MachineGame::lit(*set, Symbol::States::Win), win.lit);
    if (win.stops >= 0) {
      EXPECT_EQ(set->SpecialSoundIndex, win.stops);
      EXPECT_EQ(set->SymbolLineEffect, win.raisesHope);
    }
    // The coins are compared only once the player may spin again.
    ASSERT_TRUE(table.isPlayersTurn());
    // A multiple of 40 must leave 100 coins less for the bet and 4,000 more for the win. The
    // balance in the answer plays no part.
    EXPECT_EQ(myInfo().Chip(), before - slotInfo().TotalBet + static_cast<std::uint64_t>(win.multiple) * 100);
  }
}

// Pictures are larger than a row, and those above and below the window can be seen, too.
TEST_P(ClassicTest, BlanksKeepPicturesApart) {
  if (GetParam() == 59) GTEST_SKIP() << "its rows are all full";
  // Two opposite windows: pictures only in the middle row, or only above and below it.
  const std::string inRow = spin({{-1, -1, -1, 1, 2, 3, -1, -1, -1}, 0});
  const std::string beside = spin({{1, 2, 3, -1, -1, -1, 3, 1, 2}, 0});
  // This order covers each change between the two windows, including from one to itself, since the
  // cells of the last round are still on the reels when the next begins.
  MachineGame table(fmt::format("S{:03}", GetParam()), {inRow, beside, beside, inRow, inRow, beside});
  const auto set = table.root->getInChildren<ClassicReelMachine>();
  for (int round = 0; round < 6; ++round) {
    SCOPED_TRACE(round);
    table.press();
    table.game.run(0.5f);
    // Rounds 0 and 3 are stopped by hand, the others run out by themselves, so both ways of
    // landing are covered.
    if (round % 3 == 0) table.press("StopButton");
    ASSERT_TRUE(table.rests());
    for (const auto& reel : set->reels) {
      // Sorted by height, as the list need not be in the order seen. Cells at the same height
      // would fall together, so the size of 5 also proves that none overlap.
      std::map<float, int> byHeight;
      for (const auto& cell : reel->symbolList) byHeight[cell->object().position().y] = cell->Index;
      ASSERT_EQ(byHeight.size(), 5u);
      // Starts at the second cell so that there is a neighbour to compare with. Two blanks side by
      // side are allowed, two pictures are not.
      for (auto above = std::next(byHeight.begin()); above != byHeight.end(); ++above) {
        EXPECT_TRUE(above->second == -1 || std::prev(above)->second == -1)
            << "reel " << reel->index << " at " << above->first;
      }
    }
    ASSERT_TRUE(table.isPlayersTurn());
  }
}

TEST_P(ClassicTest, IsPaidForWhatLights) {
  RunningServer server;
  server.signIn();
  // The machine is chosen, with the same bet as in the spins, before the first of them.
  server.send("slot_select.php", {{"SI", GetParam()}, {"BT", 1000}});
  for (const Win& win : wins) {
    SCOPED_TRACE(fmt::format("{} {}", win.name, fmt::join(win.window, " ")));
    // Fixes the window of the next spin, which would otherwise be the server's choice; it is set
    // anew for each case.
    server.control({{"do", "next window"}, {"value", win.window}});
    // These two machines are asked through the other form of the request.
    const bool isEx = GetParam() == 36 || GetParam() == 59;
    const auto answer = server.send(isEx ? "slot_spin.php?ex" : "slot_spin.php",
                                    {{"SI", GetParam()}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}});
    // Where the answer has records, the win is in the first of them, otherwise at the top. DV is a
    // multiple and not coins, so the bet of 1,000 does not enter.
    EXPECT_EQ(answer.contains("SP") ? answer["SP"][0]["DV"] : answer["DV"], win.multiple);
  }
}

// Takes the numbers from the table, so a machine added there is tested without a change here. The
// names end in the machine, such as S036, and must stay unique and free of signs that googletest
// does not accept.
INSTANTIATE_TEST_SUITE_P(Machines, ClassicTest, testing::ValuesIn([] {
                           Ints numbers;
                           for (const auto& [number, wins] : machines) numbers.push_back(number);
                           return numbers;
                         }()),
                         [](const auto& test) { return fmt::format("S{:03}", test.param); });

}  // namespace
}  // namespace tessarine
