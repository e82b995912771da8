#pragma once
#include <functional>
#include <string>

#include "engine/Json.h"

namespace tessarine {

// Reads a data text of the open machine's package. False when it is missing or broken: an error line
// that begins with `place` names it then. A good one is logged behind `found`.
bool readMachineData(const std::string& assetName, const std::string& place, const std::string& found,
                     const std::function<void(const engine::Json&)>& read);

}  // namespace tessarine
