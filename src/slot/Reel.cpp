/*
 * Moves one column of cells and lands the server's result on them. Each frame, Spinning or
 * Stopping sets the speed, turns it into a distance and scrolls; a cell that wraps to the top
 * takes its symbol from the strip or, while stopping, from the result. Landing also records in
 * stopSymbolIndexes which cell shows which row, and the state changes for result rows go through
 * that list. SetForcedStopReel reaches a landed layout without any scrolling.
 */
#include "slot/Reel.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "slot/ReelMachine.h"

namespace tessarine {

// Drops the cells, so AddSymbol has to follow. Until a stop is set, each result row points at cell
// 0.
void Reel::Init(int index, int row) {
  symbolList.clear();
  this->index = index;
  stopSymbolIndexes.assign(static_cast<std::size_t>(row), 0);
}

void Reel::Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent) {
  Init(index, row);
  this->reelMachine = &reelMachine;
  reelSetInfo = reelMachine.reelSetInfo;
  object().setParent(parent);
  object().setPosition({0, 0, 0});
  object().setScale(1);
  object().setName(fmt::format("Reel{}", index + 1));
  this->stopIndex = stopIndex;
  stopIndexCount = 0;
}

// ---- which cell shows which row ----

void Reel::SetStopSymbolIndex(int index) {
  // Runs from the bottom row up and wraps around the loop, so the cells must exist already. With 3
  // rows, 5 cells and index 3, the bottom row gets cell 4, the middle 0 and the top 1.
  for (auto cell = stopSymbolIndexes.rbegin(); cell != stopSymbolIndexes.rend(); ++cell) {
    *cell = ++index % GetSymbolCount();
  }
}

void Reel::SetStopSymbolIndex(int stopSymbolCount, int index) {
  // Count 0 is the bottom row, the last entry. A count of as many rows as the window has, or more,
  // is out of range.
  stopSymbolIndexes.at(stopSymbolIndexes.size() - 1 - static_cast<std::size_t>(stopSymbolCount)) = index;
}

engine::Ref<Symbol> Reel::GetStopSymbol(int index) const {
  if (index < 0) return nullptr;
  return GetSymbol(stopSymbolIndexes.at(index));
}

// ---- states of cells ----

void Reel::SetChangeSymbol(int symbol, Symbol::States states) {
  for (const int cell : stopSymbolIndexes) {
    const auto shown = GetSymbol(cell);
    if (shown->Equals(symbol)) shown->ChangeState(states);
  }
}

void Reel::ChangeSymbolState(Symbol::States state, int symbol) {
  for (const int cell : stopSymbolIndexes) {
    const auto shown = GetSymbol(cell);
    if (shown->Equals(symbol) && !shown->IsWinSymbol()) shown->ChangeState(state);
  }
}

void Reel::ChangeAllSymbolState(Symbol::States state) {
  for (const auto& cell : symbolList) cell->ChangeState(state);
}

void Reel::InitAllSymbolStopIndex() {
  for (const auto& cell : symbolList) cell->stopIndex = 0;
}

// ---- motion ----

float Reel::GetSpeed(float speed) const {
  // A frame of 0.02 seconds moves the cells by exactly `speed`. Longer frames are capped at twice
  // that: at speed 10, a frame of 0.1 seconds moves 20 and not 50.
  return std::min(engine::Clock::delta() * speed * 50, speed * 2);
}

float Reel::SetStopPosition(int index, ReelDirection direction) const {
  const float slot = static_cast<float>(index);
  switch (direction) {
    case ReelDirection::Vertical:
      // Slot 0 lies at -BeginPos and each further slot one pitch higher.
      return slot * reelMachine->cellPitch() - reelSetInfo->BeginPos;
    case ReelDirection::Horizontal:
      return -reelSetInfo->BeginPos - slot * (reelMachine->symbolSize.x + reelMachine->spacing.x);
  }
  return 0;
}

void Reel::AdjustStopPosition() {
  for (const auto& cell : symbolList) {
    cell->object().setY(SetStopPosition(cell->stopIndex, ReelDirection::Vertical));
  }
}

// The last step may pass the limit for one frame: with a highest speed of 30 and steps of 4, 28
// goes to 32 and then to 30. stoppingSpeed can dip below the lowest speed in the same way.
float Reel::spinningSpeed() {
  const float highest = reelMachine->maxSpeed + boost;
  return speed < highest ? speed + reelMachine->speed : highest;
}

