#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Static.h"
#include "engine/Value.h"

namespace tessarine {

// Equal when they name the same method of the same owner: keep no copy to clear a timer later.
using TimerCallback = engine::Callback<engine::Value>;

// Delayed calls on the game's clock. They outlive popups and machines.
class ProcTimer {
 public:
  static void Init();
  static void Process();  // once a frame; due timers fire newest first
  // A delay of 0 or less registers nothing: a moment that has passed is not caught up.
  static void RegistTimer(float timeGoal, TimerCallback timerCallback, engine::Value value = {});
  static void RegistTimer(int countRepeat, float timeGoal, TimerCallback timerCallback,
                          engine::Value value);  // 0 repeats = for ever
  static void ClearTimerCallback(const TimerCallback& timerCallback);
  static void Close();

 private:
  struct DataProcTimer {
    int countRepeat = 1;
    double timeGoal = 0, time = 0;  // frames sum up over hours
    TimerCallback cb;
    engine::Value obj;
    std::int64_t number = 0;
  };
  static inline engine::Static<std::vector<DataProcTimer>> lst;
  static inline engine::Static<std::int64_t> registered{0};
};

}  // namespace tessarine
