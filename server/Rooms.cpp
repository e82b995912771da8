#include "Rooms.h"

#include <algorithm>

namespace {

constexpr int seats = 10, full = -203, wheelRunning = -204;
constexpr int pickSeconds = 30, turnSeconds = 10, idleSeconds = 300, noticeSeconds = 240;

const char* phaseName(int phase) {
  return phase ? "wheel_pick" : "betting";
}
const char* grade(Coins jackpot) {
  return jackpot >= 30000000 ? "GRAND" : jackpot >= 10000000 ? "MEGA" : jackpot >= 3000000 ? "MAJOR" : "";
}

}  // namespace

Rooms::Rooms(Game& game, Send send) : game_(game), send_(std::move(send)) {
  for (int level = 1; level <= 3; ++level)
    for (int number = 1; number <= 3; ++number) {
      Room& room = rooms_.emplace_back(Room{level, number});
      room.jackpot = 1000000 * level * level;
      room.progress = game_.random.below(60);
    }
}

void Rooms::text(int client, const std::string& text) {
  const Json in = Json::parse(text, nullptr, false);
  if (!in.is_object() || !in.contains("PT") || !in["PT"].is_string()) return;
  const std::string type = in["PT"];
  const auto answer = [&](const char* name, Json packet) {
    Json whole{{"PT", name}, {"EC", 0}, {"DS", ""}};
    whole.update(packet);
    send_(client, whole.dump());
  };
  Seat* seat = nullptr;
  Room* room = roomOf(client, &seat);
  if (type == "C2L_ping") answer("L2C_pong", {{"EC", presence(seat)}});
  if (type == "C2G_ping") answer("G2C_pong", {{"EC", presence(seat)}});
  if (type == "C2L_slot_list") answer("L2C_slot_list", machineList());
  if (type == "C2L_room_list2") answer("L2C_room_list2", roomList());
  if (type == "C2G_room_enter") answer("G2C_room_enter", enter(client, in));
  if (!room) return;
  if (type == "C2G_wheel_pick" && in.contains("PK") && in["PK"].is_number()) pick(*room, *seat, in["PK"]);
  if (type == "C2G_wheel_spin" && room->phase == Room::Turning) turn(*room);
  if (type == "C2G_spin") answer("G2C_spin", Json::object());
}

void Rooms::closed(int client) {
  for (Room& room : rooms_)
    std::erase_if(room.seats, [&](const Seat& seat) { return seat.client == client; });
}

void Rooms::step() {
  for (Room& room : rooms_) {
    if (room.phase == Room::Betting) {
      const int players = static_cast<int>(room.seats.size());
      room.jackpot += 2000 * room.level * players;
      room.progress = std::min(100, room.progress + players);
      if (room.progress == 100 && players) {
        room.phase = Room::Picking;
        room.steps = static_cast<int>(pickSeconds / beat);
        room.picks.fill(0);
        for (Seat& seat : room.seats) seat.chances = 2;
      }
    } else if (--room.steps <= 0) {
      if (room.phase == Room::Turning) {
        turn(room);
      } else {
        room.phase = Room::Turning;
        room.steps = static_cast<int>(turnSeconds / beat);
        tell(room, "G2C_wheel_pick", {{"PC", 1}, {"PL", room.picks}});
      }
    }
    tell(room, "G2C_room_info", info(room));
  }
}

Json Rooms::machineList() const {
  Json list;
  for (const auto& [number, machine] : game_.machines) {
    if (machine.open <= 0 || list["DP"].size() == 3) continue;
    const int place = static_cast<int>(list["DP"].size()) + 1;
    list["DP"].push_back(place);
    list["DX"].push_back(place);
    list["DY"].push_back(1);
    list["OP"].push_back(machine.open);
    list["SL"].push_back(number);
    list["SC"].push_back(machine.tile);
    list["LN"].push_back(machine.lines);
    list["BTB"].push_back(machine.bets.front());
    list["BTR"].push_back(machine.bets[machine.bets.size() / 2]);
    list["BTH"].push_back(machine.bets.back());
    list["IP"].push_back("127.0.0.1");
    list["PO"].push_back(game_.socketPort);
  }
  return list;
}

Json Rooms::roomList() const {
  Json list;
  for (const Room& room : rooms_) {
    const std::string level(1, "BRE"[room.level - 1]);
    list[level + "RN"].push_back(room.number);
    list[level + "CN"].push_back(room.seats.size());
    list[level + "RS"].push_back(phaseName(room.phase));
    list[level + "JE"].push_back(grade(room.jackpot));
    list[level + "JR"].push_back(room.progress);
    list[level + "JC"].push_back(room.jackpot);
  }
  return list;
}

