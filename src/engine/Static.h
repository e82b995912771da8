#pragma once
#include <functional>
#include <type_traits>
#include <utility>

namespace engine {

// Every static value of the program is a Static<T>: it reads and writes like a T and goes back to
// its first value when a run ends, so that one test never sees what another left behind.
//
//   static inline engine::Static<int> numSpins{0};
//   static inline engine::Static<std::vector<Timer>> timers;
class StaticValue {
 public:
  StaticValue(const StaticValue&) = delete;
  StaticValue& operator=(const StaticValue&) = delete;
  static void resetAll();  // newest first, so that users go before what they use

 protected:
  StaticValue();
  ~StaticValue() = default;
  virtual void reset() = 0;

 private:
  StaticValue* next_;
};

template <class T>
class Static final : public StaticValue {
 public:
  Static() : first_([] { return T(); }), value_() {}
  Static(T first) : first_([first] { return first; }), value_(first) {}
  template <class V>
  Static& operator=(V&& value) {
    value_ = std::forward<V>(value);
    return *this;
  }
  template <class V>
  Static& operator+=(V&& value) {
    value_ += std::forward<V>(value);
    return *this;
  }
  template <class V>
  Static& operator-=(V&& value) {
    value_ -= std::forward<V>(value);
    return *this;
  }
  operator T&() { return value_; }
  // References and pointers read like themselves: if (info_obj::goSlot) info_obj::goSlot->find("Reel").
  explicit operator bool() requires(!std::is_arithmetic_v<T> && std::is_constructible_v<bool, T&>) {
    return static_cast<bool>(value_);
  }
  T& operator*() { return value_; }
  decltype(auto) operator->() {
    if constexpr (requires { value_.operator->(); }) {
      return (value_);
    } else {
      return &value_;
    }
  }

 private:
  void reset() override { value_ = first_(); }

  std::function<T()> first_;
  T value_;
};

}  // namespace engine
