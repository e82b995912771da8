/*
 * Plays S001 through whole rounds: free spins that are won again or can't be shown, big wins, the
 * bonus wheel, the lights that tease and the free spin counter. Answers are written as JSON by
 * answer() and freeAnswer() and replayed in order, while the wheel's prize comes from a pick that
 * pick() queues beforehand. A test opens the table, spins, and waits for a state of the wheel or
 * the slot with until(). Tests with a wheel have to call swipe() once it is there, since the round
 * doesn't go on without it.
 */
#include "machines/S001/S001.h"

#include <algorithm>
#include <cmath>
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Device.h"
#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S001/S001ReelMachine.h"
#include "machines/S001/S001UIFreeSpin.h"
#include "machines/S001/S001WheelMachine.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/DrawMeshLine.h"
#include "slot/PayLinesPool.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;

// Windows are three rows of five. lossWindow has no line, lineWindow has 3 3 3 at the start of its
// middle row, and the last two have 21 or 22 once on each of the first three reels.
const Ints lossWindow{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6};
const Ints lineWindow{0, 1, 2, 4, 5, 3, 3, 3, 6, 7, 1, 2, 4, 5, 0};
const Ints freeWindow{21, 1, 2, 4, 5, 0, 21, 4, 6, 7, 1, 2, 21, 5, 0};
const Ints bonusWindow{22, 1, 2, 4, 5, 0, 22, 4, 6, 7, 1, 2, 22, 5, 0};

// The dividend counts in bets, except with freeWindow, where it is the number of free spins won.
// Doubled braces are fmt's way to write a single one. `kind` tells how the win is celebrated, and
// 1 brings the popup.
std::string answer(int dividend, const Ints& window, int kind = -1) {
  return fmt::format(R"({{"EC":0,"DV":{},"SB":[{}],"WL":[],"LC":[],"JC":[0,0,0],"VXP":[0,100],"BWKD":{}}})",
                     dividend, fmt::join(window, ","), kind);
}

// Here the dividend and the window lie inside the "FS" list, while the kind stays outside.
std::string freeAnswer(int dividend, const Ints& window, int kind = 0) {
  return fmt::format(R"({{"EC":0,"FS":[{{"DV":{},"SB":[{}],"WL":[]}}],"BWKD":{}}})", dividend,
                     fmt::join(window, ","), kind);
}

const std::string loss = answer(0, lossWindow);

struct S001Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S001", answers);
    root = dynamic_cast<S001*>(table->slot.get());
    wheel = root->wheelMachine;
  }
  void spin() { table->press("SpinButton"); }
  // `prize` is a piece of JSON that is put in before the closing brace, so it has to be complete
  // fields without a comma at the end. Earlier picks are dropped first.
  void pick(const std::string& prize) {
    table->game.forget("slot_pick.php");
    table->game.answer("slot_pick.php", {R"({"EC":0,"CH":5000000,"JD":[1000,500,100],)" + prize + "}"});
  }
  // Waits until the wheel can be swung and tells whether it came. The strength is read from how
  // far the scrollbar has shrunk: a power of 0.1 leaves a size of 0.9.
  bool swipe(float power) {
    if (!table->until([&] { return wheel->isStartWheelBonus; })) return false;
    wheel->scrollbar->size = 1 - power;
    wheel->OnScrollSpin();
    return true;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S001> root;
  engine::Ref<S001WheelMachine> wheel;
};

TEST_F(S001Test, PlaysFreeSpinsThatAreWonAgainOnTheWay) {
  // The third answer wins 2 free spins. The second of these wins 1 more, so three are played.
  open({loss, answer(5, lineWindow, 0), answer(2, freeWindow), freeAnswer(5, lineWindow),
        freeAnswer(1, freeWindow), freeAnswer(10, lineWindow), loss});
  for (int round = 0; round < 2; ++round) {
    spin();
    ASSERT_TRUE(table->isPlayersTurn());
  }
  spin();
  const std::uint64_t balance = myInfo().OldChip, bet = slotInfo().Bet;
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  // Gives back a condition for until(), with the count copied into it.
  const auto left = [](int count) { return [count] { return slotInfo().FreeGamesCount == count; }; };
  EXPECT_TRUE(left(2)());
  EXPECT_TRUE(table->until([&] { return !wheel->object().active(); }, 2.25f));
  EXPECT_TRUE(table->part("FreeSpins")->active());
  EXPECT_TRUE(table->until(left(1)));
  ASSERT_TRUE(table->until([] { return slotInfo().IsWinFreeGames; }));  // won again: the last one is replaced
  EXPECT_TRUE(left(1)());
  EXPECT_TRUE(table->until(left(0)));
  EXPECT_EQ(myInfo().OldChip, balance);  // free spins cost nothing, and nothing is paid before the end
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }));
  // 5 + 10. The 1 between them was a spin and no payout.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 15 * bet);
  EXPECT_TRUE(table->until([&] { return wheel->object().active(); }, 1.25f));
  ASSERT_TRUE(table->isPlayersTurn());
  spin();
  EXPECT_FALSE(table->part("FreeSpins")->active());
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S001Test, CelebratesABigWinWithoutItsLines) {
  open({answer(100, lineWindow, 1), loss});
  // The pool is captured by itself, and a line counts when it is visible in the scene. So the test
  // sees the lines go for the popup and come back after it.
  const auto isDrawn = [lines = root->reelMachine->payLinesPool] {
    return std::any_of(lines->lineList.begin(), lines->lineList.end(),
                       [](const auto& line) { return line->object().activeInScene(); });
  };
  spin();
  ASSERT_TRUE(table->until(isDrawn));
  ASSERT_TRUE(table->until([] { return bool(GUIManager::Instance().ActionWinPopupClose); }));
  EXPECT_FALSE(isDrawn());
  ASSERT_TRUE(table->celebrated());
  EXPECT_TRUE(table->until(isDrawn));
}

