#include "jackpot_rush/ProcJrNetwork.h"

namespace tessarine {

void ProcJrNetwork::LobbyPing() {}
void ProcJrNetwork::LobbySlotList() {}
void ProcJrNetwork::LobbyRoomList(int, int) {}
void ProcJrNetwork::LobbyRoomList2(int) {}
void ProcJrNetwork::LobbyRoomInfo(int, int) {}
void ProcJrNetwork::RoomPing() {}
void ProcJrNetwork::RoomEnter(int, int) {}
void ProcJrNetwork::RoomReconnect() {}
void ProcJrNetwork::RoomPick(int) {}
void ProcJrNetwork::RoomSpin() {}
void ProcJrNetwork::ChangePossibleSpin() {}
std::optional<std::string> ProcJrNetwork::Process(const std::string&) {
  return {};
}
void ProcJrNetwork::ProcPing() {}
void ProcJrNetwork::InitTime() {}
void ProcJrNetwork::InitLobbyTime() {}
void ProcJrNetwork::InitRoomTime() {}
void ProcJrNetwork::CloseLobby() {}
void ProcJrNetwork::CloseLobbyNull() {}
void ProcJrNetwork::CloseRoom() {}
void ProcJrNetwork::CloseRoomNull() {}
void ProcJrNetwork::ForceCloseRoom() {}
std::string ProcJrNetwork::MakeNick(const std::string& name, int, std::uint64_t) {
  return name;
}
void ProcJrNetwork::InvalidLogin() {}

}  // namespace tessarine
