/*
 * Keeps nine rooms, three on each of three levels, where players and people of the house share a
 * jackpot that a wheel gives away. A room goes from betting to picking to turning and back; step
 * moves every room on by one beat, and a client's text may pick or turn in between. A seat's index
 * is its place in the ranking and is what the picks store, so the beat sorts and closes up the
 * seats only outside picking and turning. Time comes from ownBeat until somebody calls lead.
 */
#include "Rooms.h"

#include <algorithm>

namespace {

constexpr int seats = 10, full = -203, wheelRunning = -204;
constexpr int pickSeconds = 30, turnSeconds = 10, noticeSeconds = 60, idleSeconds = 120;
// They add up to 20. The wheel needs at least as many slices, or pickAny would look for a free one
// without end.
constexpr int chances[seats] = {7, 4, 2, 1, 1, 1, 1, 1, 1, 1};  // to pick, by place in the ranking

const char* phaseName(int phase) {
  return phase ? "wheel_pick" : "betting";
}
const char* grade(Coins jackpot) {
  // The highest bound is tried first: 12000000 is "MEGA", and below 3000000 there is no grade.
  return jackpot >= 30000000 ? "GRAND" : jackpot >= 10000000 ? "MEGA" : jackpot >= 3000000 ? "MAJOR" : "";
}
Coins firstJackpot(int level) {
  // 1, 4 and 9 million for the three levels.
  return 1000000 * level * level;
}

}  // namespace

Rooms::Rooms(Game& game, Send send) : game_(game), send_(std::move(send)) {
  for (int level = 1; level <= 3; ++level)
    for (int number = 1; number <= 3; ++number) {
      Room& room = rooms_.emplace_back(Room{level, number});
      // One to four times the first jackpot, so level 2 opens with 4 to 16 million. Progress
      // starts below 60, well short of the 100 that opens the wheel.
      room.jackpot = firstJackpot(level) * (1 + game_.random.below(4));
      room.progress = game_.random.below(60);
      // -1 is a free slice, because 0 is already the first seat.
      room.picks.fill(-1);
      seatPeople(room, 6 + game_.random.below(3));
    }
}

// ---- who sits there ----

void Rooms::seatPeople(Room& room, int count) {
  // Only the people of the house are replaced; players keep their seats and come first.
  // nextPerson_ runs on through all rooms, so that each call brings the next ones of the list.
  std::erase_if(room.seats, [](const Seat& seat) { return !seat.isPlayers(); });
  const auto& people = game_.people;
  for (int i = 0; i < count && room.seats.size() < seats && !people.empty(); ++i)
    room.seats.push_back({people[nextPerson_++ % people.size()].id});
}

const Account* Rooms::personIn(const Seat& seat) {
  if (!seat.isThere()) return nullptr;
  if (seat.isPlayers()) return game_.accounts.find(seat.account);
  // seatPeople took the id from this very list, so it must be found: nobody may be removed from
  // the list while he sits in a room.
  const auto person = std::find_if(game_.people.begin(), game_.people.end(),
                                   [&](const Account& person) { return person.id == seat.account; });
  return &*person;
}

Coins Rooms::codeOf(const Room& room, int seat) {
  // A free slice (-1), an index past the last seat and a seat that was left all give 0, which turn
  // reads as nobody having won.
  if (seat < 0 || seat >= static_cast<int>(room.seats.size())) return 0;
  const Account* person = personIn(room.seats[seat]);
  return person ? person->friendCode() : 0;
}

Rooms::Room* Rooms::roomOf(int client, int& seat) {
  // "seat" is set along with the room and means nothing when the result is null.
  for (Room& room : rooms_)
    for (seat = 0; seat < static_cast<int>(room.seats.size()); ++seat)
      if (room.seats[seat].client == client) return &room;
  return nullptr;
}

int Rooms::presence(const Seat& seat) {
  // The seat remembers the device that entered. Once the account is on another one, pings tell the
  // old client so.
  return seat.device == game_.deviceOf(*game_.accounts.find(seat.account)) ? 0 : signedInElsewhere;
}

void Rooms::closed(int client) {
  vacate([&](const Seat& seat) { return seat.client == client; });
}

// While the wheel runs nobody moves up: the picks belong to places.
template <class F>
void Rooms::vacate(const F& leaves) {
  for (Room& room : rooms_) {
    for (Seat& seat : room.seats) {
      if (!leaves(seat)) continue;
      // Without a client the seat gets no more packets.
      seat.client = 0;
      // enter takes this up again when the same account comes back after its line broke.
      room.left[seat.account] = seat.before;
    }
    if (room.phase == Room::Betting) room.moveUp();
  }
}

