#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <string>

namespace engine {

class Component;
class Object;
class Routines;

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
    enum class Wait { Frame, EndOfFrame, Seconds, RealSeconds, Other };
    Wait wait = Wait::Frame;
    float left = 0;
    Handle inner, outer;  // the routine it waits for, and the one that waits for it
    Handle top;           // the outermost of the row
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);
  };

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
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

struct Wait {
  Routine::promise_type::Wait kind;
  float time = 0;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle waiting) const noexcept {
    waiting.promise().wait = kind;
    waiting.promise().left = time;
  }
  void await_resume() const noexcept {}
};
inline Wait nextFrame() { return {Routine::promise_type::Wait::Frame}; }
inline Wait endOfFrame() { return {Routine::promise_type::Wait::EndOfFrame}; }
inline Wait seconds(float time) { return {Routine::promise_type::Wait::Seconds, time}; }
inline Wait realSeconds(float time) { return {Routine::promise_type::Wait::RealSeconds, time}; }

struct RunningRoutine;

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
