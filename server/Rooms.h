#pragma once

#include <array>

#include "Game.h"

// Live events: lists of machines and rooms, and rooms of ten whose players fill a jackpot together and then
// turn one wheel for it. People of the house sit in every room; they have no client.
class Rooms {
 public:
  using Send = std::function<void(int client, const std::string& text)>;
  Rooms(Game& game, Send send);

  void text(int client, const std::string& text);
  void closed(int client);
  static constexpr double beat = 2;  // seconds between two steps
  void ownBeat();                    // until somebody else leads the time
  // So many seconds pass. Tells how many texts have come and how many frames have left since the last call.
  Json lead(double seconds);
  Json arrange(const Json& order);

 private:
  struct Seat {
    std::int64_t account = 0;  // below 0: of the house
    int client = 0;            // 0 too for who has left while the wheel runs
    std::string device;
    Coins before = 0;  // what a player had won when he sat down
    Coins won = 0;     // in this room
    bool isPlayers() const { return account > 0; }
    bool isThere() const { return client || !isPlayers(); }
  };
  struct Room {
    int level, number;
    Coins jackpot = 0;
    int progress = 0;  // percent
    enum { Betting, Picking, Turning } phase = Betting;
    int steps = 0;  // left of the phase
    std::vector<Seat> seats;
    std::map<std::int64_t, Coins> left;  // accounts, and what they had won before
    std::array<int, 20> picks{};         // by seat, -1 free
    std::string lands;  // on a slice of a "player", an "other" or "nobody"; empty: as it comes

    int chancesOf(int seat) const;  // to pick, that are left
    bool havePicked() const;        // all who are there
    void moveUp();                  // where somebody has left
  };

  template <class F>
  void vacate(const F& leaves);
  void step();
  void bet(Room& room);
  void seatPeople(Room& room, int count);
  const Account* personIn(const Seat& seat);
  Coins codeOf(const Room& room, int seat);  // friend code; 0 when nobody sits there
  Json machineList() const;
  Json roomList() const;
  Json enter(int client, const Json& in);
  Json info(const Room& room);
  void pickAny(Room& room, int seat, int count);
  void endPicking(Room& room);
  int landing(const Room& room);
  void turn(Room& room);
  void tellPicks(const Room& room, bool isOver);
  void tell(const Room& room, const char* type, Json packet);
  void send(int client, const char* type, Json packet);
  Room* roomOf(int client, int& seat);
  int presence(const Seat& seat);  // the code of a pong: somebody else may have signed in since

  Game& game_;
  Send send_;
  std::vector<Room> rooms_;
  int nextPerson_ = 0;
  bool isLed_ = false;
  double passed_ = 0;  // since the last step
  int texts_ = 0, frames_ = 0;
};
