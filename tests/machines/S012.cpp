/*
 * Checks the ice cream counter of this machine: ice creams among the symbols are served to a
 * guest, new symbols fall into their places, and a guest whose order is used up pays and makes way
 * for the next. S012Order is tested alone, then against ten thousand rounds dealt by the server's
 * rules, and last within played rounds. The paid games and the free games have guests of their
 * own, and the paid guest waits with his half-filled order while free games run. Windows here are
 * 60 cells long, the refills before the visible 15.
 */
#include "machines/S012/S012.h"

#include <deque>
#include <fstream>
#include <gtest/gtest.h>

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S012/S012Animator.h"
#include "machines/S012/S012ReelMachine.h"
#include "machines/S012/S012Sales.h"
#include "server/Deal.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Mood = S012Order::GuestMood;

const Ints lossWindow{0, 1, 2, 3, 4, 5, 6, 7, 8, 0, 1, 2, 3, 4, 5};
constexpr int white = 41, choco = 42, red = 43, wild = 44;

// Each reel's refills lie above the window, in the order in which they come in.
Ints with(const Ints& window, const std::map<int, Ints>& refills = {}) {
  // Nine rows of refills, with -1 where none is needed. The first refill of a reel lies just above
  // the window and later ones go upwards: for reel 3 they are cells 43, 38, 33. A reel has room
  // for nine.
  Ints all(45, -1);
  for (const auto& [reel, ids] : refills) {
    for (std::size_t i = 0; i < ids.size(); ++i) all[(8 - i) * 5 + static_cast<std::size_t>(reel)] = ids[i];
  }
  all.insert(all.end(), window.begin(), window.end());
  return all;
}

// What a guest has paid, and what the next one orders.
std::string answer(int pays, const Ints& window, int sale = 0) {
  // DV2 is the guest's pay and IO the next order, led by the guest's number: 5 is the rabbit, who
  // wants two of flavour 42.
  return spin({.window = window, .pays = pays, .more = fmt::format(R"("DV2":{},"IO":[5,42,42])", sale)});
}

std::string freeAnswer(int pays, const Ints& window, const Ints& sales, const std::vector<Ints>& orders) {
  std::string list;
  // Free games may sell more than once, so both fields are lists here. Doubled braces are fmt's
  // way to write a single one.
  for (const Ints& order : orders)
    list += fmt::format(R"({}{{"IC":[{}]}})", list.empty() ? "" : ",", fmt::join(order, ","));
  return freeSpin({.window = window,
                   .pays = pays,
                   .more = fmt::format(R"("DV2":[{}],"IO":[{}])", fmt::join(sales, ","), list)});
}

