#include "slot/UIImageNumber.h"

#include "engine/Class.h"

#include "slot/UISpriteNumber.h"

namespace tessarine {

engine::Picture UIImageNumber::GetSprite(char sign) const {
  constexpr std::string_view signs = "0123456789,.$KMBT";
  const auto place = signs.find(sign);
  return place < arrSpriteNumber.size() ? arrSpriteNumber[place] : nullptr;
}

void UIImageNumber::Show(const std::string& strNum) {
  const int signs = static_cast<int>(strNum.size()), pitch = width + space;
  float x = startX;
  if (align == Align::Right) x -= static_cast<float>(signs * pitch);
  if (align == Align::Center) x -= 0.5f * static_cast<float>(centredSigns(signs) * pitch);
  const engine::Vec3 first = arrImageNumber.at(0)->object().position();
  for (int i = 0; i < static_cast<int>(arrImageNumber.size()); ++i) {
    engine::Image& place = *arrImageNumber[static_cast<std::size_t>(i)];
    place.setActive(i < signs);
    if (i >= signs) continue;
    place.picture = GetSprite(strNum[static_cast<std::size_t>(i)]);
    place.setEnabled(place.picture != nullptr);  // without a picture an image would be a plain rectangle
    place.object().setPosition({x + static_cast<float>(i * pitch), first.y, first.z});
  }
}

static const engine::Class<UIImageNumber> declared("UIImageNumber", [](auto& c) {
  c.field("arrSpriteNumber", &UIImageNumber::arrSpriteNumber);
  c.field("arrImageNumber", &UIImageNumber::arrImageNumber);
  c.field("width", &UIImageNumber::width);
  c.field("space", &UIImageNumber::space);
  c.field("align", &UIImageNumber::align);
  c.field("startX", &UIImageNumber::startX);
});
static const engine::Class<UISpriteNumber, UIImageNumber> declaredSpriteNumber("UISpriteNumber");

}  // namespace tessarine
