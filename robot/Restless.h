#pragma once
#include <cstdint>

#include "Evening.h"

// Plays like a restless person: taps whatever can be tapped for so many hours of game time, while
// the server makes faults now and then. Fails, with the seed and the last steps, when nothing can be
// tapped for two minutes, when the shown and the true balance differ at rest, or when an error line
// is logged that no fault explains.
bool playRestless(Evening& evening, double hours, std::uint64_t seed);
