/*
 * Runs the two machines that have a bonus wheel through complete rounds with scripted answers, and
 * also drives the wheel directly. The fixture opens a table and keeps references to its slot and
 * wheel; pickBrings() sets what the wheel will yield and swipe() sets it turning as a finger
 * would. Paid and free spins take their answers from one list, so the order of that list is the
 * course of the round. Every test runs once for each machine, and where the two differ in rules
 * the expectation depends on countsApart.
 */
#include <algorithm>
#include <cmath>
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Sound.h"
#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/wheel/WheelMachine.h"
#include "machines/wheel/WheelReelMachine.h"
#include "machines/wheel/WheelSlot.h"
#include "machines/wheel/WheelUIFreeSpin.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/DrawMeshLine.h"
#include "slot/PayLinesPool.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {
namespace {

// Five reels by three rows, written row by row: index modulo 5 is the reel. 21 is the free symbol
// and 22 the bonus symbol. In freeWindow and bonusWindow they lie at 0, 6 and 12, so on the first
// three reels; mixedWindow has two 22s on the first two reels and a 21 at index 9, on the last.
const Ints freeWindow{21, 1, 2, 4, 5, 0, 21, 4, 6, 7, 1, 2, 21, 5, 0};
const Ints mixedWindow{22, 0, 1, 2, 3, 4, 22, 5, 6, 21, 1, 2, 3, 4, 5};
const Ints bonusWindow{22, 1, 2, 4, 5, 0, 22, 4, 6, 7, 1, 2, 22, 5, 0};

const std::string loss = spin({lossWindow});

// Both machines with a wheel.
struct WheelTest : testing::TestWithParam<const char*> {
  void open(const std::vector<std::string>& answers) {
    table.reset();  // there is one game at a time
    table = std::make_unique<MachineGame>(GetParam(), answers);
    // The machine under test must have a WheelSlot at its root, as the cast yields null otherwise
    // and the next line goes through it.
    root = dynamic_cast<WheelSlot*>(table->slot.get());
    wheel = root->wheelMachine;
  }
  void pickBrings(Prizes prize) {
    // Overwrites any jackpots in the prize, so callers give just values and the jackpot code.
    prize.jackpots = {1000, 500, 100};
    table->pickBrings(prize);
  }
  // With a finger that is in no hurry, any way it likes.
  bool swipe(engine::Vec2 way = {0, -5}) {
    if (!table->until([&] { return wheel->isStartWheelBonus; })) return false;
    const auto corners = wheel->scrollrect->object().worldCorners();
    // Half the sum of two opposite corners is the middle of the area. Pointer positions are a
    // hundred times world units, hence the factor 50.
    engine::Vec2 finger = (corners[0] + corners[2]) * 50;
    // Thirty frames with the finger down, 5 units further each time by default, so it is lifted
    // 150 units from where it began.
    for (int i = 0; i < 30; ++i, finger = finger + way) {
      engine::Input::feedPointer(finger, true);
      table->game.frame();
    }
    engine::Input::feedPointer(finger, false);
    table->game.frame();
    // The flag falls once the wheel has accepted the swipe, so true means that it was set turning.
    return !wheel->isStartWheelBonus;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<WheelSlot> root;
  engine::Ref<WheelMachine> wheel;
};

TEST_P(WheelTest, PlaysFreeSpinsThatAreWonAgainOnTheWay) {
  // Two plain rounds come first, then a spin that wins 2 free ones. The second free spin wins 1
  // more, so three free answers are needed, and their total is 5 + 0 + 10 = 15 bets.
  open({loss, spin({lineWindow, 5}), spin({freeWindow, 2}), freeSpin({lineWindow, 5}),
        freeSpin({freeWindow, 1}), freeSpin({lineWindow, 10}), loss});
  for (int round = 0; round < 2; ++round) {
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
  }
  table->press();
  const std::uint64_t balance = myInfo().OldChip, bet = slotInfo().Bet;
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  // Makes a condition for until(), which asks it again as the game goes on; left(2)() asks just
  // once.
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
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 15 * bet);
  EXPECT_TRUE(table->until([&] { return wheel->object().active(); }, 1.25f));
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  EXPECT_FALSE(table->part("FreeSpins")->active());
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_P(WheelTest, CelebratesABigWinWithoutItsLines) {
  open({spin({.window = lineWindow, .pays = 100, .big = 1}), loss});
  // The pool is captured by value under a new name, and its list is read anew at each call.
  const auto isDrawn = [lines = root->reelMachine->payLinesPool] {
    return std::any_of(lines->lineList.begin(), lines->lineList.end(),
                       [](const auto& line) { return line->object().activeInScene(); });
  };
  table->press();
  ASSERT_TRUE(table->until(isDrawn));
  // The close action is set while the popup is open, which makes it the sign that the celebration
  // has begun.
  ASSERT_TRUE(table->until([] { return bool(GUIManager::Instance().ActionWinPopupClose); }));
  EXPECT_FALSE(isDrawn());
  ASSERT_TRUE(table->celebrated());
  EXPECT_TRUE(table->until(isDrawn));
}

TEST_P(WheelTest, AFreeSpinThatCantBeShownIsOverAllTheSame) {
  // Three symbols where the reels need fifteen. The 10 it claims to pay must not reach the total,
  // which is 10 + 20 = 30 bets.
  const std::string broken = freeSpin({{1, 2, 3}, 10});
  open({spin({freeWindow, 4}), freeSpin({lineWindow, 10}), broken, freeSpin({lineWindow, 20}), broken, loss});
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
  // One paid and four free answers have been used by now, broken ones included; the loss is still
  // to come.
  EXPECT_EQ(*Slot::JsonDataLine, 5);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_P(WheelTest, CelebratesABigTotalOnce) {
  open({spin({freeWindow, 1}), freeSpin({.window = lineWindow, .pays = 100, .big = 1}), loss});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 100 * slotInfo().Bet);
  ASSERT_TRUE(table->isPlayersTurn());
  // Time enough for a second celebration to open, if there were one.
  table->game.run(5);
  EXPECT_FALSE(GUIManager::Instance().ActionWinPopupClose);
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_P(WheelTest, TheWheelStopsAtThePrizeHoweverItIsSwung) {
  open({});
  // The prize is put straight into the shared pick data and the wheel is started by hand, so no
  // reels or answers are involved.
  PickInfo& prize = *DataManager::Instance().pickInfo;
  for (const WheelPieceInfo& slice : wheel->wheelPieceInfoList) {
    for (const float power : {0.06f, 0.5f, 0.99f}) {
      SCOPED_TRACE(fmt::format("{} by {}", slice.Value, power));
      // A jackpot slice has the jackpot's number as its Value, and the code sent is 99 more: a
      // Value of 2 gives 101. Its dividend is then 0.
      prize.Jackpot = slice.isJackpot() ? 99 + slice.Value : 0;
      prize.dividendList = {static_cast<std::uint64_t>(slice.isJackpot() ? 0 : slice.Value)};
      wheel->isStartWheelBonus = true;
      wheel->scrollrect->setActive(true);
      // The bar shrinks as the wheel is pulled, so a power of 0.06 is a size of 0.94.
      wheel->scrollbar->size = 1 - power;
      wheel->OnScrollSpin();
      ASSERT_TRUE(table->until([&] { return wheel->state == WheelMachine::State::Win; }, 17));
      ASSERT_EQ(wheel->wheelPieceInfo->Value, slice.Value);
      // A slice is 15 degrees wide and Index counts from 1, so the slice with Index 3 lies 30
      // degrees from the first. The sum is where the winning slice stands after the front has
      // turned.
      const float angle =
          wheel->goWheelFront->angle() + 15.0f * static_cast<float>(wheel->wheelPieceInfo->Index - 1);
      const WheelData::Turning& turning = root->data.wheel;
      // The remainder brings the difference into -180 to 180 degrees, so whole turns don't matter.
      // The wheel may rest off the middle of the slice by its play; the 0.01 is for rounding.
      EXPECT_LE(std::abs(std::remainder(angle - turning.pointer, 360.0f)),
                static_cast<float>(turning.play) + 0.01f);
      // Puts the wheel away, so that the next pass starts it afresh.
      wheel->Deactivate();
    }
  }
}

TEST_P(WheelTest, ThePointerClicksBetweenTwoSlices) {
  open({});
  DataManager::Instance().pickInfo->dividendList = {550};
  wheel->isStartWheelBonus = true;
  wheel->scrollbar->size = 0.9f;
  wheel->OnScrollSpin();
  // Lets the start of the spin pass before clicks are counted.
  table->game.run(3);
  int clicks = 0, seen = 0;
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    clicks += entry.operation == "play" && entry.name == "se_pin";
  });
  while (wheel->state == WheelMachine::State::Spin) {
    const float before = wheel->goWheelFront->angle();
    table->game.frame(1 / 60.0f);
    const float angle = wheel->goWheelFront->angle();
    // The angle falls as the wheel turns. Above 2 degrees a frame, the angle at the end of the
    // frame says too little about where the click fell. The exchange clears the count in every
    // frame, also in those that are skipped.
    if (std::exchange(clicks, 0) == 0 || before - angle > 2) continue;  // too fast to tell
    ++seen;
    // The remainder is the distance to the nearest middle of a slice, and the edge between two
    // lies 7.5 from it. A difference of 22.6, for example, leaves -7.4. The tolerance of 2 is the
    // most the wheel has turned in this frame.
    EXPECT_NEAR(std::abs(std::remainder(angle - root->data.wheel.pointer, 15.0f)), 7.5f, 2);
  }
  // The listener refers to local variables, so it must go before they do.
  engine::SoundDevice::listen({});
  // Without this the test would pass even if no click had been slow enough to check.
  EXPECT_GT(seen, 0);
}

TEST_P(WheelTest, TheWheelPaysCoinsOrAMeterAndGivesTheReelsBack) {
  struct Prize {
    Prizes prize;
    std::uint64_t coins;
    WinType popup;
  };
  const std::string bonus = spin({.window = bonusWindow, .meters = Ints(3)});
  open({bonus, bonus, bonus, loss});
  const std::uint64_t bet = slotInfo().Bet;
  // Values are multiples of the bet. The last prize pays no coins; it is recognised by its 0
  // further down, where a SystemMessage is expected in the log.
  const std::vector<Prize> prizes{{{.values = {550}}, 550 * bet, WinType::None},
                                  {{.values = {0}, .jackpot = 101}, 1000 * bet, WinType::MajorJackpot},
                                  {{.values = {125}}, 0, WinType::None}};
  for (const auto& [prize, coins, popup] : prizes) {
    SCOPED_TRACE(coins);
    pickBrings(prize);
    table->press();
    ASSERT_TRUE(swipe());
    if (popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, coins);
      EXPECT_EQ(slotInfo().GetTotalJackpot(1), 500 * bet);
    }
    if (coins == 0) table->game.expectLog("SystemMessage");
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(table->part("WheelBonus")->active());
  }
}