void Rooms::Room::moveUp() {
  // Shifts the index of everybody behind a gap, so it must not run while picks point at seats.
  std::erase_if(seats, [](const Seat& seat) { return !seat.isThere(); });
}

// ---- texts ----

void Rooms::text(int client, const std::string& text) {
  ++texts_;
  const Json in = parseSent(text);
  // What isn't an object gets an empty type, which matches none of the branches.
  const std::string type = in.is_object() ? textIn(in, "PT") : "";
  int seat = 0;
  Room* room = roomOf(client, seat);
  const Json presence{{"EC", room ? this->presence(room->seats[seat]) : 0}};
  if (type == "C2L_ping") send(client, "L2C_pong", presence);
  if (type == "C2G_ping") send(client, "G2C_pong", presence);
  if (type == "C2L_slot_list") send(client, "L2C_slot_list", machineList());
  if (type == "C2L_room_list2") send(client, "L2C_room_list2", roomList());
  if (type == "C2G_room_enter") {
    send(client, "G2C_room_enter", enter(client, in));
    // Looked up again, since enter may just have seated the client. Whoever comes back while the
    // wheel runs sees the picks at once instead of at the next beat.
    const Room* entered = roomOf(client, seat);
    if (entered && entered->phase != Room::Betting) tellPicks(*entered, entered->phase == Room::Turning);
  }
  if (!room) return;
  if (type == "C2G_wheel_pick" && room->phase == Room::Picking && in.contains("PK")) {
    // A number off the wheel spends all remaining chances at random. A taken slice, or no chance
    // left, changes nothing, but the picks are still told.
    const int slice = static_cast<int>(numberIn(in, "PK"));
    if (slice < 0 || slice >= static_cast<int>(room->picks.size()))
      pickAny(*room, seat, room->chancesOf(seat));
    else if (room->chancesOf(seat) > 0 && room->picks[slice] < 0)
      room->picks[slice] = seat;
    tellPicks(*room, false);
  }
  // Only the first of the ranking may turn the wheel; for others, step does it in time.
  if (type == "C2G_wheel_spin" && room->phase == Room::Turning && seat == 0) turn(*room);
  if (type == "C2G_spin") send(client, "G2C_spin", Json::object());
}

void Rooms::send(int client, const char* type, Json packet) {
  // The packet is laid over these, so its own EC replaces the 0.
  Json whole{{"PT", type}, {"EC", 0}, {"DS", ""}};
  whole.update(packet);
  ++frames_;
  send_(client, whole.dump());
}

void Rooms::tell(const Room& room, const char* type, Json packet) {
  for (const Seat& seat : room.seats)
    if (seat.client) send(seat.client, type, packet);  // client 0 would be everybody
}

Json Rooms::enter(int client, const Json& in) {
  const Account* account = game_.accounts.find(numberIn(in, "ID"));
  if (!account || textIn(in, "CK") != account->key) return {{"EC", signedInElsewhere}};
  const auto room = std::find_if(rooms_.begin(), rooms_.end(), [&](const Room& room) {
    return room.level == numberIn(in, "BK") && room.number == numberIn(in, "RN");
  });
  if (room == rooms_.end()) return {{"EC", senseless}};
  const auto old = std::find_if(room->seats.begin(), room->seats.end(),
                                [&](const Seat& seat) { return seat.account == account->id; });
  // Who already sits here gets past both refusals, so a broken line during the wheel doesn't cost
  // him his place.
  if (old == room->seats.end()) {
    if (room->phase != Room::Betting) return {{"EC", wheelRunning}};
    if (room->seats.size() >= seats) return {{"EC", full}};
  }
  // A player sits once; who comes back finds his place.
  Seat seat{account->id, client, game_.deviceOf(*account), account->tally(0).won};
  if (old != room->seats.end()) {
    seat.before = old->before;
    *old = seat;
  } else {
    // He gives up his seat in another room only now, after every check, so a refused entry leaves
    // him where he was.
    vacate([&](const Seat& left) { return left.account == account->id; });
    const auto lost = room->left.find(account->id);  // the line: what he had won still counts
    if (numberIn(in, "RC") == 1 && lost != room->left.end()) seat.before = lost->second;
    room->seats.push_back(seat);
  }
  return {{"WP", pickSeconds}, {"WS", turnSeconds}, {"PE", idleSeconds}, {"PA", noticeSeconds}};
}

