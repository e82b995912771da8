#pragma once
#include <string>

namespace tessarine {

// Finds the reward link in an opened link's query text.
class ProcDeepLink {
 public:
  static bool Unilink(const std::string& query);  // true: found, and handed to ProcReward
};

}  // namespace tessarine
