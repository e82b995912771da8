/*
 * Plays the respins of S035 on recorded answers, then checks the same rule on the running server.
 * A 43 in the centre holds the middle reel while the others spin again by themselves, until a
 * respin wins nothing. The tests follow the growing total, the order of jackpot popups and
 * respins, and the music. spins() presses the button for the paid spin, while respins() only
 * waits, since the machine starts those itself.
 */
#include "machines/S035/S035.h"

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const Ints loss = row(1, 0, 3);
const Ints pile = row(1, 43, 1);
const Ints lostPile = row(1, 43, 3);
// Three 23 in corners around a held 43, so one window has both a jackpot and a reason to respin.
const Ints jackpot{23, -1, 23, -1, 43, -1, 23, -1, 1};

struct S035Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S035", answers);
    set = dynamic_cast<S035*>(table->slot.get())->reelMachine;
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // A failed ASSERT leaves this helper but not the test that called it; the test goes on and
  // records the failure.
  void spins() {
    table->press();
    ASSERT_TRUE(table->rests());
  }
  // Waits for the next spin to start before it waits for rest, so that the rest of the spin before
  // isn't taken for the new one.
  bool respins() {
    return table->until([] { return !slotInfo().IsStartSpin; }) && table->rests();
  }
  bool isHeld() const { return table->part("Frame1")->get<engine::Animator>()->getBool("IsHold"); }

  std::unique_ptr<MachineGame> table;
  engine::Ref<KitReelMachine> set;
};

TEST_F(S035Test, SpinsOnUntilItWinsNothing) {
  open({spin({.window = pile, .pays = 4, .games = 1}), freeSpin({row(2, 43, 2), 6}),
        freeSpin({.window = row(5, 43, 5), .pays = 50, .big = 1}), freeSpin({.window = lostPile, .big = 1}),
        spin({loss})});
  const std::uint64_t before = myInfo().Chip();
  spins();
  const auto held = set->reels[1];
  // The totals after each win at 100 coins: 4 gives 400, 6 more gives 1,000, and 50 more gives
  // 6,000. The fourth window wins nothing and ends the row of respins.
  for (const int total : {400, 1000, 6000}) {
    ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesTotalPayout == total; }));
    ASSERT_TRUE(table->until([] { return !slotInfo().IsStartSpin; }));
    EXPECT_TRUE(isHeld());
    // The outer reel turns while the middle one, held since the first spin, stands still.
    EXPECT_TRUE(table->until([&] { return set->reels[0]->isSpinning; }, 1));
    EXPECT_FALSE(held->isSpinning);
    ASSERT_TRUE(table->rests());
    EXPECT_FALSE(isHeld());
  }
  EXPECT_TRUE(table->until([&] { return table->text("SingleLineText_/Text") == "TOTAL : 6,000"; }, 2));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::BigWin);
  EXPECT_EQ(GUIManager::Instance().win_chip, 6000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), before - 100 + 6000);
}

TEST_F(S035Test, AJackpotEndsTheRespinsWithoutTheirTotal) {
  open({spin({.window = pile, .pays = 4, .games = 1}), freeSpin({.window = jackpot, .pays = 9999, .big = 3}),
        spin({loss})});
  spins();
  ASSERT_TRUE(respins());
  EXPECT_TRUE(SoundManager::Instance().IsPlayingCurrentBGM());
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  // The jackpot's own 9,999 coins, without the 400 that the first spin won.
  EXPECT_EQ(GUIManager::Instance().win_chip, 9999u);
  EXPECT_TRUE(set->reels[0]->GetStopSymbol(0)->Equals(Symbol::States::Base));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_FALSE(slotInfo().IsRemainFreeGames());
  EXPECT_FALSE(SoundManager::Instance().IsPlayingCurrentBGM());
}

TEST_F(S035Test, AJackpotBesideAPileIsShownBeforeTheRespins) {
  open({spin({.window = jackpot, .pays = 9999, .big = 3, .games = 1}), freeSpin({lostPile}), spin({loss})});
  spins();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 9999u);
  ASSERT_TRUE(respins());
  // The jackpot came with the paid spin, so it is no part of the respins' total, which stays 0.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 0u);
  ASSERT_TRUE(table->isPlayersTurn());
}

TEST(S035Server, RepeatsTheHeldReelUntilARespinWinsNothing) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 35}, {"BT", 1000}});
  int count = 0;
  for (int run = 0; run < 20; ++run) {
    server.control({{"do", "next window"}, {"value", pile}});
    ASSERT_EQ(server.send("slot_spin.php", {{"SI", 35}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}})["FC"], 1);
    // Counts each respin, the last losing one too. Twenty runs give at least 20, so more than 30
    // also asks that some respins win.
    for (bool wins = true; wins; ++count) {
      const auto answer = server.send("slot_free_spin.php", {{"SI", 35}})["FS"][0];
      const Ints window = answer["SB"];
      // Windows run row by row, so cells 1, 4 and 7 are the middle reel, which must come back
      // unchanged.
      EXPECT_EQ((Ints{window[1], window[4], window[7]}), (Ints{-1, 43, -1}));
      wins = answer["DV"] > 0;
    }
    // Once a respin has won nothing, a further one must be refused.
    EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 35}})["EC"], -100);
  }
  EXPECT_GT(count, 30);
}

}  // namespace
}  // namespace tessarine