struct S012Test : testing::Test {
  // The last argument sets the first guest and his order: 1 is the bear, who wants white and red.
  void open(const std::vector<std::string>& answers, std::vector<std::uint64_t> order = {1, white, red}) {
    table = std::make_unique<MachineGame>("S012", answers, std::move(order));
    root = dynamic_cast<S012*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
    sales = root->reels().sales;
  }
  ~S012Test() override {
    // A test that fails before open() has no game to ask.
    if (table) table->game.expectNoErrors();
  }
  std::string guest(bool left = true) const {
    return (left ? sales->uiAnimator->leftAnimator : sales->uiAnimator->rightAnimator)->state();
  }
  int iceCreams() const {  // on the counter
    return static_cast<int>(std::count_if(sales->IceCream.begin(), sales->IceCream.end(),
                                          [](const auto& place) { return place->object().active(); }));
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S012> root;
  engine::Ref<S012Sales> sales;
};

TEST(S012Order, JudgesWhatItWasServed) {
  using State = S012Order::Slot::State;
  struct Case {
    const char* name;
    Ints order, served;
    std::vector<State> slots;
    Mood mood;
  };
  const State open = State::Open, got = State::Served, failed = State::Failed;
  // Each serving uses up one place. A wanted flavour fills its own, and one that isn't wanted
  // fails the last open place: four reds for {white, white, red, red} fill the two reds, then fail
  // both whites. A wild one takes the first open place, which leaves white for the white that
  // follows. In the long order the 1 makes no place, and six flavours are cut to five.
  const std::vector<Case> cases{
      {"all", {1, white, red}, {red, white}, {got, got}, Mood::Perfect},
      {"none", {1, white, white}, {red, red}, {failed, failed}, Mood::Bad},
      {"one of three", {1, white, red, red}, {white, white, choco}, {got, failed, failed}, Mood::NotBad},
      {"two of four",
       {1, white, white, red, red},
       {red, red, red, red},
       {failed, failed, got, got},
       Mood::Good},
      {"a wild one is what is wanted first", {1, red, white}, {wild, white}, {got, got}, Mood::Perfect},
      {"the last one can't be had any more", {1, white, white}, {choco}, {open, failed}, Mood::Bad},
      {"more than there is room for",
       {9, 1, 41, 41, 41, 41, 41, 41},
       {white},
       {got, open, open, open, open},
       Mood::NotBad},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    S012Order order(one.order);
    for (const int flavour : one.served) order.serve(flavour);
    std::vector<State> slots;
    for (const auto& slot : order.slots) slots.push_back(slot.state);
    EXPECT_EQ(slots, one.slots);
    EXPECT_EQ(order.OrderCheck(), one.mood);
    // Hits and misses count alike, so an order is done after as many servings as it has places.
    EXPECT_EQ(order.isSold(), one.served.size() == one.slots.size());
  }
}

// The server serves its guests by rules of its own.
TEST_F(S012Test, ServesTenThousandDealtRoundsAsTheServerDoes) {
  open({});
  std::ifstream file("content/machines/S012/machine.json");
  const engine::Json rules =
      engine::Json::parse(std::string{std::istreambuf_iterator<char>(file), {}}).at("sale");
  const auto numbers = [](const engine::Json& list) {
    Ints all;
    for (const auto& entry : list.entries()) all.push_back(entry.asInt());
    return all;
  };
  // This guest outlives the single round: what he has been served carries over to the next paid
  // round, also past free games in between.
  S012Order paid(numbers(rules.at("first").at(0))), free;
  std::deque<Ints> waiting;  // for the free games' counter
  int sales = 0;
  deal("S012", 10000, "--answers", [&](const std::string& line) {
    // Later rounds build on the guests of earlier ones, so after the first failure the rest would
    // only repeat it.
    if (HasFailure()) return;
    SCOPED_TRACE(line);
    const engine::Json round = engine::Json::parse(line), &answer = round.at("answer");
    const bool isFree = round.at("asked").asText() == "free games";
    const Ints pays = isFree ? numbers(answer.at("DV2")) : Ints{answer.at("DV2").asInt()};
    if (isFree) {
      const auto& orders = answer.at("IO").entries();
      // The first free game names two opening guests and one more for each sale. Later answers
      // have one order fewer, and their first is already in the queue, so it is skipped.
      const bool isFirst = orders.size() == pays.size() + 2;
      if (isFirst) waiting.clear();
      for (std::size_t i = isFirst ? 0 : 1; i < orders.size(); ++i)
        waiting.push_back(numbers(orders[i].at("IC")));
      if (isFirst) free = S012Order(waiting.front()), waiting.pop_front();
    }
    // The cells must be in place before readWindow() and layWindow(), after which iceCreams lists
    // the servings in their order.
    DataManager::Instance().GetSpinInfo(0).symbolList = numbers(answer.at("SB"));
    root->reels().readWindow();
    root->reels().layWindow();

    Ints sold;
    S012Order& guest = isFree ? free : paid;
    for (const auto& iceCream : root->reels().iceCreams) {
      guest.serve(iceCream.flavour);
      if (!guest.isSold()) continue;
      // The order must be that of GuestMood, whose value is the index.
      const char* verdicts[] = {"perfect", "good", "not bad", "bad"};
      sold.push_back(rules.at(verdicts[static_cast<int>(guest.OrderCheck())])
                         .at(static_cast<int>(guest.slots.size()) - 2)
                         .asInt());
      // The next guest takes over at once, and ice creams still left in this round go to him.
      guest = S012Order(isFree ? waiting.front() : numbers(answer.at("IO")));
      if (isFree) waiting.pop_front();
      ++sales;
    }
    // A paid answer writes 0 when nobody has paid, a free one an empty list.
    if (!isFree && sold.empty()) sold = {0};
    EXPECT_EQ(sold, pays);
  });
  // Makes sure that enough orders were completed for the comparison to mean something.
  EXPECT_GT(sales, 2000);
}

TEST_F(S012Test, AGuestPaysAndTheLinesAreWhatIsLeft) {
  Ints window = lossWindow;
  // Red and wild complete the bear's order for 12 x 100 = 1,200 coins. The chocolate that falls in
  // on reel 3 is then the third ice cream and goes to the rabbit.
  window[0] = red, window[8] = wild;
  window[1] = window[2] = 7;  // with the one that comes in for the red ice cream they win
  open({answer(5, with(window, {{0, {7}}, {3, {choco, 3}}}), 12)});
  EXPECT_EQ(guest(), "bearOrder");
  const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
  table->press();
  ASSERT_TRUE(table->until([&] { return iceCreams() == 1; }));
  EXPECT_EQ(myInfo().OldChip, balance);
  // The guest's coins reach the balance while the lines are still to come; those add 500 and make
  // 1,700 in all.
  ASSERT_TRUE(table->until([&] { return myInfo().OldChip == balance + 1200; })) << "before the lines";
  EXPECT_FALSE(slotInfo().IsStartSpin);
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(guest(), "rabbitOrder");
  EXPECT_EQ(iceCreams(), 1) << "the next guest got the third one";
  EXPECT_EQ(slotInfo().WinTotalPayout, 500u) << "the guest's coins have been told";
  EXPECT_FALSE(root->reels().reelSetInfo->winLineList.empty());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().OldChip, balance + 1700);
}

