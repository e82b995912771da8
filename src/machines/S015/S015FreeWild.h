#pragma once
#include <vector>

#include "slot/Grid.h"
#include "slot/kit/WildLayer.h"

namespace tessarine {

// The wilds that one monster sprays over the reels.
class S015FreeWildSymbol : public WildLayer {
 public:
  S015FreeWildSymbol() : WildLayer({{-268, 132, 0}, {134, 132}, 0.95f}) {}
  void CreateFreeWildSymbol();
  void Active(const Grid& wins);
  void Result();

  std::vector<int> CreateIndex;  // their cells, counted row by row
};

// All that free games lay over the reels.
class S015FreeWild : public engine::Component {
 public:
  void CreateFreeWild();
  void Active(int index, int count, const Grid& wins);  // over the `count` that lie there already
  void Result();
  void Hide();

  std::vector<engine::Ref<S015FreeWildSymbol>> arrFreeWild;  // by monster
};

}  // namespace tessarine
