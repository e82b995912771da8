/*
 * Links the room's flow to the wheel on the screen, making JR_Wheel when it is needed and passing
 * calls on while it exists, and works out seats and remaining picks from info_rush.
 */
#include "jackpot_rush/ProcRushWheel.h"

#include <algorithm>

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "jackpot_rush/JR_Wheel.h"

namespace tessarine {

void ProcRushWheel::JackpotWheelSign() {
  // One wheel at a time: PickStart may follow an earlier announcement and then uses the wheel
  // already there.
  if (JR_Wheel::Instance) return;
  const auto panel = engine::Scene::find("Canvas2D")->find("Panel1_SlotJR");
  ProcUtil::GetLobbyObject("JackpotRush_Wheel")->copy(panel)->setActive(true);
}

void ProcRushWheel::PickStart() {
  JackpotWheelSign();
  JR_Wheel::Instance->Init();
  info_rush::wheel->Clear();
}

void ProcRushWheel::Process() {
  if (info_rush::wheel->mode != 0 && JR_Wheel::Instance) JR_Wheel::Instance->OnPickResponseSuccess();
}

void ProcRushWheel::PickEnd() {
  if (JR_Wheel::Instance) JR_Wheel::Instance->Leave();
}

int ProcRushWheel::GetIdxFromFriendCode(std::uint64_t friendCode) {
  const auto& seats = info_rush::ranks->fr_code;
  const auto seat = std::find(seats.begin(), seats.end(), friendCode);
  return seat == seats.end() ? -1 : static_cast<int>(seat - seats.begin());
}

// A player with 4 chances in seat 2 and pickers 2, -1, 2, 5 has 4 - 2 = 2 left. Negative entries
// are passed over before they could index fr_code; a player without a seat has 0.
int ProcRushWheel::CalcLeftPick() {
  const int seat = GetIdxFromFriendCode(myInfo().FriendCode);
  if (seat < 0) return 0;
  const info_jr_slot& room = info_rush::ranks;
  const auto& pickers = info_rush::wheel->pickers;
  return room.num_pick[seat] -
         static_cast<int>(std::count_if(pickers.begin(), pickers.end(), [&](int picker) {
           return picker >= 0 && room.fr_code[picker] == myInfo().FriendCode;
         }));
}

}  // namespace tessarine
