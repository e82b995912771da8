#include "jackpot_rush/ProcRushConnect.h"

namespace tessarine {

void ProcRushConnect::Download() {}
void ProcRushConnect::Process() {}
void ProcRushConnect::KickJrRush() {}
void ProcRushConnect::IsCutOut() {}
void ProcRushConnect::ClearEvent() {}

}  // namespace tessarine
