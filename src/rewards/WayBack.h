#pragma once

namespace tessarine {

// Where a popup of free coins leads when it closes: to all the others. In a machine those are the ways to
// play on.
void backToFreeCoins();

}  // namespace tessarine
