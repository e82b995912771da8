#include "jackpot_rush/ProcRushWheel.h"

namespace tessarine {

void ProcRushWheel::JackpotWheelSign() {}
void ProcRushWheel::PickStart() {}
void ProcRushWheel::Process() {}
void ProcRushWheel::PickEnd() {}
int ProcRushWheel::GetIdxFromFriendCode(std::uint64_t) {
  return -1;
}
int ProcRushWheel::CalcLeftPick() {
  return 0;
}
float ProcRushWheel::CalcLeftTime() {
  return 0;
}
bool ProcRushWheel::IsSpiner() {
  return false;
}

}  // namespace tessarine
