/*
 * Plays machine S003, which has three sets of reels, from prepared spin answers and checks win
 * lines, payouts, a jackpot that comes with free games, and the free games themselves. The fixture
 * holds nothing until open() has been given the answers; after that a test presses and waits for a
 * condition within a time limit. The test at the end does without the fixture: it sends requests
 * to a RunningServer and checks that payouts, balances and free game counts in its answers agree.
 */
#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/TrioSets.h"
#include "machines/trio/TrioReelMachine.h"
#include "machines/trio/TrioSlot.h"
#include "server/RunningServer.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using namespace trio;

struct S003Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S003", answers);
    machine = dynamic_cast<TrioSlot*>(table->slot.get());
    table->slot->ChangeBetting(0);  // 100 coins a line
  }
  bool chooses() {
    return table->until([&] { return machine->EqualsState(TrioSlot::States::FreeGamesShow); });
  }
  // The sets that show their lines, one by one or together.
  std::string lit() const {
    // One character a set, in the order of the sets, judged by the single cell at (1, 0): if sets
    // 0 and 2 show a win there, the result is "#.#".
    std::string sets;
    for (const auto& set : machine->arrReelMachines) {
      const bool wins = set->cellAt(1, 0)->IsWinSymbol();
      sets += wins ? '#' : '.';
    }
    return sets;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<TrioSlot> machine;
};

TEST_F(S003Test, SetsThatPayShowTheirLinesInTurnAndThenTogether) {
  const Result win{.window = fours, .pays = 8, .multiplier = 3};
  open({spin({.sets = {win, nothing, win}})});
  // The stake is taken off in advance, since the press below spends it; after the spin only the
  // win has to be added.
  const std::uint64_t before = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  // At 100 coins a line the payout shown is 2 * 8 * 3 * 100 = 4800, while the chips grow by 2 * 8
  // * 100 = 1600.
  EXPECT_EQ(slotInfo().WinTotalPayout, 2 * 8 * 3 * slotInfo().Bet);
  EXPECT_EQ(myInfo().Chip(), before + 2 * 8 * slotInfo().Bet) << "off line nobody books the multiplier";
  std::vector<std::string> seen;
  // The condition serves as a recorder: it runs again and again and notes the picture only when it
  // differs from the last one noted. Whether the wait succeeds doesn't matter, as the record is
  // judged afterwards.
  table->until(
      [&] {
        if (seen.empty() || seen.back() != lit()) seen.push_back(lit());
        return seen.size() == 7;
      },
      15);
  // Other pictures may come before the first "#..", and seven entries leave room for three of
  // them. The check that four entries remain must precede the copy, which would otherwise read
  // past the end.
  const auto first = std::find(seen.begin(), seen.end(), "#..");
  ASSERT_LE(first + 4, seen.end());
  EXPECT_EQ(std::vector<std::string>(first, first + 4),
            (std::vector<std::string>{"#..", "..#", "#.#", "#.."}));
}

TEST_F(S003Test, AJackpotIsCelebratedBeforeTheFreeGamesThatCameWithIt) {
  const Result won{.window = jackpot, .pays = 1'500'000, .games = 1};
  open({spin({.big = 3, .games = 3, .sets = {sign, won, sign}}), lostGame, lostGame, lostGame});
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 1'500'000u);
  ASSERT_TRUE(chooses());
  EXPECT_FALSE(GUIManager::Instance().ActionWinPopupClose);
  table->game.run(2);
  table->press("DevilButtonCenter");
  EXPECT_EQ(slotInfo().FreeGamesCount, 3);
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S003Test, FreeGamesThatNoAnswerGivesAreNotPlayed) {
  // Each answer has only half of what is needed: three signs without a number of games, or three
  // games with a set that shows no sign.
  for (const auto& answer :
       {spin({.sets = {sign, sign, sign}}), spin({.games = 3, .sets = {sign, nothing, sign}})}) {
    open({answer});
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(table->part("Choice")->active());
    // open() builds the new MachineGame before its assignment destroys the old one, so without
    // this two would exist at the same time.
    table.reset();
  }
}

// Each answer is asked for while the game before it runs. One that failed is sent again, a late one awaited.
TEST_F(S003Test, ShowsEveryFreeGameOnce) {
  open({spin({.games = 3, .sets = {sign, sign, sign}})});
  table->press();
  ASSERT_TRUE(chooses());
  ApplicationManager::Instance().isOnLine = true;
  const std::string script = "slot_free_spin.php";
  const Result more{.window = plus, .games = 1}, threefold{.window = fours, .pays = 8, .multiplier = 3},
      ninefold{.window = fours, .pays = 8, .multiplier = 9};
  table->game.answer(script, {freeSpin({.sets = {threefold, nothing, nothing}})});
  // A failed answer uses up a request but no game: three games won, one more from `more` and one
  // repeat make the five requests counted below.
  table->game.answer(script, {"", 0, "404 Not Found"});
  table->game.answer(script, {freeSpin({.sets = {nothing, more, nothing}}), 20});
  table->game.answer(script, {freeSpin({.sets = {nothing, nothing, ninefold}})});
  table->game.answer(script, {freeSpin({.sets = {ninefold, ninefold, nothing}})});
  ASSERT_TRUE(table->until([] { return GUIManager::Instance().goModal->active(); }, 60));  // nobody chooses
  table->press(*GUIManager::Instance().goModal->findDeep("First"));
  ASSERT_TRUE(table->until([&] { return table->isReady(); }, 120));
  // The multipliers of all four games add up to 30, so the total is 8 * 30 = 240 times the bet.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 8 * (3 + 9 + 9 + 9) * slotInfo().Bet);
  EXPECT_EQ(table->game.countRequests(script), 5);
}

TEST(S003Server, PaysEachSetTimesItsMultiplier) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 3}, {"BT", 50}});
  std::int64_t balance = -1;
  // Each answer is held against the balance of the one before: a set with DV 8 and MT 3 adds 8 * 3
  // * 50 = 1200. The balance of -1 marks that nothing has come yet, so the first answer only sets
  // it.
  const auto check = [&](const auto& answer, const char* sets, std::int64_t cost) {
    std::int64_t pays = 0;
    for (const auto& set : answer[sets])
      pays += set["DV"].template get<int>() * set["MT"].template get<int>() * 50;
    if (balance >= 0) EXPECT_EQ(answer["CH"], balance - cost + pays);
    balance = answer["CH"];
  };
  for (const char* word : {"loss", "multipliers", "signs", "free games", "win"}) {
    SCOPED_TRACE(word);
    server.control({{"do", "next window"}, {"value", word}});
    const auto answer = server.send("slot_spin.php?ex", {{"SI", 3}, {"BT", 50}, {"BD", 0}, {"AT", "N"}});
    check(answer, "SP", 50 * 25 * 3);
    // Here FS is a number within each set; in the answer to a free spin the same key holds the
    // list of sets.
    int signs = 0;
    for (const auto& set : answer["SP"]) signs += set["FS"].get<int>();
    EXPECT_EQ(signs == 3, answer["FC"] > 0);
    // The count grows while the loop runs: 3 games of which one wins another make 4 requests. All
    // are used up before the next paid spin.
    for (int games = answer["FC"]; games > 0; --games) {
      const auto free = server.send("slot_free_spin.php?ex", {{"SI", 3}});
      check(free, "FS", 0);
      for (const auto& set : free["FS"]) games += set["FC"].get<int>();
    }
  }
}

}  // namespace
}  // namespace tessarine
