#pragma once
#include <cstdint>
#include <string>

#include "engine/Callback.h"

namespace tessarine {

// A shared link earns a bonus: the share dialog, the claim at the server, and exactly one end. Where the
// dialog stays silent, the end comes without a bonus; a late word still brings it, straight to the balance.
class ShareClaim {
 public:
  struct Result {
    std::uint64_t coins = 0;
    bool granted = false;
  };
  using End = engine::Callback<const Result&>;

  static bool needsNewerApp();  // and says so to the player
  static std::string newToken();
  // The dialog first, then the claim, whether the player shared or not: the server decides. `granted` hears
  // of a bonus whenever it comes.
  static void share(const std::string& url, const std::string& token, int kind, End end,
                    engine::Callback<> granted = {});
  static void claim(const std::string& url, const std::string& token, int kind, End end);
};

}  // namespace tessarine
