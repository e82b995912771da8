/*
 * Plays poker rounds against a running server: a test enters a table, orders the cards, deals and
 * draws, then compares hands, pays, balance and inbox. The deal takes the bet for all hands at
 * once, and the draw pays; a round that is left without a draw is settled through the inbox. A
 * card is a number whose hundreds are the suit, 1 to 4, and whose last two digits are the rank,
 * with the ace as 1 and the king as 13.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

class PokerServer : public testing::Test {
 protected:
  PokerServer() { server.signIn(); }
  // ASSERT_EQ needs a function that returns nothing. When it fails it leaves only this function,
  // and the test itself goes on.
  void enter(int machine) { ASSERT_EQ(server.send("slot_select.php", {{"SI", machine}})["EC"], 0); }
  // Holds for the next deal at that table alone, so each deal that needs known cards has its own
  // order. The cards may be a text or a list.
  void order(int table, const Json& cards) {
    server.control({{"do", "next window"}, {"machine", table}, {"value", cards}});
  }
  // The bet is for one hand: 100 with 5 hands takes 500 from the balance.
  Json deal(int table, int bet, int hands, const char* command = "") {
    return server.send("Table_Game/Poker/deal.php",
                       {{"SI", table}, {"BT", bet}, {"BD", 0}, {"HN", hands}, {"CH", command}});
  }
  // Positions count from 1, and holding all five leaves every hand as it was dealt.
  Json drawAsDealt(int table) {
    return server.send("Table_Game/Poker/draw.php", {{"SI", table}, {"HI", {1, 2, 3, 4, 5}}});
  }
  std::int64_t balance() { return server.control({{"do", "account"}})["balance"]; }
  RunningServer server;
};

// Three and seven as a full house, three to seven in mixed suits, and five cards with neither a
// pair, a row nor a common suit.
const Json fullHouse = {103, 203, 303, 107, 207}, straight = {103, 204, 305, 406, 107},
           nothing = {103, 205, 307, 409, 111};

// The lobby shows all of poker as machine 900, while the eight tables themselves close the list.
// SL and OP run side by side, so the same index is used for both.
TEST_F(PokerServer, TheLobbyHasOneTileAndTheTablesFollowAllMachines) {
  const Json list = server.send("slot_list.php");
  const std::vector<int> machines = list["SL"], open = list["OP"];
  const auto tile = std::find(machines.begin(), machines.end(), 900) - machines.begin();
  EXPECT_LT(tile, 2);
  EXPECT_EQ(open[tile], 1);
  EXPECT_EQ(std::vector(machines.end() - 8, machines.end()),
            (std::vector{901, 902, 903, 904, 905, 906, 907, 908}));
  EXPECT_EQ(std::count(open.end() - 8, open.end(), 3), 1) << "one is hot";
}

// A royal flush pays 800 times the bet, 80000 for each of the five hands, and the jackpot goes to
// the first hand only. What the jackpot holds is read from the deal's answer.
TEST_F(PokerServer, AnOrderedHandIsDealtWithItsPayWhichTheDrawPays) {
  enter(901);
  order(901, "110 111 112 113 101");
  const std::int64_t before = balance();
  const Json dealt = deal(901, 100, 5);
  EXPECT_EQ(dealt["HL"][0]["HD"], Json({110, 111, 112, 113, 101}));
  EXPECT_EQ(dealt["HL"][0]["WK"], 1);
  const std::int64_t gathered = dealt["JC"];
  EXPECT_EQ(dealt["HL"][0]["WC"], 80000 + gathered);
  EXPECT_EQ(balance(), before - 500) << "nothing is paid yet";
  const Json drawn = drawAsDealt(901);
  EXPECT_EQ(drawn["HL"][0]["WC"], 80000 + gathered);
  EXPECT_EQ(drawn["HL"][1]["WC"], 80000) << "the jackpot is won once";
  EXPECT_EQ(drawn["CH"], before - 500 + 5 * 80000 + gathered);
  // The round counts once, not once for each hand, and stands both under the table and under 0.
  for (const int machine : {0, 901}) {
    const Json tally = server.send("_spin_statistics.php", {{"SI", machine}});
    EXPECT_EQ(tally["SP"], 1);
    EXPECT_EQ(tally["UC"], 500);
    EXPECT_EQ(tally["WC"], 5 * 80000 + gathered);
  }
}

TEST_F(PokerServer, ADeveloperOrdersCardsWithTheDeal) {
  enter(903);
  EXPECT_EQ(deal(903, 100, 5, " cards 102 202 302 402 107")["HL"][0]["HD"], Json({102, 202, 302, 402, 107}));
  // Too few cards, one card twice, a card that does not exist, a number beyond 32 bits, wrong case
  // and another word: each is ignored, and five cards come as usual.
  for (const char* senseless : {"cards 102 202", "cards 102 102 302 402 107", "cards 102 202 302 402 999",
                                "cards 1 2 3 4 99999999999999", "CARDS", "jackpot"}) {
    const Json dealt = deal(903, 100, 5, senseless);
    EXPECT_EQ(dealt["EC"], 0) << senseless;
    EXPECT_EQ(dealt["HL"][0]["HD"].size(), 5u) << senseless;
  }
}

// A full house leaves a 2 for the next round at each hand's own place. Five hands were played, so
// of the ten that follow the first five straights pay 4 * 200 * 2 = 1600 and the sixth only 800.
TEST_F(PokerServer, AMultiplierWaitsAtItsPlaceUntilTheNextDraw) {
  enter(905);
  order(905, fullHouse);
  deal(905, 100, 5);
  const Json drawn = drawAsDealt(905)["HL"];
  for (const Json& hand : drawn) {
    EXPECT_EQ(hand["NM"], 2);
    EXPECT_EQ(hand["CM"], 1);
  }
  order(905, straight);
  const Json dealt = deal(905, 200, 10)["HL"][0];  // another bet, and more hands
  EXPECT_EQ(dealt["CM"], 2);
  EXPECT_EQ(dealt["WC"], 4 * 200 * 2);
  const Json hands = drawAsDealt(905)["HL"];
  EXPECT_EQ(hands[4]["WC"], 4 * 200 * 2);
  EXPECT_EQ(hands[5]["WC"], 4 * 200);
  // The round before has used the 2 up, and a straight leaves no new one.
  order(905, straight);
  EXPECT_EQ(deal(905, 200, 5)["HL"][0]["CM"], 1);

  order(905, fullHouse);
  deal(905, 200, 5);
  EXPECT_EQ(drawAsDealt(905)["HL"][0]["NM"], 2);
  order(905, nothing);
  deal(905, 200, 5);
  EXPECT_EQ(drawAsDealt(905)["HL"][0]["NM"], 1) << "a lost hand ends it";
}

TEST_F(PokerServer, ADrawReplacesWhatIsNotHeldAndNothingElse) {
  enter(901);
  for (const std::vector<int>& held : {std::vector<int>{}, {1, 4}, {5}}) {
    order(901, nothing);
    deal(901, 100, 5);
    const Json drawn = server.send("Table_Game/Poker/draw.php", {{"SI", 901}, {"HI", held}})["HL"];
    ASSERT_EQ(drawn.size(), 5u);
    for (const Json& hand : drawn) {
      for (int card = 1; card <= 5; ++card) {
        const bool isHeld = std::count(held.begin(), held.end(), card) > 0;
        // A replaced card must differ from the one before it. That is certain, not just likely,
        // only as long as a discarded card cannot come back in the same round.
        EXPECT_EQ(hand["HD"][card - 1] == nothing[card - 1], isHeld) << "card " << card << " of " << hand;
      }
    }
  }
}

// Entering another machine ends the round: five straights at 4 * 100 are 2000 coins, which wait in
// the inbox and do not touch the balance. Entering the same table again ends it too, but a hand
// without a win sends nothing.
TEST_F(PokerServer, AHandThatNobodyDrawsIsPlayedAsItLies) {
  enter(901);
  order(901, straight);
  deal(901, 100, 5);
  // Read after the deal, so the bet has already been taken.
  const std::int64_t before = balance();
  enter(2);
  EXPECT_EQ(server.send("inbox_list.php", {{"IB", 0}})["IC"], Json({5 * 400}));
  EXPECT_EQ(balance(), before);
  enter(901);
  order(901, nothing);
  deal(901, 100, 5);
  enter(901);
  EXPECT_EQ(drawAsDealt(901)["EC"], -100) << "the round is over";
  EXPECT_EQ(server.send("inbox_list.php", {{"IB", 0}})["IC"].size(), 1u);
}

}  // namespace
