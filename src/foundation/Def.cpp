/*
 * Tells which machine numbers this client accepts and which of them are tables, and writes
 * commands to the debug log.
 */
#include "foundation/Def.h"

#include <algorithm>

#include "foundation/Debug.h"

namespace tessarine {

const std::vector<int> Def::possible_slot{1,  2,  3,  4,   5,   6,   7,   8,   9,   10,  11,  12,  13,
                                          15, 16, 18, 19,  22,  24,  26,  29,  30,  31,  34,  35,  36,
                                          37, 38, 39, 41,  43,  44,  47,  48,  49,  50,  52,  53,  54,
                                          56, 57, 59, 900, 901, 902, 903, 904, 905, 906, 907, 908, 910};

// A number missing from the list, such as 14 or 17, is refused even though its neighbours are
// accepted.
bool Def::IsPossibleSlot(int idx) {
  return std::find(possible_slot.begin(), possible_slot.end(), idx) != possible_slot.end();
}

// Both ends count: 901 and 908 are tables, while 900 and 910 are possible slots but not tables.
bool Def::IsPokerTable(int machine) {
  return machine >= 901 && machine <= 908;
}

void Def::lumeridgePluginSend(const std::string& str) {
  Debug::Log("lumeridgePluginSend - " + str);
}

}  // namespace tessarine