TEST_F(S012Test, SpecialSymbolsWaitWhileMoreMayCome) {
  struct Case {
    int symbol;
    Ints reels;
    int most;  // that are lit before the last reel has landed
  };
  // Two of symbol 21 can light up, and with {3} or {3, 4} too few reels are left once the first
  // has landed. Symbol 23 counts only without a gap from reel 0, so with {0, 1, 3} the one on reel
  // 3 stays dark.
  const std::vector<Case> cases{{21, {0}, 1},    {21, {0, 2}, 2}, {21, {2, 3}, 2},    {21, {3}, 0},
                                {21, {3, 4}, 0}, {23, {0}, 1},    {23, {0, 1, 3}, 2}, {23, {1, 2}, 0}};
  std::vector<std::string> answers;
  for (const Case& one : cases) {
    Ints window = lossWindow;
    for (const int reel : one.reels) window[5 + reel] = one.symbol;
    answers.push_back(answer(0, with(window)));
  }
  open(answers);
  const S012ReelMachine& set = root->reels();
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} on {}", one.symbol, fmt::join(one.reels, " ")));
    const auto lit = [&] {
      return static_cast<int>(std::count_if(one.reels.begin(), one.reels.end(), [&](int reel) {
        // The first test is needed because the cell may still show another symbol while the reel
        // turns.
        return set.cellAt(1, reel)->Equals(one.symbol) && set.cellAt(1, reel)->IsWinSymbol();
      }));
    };
    int most = 0;
    table->press();
    ASSERT_TRUE(table->until([&] {
      most = std::max(most, lit());
      return slotInfo().IsStartSpin;
    }));
    EXPECT_EQ(most, one.most);
    EXPECT_EQ(lit(), 0);
    EXPECT_FALSE(set.isPlayRainbowSound);
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S012Test, FreeGamesHaveGuestsOfTheirOwn) {
  Ints games = lossWindow, one = lossWindow, four = lossWindow;
  games[0] = white, games[1] = games[6] = games[8] = 21;
  one[4] = choco;
  four[0] = four[5] = red, four[1] = four[12] = choco;
  // The second free game brings six ice creams, three orders of two, for 10 + 2 + 7 = 19 units;
  // its lines add 4, which makes 2,300 coins. The white one of the paid round stays with the bear.
  open({answer(3, with(games, {{0, {6}}})),
        freeAnswer(0, with(lossWindow), {}, {{2, choco, choco}, {3, red, red}}),
        freeAnswer(4, with(four, {{0, {choco, choco, 1, 2}}, {1, {2}}, {2, {2}}}), {10, 2, 7},
                   {{3, red, red}, {4, choco, red}, {5, red, red}, {1, red, white}}),
        freeAnswer(0, with(one, {{4, {6}}}), {}, {{1, red, white}}), answer(0, with(lossWindow))});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 2; }, 60));
  EXPECT_EQ(guest(), "foxOrder");
  // The guests take turns at the two sides: while the left one orders, the next waits on the
  // right, and then the other way round.
  EXPECT_EQ(guest(false), "sealWait");
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 1; }, 60));
  ASSERT_TRUE(table->until([&] { return guest(false) == "sealOrder"; }, 60));
  ASSERT_TRUE(table->until([&] { return guest() == "penguinWait"; }));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 0; }, 60));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 2300u);
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.run(1.5f);
  EXPECT_EQ(guest(), "bearOrder");
  EXPECT_EQ(iceCreams(), 1) << "he still has what he was served before";
  table->press();
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S012Test, FreeGamesWaitForTheirFirstGuests) {
  Ints games = lossWindow;
  games[1] = games[6] = games[8] = 21;
  open({});
  ApplicationManager::Instance().isOnLine = true;
  table->game.answer("slot_spin.php", {answer(1, with(games))});
  table->game.answer("slot_free_spin.php",
                     {freeAnswer(0, with(lossWindow), {}, {{2, choco, choco}, {3, red, red}}), 20});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  // The answer with the guests takes 20 seconds. Half way through, the counter must be empty, and
  // the wait must not lead to a second request.
  table->game.run(10);
  EXPECT_EQ(guest(), "away");
  EXPECT_TRUE(table->until([&] { return guest() == "foxOrder"; }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(table->game.countRequests("slot_free_spin.php"), 1);
}

}  // namespace
}  // namespace tessarine
