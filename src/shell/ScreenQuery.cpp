/*
 * Sends one query by its script name and turns its outcome into a state to poll.
 */
#include "shell/ScreenQuery.h"

#include "protocol/TaskQuery.h"

namespace tessarine {

void ScreenQuery::send(engine::Arguments arguments) {
  // Each send gets a flag of its own, so a late answer to an earlier one can't mark this one as
  // answered.
  answered_ = std::make_shared<bool>(false);
  TaskQuery::Send(script_, std::move(arguments),
                  SuccessCallback([answered = answered_](IWebResponse&) { *answered = true; }));
}

ScreenQuery::State ScreenQuery::poll() {
  if (answered()) return Answered;
  if (!TaskQuery::IsComplete(script_)) return Waiting;
  TaskQuery::ProcComplete(script_);
  return answered() ? Answered : Failed;
}

}  // namespace tessarine
