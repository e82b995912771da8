#pragma once
#include <optional>

namespace tessarine {

class KitSlot;

// Spins that follow by themselves and cost nothing: free games, or respins until something happens. The
// root holds one. `SlotInfo` has its count and its total, because bars and counters look there.
class FreeRun {
 public:
  explicit FreeRun(KitSlot& machine) : machine_(machine) {}

  void start(std::optional<int> games);  // none: until the root's isRunOver(); 0: over at once
  void add(int games);                   // won again within the run
  void goOn();                           // after a result: the next spin, or the total
  bool runs() const;

  // ---- told by the root ----
  void answered();  // a game is over as the server has it, whatever its answer holds
  void resume();    // after a spin without a result: a request that failed is sent anew

 private:
  void end();

  KitSlot& machine_;
  bool isCounted_ = true;  // by number
};

}  // namespace tessarine
