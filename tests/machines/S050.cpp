/*
 * Plays S050, where a fourth reel, the bell, multiplies what the other three have won. An answer
 * carries the win and its multiplier separately; the client tests check that bell, lights and
 * balance agree with both, and the server test that the coins follow the same rule. The jackpot is
 * the exception on either side: the bell still shows a multiplier, but the coins are paid as they
 * are.
 */
#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "server/RunningServer.h"
#include "shell/GUIManager.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The middle rows the tests deal: one that loses, one that wins and the jackpot's.
const Ints loss = row(23, 23, 3), shells = row(0, 20, 0), pearls = row(23, 23, 23);

struct S050Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S050", answers);
    set = table->part("Reels")->get<ReelMachine>();
    table->slot->ChangeBetting(0);  // 100 coins
  }
  // The pictures in the bell, from top to bottom.
  Ints bell() const {
    Ints shown;
    for (int row = 0; row < 3; ++row) shown.push_back(set->reels.at(3)->GetStopSymbol(row)->Index);
    return shown;
  }
  // How many cells of the four reels are lit.
  int lit() const {
    const auto cells = table->root->all<Symbol>(false);
    return static_cast<int>(
        std::count_if(cells.begin(), cells.end(), [](const auto& cell) { return cell->IsWinSymbol(); }));
  }
  bool shows(const std::string& part, const char* flag) const {
    return table->part(part)->get<engine::Animator>()->getBool(flag);
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<ReelMachine> set;
};

TEST_F(S050Test, MultipliesWhatItWonByWhatComesToRestInTheBell) {
  // The bell's middle picture tells the multiplier: 0 to 4 stand for 2, 3, 5, 7 and 10, with their
  // neighbours in a ring of five, so 2 shows 1 0 4. Coins are multiple x multiplier x 100, as in
  // 0.5 x 5 x 100 = 250. A multiplier of 0 pays the win once and looks like 2; 8 pays eightfold
  // but looks like 7.
  const struct {
    double multiple;
    int multiplier;
    std::uint64_t coins;
    Ints bell;
  } rounds[]{
      {3, 2, 600, {1, 0, 4}},  {3, 3, 900, {2, 1, 0}},   {0.5, 5, 250, {3, 2, 1}},
      {3, 7, 2100, {4, 3, 2}}, {3, 10, 3000, {0, 4, 3}}, {0, 7, 0, {4, 3, 2}},
      {3, 0, 300, {1, 0, 4}},  {3, 8, 2400, {4, 3, 2}},  // without a picture of their own
  };
  std::vector<std::string> answers;
  // Each answer goes in twice, for the spin left alone and for the one stopped by hand, which have
  // to end alike.
  for (const auto& round : rounds)
    answers.insert(answers.end(), 2,
                   spin({.window = round.multiple > 0 ? shells : loss,
                         .pays = round.multiple,
                         .multiplier = round.multiplier}));
  open(answers);
  for (const auto& round : rounds) {
    for (const bool stops : {false, true}) {
      SCOPED_TRACE(fmt::format("{} x {}, {}", round.multiple, round.multiplier, stops));
      const std::uint64_t before = myInfo().Chip();
      table->press();
      table->game.run(0.5f);
      if (stops) table->press("StopButton");
      ASSERT_TRUE(table->rests());
      table->game.frame();
      EXPECT_EQ(bell(), round.bell);
      // Three cells of the win and one in the bell. Without a win the bell's multiplier lights
      // nothing.
      EXPECT_EQ(lit(), round.coins > 0 ? 4 : 0);
      EXPECT_EQ(shows("Bell", "IsWin"), round.coins > 0);
      ASSERT_TRUE(table->isPlayersTurn());
      EXPECT_EQ(myInfo().Chip(), before - 100 + round.coins);
      EXPECT_EQ(lit(), 0);
    }
  }
}

TEST_F(S050Test, CelebratesOnceAndMultipliesNoJackpot) {
  open({spin({.window = shells, .pays = 25, .big = 2, .multiplier = 10}),
        spin({.window = pearls, .pays = 250'000, .big = 3, .multiplier = 5})});
  table->press();
  // Catches the bell while it still turns, when only the three cells of the win are lit. The 25 x
  // 100 x 10 = 25,000 coins are celebrated after it has come to rest.
  ASSERT_TRUE(table->until([&] { return shows("Bell", "IsSpin"); }));
  EXPECT_EQ(lit(), 3) << "until the bell has its say";
  ASSERT_TRUE(table->rests());
  table->game.frame();
  EXPECT_TRUE(shows("Reef", "IsBigWin"));
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 25'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(lit(), 0);
  EXPECT_FALSE(shows("Reef", "IsBigWin"));
  EXPECT_EQ(table->text("SingleLineText_/Text"), "YOU WON! 25,000");

  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Jackpot);
  EXPECT_EQ(GUIManager::Instance().win_chip, 250'000u);
  // This is the picture for 5, although the 250,000 weren't multiplied.
  EXPECT_EQ(bell(), (Ints{3, 2, 1}));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_TRUE(table->until([&] { return table->text("SingleLineText_/Text") == "Press Spin to Play"; }, 2));
}

TEST(S050Server, MultipliesEveryWinButTheJackpot) {
  RunningServer server;
  server.signIn();
  server.send("slot_select.php", {{"SI", 50}, {"BT", 1000}});
  std::int64_t balance = 0;
  // What it pays, in bets, and multiplied by.
  const auto play = [&](const nlohmann::json& next) {
    server.control({{"do", "next window"}, {"value", next}});
    const auto answer = server.send("slot_spin.php?ex", {{"SI", 50}, {"BT", 1000}, {"BD", 0}, {"AT", "N"}});
    // The change in the balance plus the bet of 1000 is what was paid: a win of 3 doubled raises
    // it by 5,000 and gives 6,000. The exchange keeps the new balance for the next play.
    const std::int64_t coins = answer["CH"].get<std::int64_t>() - std::exchange(balance, answer["CH"]) + 1000;
    return std::tuple{answer["SP"][0]["DV"].get<int>(), answer["SP"][0]["MT"].get<int>(), coins};
  };
  // Only fetches the balance. It is still 0 here, so the coins worked out for this first play mean
  // nothing and are dropped.
  play(loss);
  for (const int multiplier : {2, 3, 5, 7, 10}) {
    // A text such as x2 asks for a win with that multiplier, while a list names the cells
    // themselves.
    const auto [pays, multiplied, coins] = play(fmt::format("x{}", multiplier));
    EXPECT_EQ(multiplied, multiplier);
    EXPECT_GT(pays, 0);
    EXPECT_EQ(coins, pays * multiplier * 1000);
  }
  const auto [pays, multiplier, coins] = play(pearls);
  // For the jackpot pays is already in coins, so neither the bet nor the multiplier comes in.
  EXPECT_EQ(coins, pays);
  EXPECT_GE(multiplier, 2) << "the bell shows one all the same";
}

}  // namespace
}  // namespace tessarine