float Reel::stoppingSpeed() {
  return speed > reelMachine->minSpeed ? speed - reelMachine->speed : reelMachine->minSpeed;
}

// The distance has to be set before scroll, which reads fixedSpeed for each cell.
void Reel::Spinning() {
  speed = spinningSpeed();
  fixedSpeed = GetSpeed(speed);
  scroll([&](int, Symbol& cell) {
    cell.SetSymbol(nextFiller(), 0);
    comesIn(cell);
  });
}

void Reel::comesIn(Symbol& cell) {
  cell.ChangeState(Symbol::States::Spin);
}

Symbol& Reel::below(int place) const {
  // The cells form a ring, so beneath cell 0 comes the last one: with 5 cells, cell 4.
  return *GetSymbol((place == 0 ? GetSymbolCount() : place) - 1);
}

// The last spin may have run over a longer strip.
int Reel::nextFiller() {
  const int position = stopIndexCount % reelMachine->reelStripsLength;
  stopIndexCount = (position + 1) % reelMachine->reelStripsLength;
  return reelMachine->reelStrips(index, position);
}

int Reel::symbolAbove(int landed) {
  // The strip position stopIndex + 1 is the bottom row, so row n above it is stopIndex + 1 + n.
  // With stopIndex 28, 3 landed rows and a strip of 30, that is 32, wrapped to 2.
  return reelMachine->reelStrips(index, (stopIndex + landed + 1) % reelMachine->reelStripsLength);
}

// stopSymbolCount must be 0 when the stop begins, as land takes the result row from it.
void Reel::Stopping() {
  speed = stoppingSpeed();
  fixedSpeed = GetSpeed(speed);
  scroll([&](int place, Symbol& cell) { land(place, cell); });
}

// The result's rows come in from the bottom up.
void Reel::land(int place, Symbol& cell) {
  // With 3 rows, counts 0, 1 and 2 bring in the bottom, middle and top row. Count 3 brings a strip
  // symbol above the window and ends `looping`; by then the whole result is in.
  const int landed = stopSymbolCount++;
  const int symbol = landingSymbol(landed);
  if (landed < reelMachine->reelRows) {
    SetStopSymbolIndex(landed, place);
  } else {
    looping = false;
  }
  cell.SetSymbol(symbol, landed + 1);
  cell.ChangeState(Symbol::States::Base);
}

int Reel::landingSymbol(int landed) {
  const ReelMachine& set = *reelMachine;
  return landed < set.reelRows ? set.serverReelStrips(set.reelRows - 1 - landed, index) : symbolAbove(landed);
}

void Reel::SetForcedStopReel(Symbol::States state) {
  const ReelMachine& set = *reelMachine;
  speed = 0;
  // Gives the bottom row cell 1, which matches the loop below: cell 0 lies under the window.
  SetStopSymbolIndex(0);
  // stopIndex must already lie within the strip, since the first read is not wrapped.
  int position = stopIndex;
  for (int i = 0; i < GetSymbolCount(); ++i) {
    const auto cell = GetSymbol(i);
    cell->object().setY(SetStopPosition(i, ReelDirection::Vertical));
    // With 3 rows and 5 cells, cell 0 gives row 3 and cell 4 row -1, both outside the window and
    // filled from the strip. Cells 1 to 3 show rows 2, 1 and 0.
    const int row = set.reelRows - i;
    const bool inWindow = row >= 0 && row < set.reelRows;
    cell->SetSymbol(inWindow ? set.serverReelStrips(row, index) : set.reelStrips(index, position), position);
    cell->ChangeState(state);
    // Advances for window cells too, so the cell above the result gets the same strip symbol that
    // symbolAbove would give it.
    position = (position + 1) % set.reelStripsLength;
  }
}

// The base routines just wait a frame and move nothing; a machine's own reel overrides them to run
// its motion.
engine::Routine Reel::Spin() {
  co_await engine::nextFrame();
}

engine::Routine Reel::Stop() {
  co_await engine::nextFrame();
}

static const engine::Class<Reel> declared("Reel", [](auto& c) {
  c.routine("Spin", &Reel::Spin);
  c.routine("Stop", &Reel::Stop);
});

}  // namespace tessarine
