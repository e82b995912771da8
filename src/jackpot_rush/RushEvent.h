#pragma once

namespace tessarine {

// Runs the Jackpot Rush event from the moment that it is started in the lobby. No screen starts it.
class RushEvent {
 public:
  static void Start();
  static void Process();  // nothing before the start
};

}  // namespace tessarine
