#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// Switches a symbol between its still picture and its moving one.
class TempSymbolElement : public engine::Component {
 public:
  enum class SymbolElementStatesEnum { NORMAL, ANI, MAX };
  void SetElements(int value);

  std::vector<engine::Ref<engine::Object>> elements;
};

}  // namespace tessarine
