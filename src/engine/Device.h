#pragma once
#include <cstdint>
#include <string>

#include "engine/Callback.h"
#include "engine/Geometry.h"

namespace engine {

// What the game may ask of the phone. Tests and the robot set the facts.
struct DeviceFacts {
  Vec2 screen{720, 1280};  // pixels
  float dpi = 320;
  bool online = true;   // reachability, not the server's answer
  bool splash = false;  // still showing
  std::string platform = "Linux", system = "Linux", model = "Desktop", language = "English", country = "US";
  std::string id;             // unique and lasting for this installation
  std::string advertisingId;  // comes late
  std::int64_t freeStorage = 999999999;
};

class Device {
 public:
  static DeviceFacts& facts();
  static void openAddress(const std::string& url);
  static void quit();  // the frame loop ends after this frame
  static bool quits();
  static std::string lastAddress();  // for tests
};

}  // namespace engine
