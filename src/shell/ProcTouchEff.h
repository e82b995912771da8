#pragma once
#include <array>

#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// Shows inside a machine where a finger taps or rests. Places are screen pixels from the lower left.
class ProcTouchEff {
 public:
  static constexpr int NUM_TOUCH_EFF = 10;

  static void Init();
  static void Process();
  static void Touch(float x, float y);
  static void Hold(float x, float y);  // to be told each frame

 private:
  struct info_touch_eff {
    bool is_process = false;
    engine::Ref<engine::Object> go;
    float time = 0;
  };
  static engine::Vec2 canvasPosition(float x, float y);

  static inline engine::Static<std::array<info_touch_eff, NUM_TOUCH_EFF>> eff_touch;
  static inline engine::Static<engine::Ref<engine::Object>> go_hold;
  static inline engine::Static<float> time_hold{1.0f};
};

}  // namespace tessarine
