#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Scene.h"

#include "slot/Grid.h"

namespace tessarine {

class SpinInfo;

// A note of a window that a machine's template may carry for its makers. Machines hand it each new
// result; the game does nothing with it.
class SymbolData : public engine::Component {
 public:
  void Init(int cols, int rows, bool isRandom, int min, int max);
  void SetData(const Grid&, const SpinInfo&) {}
  void ResetData();
  int FindIndex(int x, int y) const { return x + y * Rows; }

  std::string AssetName = "Data Name Here";
  std::string Explain = "(Blank=-1), (Wild=20), (Free=21), (Bonus=22), (Jackot=23)";
  int Cols = 0, Rows = 0;
  std::vector<int> symbollist;
  std::uint64_t Dv = 0;
  int BonusNum = 0;
};

}  // namespace tessarine
