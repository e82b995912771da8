/*
 * Draws a picture as a parallelogram by combining a shear, worked out from its rectangle, with the
 * object's world transform.
 */
#include "shell/SkewedImage.h"

#include "engine/Class.h"
#include "engine/DrawList.h"

namespace tessarine {

void SkewedImage::draw(engine::DrawList& list) {
  const engine::Box box = object().rect();
  if (color.a <= 0 || box.width <= 0 || box.height <= 0) return;
  // Opposite edges move apart, so the slope is twice SkewVector over the side: 10 on a height of
  // 100 gives 0.2. The return above rules out dividing by zero.
  const engine::Vec2 slant{2 * SkewVector.x / box.height, 2 * SkewVector.y / box.width};
  const engine::Affine skew{
      1, slant.y, slant.x, 1, -SkewVector.x - slant.x * box.y, -SkewVector.y - slant.y * box.x};
  const engine::Texture* texture = picture ? picture->texture.get() : nullptr;
  const engine::Box uv = texture ? picture->uv() : engine::Box{0, 0, 1, 1};
  list.quad(object().world() * skew, box, texture, uv, color, color);
}

static const engine::Class<SkewedImage, engine::Drawable> declared("SkewedImage", [](auto& c) {
  c.field("picture", &SkewedImage::picture);
  c.field("SkewVector", &SkewedImage::SkewVector);
});

}  // namespace tessarine
