#pragma once
#include <string>

#include "engine/Geometry.h"
#include "engine/Static.h"

namespace tessarine {

// The button clicked in this frame, by the part of its object's name after the last "_". Every
// screen, popup and processor compares it in its own step; the loop forgets it at the frame's end.
class ProcInput {
 public:
  static void Reset();
  static void Button();      // of the object that the press-scale effect saw last
  static void ButtonSwap();  // of the selected object

  static inline engine::Static<std::string> nameButton;  // empty = nothing was clicked
  static inline engine::Static<engine::Vec2> v2_ss;      // last position of the snapping scroll view
};

}  // namespace tessarine
