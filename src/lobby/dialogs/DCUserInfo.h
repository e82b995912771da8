#pragma once
#include <cstdint>
#include <string>

#include "engine/Draw.h"

#include "shell/DialogContent.h"

namespace tessarine {

// A player's card: his own, which he may change, or somebody else's.
class DCUserInfo : public DialogContent {
 public:
  // Whose profile; its close button leads back to the dialog of class `back`.
  struct Whose {
    std::string name;
    std::uint64_t code = 0;  // 0 = the player's own
    engine::Picture face;
    std::string back;
  };
  static void Open(const Whose& whose);
  static void Open() { Open(Whose()); }
  static void SetUserInfo(const std::string& name, std::uint64_t code, engine::Picture face);
};

}  // namespace tessarine
