#pragma once

#include <filesystem>
#include <iosfwd>

#include "Machine.h"

// Writes what a machine's package carries of its rounds: ten files of answers for off-line play, the pay
// table and, for machines whose reels run over data, the reel tables.
void record(const Machine& machine, const std::filesystem::path& folder);

// Deals so many paid rounds with all that follows them, a line an answer: what was asked, line bet, coins
// paid, class; then for each result its dividend, the window, and how many and which lines win. A pick has
// only its dividend and jackpot.
void dealRounds(const Machine& machine, int rounds, std::uint64_t seed, std::ostream& out);
