/*
 * Builds a small slot machine of plain cells, feeds it spin results and reads back what its cells
 * show. The constructor prepares the global play state, the two clone objects and the layout
 * before it initialises the reel set, which is given all of them. A test then stores a result with
 * answer, drives the reels itself and compares window or states with what it expects. openPackage
 * puts data texts where the slot code looks for its bundle, by way of a real package file.
 */
#include "slot/Machine.h"

#include <algorithm>
#include <fstream>

#include "foundation/AssetBundleManager.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "pack/PackageFile.h"
#include "pack/TemplatePacker.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

Machine::Machine(int rows, int cols, int stripLength) {
  myInfo().SlotIndex = 2;
  Slot::AddNormalSymbol(8);
  for (const int special : {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot})
    Slot::AddSpecialSymbol(special);
  root = engine::Object::create("machine");
  slot = root->add<Slot>();
  set = make<ReelMachine>("reels", root);
  set->reelClone = make<Reel>("reel");
  set->symbolClone = make<Symbol>("symbol");
  set->reelClone->setActive(false);
  set->symbolClone->setActive(false);
  set->reelRows = rows;
  set->reelCols = cols;
  set->reelStripsLength = stripLength;
  set->symbolSize = {100, 80};
  set->spacing = {10, 4};
  set->Init(*slot, 0, 25);
}

void Machine::answer(std::vector<int> window) {
  DataManager::Instance().GetFirstSpinInfo().symbolList = std::move(window);
}

std::vector<int> Machine::window() const {
  std::vector<int> shown;
  for (const auto& reel : set->reels) {
    // Sorts a copy by height, so the reel's own list keeps its order. Entry 0 is then the hidden
    // cell above the window, which the loop below leaves out.
    auto cells = reel->symbolList;
    std::sort(cells.begin(), cells.end(), [](const auto& a, const auto& b) {
      return a->object().position().y > b->object().position().y;
    });
    for (int row = 1; row <= set->reelRows; ++row) shown.push_back(cells[row]->Index);
  }
  return shown;
}

std::vector<Symbol::States> Machine::states() const {
  std::vector<Symbol::States> states;
  for (int row = 0; row < set->reelRows; ++row) {
    for (const auto& reel : set->reels) states.push_back(reel->GetStopSymbol(row)->state);
  }
  return states;
}

void openPackage(const std::vector<std::pair<std::string, std::string>>& texts) {
  std::vector<std::string> mistakes;
  PackageFile file;
  file.texts = texts;
  const std::string path = std::tmpnam(nullptr);
  // The temporary stream dies at the end of this statement, which flushes and closes the file
  // before loadNow reads it.
  std::ofstream(path, std::ios::binary) << file.write(TemplatePacker({}, {}, mistakes));
  AssetBundleManager::Instance().slotAssetBundle = engine::Package::loadNow(path);
  std::remove(path.c_str());
}

}  // namespace tessarine
