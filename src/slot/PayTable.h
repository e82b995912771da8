#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/Static.h"

#include "slot/Grid.h"
#include "slot/WinLine.h"

namespace tessarine {

class ReelSetInfo;

// Pays and pay lines of the open machine. The server decides what is paid; the client finds the
// lines again to light them up.
//
// A pay-line table has a row for each line and a column for each reel; its values are rows of the
// window, 0 on top.
class PayTable {
 public:
  static constexpr int WILD_SYMBOL = 20;

  static inline engine::Static<int> currentSlotIndex{-1};
  static inline engine::Static<std::map<std::string, int>> dicPayTable;  // "symbol_length" to multiple
  static inline engine::Static<Grid> payLines;

  // Does nothing for the machine that is loaded already, whatever else is passed.
  static void SetPayTable(int slotIndex, int reelRows, int reelCols, int payLines);
  static void SetCurrentSlotIndex(int index) { currentSlotIndex = index; }
  static Grid GetPayLines(int reelRows, int reelCols, int payLines);  // empty for an unknown shape

  static int Pay(int symbol, int length);  // 0 for a run that doesn't

  // These fill the list with the lines that win in the window and return the sum of their pays. The
  // second form also pays shorter runs of one symbol.
  static int CheckPayout(std::vector<WinLine>& winLineList, const Grid& slots);
  static int CheckEtcPayout(std::vector<WinLine>& winLineList, const Grid& slots, int etcIndex,
                            int etcSameCount);

  // The cells that win on these lines, as 1 in a grid like the window. Lines are numbered from 1, as in an
  // answer; one that doesn't exist has none.
  static Grid WinningCells(const Grid& slots, const std::vector<int>& lines);

  // Cells that hold any of the three ids. A kind that doesn't count is passed as an id that never
  // occurs: -1 on machines without blanks, -99 on those with.
  static int CheckAllSpecialSymbol(const Grid& slots, ReelSetInfo& reelInfo, int freeGamesSymbol,
                                   int bonusGamesSymbol, int jackpotSymbol);
  static bool CheckReelSpecialSymbol(const Grid& slots, int symbol, int reelIndex);
};

}  // namespace tessarine
