/*
 * Writes two wins on the information bar: what one guest has paid, and the free games' total,
 * which gets a duration of its own.
 */
#include "machines/S012/S012UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S012UIInformation::IceCreamWin(std::uint64_t win) {
  winChip = win;
  singleLine("Icecream Coins " + Util::ShortFormatNumber(win, 5), 1);
}

void S012UIInformation::IceFreeWin(std::uint64_t win, const std::string& countingSound) {
  FreeWin(win, countingSound);
  duration = 0.8f;
}

static const engine::Class<S012UIInformation, UIInformation> declared("S012UIInformation");

}  // namespace tessarine
