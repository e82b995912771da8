#pragma once
#include "slot/kit/Ask.h"

namespace tessarine {

class KitSlot;

// The answer of the next free spin, asked for while this one is being shown. The root holds it and asks in
// landAnswer(). Its free spins are then a Turn without `ask`: each waits until its answer is in, and lands it
// as its reels start.
class AskAhead {
 public:
  explicit AskAhead(KitSlot& machine);

  void ask(Ask what);  // for the next spin, once this one's answer is read
  bool isIn() const { return state_ == State::In; }

  // ---- told by the root ----
  bool await();  // true once it is in; sends a request that has failed anew
  void take() { state_ = State::None; }

 private:
  enum class State { None, Asked, Failed, In };
  void send();

  KitSlot& machine_;
  Ask what_;
  State state_ = State::None;
};

}  // namespace tessarine
