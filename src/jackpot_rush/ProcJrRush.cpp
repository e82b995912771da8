#include "jackpot_rush/ProcJrRush.h"

namespace tessarine {

void ProcJrRush::Init() {}
void ProcJrRush::Process() {}
void ProcJrRush::HideStillPlaying() {}
void ProcJrRush::EnterRush() {}
void ProcJrRush::ResumeBetting() {}

}  // namespace tessarine
