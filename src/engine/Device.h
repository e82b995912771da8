#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Geometry.h"

namespace engine {

// What the game may ask of the phone. Tests and the robot set the facts.
struct DeviceFacts {
  Vec2 screen{720, 1280};  // pixels
  float dpi = 320;         // pixels an inch
  bool online = true;      // false: no network, whatever the system says
  bool splash = false;     // still showing
  std::string platform = "Linux", system = "Linux", model = "Desktop", language = "English", country;
  std::string id;  // unique and lasting for this installation
  // Comes late: empty until then. This is what phones give for players who don't want to be known.
  std::string advertisingId = "00000000-0000-0000-0000-000000000000";
  std::int64_t freeStorage = 999999999;  // bytes; what is reported at most
};

class Device {
 public:
  static DeviceFacts& facts();
  static std::int64_t freeStorage();  // bytes left for the persistent folder, never above the fact
  static std::int64_t memoryUsed();   // bytes, by this program
  static std::int64_t memoryBuiltIn();
  // For a run that a person plays: takes system, language, country, network and the lasting id from this
  // machine, and lets openAddress open a browser. Call it once the persistent folder is set.
  static void recognise();
  // Whether a network is there that may lead to a server; its answer is another matter.
  static bool reaches(std::string_view url);
  static void openAddress(const std::string& url);
  static const std::string& lastAddress();
  static void quit();  // the frame loop ends after this frame
  static bool quits();
};

}  // namespace engine
