/*
 * Writes a machine's fields to the debug log and creates the event's two sockets.
 */
#include "jackpot_rush/info_rush.h"

#include "foundation/Debug.h"

namespace tessarine {

// The minimum bets of a spin, the fields with _x, aren't written.
void info_rush_slot::Info() const {
  Debug::Log("disp_idx - " + std::to_string(disp_idx));
  Debug::Log("disp_x - " + std::to_string(disp_x));
  Debug::Log("disp_y - " + std::to_string(disp_y));
  Debug::Log("state - " + std::to_string(state));
  Debug::Log("slot_idx - " + std::to_string(slot_idx));
  Debug::Log("slot_ico - " + std::to_string(slot_ico));
  Debug::Log("slot_num_line - " + std::to_string(slot_num_line));
  Debug::Log("min_bet_beginner - " + std::to_string(min_bet_beginner));
  Debug::Log("min_bet_regular - " + std::to_string(min_bet_regular));
  Debug::Log("min_bet_expert - " + std::to_string(min_bet_expert));
  Debug::Log("ip - " + ip);
  Debug::Log("port - " + std::to_string(port));
}

// Both pointers are replaced, so a copy that was taken before a second call still refers to the
// earlier socket.
void info_rush::Init() {
  sock_lobby = std::make_shared<ProcWebSocket>();
  sock_game = std::make_shared<ProcWebSocket>();
}

}  // namespace tessarine
