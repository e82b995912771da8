/*
 * Plays the machine S037 on recorded answers, from plain wins and point jackpots to auto play and
 * a lost network. open() builds the table and fetches root, set and the information bar, so it
 * comes before anything else. A typical test presses, waits for the reels to rest, celebrates a
 * popup if one is due, and then waits for the player's turn. Points are added up over the middle
 * row, where the rounds below give 41 one point, 42 two and 43 three. The last two tests switch
 * isOnLine on, so that the game no longer plays by its recorded answers.
 */
#include "machines/S037/S037.h"

#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Device.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/MeshUVAnimation.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/kit/TitleInformation.h"

namespace tessarine {
namespace {

using Bar = TitleInformation::State;

const std::string loss = spin({row(1, 2, 0)});

struct S037Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S037", answers);
    root = dynamic_cast<S037*>(table->slot.get());
    set = dynamic_cast<S037ReelMachine*>(root->reelMachine.get());
    bar = dynamic_cast<TitleInformation*>(root->uiInformation.get());
    root->ChangeBetting(0);  // 100 coins
  }
  // The state of the symbol that stopped in the middle of the reel: lit, dark, at base or waiting
  // for a win.
  Symbol::States middle(int reel) const { return set->reels[reel]->GetStopSymbol(1)->state; }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S037> root;
  engine::Ref<S037ReelMachine> set;
  engine::Ref<TitleInformation> bar;
};

TEST_F(S037Test, PaysByThePointsOnTheMiddleRow) {
  const auto none = WinType::None;
  struct Round {
    const char* name;
    std::string answer;
    std::uint64_t coins;
    WinType popup;
    // Index of the jackpot meter that must read 0 after the round; -1 stands for none.
    int restarted;  // meter
  };
  // 43 and 42 make five points and bring a popup even without a big win in the answer, while 43
  // and 41 make four and bring none. Six points that pay nothing stay a loss. Ordinary wins are
  // multiples of 100 coins; those with eight and nine points are given in coins.
  const std::vector<Round> rounds{
      {"loss", loss, 0, none, -1},
      {"points on a loss", spin({row(43, 43, 2)}), 0, none, -1},
      {"small win", spin({row(3, 3, 3), 10}), 1000, none, -1},
      {"four points", spin({row(43, 41, 2), 5}), 500, none, -1},
      {"big win", spin({.window = row(4, 20, 4), .pays = 200, .big = 1}), 20'000, WinType::BigWin, -1},
      {"five points", spin({row(43, 42, 2), 50}), 5'000, WinType::Symbol5Jackpot, -1},
      {"eight points", spin({.window = row(43, 43, 42), .pays = 1'000'000, .big = 1, .lines = {101}}),
       1'000'000, WinType::Symbol8Jackpot, 1},
      {"nine points for no meter", spin({.window = row(43, 43, 43), .pays = 7'000, .big = 1}), 7'000,
       WinType::Symbol9Jackpot, -1},
      {"loss again", loss, 0, none, -1},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(round.answer);
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    // The bet is off at once, before the answer has played out.
    EXPECT_EQ(myInfo().OldChip, before - slotInfo().TotalBet);
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().WinTotalPayout, round.coins);
    if (round.popup != none) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, round.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, round.coins);
    }
    ASSERT_TRUE(table->isPlayersTurn());
    for (int meter = 0; meter < 5; ++meter) {
      // Holds in both directions: the named meter is 0 and the others are not. The round after the
      // eight points expects its meter to be filled again.
      EXPECT_EQ(slotInfo().jackpotList[meter] == 0, meter == round.restarted);
    }
  }
  table->game.expectNoLog("Exception");
}

TEST_F(S037Test, LandsAlsoWhereSymbolsAndBlanksDontTakeTurns) {
  // In these windows symbols stand side by side in a row; the third has full rows above and below
  // an empty middle one. The reels must still show the nine cells just as dealt.
  const std::vector<Ints> windows{
      {1, 2, -1, -1, -1, 3, 20, 0, -1}, {-1, 2, 41, 1, -1, -1, -1, 0, 4}, {0, 1, 2, -1, -1, -1, 2, 1, 0}};
  std::vector<std::string> answers;
  for (const Ints& window : windows) answers.push_back(spin({window}));
  open(answers);
  for (const Ints& window : windows) {
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(MachineGame::window(*set), window);
  }
}

TEST_F(S037Test, HoldsTheLastReelWhileTheFirstTwoRaiseHope) {
  struct Case {
    Ints window;
    bool hopes;
  };
  // A 20 beside a 4 raises hope, and so do 43 and 41 with four points together. 42 and 41 have
  // three and don't, nor does a 43 beside a plain symbol or a pair of 3.
  const std::vector<Case> cases{{row(20, 4, 1), true},
                                {row(43, 41, 1), true},
                                {row(42, 41, 1), false},
                                {row(43, 4, 1), false},
                                {row(3, 3, 1), false}};
  std::vector<std::string> answers;
  for (const Case& one : cases) answers.push_back(spin({one.window}));
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.window, " ")));
    table->press();
    // A wait that fails after 4 seconds means that the last reel is still turning.
    const bool waits = !table->until([] { return slotInfo().IsStartSpin; }, 4);
    EXPECT_EQ(waits, one.hopes);
    // Both are asked, because the text alone doesn't tell whether its part is shown.
    EXPECT_EQ(table->text("BlinkText/Text") == "GOOD LUCK!" && table->part("BlinkText")->active(), one.hopes);
    EXPECT_EQ(table->part("Frame2")->get<engine::Animator>()->getBool("IsRainbow"), one.hopes);
    if (one.hopes) {
      EXPECT_EQ(middle(1), Symbol::States::PreWin);
    }
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(middle(0), Symbol::States::Base);
  }
}

