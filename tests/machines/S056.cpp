#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;

std::string answer(int multiple, const Ints& window, int kind = -1) {
  return fmt::format(
      R"({{"EC":0,"DV":{},"SB":[{}],"WL":[],"LC":[],"JC":[500],"JD":[1000],"VXP":[0,100],"BWKD":{}}})",
      multiple, fmt::join(window, ","), kind);
}

struct Round {
  const char* name;
  int multiple;
  Ints window;
  std::string lit;
};

const std::vector<Round> rounds{
    {"loss", 0, {5, -1, -1, -1, 2, 3, 1, -1, -1}, "... ... ... "},
    {"three alike", 10, {-1, -1, -1, 1, 1, 1, -1, -1, -1}, "... ### ... "},
    {"a wild among them", 25, {-1, -1, -1, 3, 20, 3, -1, -1, -1}, "... ### ... "},
    {"a cherry alone", 1, {-1, -1, -1, 1, 0, 2, -1, -1, -1}, "... .#. ... "},
    {"a cherry and a wild", 5, {-1, -1, -1, 1, 0, 20, -1, -1, -1}, "... .## ... "},
    {"two diamonds", 1, {5, -1, 1, -1, 2, -1, 3, -1, 5}, "#.. ... ..# "},
    {"a wild is no diamond", 1, {-1, -1, -1, 5, 20, 5, -1, -1, -1}, "... #.# ... "},
    {"five diamonds", 80, {5, 5, 5, -1, -1, -1, 5, 5, 1}, "### ... ##. "},
    {"two diamonds and a cherry", 2, {5, -1, 1, -1, 0, -1, 3, -1, 5}, "#.. .#. ..# "},
};

struct S056Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S056", answers);
    set = table->part("Reels")->get<ReelMachine>();
    table->slot->ChangeBetting(0);  // 100 coins
  }
  void spin() { table->press("SpinButton"); }
  bool says(const std::string& state) const {
    return table->part("Machine")->get<engine::Animator>()->isState("S056_Billboard_" + state);
  }
  // The window, row by row, with a # for each cell that is lit.
  std::string lit() const {
    std::string cells;
    for (int row = 0; row < 3; ++row) {
      for (int reel = 0; reel < 3; ++reel)
        cells += set->cellAt(row, reel)->Equals(Symbol::States::Win) ? '#' : '.';
      cells += ' ';
    }
    return cells;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<ReelMachine> set;
};

TEST_F(S056Test, LightsWhatItPaysFor) {
  std::vector<std::string> answers;
  for (const Round& round : rounds)
    answers.push_back(answer(round.multiple, round.window, round.multiple > 0 ? 0 : -1));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const std::uint64_t before = myInfo().Chip();
    spin();
    ASSERT_TRUE(table->rests());
    table->game.frame();
    EXPECT_EQ(lit(), round.lit);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(myInfo().Chip(), before - 100 + static_cast<std::uint64_t>(round.multiple) * 100);
    EXPECT_EQ(table->text("Win/Value"), Util::AddComma(round.multiple * 100));
  }
}

TEST(S056Server, PaysForWhatLights) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 56}, {"BT", 1000}});
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    server.control({{"do", "next window"}, {"value", round.window}});
    EXPECT_EQ(server.send("slot_spin.php", {{"SI", 56}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}})["DV"],
              round.multiple);
  }
}

TEST_F(S056Test, SixDiamondsWinTheJackpotInCoins) {
  open({answer(250'000, {5, 5, 5, -1, -1, -1, 5, 5, 5}, 3)});
  slotInfo().jackpotList = {777};
  spin();
  ASSERT_TRUE(table->rests());
  table->game.frame();
  EXPECT_TRUE(says("Any6_On"));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  EXPECT_EQ(table->text("Win/Value"), "250,000");
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S056Test, HoldsTheLastReelForMoreThanThreeDiamondsUntilThePlayerStopsIt) {
  const Ints window{5, 5, 1, -1, -1, -1, 5, 5, 2};
  open({answer(12, window, 0), answer(12, window, 0)});
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    spin();
    ASSERT_TRUE(table->until([&] { return says("345"); }, 4));
    EXPECT_FALSE(table->until([] { return slotInfo().IsStartSpin; }, 2.5f));
    if (stops) table->press("StopButton");
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 0.75f), stops);
    ASSERT_TRUE(table->rests());
    table->game.frame();
    EXPECT_TRUE(says("Any4_On"));
    EXPECT_EQ(MachineGame::window(*set), window);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
