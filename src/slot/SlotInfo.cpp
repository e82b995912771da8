/*
 * Picks a machine's starting bet, works out the stakes and jackpots that follow from it, and
 * clears the flags of a new machine or spin. Init() stores the lines and the table flag first,
 * because InitBetSet() reads them to choose BetIndex and Bet. Totals are reckoned from Bet, so
 * moving BetIndex alone changes no amount until Bet is renewed from GetBet().
 */
#include "slot/SlotInfo.h"

#include <algorithm>

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "protocol/AnswerParts.h"
#include "slot/ProcInGame2xBooster.h"

namespace tessarine {
namespace {

constexpr int runPathTutorial = 6;

}  // namespace

SlotInfo& slotInfo() {
  return *DataManager::Instance().slotInfo;
}

void SlotInfo::Init(int reelSets, int paylines, bool bTableGame) {
  Hands = 10;
  IsTableGame = bTableGame;
  ReelSets = reelSets;
  PayLines = paylines;
  InitBetSet();
  TotalBet = 0;
  WinTotalPayout = 0;
  IsStartSpin = true;
  IsAutoPlay = IsPressedStopButton = IsResponseError = IsCheckAutoPlay = false;
  IsWinFreeGames = IsFreeGamesPlayBgm = IsGreaterThanWin = false;
  AutoPlayTimer = 0;
  FreeGamesTotalPayout = 0;
  FreeGamesCount = OldFreeGamesCount = FreeGamesSubCount = 0;
  // Goes through the setter, so that the badge of a booster in use is shown again.
  IsRemainFreeGames(false);
  IsWinBonusGames = false;
  BonusGamesCount = 0;
  IsRemainBonusGames(false);
  IsWinJackpot = false;
}

// The highest of the leading bets that the player's level allows and whose cost the balance covers
// more than 80 times.
void SlotInfo::InitBetSet() {
  const MyInfo& player = myInfo();
  std::uint64_t lines = static_cast<std::uint64_t>(PayLines);
  if (player.SlotIndex == 3) lines *= 3;
  if (player.SlotIndex == 57) lines = 1;
  // The shorter list sets the bound, so each index tried has both a cost and a level.
  const int bets = static_cast<int>(std::min(betList.size(), betLevelLimit.size()));
  BetIndex = 0;
  // With 20 lines, bets of 100, 200 and 500, a balance of 400000 and all levels reached, the
  // thresholds are 160000, 320000 and 800000: the loop stops at 2 and the step back gives index 1.
  while (BetIndex < bets && player.Chip() > GetBet() * lines * 80 &&
         player.Level >= entry(betLevelLimit, BetIndex)) {
    ++BetIndex;
  }
  if (BetIndex > 0) --BetIndex;
  Bet = GetBet();
  if (IsTableGame) TableGameCheck();
  // Comes last, so that the tutorial gets the lowest bet whatever was chosen above.
  if (player.RunPath == runPathTutorial) {
    BetIndex = 0;
    Bet = GetBet();
  }
}

// The poker table starts with the highest bet that the player's level allows and that is no more than a
// thousandth of the balance.
void SlotInfo::TableGameCheck() {
  if (BetIndex == 0) return;
  const std::uint64_t thousandth = myInfo().Chip() / 1000;
  // From here 0 means nothing found yet, which ends the scan from the top at the first bet that
  // fits, or leaves the lowest.
  BetIndex = 0;
  for (int i = static_cast<int>(betList.size()) - 1; i > 0 && BetIndex == 0; --i) {
    if (entry(betList, i) <= thousandth && myInfo().Level >= entry(betLevelLimit, i)) BetIndex = i;
  }
  Bet = GetBet();
}

void SlotInfo::InitSpin() {
  IsStartSpin = IsCheckAutoPlay = IsResponseError = false;
  IsWinFreeGames = IsWinBonusGames = IsWinJackpot = IsGreaterThanWin = false;
}

void SlotInfo::PrevBetIndex() {
  if (BetIndex > 0) --BetIndex;
}

// Wraps from the last bet to the first, whereas PrevBetIndex() halts at 0.
void SlotInfo::NextBetIndex() {
  if (!betList.empty()) BetIndex = (BetIndex + 1) % static_cast<int>(betList.size());
}

std::uint64_t SlotInfo::GetBet() const {
  return entry(betList, BetIndex);
}

std::uint64_t SlotInfo::GetTotalBet() const {
  if (IsTableGame) return Bet * static_cast<std::uint64_t>(Hands);
  if (myInfo().SlotIndex == 57) return Bet;
  return Bet * static_cast<std::uint64_t>(PayLines) * static_cast<std::uint64_t>(ReelSets);
}

std::uint64_t SlotInfo::GetTotalJackpot(int index) const {
  return static_cast<std::uint64_t>(entry(baseJackpotList, index) * static_cast<double>(Bet) +
                                    entry(jackpotList, index));
}

// The total is read after the swap, so it is the jackpot's new starting amount. Without a new
// multiple the old one stays, but the grown part is still cleared.
std::uint64_t SlotInfo::UpdateBaseJackpot(int index) {
  const auto has = [index](const auto& list) { return index >= 0 && index < static_cast<int>(list.size()); };
  const auto at = static_cast<std::size_t>(index);
  if (has(newBaseJackpotList) && has(baseJackpotList)) baseJackpotList[at] = newBaseJackpotList[at];
  if (has(jackpotList)) jackpotList[at] = 0;
  return GetTotalJackpot(index);
}

std::uint64_t SlotInfo::GetTotalPaddle(int index) const {
  return Bet * entry(paddleList, index);
}

void SlotInfo::IsRemainFreeGames(bool remain) {
  m_bRemainFreeGames = remain;
  if (!myInfo().UseItemBooster()) return;
  if (remain) {
    ProcInGame2xBooster::Hide2xBooster();
  } else {
    ProcInGame2xBooster::Show2xBooster();
  }
}

void SlotInfo::IsRemainBonusGames(bool remain) {
  m_bRemainBonusGames = remain;
  Debug::Log(remain ? "IsRemainBonusGames : True" : "IsRemainBonusGames : False");
}

}  // namespace tessarine
