#pragma once
#include <cstdint>
#include <optional>

namespace tessarine {

class KitSlot;

// Spins that follow by themselves and cost nothing: free games, or respins until something happens. The
// root holds one. `SlotInfo` has its count and its total, because bars and counters look there.
class FreeRun {
 public:
  explicit FreeRun(KitSlot& machine) : machine_(machine) {}

  // Without a number it runs until the root's isRunOver(), with 0 it is over at once. `won` are the coins of
  // the feature that brought it: the total begins with them.
  void start(std::optional<int> games, std::uint64_t won = 0);
  void add(int games);  // won again within the run
  void goOn();          // after a result: the next spin, or the total
  bool runs() const;

  int multiplier = 1;  // of what its spins win, in the total; each run begins with 1

  // ---- told by the root ----
  void answered();  // a game is over as the server has it, whatever its answer holds
  void resume();    // after a spin without a result: a request that failed is sent anew

 private:
  void end();

  KitSlot& machine_;
  bool isCounted_ = true;  // by number
};

}  // namespace tessarine
