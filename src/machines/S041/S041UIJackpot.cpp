/*
 * Registers a single-jackpot display that sets mayFall as it is constructed.
 */
#include "engine/Class.h"

#include "slot/UISingleJackpot.h"

namespace tessarine {

class S041UIJackpot : public UISingleJackpot {
 public:
  S041UIJackpot() { mayFall = true; }
};

static const engine::Class<S041UIJackpot, UISingleJackpot> declared("S041UIJackpot");

}  // namespace tessarine
