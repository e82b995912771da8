/*
 * Plays machine S039 from prepared spin answers and checks its free games, its bar and its music.
 * Each test opens a table with its answers, presses, and then waits for one visible state after
 * another, so the order of the waits is part of what is tested. Animator flags and the music being
 * played stand for what the player sees and hears.
 */
#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

struct S039Test : testing::Test {
  // The check goes through the table, so a test that never called open() would fail here on a null
  // pointer.
  ~S039Test() override { table->game.expectNoErrors(); }
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S039", answers);
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // Reads a flag of the part's animator, so it tells what the machine asked for and not which
  // state the animation has reached; state() and isState() tell that.
  bool shows(const std::string& part, const char* flag) const {
    return table->part(part)->get<engine::Animator>()->getBool(flag);
  }
  static bool plays(const char* music) {
    return SoundManager::Instance().IsPlayingBGM(std::string(music) + ".mp3");
  }

  std::unique_ptr<MachineGame> table;
};

// What the first spin has won isn't shown, but paid; a jackpot among the games is no part of their total.
TEST_F(S039Test, FreeGamesGoOnUntilBothSwordsHaveCome) {
  // The swords count only on their own sides: 43 on the first reel, 44 on the last. The second
  // free game has them the other way round and the games go on. Later 43 comes alone, and the last
  // window brings both.
  open({spin({row(41, 0, 21), 2}), freeSpin({row(0, 0, 0), 8}), freeSpin({row(44, 0, 43)}),
        freeSpin({.window = row(23, 23, 23), .pays = 250'000, .big = 3}), freeSpin({row(43, 0, 21), 1}),
        freeSpin({.window = row(43, 4, 44), .pays = 80, .big = 1})});
  const std::uint64_t before = myInfo().Chip();
  EXPECT_TRUE(plays("bgm_basic"));
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  ASSERT_TRUE(table->until([] { return plays("bgm_freegame"); }, 2));
  const auto banner = table->part("Hall")->get<engine::Animator>();
  ASSERT_TRUE(table->until([&] { return banner->isState("hope"); }));
  ASSERT_TRUE(table->until([&] { return !banner->isState("hope"); }));
  EXPECT_EQ(banner->state(), "hangs");
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  // A jackpot's pay is in coins already and isn't multiplied by the bet.
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  table->game.frame();
  EXPECT_TRUE(shows("Knights/Left", "IsFreeSpin"));
  EXPECT_TRUE(plays("bgm_freegame"));
  ASSERT_TRUE(table->until([&] { return shows("Knights/Left", "IsSword"); }));
  // So far only 43 has come to its side, so one knight has his sword and the other still waits.
  EXPECT_FALSE(shows("Knights/Right", "IsSword"));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }));
  // 800 + 100 + 8,000. The jackpot of 250,000 is paid apart and appears only in the balance below.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 8900u);
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::BigWin);
  EXPECT_EQ(GUIManager::Instance().win_chip, 8900u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), before - 100 + 200 + 250'000 + 8900);
  EXPECT_FALSE(shows("Knights/Left", "IsFreeSpin"));
  EXPECT_TRUE(plays("bgm_basic"));
}

TEST_F(S039Test, ItsBarWastesNoWordsOnGamesThatWinNothing) {
  open({spin({row(41, 0, 21)}), freeSpin({row(43, 0, 44)})});
  const auto saysNothingWon = [this] {
    return table->part("SingleLineText_")->active() && table->text("SingleLineText_/Text") == "YOU WON! 0";
  };
  table->press();
  // This wait is meant to run out: the words must not appear at any moment of it, not just at its
  // end.
  EXPECT_FALSE(table->until([&] { return saysNothingWon(); }, 5)) << "as they begin";
  ASSERT_TRUE(table->until(saysNothingWon)) << "in the end";
  EXPECT_FALSE(slotInfo().IsRemainFreeGames());
  // The words have to stand for at least 0.9 and be gone by 0.9 + 0.3 = 1.2.
  table->game.run(0.9f);
  EXPECT_TRUE(saysNothingWon());
  table->game.run(0.3f);
  EXPECT_FALSE(saysNothingWon());
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S039Test, TheMusicMakesWayForTheTeaser) {
  // One answer for each pass, with the same window, so that only the press on the stop button
  // differs.
  open({spin({row(4, 4, 0)}), spin({row(4, 4, 0)})});
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until([&] { return shows("Frame2", "IsRainbow"); }, 4));
    EXPECT_FALSE(plays("bgm_basic"));
    if (stops) table->press("StopButton");
    ASSERT_TRUE(table->rests());
    EXPECT_TRUE(plays("bgm_basic"));
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
