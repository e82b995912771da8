/*
 * Closes the gap in a reel's window when a symbol leaves it. BlankSymbolTween() slides the cells
 * above the gap down, copies their symbols one cell lower, puts the cells back in place and has
 * ChangeReadySymbol() load the cell above the window. Symbol indexes grow upwards, while row 0 is
 * the top row.
 */
#include "machines/S012/S012Reel.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "machines/S012/S012Order.h"
#include "slot/ReelMachine.h"
#include "slot/Slot.h"

namespace tessarine {

void S012Reel::ChangeReadySymbol(int symbol) {
  const auto above = GetSymbol((stopSymbolIndexes.front() + 1) % GetSymbolCount());
  above->SetSymbol(symbol >= 0 ? symbol : Slot::GetServerSymbolIndex(engine::Random::below(8)),
                   above->stopIndex);
}

engine::Routine S012Reel::BlankSymbolTween(int row, int next) {
  constexpr float duration = 0.15f;
  std::vector<engine::Ref<Symbol>> column;  // from the gap to the cell above the window
  // For row 2 these are four cells: rows 2, 1 and 0, and the one above the window.
  for (int cell = 0; cell <= row + 1; ++cell)
    column.push_back(GetSymbol((stopSymbolIndexes[row] + cell) % GetSymbolCount()));
  const auto drop = [&](float way) {
    for (std::size_t i = 1; i < column.size(); ++i) {
      const int place = reelMachine->reelRows - row + static_cast<int>(i);
      column[i]->object().setY(SetStopPosition(place, ReelDirection::Vertical) -
                               way * reelMachine->cellPitch());
    }
  };
  for (float time = 0; time < duration; time += engine::Clock::delta()) {
    drop(time / duration);
    co_await engine::nextFrame();
  }
  // Working upwards reads each symbol before it is overwritten. No frame passes between this and
  // drop(0), so the cells' jump back is not seen.
  for (std::size_t i = 1; i < column.size(); ++i)
    column[i - 1]->SetSymbol(column[i]->Index, column[i - 1]->stopIndex);
  drop(0);
  ChangeReadySymbol(next);
  ChangeIceCreamSymbolWin();
}

void S012Reel::ChangeIceCreamSymbolWin() {
  for (int row = 0; row < reelMachine->reelRows; ++row) {
    const auto cell = GetStopSymbol(row);
    cell->ChangeState(cell->Index >= S012Order::White ? Symbol::States::On : Symbol::States::Off);
  }
}

static const engine::Class<S012Reel, KitReel> declared("S012Reel");

}  // namespace tessarine
