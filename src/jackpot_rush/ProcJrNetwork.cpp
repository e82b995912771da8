/*
 * Speaks JSON with two servers, the lobby and the room, each over its own socket. What goes out is
 * built on GetPack(), which adds the player's id and the packet type. What comes in goes through
 * Process(), which notes the error code and text, looks the type up in a table and lets the
 * function found there write into info_rush, where the popups and the wheel read it. ProcPing()
 * has to be called regularly to keep both connections alive and to close one that has gone silent.
 */
#include "jackpot_rush/ProcJrNetwork.h"

#include "engine/Clock.h"
#include "engine/Json.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "jackpot_rush/info_rush.h"
#include "protocol/PacketText.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

using engine::Json;

constexpr double pingPause = 30, pongPatience = 60;  // real seconds

// When a socket was last spoken to, and heard.
struct Times {
  void reset() { ping = pong = engine::Clock::realNow(); }
  double ping = 0, pong = 0;
};
engine::Static<Times> lobby, room;

// ---- what is sent ----

Json GetPack(const char* type) {
  return Json::object({{"ID", myInfo().Id()}, {"PT", type}});
}
void toLobby(const Json& packet) {
  info_rush::sock_lobby->Send(packet.write());
}
void toRoom(const Json& packet) {
  info_rush::sock_game->Send(packet.write());
}

// Turns a position in info_rush::slots into the machine's own number, which is what the packets
// carry.
int machine(int idx) {
  return info_rush::slots->at(static_cast<std::size_t>(idx)).slot_idx;
}

// The level counts from 1 here, as in info_rush::select_lv. A return to a room differs from a
// first entry only in RC.
void enterRoom(int level, int number, bool isBack) {
  Json packet = GetPack("C2G_room_enter");
  packet["CK"] = myInfo().CertKey();
  packet["BK"] = level;
  packet["RN"] = number;
  packet["RC"] = isBack ? 1 : 0;
  toRoom(packet);
}

// ---- what comes: an entry that is missing reads as 0 or empty ----

const Json* entry(const Json& packet, const char* list, std::size_t i) {
  // Gives null if the list is missing, is no array or is too short, so lists of unequal length in
  // one packet do no harm.
  const Json* found = packet.find(list);
  const bool isThere = found && found->kind() == Json::Kind::Array && static_cast<int>(i) < found->size();
  return isThere ? &found->at(static_cast<int>(i)) : nullptr;
}
int number(const Json& packet, const char* list, std::size_t i) {
  return ProcUtil::GetJson_int(entry(packet, list, i));
}
std::uint64_t coins(const Json& packet, const char* list, std::size_t i) {
  const Json* found = entry(packet, list, i);
  return found ? ProcUtil::GetJson_ulong(found) : 0;
}
std::string text(const Json& packet, const char* list, std::size_t i) {
  return ProcUtil::GetJson_string(entry(packet, list, i));
}
std::size_t length(const Json& packet, const char* list) {
  const Json* found = packet.find(list);
  return found && found->kind() == Json::Kind::Array ? static_cast<std::size_t>(found->size()) : 0;
}

// Process() has just set result_ec from this very pong. An error in it still counts as a sign of
// life, but ends the login.
void takePong(Times& times) {
  times.pong = engine::Clock::realNow();
  if (ProcJrNetwork::result_ec != 0) ProcJrNetwork::InvalidLogin();
}

void takeMachines(const Json& in) {
  // Only machines already in info_rush::slots are filled in; the list does not grow. If 3 arrive
  // and there is room for 1, the other 2 are ignored.
  const std::size_t count = std::min(length(in, "DP"), info_rush::slots->size());
  for (std::size_t i = 0; i < count; ++i) {
    info_rush_slot& slot = (*info_rush::slots)[i];
    slot.disp_idx = number(in, "DP", i);
    slot.disp_x = number(in, "DX", i);
    slot.disp_y = number(in, "DY", i);
    slot.state = number(in, "OP", i);
    slot.slot_idx = number(in, "SL", i);
    slot.slot_ico = number(in, "SC", i);
    slot.slot_num_line = number(in, "LN", i);
    slot.min_bet_beginner = coins(in, "BTB", i);
    slot.min_bet_regular = coins(in, "BTR", i);
    slot.min_bet_expert = coins(in, "BTH", i);
    slot.ip = text(in, "IP", i);
    slot.port = number(in, "PO", i);
    // A negative line count becomes 0 first, as the cast would turn it into a huge number. A line
    // bet of 50 on 20 lines then makes a total of 1000.
    const auto lines = static_cast<std::uint64_t>(std::max(slot.slot_num_line, 0));
    slot.min_bet_beginner_x = slot.min_bet_beginner * lines;
    slot.min_bet_regular_x = slot.min_bet_regular * lines;
    slot.min_bet_expert_x = slot.min_bet_expert * lines;
    slot.Info();
  }
}

