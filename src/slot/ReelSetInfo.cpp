/*
 * Sets up a reel set's counts and works out the two coordinates between which its cells travel.
 */
#include "slot/ReelSetInfo.h"

namespace tessarine {

void ReelSetInfo::Init(int row, int col, engine::Vec2 startPosition, engine::Vec2 symbolSize,
                       engine::Vec2 spacing) {
  arrSpecialSymbol.assign(static_cast<std::size_t>(col), false);
  SetPosition(row, startPosition, symbolSize, spacing, ReelDirection::Vertical);
  SpecialSymbolCount = 0;
  WinLineCount = 0;
}

// Vertically, with a start of 4 and cells 2 high, cells enter at 4 and leave at -6, one cell
// height below the lowest centre at -4.
void ReelSetInfo::SetPosition(int, engine::Vec2 startPosition, engine::Vec2 symbolSize, engine::Vec2,
                              ReelDirection direction) {
  if (direction == ReelDirection::Vertical) {
    BeginPos = startPosition.y;
    EndPos = -startPosition.y - symbolSize.y;
  } else if (direction == ReelDirection::Horizontal) {
    BeginPos = startPosition.x;
    EndPos = symbolSize.x - startPosition.x;
  }
}

}  // namespace tessarine
