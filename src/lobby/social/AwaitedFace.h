#pragma once
#include <string>

#include "engine/Draw.h"

namespace tessarine {

// Somebody's picture of the social network on its way to an image, which shows something else until then.
class AwaitedFace {
 public:
  static constexpr float patience = 5;  // seconds after which nobody waits any more

  void ask(const std::string& id, engine::Ref<engine::Image> image);  // nothing comes for an empty id
  void forget() { id_.clear(); }
  void step();  // each frame: shows it once it is there, however late
  bool isDue() const { return !id_.empty() && waited_ < patience; }  // worth waiting for

 private:
  std::string id_;
  engine::Ref<engine::Image> image_;
  float waited_ = 0;
};

}  // namespace tessarine
