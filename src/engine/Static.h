#pragma once
#include <optional>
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
  Static() : value_() {}
  Static(T first) : value_(first), first_(std::move(first)) {}
  template <class V>
  Static& operator=(V&& value) {
    value_ = std::forward<V>(value);
    return *this;
  }
  operator T&() { return value_; }
  T& operator*() { return value_; }
  T* operator->() { return &value_; }

 private:
  void reset() override {
    if constexpr (std::is_copy_assignable_v<T>) {
      value_ = first_ ? *first_ : T();
    } else {
      value_ = T();
    }
  }

  T value_;
  std::conditional_t<std::is_copy_constructible_v<T>, std::optional<T>, std::optional<bool>> first_;
};

}  // namespace engine
