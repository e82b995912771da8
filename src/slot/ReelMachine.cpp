/*
 * Builds a block of reels from cloned templates, lays a server result into the strips that scroll
 * past, and sets the states of the cells and lines that won. Init makes the grids, strips and
 * cells; InitReelSymbol and StartSpin set the reels going, and OnResponseSuccess then runs
 * readWindow, layWindow and splice in that order, since each needs what the one before stored.
 * Grids indexed [row, reel] count rows from the top, while strip positions grow upwards, so a row
 * is subtracted where one becomes the other.
 */
#include "slot/ReelMachine.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "slot/MachineData.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/Pieces.h"
#include "slot/Reel.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"

namespace tessarine {

using engine::Random;

void ReelMachine::step() {
  if (!slot || !slot->uiButton) return;
  const MyInfo& player = myInfo();
  slot->uiButton->SpecialOfferButton(player.SpecialOffer <= 2 && player.PackageTimeCheck());
}

void ReelMachine::destroyed() {
  if (payLinesPool) payLinesPool->object().destroy();
}

// ---- reels and cells ----

void ReelMachine::Init(Slot& slot, int index, int) {
  this->slot = &slot;
  reelSetIndex = spinInfoIndex = index;
  if (payRows == 0) payRows = reelRows;
  reelSetInfo = std::make_shared<ReelSetInfo>();
  // Comes before the two calls below: reelSetInfo derives the cells' entry and exit points from
  // the start position, and the cells are placed by it.
  SetStartPosition();
  reelSetInfo->Init(reelRows, reelCols, startPosition, symbolSize, spacing);
  CreateReelAndSymbol();
}

// Centres the block on the origin, counting one hidden row below and one above. With 5 columns and
// 3 rows of cells 2 by 2 and no spacing, x is -(10 - 2) / 2 = -4 and y is (10 - 2) / 2 = 4.
void ReelMachine::SetStartPosition() {
  const float cols = static_cast<float>(reelCols), rows = static_cast<float>(reelRows);
  startPosition.x = -(cols * symbolSize.x + (cols - 1) * spacing.x - symbolSize.x) * 0.5f;
  startPosition.y = ((rows + 2) * symbolSize.y + (rows + 1) * spacing.y - symbolSize.y) * 0.5f;
}

// Rows count upwards here: row 0 lies at -startPosition.y and row reelRows + 1 at startPosition.y.
engine::Vec2 ReelMachine::GetSymbolPosition(int col, int row) const {
  return {startPosition.x + static_cast<float>(col) * (symbolSize.x + spacing.x),
          static_cast<float>(row) * (symbolSize.y + spacing.y) - startPosition.y};
}

void ReelMachine::CreateReelDataArray() {
  reelStrips = Grid(reelCols, reelStripsLength);
  serverReelStrips = Grid(reelRows, reelCols);
  window = Grid(payRows, reelCols);
  reelStopIndexes.resize(static_cast<std::size_t>(reelCols));
  std::iota(reelStopIndexes.begin(), reelStopIndexes.end(), 0);
}

void ReelMachine::CreateReelAndSymbol() {
  object().setActive(false);
  CreateReelDataArray();
  // The strips need their symbols before the cells are made, because each cell takes its first
  // symbol from them.
  RandomReelSymbols(0);
  reels.clear();
  lastReelIndex = reelCols - 1;
  for (int col = 0; col < reelCols; ++col) {
    const auto reel = spawn(reelClone->object(), &object())->get<Reel>();
    reel->Init(*this, col, reelRows, reelStopIndexes[col], &object());
    const Column column = columnOf(*reel);
    for (int row = 0; row < reelRows + 2; ++row) {
      const auto cell = spawn(symbolClone->object(), column.holder.get())->get<Symbol>();
      cell->Init(row, reelStrips(col, row), reel->stopIndexCount,
                 {column.x, reel->SetStopPosition(row, ReelDirection::Vertical)}, column.holder.get());
      reel->stopIndexCount = (reel->stopIndexCount + 1) % reelStripsLength;
      reel->AddSymbol(cell);
    }
    reel->SetStopSymbolIndex(0);
    reels.push_back(reel);
  }
  object().setActive(true);
}

ReelMachine::Column ReelMachine::columnOf(Reel& reel) const {
  return {&reel.object(), GetSymbolPosition(reel.index, 0).x};
}

// Reads the cells back into both grids: serverReelStrips gets the full height of the reels, window
// the paying rows alone.
void ReelMachine::keepWindow() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      serverReelStrips(row, reel) = reels[reel]->GetStopSymbol(row)->Index;
    }
    for (int row = 0; row < payRows; ++row) window(row, reel) = cellAt(row, reel)->Index;
  }
}

