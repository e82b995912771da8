#pragma once
#include <cstdint>
#include <string>

#include "engine/Scene.h"
#include "engine/Value.h"

namespace tessarine {

// Coins that the server has granted and the player has not taken yet: until then no answer's balance counts
// them. They come in exactly once. Whoever holds them pays them out; when he goes without, so do they.
class WaitingCoins {
 public:
  WaitingCoins() = default;
  // With a journal (see ProcInterrupt) the lobby shows them again when the game ends before they are taken.
  explicit WaitingCoins(std::uint64_t coins, std::string journal = {});
  // From a popup's arguments: what forPopup() put there, or a plain number.
  explicit WaitingCoins(const engine::Value& argument);
  WaitingCoins(WaitingCoins&& other) noexcept { *this = std::move(other); }
  WaitingCoins& operator=(WaitingCoins&& other) noexcept;
  ~WaitingCoins();

  std::uint64_t sum() const { return coins_; }
  void add(WaitingCoins&& more);
  void pay(const engine::Object& marker, float bannerSeconds = 3);  // with banner and burst
  void credit();                                                    // only the balance
  // Into the queue: a popup that never opens leaves them to the balance.
  engine::Value forPopup() &&;

 private:
  std::uint64_t coins_ = 0;
  std::string journal_;
};

}  // namespace tessarine
