#pragma once

namespace tessarine {

// A follow-up step that the popup queue takes after a while.
struct InfoProcQue {
  int mode = 0;
  float time = 0;  // seconds to wait before it
};

}  // namespace tessarine
