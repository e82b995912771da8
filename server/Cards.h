#pragma once

#include <string>
#include <vector>

#include "Random.h"

// Cards as on the wire: the suit's hundred (100 to 400) and the rank 1 to 13; 999 is the joker.
constexpr int joker = 999;
using Hand = std::vector<int>;

enum class PokerGame { JacksOrBetter, JokerWild, DeucesWild, DeucesAndJokerWild };

// Every card of the game's deck but the given ones, in random order.
Hand shuffledDeck(PokerGame game, const Hand& without, Random& random);

// The names of all that a hand is at once, as the pay tables call it: a full house is also three of a kind.
std::vector<std::string> nameHand(PokerGame game, const Hand& hand);
