/*
 * Checks the bars of S049, pictures 41, 42 and 43, which count 1, 2 and 3 points: what they win,
 * how they light up and sound as the reels land, and the staged spins that AD_SPIN switches on.
 * The helpers turn the middle row's cells and the reels' frames into one character per reel, so a
 * moment within a spin can be awaited or compared as a short text.
 */
#include "machines/S049/S049.h"

#include "engine/Animation.h"
#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

struct S049Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S049", answers);
    set = dynamic_cast<S049ReelMachine*>(dynamic_cast<S049*>(table->slot.get())->reelMachine.get());
    table->slot->ChangeBetting(0);  // 100 coins
  }
  engine::Animator& animator(const std::string& part) const {
    return *table->part(part)->get<engine::Animator>();
  }
  // What the middle cells show, and their frames.
  std::string cells() const {
    // An exclamation mark is a cell lit while the spin is still going on, a # one that has won,
    // and a dot stands for the rest.
    std::string states;
    for (int reel = 0; reel < 3; ++reel) {
      const auto state = set->cellAt(1, reel)->state;
      states += state == Symbol::States::PreWin ? '!' : state == Symbol::States::Win ? '#' : '.';
    }
    return states;
  }
  // Asks for one flag at a time, as a spin can have IsHold on two frames and IsRainbow on the
  // third at once.
  std::string frames(const char* flag) const {
    std::string lit;
    for (int reel = 0; reel < 3; ++reel)
      lit += animator(fmt::format("Frame{}", reel)).getBool(flag) ? '#' : '.';
    return lit;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S049ReelMachine> set;
};

TEST_F(S049Test, PointsWinJackpots) {
  struct Jackpot {
    std::string answer;
    std::uint64_t coins;
    WinType popup;
    int points, restarted;
    std::string frames, words;
  };
  // 43 and 42 make 3 + 2 = 5 points, 41 to 43 make 6 and three 43s make 9. The first two pay 50 x
  // 100 and 30 x 100, the last is given in coins. For restarted, -1 means no meter, as it equals
  // no index in the loop below.
  const std::vector<Jackpot> jackpots{
      {spin({.window = row(43, 42, 5), .pays = 50, .big = 1}), 5'000, WinType::Symbol5Jackpot, 5, -1, "##.",
       "Congratulations!!!"},
      {spin({row(41, 42, 43), 30}), 3'000, WinType::Symbol6Jackpot, 6, -1, "###", "Press Spin to Play"},
      {spin({.window = row(43, 43, 43), .pays = 1'000'000, .big = 1, .lines = {102}}), 1'000'000,
       WinType::Symbol9Jackpot, 9, 2, "###", "Congratulations!!!"},
  };
  std::vector<std::string> answers;
  for (const Jackpot& one : jackpots) answers.push_back(one.answer);
  open(answers);
  for (const Jackpot& one : jackpots) {
    SCOPED_TRACE(one.points);
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(animator("Board").getInteger("Index"), one.points);
    EXPECT_EQ(frames("IsJackpot"), one.frames);
    EXPECT_EQ(cells(), one.frames);
    ASSERT_TRUE(table->celebrated());
    EXPECT_EQ(GUIManager::Instance().win_type, one.popup);
    EXPECT_EQ(GUIManager::Instance().win_chip, one.coins);
    ASSERT_TRUE(table->isPlayersTurn());
    // The board is back at 0 by the player's turn, so the points of one round can't be taken for
    // those of the next.
    EXPECT_EQ(animator("Board").getInteger("Index"), 0);
    EXPECT_EQ(table->text("SingleLineText_/Text"), one.words);
    // Looks at five meters, so one that restarts by mistake is noticed too. Nine points should
    // stay last in the list, because a meter once emptied might still read 0 in a later round.
    for (int meter = 0; meter < 5; ++meter)
      EXPECT_EQ(slotInfo().jackpotList[meter] == 0, meter == one.restarted);
  }
}

// One lights up alone; four points on the first two hold the last reel.
TEST_F(S049Test, BarsLightUpAsTheyLand) {
  open({spin({row(43, 2, 1)}), spin({row(43, 41, 1)}), spin({row(1, 42, 43)})});
  // Small steps, since a state that lasts only briefly could fall between two coarse frames.
  table->frameTime = 1 / 60.0f;
  table->press();
  ASSERT_TRUE(table->until([&] { return frames("IsHold") == "#.."; }));
  EXPECT_EQ(cells(), "!..");
  ASSERT_TRUE(table->isPlayersTurn());

  table->press();
  ASSERT_TRUE(table->until([&] { return frames("IsRainbow") == "..#"; }));
  EXPECT_EQ(frames("IsHold"), "##.");
  EXPECT_EQ(cells(), "!!.");
  EXPECT_FALSE(table->until([] { return slotInfo().IsStartSpin; }, 3));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(cells(), "...");

  table->press();
  // With no bar on the first reel the other two still get their frames, but their cells don't
  // light.
  ASSERT_TRUE(table->until([&] { return frames("IsHold") == ".##"; }));
  EXPECT_EQ(cells(), "...");
}

// After a press all that still turn land together, each with its own sound but the last one.
TEST_F(S049Test, BarsAreHeardAsTheyLand) {
  const std::string window = spin({row(1, 41, 41)});
  open({window, window});
  table->frameTime = 1 / 60.0f;
  std::string heard;
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.operation != "play") return;
    if (entry.name == "se_reelstop") heard += "reel ";
    if (entry.name == "se_specialstop") heard += "bar ";
  });
  for (const bool stops : {false, true}) {
    table->press();
    if (stops) table->press("StopButton");
    ASSERT_TRUE(table->isPlayersTurn());
    // Left alone, each of the two bars has its own sound. After a stop the middle reel sounds like
    // any other and only the last gives the bar's.
    EXPECT_EQ(std::exchange(heard, {}), stops ? "reel reel bar " : "reel bar bar ");
  }
}

// Without coins for the second one the player may go on.
TEST_F(S049Test, PlaysTwoStagedSpinsAtOnePress) {
  open({spin({row(1, 2, 3)})});
  set->AD_SPIN = true;
  // IsStartSpin is false while the reels turn, hence the negation.
  const auto spins = [] { return !slotInfo().IsStartSpin; };
  const auto mayPress = [&] { return !spins() && table->slot->uiButton->InteractableSpinButton(); };
  for (const bool coversBoth : {true, false}) {
    SCOPED_TRACE(coversBoth);
    table->press();
    ASSERT_TRUE(table->rests());
    // The staged window has nothing to do with the 1 2 3 dealt above. It pays 5,000 without
    // counting as a jackpot.
    EXPECT_EQ(MachineGame::window(*set), row(42, 42, 42));
    EXPECT_EQ(slotInfo().WinTotalPayout, 5'000u);
    EXPECT_FALSE(slotInfo().IsWinJackpot);
    table->game.frame();
    EXPECT_EQ(cells(), "###");
    EXPECT_FALSE(mayPress());
    // One coin short of another bet, so the second spin can't begin by itself.
    if (!coversBoth) myInfo().Chip(slotInfo().TotalBet - 1);
    EXPECT_EQ(table->until(spins, 2), coversBoth);
    ASSERT_TRUE(table->until(mayPress));
    // Even when the coins suffice, no third spin may follow without a press.
    EXPECT_FALSE(table->until(spins, 3));
  }
}

}  // namespace
}  // namespace tessarine
