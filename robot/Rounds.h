#pragma once
#include "Evening.h"

// Rounds at the machine that is open. The player answers whatever comes between: celebrations, offers, the
// swipe of a wheel. Both throw when a round doesn't end, when the shown balance isn't the true one after it,
// or when an error is logged.

// So many as luck deals them; the reels are stopped by hand in every third one. Off line the recorded
// answers play.
void playRounds(Evening& evening, int count, bool offLine = false);

// Each kind of outcome that the machine deals, then a booster, a held key, a held finger, and auto-play until
// a coin is missing.
void playEveryWay(Evening& evening);
