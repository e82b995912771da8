#pragma once
#include <string>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// One digit of a rolling counter: the new one rolls in over the old.
class UIScrollNumber : public engine::Component {
 public:
  void Set(const std::string& num);

  engine::Ref<engine::Text> textNum1, textNum2;  // going, coming
  engine::Ref<engine::ClipPlayer> aniNumber;
};

}  // namespace tessarine
