#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/Static.h"

namespace tessarine {

// The event's packets on its two live sockets: the lobby's, which lists machines and rooms, and the room's.
class ProcJrNetwork {
 public:
  static void LobbyPing();
  static void LobbySlotList();
  static void LobbyRoomList(int lv, int idx);
  static void LobbyRoomList2(int idx);
  static void LobbyRoomInfo(int lv, int idx);
  static void RoomPing();
  static void RoomEnter(int lv, int idx_room);
  static void RoomReconnect();  // the room that was entered last
  static void RoomPick(int idx);
  static void RoomSpin();
  static void ChangePossibleSpin();  // free or bonus games are over

  // Takes one packet into info_rush and tells its type; none when it brings nothing.
  static std::optional<std::string> Process(const std::string& text);
  static void ProcPing();

  static void InitTime();
  static void InitLobbyTime();
  static void InitRoomTime();
  static void CloseLobby();
  static void CloseLobbyNull();  // and forgets it at once
  static void CloseRoom();
  static void CloseRoomNull();
  static void ForceCloseRoom();  // the player is to leave the machine
  static std::string MakeNick(const std::string& name, std::uint64_t friendCode);
  static void InvalidLogin();

  static inline engine::Static<std::string> result_ds;
  static inline engine::Static<int> result_ec{0};  // of the last packet
};

}  // namespace tessarine
