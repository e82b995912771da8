#pragma once
#include <string>

namespace tessarine {

// The sound of counting coins. Only one display at a time makes it; whoever plays it must stop it,
// also when its display goes.
class CountingSound {
 public:
  explicit CountingSound(std::string name) : name(std::move(name)) {}
  void play();
  void stop();
  void release();  // for the end of a display: stops what this one plays

  std::string name;

 private:
  bool mine_ = false;
};

}  // namespace tessarine
