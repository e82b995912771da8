/*
 * Writes the numbers of an answer into the state that the game reads: the spin's result, jackpots,
 * level and balance. The setters take their lists as complete, so a caller checks them first, for
 * which need throws when entries are missing.
 */
#include "protocol/AnswerParts.h"

#include "foundation/Balance.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {

std::optional<std::vector<int>> wholeNumbers(const engine::Json& list) {
  // An empty array gives an empty list, which is not the same as none.
  if (list.kind() != engine::Json::Kind::Array) return {};
  std::vector<int> numbers;
  for (const engine::Json& number : list.entries()) {
    if (number.kind() != engine::Json::Kind::Int) return {};
    numbers.push_back(number.asInt());
  }
  return numbers;
}

bool isOnLine() {
  return ApplicationManager::Instance().isOnLine;
}

void setMultiple(SpinInfo& result, double multiple) {
  // One of the two fields is set and the other cleared: 5 gives Dividend 5 and Dividend3 0, while
  // 2.5 gives 0 and 2.5.
  const bool whole = multiple == std::trunc(multiple);
  result.Dividend = whole ? capped<std::uint64_t>(multiple) : 0;
  result.Dividend3 = whole ? 0 : multiple;
}

void takeBalance(std::uint64_t balance) {
  if (isOnLine()) Balance::take(balance);
}

void setBaseJackpots(const MaybeList<double>& jackpots) {
  if (jackpots) slotInfo().newBaseJackpotList = *jackpots;
}

void setWinKinds(int bigWin, int winBooster) {
  SpinInfo::BigWinType = bigWin;
  SpinInfo::WinBoosterType = winBooster;
}

void setLevelUps(int vipLevel, const std::vector<std::uint64_t>& vipExp,
                 const MaybeList<std::uint64_t>& vipCoins, const std::vector<std::uint64_t>& coins,
                 int boosters) {
  ++*info_game::num_slot_spin;
  info_game::SetLevelUpBefore();
  MyInfo& my = myInfo();
  my.SetVip(vipLevel, vipExp, vipCoins ? &*vipCoins : nullptr);
  my.item_2xbooster_count(boosters);
  // Coins of 100 and 250 join the list one by one, but SetLevelUp gets 350 in one call. A sum of 0
  // is not announced.
  std::uint64_t sum = 0;
  for (const std::uint64_t coin : coins) {
    my.LevelUpBonusList.push_back(coin);
    sum += coin;
  }
  if (sum != 0) info_game::SetLevelUp(sum);
}

void setLevel(std::uint64_t balance, int level, const std::vector<std::uint64_t>& exp) {
  Balance::take(balance);
  MyInfo& my = myInfo();
  my.Level = level;
  // exp needs two entries, the present value and the maximum; need(list, 2) makes sure of that.
  my.Exp = exp[0];
  my.MaxExp = exp[1];
}

void setOfflineLevel() {
  MyInfo& my = myInfo();
  // The old level has to be saved before the next line overwrites it.
  my.OldLevel = my.Level;
  my.Level = 1;
  my.Exp = 0;
  my.MaxExp = 500;
}

}  // namespace tessarine
