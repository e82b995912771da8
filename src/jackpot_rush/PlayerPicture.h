#pragma once
#include <string>

#include "engine/Draw.h"

namespace tessarine {

// A player of the room as others see him: the picture that he chose, else the social network's. Until that
// one is here, the guest's.
class PlayerPicture {
 public:
  void ask(int chosen, const std::string& fbid);  // the same player again: what is there stays
  void step();                                    // each frame: takes the awaited one once it has come
  bool isFinal() const { return isFinal_; }
  const engine::Picture& picture() const { return picture_; }

 private:
  engine::Picture picture_;
  std::string fbid_;  // whose it is, or will be; empty for a chosen one
  bool isFinal_ = false;
};

}  // namespace tessarine
