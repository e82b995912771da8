/*
 * Plays machine S044 at a simulated table: canned server answers go in, a press starts a spin, and
 * texts, animator flags, balances and popups are read as frames pass. In these tests a spin with
 * three hearts or more is followed by a picked prize, which turns the wheel; the prize's hearts
 * add to those on the reels, and each free game it wins uses up a freeSpin answer. Answers passed
 * to open() are therefore listed in playing order. A test has to open a table before anything
 * else, since the helpers and the destructor use it.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

constexpr int heart = 23;
// Windows are read row by row, so three is heart -1 heart / -1 heart -1 / 0 -1 1. The counts
// matter below: three and a prize of two hearts make 5, six and a prize of three make 9.
const Ints three{heart, -1, heart, -1, heart, -1, 0, -1, 1},
    six{heart, heart, heart, -1, -1, -1, heart, heart, heart};
const std::string loss = spin({{0, -1, 1, -1, 2, -1, 3, -1, 0}}), freeLoss = freeSpin({row(0, 1, 2)});

// The wheel's: free games, hearts, coins.
std::string prize(const Ints& values, int big = 0) {
  return picked({.values = values, .big = big});
}

struct S044Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // The old table goes before the new one is built, so two machines don't exist at once when a
    // test opens one for each case. The assignment alone would build the new one first.
    table.reset();
    table = std::make_unique<MachineGame>("S044", answers);
    set = dynamic_cast<KitSlot*>(table->slot.get())->reelMachine;
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // Runs after each test, so an error that a test expects has to be removed with clearLog() before
  // the test ends.
  ~S044Test() override { table->game.expectNoErrors(); }
  // On line.
  void press(const std::string& answer) {
    // Used after open({}), where answers are given by request name. The answer has to be in place
    // before the press that asks for it.
    ApplicationManager::Instance().isOnLine = true;
    table->game.answer("slot_spin.php", {answer});
    table->press();
  }
  // The slice to which the wheel turns next.
  int slice() const {
    const auto wheel = table->part("HeartWheel")->get<engine::Animator>();
    // The last character of the state's name is the slice, so turnDay2 gives 2. If no turn begins
    // in time the result is -1, which no case expects. This works only for slices below 10.
    if (!table->until([&] { return wheel->state().starts_with("turn"); })) return -1;
    return wheel->state().back() - '0';
  }
  std::string line() const { return table->text("SingleLineText_/Text"); }

  std::unique_ptr<MachineGame> table;
  engine::Ref<KitReelMachine> set;
};

TEST_F(S044Test, TheWheelAddsHeartsOrWinsFreeGames) {
  struct Case {
    Ints prize;
    int slice, hearts, games;
  };
  // What is on no slice adds nothing, but it pays.
  const std::vector<Case> paid{{{0, 1, 800}, 1, 4, 0},   {{0, 3, 900}, 3, 6, 0},  {{0, 4, 700}, 0, 3, 0},
                               {{7, 0, 600}, 0, 3, 0},   {{}, 0, 3, 0},           {{5, 0, 500}, 4, 3, 5},
                               {{10, 0, 500}, 5, 3, 10}, {{15, 0, 500}, 6, 3, 15}};
  // The slices mean other games here than in a paid spin: 4, 5 and 6 stand for 2, 3 and 5 games
  // instead of 5, 10 and 15. Ten games are on no slice of this face, so they add none.
  const std::vector<Case> free{{{0, 2, 800}, 2, 5, 0},
                               {{5, 0, 400}, 6, 3, 5},
                               {{10, 0, 300}, 0, 3, 0},
                               {{2, 0, 500}, 4, 3, 2},
                               {{3, 0, 500}, 5, 3, 3}};
  for (const Case& one : paid) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.prize, ",")));
    std::vector<std::string> answers{spin({three}), prize(one.prize)};
    // One losing answer for each free game won: five games make 2 + 5 = 7 answers, no games leave
    // just the spin and its prize.
    answers.resize(2 + static_cast<std::size_t>(one.games), freeLoss);
    open(answers);
    const std::uint64_t balance = myInfo().Chip();
    table->press();
    EXPECT_EQ(slice(), one.slice);
    EXPECT_EQ(set->specialSymbolCount, one.hearts);
    // The wheel itself counts as a bonus game. The games it won are read right after it, before
    // the first of them is used up.
    ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainBonusGames(); }));
    EXPECT_EQ(slotInfo().FreeGamesCount, one.games);
    ASSERT_TRUE(table->until([&] { return table->isReady(); }, 90));
    // The bet of 100 is gone and only the prize comes in, so {0, 1, 800} leaves 700 more than
    // before and an empty prize 100 less.
    EXPECT_EQ(myInfo().Chip(), balance - 100 + (one.prize.empty() ? 0 : one.prize[2]));
  }
  std::vector<std::string> answers{spin({three}), prize({5, 0, 1000})};
  for (const Case& one : free) answers.insert(answers.end(), {freeSpin({three}), prize(one.prize)});
  answers.push_back(freeLoss);
  open(answers);
  table->press();
  EXPECT_EQ(slice(), 4);
  int games = 5;
  std::uint64_t total = 1000;
  for (const Case& one : free) {
    SCOPED_TRACE(fmt::format("free {}", fmt::join(one.prize, ",")));
    // The first wait lets the previous wheel finish, the second finds the one of this free game.
    // Without the first, the flag still set by the previous wheel would satisfy the second at
    // once.
    ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainBonusGames(); }));
    ASSERT_TRUE(table->until([] { return slotInfo().IsRemainBonusGames(); }));
    EXPECT_EQ(slice(), one.slice);
    EXPECT_EQ(set->specialSymbolCount, one.hearts);
    ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainBonusGames(); }));
    // A free game uses up one and adds what it wins, so the count goes from 5 to 4, 8, 7, 8 and
    // 10.
    games += one.games - 1;
    total += static_cast<std::uint64_t>(one.prize[2]);
    EXPECT_EQ(slotInfo().FreeGamesCount, games);
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, total);
  }
}

TEST_F(S044Test, NineHeartsWinTheJackpotWhateverElseTheWheelBrings) {
  struct Case {
    const char* name;
    Ints window, prize;
    WinType popup;
    bool restarts;
    int games;
  };
  // With nine hearts already on the reels, one more from the wheel makes ten. That gets the plain
  // Jackpot popup and leaves the first meter alone, while exactly nine, reached either way, starts
  // it again.
  const Ints full(9, heart);
  const std::vector<Case> cases{
      {"eight are counted", six, {0, 2, 40'000}, WinType::None, false, 0},
      {"nine", six, {0, 3, 100'500}, WinType::Symbol9Jackpot, true, 0},
      {"more than nine", full, {0, 1, 100'500}, WinType::Jackpot, false, 0},
      {"nine and free games", full, {5, 0, 100'500}, WinType::Symbol9Jackpot, true, 5},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    std::vector<std::string> answers{spin({one.window}), prize(one.prize)};
    answers.resize(2 + static_cast<std::size_t>(one.games), freeLoss);
    open(answers);
    table->press();
    if (one.popup != WinType::None) {
      // The words may come up in either of two texts, so both are watched.
      ASSERT_TRUE(table->until(
          [&] { return line() == "UNBELIEVABLE!" || table->text("BlinkText/Text") == "UNBELIEVABLE!"; }));
      // The flag's name is the number of hearts, such as 9 when six on the reels meet three from
      // the wheel.
      EXPECT_TRUE(table->part("HeartTable")
                      ->get<engine::Animator>()
                      ->getBool(std::to_string(set->specialSymbolCount)));
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, one.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, 100'500u);
    }
    ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainBonusGames(); }));
    EXPECT_EQ(slotInfo().jackpotList[0] == 0, one.restarts);
    if (one.games > 0) {
      ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
      EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 100'500u);
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

// Three letters in the top row and on a diagonal; the wheel pays for five hearts.
TEST_F(S044Test, ShowsLinesAndHeartsInTurnUntilTheNextSpin) {
  open({spin({.window = {0, 0, 0, -1, -1, -1, heart, heart, heart}, .pays = 2, .lines = {2}}),
        prize({0, 2, 2000}), loss});
  const auto art = [&] { return table->part("Day/Two/Heart0")->get<engine::Animator>()->getBool("IsWin"); };
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  std::vector<std::string> story;
  // Only changes are recorded, so a text that stands for many frames counts once. If six entries
  // don't come in time, the comparison below still shows which did.
  table->until([&] {
    const std::string now = line() + (art() ? " + wheel" : "");
    if (story.empty() || story.back() != now) story.push_back(now);
    return story.size() >= 6;
  });
  // At first the wheel's 2,000 is announced alone, afterwards the total of 2 x 100 + 2,000 =
  // 2,200. The art is lit except while a line is shown.
  EXPECT_THAT(story, testing::ElementsAre("YOU WON! 2,000 + wheel", "2Line 100", "Any 5 Win 2,000 + wheel",
                                          "YOU WON! 2,200 + wheel", "2Line 100", "Any 5 Win 2,000 + wheel"));
  table->press();
  EXPECT_FALSE(art());
}

// A big win on lines is celebrated first. The wheel's prize is known all the time, but not to the balance.
TEST_F(S044Test, TheWheelTurnsAfterABigLineWinAndTheBalanceKeepsItsSecret) {
  open({});
  table->game.answer("slot_pick.php", {picked({.values = {0, 1, 1000}, .balance = 1'020'900})});
  // From 1,000,000 the bet takes 100 and the line adds 200 x 100, which makes 1,019,900. The prize
  // of 1,000 then makes 1,020,900.
  press(spin({.window = {0, 0, 0, -1, -1, -1, heart, heart, heart},
              .pays = 200,
              .big = 1,
              .lines = {2},
              .balance = 1'019'900}));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 20'000u);
  for (int i = 0; i < 50; ++i) table->game.frame(0.01f);  // the answer is quicker than a slow frame
  EXPECT_EQ(slice(), 1);
  EXPECT_EQ(myInfo().OldChip, 1'019'900u);
  ASSERT_TRUE(table->isPlayersTurn());  // the prize is no big win
  EXPECT_EQ(myInfo().OldChip, 1'020'900u);
}

TEST_F(S044Test, TheWheelIsOverOnceItsBigPrizeIsCelebrated) {
  open({spin({three}), prize({0, 2, 20'000}, 1)});
  const auto isLit = [&] { return table->part("HeartTable")->get<engine::Animator>()->getBool("5"); };
  table->press();
  ASSERT_TRUE(table->until(isLit));
  // A close action shows that the popup is up. The flag for 3 + 2 = 5 hearts must have gone out by
  // then, not only once the popup is closed.
  ASSERT_TRUE(table->until([] { return bool(GUIManager::Instance().ActionWinPopupClose); }));
  EXPECT_FALSE(isLit());
  EXPECT_EQ(GUIManager::Instance().win_chip, 20'000u);
  ASSERT_TRUE(table->celebrated());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(line(), "Any 5 Win 20,000");
  EXPECT_TRUE(table->until([&] { return line() == "YOU WON! 20,000"; }, 2));
}

TEST_F(S044Test, WaitsForItsPrizeAndIsAskedForItAgain) {
  open({});
  // Two answers under one name are used in this order: the first attempt fails with a connection
  // error, the second brings the prize.
  table->game.answer("slot_pick.php", {"", 1, "couldn't connect to host"});
  table->game.answer("slot_pick.php", {picked({.values = {0, 1, 1000}, .balance = 1'000'900}), 20});
  press(spin({.window = three, .balance = 999'900}));
  table->game.run(24);
  table->game.clearLog();  // it tells of the first attempt
  // Here is_play is off while the prize is awaited, and it has to be on again by the player's
  // turn.
  EXPECT_FALSE(*ProcJackpotInfo::is_play);
  EXPECT_EQ(slice(), 1);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), 1'000'900u);
  EXPECT_TRUE(*ProcJackpotInfo::is_play);
}

// It may have won the wheel, without which the server plays no other game.
TEST_F(S044Test, AFreeGameThatCantBeShownIsTheLast) {
  open({});
  table->game.answer("slot_pick.php", {picked({.values = {5, 0, 300}, .balance = 1'000'200})});
  // A single cell can't fill a window of nine. Five games were won, so more than one request would
  // be counted below if the machine went on after the message.
  table->game.answer("slot_free_spin.php", {freeSpin({.window = {23}, .balance = 1'000'200})});
  press(spin({.window = three, .balance = 999'900}));
  ASSERT_TRUE(table->until([] { return GUIManager::Instance().goModal->active(); }));
  GUIManager::Instance().HidePopup(true);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(table->game.countRequests("slot_free_spin.php"), 1);
  table->game.clearLog();
}

TEST_F(S044Test, WhoeverLeavesATurningWheelHearsOfJackpotsAgain) {
  open({spin({three}), prize({0, 1, 100})});
  table->press();
  ASSERT_EQ(slice(), 1);
  // The player leaves in mid-turn, so is_play has to come back without the wheel being played to
  // its end.
  table->visitAgain();
  EXPECT_TRUE(*ProcJackpotInfo::is_play);
}

TEST_F(S044Test, PlaysItsFreeGamesWithoutACoin) {
  std::vector<std::string> answers{
      spin({.window = {0, 0, 0, -1, -1, -1, heart, heart, heart}, .pays = 2, .lines = {2}}),
      prize({5, 0, 300})};
  // Grows the list from 2 to 6, which gives four free games paying 10 x 100 each; the fifth, added
  // next, turns the wheel again. In all that is 500 + 4 x 1,000 + 1,000 = 5,500.
  answers.resize(6, freeSpin({row(0, heart, 0), 10}));
  answers.insert(answers.end(), {freeSpin({three}), prize({0, 1, 1000})});
  open(answers);
  // Enough for exactly one bet. With 0 later on, the free games must go on although no bet could
  // be paid.
  myInfo().Chip(100);
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 500u);  // the line's and the wheel's
  myInfo().Chip(0);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 90));
  table->game.run(2);  // before its other face shows, the wheel turns back from its last prize
  EXPECT_EQ(table->part("HeartWheel")->get<engine::Animator>()->state(), "restNight");
  EXPECT_FALSE(SoundManager::Instance().IsPlayingCurrentBGM()) << "the total is counted in silence";
  ASSERT_TRUE(table->until([&] { return table->isReady(); }, 90));
  EXPECT_TRUE(SoundManager::Instance().IsPlayingCurrentBGM());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 5500u);
}

TEST_F(S044Test, FreeGamesGoOnAfterAJackpotAndCountIt) {
  std::vector<std::string> answers{spin({three}), prize({5, 0, 300}), freeSpin({six}),
                                   prize({0, 3, 100'500})};
  answers.resize(8, freeLoss);
  open(answers);
  const std::uint64_t balance = myInfo().Chip();
  table->press();
  // The count falls before the free game's wheel turns, so 4 marks the first game and 3 the
  // second. By then the jackpot is in the total: 300 + 100,500 = 100,800.
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 4; }));
  EXPECT_EQ(slice(), 3);
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Symbol9Jackpot);
  EXPECT_EQ(slotInfo().jackpotList[0], 0);
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 3; }));
  EXPECT_EQ(table->text("MultiLineText/Text(win)"), "100,800");
  ASSERT_TRUE(table->until([&] { return table->isReady(); }, 90));
  EXPECT_EQ(myInfo().Chip(), balance - 100 + 100'800);
}

TEST_F(S044Test, HeartsRaiseHopeUntilThePlayerStopsTheReels) {
  const auto isHeld = [&](int reel) {
    return table->part(fmt::format("Frame{}", reel))->get<engine::Animator>()->getBool("IsRainbow");
  };
  open({spin({three}), prize({0, 1, 100}), spin({three}), prize({0, 1, 100}), loss});
  // Both rounds are dealt alike, so the stop button alone makes the difference: without it the
  // hold passes from reel 1 to reel 2, with it the second hold must not come.
  for (const bool stops : {false, true}) {
    SCOPED_TRACE(stops);
    table->press();
    ASSERT_TRUE(table->until([&] { return isHeld(1); }, 4));
    if (stops) table->press("StopButton");
    EXPECT_EQ(table->until([&] { return isHeld(2); }, 4), !stops);
    ASSERT_TRUE(table->rests());
    EXPECT_FALSE(isHeld(1) || isHeld(2) || SoundManager::Instance().IsFxSoundPlay("se_rainbow"));
    // A stop may shorten the spin, but the reels still have to land on the window that was dealt.
    EXPECT_EQ(MachineGame::window(*set), three);
    ASSERT_TRUE(table->isPlayersTurn());
    // A round uses up two answers, the spin's and the prize's, so the place in the list is 2 and
    // then 4.
    EXPECT_EQ(*Slot::JsonDataLine, stops ? 4 : 2);
  }
}

}  // namespace
}  // namespace tessarine
