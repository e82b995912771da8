#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <string>
#include <utility>

namespace engine {

class Component;
class Object;
class Routines;
struct RunningRoutine;

// Work that goes on over several frames, written as one story:
//
//   Routine S002Reel::Spin() {
//     while (!released()) {
//       scroll();
//       co_await nextFrame();
//     }
//     co_await seconds(stopDuration);
//     co_await BounceDown();             // another routine: goes on when it has ended
//   }
//
// A component runs it with run(Spin()). It steps once a frame and ends with its component.
// Arguments are taken by value, because the caller has long gone on.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;
  struct promise_type {
    enum class Wait { Frame, EndOfFrame, Seconds, RealSeconds };
    Wait wait = Wait::Frame;
    float time = 0;
    Handle outer;                       // the routine that waits for this one
    RunningRoutine* running = nullptr;  // the row of routines this one belongs to
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
  };

  Routine() = default;
  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  // co_await another routine. Its first stretch runs at once; one that never waits costs no frame.
  bool await_ready() const noexcept { return !handle_; }
  bool await_suspend(Handle waiting);
  void await_resume();

 private:
  friend class Routines;
  friend struct RunningRoutine;
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

struct Wait {
  Routine::promise_type::Wait kind;
  float time = 0;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle waiting) const noexcept {
    waiting.promise().wait = kind;
    waiting.promise().time = time;
  }
  void await_resume() const noexcept {}
};
inline Wait nextFrame() {
  return {Routine::promise_type::Wait::Frame};
}
inline Wait endOfFrame() {
  return {Routine::promise_type::Wait::EndOfFrame};
}
inline Wait seconds(float time) {
  return {Routine::promise_type::Wait::Seconds, time};
}
inline Wait realSeconds(float time) {
  return {Routine::promise_type::Wait::RealSeconds, time};
}

// Names a running routine; may be kept for as long as one likes.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  bool running() const;
  explicit operator bool() const { return running(); }

 private:
  friend class Routines;
  friend class Component;
  std::shared_ptr<RunningRoutine> routine_;
};

// The list of all running routines. The scene steps it; game code uses Component::run.
class Routines {
 public:
  static RoutineHandle start(Component& owner, Routine routine, std::string name = {});
  static void stop(const RoutineHandle& routine);
  static void stopAll(const Component& owner, const std::string* name = nullptr);
  static void stopAll(const Object& owner);
  static void step();
  static void stepEndOfFrame();
  static void clear();
};

}  // namespace engine
