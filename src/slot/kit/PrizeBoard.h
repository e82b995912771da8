#pragma once
#include <array>
#include <cstddef>
#include <cstdint>

#include "engine/Callback.h"

#include "slot/kit/Ask.h"

namespace tessarine {

// Boards of eight prizes, which a press of the spin button plays once the reels have won them. The selection
// tells the prizes (SlotInfo::paddleList), a machine says where each one lies.
using BoardPlaces = std::array<std::size_t, 8>;
std::array<std::uint64_t, 8> prizesByPlace(const BoardPlaces& places);  // 0 where there is none

// Which prizes have been won. `show` comes also when no answer can be had: then there are none.
void askPrizes(PanelSlot& machine, Ask what, const engine::Callback<>& show);

}  // namespace tessarine
