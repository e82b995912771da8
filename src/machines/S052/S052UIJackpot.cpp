/*
 * Registers a single-jackpot display whose constructor switches on the inherited mayFall flag.
 */
#include "engine/Class.h"

#include "slot/UISingleJackpot.h"

namespace tessarine {

class S052UIJackpot : public UISingleJackpot {
 public:
  S052UIJackpot() { mayFall = true; }
};

static const engine::Class<S052UIJackpot, UISingleJackpot> declared("S052UIJackpot");

}  // namespace tessarine
