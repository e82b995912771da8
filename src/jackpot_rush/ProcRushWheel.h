#pragma once
#include <cstdint>

namespace tessarine {

// The room's wheel as the room flow and the packets see it; JR_Wheel is what stands on the screen.
class ProcRushWheel {
 public:
  static void JackpotWheelSign();  // one is coming
  static void PickStart();
  static void Process();
  static void PickEnd();                                      // takes it away
  static int GetIdxFromFriendCode(std::uint64_t friendCode);  // a seat, or -1
  static int CalcLeftPick();
};

}  // namespace tessarine
