/*
 * Counts the free games' total up on the win board, with step() advancing the count after the
 * base's own step.
 */
#include "machines/S018/S018UIWin.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S018UIWin::step() {
  UIWin::step();
  total_.step();
}

void S018UIWin::ShowFreeSpinResult(std::uint64_t total) {
  goWin->setActive(true);
  // Doubling needs both the booster item and no free games remaining, so a total shown between
  // games counts up undoubled.
  total_.start(textWinChip, {.to = total,
                             .seconds = 0.7f,
                             .digits = 10,
                             .doubles = myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames(),
                             .badge = ani_multiply});
}

static const engine::Class<S018UIWin, UIWin> declared("S018UIWin");

}  // namespace tessarine
