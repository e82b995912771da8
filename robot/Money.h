#pragma once
#include <string>

#include "Evening.h"

// Each tells what is wrong; empty when nothing is.

// The screen, the game and the server have the same balance.
std::string wrongBalance(Evening& evening);
// Whatever was paid for has been granted, and the store has forgotten it.
std::string missingPurchase(Evening& evening);
