/*
 * Turns a win into one running count. The overload that takes a line bet works out the coins and
 * hands them to the other, which fills the request for count().
 */
#include "machines/S016/S016UIWin.h"

#include "engine/Class.h"

namespace tessarine {

void S016UIWin::ShowWin(std::uint64_t lineBet, std::uint64_t dividend, float duration,
                        const std::string& countingSound, int multi, engine::Callback<> callback,
                        int length) {
  // A line bet of 50, a dividend of 20 and a multi of 2 make 2000 coins. multi must not be
  // negative: the cast would wrap it to a huge number.
  const std::uint64_t coins = lineBet * dividend * static_cast<std::uint64_t>(multi);
  ShowWin(0, coins, duration, countingSound, std::move(callback), length);
}

void S016UIWin::ShowWin(std::uint64_t startchip, std::uint64_t winchip, float duration,
                        const std::string& countingSound, engine::Callback<> callback, int length) {
  count({.from = startchip,
         .to = winchip,
         .seconds = duration,
         .digits = length,
         .sound = countingSound,
         .done = std::move(callback)});
}

static const engine::Class<S016UIWin, WinPanel> declared("S016UIWin");

}  // namespace tessarine
