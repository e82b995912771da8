#include "machines/S012/S012UINumber.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/MyInfo.h"

namespace tessarine {

void S012UINumber::UpdateIceWinCredits(std::uint64_t winchip) {
  if (isShowWinCredits || myInfo().OldChip >= myInfo().Chip()) return;
  const std::uint64_t end = std::min(myInfo().OldChip + winchip, myInfo().Chip());
  start({}, [this, end] { return UpdateIceCredits(end); });
}

// What is left to the true balance is a win of the lines, and counted with them.
engine::Routine S012UINumber::UpdateIceCredits(std::uint64_t end) {
  co_await countTo(end, 1);
  if (!isShowWinCredits) co_return;
  isShowWinCredits = false;
  timer = 0;
  myInfo().OldChip = end;
  SetCredits(end, chipLenght);
}

static const engine::Class<S012UINumber, UINumber> declared("S012UINumber");

}  // namespace tessarine
