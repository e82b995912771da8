#pragma once

#include <array>

#include "Game.h"

// Live events: lists of machines and rooms, and rooms of ten whose players fill a jackpot together and then
// turn one wheel for it.
class Rooms {
 public:
  using Send = std::function<void(int client, const std::string& text)>;
  Rooms(Game& game, Send send);

  void text(int client, const std::string& text);
  void closed(int client);
  static constexpr double beat = 2;  // seconds between two steps
  void step();

 private:
  struct Seat {
    int client = 0;
    std::int64_t account = 0;
    std::string device;
    Coins won = 0;
    int chances = 0;
  };
  struct Room {
    int level, number;
    Coins jackpot = 0;
    int progress = 0;  // percent
    enum { Betting, Picking, Turning } phase = Betting;
    int steps = 0;  // left of the phase
    std::vector<Seat> seats;
    std::array<std::int64_t, 20> picks{};  // friend codes, 0 free
  };

  Json machineList() const;
  Json roomList() const;
  Json enter(int client, const Json& in);
  Json info(const Room& room);
  void pick(Room& room, const Seat& seat, int slice);
  void turn(Room& room);
  void tell(const Room& room, const char* type, Json packet) const;
  Room* roomOf(int client, Seat** seat);
  int presence(const Seat* seat);  // the code of a pong: somebody else may have signed in since

  Game& game_;
  Send send_;
  std::vector<Room> rooms_;
};
