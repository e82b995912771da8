#pragma once
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

// A screen that has had its time fades over the next one: a picture that takes no taps.
class Dissolve : public engine::Component {
 public:
  static void away(engine::Object& screen);
  void step() override;
  void hidden() override;  // all is as it was, for the next time

 private:
  struct Shape {
    engine::Ref<engine::Drawable> drawable;
    float alpha;
    bool takesTaps;
  };
  std::vector<Shape> shapes;
  float left = 1;
};

}  // namespace tessarine