void takeRooms(const Json& in) {
  // The keys of each level's parallel lists. The highest level comes first, and the room list
  // keeps that order, on which the choice of the marked row depends. The list of room numbers
  // decides how many rooms a level has.
  static constexpr struct {
    int level;
    const char *numbers, *players, *states, *grades, *progress, *jackpots;
  } runs[] = {
      {2, "ERN", "ECN", "ERS", "EJE", "EJR", "EJC"},
      {1, "RRN", "RCN", "RRS", "RJE", "RJR", "RJC"},
      {0, "BRN", "BCN", "BRS", "BJE", "BJR", "BJC"},
  };
  std::vector<info_jr_room> rooms;
  for (const auto& run : runs) {
    for (std::size_t i = 0; i < length(in, run.numbers); ++i) {
      info_jr_room& room = rooms.emplace_back();
      // Counts on across the levels: after two expert rooms the first regular one gets 2.
      room.idx = static_cast<int>(rooms.size()) - 1;
      room.lv = run.level;
      room.idx_room = number(in, run.numbers, i);
      room.num_user = number(in, run.players, i);
      room.state = text(in, run.states, i);
      room.room_eff = text(in, run.grades, i);
      room.prot_progress = number(in, run.progress, i);
      room.chip_jackpot = coins(in, run.jackpots, i);
    }
  }
  *info_rush::rooms = std::move(rooms);
  // Tells the popup to redraw; RoomList::Apply() takes it back.
  info_rush::is_new_room_list = true;
}

void takeRoomState(const Json& in) {
  info_jr_slot& ranks = info_rush::ranks;
  ranks.chip_jackpot = ProcUtil::GetJson_ulong(in.find("JC"));
  ranks.total_pick = ProcUtil::GetJson_int(in.find("PM"));
  ranks.state = ProcUtil::GetJson_string(in.find("RS"));
  ranks.prot_chance = ProcUtil::GetJson_int(in.find("JR"));
  for (std::size_t i = 0; i < rushSeats; ++i) {
    ranks.fr_code[i] = coins(in, "FC", i);
    ranks.thumb[i] = number(in, "TM", i);
    ranks.win[i] = coins(in, "WC", i);
    ranks.num_pick[i] = number(in, "PN", i);
    const std::string account = text(in, "FB", i);  // a letter, and the id
    ranks.fbids[i] = account.empty() ? account : account.substr(1);
    // Needs the friend code of this seat, so fr_code must be filled before.
    ranks.nicks[i] = ProcJrNetwork::MakeNick(text(in, "NK", i), ranks.fr_code[i]);
  }
  info_rush::is_new_slot_data = true;
  // The end of an earlier picking says nothing about the next one.
  if (ranks.state == "betting" && info_rush::wheel->mode == 0) info_rush::wheel->is_end_pick = false;
  // Outside the slot the sign is dropped, not kept for later.
  if (ProcUtil::GetJson_int(in.find("SG")) == 1 && ProcMode::mode == Def::MODE_SLOT)
    ProcRushWheel::JackpotWheelSign();
}

void takeEntry(const Json& in) {
  // A refused entry leaves the waiting times as they were. It is checked here and not through
  // needsSuccess, because Process() must still return the type: RoomList::hear() waits for it to
  // learn of the refusal.
  if (ProcJrNetwork::result_ec != 0) return;
  info_rush::time_wait_pick = ProcUtil::GetJson_float(in.find("WP"));
  info_rush::time_wait_spin = ProcUtil::GetJson_float(in.find("WS"));
  info_rush::time_cut_no_action = ProcUtil::GetJson_float(in.find("PE"));
  info_rush::time_disp_still_play = ProcUtil::GetJson_float(in.find("PA"));
}

