/*
 * Words the ticker for the prize board: a blinking call as it opens, the sum of the multiples
 * while prizes come in, and the shortened total at the end.
 */
#include "machines/S030/S030UIInformation.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S030UIInformation::BonusTime() {
  line(aniBlinkText, textBlink, 5, "IT'S BONUS TIME");
}

void S030UIInformation::Multiple(std::uint64_t multiple) {
  singleLine(fmt::format("LINE BET x{}", multiple));
}

void S030UIInformation::TotalWin(std::uint64_t win) {
  singleLine("TOTAL : " + Util::ShortFormatNumber(win, 13));
}

static const engine::Class<S030UIInformation, UIInformation> declared("S030UIInformation");

}  // namespace tessarine
