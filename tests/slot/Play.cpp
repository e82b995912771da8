/*
 * Tests the state around a spin: bets and jackpots, the class of a win, the catalogue of machines,
 * and the root object that picks bets, maps symbols and replays recorded answers. Much of this
 * state is global, so a test creates a Game first and then writes only the fields its case depends
 * on. The replay tests put sample files into a package and let a Slot walk through them round by
 * round. A one-character trace of the callbacks then shows which rounds got an answer.
 */
#include <gmock/gmock.h>

#include "foundation/AssetBundleManager.h"
#include "foundation/MyInfo.h"
#include "foundation/info_balance.h"
#include "foundation/info_obj.h"
#include "protocol/SpinMessages.h"
#include "shell/ApplicationManager.h"
#include "slot/Machine.h"
#include "slot/SlotInfo.h"
#include "slot/SlotList.h"
#include "slot/SpinInfo.h"
#include "slot/WinRange.h"

namespace tessarine {
namespace {

using testing::ElementsAre;

// ---- the play state ----

void bets(std::vector<std::uint64_t> bets, std::vector<int> levels, std::uint64_t balance, int level) {
  slotInfo().betList = std::move(bets);
  slotInfo().betLevelLimit = std::move(levels);
  myInfo().Chip(balance);
  myInfo().Level = level;
}

TEST(SlotInfo, StartsWithTheHighestOfTheLeadingBetsThatLastForEightyRounds) {
  struct Case {
    int machine;
    std::uint64_t balance;
    int level, index;
  };
  Game game;
  // The balance must exceed bet * lines * 80. With ten lines a bet of 500 needs more than 400,000,
  // so exactly that falls back to 200. Machine 3 counts thirty lines and machine 57 none, which
  // moves the limit to 480,000 for 200 and to 40,000 for 500.
  for (const Case& c : {
           Case{2, 0, 9, 0}, Case{2, 500 * 10 * 80 + 1, 9, 2},
           Case{2, 500 * 10 * 80, 9, 1},  // exactly eighty times is too little
           Case{2, 1'000'000'000, 9, 2},  // the fourth needs a higher level, the fifth is not looked at
           Case{2, 1'000'000'000, 10, 4}, Case{3, 200 * 30 * 80 + 1, 9, 1},  // plays three sets
           Case{57, 500 * 80 + 1, 9, 2},                                     // plays one bet
       }) {
    bets({100, 200, 500, 1000, 2000}, {1, 1, 1, 10, 1}, c.balance, c.level);
    myInfo().SlotIndex = c.machine;
    slotInfo().Init(1, 10, false);
    EXPECT_EQ(slotInfo().BetIndex, c.index) << c.machine << " " << c.balance;
  }
  // Video poker: a thousandth of the balance, and nothing that the level doesn't allow.
  for (const auto& [level, index] : {std::pair{9, 2}, std::pair{10, 4}}) {
    // 2,000,000 / 1000 allows a bet of 2000, and here an equal amount is enough. At level 9 the
    // last two bets are locked, which leaves 500 at index 2.
    bets({100, 200, 500, 1000, 2000}, {1, 1, 1, 10, 10}, 2'000'000, level);
    myInfo().SlotIndex = 901;
    slotInfo().Init(1, 1, true);
    EXPECT_EQ(slotInfo().BetIndex, index) << level;
  }
  // Balance and level remain from the last pass, which reached index 4, so the 0 comes from the
  // run path alone.
  myInfo().RunPath = 6;  // from the tutorial
  slotInfo().Init(1, 10, false);
  EXPECT_EQ(slotInfo().BetIndex, 0);
}

TEST(SlotInfo, AnswersZeroOutsideItsLists) {
  Game game;
  SlotInfo& info = slotInfo();
  info.Init(1, 10, false);
  // Stepping through an empty bet list must not fail, and the bet then reads as 0.
  info.NextBetIndex();
  EXPECT_EQ(info.GetBet(), 0u);
  EXPECT_EQ(info.GetTotalJackpot(3), 0u);
  EXPECT_EQ(info.GetTotalPaddle(0), 0u);

  info.Bet = 3;
  info.baseJackpotList = {2.5};
  info.jackpotList = {10.9};
  // The fraction is dropped once, after adding: 3 * 2.5 + 10.9 = 18.4 gives 18, where rounding the
  // parts down first would give 17.
  EXPECT_EQ(info.GetTotalJackpot(0), 18u);
  EXPECT_EQ(info.UpdateBaseJackpot(0), 7u);  // no new base: the old one stays
  info.newBaseJackpotList = {4};
  // The new base counts by the same bet: 3 * 4 = 12.
  EXPECT_EQ(info.UpdateBaseJackpot(0), 12u);
}

TEST(SpinInfo, ClassOfAWinIsTheServersWhateverTheAmount) {
  Game game;
  for (const auto& [kind, type] : std::vector<std::pair<int, WinType>>{{-1, WinType::None},
                                                                       {0, WinType::Win},
                                                                       {2, WinType::SuperBigWin},
                                                                       {3, WinType::MegaBigWin},
                                                                       {9, WinType::None}}) {
    SpinInfo::BigWinType = kind;
    // The amount passed is 0 throughout, so only the kind can decide. A kind without a class, such
    // as 9, counts as no win.
    EXPECT_EQ(WinRange::CheckWin(0), type) << kind;
  }
  WinRange::Set(0, 0, 20, 50);
  // The dividends are given in the order of the kinds: SuperBigWin is kind 2 and reads the third
  // value.
  EXPECT_EQ(WinRange::GetWinDividend(WinType::SuperBigWin), 20);
}

// ---- the catalogue ----

struct Catalogue {
  std::vector<int> machines;
  void set() const {
    const std::vector<int> some(machines.size(), 1);
    const std::vector<std::uint64_t> coins(machines.size(), 7);
    list.Set(some, some, some, some, machines, some, some, coins, coins, coins, 5, some);
  }
  std::vector<int> order() const {
    std::vector<int> order;
    for (const auto& place : list.m_listSlotInfo) order.push_back(place.indexes);
    return order;
  }
  // Mutable, so that a const or a temporary Catalogue can still fill its list.
  mutable SlotList list;
};

TEST(SlotList, PutsLikedMachinesBehindTheFirstTwoAndKeepsEveryMachineOnce) {
  Game game;
  for (int i = 0; i < 5; ++i) ApplicationManager::Instance().SaveSlotLike(8);
  for (int i = 0; i < 6; ++i) ApplicationManager::Instance().SaveSlotLike(5);
  for (int i = 0; i < 4; ++i) ApplicationManager::Instance().SaveSlotLike(7);
  info_balance::s_strDeleteSlotIndex = "3";
  info_balance::s_strHideSlotIndex = "4";
  // No month has a day 99, so machine 4 is named as hidden but stays in the list, while 3 is
  // deleted on any day.
  info_balance::s_strHideSlotDay = "99";
  const Catalogue catalogue{{57, 900, 3, 4, 5, 6, 7, 8}};
  catalogue.set();
  // 5 with six likes and 8 with five move up behind the first two, the more liked one first. 7
  // with four likes keeps its catalogue place.
  EXPECT_THAT(catalogue.order(), ElementsAre(57, 900, 5, 8, 4, 6, 7));
  // The argument is a place in the finished list, not a machine. Place 2 holds the liked machine
  // 5, which reads 5 although 1 was passed in; a place past the end reads 0.
  EXPECT_EQ(catalogue.list.GetOpens(2), 5);
  EXPECT_EQ(catalogue.list.GetOpens(4), 1);
  EXPECT_EQ(catalogue.list.GetOpens(40), 0);

  Catalogue{{1, 2}}.set();  // built once a run
  EXPECT_EQ(catalogue.order().size(), 7u);
}

TEST(SlotList, StandsShortAnswersAndHidesAMachineOnItsDays) {
  Game game;
  info_balance::s_strHideSlotIndex = "6";
  std::string everyDay = "1";
  // Naming all 31 days keeps the test independent of the date on which it runs.
  for (int day = 2; day <= 31; ++day) everyDay += "," + std::to_string(day);
  info_balance::s_strHideSlotDay = everyDay;
  SlotList list;
  // Three entries for four machines, and empty lists beside them: missing values must not cost a
  // machine its place. Only 6 is gone, because it is hidden.
  list.Set({1, 1, 1, 1}, {}, {}, {2, 2, 2}, {4, 5, 6, 7}, {}, {}, {}, {}, {}, 9, {});
  EXPECT_EQ(list.m_listSlotInfo.size(), 3u);
  EXPECT_EQ(list.GetOpens(0), 3);  // a new machine counts as a hot one
  EXPECT_EQ(list.FreeChip, 9u);
}

// ---- the machine's root ----

TEST(Slot, ChoosesBetsThatThePlayerMayPlayAndCanPay) {
  class Bets : public Slot {
   public:
    // Only notes the index and leaves BetIndex alone, so both steps below start from the same bet.
    void ChangeBetting(int index) override { chosen += std::to_string(index); }
    void ShowLevelPopup() override { chosen += "?"; }
    std::string chosen;
  };
  Game game;
  const auto slot = make<Bets>("machine");
  slot->payLines = 10;
  bets({100, 200, 500, 1000}, {1, 1, 10, 1}, 10000, 5);
  // 1000 * 10 lines is exactly the balance of 10,000, and equality is enough here.
  EXPECT_EQ(slot->GetLimitBet(), 3);  // exactly affordable; the locked one is skipped
  for (const int from : {0, 1, 3}) {
    slotInfo().BetIndex = from;
    slot->ChangeBetIndex(true);
    slot->ChangeBetIndex(false);
  }
  // From 0 the steps lead to 1 and, round the end, to 3. The step up from 1 meets the bet that
  // needs level 10 and opens the popup, noted as "?".
  EXPECT_EQ(slot->chosen, "13?0002");
  slotInfo().betList.clear();
  EXPECT_EQ(slot->GetLimitBet(), 0);
}

TEST(Slot, MapsServerSymbolsToPictures) {
  Game game;
  Slot::AddNormalSymbol(5);
  for (const int special : {20, 23, -1}) Slot::AddSpecialSymbol(special);
  // Normal symbols take pictures 0 to 4, then 20 takes 5 and 23 takes 6; the -1 adds nothing.
  EXPECT_EQ(Slot::GetClientSymbolIndex(23), 6);
  // The wild counts as normal here, which makes 5 + 1.
  EXPECT_EQ(*Slot::normalSymbolCount, 6);
  EXPECT_EQ(Slot::GetServerSymbolIndex(7), -1);
  // The lookup from picture to server symbol misses silently, the other direction logs its miss.
  game.expectNoLog("not found");
  EXPECT_EQ(Slot::GetClientSymbolIndex(21), -1);
  game.expectLog("server symbol index[21] not found");
}

const char* const loss = R"({"EC":0,"DV":0,"SB":[1],"WL":[],"LC":[],"JC":[0],"VXP":[0,100],"BWKD":-1})";

std::vector<std::pair<std::string, std::string>> recorded(const std::string& machine,
                                                          const std::string& lines) {
  std::vector<std::pair<std::string, std::string>> files;
  // All ten files hold the same text, so the result doesn't depend on which one the slot opens.
  for (int i = 1; i <= 10; ++i) files.emplace_back(fmt::format("slot_sample_{}_{:03}", machine, i), lines);
  return files;
}

// Plays recorded answers: "+" delivered, "-" the round ends without one.
std::string replay(Slot& slot, int times) {
  std::string rounds;
  for (int i = 0; i < times; ++i) {
    // The callbacks must run before this call returns: they write to a local string that is gone
    // after the function.
    slot.LocalJsonSpin<WebSpin>([&](IWebResponse&) { rounds += "+"; }, [&](ResponseType) { rounds += "-"; });
  }
  return rounds;
}

TEST(Slot, ReplaysItsOwnRecordedAnswersAndEndsTheRoundWithoutOne) {
  Game game;
  ApplicationManager::Instance().isOnLine = false;
  myInfo().SlotIndex = 2;
  const auto slot = make<Slot>("machine");
  EXPECT_EQ(replay(*slot, 1), "-");
  game.expectLog("Not loaded or Not found the json. assetName=slot_sample_002_");

  openPackage(recorded("002", fmt::format(R"({{"0":{0},"1":{0},"2":7,"3":{{"EC":5}},"4":{0}}})", loss)));
  // Entries 2 and 3, a bare number and an answer with error code 5, end their rounds without a
  // delivery but are still used up. The sixth round finds the five entries spent and plays the
  // first of another file.
  EXPECT_EQ(replay(*slot, 6), "++--++");
  EXPECT_EQ(*Slot::JsonDataLine, 1);  // of a new file

  const auto next = make<Slot>("next");  // starts a file of its own
  EXPECT_EQ(replay(*next, 1), "+");
  // Had the new slot gone on in the old file, it would have played entry 1 and the count would be
  // 2.
  EXPECT_EQ(*Slot::JsonDataLine, 1);
}

}  // namespace
}  // namespace tessarine
