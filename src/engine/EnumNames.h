#pragma once
#include <array>
#include <cstddef>
#include <string_view>
#include <utility>

namespace engine {

// The names of an enumeration's values from 0 on, as the compiler knows them; blank where none is.
using EnumNames = std::array<std::string_view, 32>;

template <auto Value>
constexpr std::string_view enumName() {
  std::string_view text = __PRETTY_FUNCTION__;  // "... [with auto Value = engine::Align::Left; ..."
  text.remove_prefix(text.find("Value = ") + 8);
  text = text.substr(0, text.find_first_of(";]"));
  if (text.front() == '(' || text.front() == '-') return {};  // "(engine::Align)7"
  return text.substr(text.rfind(':') + 1);
}

template <class E, std::size_t... I>
constexpr EnumNames namesOf(std::index_sequence<I...>) {
  return {enumName<static_cast<E>(I)>()...};
}
template <class E>
inline constexpr EnumNames enumNames = namesOf<E>(std::make_index_sequence<EnumNames().size()>());

}  // namespace engine
