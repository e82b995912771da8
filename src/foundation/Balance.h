#pragma once
#include <cstdint>

#include "engine/Static.h"

namespace tessarine {

inline std::uint64_t less(std::uint64_t from, std::uint64_t coins) {  // never below 0
  return from > coins ? from - coins : 0;
}

// What the player has is what the server has, less the coins that a popup still owes him. He has 1,000, gets
// a bonus of 200 and plays for 50 before he takes it:
//
//   take(1200, 200)   1,000   the bonus's answer
//   owe(200)          1,000   its popup waits
//   take(1150)          950   the spin's answer, which has the bonus, too
//   pay(200)          1,150   he takes it
//
// A WaitingCoins does owe() and pay() by itself, even when its popup never opens. Its credit() pays into the
// balance alone, its pay() with banner and flying coins, and so does payCoins() for what was owed without
// one. Coins that are added as soon as they are there needn't be owed: after take(1200, 200) comes
// ProcUtil::AddChip(200), or grantCoins(200) with banner and flying coins.
class Balance {
 public:
  // From any answer. `given` are coins of this very answer that whoever asked for it adds at once.
  static void take(std::uint64_t servers, std::uint64_t given = 0);
  // From an answer beside the queue, which others may have overtaken: then the latest balance holds, and it
  // has the coins that this one brought.
  static void takeLate(std::uint64_t servers, std::uint64_t brought);

  static void owe(std::uint64_t coins);  // a popup will bring them: no answer's balance has them until then
  static void pay(std::uint64_t coins);  // it does
  static void payUnseen(std::uint64_t coins);  // the same, but what the screen shows stays as it is
  static std::uint64_t owed();                 // with the coins of level-ups, which info_game keeps
  static void forget();                        // a new session begins, and its balance has them all

 private:
  static inline engine::Static<std::uint64_t> byPopups{0}, latest{0};
};

}  // namespace tessarine
