/*
 * Plays machine S038 from a prepared list of spin answers and checks the board, the bar and the
 * balance the player ends up with. The fixture builds a game from the answers, keeps a reference
 * to its reel machine and bets 100 coins, so an answer that pays 2 comes to 200. The answers are
 * played in the order they are listed. A test has to call open() before anything else, since even
 * the destructor uses the table.
 */
#include "machines/S038/S038.h"

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

struct S038Test : testing::Test {
  ~S038Test() override { table->game.expectNoErrors(); }
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S038", answers);
    set = dynamic_cast<S038ReelMachine*>(dynamic_cast<S038*>(table->slot.get())->reelMachine.get());
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // This is the text on the board and not a number, so it is compared with "3".
  std::string missing() const { return table->text("Board/WildCount"); }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S038ReelMachine> set;
};

// Four wilds, then three more. What the first spin has won isn't shown, but paid.
TEST_F(S038Test, FreeGamesGoOnUntilFiveWildsHaveComeToTheMiddleRow) {
  // The wilds of the first free window lie above and below the middle row and don't count, or four
  // of them would take 5 straight to 1 and "3" would never show. Then 5 - 2 = 3, 3 - 2 = 1, and
  // the last three wilds end at 0, not below it.
  open({spin({row(41, 0, 21), 2}), freeSpin({{20, 0, 20, -1, -1, -1, 20, 0, 20}}),
        freeSpin({.window = row(20, 4, 25), .pays = 100, .big = 1}), freeSpin({row(0, 4, 21)}),
        freeSpin({.window = row(25, 25, 4), .pays = 100, .big = 1}),
        freeSpin({.window = row(20, 20, 20), .pays = 250, .big = 2})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  for (const std::string next : {"5", "3", "1", "0"}) {
    EXPECT_TRUE(table->until([&] { return missing() == next; })) << next << " missing, not " << missing();
    EXPECT_EQ(table->text("FreeGameText/Count"), next);
  }
  // The answer had 20 in all three places; the reels show 25 there once nothing is missing.
  EXPECT_EQ(MachineGame::window(*set), row(25, 25, 25));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }));
  // (100 + 100 + 250) x 100. The 200 of the first spin stay out of this total but are in the
  // balance below.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 45'000u);
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::SuperBigWin);
  EXPECT_EQ(GUIManager::Instance().win_chip, 45'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), before - 100 + 200 + 45'000);
  EXPECT_FALSE(table->part("Garden")->get<engine::Animator>()->getBool("IsFreeGame"));
}

TEST_F(S038Test, ItsBarTellsOfOneThingAtATime) {
  open({spin({row(0, 0, 0), 8}), spin({row(0, 4, 21)}), freeSpin({row(1, 1, 1), 10}),
        freeSpin({.window = row(20, 20, 20), .pays = 150, .big = 2}),
        freeSpin({.window = row(25, 25, 4), .pays = 20, .big = 1})});
  const auto tellsWin = [this] { return table->part("SingleLineText_")->active(); };
  table->press();
  ASSERT_TRUE(table->until(tellsWin));
  EXPECT_FALSE(table->part("Title/Name")->active());
  ASSERT_TRUE(table->isPlayersTurn());

  table->press();
  ASSERT_TRUE(table->until([&] { return missing() == "2" && tellsWin(); }));
  table->press(*table->part("SingleLineText_"));
  // The bar tells of this game alone, 150 x 100, while Win/Value has the 1,000 of the game before
  // added.
  EXPECT_EQ(table->text("SingleLineText_/Text"), "YOU WON! 15,000");
  EXPECT_EQ(table->text("Win/Value"), "16,000");
}

TEST_F(S038Test, OnlyTheMiddleOfTheLastReelWinsFreeGames) {
  // First 21 lies in the middle row but not on the last reel, then on the last reel but only in
  // its top and bottom rows.
  const std::vector<Ints> windows{row(21, 21, 0), {0, 0, 21, -1, -1, -1, 0, 0, 21}};
  open({spin({windows[0]}), spin({windows[1]})});
  for (std::size_t i = 0; i < windows.size(); ++i) {
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(slotInfo().IsRemainFreeGames());
  }
}

}  // namespace
}  // namespace tessarine