TEST_F(S001Test, AFreeSpinThatCantBeShownIsOverAllTheSame) {
  // Three symbols can't fill a window of fifteen.
  const std::string broken = freeAnswer(10, {1, 2, 3});
  open({answer(4, freeWindow), freeAnswer(10, lineWindow), broken, freeAnswer(20, lineWindow), broken, loss});
  spin();
  ASSERT_TRUE(table->isPlayersTurn());
  // Four free spins are won: 10 and 20 are paid, and the two broken ones pay nothing but are used
  // up. With the paid spin that makes 5 lines read.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
  EXPECT_EQ(*Slot::JsonDataLine, 5);
  spin();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S001Test, CelebratesABigTotalOnce) {
  open({answer(1, freeWindow), freeAnswer(100, lineWindow, 1), loss});
  spin();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 100 * slotInfo().Bet);
  ASSERT_TRUE(table->isPlayersTurn());
  // Long enough for a second popup to show itself, if the total were celebrated again after the
  // spin.
  table->game.run(5);
  EXPECT_FALSE(GUIManager::Instance().ActionWinPopupClose);
  spin();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S001Test, TheWheelStopsAtThePrizeHoweverItIsSwung) {
  open({});
  PickInfo& prize = *DataManager::Instance().pickInfo;
  for (const WheelPieceInfo& slice : wheel->wheelPieceInfoList) {
    for (const float power : {0.06f, 0.5f, 0.99f}) {
      SCOPED_TRACE(fmt::format("{} by {}", slice.Value, power));
      // A prize is either a meter or a dividend. Meters are numbered from 99 plus the slice's
      // value, so a value of 2 is sent as 101, and the dividend is then 0.
      prize.Jackpot = slice.isJackpot() ? 99 + slice.Value : 0;
      prize.dividendList = {static_cast<std::uint64_t>(slice.isJackpot() ? 0 : slice.Value)};
      // Sets by hand what a won bonus would bring, so the wheel can be swung without a spin.
      // Deactivate() puts it away again before the next swing.
      wheel->isStartWheelBonus = true;
      wheel->scrollrect->setActive(true);
      wheel->scrollbar->size = 1 - power;
      wheel->OnScrollSpin();
      ASSERT_TRUE(table->until([&] { return wheel->state == S001WheelMachine::State::Win; }, 17));
      ASSERT_EQ(wheel->wheelPieceInfo->Value, slice.Value);
      // Slices lie 15 degrees apart and are numbered from 1, so index 3 adds 30. With the wheel at
      // 262 that gives 292, and 292 + 68 is a full turn, so the remainder is 0. The slice may stop
      // 5 degrees to either side.
      const float angle =
          wheel->goWheelFront->angle() + 15.0f * static_cast<float>(wheel->wheelPieceInfo->Index - 1);
      EXPECT_LE(std::abs(std::remainder(angle + 68, 360.0f)), 5.01f);
      wheel->Deactivate();
    }
  }
}

TEST_F(S001Test, TheWheelPaysCoinsOrAMeterAndGivesTheReelsBack) {
  struct Prize {
    const char* answer;
    std::uint64_t coins;
    WinType popup;
  };
  open({answer(0, bonusWindow), answer(0, bonusWindow), answer(0, bonusWindow), loss});
  const std::uint64_t bet = slotInfo().Bet;
  const std::vector<Prize> prizes{{R"("DV":[550],"JK":0,"BWKD":0)", 550 * bet, WinType::None},
                                  {R"("DV":[0],"JK":101,"BWKD":0)", 1000 * bet, WinType::MajorJackpot},
                                  {R"("DV":[125],"JK":0,"BWKD":0)", 0, WinType::None}};
  for (const Prize& prize : prizes) {
    SCOPED_TRACE(prize.answer);
    pick(prize.answer);
    spin();
    ASSERT_TRUE(swipe(0.1f));
    if (prize.popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, prize.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, prize.coins);
      // The popup tells of 1000 bets, while the meter already stands at the second entry of "JD"
      // in the pick's answer, 500.
      EXPECT_EQ(slotInfo().GetTotalJackpot(1), 500 * bet);
    }
    // The prize of 125 brings no coins but a message in the log, and the reels have to be given
    // back all the same.
    if (prize.coins == 0) table->game.expectLog("SystemMessage");
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(table->part("WheelBonus")->active());
  }
}