TEST_F(S037Test, WishesNoLuckOnceAHeldReelHasBeenStopped) {
  open({spin({row(20, 4, 1)})});
  table->press();
  // The text shows while the last reel is held, so the stop below comes in the middle of that
  // wait.
  ASSERT_TRUE(table->until([&] { return table->part("BlinkText")->active(); }));
  table->press("StopButton");
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(bar->state, Bar::Title);
}

// The board shows its name first and the winner after about 2.5 seconds, and stays on after the
// popup. The next press hides it and puts the name back, ready for the next time.
TEST_F(S037Test, ShowsTheBoardOfAJackpotUntilTheNextSpin) {
  open({spin({row(43, 42, 2), 50}), loss});
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(table->until([&] { return table->part("Any5")->active(); }, 0.25f));
  EXPECT_TRUE(table->part("Any5/Name")->active());
  EXPECT_EQ(middle(1), Symbol::States::Win);
  // The 2 on the last reel adds no points, so it goes dark while the 42 beside it is lit.
  EXPECT_EQ(middle(2), Symbol::States::Off);
  table->game.run(2.5f);
  EXPECT_FALSE(table->part("Any5/Name")->active());
  EXPECT_TRUE(table->part("Any5/Winner")->active());
  ASSERT_TRUE(table->celebrated());
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_FALSE(table->part("Any5")->active());
  // This is the part's own switch, which can be on while the board around it is hidden.
  EXPECT_TRUE(table->part("Any5/Name")->active());
}

TEST_F(S037Test, ItsBarWelcomesThenShowsTheTitleAndWhatABetAsksFor) {
  open({loss});
  EXPECT_EQ(bar->state, Bar::Welcome);
  EXPECT_TRUE(table->until([&] { return bar->state == Bar::Title; }, 7));
  // Brings the welcome back, so that the press has something to cut short.
  bar->Welcome();
  table->press();
  EXPECT_EQ(bar->state, Bar::Title);
  ASSERT_TRUE(table->isPlayersTurn());

  // One limit for each bet: the step up from the first bet must ask for level 5. The note is there
  // after 1 second and gone after 2.5.
  slotInfo().betLevelLimit = {1, 5, 9};
  table->press("BetUp");
  table->game.run(1);
  EXPECT_TRUE(table->part("Level")->active());
  EXPECT_EQ(table->text("Level/Number"), "5");
  table->game.run(1.5f);
  EXPECT_FALSE(table->part("Level")->active());
}

TEST_F(S037Test, EndsAutoPlayWhenACoinIsMissingAndLightsTheLastWin) {
  open({spin({row(3, 1, 3), 1})});
  const std::uint64_t bet = slotInfo().TotalBet;
  // Comes to bet - 1, or 99 coins, one too few to start auto play.
  myInfo().Chip(2 * bet - 1 - bet);  // the win brings back what the spin costs
  table->hold("SpinButton", 1.25f);
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  // Just enough for one spin, whose win of 1 pays the 100 coins back.
  myInfo().Chip(bet);
  table->hold("SpinButton", 1.25f);
  ASSERT_TRUE(slotInfo().IsAutoPlay);
  ASSERT_TRUE(table->until([&] { return root->isWin; }));
  // Takes a coin away once the win shows, so auto play can't pay for its next spin and must end.
  // The symbols that won last are then lit again.
  myInfo().Chip(bet - 1);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsAutoPlay; }));
  table->game.expectLog("AllinBonus");
  table->game.run(0.25f);
  EXPECT_EQ(middle(0), Symbol::States::Win);
}

TEST_F(S037Test, ItsLightsRestWithTheReelsWhenNoAnswerComes) {
  open({});
  ApplicationManager::Instance().isOnLine = true;
  // The answer brings no window, only EC, and comes after 1.5 seconds. At 1 second the lights must
  // still run, and at rest they must be off.
  table->game.answer("slot_spin.php", {R"({"EC":5})", 1.5f});
  table->press();
  table->game.run(1);
  const auto lights = table->part("Frame0/Sides")->get<MeshUVAnimation>();
  EXPECT_TRUE(lights->enabled());
  ASSERT_TRUE(table->rests());
  EXPECT_FALSE(lights->enabled());
}

TEST_F(S037Test, TakesNoBetWithoutANetwork) {
  open({loss});
  ApplicationManager::Instance().isOnLine = true;
  // The game wants its server but the device has no network, so the press must end in a popup,
  // without a request and without a bet.
  engine::Device::facts().online = false;
  table->press();
  ASSERT_EQ(ProcPopup::lst->size(), 1u);
  EXPECT_THAT(ProcPopup::lst->at(0).type, testing::StartsWith("ConnectionLost"));
  EXPECT_TRUE(table->game.requests().empty());
  ProcPopup::lst->clear();  // the player has read it
  EXPECT_TRUE(table->isPlayersTurn());
  // Still the full balance that the table started with.
  EXPECT_EQ(myInfo().OldChip, 1'000'000u);

  ApplicationManager::Instance().isOnLine = false;  // from here on by recorded answers
  table->press();
  EXPECT_EQ(myInfo().OldChip, 1'000'000 - slotInfo().TotalBet);
  EXPECT_TRUE(table->rests());
}

}  // namespace
}  // namespace tessarine