Json Rooms::machineList() const {
  Json list;
  for (const auto& [number, machine] : game_.machines) {
    // No more than three open machines are listed. The arrays run side by side, so each machine
    // must add one entry to every one of them.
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
    // The middle bet: of five, the one at index 2.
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
    // The level's letter opens each key, so rooms of level 2 fill RRN, RCN and so on, in the order
    // in which they were made.
    const std::string level(1, "BRE"[room.level - 1]);
    list[level + "RN"].push_back(room.number);
    list[level + "CN"].push_back(
        std::count_if(room.seats.begin(), room.seats.end(), [](const Seat& seat) { return seat.isThere(); }));
    list[level + "RS"].push_back(phaseName(room.phase));
    list[level + "JE"].push_back(grade(room.jackpot));
    list[level + "JR"].push_back(room.progress);
    list[level + "JC"].push_back(room.jackpot);
  }
  return list;
}

Json Rooms::info(const Room& room) {
  Json packet{{"JC", room.jackpot},
              {"PM", 0},
              {"RS", phaseName(room.phase)},
              {"JR", room.progress},
              {"SG", room.phase ? 1 : 0}};
  int sum = 0;
  // All ten places are sent, the empty ones as zeros and empty texts. PM then holds the chances of
  // those present: with the first seven seats filled, 7 + 4 + 2 + 1 + 1 + 1 + 1 = 17.
  for (int i = 0; i < seats; ++i) {
    const Seat seat = i < static_cast<int>(room.seats.size()) ? room.seats[i] : Seat{};
    const Account* person = seat.account ? personIn(seat) : nullptr;
    packet["FC"].push_back(person ? person->friendCode() : 0);
    packet["TM"].push_back(person ? person->picture : 0);
    packet["WC"].push_back(person ? seat.won : 0);
    packet["PN"].push_back(person ? chances[i] : 0);
    packet["FB"].push_back(person ? person->socialCode() : "");
    packet["NK"].push_back(person ? person->name : "");
    sum += person ? chances[i] : 0;
  }
  packet["PM"] = sum;
  return packet;
}

// ---- time ----

void Rooms::ownBeat() {
  // From the first call of lead on, the server's own beat does nothing, or the rooms would run
  // twice as fast.
  if (!isLed_) step();
}

Json Rooms::lead(double seconds) {
  isLed_ = true;
  // What is short of a beat stays for the next call: two and a half beats make two steps and keep
  // the half.
  for (passed_ += seconds; passed_ >= beat; passed_ -= beat) step();
  // The counts start again from zero, so each call tells what happened since the last one.
  return {{"texts", std::exchange(texts_, 0)}, {"frames", std::exchange(frames_, 0)}};
}

void Rooms::step() {
  for (Room& room : rooms_) {
    if (room.phase == Room::Betting) {
      bet(room);
    } else if (room.phase == Room::Picking) {
      // In each beat about half of the house's people pick one to three slices; pickAny cuts that
      // down to the chances they have left.
      for (int seat = 0; seat < static_cast<int>(room.seats.size()); ++seat)
        if (!room.seats[seat].isPlayers() && game_.random.chance(0.5))
          pickAny(room, seat, 1 + game_.random.below(3));
      tellPicks(room, false);
      // Ends with the time, or sooner when nobody present has a chance left.
      if (--room.steps == 0 || room.havePicked()) endPicking(room);
    } else if (--room.steps <= 0 || (room.steps <= 2 && !room.seats[0].client)) {
      turn(room);  // also for a host who doesn't; those of the house are quicker
    }
    tell(room, "G2C_room_info", info(room));
  }
}

void Rooms::bet(Room& room) {
  // An empty room stands still: neither its jackpot nor its progress grows.
  if (room.seats.empty()) return;
  // 2500, 10000 or 22500 by level. Half of it goes to the jackpot for every seat, so seven seats
  // on level 2 add 35000 in a beat.
  const Coins bet = 2500 * room.level * room.level;
  for (Seat& seat : room.seats) {
    if (seat.isPlayers())
      seat.won = std::max(seat.won, game_.accounts.find(seat.account)->tally(0).won - seat.before);
    else if (game_.random.chance(0.2))
      seat.won += bet * (1 + game_.random.below(8));
    room.jackpot += bet / 2;
  }
  // Done before the phase can change, so the picks start from the final ranking. Equal winnings
  // keep their order, so nobody swaps places without cause.
  std::stable_sort(room.seats.begin(), room.seats.end(),
                   [](const Seat& a, const Seat& b) { return a.won > b.won; });
  // One point a beat: 98 becomes 99 and betting goes on, 99 becomes 100 and the picking opens. A
  // progress set to 100 opens it at once.
  if (room.progress < 100 && ++room.progress < 100) return;
  room.phase = Room::Picking;
  room.steps = static_cast<int>(pickSeconds / beat);
  room.picks.fill(-1);
}

// ---- the wheel ----

int Rooms::Room::chancesOf(int seat) const {
  // Spent chances aren't stored but counted from the wheel: the second place, with one slice
  // taken, has 4 - 1 = 3.
  return chances[seat] - static_cast<int>(std::count(picks.begin(), picks.end(), seat));
}

