/*
 * Holds one loosely typed value and gives it back as the type its reader asks for. The constructor
 * sorts what comes in into a few wide kinds through wrap(), with std::any for the rest; as()
 * narrows it again, and is() asks for the kind without throwing. The order of the kinds in Held
 * matters, because none() and is() go by index.
 */
#pragma once
#include <any>
#include <cstdint>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/EnumNames.h"

namespace engine {

// One argument of a named method, a timer or a popup. Reading it as the wrong kind, or as a number
// that does not hold it, throws; every whole number kind reads as every other. Values of enumerations
// come by number or name.
class Value {
 public:
  Value() = default;
  Value(const char* text) : held_(std::string(text)) {}
  // Without the constraint this template would win over the copy constructor for a Value that
  // isn't const, and would try to wrap a Value in a Value.
  template <class T>
  requires(!std::is_same_v<std::decay_t<T>, Value>) Value(T&& value) : held_(wrap(std::forward<T>(value))) {}

  bool none() const { return held_.index() == 0; }
  template <class T>
  bool is() const;
  template <class T>
  T as() const;

 private:
  using Held = std::variant<std::monostate, bool, std::int64_t, std::uint64_t, double, std::string, std::any>;
  template <class T>
  static Held wrap(T&& value) {
    using Plain = std::decay_t<T>;
    // bool comes first because it is an integral type too and would otherwise end up as a number.
    if constexpr (std::is_same_v<Plain, bool>) {
      return value;
    } else if constexpr (std::is_enum_v<Plain>) {
      return static_cast<std::int64_t>(value);
    } else if constexpr (std::is_floating_point_v<Plain>) {
      return static_cast<double>(value);
    } else if constexpr (std::is_integral_v<Plain> && std::is_signed_v<Plain>) {
      return static_cast<std::int64_t>(value);
    } else if constexpr (std::is_integral_v<Plain>) {
      return static_cast<std::uint64_t>(value);
    } else if constexpr (std::is_convertible_v<Plain, std::string>) {
      return std::string(std::forward<T>(value));
    } else {
      return std::any(std::forward<T>(value));
    }
  }
  std::int64_t signedNumber() const;
  std::uint64_t unsignedNumber() const;
  double number() const;
  std::int64_t choice(const EnumNames& names) const;
  [[noreturn]] static void unfit(const char* wanted);

  Held held_;
};

using Arguments = std::vector<Value>;

template <class T>
T Value::as() const {
  if constexpr (std::is_same_v<T, bool>) {
    if (auto* value = std::get_if<bool>(&held_)) return *value;
    return signedNumber() != 0;
  } else if constexpr (std::is_floating_point_v<T>) {
    return static_cast<T>(number());
  } else if constexpr (std::is_enum_v<T>) {
    return static_cast<T>(choice(enumNames<T>));
  } else if constexpr (std::is_integral_v<T> && std::is_signed_v<T>) {
    const std::int64_t wide = signedNumber();
    // The way there and back shows whether T is wide enough: 300 as an 8-bit number becomes 44,
    // which is not 300, so it throws.
    if (static_cast<std::int64_t>(static_cast<T>(wide)) != wide) unfit("a smaller number");
    return static_cast<T>(wide);
  } else if constexpr (std::is_integral_v<T>) {
    const std::uint64_t wide = unsignedNumber();
    if (static_cast<std::uint64_t>(static_cast<T>(wide)) != wide) unfit("a smaller number");
    return static_cast<T>(wide);
  } else if constexpr (std::is_same_v<T, std::string>) {
    if (auto* text = std::get_if<std::string>(&held_)) return *text;
    unfit("a text");
  } else {
    const auto* any = std::get_if<std::any>(&held_);
    // Given a pointer, any_cast answers a wrong type with null instead of throwing. T has to be
    // exactly the stored type; a base class doesn't match.
    const T* value = any ? std::any_cast<T>(any) : nullptr;
    if (!value) unfit("another kind");
    return *value;
  }
}

template <class T>
bool Value::is() const {
  if constexpr (std::is_same_v<T, bool>) {
    return std::holds_alternative<bool>(held_);
  } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
    // Indexes 2 to 4 are the signed, unsigned and floating kinds. A bool doesn't count here,
    // although as() can read it as a number.
    return held_.index() >= 2 && held_.index() <= 4;
  } else if constexpr (std::is_same_v<T, std::string>) {
    return std::holds_alternative<std::string>(held_);
  } else {
    const auto* any = std::get_if<std::any>(&held_);
    return any && std::any_cast<T>(any);
  }
}

}  // namespace engine
