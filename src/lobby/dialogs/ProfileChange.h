#pragma once
#include <string>

#include "engine/Callback.h"

namespace tessarine {

// The player's new name or picture on its way to the server. A failure gives him back what he had; when a
// retry gets through after all, he has again what was sent.
class ProfileChange {
 public:
  // Tells whether the server has it, also once more after a retry.
  static void Send(const std::string& name, int thumbnail, engine::Callback<bool> answered);
};

}  // namespace tessarine