// With 5 reels, row 1 of reel 2 is entry 7; a list too short for the window throws from at(). The
// cells are set first because keepWindow reads them back.
void ReelMachine::openWith(const std::vector<int>& window) {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) cellAt(row, reel)->SetSymbol(window.at(row * reelCols + reel), 0);
  }
  keepWindow();
}

// ---- drawn pay lines ----

// The lines lie in units of the world, in depth too, yet move with the set.
template <class F>
void ReelMachine::makePool(float z, F&& draw) {
  const auto made = ProcUtil::GetLobbyObject("PayLinesPool")->copy();
  made->setScale(1);
  made->setPosition({0, 0, z});
  payLinesPool = made->get<PayLinesPool>();
  draw(*payLinesPool);
  made->setParent(&object(), true);
  linesAtTop_ = made->position().y;
  placeLines();
}

void ReelMachine::placeLines() {
  // Works from the stored base height and not from the current one, so repeated calls don't add
  // up. With firstRow 1 and a pitch of 2, the lines sit 2 below the base.
  if (payLinesPool) payLinesPool->object().setY(linesAtTop_ - static_cast<float>(firstRow) * cellPitch());
}

void ReelMachine::CreatePayLinesPool(float margin, float z, float lineHeight) {
  makePool(z, [&](PayLinesPool& pool) {
    pool.Init(slotInfo().PayLines, lineHeight);
    pool.DrawPayLines(reels, *PayTable::payLines, margin);
  });
}

void ReelMachine::CreateOneColorPayLinesPool(engine::Color color, float margin, float z, float lineHeight) {
  makePool(z, [&](PayLinesPool& pool) {
    pool.OneColorInit(slotInfo().PayLines, color, lineHeight);
    pool.DrawPayLines(reels, *PayTable::payLines, margin);
  });
}

void ReelMachine::CreatePayLinesPool(engine::Color color, float margin, float z, float lineHeight) {
  makePool(z, [&](PayLinesPool& pool) {
    pool.Init(slotInfo().PayLines, color, lineHeight);
    pool.DrawPayLines2(z, reels, *PayTable::payLines, margin);
  });
}

// ---- a spin ----

void ReelMachine::InitReelSymbol(bool isFirstReelStopReady) {
  for (const auto& reel : reels) {
    reel->speed = 0;
    reel->spinDuration = spinDuration;
    reel->isStopReady = isFirstReelStopReady && reel->index == 0;
    reel->isSpinDelay = false;
    // Makes the cells' stop indexes relative to the reel's last stop: a cell at 12 on a reel that
    // stopped at 10 becomes 2. A second call without a new stop would subtract again.
    for (const auto& cell : reel->symbolList) cell->stopIndex -= reel->stopIndex;
  }
  calmCells();
}

void ReelMachine::calmCells() {
  for (const auto& reel : reels) reel->ChangeAllSymbolState(Symbol::States::Base);
}

// Mode 0 draws from the first normalSymbolCount entries of the mapping, save for the one special
// place; mode 1 draws from the whole mapping; another mode leaves the strips as they are. The
// slot's symbols have to be added before this runs.
void ReelMachine::RandomReelSymbols(int mode) {
  const int normal = *Slot::normalSymbolCount, all = static_cast<int>(Slot::dicSymbolMapping->size());
  if (mode != 0 && mode != 1) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    // In the normal mode three strips of ten hold one special symbol.
    const int special = mode == 0 && Random::below(100) < 30 ? Random::below(reelStripsLength) : -1;
    for (int position = 0; position < reelStripsLength; ++position) {
      const int client =
          position == special ? Random::range(normal, all) : Random::below(mode == 0 ? normal : all);
      reelStrips(reel, position) = Slot::GetServerSymbolIndex(client);
    }
  }
}

void ReelMachine::NextRandomReelSymbols() {
  const int last =
      static_cast<int>(Slot::dicSymbolMapping->size()) - 1;  // never drawn: machines map their blank last
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      int& symbol = reelStrips(reel, position);
      // Blanks keep their places, so a strip that alternates blanks and symbols still does so
      // afterwards.
      if (symbol != SymbolType::Blank) symbol = Slot::GetServerSymbolIndex(Random::below(last));
    }
  }
}

void ReelMachine::StartSpin() {
  for (const auto& reel : reels) reel->StartSpin();
}

// ---- the answer ----

