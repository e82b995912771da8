#include "engine/Class.h"

#include "machines/S054/S054ReelMachine.h"
#include "slot/SymbolType.h"
#include "slot/kit/DataReel.h"

namespace tessarine {

using Cell = Symbol::States;

class S054Reel : public DataReel {
 public:
  int nextFiller() override;
  void comesIn(Symbol& cell) override;
  void land(int place, Symbol& cell) override;

 private:
  bool isExtraSpin() const { return static_cast<const S054ReelMachine&>(set()).isReSpinStart; }
};

// Strips may end before the longest of the file does.
int S054Reel::nextFiller() {
  const Grid& strips = table();
  if (!strips.empty() && strips(index, stopIndexCount % strips.cols()) == 0) stopIndexCount = 0;
  return DataReel::nextFiller();
}

void S054Reel::comesIn(Symbol& cell) {
  cell.ChangeState(isExtraSpin() ? Cell::Spin : Cell::Base);
}

// In extra spins only what will be held shines.
void S054Reel::land(int place, Symbol& cell) {
  DataReel::land(place, cell);
  if (isExtraSpin() && !cell.Equals(10) && !cell.Equals(SymbolType::Wild)) cell.ChangeState(Cell::Off);
}

static const engine::Class<S054Reel, DataReel> declared("S054Reel");

}  // namespace tessarine
