#pragma once
#include <cstdint>

#include "engine/Scene.h"

namespace tessarine {

// How coins outside a spin are given: banner, burst from the marker, and the balance.
void grantCoins(std::uint64_t coins, const engine::Object& marker, float bannerSeconds = 3);
// The same for coins that a popup owed.
void payCoins(std::uint64_t coins, const engine::Object& marker, float bannerSeconds = 3);
// Banner and burst alone.
void showCoins(const engine::Object& marker, float bannerSeconds = 3);

}  // namespace tessarine
