/*
 * Turns what a Value holds into the number, or the index of a name, that the templates in its
 * header ask for. Unsigned and floating reads try their own kinds first and then fall back on
 * signedNumber(); what fits nowhere ends in an exception from unfit().
 */
#include "engine/Value.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/Ref.h"

namespace engine {

void throwNone(const char* type) {
  throw std::logic_error(std::string("nothing here: the object or component is missing or gone, in ") + type);
}

void Value::unfit(const char* wanted) {
  throw std::invalid_argument(std::string("unfitting argument: wanted ") + wanted);
}

std::int64_t Value::signedNumber() const {
  if (auto* number = std::get_if<std::int64_t>(&held_)) return *number;
  if (auto* number = std::get_if<std::uint64_t>(&held_); number && *number <= INT64_MAX) {
    return static_cast<std::int64_t>(*number);
  }
  // 9e18 lies just below the 64-bit limit of about 9.22e18, so the cast can't overflow, and NaN
  // fails the comparison too. The fraction is cut off: -2.7 gives -2.
  if (auto* number = std::get_if<double>(&held_); number && std::abs(*number) < 9e18) {
    return static_cast<std::int64_t>(*number);
  }
  if (auto* truth = std::get_if<bool>(&held_)) return *truth;
  unfit("a whole number");
}

std::uint64_t Value::unsignedNumber() const {
  if (auto* number = std::get_if<std::uint64_t>(&held_)) return *number;
  const std::int64_t number = signedNumber();
  if (number < 0) unfit("a number of 0 or more");
  return static_cast<std::uint64_t>(number);
}

double Value::number() const {
  if (auto* number = std::get_if<double>(&held_)) return *number;
  if (auto* number = std::get_if<std::uint64_t>(&held_)) return static_cast<double>(*number);
  return static_cast<double>(signedNumber());
}

std::int64_t Value::choice(const EnumNames& names) const {
  const auto* name = std::get_if<std::string>(&held_);
  if (!name) return signedNumber();
  const auto found = std::find(names.begin(), names.end(), *name);
  // An empty text is refused even if the names hold an empty entry.
  if (name->empty() || found == names.end()) unfit("a name of the enumeration");
  return found - names.begin();
}

}  // namespace engine
