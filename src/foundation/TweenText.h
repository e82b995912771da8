#pragma once
#include "foundation/Util.h"
#include "shell/Tween.h"

namespace tessarine {

// Counts the text of its object from one amount of coins to another.
class Util::TweenText : public TweenOf<Util::TweenText, std::uint64_t> {
 public:
  TweenText(std::uint64_t _a, std::uint64_t _b, int len, float del, EasingFunction easeType = nullptr);
  void Init() override {}
  void draw() override;

 private:
  int length;
};

}  // namespace tessarine
