#pragma once

#include "Dealer.h"

// What a dealer answers, in the form that the machine's file names for this request, with every key that a
// record of it must have.
Json inForm(const Machine& machine, Asked asked, const Deal& deal);
// "", "ex" or "ex2"; none when the machine never asks for it.
std::optional<std::string> formOf(const Machine& machine, Asked asked);
