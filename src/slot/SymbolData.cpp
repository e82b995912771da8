/*
 * Sizes a flat list of window cells and sets them to zero, once for given dimensions and again on
 * reset.
 */
#include "slot/SymbolData.h"

#include "engine/Class.h"

#include "foundation/Debug.h"

namespace tessarine {

void SymbolData::Init(int cols, int rows, bool, int, int) {
  Debug::Log("init Call");
  Cols = cols;
  Rows = rows;
  // A window of 5 columns and 3 rows gets 15 zeros, whatever the last three arguments are.
  symbollist.assign(static_cast<std::size_t>(cols * rows), 0);
}

void SymbolData::ResetData() {
  // Keeps the size that the list has, so Cols and Rows still fit it.
  symbollist.assign(symbollist.size(), 0);
}

static const engine::Class<SymbolData> declared("SymbolData", [](auto& c) {
  c.field("AssetName", &SymbolData::AssetName);
  c.field("Explain", &SymbolData::Explain);
  c.field("Cols", &SymbolData::Cols);
  c.field("Rows", &SymbolData::Rows);
  c.field("symbollist", &SymbolData::symbollist);
  c.field("Dv", &SymbolData::Dv);
  c.field("BonusNum", &SymbolData::BonusNum);
});

}  // namespace tessarine