bool Rooms::Room::havePicked() const {
  for (int seat = 0; seat < static_cast<int>(seats.size()); ++seat)
    if (seats[seat].isThere() && chancesOf(seat) > 0) return false;
  return true;
}

// There are as many slices as chances: one is always free.
void Rooms::pickAny(Room& room, int seat, int count) {
  const int size = static_cast<int>(room.picks.size());
  // No more than the seat still has; at 0 or less nothing is picked.
  for (count = std::min(count, room.chancesOf(seat)); count > 0; --count) {
    // From a random slice it walks on to the next free one, going round at the end: on a wheel of
    // 20, with 18 and 19 taken, 18 leads to 0.
    int slice = game_.random.below(size);
    while (room.picks[slice] >= 0) slice = (slice + 1) % size;
    room.picks[slice] = seat;
  }
}

void Rooms::endPicking(Room& room) {
  // Chances left over are spent for everybody who is still there, so no one loses them by being
  // slow.
  for (int seat = 0; seat < static_cast<int>(room.seats.size()); ++seat)
    if (room.seats[seat].isThere()) pickAny(room, seat, room.chancesOf(seat));
  room.phase = Room::Turning;
  room.steps = static_cast<int>(turnSeconds / beat);
  tellPicks(room, true);
}

void Rooms::tellPicks(const Room& room, bool isOver) {
  Json codes;
  for (const int seat : room.picks) codes.push_back(codeOf(room, seat));
  tell(room, "G2C_wheel_pick", {{"PC", isOver ? 1 : 0}, {"PL", codes}});
}

// Each slice is as likely as the next, so seven of 20 win in 35 of 100 turns. An arranged "lands"
// leaves only slices of that owner; if there are none, the whole wheel counts again.
int Rooms::landing(const Room& room) {
  std::vector<int> wanted;
  for (int slice = 0; slice < static_cast<int>(room.picks.size()); ++slice) {
    const int seat = room.picks[slice];
    const char* owner = seat < 0 ? "nobody" : room.seats[seat].isPlayers() ? "player" : "other";
    if (room.lands.empty() || room.lands == owner) wanted.push_back(slice);
  }
  if (wanted.empty()) return game_.random.below(static_cast<int>(room.picks.size()));
  return wanted[game_.random.below(static_cast<int>(wanted.size()))];
}

void Rooms::turn(Room& room) {
  const int slice = landing(room), winner = room.picks[slice];
  const Coins code = codeOf(room, winner);
  std::int64_t prize = 0;
  // A person of the house can win too, which empties the jackpot, but only a player's account gets
  // a gift.
  if (code && room.seats[winner].isPlayers()) {
    Account& account = *game_.accounts.find(room.seats[winner].account);
    game_.giveGift(account, 3, rushPrize, room.jackpot, game_.now);
    game_.accounts.commit();
    prize = account.lastGift;
  }
  // Told before the jackpot starts anew, so that the packet still shows the sum that was won.
  tell(room, "G2C_wheel_spin", {{"PK", slice}, {"FC", code}, {"IB", prize}, {"JC", room.jackpot}});
  // When the slice belongs to nobody, or its owner has left, the jackpot stays and grows on in the
  // next round.
  if (code) room.jackpot = firstJackpot(room.level);
  room.progress = 0;
  // An arranged landing holds for one turn only.
  room.lands.clear();
  room.phase = Room::Betting;
  // The picks are done with, so the gaps can close. The house's people are then changed for six to
  // eight others, as far as there are seats.
  room.moveUp();
  seatPeople(room, 6 + game_.random.below(3));
}

// ---- tests and robots ----

Json Rooms::arrange(const Json& order) {
  const auto room = std::find_if(rooms_.begin(), rooms_.end(), [&](const Room& room) {
    return room.level == order.at("level") && room.number == order.at("number");
  });
  // Checked before anything is set, so an order for an unknown room changes nothing.
  if (room == rooms_.end()) throw std::runtime_error("no such room");
  const Json set = order.value("set", Json::object());
  // What the order leaves out keeps its value.
  room->jackpot = set.value("jackpot", room->jackpot);
  room->progress = set.value("progress", room->progress);
  if (set.contains("people")) seatPeople(*room, set["people"]);
  // Goes to every player in the room. bet takes the higher of this and the real winnings, so it
  // lasts until those pass it.
  for (Seat& seat : room->seats)
    if (seat.isPlayers()) seat.won = set.value("won", seat.won);
  room->lands = order.value("lands", room->lands);
  return {{"jackpot", room->jackpot}, {"progress", room->progress}, {"players", room->seats.size()}};
}
