/*
 * Plays S027, three sets of reels under one spin, against scripted server answers and checks
 * landing, jackpots, free games and auto play. A test gives its answers by script name before it
 * presses or holds the spin button, then watches sets, popups and the number of requests, which
 * tells whether auto play has gone on. The three balances given are totals after the round: take
 * off the win or the level-up, and 992,500 is left in each case.
 */
#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/TrioSets.h"
#include "machines/trio/TrioReelMachine.h"
#include "machines/trio/TrioSlot.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using namespace trio;

const std::string paidScript = "slot_spin.php", freeScript = "slot_free_spin.php";

// It never replays answers: a server gives them.
struct S027Test : testing::Test {
  S027Test() {
    ApplicationManager::Instance().isOnLine = true;
    table.slot->ChangeBetting(0);  // 100 coins a line
  }
  ~S027Test() override { table.game.expectNoErrors(); }

  MachineGame table{"S027", {}};
  engine::Ref<TrioSlot> machine{dynamic_cast<TrioSlot*>(table.slot.get())};
};

TEST_F(S027Test, SetsLandTogetherAndShowWhatEachHasWonUntilTheNextSpin) {
  const Result win{.window = fours, .pays = 8, .multiplier = 3};
  table.game.answer(paidScript, {spin({.sets = {win, nothing, win}, .balance = 997'300})});
  table.press();
  const auto turning = [&] {
    std::string sets;
    for (const auto& set : machine->arrReelMachines) sets += set->reels.back()->isSpinning ? '#' : '.';
    return sets;
  };
  ASSERT_TRUE(table.until([&] { return turning() == "###"; }));
  // The first change has to clear all three marks at once; a set that stopped earlier would leave
  // something like #.# for the next line.
  table.until([&] { return turning() != "###"; });
  EXPECT_EQ(turning(), "...");
  ASSERT_TRUE(table.isPlayersTurn());
  table.game.run(10);
  const auto shown = [&] {
    std::string sets;
    for (int i = 0; i < 3; ++i) sets += table.part(fmt::format("Cast{}/Win", i))->activeInScene() ? '#' : '.';
    return sets;
  };
  EXPECT_EQ(shown(), "#.#");
  table.press();
  // No frame is run between the press and this check, so the press itself has to clear the wins.
  EXPECT_EQ(shown(), "...");
}

TEST_F(S027Test, AJackpotStartsItsMeterAnewAndEndsAutoPlay) {
  const Result won{.window = jackpot, .pays = 1'500'000};
  table.game.answer(paidScript, {spin({.big = 3,
                                       .sets = {nothing, won, nothing},
                                       .balance = 2'492'500,
                                       .meters = {0},
                                       .jackpots = {15'000}})});
  table.hold("SpinButton", 1.2f);
  ASSERT_TRUE(slotInfo().IsAutoPlay);
  ASSERT_TRUE(table.until([] { return bool(GUIManager::Instance().ActionWinPopupClose); }));
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::GrandJackpot);
  // This is 15,000 times the 100 coins a line, the same as the win.
  EXPECT_EQ(table.text("Meter/Amount"), "1,500,000");
  ASSERT_TRUE(table.celebrated());
  EXPECT_TRUE(table.isPlayersTurn());
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  // Ten more seconds without a second request show that auto play hasn't gone on.
  table.game.run(10);
  EXPECT_EQ(table.game.countRequests(paidScript), 1);
}

TEST_F(S027Test, FreeGamesAskAsTheyStartAndAutoPlayGoesOnAfterThem) {
  table.game.answer(paidScript, {spin({.games = 3, .sets = {sign, sign, sign}})});
  table.game.answer(freeScript,
                    {freeSpin({.sets = {{.window = fours, .pays = 2, .multiplier = 3}, nothing, nothing}})});
  table.game.answer(freeScript, {lostGame, 8});
  table.hold("SpinButton", 1.2f);
  ASSERT_TRUE(table.until([&] { return machine->EqualsState(TrioSlot::States::FreeGamesSelect); }));
  table.game.run(3);
  EXPECT_EQ(table.game.countRequests(freeScript), 0);
  // Otherwise the spin that auto play starts afterwards could be given the same three free games
  // again.
  table.game.forget(paidScript);
  ASSERT_TRUE(table.until([&] { return table.game.countRequests(paidScript) == 2; }, 90));
  EXPECT_EQ(table.game.countRequests(freeScript), 3);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 2u * 3 * 100);
}

// Its popup pays the coins: the answer to another spin would bring them as well.
TEST_F(S027Test, AutoPlayWaitsForTheCoinsOfALevelUp) {
  table.game.answer(paidScript,
                    {spin({.sets = {nothing, nothing, nothing}, .balance = 997'500, .levelUps = {5000}})});
  table.hold("SpinButton", 1.2f);
  ASSERT_TRUE(table.rests());
  table.game.run(10);
  table.game.expectLog("Popup Insert - UserLvUp");
  // The answer's 997,500 already holds the 5,000 of the level-up, which are kept out of the
  // balance while the popup waits.
  EXPECT_EQ(myInfo().Chip(), 992'500u);
  EXPECT_EQ(table.game.countRequests(paidScript), 1);
}

}  // namespace
}  // namespace tessarine