void ReelMachine::readWindow() {
  const bool isNamed = spinInfoIndex < slotInfo().ResultCount;
  SpinInfo result = DataManager::Instance().GetSpinInfo(isNamed ? spinInfoIndex : 0);
  // The window is the tail of the answer's list: with 20 symbols and a window of 3 rows by 5
  // reels, first is 5 and entries 5 to 19 are used.
  const int cells = payRows * reelCols, first = static_cast<int>(result.symbolList.size()) - cells;
  if (first < 0) throw engine::JsonError("json: the symbol window doesn't fill the reels");
  if (!isNamed) {
    result.Dividend = 0;
    result.Dividend3 = 0;
    result.winLineList.clear();
  }
  spinInfo = std::move(result);
  for (int i = 0; i < cells; ++i) {
    window(i / reelCols, i % reelCols) = spinInfo.symbolList[first + i];
  }
}

// Rows that don't pay land what scrolls past.
void ReelMachine::layWindow() {
  placeLines();
  for (int reel = 0; reel < reelCols; ++reel) {
    // The strip position that splice gives to row 0, so a row that doesn't pay gets back the
    // symbol already lying there, unless placeResult moves the stop. With 5 rows, payRows 3,
    // firstRow 1 and a stop index of 10, rows 1 to 3 take the window, and rows 0 and 4 read
    // positions 15 and 11.
    const int top = reels[reel]->stopIndex + reelRows;
    for (int row = 0; row < reelRows; ++row) {
      const int paying = row - firstRow;
      const bool pays = paying >= 0 && paying < payRows;
      serverReelStrips(row, reel) =
          pays ? window(paying, reel) : reelStrips(reel, (top - row) % reelStripsLength);
    }
  }
}

void ReelMachine::OnResponseSuccess() {
  readWindow();
  layWindow();
  splice();
}

// The result lies in the strips just above the stop index, so that what scrolls in before it fits on.
void ReelMachine::splice() {
  for (int i = 0; i < reelCols; ++i) {
    Reel& reel = *reels[i];
    placeResult(reel);
    for (int row = 0; row < reelRows; ++row) {
      // The top row takes the highest position: with 3 rows and a stop index of 10, rows 0, 1 and
      // 2 go to 13, 12 and 11. Targets aren't wrapped, so stopIndex + reelRows has to stay below
      // reelStripsLength; a symbol past the end is logged and left out.
      const int target = reelRows + reel.stopIndex - row;
      if (target < reelStripsLength) {
        reelStrips(i, target) = serverReelStrips(row, i);
      } else {
        Debug::LogError(
            fmt::format("ReelMachines.OnResponseSuccess():: Index out of range error. targetIndex={}/{}",
                        target, reelStripsLength));
      }
    }
  }
}

// Goes by the reels that spin at the moment of the call: if reels 2, 3 and 4 do, the answer is
// true for 4 alone. When none spins, last stays -1 and matches no reel.
bool ReelMachine::IsForcedStopReels(int reelIndex) const {
  if (!isForcedStopReels) return false;
  int last = -1;
  for (const auto& reel : reels) {
    if (reel->isSpinning) last = reel->index;
  }
  return reelIndex == last;
}

bool ReelMachine::IsStoppingAllReels() const {
  return std::all_of(reels.begin(), reels.end(), [](const auto& reel) { return reel->isStopReady; });
}

bool ReelMachine::IsStoppedAllReels() const {
  return std::none_of(reels.begin(), reels.end(), [](const auto& reel) { return reel->isSpinning; });
}

// Compares a strip position with the bottom row that is to land: both have to be blank or both
// symbols. It reads serverReelStrips, so layWindow must have run for this answer first.
bool ReelMachine::CheckReelStripsOrder(int index, int stopIndexCount) const {
  const bool strip = reelStrips(index, stopIndexCount) == SymbolType::Blank;
  const bool landing = serverReelStrips(reelRows - 1, index) == SymbolType::Blank;
  return strip == landing;
}

// ---- what won ----

template <class F>
void ReelMachine::eachWindowCell(F&& visit) const {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) visit(*cellAt(row, reel), row, reel);
  }
}

engine::Ref<Symbol> ReelMachine::cellAt(int row, int reel) const {
  // Turns a window row into a reel row: with firstRow 1, window row 0 is row 1 of the reel.
  return reels.at(reel)->GetStopSymbol(firstRow + row);
}

