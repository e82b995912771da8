#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// Torches that count the special symbols of a spin.
class S002TorchEffect : public engine::Component {
 public:
  void started() override { HideAll(); }
  void HideAll();
  void Show(int count);

  std::vector<engine::Ref<engine::Object>> arrGoTorch;
};

}  // namespace tessarine