// The celebration can't open, so the next spin begins before the wheel has come to rest.
TEST_P(WheelTest, TheWheelTurnsAgainAfterAJackpotWonOffLine) {
  open({spin({bonusWindow}), loss, spin({bonusWindow}), loss});
  pickBrings({.values = {0}, .jackpot = 101});
  table->press();
  ASSERT_TRUE(swipe());
  ASSERT_TRUE(table->until([&] { return wheel->state == WheelMachine::State::WinEffect; }));
  engine::Device::facts().online = false;
  // Presses again and again, as a press may come before the game takes one, until IsStartSpin has
  // fallen and the next spin is under way.
  ASSERT_TRUE(table->until([&] {
    table->press();
    return !slotInfo().IsStartSpin;
  }));
  // The new spin has ended the wheel's effect, which leaves it ready for the second bonus.
  EXPECT_EQ(wheel->state, WheelMachine::State::End);
  ASSERT_TRUE(table->isPlayersTurn());
  table->press();
  ASSERT_TRUE(swipe());
  EXPECT_TRUE(table->until([&] { return wheel->state == WheelMachine::State::Win; }));
}

TEST_P(WheelTest, AWheelWonInFreeSpinsIsShownAndTheSpinsGoOn) {
  open(
      {spin({freeWindow, 2}), freeSpin({bonusWindow}), freeSpin({lossWindow}), freeSpin({lossWindow}), loss});
  pickBrings({.values = {100}});
  table->press();
  ASSERT_TRUE(table->until([&] { return wheel->isStartWheelBonus; }));
  EXPECT_TRUE(wheel->object().activeInScene());
  // Both games are still to be played while the wheel waits, so two losing answers follow the one
  // with the bonus.
  EXPECT_EQ(slotInfo().FreeGamesCount, 2);
  // Sideways this time: the wheel has to start whichever way the finger goes.
  ASSERT_TRUE(swipe({5, 0}));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 0; }, 60));
  EXPECT_FALSE(wheel->object().active());
  EXPECT_TRUE(table->isPlayersTurn());
}

