/*
 * Draws a 100 by 50 picture with and without a skew and compares the corner positions it emits,
 * bottom left first and then counterclockwise.
 */
#include "shell/SkewedImage.h"

#include <gmock/gmock.h>

#include "engine/DrawList.h"

#include "Game.h"

namespace tessarine {
namespace {

TEST(SkewedImage, MovesOppositeEdgesApart) {
  Game game;
  const auto object = engine::Object::create("picture");
  object->setSize({100, 50});
  const auto image = object->add<SkewedImage>();
  const auto corners = [&] {
    engine::DrawList list;
    image->draw(list);
    std::vector<engine::Vec2> corners;
    for (const auto& vertex : list.vertices()) corners.push_back(vertex.position);
    return corners;
  };
  using engine::Vec2;
  using testing::ElementsAre;
  EXPECT_THAT(corners(), ElementsAre(Vec2{-50, -25}, Vec2{50, -25}, Vec2{50, 25}, Vec2{-50, 25}));
  image->SkewVector = {10, 4};
  // x shifts the bottom edge by -10 and the top by +10, while y shifts the left edge by -4 and the
  // right by +4.
  EXPECT_THAT(corners(), ElementsAre(Vec2{-60, -29}, Vec2{40, -21}, Vec2{60, 29}, Vec2{-40, 21}));
}

}  // namespace
}  // namespace tessarine
