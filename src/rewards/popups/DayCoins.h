#pragma once
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

// What each day of a card brings, as far as it has squares.
void writeDays(const std::vector<engine::Ref<engine::Text>>& squares, const std::vector<std::uint64_t>& coins,
               int extraPercent = 0);
// So many of them bear their stamp.
void stampDays(const std::vector<engine::Ref<engine::Text>>& squares, int count);

}  // namespace tessarine
