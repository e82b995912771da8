/*
 * Holds the built-in pay-line tables and evaluates a window of symbols against them. SetPayTable
 * loads a machine: it stores the line grid in payLines and fills dicPayTable from the machine's
 * data, and the checks read both, so it has to come first. CheckEtcPayout and WinningCells both
 * rest on runOf, which measures the run on one line from the left. The checks for special symbols
 * look at the window alone and need no loaded machine.
 */
#include "slot/PayTable.h"

#include <algorithm>
#include <string_view>

#include "foundation/Debug.h"
#include "slot/MachineData.h"
#include "slot/ReelSetInfo.h"

namespace tessarine {
namespace {

// Each group is a line: the row it crosses on each reel, 0 on top.
constexpr std::string_view threeReels =
    "111 000 222 012 210 101 121 212 010 011 211 100 122 001 221 110 112 020 202 002 220 022 200 102 120";
// This is no beginning of threeReels: the sixth line is 010 here and 101 there, so nine lines need
// a table of their own.
constexpr std::string_view threeReelsNine = "111 000 222 012 210 010 212 121 101";
constexpr std::string_view fiveReelsNine = "11111 00000 22222 01210 21012 00122 22100 12101 10121";
constexpr std::string_view fiveReelsTwenty =
    "11111 00000 22222 01210 21012 00122 22100 10001 12221 10101 12121 01010 21212 11011 11211 "
    "01110 21112 02020 20202 22022";
constexpr std::string_view fiveReelsThirty =
    "11111 00000 22222 01210 21012 10001 12221 02220 20002 01110 21112 01010 21212 10101 12121 "
    "11011 11211 00200 22022 12021 10201 02020 20202 10122 12100 00122 22100 12101 10121 02102";
constexpr std::string_view fiveReelsFifty =
    "11111 00000 22222 01210 21012 10001 12221 00122 22100 12101 10121 01110 21112 01010 21212 "
    "11011 11211 00200 22022 02220 20002 12021 10201 02020 20202 02102 20120 10212 02120 21001 "
    "01221 10101 12121 01012 21200 20012 12200 00112 22010 00222 22000 12012 10210 01211 21021 "
    "12100 10122 22122 00100 21201";
// Rows go up to 3 here, so these lines need a window of four rows.
constexpr std::string_view fourRows =
    "00000 33333 11111 22222 01210 32123 21012 12321 01010 32323 10101 23232 12121 21212 01110 "
    "32223 10001 23332 12221 21112 00100 33233 11011 22322 11211 22122 00200 33133 22022 11311 "
    "02220 31113 20002 13331 10201 23132 12021 21312 02020 31313 20202 13131 02120 31213 20102 "
    "13231 00123 33210 01233 32100";
constexpr std::string_view fourRowsOf54 =
    "11111 00000 22222 33333 01210 32123 12321 21012 01010 12121 23232 10101 21212 32323 10123 "
    "23210 01232 32101 01233 32100 00123 33210 01112 32221 12223 21110 01222 32111 11123 22210 "
    "12333 21000 00012 33321 10012 23321 12210 21123 11012 22321 12322 21011 11210 22123 12322 "
    "32122 10122 23211 03030 30303";

// One supported machine layout. A table must hold at least `lines` groups of `reels` digits, with
// exactly one space between groups, because GetPayLines finds digits by position.
struct Shape {
  int reels, lines;
  int rows;     // 0 = any
  int machine;  // 0 = any
  std::string_view table;
};

// The first that fits holds. A shorter table is the beginning of a longer one.
constexpr Shape shapes[] = {
    {3, 3, 0, 0, threeReels},       {3, 5, 0, 0, threeReels},      {3, 9, 0, 0, threeReelsNine},
    {3, 25, 0, 0, threeReels},      {5, 9, 0, 0, fiveReelsNine},   {5, 15, 0, 0, fiveReelsTwenty},
    {5, 20, 0, 0, fiveReelsTwenty}, {5, 25, 0, 0, fiveReelsFifty}, {5, 30, 0, 0, fiveReelsThirty},
    {5, 40, 0, 0, fourRows},        {5, 50, 3, 0, fiveReelsFifty}, {5, 50, 0, 54, fourRowsOf54},
    {5, 50, 0, 0, fourRows},
};

// Wild counts as paying, so ids 0 to 20 pass. Negative ids and those above 20 neither start a run
// nor continue one.
bool paysOnLines(int symbol) {
  return symbol >= 0 && symbol <= PayTable::WILD_SYMBOL;
}

// Length 0 means no run. Its symbol is then 0, which is also a real id, so check the length before
// trusting the symbol.
struct Run {
  int symbol = 0, length = 0;
};

// The run from the leftmost reel. It belongs to its first symbol that is no wild.
Run runOf(const Grid& slots, int line) {
  // The cells are addressed as (row, reel), and the line supplies the row for each reel. For the
  // symbols 20 20 5 5 3 the run is symbol 5 with length 4; a line of wilds alone stays symbol 20.
  const Grid& lines = *PayTable::payLines;
  Run run{slots(lines(line, 0), 0), 0};
  if (!paysOnLines(run.symbol)) return {};
  run.length = 1;
  for (int reel = 1; reel < slots.cols(); ++reel) {
    const int next = slots(lines(line, reel), reel);
    if (!paysOnLines(next)) break;
    if (run.symbol == PayTable::WILD_SYMBOL) {
      // The wilds counted so far now stand for this symbol. The length keeps them, and later
      // symbols must match the new one or be wild.
      run.symbol = next;
    } else if (next != run.symbol && next != PayTable::WILD_SYMBOL) {
      break;
    }
    ++run.length;
  }
  return run;
}

// Both the loader and Pay must build keys here: symbol 7 in a run of 3 is "7_3".
std::string key(int symbol, int length) {
  return fmt::format("{}_{}", symbol, length);
}

}  // namespace

// The index is stored before GetPayLines is called, because that compares it with shapes tied to
// one machine. The old pays are cleared first, as emplace would keep an old entry under the same
// key.
void PayTable::SetPayTable(int slotIndex, int reelRows, int reelCols, int payLines) {
  if (slotIndex == *currentSlotIndex) return;
  currentSlotIndex = slotIndex;
  dicPayTable->clear();
  PayTable::payLines = GetPayLines(reelRows, reelCols, payLines);

  const std::string place = "PayTable.SetPayTable():: ";
  readMachineData(fmt::format("Slot{}_SymbolWin_Info", slotIndex), place, place,
                  [](const engine::Json& file) {
                    for (const auto& [name, entry] : file.members()) {
                      int symbol = entry.at("SI").asInt();
                      // File symbol 1 becomes 0 and 19 becomes 18, while 20, the wild, and higher
                      // ids stay as they are.
                      if (symbol < WILD_SYMBOL) --symbol;  // the file counts normal symbols from 1
                      dicPayTable->emplace(key(symbol, entry.at("WL").asInt()), entry.at("WP").asInt());
                    }
                  });
}

// The order of `shapes` decides. Five reels with 50 lines take fiveReelsFifty when there are 3
// rows; otherwise machine 54 gets its own table and the rest get fourRows.
Grid PayTable::GetPayLines(int reelRows, int reelCols, int payLines) {
  for (const Shape& shape : shapes) {
    if (shape.reels != reelCols || shape.lines != payLines) continue;
    if (shape.rows && shape.rows != reelRows) continue;
    if (shape.machine && shape.machine != *currentSlotIndex) continue;
    Grid lines(payLines, reelCols);
    for (int line = 0; line < payLines; ++line) {
      for (int reel = 0; reel < reelCols; ++reel) {
        lines(line, reel) = shape.table[line * (reelCols + 1) + reel] - '0';
      }
    }
    return lines;
  }
  return {};
}

// Looks up with find, so that asking for a run that pays nothing adds no entry to the table.
int PayTable::Pay(int symbol, int length) {
  const auto pay = dicPayTable->find(key(symbol, length));
  return pay == dicPayTable->end() ? 0 : pay->second;
}

// No run has symbol -1, so the extra rule never applies and a run needs at least 3 cells.
int PayTable::CheckPayout(std::vector<WinLine>& winLineList, const Grid& slots) {
  return CheckEtcPayout(winLineList, slots, -1, 3);
}

// With etcIndex 5 and etcSameCount 2, two 5s from the left are looked up as well, while two of
// another symbol are skipped. The list is emptied first, so results of an earlier call are lost.
int PayTable::CheckEtcPayout(std::vector<WinLine>& winLineList, const Grid& slots, int etcIndex,
                             int etcSameCount) {
  winLineList.clear();
  int sum = 0;
  for (int line = 0; line < payLines->rows(); ++line) {
    const Run run = runOf(slots, line);
    // The test for a length above 0 keeps out the empty run, whose symbol 0 would otherwise match
    // an etcIndex of 0 when etcSameCount is 0.
    if (run.length < 3 && !(run.length >= etcSameCount && run.length > 0 && run.symbol == etcIndex)) continue;
    const int pay = Pay(run.symbol, run.length);
    if (pay == 0) continue;
    // Lines are stored counting from 0 here, whereas WinningCells expects them from 1.
    winLineList.push_back({line, run.length, pay});
    sum += pay;
  }
  for (const WinLine& win : winLineList) {
    Debug::LogFormat("PayLines.CheckPayout():: winLine={}, count={}", win.Line + 1, win.SameCount);
  }
  return sum;
}

// Lines that share a cell simply mark it again.
Grid PayTable::WinningCells(const Grid& slots, const std::vector<int>& lines) {
  Grid cells(slots.rows(), slots.cols());
  for (const int line : lines) {
    if (line < 1 || line > payLines->rows()) continue;
    // Neither a minimum length nor a pay is checked: the caller names the winning lines, and the
    // whole run on each is marked, even one of a single cell.
    const int length = runOf(slots, line - 1).length;
    for (int reel = 0; reel < length; ++reel) cells((*payLines)(line - 1, reel), reel) = 1;
  }
  return cells;
}

// Counts cells, not reels: two special symbols on one reel add 2 but set one entry. If two of the
// ids are equal, the kind tested first gets the flag, in the order free games, bonus, jackpot.
int PayTable::CheckAllSpecialSymbol(const Grid& slots, ReelSetInfo& reelInfo, int freeGamesSymbol,
                                    int bonusGamesSymbol, int jackpotSymbol) {
  reelInfo.HasFreeGameSymbol = reelInfo.HasBonusGameSymbol = reelInfo.HasJackpotSymbol = false;
  int count = 0;
  for (int reel = 0; reel < slots.cols(); ++reel) {
    bool special = false;
    for (int row = 0; row < slots.rows(); ++row) {
      const int symbol = slots(row, reel);
      if (symbol == freeGamesSymbol) {
        reelInfo.HasFreeGameSymbol = true;
      } else if (symbol == bonusGamesSymbol) {
        reelInfo.HasBonusGameSymbol = true;
      } else if (symbol == jackpotSymbol) {
        reelInfo.HasJackpotSymbol = true;
      } else {
        continue;
      }
      special = true;
      ++count;
    }
    // Written for reels without a special symbol too, which clears what the last window left.
    // arrSpecialSymbol needs an entry for each column.
    reelInfo.arrSpecialSymbol.at(reel) = special;
  }
  return count;
}

bool PayTable::CheckReelSpecialSymbol(const Grid& slots, int symbol, int reelIndex) {
  for (int row = 0; row < slots.rows(); ++row) {
    if (slots(row, reelIndex) == symbol) return true;
  }
  return false;
}

}  // namespace tessarine
