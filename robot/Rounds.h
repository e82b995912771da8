#pragma once
#include "Evening.h"

// Rounds at the machine that is open. The player answers whatever comes between: celebrations, offers,
// and what the machine itself wants to be touched for. They throw when a round doesn't end, when the shown
// balance isn't the true one after it, or when an error is logged.

// So many as luck deals them; the reels are stopped by hand in every third one. Off line the recorded
// answers play. At a poker table a round is a deal and a draw, and the number of hands changes.
void playRounds(Evening& evening, int count, bool offLine = false);

// Each kind of outcome that the machine deals, after which nothing is due any more; then a booster, a held
// key, a held finger, and auto-play until a coin is missing. At a poker table every number of hands.
void playEveryWay(Evening& evening);

// What a tap on a machine's tile in the lobby does, also for one that has no tile or isn't open yet.
void chooseMachine(int number);

// The same until it is open. One that is open is left first.
void enterMachine(Evening& evening, int number);

// Every machine in turn: every way to play it, then so many rounds, and as many off line where it replays
// them.
void playTour(Evening& evening, int count);
