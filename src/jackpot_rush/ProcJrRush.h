#pragma once
#include "engine/Draw.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The player's side of a room, while he plays its machine.
class ProcJrRush {
 public:
  enum Mode { MODE_SLOT, MODE_RUSH };

  static void Init();
  static void Process();
  static void SetMode(int m) { mode = m; }
  static void HideStillPlaying();
  static void EnterRush();
  static void ResumeBetting();  // the wheel has finished

  static inline engine::Static<int> mode{static_cast<int>(MODE_SLOT)};
  static inline engine::Static<engine::Ref<engine::Object>> go_still_playing, go_welcome, tf_eff;
  static inline engine::Static<engine::Ref<engine::Text>> left_time;
  static inline engine::Static<bool> is_refresh{false};  // new room data may be shown now
};

}  // namespace tessarine