void takePicks(const Json& in) {
  info_jr_wheel& wheel = info_rush::wheel;
  // Only raised here. takeRoomState() lowers it when a new betting begins.
  if (ProcUtil::GetJson_int(in.find("PC")) >= 1) wheel.is_end_pick = true;
  for (std::size_t i = 0; i < rushSlices; ++i) {
    const std::uint64_t picker = coins(in, "PL", i);
    // Friend codes become seat indexes; a slice that nobody picked gets -1.
    wheel.pickers[i] = picker ? ProcRushWheel::GetIdxFromFriendCode(picker) : -1;
  }
  // Forgets the last result. JR_Wheel::Spin() turns for as long as this is negative, so an old
  // slice left here would stop the next spin at once.
  wheel.result_pick = -1;
}

void takeResult(const Json& in) {
  const int slice = ProcUtil::GetJson_int(in.find("PK"));
  // The wheel uses the slice as an index without checking it again, so one out of range must not
  // get into result_pick.
  if (slice < 0 || slice >= static_cast<int>(rushSlices))
    return Debug::LogError("the wheel has no such slice");
  info_jr_wheel& wheel = info_rush::wheel;
  wheel.result_pick = slice;
  wheel.result_picker = ProcUtil::GetJson_ulong(in.find("FC"));
  wheel.is_no_winner = wheel.result_picker == 0;
  const bool isMine = !wheel.is_no_winner && wheel.result_picker == myInfo().FriendCode;
  // Only the winner gets an inbox id, which JR_Wheel::claim() sends to collect the prize; for the
  // others it is 0.
  info_rush::jackpot_rush_inbox_id = isMine ? ProcUtil::GetJson_ulong(in.find("IB")) : 0;
}

void takeNothing(const Json&) {}

// Maps a packet type to what takes it. With needsSuccess an error keeps the packet from its
// function and Process() returns nothing. Types with takeNothing are listed so that they count as
// known.
constexpr struct Packet {
  const char* type;
  void (*take)(const Json& in);
  bool needsSuccess = false;  // an error brings nothing then
} packets[] = {
    {"L2C_pong", [](const Json&) { takePong(lobby); }},
    {"G2C_pong", [](const Json&) { takePong(room); }},
    {"L2C_slot_list", takeMachines},
    {"L2C_room_list2", takeRooms, true},
    {"G2C_room_info", takeRoomState},
    {"G2C_slot_enter", takeEntry},
    {"G2C_room_enter", takeEntry},
    {"G2C_wheel_pick", takePicks, true},
    {"G2C_wheel_spin", takeResult, true},
    {"S2C_session_close", takeNothing},
    {"G2C_spin", takeNothing},
};

// Broken text is logged and gives an empty value, which Process() drops because it is no object.
Json parsed(const std::string& text) {
  try {
    return Json::parse(text);
  } catch (const engine::JsonError& error) {
    Debug::Log(std::string("Parsing Error - ") + error.what());
    return {};
  }
}

// While the socket is down the times keep being reset, so a new connection starts with its full
// patience. If no pong comes after a reset at 0, a ping goes out at about 30 seconds and the
// socket is closed at about 60.
void keepAlive(const ProcWebSocket& socket, Times& times, void (*ping)(), void (*close)()) {
  if (!socket.is_connect) return times.reset();
  const double now = engine::Clock::realNow();
  if (now - times.ping >= pingPause) ping();
  if (now - times.pong < pongPatience) return;
  close();
  times.reset();
}

// True only if there was a connected socket to close.
bool close(const std::shared_ptr<ProcWebSocket>& socket, const char* log, void (ProcWebSocket::*how)()) {
  if (!socket || !socket->is_connect) return false;
  Debug::Log(log);
  (*socket.*how)();
  return true;
}

}  // namespace

void ProcJrNetwork::LobbyPing() {
  toLobby(GetPack("C2L_ping"));
  lobby->ping = engine::Clock::realNow();
}

void ProcJrNetwork::LobbySlotList() {
  Json packet = GetPack("C2L_slot_list");
  packet["OS"] = myInfo().Platform;
  packet["CK"] = myInfo().CertKey();
  toLobby(packet);
}

void ProcJrNetwork::LobbyRoomList(int lv, int idx) {
  Json packet = GetPack("C2L_room_list");
  // BK counts from 1, so the list's level 0 goes out as 1. RoomEnter() expects a level already
  // raised and adds nothing.
  packet["BK"] = lv + 1;
  packet["SI"] = machine(idx);
  toLobby(packet);
}

