#pragma once
#include <optional>

#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

// The numbers of a machine whose free games lie behind a gate. A twin starts from its twin's record.
struct GateData {
  RoundData round;
  ReelSetData set;  // of the main set; the side sets differ in their lines
  ReelSetData::PayLines sideLines;

  // Where the small-win counter goes: as the gate closes, for the win of a free spin, and back. None: it
  // stays where it is.
  std::optional<engine::Vec3> counterAtGate, counterBack;
  engine::Vec3 counterInFreeGames;

  float totalSeconds = 3, boostedTotalSeconds = 3;  // that the free games' total is shown
  bool countsBigTotal = true;                       // also a total that a celebration shows afterwards
};

}  // namespace tessarine
