#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The way into a room of the event: opens the game socket when it isn't, and waits half a minute at most
// for the room's answer. There is one at a time.
//
//   RoomEntry::ConnectRoom([] { ProcJrNetwork::RoomEnter(lv, number); }, [] { sayNoAccess(); });
//   ...
//   if (ProcJrNetwork::Process(text) == "G2C_room_enter") {
//     RoomEntry::End();
//     if (ProcJrNetwork::result_ec != 0) RoomEntry::PopupError({"Uh oh", "No room.", "CLOSE"}, {});
//   }
class RoomEntry {
 public:
  // `enter` sends the packet, once the socket is open. `failed` hears once that it didn't open, or that no
  // answer came; there is no connection then.
  static void ConnectRoom(engine::Callback<> enter, engine::Callback<> failed);
  static void End();  // the answer is there, or nobody waits for it any more

  struct Notice {
    std::string title, text, button;
  };
  // Why the room has refused, as the last packet says; `other` is for reasons without words of their own.
  static void PopupError(const Notice& other, engine::Callback<> closed);

 private:
  static void connect_ok();
  static void connect_fail();
  static void connect_time_out(engine::Value);
  static inline engine::Static<engine::Callback<>> cb_enter, cb_failed;  // cb_enter: while it connects
};

}  // namespace tessarine
