#pragma once
#include <array>
#include <cstring>
#include <functional>
#include <memory>

#include "engine/Ref.h"

namespace engine {

// A function to call later. Bound to an owner it does nothing once the owner is gone. Two callbacks
// are equal when they name the same method of the same owner, the same free function, or are copies
// of one another, so that lists can find and remove them.
//
//   Callback<Value>(this, &ProcAds::OnClosed)      Callback<>(this, [this] { hide(); })
template <class... A>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  Callback(void (*function)(A...)) {
    if (function) remember(function), call_ = std::make_shared<std::function<void(A...)>>(function);
  }
  template <class F>
  requires(std::is_invocable_v<F&, A...> && !std::is_same_v<std::decay_t<F>, Callback> &&
           !std::is_same_v<F, void (*)(A...)>) Callback(F function)
      : call_(std::make_shared<std::function<void(A...)>>(std::move(function))) {}
  template <class T, class B>
  requires(std::is_base_of_v<B, T>) Callback(T* owner, void (B::*method)(A...))
      : owner_(owner), owned_(true) {
    remember(method);
    call_ = std::make_shared<std::function<void(A...)>>(
        [owner, method](A... arguments) { (owner->*method)(std::forward<A>(arguments)...); });
  }
  template <class T, class F>
  requires(std::is_invocable_v<F&, A...>) Callback(T* owner, F function)
      : owner_(owner),
        owned_(true),
        call_(std::make_shared<std::function<void(A...)>>(std::move(function))) {}

  explicit operator bool() const { return call_ && (!owned_ || owner_); }
  // Runs a copy, because a callback may clear the very place that holds it.
  void operator()(A... arguments) const {
    if (!*this) return;
    const auto call = call_;
    (*call)(std::forward<A>(arguments)...);
  }
  friend bool operator==(const Callback& a, const Callback& b) {
    if (a.call_ == b.call_) return true;
    return a.named_ && b.named_ && a.owner_ == b.owner_ && a.method_ == b.method_;
  }

 private:
  template <class M>
  void remember(M method) {
    static_assert(sizeof(method) <= sizeof(method_));
    std::memcpy(method_.data(), &method, sizeof(method));
    named_ = true;
  }

  Ref<Watched> owner_;
  bool owned_ = false;
  bool named_ = false;
  std::array<char, 16> method_{};
  std::shared_ptr<std::function<void(A...)>> call_;
};

// "Run and cleared": taken, cleared, then run, so that what it opens may set a new one.
template <class... A>
void runOnce(Callback<A...>& callback, A... arguments) {
  const Callback<A...> taken = std::exchange(callback, {});
  taken(std::forward<A>(arguments)...);
}

}  // namespace engine