// The celebration can't open, so the next spin begins before the wheel has come to rest.
TEST_F(S001Test, TheWheelTurnsAgainAfterAJackpotWonOffLine) {
  open({answer(0, bonusWindow), loss, answer(0, bonusWindow), loss});
  pick(R"("DV":[0],"JK":101,"BWKD":0)");
  spin();
  ASSERT_TRUE(swipe(0.1f));
  ASSERT_TRUE(table->until([&] { return wheel->state == S001WheelMachine::State::WinEffect; }));
  // From here on the device is off line, which keeps the popup from opening. The condition below
  // presses the button again and again until a spin starts.
  engine::Device::facts().online = false;
  ASSERT_TRUE(table->until([&] {
    spin();
    return !slotInfo().IsStartSpin;
  }));
  // The new spin has ended the wheel's state by itself. Otherwise the second bonus would find it
  // still busy with the first.
  EXPECT_EQ(wheel->state, S001WheelMachine::State::End);
  ASSERT_TRUE(table->isPlayersTurn());
  spin();
  ASSERT_TRUE(swipe(0.1f));
  EXPECT_TRUE(table->until([&] { return wheel->state == S001WheelMachine::State::Win; }));
}

TEST_F(S001Test, AWheelWonInFreeSpinsIsShownAndTheSpinsGoOn) {
  open({answer(2, freeWindow), freeAnswer(0, bonusWindow), freeAnswer(0, lossWindow),
        freeAnswer(0, lossWindow), loss});
  pick(R"("DV":[100],"JK":0,"BWKD":0)");
  spin();
  ASSERT_TRUE(table->until([&] { return wheel->isStartWheelBonus; }));
  EXPECT_TRUE(wheel->object().activeInScene());
  // The count is 2 although one free spin has been played, so two more follow. That is why there
  // are three free answers for a win of 2.
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  ASSERT_TRUE(swipe(0.1f));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 0; }, 60));
  EXPECT_FALSE(wheel->object().active());
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S001Test, TeasesFromTheSecondSymbolOn) {
  struct Round {
    Ints window;
    const char* lights;
  };
  const std::vector<Round> rounds{
      {{22, 0, 1, 2, 3, 4, 22, 5, 6, 21, 1, 2, 3, 4, 5}, " ----- BBr-- BB-r- BB--r -----"},
      {freeWindow, " ----- FFr-- FFFr- FFF-r -----"}};
  open({answer(0, rounds[0].window), answer(2, rounds[1].window)});
  for (const Round& round : rounds) {
    ASSERT_TRUE(table->isPlayersTurn());
    std::string lights;
    spin();
    while (!slotInfo().IsStartSpin) {
      table->game.frame(1 / 60.0f);
      std::string now;
      for (int i = 0; i < 5; ++i) {
        const auto frame = table->part("Light" + std::to_string(i))->get<engine::Animator>();
        now += frame->getBool("IsFreeGames")    ? 'F'
               : frame->getBool("IsBonusGames") ? 'B'
               : frame->getBool("IsRainbow")    ? 'r'
                                                : '-';
      }
      // Noted only when the picture changes, so the string doesn't depend on how many frames a
      // picture lasts.
      if (!lights.ends_with(now)) lights += " " + now;
    }
    EXPECT_EQ(lights, round.lights);
  }
}

TEST_F(S001Test, CountsFreeSpinsInOneDigitOrTwo) {
  open({});
  const auto& panel = dynamic_cast<S001ReelMachine&>(*root->reelMachine).uiFreeSpin;
  const auto digit = [&](int place) { return panel->arrNumberSprRen[static_cast<std::size_t>(place)]; };
  const auto shows = [&](int place, int number) {
    return digit(place)->picture == panel->arrNumberSprites[static_cast<std::size_t>(number)];
  };
  // 25 takes both places, with the tens moved 38 to the left. 7 uses the first place alone, in the
  // middle, and hides the second. 100 has no third place to go to and is shown as 99.
  panel->SetFreeGamesCount(25);
  EXPECT_TRUE(shows(0, 2) && shows(1, 5) && digit(1)->object().active());
  EXPECT_EQ(digit(0)->object().position().x, -38);
  panel->SetFreeGamesCount(7);
  EXPECT_TRUE(shows(0, 7) && !digit(1)->object().active());
  EXPECT_EQ(digit(0)->object().position().x, 0);
  panel->SetFreeGamesCount(100);
  EXPECT_TRUE(shows(0, 9) && shows(1, 9));
}

}  // namespace
}  // namespace tessarine
