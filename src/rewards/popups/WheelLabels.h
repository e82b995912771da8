#pragma once
#include <cstdint>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// The amounts on a wheel of fifteen slices, clockwise from the top.
using WheelPrices = std::vector<std::uint64_t>;

// A short list goes round the wheel more than once.
template <class Number>
WheelPrices aroundTheWheel(const std::vector<Number>& list) {
  constexpr std::size_t slices = 15, shortList = 8;
  const std::size_t count = list.size() >= slices ? slices : std::min(list.size(), shortList);
  WheelPrices prices(count == 0 ? 0 : slices);
  for (std::size_t i = 0; i < prices.size(); ++i) prices[i] = static_cast<std::uint64_t>(list[i % count]);
  return prices;
}

// Names each slice by its amount and writes it in thousands. The wheel's first child is the model of all.
// Some wheels have the three prizes at the top drawn on them.
void labelWheel(engine::Object& wheel, const WheelPrices& prices, bool isTopDrawn);

}  // namespace tessarine
