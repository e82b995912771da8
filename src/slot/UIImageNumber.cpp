/*
 * Writes a text of digits and a few signs as a row of pictures. Show first adds up the widths to
 * find where the row starts for its alignment, then fills the images from left to right and hides
 * those left over. Text longer than the row of images is cut off at the end.
 */
#include "slot/UIImageNumber.h"

#include "engine/Class.h"

#include "slot/UISpriteNumber.h"

namespace tessarine {

engine::Picture UIImageNumber::GetSprite(char sign) const {
  constexpr std::string_view signs = "0123456789,.$KMBT";
  // The order of signs is that of arrSpriteNumber, so '.' is picture 11. An unknown sign gives
  // npos, which is beyond any size and so yields no picture.
  const auto place = signs.find(sign);
  return place < arrSpriteNumber.size() ? arrSpriteNumber[place] : nullptr;
}

void UIImageNumber::Show(const std::string& strNum) {
  const auto pitch = static_cast<float>(width + space);
  const auto pitchOf = [&](char sign) {
    const engine::Picture picture = GetSprite(sign);
    // Widths are scaled against the picture of 0: at a pitch of 40, a comma 20 wide beside a 0 of
    // 50 takes 16.
    return isProportional && picture ? pitch * picture->size.x / arrSpriteNumber[0]->size.x : pitch;
  };
  float length = 0;
  for (const char sign : strNum) length += pitchOf(sign);
  float x = startX;
  if (align == Align::Right) x -= length;
  // Three signs at a pitch of 40 start at -60 from startX, or at -40 when centred by middles,
  // which puts them at -40, 0 and 40.
  if (align == Align::Center) x -= 0.5f * (length - (isCentredByMiddles() ? pitch : 0));
  const engine::Vec3 first = arrImageNumber.at(0)->object().position();
  for (std::size_t i = 0; i < arrImageNumber.size(); ++i) {
    engine::Image& place = *arrImageNumber[i];
    place.setActive(i < strNum.size());
    if (i >= strNum.size()) continue;
    place.picture = GetSprite(strNum[i]);
    place.setEnabled(place.picture != nullptr);  // without a picture an image would be a plain rectangle
    const float own = pitchOf(strNum[i]);
    // Moves a narrow sign by half of what it lacks: a width of 16 at a pitch of 40 gives -12.
    place.object().setPosition({x + 0.5f * (own - pitch), first.y, first.z});
    x += own;
  }
}

static const engine::Class<UIImageNumber> declared("UIImageNumber", [](auto& c) {
  c.field("arrSpriteNumber", &UIImageNumber::arrSpriteNumber);
  c.field("arrImageNumber", &UIImageNumber::arrImageNumber);
  c.field("width", &UIImageNumber::width);
  c.field("space", &UIImageNumber::space);
  c.field("isProportional", &UIImageNumber::isProportional);
  c.field("align", &UIImageNumber::align);
  c.field("startX", &UIImageNumber::startX);
});
static const engine::Class<UISpriteNumber, UIImageNumber> declaredSpriteNumber("UISpriteNumber");

}  // namespace tessarine
