#pragma once
#include "engine/Draw.h"

namespace tessarine {

// A slanted picture: its upper edge moves by SkewVector.x, its right edge by SkewVector.y, the
// opposite ones the other way.
class SkewedImage : public engine::Drawable {
 public:
  void draw(engine::DrawList& list) override;

  engine::Picture picture;
  engine::Vec2 SkewVector;
};

}  // namespace tessarine
