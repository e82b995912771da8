#pragma once
#include "engine/Static.h"

namespace tessarine {

// Runs the Jackpot Rush event from the moment that it is started in the lobby. No screen starts it.
//
// Packets of the lobby's socket are read here. The room's socket has one reader on each screen: in the lobby
// the list of rooms (PopupJrMachine), while the machine loads this class, at the machine ProcJrRush.
class RushEvent {
 public:
  static void Start();
  static void Process();  // nothing before the start

  // The machine on the screen, or on its way, is a room's: set where the player goes there.
  static inline engine::Static<bool> isInRoom{false};
};

}  // namespace tessarine
