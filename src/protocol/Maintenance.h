#pragma once
#include <cstdint>

#include "foundation/ProcTimer.h"

namespace tessarine {

// A maintenance that lies so many seconds ahead: `event` gets each warning when its moment comes, and
// nothing when the maintenance starts.
void registMaintenance(std::int64_t left, const TimerCallback& event);
void slideWarning(const engine::Value& warning);

}  // namespace tessarine
