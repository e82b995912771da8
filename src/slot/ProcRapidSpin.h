#pragma once
#include "engine/Geometry.h"
#include "engine/Static.h"

namespace tessarine {

// The two ways to play without touching a button: the space key, and a finger on the reels. Held
// long enough, either spins on and on.
class ProcRapidSpin {
 public:
  static void Init();
  static void Process();
  static bool IsRapid();
  static bool IsClick();  // a single press in this frame
  static bool IsPush() { return *is_finger || *mode_space > 0; }
  static bool IsOutScreen(engine::Vec2 position);  // canvas units from the middle of the screen
  static bool IsButton(engine::Vec2 position);     // a control, a bar or a board lies there
  static float GetProtage();

  static inline engine::Static<int> mode_space{0};  // 1 while the key is held
  static inline engine::Static<float> time_space{0.0f};
  static inline engine::Static<bool> is_finger{false};
  static inline engine::Static<int> finger_id{-1};
  static inline engine::Static<float> time_finger{0.0f};

 private:
  static void ProcSpace();
  static void ProcTouch();
};

}  // namespace tessarine
