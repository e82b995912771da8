#pragma once
#include <map>
#include <string>

#include "SceneValue.h"

namespace tessarine {

// What a machine.json gives the scenes of its machine: each key by its name, but `symbols` as the list of
// their names. `ids` has their numbers, `pays` what runs of them pay: (cherries=(3=5 4=20 5=100) ...).
std::map<std::string, SceneValue> readMachineFile(const std::string& fileName, const std::string& text);

}  // namespace tessarine
