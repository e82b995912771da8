#pragma once
#include <cstdint>
#include <vector>

#include "engine/Geometry.h"

#include "slot/WinLine.h"
#include "slot/WinReel.h"

namespace tessarine {

enum class ReelDirection { Vertical, Horizontal };

// The books of one reel set in the current round. Its reels share them.
class ReelSetInfo {
 public:
  void Init(int row, int col, engine::Vec2 startPosition, engine::Vec2 symbolSize, engine::Vec2 spacing);
  void SetPosition(int row, engine::Vec2 startPosition, engine::Vec2 symbolSize, engine::Vec2 spacing,
                   ReelDirection direction);
  void InitSpin() {}  // machines reset the flags of a round themselves

  // Where a cell re-enters its reel, and where it leaves it.
  float BeginPos = 0, EndPos = 0;

  std::vector<WinLine> winLineList;
  std::vector<WinReel> winReelList;
  int WinLineCount = 0;         // the next line to show alone
  std::uint64_t WinPayout = 0;  // coins: this set's part of SlotInfo::WinTotalPayout

  std::vector<bool> arrSpecialSymbol;  // by reel: holds one of those last counted
  bool HasFreeGameSymbol = false;
  bool HasBonusGameSymbol = false;
  bool HasJackpotSymbol = false;
  int PreSpecialSymbolCount = 0;  // on the reels that have stopped; decides how long the next one teases
  int SpecialSymbolCount = 0;     // that have landed; or what a machine counts itself, such as points

  bool IsDoneSpin = false;  // the set has shown its result
  bool IsWinJackpot = false;
  bool IsWinFreeGame = false;
};

}  // namespace tessarine
