#pragma once
#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// The room's players, beside the machine. A small panel tells the player's own place; its button opens the
// list of them all.
class ProcRushRank {
 public:
  enum Mode { MODE_NONE, MODE_STEP_1, MODE_STEP_2 };

  static void Process();
  static void ApplyData();  // from info_rush::ranks
  static void Show();
  static void Hide();
  static void SetMode(int m);
  static void Close();

  static inline engine::Static<engine::Ref<engine::Object>> tf_rank;         // the panel: piece rushRank
  static inline engine::Static<float> pos_display{0.0f}, pos_hide{-420.0f};  // where it stands, by x
};

}  // namespace tessarine
