/*
 * Runs coroutines over many frames. Starting one puts it in a shared list and runs it to its first
 * wait; the two step calls then resume each one whose wait is over. A routine that awaits another
 * makes it the innermost of its row, and as inner ones end, control passes back outward. Stopping
 * frees the coroutine at once, or, if its code is on the stack, when that returns.
 */
#include "engine/Routine.h"

#include <vector>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Static.h"

namespace engine {

struct RunningRoutine {
  Ref<Component> owner;
  std::string name;
  // Owns the outermost frame. Awaited temporaries live in the frame that awaits them, so freeing
  // this one frees them too.
  Routine routine;
  Routine::Handle current;  // the innermost of the row
  double due = 0;
  bool stopped = false;
  bool busy = false;  // its code is on the stack: freed only when that has returned

  bool over() const { return stopped || !routine.handle_ || routine.handle_.done(); }

  // Runs on until the next wait, and back out of every routine that has ended.
  void resume() {
    busy = true;
    current.resume();
    // If A waits for B and B for C, the end of C resumes B, and A follows only if B ends as well.
    while (current.done() && current.promise().outer) {
      current = current.promise().outer;
      current.resume();
    }
    busy = false;
    // Only the outermost can be done here, so its failure is one that no waiting routine has
    // caught.
    if (!stopped && current.done()) {
      if (auto failure = current.promise().failure) {
        guarded(owner ? owner->object().path().c_str() : "routine", [&] { std::rethrow_exception(failure); });
      }
    }
    if (over()) {
      // Assignment swaps, so the old frame dies with the temporary.
      routine = Routine();
    } else {
      remember();
    }
  }

  void remember() {
    using Wait = Routine::promise_type::Wait;
    const auto& promise = current.promise();
    if (promise.wait == Wait::Seconds) due = Clock::now() + promise.time;
    if (promise.wait == Wait::RealSeconds) due = Clock::realNow() + promise.time;
  }

  bool isDue(bool endOfFrame) const {
    using Wait = Routine::promise_type::Wait;
    // Without it a wait could last one frame too long when the sum falls just short.
    constexpr double rounding = 1e-5;  // frames of 1/60 s don't add up exactly
    switch (current.promise().wait) {
      case Wait::EndOfFrame:
        return endOfFrame;
      case Wait::Frame:
        return !endOfFrame;
      case Wait::Seconds:
        return !endOfFrame && Clock::now() >= due - rounding;
      case Wait::RealSeconds:
        return !endOfFrame && Clock::realNow() >= due - rounding;
    }
    return false;
  }
};

namespace {
Static<std::vector<std::shared_ptr<RunningRoutine>>> running;

void stepAll(bool endOfFrame) {
  const std::size_t count = running->size();  // those started meanwhile have had their first stretch
  for (std::size_t i = 0; i < count; ++i) {
    // A copy of the pointer, since the resumed code may start routines and so move the list's
    // storage.
    const auto routine = (*running)[i];
    if (!routine->over() && routine->isDue(endOfFrame)) routine->resume();
  }
  std::erase_if(*running, [](const auto& routine) { return routine->over() && !routine->busy; });
}

void end(RunningRoutine& routine) {
  // A routine that stops itself runs on to its next wait; resume() then frees it, as a running
  // coroutine must not be destroyed.
  routine.stopped = true;
  if (!routine.busy) routine.routine = Routine();
}

template <class F>
void endAll(F&& meant) {
  for (std::size_t i = 0; i < running->size(); ++i) {
    const auto routine = (*running)[i];
    if (meant(*routine)) end(*routine);
  }
}
}  // namespace

bool Routine::await_suspend(Handle waiting) {
  RunningRoutine& row = *waiting.promise().running;
  handle_.promise().outer = waiting;
  handle_.promise().running = &row;
  row.current = handle_;
  handle_.resume();
  if (!handle_.done()) return true;
  // The inner one ended without waiting, so the outer goes on at once and its next wait must be
  // read from its own promise.
  row.current = waiting;
  return false;
}

void Routine::await_resume() {
  // Throws inside the waiting routine, which may catch it.
  if (handle_ && handle_.promise().failure) std::rethrow_exception(handle_.promise().failure);
}

bool RoutineHandle::running() const {
  return routine_ && !routine_->over();
}

RoutineHandle Routines::start(Component& owner, Routine routine, std::string name) {
  RoutineHandle handle;
  if (!owner.object().activeInScene() || !routine.handle_) return handle;
  auto row = std::make_shared<RunningRoutine>(RunningRoutine{&owner, std::move(name), std::move(routine)});
  row->current = row->routine.handle_;
  row->current.promise().running = row.get();
  // Listed before its first stretch, so code there that stops its owner's routines finds this one
  // too.
  running->push_back(row);
  handle.routine_ = row;
  row->resume();
  return handle;
}

void Routines::stop(const RoutineHandle& handle) {
  if (handle.routine_) end(*handle.routine_);
}

void Routines::stopAll(const Component& owner, const std::string* name) {
  endAll([&](const RunningRoutine& routine) {
    return routine.owner.get() == &owner && (!name || routine.name == *name);
  });
}

void Routines::stopAll(const Object& object) {
  endAll(
      [&](const RunningRoutine& routine) { return !routine.owner || &routine.owner->object() == &object; });
}

void Routines::step() {
  stepAll(false);
}
void Routines::stepEndOfFrame() {
  stepAll(true);
}
void Routines::clear() {
  endAll([](const RunningRoutine&) { return true; });
  running->clear();
}

}  // namespace engine
