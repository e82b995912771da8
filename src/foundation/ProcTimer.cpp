#include "foundation/ProcTimer.h"

#include "engine/Clock.h"
#include "engine/Log.h"

namespace tessarine {

void ProcTimer::Init() {
  lst->clear();
}

void ProcTimer::RegistTimer(float timeGoal, TimerCallback timerCallback, engine::Value value) {
  RegistTimer(1, timeGoal, std::move(timerCallback), std::move(value));
}

void ProcTimer::RegistTimer(int countRepeat, float timeGoal, TimerCallback timerCallback,
                            engine::Value value) {
  if (timeGoal <= 0) return;
  lst->push_back({countRepeat, timeGoal, 0, std::move(timerCallback), std::move(value), ++*registered});
}

void ProcTimer::ClearTimerCallback(const TimerCallback& timerCallback) {
  std::erase_if(*lst, [&](const DataProcTimer& timer) { return timer.cb == timerCallback; });
}

void ProcTimer::Close() {
  lst->clear();
}

// From the newest to the oldest of those that are there now. Callbacks may add and clear timers, so each
// turn looks the next older number up afresh.
void ProcTimer::Process() {
  std::int64_t last = *registered + 1;
  for (;;) {
    const auto next = std::find_if(lst->rbegin(), lst->rend(),
                                   [&](const DataProcTimer& timer) { return timer.number < last; });
    if (next == lst->rend()) return;
    last = next->number;
    next->time += engine::Clock::delta();
    if (next->time < next->timeGoal) continue;
    const TimerCallback callback = next->cb;
    const engine::Value value = next->obj;
    if (next->countRepeat == 0) {
      next->time -= next->timeGoal;
    } else if (--next->countRepeat == 0) {
      lst->erase(std::next(next).base());
    }
    engine::guarded("ProcTimer", [&] { callback(value); });
  }
}

}  // namespace tessarine
