#pragma once

#include <filesystem>
#include <iosfwd>

#include "Machine.h"

// Writes what a machine's package carries of its rounds: ten files of answers for off-line play, the pay
// table and, for machines whose reels run over data, the reel tables.
void record(const Machine& machine, const std::filesystem::path& folder);

// The same of the eight poker tables, which share a package: their pay tables, and rounds of ten hands.
void recordPoker(const Json& rules, const std::filesystem::path& folder);

// Deals so many paid rounds with all that follows them, and tells what the machine returns: in all, by spins,
// by free games, by picks. With `answers` a line of JSON for each answer instead: what was asked, line bet,
// coins paid, what is due then, and the answer itself.
void dealRounds(const Machine& machine, int rounds, std::uint64_t seed, bool answers, std::ostream& out);
