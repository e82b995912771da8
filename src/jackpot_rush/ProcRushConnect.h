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

 private:
  static void apply(const std::string& schedule);
  static void Event(engine::Value str);
  static inline engine::Static<int> idx_query{-1};          // -1: nothing is being read
  static inline engine::Static<bool> is_server_cut{false};  // it began while the wheel was open
};

}  // namespace tessarine
