#pragma once
#include <string>

namespace engine {

// The functions that led here, the innermost first, one a line; while a failure is being handled, those that
// led to where it was thrown. One without a name is given by its place in the program, as addr2line reads it.
std::string trace();

}  // namespace engine
