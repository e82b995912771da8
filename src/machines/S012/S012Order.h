#pragma once
#include <vector>

namespace tessarine {

// What a guest has ordered, and how far he has been served. Ice creams are numbered as the symbols that bring
// them.
class S012Order {
 public:
  enum Flavour { White = 41, Choco, Red, Wild };
  enum class Guest { None, Bear, Fox, Seal, Penguin, Rabbit };
  enum class GuestMood { Perfect, Good, NotBad, Bad };

  struct Slot {  // an ice cream of the order
    enum class State { Open, Served, Failed };
    int flavour;
    State state = State::Open;
  };
  struct Cup {  // an ice cream on the counter
    int flavour;
    bool isWanted = false;
  };

  S012Order() = default;
  explicit S012Order(const std::vector<int>& list);  // guest, flavour, flavour, ...

  // Puts an ice cream on the counter: a wild one becomes what the guest wants first.
  Cup serve(int flavour);
  bool isSold() const { return !slots.empty() && cups.size() == slots.size(); }
  GuestMood OrderCheck() const;  // how the guest likes it

  Guest guest = Guest::None;
  std::vector<Slot> slots;
  std::vector<Cup> cups;

 private:
  void failHopeless();
};

}  // namespace tessarine
