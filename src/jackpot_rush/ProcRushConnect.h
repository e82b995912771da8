#pragma once
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// The maintenance of the event's servers: warned of, and carried out.
class ProcRushConnect {
 public:
  static void Download();  // reads the schedule
  static void Process();
  static void KickJrRush();
  static void IsCutOut();  // the wheel has closed: what waited for it
  static void ClearEvent();
};

}  // namespace tessarine
