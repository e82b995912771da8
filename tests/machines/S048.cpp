/*
 * Plays S048 at a simulated table and checks how a win is celebrated and then shown again, how the
 * last reel is held back, and what a key does for developers. Each press uses up one canned
 * answer, so their order in open() is that of the spins.
 */
#include "machines/S048/S048.h"

#include "engine/Animation.h"
#include "engine/Input.h"
#include "engine/Sound.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

struct S048Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S048", answers);
    set = dynamic_cast<S048*>(table->slot.get())->reelMachine;
    table->slot->ChangeBetting(0);  // 100 coins
  }
  bool shows(const std::string& part, const char* flag) const {
    return table->part(part)->get<engine::Animator>()->getBool(flag);
  }

  // Declared before the table and so destroyed after it: a sound logged while the table is torn
  // down still finds its string.
  std::string heard;
  std::unique_ptr<MachineGame> table;
  engine::Ref<KitReelMachine> set;
};

TEST_F(S048Test, CelebratesAndThenShowsTheWinAgain) {
  // The first win is 75 x 100 = 7,500 coins. The losing spin after it shows that the furnace goes
  // out with the next press.
  open({spin({.window = row(0, 0, 0), .pays = 75, .big = 1}), spin({row(1, 0, 3)}),
        spin({.window = row(23, 23, 23), .pays = 250'000, .big = 3})});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::BigWin);
  EXPECT_EQ(GUIManager::Instance().win_chip, 7500u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(MachineGame::lit(*set, Symbol::States::Win), "... ### ...");
  EXPECT_TRUE(shows("Furnace", "IsWin"));
  EXPECT_EQ(table->text("SingleLineText_/Text"), "YOU WON! 7,500");

  table->press();
  EXPECT_FALSE(shows("Furnace", "IsWin"));
  ASSERT_TRUE(table->isPlayersTurn());

  // Filled by hand, so that 0 afterwards proves that the jackpot emptied it.
  slotInfo().jackpotList = {777};
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);  // coins, whatever the bet
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  EXPECT_EQ(MachineGame::lit(*set, Symbol::States::Win), "... ### ...");
}

TEST_F(S048Test, HoldsTheLastReelForAThirdBurningSevenUntilThePlayerStopsIt) {
  const Ints window = row(23, 23, 1);
  open({spin({window}), spin({window})});
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    if (entry.name == "se_rainbow") heard += entry.operation + " ";
  });
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until([&] { return shows("Frame2", "IsRainbow"); }, 4));
    // The hold has to last through this wait in both rounds. In the next, shorter wait the spin
    // ends only if the button was pressed.
    EXPECT_FALSE(table->until([] { return slotInfo().IsStartSpin; }, 2.5f));
    if (stops) table->press("StopButton");
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 0.75f), stops);
    ASSERT_TRUE(table->rests());
    EXPECT_FALSE(shows("Frame2", "IsRainbow"));
    EXPECT_EQ(MachineGame::window(*set), window);
    ASSERT_TRUE(table->isPlayersTurn());
    // Taking the text out leaves heard empty for the next round. The sound has to start and stop
    // once, whether or not the player stops the reel.
    EXPECT_EQ(std::exchange(heard, {}), "play stop ");
  }
}

TEST_F(S048Test, OnlyDevelopersSeeAWinThatIsNone) {
  open({});
  // The ordinary player comes first, so that isWin can't be left over from the developer's round.
  for (const bool isDeveloper : {false, true}) {
    Debug::ToggleShowDebugMessages(isDeveloper);
    engine::Input::feedKey(engine::Key::A, true);
    table->game.run(1);
    engine::Input::feedKey(engine::Key::A, false);
    EXPECT_EQ(table->slot->isWin, isDeveloper);
  }
}

}  // namespace
}  // namespace tessarine
