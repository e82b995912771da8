#pragma once
#include <type_traits>
#include <typeinfo>

#include "engine/Scene.h"

namespace tessarine {

// A value of any enumeration. Two are equal only when type and number are.
class StateValue {
 public:
  StateValue() = default;
  template <class E>
  requires(std::is_enum_v<E>) StateValue(E value) : type_(&typeid(E)), number_(static_cast<int>(value)) {}
  explicit operator bool() const { return type_ != nullptr; }
  int number() const { return number_; }
  template <class E>
  E as() const {
    return static_cast<E>(number_);
  }
  friend bool operator==(const StateValue& a, const StateValue& b) {
    return a.number_ == b.number_ && (a.type_ == b.type_ || (a.type_ && b.type_ && *a.type_ == *b.type_));
  }

 private:
  const std::type_info* type_ = nullptr;
  int number_ = 0;
};

// A wait that its owner asks for in every frame. It tests first and adds after, so that a wait of 0 is over
// at once.
class FrameWait {
 public:
  bool over(float seconds);
  void reset() { time_ = 0; }

 private:
  float time_ = 0;
};

// What machines, reel sets, reels and bonus games have in common: one state, looked at in the
// owner's frame step. Their enumerations number their own states from 0 and most end with
// ReadyPopup = 1000, the wait until nothing modal shows.
class MonoState : public engine::Component {
 public:
  virtual void ChangeState(StateValue state) { state_ = state; }
  virtual StateValue GetState() const { return state_; }
  virtual bool EqualsState(StateValue state) const { return state_ && state_ == state; }

  // A state's wait, which its owner asks for in every frame. ChangeState() alone lets it go on.
  bool WaitForSeconds(float seconds) { return wait_.over(seconds); }
  void ResetTimer() { wait_.reset(); }
  void enter(StateValue state) {  // whose wait begins anew
    ResetTimer();
    ChangeState(state);
  }

 private:
  StateValue state_;
  FrameWait wait_;
};

}  // namespace tessarine
