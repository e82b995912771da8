#pragma once
#include <string>

#include "Evening.h"

// What opens by itself and asks something of the player.

// In the open machine nothing turns, plays on by itself or waits to be paid.
bool machineRests();
// The lobby or a machine waits for the player: the same, and nothing is up or on its way.
bool screenRests();

// Presses the button that pays, or else the one that only closes. Returns its text; empty when there is none.
std::string answerPopup(Evening& evening);

// Closes whatever greets the player, one after the other, until the lobby or a machine rests. Throws when it
// doesn't within a minute and a half.
void greet(Evening& evening);