// The frames of the reels, one after the other: F and B for free and bonus symbols, r while one may come.
TEST_P(WheelTest, TeasesWhileAFeatureMayCome) {
  struct Round {
    Ints window;
    int games;
    const char *alone, *together;  // each kind counts for itself, or both do
  };
  const Ints oneFree{21, 0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5};
  // With mixedWindow and kinds counted apart, the two 22s make every later reel tease for a third.
  // Counted together, the first symbol already starts it and the 21 on the last reel completes the
  // three, lit as F like the rest. With oneFree counted apart, a lone symbol lights nothing.
  const std::vector<Round> rounds{
      {oneFree, 0, " -----", " ----- Fr--- F-r-- F--r- -----"},
      {mixedWindow, 8, " ----- BBr-- BB-r- BB--r -----", " ----- Fr--- FFr-- FF-r- FF--r FF--F -----"},
      {freeWindow, 2, " ----- FFr-- FFFr- FFF-r -----", " ----- Fr--- FFr-- FFFr- FFF-r -----"},
      {bonusWindow, 0, " ----- BBr-- BBB-- -----", " ----- Br--- BBr-- BBB--"}};
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.together);
    open({spin({round.window, round.games})});
    std::string lights;
    table->press();
    while (!slotInfo().IsStartSpin) {
      table->game.frame(1 / 60.0f);
      std::string now;
      for (int reel = 0; reel < 5; ++reel) {
        const auto frame = table->part("Light" + std::to_string(reel))->get<engine::Animator>();
        now += frame->getBool("IsFreeGames")    ? 'F'
               : frame->getBool("IsBonusGames") ? 'B'
               : frame->getBool("IsRainbow")    ? 'r'
                                                : '-';
      }
      // Each state is five letters, so comparing the end of the text compares with the state
      // before. A state is written once, however many frames it lasts.
      if (!lights.ends_with(now)) lights += " " + now;
    }
    EXPECT_EQ(lights, root->reels().data.free.countsApart ? round.alone : round.together);
  }
}

