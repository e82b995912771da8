#include "shell/SkewedImage.h"

#include "engine/Class.h"

namespace tessarine {

void SkewedImage::draw(engine::DrawList& list) {
  const engine::Box box = this->box();
  if (color.a <= 0 || box.width <= 0 || box.height <= 0) return;
  const engine::Vec2 slant{2 * SkewVector.x / box.height, 2 * SkewVector.y / box.width};
  const engine::Affine skew{
      1, slant.y, slant.x, 1, -SkewVector.x - slant.x * box.y, -SkewVector.y - slant.y * box.x};
  const engine::Texture* texture = picture ? picture->texture.get() : nullptr;
  engine::Box uv{0, 0, 1, 1};
  if (texture) {
    const float width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
    const engine::Box& area = picture->area;
    uv = {area.x / width, area.y / height, area.width / width, area.height / height};
  }
  const engine::Pixel shade = color * tint;
  list.quad(object().world() * skew, box, texture, uv, shade, shade);
}

static const engine::Class<SkewedImage, engine::Image> declared("SkewedImage", [](auto& c) {
  c.field("SkewVector", &SkewedImage::SkewVector);
});

}  // namespace tessarine
