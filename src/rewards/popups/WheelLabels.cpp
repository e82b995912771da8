/*
 * Brings a wheel up to one slice per price and labels them. Slices already there are reused, so a
 * second call with as many prices only relabels.
 */
#include "rewards/popups/WheelLabels.h"

#include "engine/Draw.h"

namespace tessarine {

void labelWheel(engine::Object& wheel, const WheelPrices& prices, bool isTopDrawn) {
  const int count = static_cast<int>(prices.size());
  for (int i = wheel.childCount(); i < count; ++i) {
    const auto slice = wheel.child(0)->copy(&wheel);
    // With 15 prices, child 4 is turned by -96 degrees.
    slice->turnAbout({wheel.worldPosition().x, wheel.worldPosition().y}, -360.0f / count * i);
  }
  for (int i = 0; i < count; ++i) {
    const std::uint64_t prize = prices[i];
    const bool isDrawn = isTopDrawn && (i <= 1 || i == count - 1);
    wheel.child(i)->setName(std::to_string(prize));
    // The division drops the rest: 12500 reads "12k".
    wheel.child(i)->get<engine::Text>()->set(isDrawn ? "" : std::to_string(prize / 1000) + "k");
  }
}

}  // namespace tessarine