// Searches the stored window from the top and returns the first match. The result is null if the
// reel doesn't hold the symbol, so the caller has to test it.
engine::Ref<Symbol> ReelMachine::GetSymbol(int reelIndex, int symbolNum) const {
  for (int row = 0; row < payRows; ++row) {
    if (window(row, reelIndex) == symbolNum) return cellAt(row, reelIndex);
  }
  return nullptr;
}

void ReelMachine::ChangeAllSymbolState(Symbol::States state) {
  eachWindowCell([&](Symbol& cell, int, int) { cell.ChangeState(state); });
}

void ReelMachine::ShowWinSymbol(int reelIndex, int symbolNum, Symbol::States winState,
                                Symbol::States loseState) {
  eachWindowCell([&](Symbol& cell, int row, int reel) {
    if (reel == reelIndex) cell.ChangeState(window(row, reel) == symbolNum ? winState : loseState);
  });
}

void ReelMachine::ShowWinSymbol(int symbolNum) {
  for (int reel = 0; reel < reelCols; ++reel) {
    ShowWinSymbol(reel, symbolNum, Symbol::States::On, Symbol::States::Off);
  }
}

void ReelMachine::ChangeWinSymbol(Symbol::States state) {
  eachWindowCell([&](Symbol& cell, int, int) {
    if (cell.IsWinSymbol()) cell.ChangeState(state);
  });
}

// An entry of the list may be no line but something else to show.
void ReelMachine::ShowWinSymbol(const WinLine& winLine, Symbol::States state) {
  if (winLine.Line >= PayTable::payLines->rows()) return;
  // The table gives a window row for each reel, and a win counts from reel 0: a line of 1, 1, 1,
  // 1, 1 with SameCount 3 lights row 1 of reels 0 to 2. The cap stops a larger count from running
  // past the last reel.
  for (int reel = 0; reel < std::min(winLine.SameCount, reelCols); ++reel) {
    cellAt((*PayTable::payLines)(winLine.Line, reel), reel)->ChangeState(state);
  }
}

// Shows the list in reelSetInfo, not the one in spinInfo. readWindow fills only the latter, so the
// former has to be set before this call.
void ReelMachine::ShowAllWinLineAndSymbol() {
  for (const WinLine& win : reelSetInfo->winLineList) {
    if (payLinesPool) payLinesPool->Show(win.Line);
    ShowWinSymbol(win, Symbol::States::On);
  }
  // Waits until the whole list has been marked, because a cell that one line passes by may belong
  // to another.
  eachWindowCell([](Symbol& cell, int, int) {
    if (!cell.IsWinSymbol()) cell.ChangeState(Symbol::States::Off);
  });
}

// Hides lines by the same list that showed them, so the list must not be replaced before this
// call.
void ReelMachine::ResetWinLinesAndSymbols() {
  for (const WinLine& win : reelSetInfo->winLineList) {
    if (payLinesPool) payLinesPool->Hide(win.Line);
  }
  ChangeAllSymbolState(Symbol::States::Base);
}

void ReelMachine::SideSymbolChange(Symbol::States state) {
  for (const auto& reel : reels) {
    for (int cell = 0; cell < reel->GetSymbolCount(); ++cell) {
      // This local is the reel's own list of stopped cells and hides the member of the same name.
      const auto& window = reel->stopSymbolIndexes;
      if (std::find(window.begin(), window.end(), cell) == window.end())
        reel->GetSymbol(cell)->ChangeState(state);
    }
  }
}

// An index outside the list throws from at(). WinLineCount is neither read nor advanced here; that
// is left to the caller.
WinLine ReelMachine::ShowOneWinLineAndSymbol(int winLineCount) {
  const WinLine win = reelSetInfo->winLineList.at(winLineCount);
  if (payLinesPool) payLinesPool->ShowOneLine(win.Line);
  ShowWinSymbol(win, Symbol::States::Win);
  return win;
}

void ReelMachine::PaylineReset() {
  if (payLinesPool) payLinesPool->HideAll();
  reelSetInfo->WinLineCount = 0;
}

// ---- strips from data files ----

Grid ReelMachine::readStrips(const std::string& file, const char* keys, int first) const {
  Grid table;
  const std::string name = fmt::format(fmt::runtime(file), myInfo().SlotIndex);
  readMachineData(name, "ReelMachine:: ", "ReelMachine:: ", [&](const engine::Json& rows) {
    // Filled apart and moved into table at the end, so a failure half-way leaves table empty, not
    // half read. The file has rows outermost, the grid has reels first.
    Grid read(reelCols, rows.size());
    for (int row = 0; row < rows.size(); ++row) {
      for (int reel = 0; reel < reelCols; ++reel)
        read(reel, row) = rows.at(row).at(fmt::format("{}{}", keys, first + reel)).asInt();
    }
    table = std::move(read);
  });
  return table;
}

