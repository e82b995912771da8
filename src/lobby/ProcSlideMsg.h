#pragma once
#include <string>
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

// Announcements that cross the screen as one line, one at a time.
class ProcSlideMsg {
 public:
  enum Type { TYPE_TWICE, TYPE_ONCE, TYPE_FIX };  // two passes, one, or standing still until the next
  static void Init();
  static void Insert(const std::string& str, int type);
  static void Process();
  static void Hide();  // the message on the screen starts again in the next frame

 private:
  enum Mode { MODE_IDLE, MODE_SLIDE_1X, MODE_SLIDE_2X, MODE_SLIDE_FIX };
  struct info_slide {
    int type = TYPE_ONCE;
    std::string str;
  };
  static void SetMode(int m);
  static void Appear();

  static inline engine::Static<engine::Ref<engine::Object>> Go;
  static inline engine::Static<engine::Ref<engine::Text>> txt;
  static inline engine::Static<std::vector<info_slide>> lst;
  static inline engine::Static<int> mode{static_cast<int>(MODE_IDLE)};
  static inline engine::Static<float> time{0.0f};
};

}  // namespace tessarine