Json Rooms::enter(int client, const Json& in) {
  const auto number = [&](const char* key) {
    return in.contains(key) && in[key].is_number() ? in[key].get<std::int64_t>() : 0;
  };
  const Account* account = game_.accounts.find(number("ID"));
  if (!account || !in.contains("CK") || in["CK"] != account->key) return {{"EC", signedInElsewhere}};
  const auto room = std::find_if(rooms_.begin(), rooms_.end(), [&](const Room& room) {
    return room.level == number("BK") && room.number == number("RN");
  });
  if (room == rooms_.end()) return {{"EC", senseless}};
  const bool back = number("RC") == 1;
  // A player sits once; who comes back after a lost connection takes his old seat's place.
  for (Room& other : rooms_)
    std::erase_if(other.seats,
                  [&](const Seat& seat) { return seat.account == account->id || seat.client == client; });
  if (room->seats.size() >= seats) return {{"EC", full}};
  if (room->phase != Room::Betting && !back) return {{"EC", wheelRunning}};
  room->seats.push_back({client, account->id, game_.deviceOf(*account)});
  return {{"WP", pickSeconds}, {"WS", turnSeconds}, {"PE", idleSeconds}, {"PA", noticeSeconds}};
}

Json Rooms::info(const Room& room) {
  Json packet{{"JC", room.jackpot},
              {"PM", 0},
              {"RS", phaseName(room.phase)},
              {"JR", room.progress},
              {"SG", room.phase ? 1 : 0}};
  int chances = 0;
  for (int i = 0; i < seats; ++i) {
    const Seat seat = i < static_cast<int>(room.seats.size()) ? room.seats[i] : Seat{};
    const Account* account = seat.account ? game_.accounts.find(seat.account) : nullptr;
    packet["FC"].push_back(account ? account->friendCode() : 0);
    packet["TM"].push_back(account ? account->picture : 0);
    packet["WC"].push_back(seat.won);
    packet["PN"].push_back(seat.chances);
    packet["FB"].push_back(account && !account->social.empty() ? "F" + account->social : "");
    packet["NK"].push_back(account ? account->name : "");
    chances += seat.chances;
  }
  packet["PM"] = chances;
  return packet;
}

void Rooms::pick(Room& room, const Seat& seat, int slice) {
  const std::int64_t code = game_.accounts.find(seat.account)->friendCode();
  if (room.phase != Room::Picking || std::count(room.picks.begin(), room.picks.end(), code) >= seat.chances)
    return;
  if (slice < 0 || slice >= static_cast<int>(room.picks.size())) {
    slice = game_.random.below(static_cast<int>(room.picks.size()));
    while (room.picks[slice]) slice = (slice + 1) % static_cast<int>(room.picks.size());
  }
  if (!room.picks[slice]) room.picks[slice] = code;
  tell(room, "G2C_wheel_pick", {{"PC", 0}, {"PL", room.picks}});
}

void Rooms::turn(Room& room) {
  const int slice = game_.random.below(static_cast<int>(room.picks.size()));
  const std::int64_t winner = room.picks[slice];
  std::int64_t prize = 0;
  for (Seat& seat : room.seats) {
    Account& account = *game_.accounts.find(seat.account);
    seat.chances = 0;
    if (account.friendCode() != winner) continue;
    seat.won += room.jackpot;
    game_.giveGift(account, 3, "Jackpot Rush", room.jackpot, game_.now);
    game_.accounts.commit();
    prize = account.lastGift;
  }
  tell(room, "G2C_wheel_spin",
       {{"PK", slice}, {"FC", prize ? winner : 0}, {"IB", prize}, {"JC", room.jackpot}});
  if (prize) room.jackpot = 1000000 * room.level * room.level;
  room.progress = 0;
  room.phase = Room::Betting;
}

void Rooms::tell(const Room& room, const char* type, Json packet) const {
  Json whole{{"PT", type}, {"EC", 0}, {"DS", ""}};
  whole.update(packet);
  const std::string text = whole.dump();
  for (const Seat& seat : room.seats) send_(seat.client, text);
}

Rooms::Room* Rooms::roomOf(int client, Seat** seat) {
  for (Room& room : rooms_)
    for (Seat& candidate : room.seats)
      if (candidate.client == client) {
        *seat = &candidate;
        return &room;
      }
  return nullptr;
}

int Rooms::presence(const Seat* seat) {
  return seat && seat->device != game_.deviceOf(*game_.accounts.find(seat->account)) ? signedInElsewhere : 0;
}
