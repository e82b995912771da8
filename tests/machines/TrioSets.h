#pragma once
#include "machines/Answers.h"

namespace tessarine::trio {

// What one of three reel sets may bring.
inline const std::vector<int> fours{0, 1, 2, 3, 5, 4, 4, 4, 5, 6, 1, 2, 3, 0, 0},
    jackpot{23, 1, 2, 3, 4, 1, 23, 23, 23, 23, 2, 3, 4, 5, 6},
    plus{0, 1, 2, 3, 4, 1, 2, 3, 4, 21, 2, 3, 4, 5, 6};
inline const Result nothing{.window = {0, 1, 2, 3, 4, 1, 2, 3, 4, 5, 2, 3, 4, 5, 6}},
    sign{.window = nothing.window, .games = 1};  // three of them win free games

inline const std::string lostGame = freeSpin({.sets = {nothing, nothing, nothing}});

}  // namespace tessarine::trio
