#pragma once
#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// The room's players, beside the machine.
class ProcRushRank {
 public:
  enum Mode { MODE_NONE, MODE_STEP_1, MODE_STEP_2, MODE_STEP_3 };

  static void Process();
  static void ApplyData();  // from info_rush::ranks
  static void Show();
  static void Hide();
  static void SetMode(int m);
  static void Close();

  static inline engine::Static<engine::Ref<engine::Object>> tf_rank;
  static inline engine::Static<float> pos_display{0.0f}, pos_hide{0.0f};
};

}  // namespace tessarine
