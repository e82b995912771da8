#pragma once
#include <array>
#include <cstdint>
#include <vector>

namespace tessarine {

// The play state of the open machine: its bets, the round's wins, flags and counters. One for the
// whole run; the selection answer fills its lists before a machine is made.
class SlotInfo {
 public:
  enum class eJackpotState { GRAND, MAJOR, MAXI, MINOR, MINI };

  void Init(int reelSets, int paylines, bool bTableGame);  // for a new machine
  void InitBetSet();                                       // the starting bet
  void InitSpin();                                         // when a spin begins, before the request

  void SetBetIndex(int index) { BetIndex = index; }
  void PrevBetIndex();
  void NextBetIndex();
  std::uint64_t GetBet() const;  // 0 outside the list
  std::uint64_t GetTotalBet() const;
  std::uint64_t GetTotalJackpot(int index) const;
  std::uint64_t GetTotalJackpot(eJackpotState type) const { return GetTotalJackpot(static_cast<int>(type)); }
  std::uint64_t UpdateBaseJackpot(int index);  // once a won jackpot has been shown
  std::uint64_t GetTotalPaddle(int index) const;

  // Free games under way hide the badge of a 2x booster in use.
  bool IsRemainFreeGames() const { return m_bRemainFreeGames; }
  void IsRemainFreeGames(bool remain);
  bool IsRemainBonusGames() const { return m_bRemainBonusGames; }
  void IsRemainBonusGames(bool remain);

  int PayLines = 0;
  int ReelSets = 0;            // that one spin plays
  std::uint64_t Bet = 0;       // per line; the bottom bar renews it with the bet index
  std::uint64_t TotalBet = 0;  // of a spin; 0 until the bottom bar is set up
  int BetIndex = 0;

  std::vector<std::uint64_t> betList;      // per line, ascending
  std::vector<int> betLevelLimit;          // the player level that unlocks each
  std::vector<double> baseJackpotList;     // multiples of the line bet
  std::vector<double> newBaseJackpotList;  // announced by the last answer
  std::vector<double> jackpotList;         // grown on top, in coins
  std::vector<std::uint64_t> paddleList;   // multiples of the line bet

  int ResultCount = 1;   // of the last answer: one for each reel set that played
  bool TakesBet = true;  // the running spin; recorded answers reckon with it

  // Coins of the last answer, all reel sets together; hook-based machines add up a run of free games in it.
  std::uint64_t WinTotalPayout = 0;
  double WinTotalPayout2 = 0;  // the same with fractions, which nobody reads
  bool IsStartSpin = false;    // a new spin may start
  bool IsSpin = false;
  bool IsSpinEnable = false;
  bool IsAutoPlay = false;
  bool IsPressedStopButton = false;
  bool IsResponseError = false;
  bool IsCheckAutoPlay = false;  // the spin button is held: auto-play is being armed
  float AutoPlayTimer = 0;
  bool IsFreeGamesPlayBgm = false;
  bool IsGreaterThanWin = false;  // a big-win popup follows
  bool IsWinFreeGames = false;
  bool IsWinBonusGames = false;
  bool IsWinJackpot = false;
  std::uint64_t FreeGamesTotalPayout = 0;  // coins of the whole run, and of the feature that brought it
  int FreeGamesCount = 0;
  int OldFreeGamesCount = 0;
  int FreeGamesSubCount = 0;
  int FreeGamesInFreeGameCount = 0;
  int BonusGamesCount = 0;

  bool IsClassicSlot = false;
  bool IsTableGame = false;
  int Hands = 0;  // video poker
  std::array<bool, 5> m_arrHeldCheck{};

 private:
  void TableGameCheck();
  bool m_bRemainFreeGames = false;
  bool m_bRemainBonusGames = false;
};

SlotInfo& slotInfo();  // the one that DataManager holds

}  // namespace tessarine
