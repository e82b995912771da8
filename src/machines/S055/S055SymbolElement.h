#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// Switches a symbol between its pictures: at rest, hit, and as it comes.
class S055SymbolElement : public engine::Component {
 public:
  enum class SymbolElementStatesEnum { NORMAL, HIT, APPEAR, MAX };
  void SetElements(SymbolElementStatesEnum state);

  std::vector<engine::Ref<engine::Object>> elements;
};

}  // namespace tessarine