TEST_P(WheelTest, BothKindsTogetherWinFreeSpinsButNeverTheWheel) {
  open({spin({mixedWindow})});
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
  // The same window, but now the answer grants 8 games. They begin only on a machine that counts
  // both kinds together; on the other the wait runs out and yields false.
  open({spin({mixedWindow, 8})});
  table->press();
  EXPECT_EQ(table->until([] { return slotInfo().IsRemainFreeGames(); }, 12),
            !root->reels().data.free.countsApart);
}

TEST_P(WheelTest, CountsFreeSpinsInOneDigitOrTwo) {
  open({});
  const auto& panel = root->reels().uiFreeSpin;
  const auto digit = [&](int place) { return panel->arrNumberSprRen[place]; };
  const auto shows = [&](int place, int number) {
    return digit(place)->picture == panel->arrNumberSprites[number];
  };
  panel->SetFreeGamesCount(25);
  EXPECT_TRUE(shows(0, 2) && shows(1, 5) && digit(1)->object().active());
  // Two digits make room for each other, while a single one moves to the middle and the second is
  // hidden.
  EXPECT_EQ(digit(0)->object().position().x, -38);
  panel->SetFreeGamesCount(7);
  EXPECT_TRUE(shows(0, 7) && !digit(1)->object().active());
  EXPECT_EQ(digit(0)->object().position().x, 0);
  // There are two places, so anything above 99 is shown as 99.
  panel->SetFreeGamesCount(100);
  EXPECT_TRUE(shows(0, 9) && shows(1, 9));
}

// The machine's code also names the test, so it may hold only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Machines, WheelTest, testing::Values("S001", "S029"),
                         [](const auto& machine) { return machine.param; });

}  // namespace
}  // namespace tessarine
