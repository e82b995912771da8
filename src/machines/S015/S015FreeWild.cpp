/*
 * Lays ready-made patterns of wilds over the reels, one pattern for each monster. CreateFreeWild
 * has to run first, as Active then picks from what was created, Result plays the outcome and Hide
 * clears the table for the next spin.
 */
#include "machines/S015/S015FreeWild.h"

#include "engine/Class.h"

namespace tessarine {

void S015FreeWildSymbol::CreateFreeWildSymbol() {
  // Cells count row by row, five to a row: cell 7 is column 2, row 1. addWild takes the column
  // first, the grid of wins below the row first.
  for (const int cell : CreateIndex) addWild(cell % 5, cell / 5);
}

void S015FreeWildSymbol::Active(const Grid& wins) {
  Clear();
  for (std::size_t i = 0; i < CreateIndex.size(); ++i) {
    const int cell = CreateIndex[i];
    FreeSetting(static_cast<int>(i), wins(cell / 5, cell % 5) != 0);
  }
  for (const auto& wild : activeList) wild->setActive(true);
  play(activeList, clip("SymbolAppear_WB"));
}

void S015FreeWildSymbol::Result() {
  play(loseWildList, clip("SymbolOff"));
  play(winWildList, clip("SymbolWin_WB05"));
}

void S015FreeWild::CreateFreeWild() {
  for (const auto& pattern : arrFreeWild) pattern->CreateFreeWildSymbol();
}

void S015FreeWild::Active(int index, int count, const Grid& wins) {
  // The index comes from the server's answer, so one without a pattern is passed over.
  if (index < 0 || index >= static_cast<int>(arrFreeWild.size())) return;
  S015FreeWildSymbol& pattern = *arrFreeWild[index];
  // Later patterns get a lower z: the first lies at 0, the third at -2.
  pattern.object().setZ(static_cast<float>(-count));
  pattern.Active(wins);
}

void S015FreeWild::Result() {
  for (const auto& pattern : arrFreeWild) pattern->Result();
}

void S015FreeWild::Hide() {
  for (const auto& pattern : arrFreeWild) pattern->Clear();
}

static const engine::Class<S015FreeWildSymbol, WildLayer> declaredSymbol("S015FreeWildSymbol", [](auto& c) {
  c.field("CreateIndex", &S015FreeWildSymbol::CreateIndex);
});
static const engine::Class<S015FreeWild> declared("S015FreeWild", [](auto& c) {
  c.field("arrFreeWild", &S015FreeWild::arrFreeWild);
});

}  // namespace tessarine
