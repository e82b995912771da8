#pragma once
#include <optional>
#include <vector>

#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// Makes the whole screen pulse once.
class ProcEffect {
 public:
  static void Init() { *bounce = std::nullopt; }
  static void Process();
  static void Bounce(float peak, float seconds);  // ignored while one runs

 private:
  struct Running {
    float peak = 1, total = 0, elapsed = 0;
    std::vector<engine::Ref<engine::Object>> panels;
  };
  static inline engine::Static<std::optional<Running>> bounce;
};

}  // namespace tessarine
