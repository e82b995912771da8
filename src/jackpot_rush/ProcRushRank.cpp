#include "jackpot_rush/ProcRushRank.h"

namespace tessarine {

void ProcRushRank::Process() {}
void ProcRushRank::ApplyData() {}
void ProcRushRank::Show() {}
void ProcRushRank::Hide() {}
void ProcRushRank::SetMode(int) {}
void ProcRushRank::Close() {}

}  // namespace tessarine
