/*
 * Checks machine S043 from both sides: most tests play the game from prepared answers, and one
 * asks a running server what the same windows pay. Both use one table of rounds, so the payouts
 * the game shows and those the server reckons can't drift apart unnoticed. The remaining tests
 * follow the bar as it goes through a win, the jackpot, and the holding of the last reel.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

struct Round {
  const char* name;
  // What the whole window pays, in bets: 19 means 1,900 coins for a bet of 100.
  std::uint64_t multiple;
  Ints window;
  Ints lines;
};

constexpr int ribbon = 23;
const Round loss{"loss", 0, {-1, 0, -1, 1, -1, 3, -1, 0, -1}, {}};
const Round everything{"two lines and a firework", 19, {0, -1, 0, -1, 0, -1, 0, -1, 6}, {5, 6}};
// The two rounds above are copied in, so they have to be defined first. The order matters too: a
// later test takes the fireworks without a line as rounds[3].
const std::vector<Round> rounds{
    loss,
    {"three hats", 100, row(4, 4, 4), {1}},
    everything,
    {"fireworks alone", 35, {5, -1, 7, -1, 1, -1, 2, -1, 3}, {}},
    {"fireworks on a line count once", 15, row(5, 5, 5), {}},
    {"ribbons on a diagonal", 0, {ribbon, -1, 0, -1, ribbon, -1, 1, -1, ribbon}, {}},
};

std::string answer(const Round& round, int big = 0) {
  return spin({.window = round.window, .pays = round.multiple, .big = big, .lines = round.lines});
}

struct S043Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S043", answers);
    set = dynamic_cast<KitSlot*>(table->slot.get())->reelMachine;
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // What the bar says, with what is lit meanwhile, from now on.
  std::vector<std::string> story(std::size_t length) const {
    std::vector<std::string> story;
    // Each moment is noted only if it differs from the one before, so a text that comes round
    // again is listed again. If the wait runs out, the story is shorter than asked for and the
    // comparison fails.
    table->until([&] {
      const std::string now = MachineGame::lit(*set) + " " + table->text("SingleLineText_/Text");
      if (story.empty() || story.back() != now) story.push_back(now);
      return story.size() >= length;
    });
    return story;
  }
  bool isHeld() const { return table->part("Frame2")->get<engine::Animator>()->getBool("IsRainbow"); }

  std::string lastSound;
  std::unique_ptr<MachineGame> table;
  engine::Ref<KitReelMachine> set;
};

TEST_F(S043Test, PlaysAllLinesForOneBet) {
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(answer(round));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    EXPECT_EQ(myInfo().OldChip, before - 100);
    ASSERT_TRUE(table->isPlayersTurn());
    // Wins on several lines still cost a single bet of 100, so "two lines and a firework" leaves
    // the player 1,800 better off.
    EXPECT_EQ(myInfo().Chip(), before - 100 + round.multiple * 100);
  }
  myInfo().Chip(250);
  EXPECT_EQ(table->slot->GetLimitBet(), 1);
}

TEST(S043Server, PaysLinesAndFireworks) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 43}, {"BT", 1000}});
  // The window is set for the next spin only through the control call, so that call has to come
  // before each spin.
  const auto play = [&](const Ints& window) {
    server.control({{"do", "next window"}, {"value", window}});
    return server.send("slot_spin.php", {{"SI", 43}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}});
  };
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const auto answer = play(round.window);
    // The bet here is 1,000 and not 100, yet the number is the same: the server answers with the
    // multiple and not with coins.
    EXPECT_EQ(answer["DV"], round.multiple);
    EXPECT_EQ(answer["WL"], round.lines);
  }
  EXPECT_EQ(play({0, -1, 1, -1, 1, -1, ribbon, ribbon, ribbon})["WL"], Ints{100});
}

TEST_F(S043Test, ShowsLineByLineThenCountsTheFireworksAgainAndAgain) {
  open({answer(everything), answer(rounds[3], 1), answer(loss)});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  // The bar goes round and round, so the story must begin at a known point; otherwise its first
  // entry would depend on timing.
  ASSERT_TRUE(table->until([&] { return table->text("SingleLineText_/Text").starts_with("5Line"); }));
  EXPECT_THAT(story(5), testing::ElementsAre("..# .#. #.. 5Line 200", "#.# .#. ... 6Line 200",
                                             "... ... ..# Total Bet x 15 = 1,500",
                                             "#.# .#. #.# YOU WON! 1,900", "..# .#. #.. 5Line 200"));
  EXPECT_EQ(table->text("Win/Value"), "1,900");
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 3500u);
  ASSERT_TRUE(table->isPlayersTurn());
  ASSERT_TRUE(table->until([&] { return table->text("SingleLineText_/Text").starts_with("Total"); }));
  // Without a line to show, the bar only alternates between the count of the fireworks and the
  // sum.
  EXPECT_THAT(story(3),
              testing::ElementsAre("#.# ... ... Total Bet x 35 = 3,500", "#.# ... ... YOU WON! 3,500",
                                   "#.# ... ... Total Bet x 35 = 3,500"));
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(MachineGame::lit(*set), "... ... ...");
}

TEST_F(S043Test, TheAnswerNamesAJackpot) {
  const Ints row{ribbon, ribbon, ribbon, -1, -1, -1, 0, 1, 2};
  open({answer({"", 0, row, {}}), answer({"", 250'000, row, {100}}, 3)});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().jackpotList[0], 500);

  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(table->until([&] { return MachineGame::lit(*set) == "### ... ..."; }, 1));
  // The marquee is lit before the popup and has to be off again once the jackpot is celebrated.
  EXPECT_TRUE(table->part("Marquee")->get<engine::Animator>()->getBool("IsBigWin"));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);  // coins, whatever the bet
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  EXPECT_FALSE(table->part("Marquee")->get<engine::Animator>()->getBool("IsBigWin"));
  EXPECT_EQ(table->text("Win/Value"), "250,000");
}

TEST_F(S043Test, HoldsTheLastReelForAThirdRibbonInAnyRowUntilThePlayerStopsIt) {
  // The two ribbons lie in the bottom row of the first two reels, and the last reel has none, so
  // the hope is always in vain.
  const Ints window{0, 1, -1, -1, -1, 3, ribbon, ribbon, -1};
  open({answer({"", 0, window, {}}), answer({"", 0, window, {}})});
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.operation == "play") lastSound = entry.name;
  });
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until([&] { return isHeld(); }, 4));
    EXPECT_TRUE(table->until([&] { return MachineGame::lit(*set) == "... ... ##."; }, 0.1f));
    // Left alone, the reel must still be spinning after this whole wait.
    EXPECT_FALSE(table->until([] { return slotInfo().IsStartSpin; }, 2.5f));
    if (stops) table->press("StopButton");
    // The reel stops within 0.75 if the player pressed the button and goes on spinning if not; the
    // result of the wait therefore equals stops.
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 0.75f), stops);
    EXPECT_NE(SoundManager::Instance().IsFxSoundPlay("se_rainbow"), stops);
    ASSERT_TRUE(table->rests());
    // The stop of the reel has to be the last sound, so the suspense must not start again after
    // it.
    EXPECT_EQ(lastSound, "se_reelstop");
    EXPECT_FALSE(isHeld());
    EXPECT_EQ(MachineGame::lit(*set), "... ... ...");
    EXPECT_EQ(MachineGame::window(*set), window);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