namespace {

// Any entry may change places with any, also with itself.
void mix(std::vector<int>& symbols) {
  for (int& symbol : symbols) std::swap(symbol, symbols[Random::below(static_cast<int>(symbols.size()))]);
}

}  // namespace

void ReelMachine::SetReelStripsJson(int downCount, int upCount, std::string assetName) {
  jsonReelStrips = readStrips(assetName.empty() ? "Slot{}_Normal_ReelTable_Info" : assetName);
  // The two groups share one run of indexes: downCount 4 and upCount 3 give 0 to 3 and 4 to 6.
  arrDownSymbolIndex.resize(static_cast<std::size_t>(downCount));
  arrUpSymbolIndex.resize(static_cast<std::size_t>(upCount));
  std::iota(arrDownSymbolIndex.begin(), arrDownSymbolIndex.end(), 0);
  std::iota(arrUpSymbolIndex.begin(), arrUpSymbolIndex.end(), downCount);
}

void ReelMachine::SetFreeReelStripsJson(std::string assetName) {
  jsonFreeReelStrips = readStrips(assetName.empty() ? "Slot{}_Free_ReelTable_Info" : assetName);
}

// Each group is mixed within itself, so a code may change its symbol but not its group.
void ReelMachine::SetSpinRandomIndex() {
  mix(arrDownSymbolIndex);
  mix(arrUpSymbolIndex);
}

// Codes 0 and 10 draw afresh at each call, from the down or the up group; 1 to 9 and 11 to 19 name
// a place in the mixed groups, so they keep their symbol until the next mixing. With 4 down
// symbols and the up group mixed to 6, 4, 5, code 12 is place 1 and gives 4. A code past the end
// of its group is logged and takes the group's first symbol; if the group is empty, at() throws.
int ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  const auto member = [&](const std::vector<int>& group, int place) {
    if (place < static_cast<int>(group.size())) return group[place];
    Debug::LogError(fmt::format("ReelMachine:: a reel strip has the unknown code {}", jsonData));
    return group.at(0);
  };
  const int down = static_cast<int>(arrDownSymbolIndex.size()),
            up = static_cast<int>(arrUpSymbolIndex.size());
  if (jsonData == 0) return Random::below(down);
  if (jsonData == 10) return Random::range(down, down + up);
  if (jsonData >= 1 && jsonData <= 9) return member(arrDownSymbolIndex, jsonData - 1);
  if (jsonData >= 11 && jsonData <= 19) return member(arrUpSymbolIndex, jsonData - 11);
  return jsonData;  // a fixed symbol, or a blank
}

void ReelMachine::startRainbow(float volume, bool loops) {
  // exchange sets the flag and returns its old value, so a repeated call leaves the sound alone,
  // even with another volume.
  if (std::exchange(isPlayRainbowSound, true)) return;
  SoundManager::Instance().Play("se_rainbow.mp3", volume, loops);
}

bool ReelMachine::endRainbow() {
  if (!std::exchange(isPlayRainbowSound, false)) return false;
  stopSound("se_rainbow");
  return true;
}

// The strings are the names by which a template sets these fields, so a renamed member has to keep
// its string.
static const engine::Class<ReelMachine> declared("ReelMachine", [](auto& c) {
  c.field("reelClone", &ReelMachine::reelClone);
  c.field("symbolClone", &ReelMachine::symbolClone);
  c.field("reelRows", &ReelMachine::reelRows);
  c.field("reelCols", &ReelMachine::reelCols);
  c.field("symbolSize", &ReelMachine::symbolSize);
  c.field("spacing", &ReelMachine::spacing);
  c.field("reelStripsLength", &ReelMachine::reelStripsLength);
  c.field("maxSpeed", &ReelMachine::maxSpeed);
  c.field("minSpeed", &ReelMachine::minSpeed);
  c.field("speed", &ReelMachine::speed);
  c.field("spinUp", &ReelMachine::spinUp);
  c.field("bounce", &ReelMachine::bounce);
  c.field("spinDuration", &ReelMachine::spinDuration);
  c.field("stopDuration", &ReelMachine::stopDuration);
  c.field("spinDelay", &ReelMachine::spinDelay);
  c.field("isLastReelSet", &ReelMachine::isLastReelSet);
  c.field("payRows", &ReelMachine::payRows);
  c.field("firstRow", &ReelMachine::firstRow);
});

}  // namespace tessarine