void ProcJrNetwork::LobbyRoomList2(int idx) {
  Json packet = GetPack("C2L_room_list2");
  packet["SI"] = machine(idx);
  toLobby(packet);
}

void ProcJrNetwork::LobbyRoomInfo(int lv, int idx) {
  Json packet = GetPack("C2L_room_info");
  packet["BK"] = lv + 1;
  packet["SI"] = machine(idx);
  toLobby(packet);
}

void ProcJrNetwork::RoomPing() {
  toRoom(GetPack("C2G_ping"));
  room->ping = engine::Clock::realNow();
}

void ProcJrNetwork::RoomEnter(int lv, int idx_room) {
  enterRoom(lv, idx_room, false);
}
void ProcJrNetwork::RoomReconnect() {
  enterRoom(info_rush::select_lv, info_rush::select_room, true);
}

void ProcJrNetwork::RoomPick(int idx) {
  Json packet = GetPack("C2G_wheel_pick");
  packet["PK"] = idx;
  toRoom(packet);
}
void ProcJrNetwork::RoomSpin() {
  toRoom(GetPack("C2G_wheel_spin"));
}
void ProcJrNetwork::ChangePossibleSpin() {
  toRoom(GetPack("C2G_spin"));
}

// Returns the packet's type, even an unknown one, or nothing if the text is no object or a needed
// success is missing. result_ec and result_ds belong to the latest packet, so read them before the
// next call.
std::optional<std::string> ProcJrNetwork::Process(const std::string& text) {
  Debug::Log("[PACKET_RECV] Receive - " + packetLog(text));
  const Json in = parsed(text);
  if (in.kind() != Json::Kind::Object) return {};
  const std::string type = ProcUtil::GetJson_string(in.find("PT"));
  result_ds = ProcUtil::GetJson_string(in.find("DS"));
  result_ec = ProcUtil::GetJson_int(in.find("EC"));
  const auto packet =
      std::find_if(std::begin(packets), std::end(packets), [&](const auto& row) { return row.type == type; });
  if (packet == std::end(packets)) {
    Debug::Log("Failed - Process " + type);
  } else if (packet->needsSuccess && result_ec != 0) {
    Debug::Log(type + " EC - " + std::to_string(result_ec) + " , DS - " + *result_ds);
    return {};
  } else {
    packet->take(in);
  }
  return type;
}

void ProcJrNetwork::ProcPing() {
  // Both sockets must exist here, though they need not be connected.
  keepAlive(**info_rush::sock_lobby, lobby, LobbyPing, CloseLobbyNull);
  keepAlive(**info_rush::sock_game, room, RoomPing, CloseRoomNull);
}

void ProcJrNetwork::InitTime() {
  InitLobbyTime();
  InitRoomTime();
}
void ProcJrNetwork::InitLobbyTime() {
  lobby->reset();
}
void ProcJrNetwork::InitRoomTime() {
  room->reset();
}

void ProcJrNetwork::CloseLobby() {
  close(info_rush::sock_lobby, "Close lobby", &ProcWebSocket::Close);
}
void ProcJrNetwork::CloseLobbyNull() {
  close(info_rush::sock_lobby, "Close lobby", &ProcWebSocket::CloseNull);
}
void ProcJrNetwork::CloseRoom() {
  close(info_rush::sock_game, "Close room", &ProcWebSocket::Close);
}
void ProcJrNetwork::CloseRoomNull() {
  close(info_rush::sock_game, "Close room", &ProcWebSocket::CloseNull);
}
void ProcJrNetwork::ForceCloseRoom() {
  // The spinning wheel may call this frame after frame once its patience is over; the flag is
  // raised only when a connected room was really closed.
  if (close(info_rush::sock_game, "Force Close room", &ProcWebSocket::CloseNull))
    info_rush::is_force_close = true;
}

// A seat without a name of its own is numbered; the player knows himself.
std::string ProcJrNetwork::MakeNick(const std::string& name, std::uint64_t friendCode) {
  // Another player called "Guest" gets a name made from his friend code. The player himself stays
  // "Guest", or becomes "ME" if the name is empty.
  if (!name.empty() && name != "Guest") return name;
  if (friendCode != myInfo().FriendCode) return ProcUtil::GetPlayerName(friendCode);
  return name.empty() ? "ME" : name;
}

void ProcJrNetwork::InvalidLogin() {
  ProcPopup::ClearPopup();
  ProcUtil::LoginInvalid();
}

}  // namespace tessarine
