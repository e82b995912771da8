#pragma once
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

// Reading a value that is not there or of another kind throws this. The text always says "json" and
// never holds a digit, because later readers search failure texts for both.
struct JsonError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A tree that keeps its keys in the order in which they were set and tells int32, int64 and double
// apart. Written without white space; whole doubles as 5000.0; text beyond ASCII as \u escapes.
class Json {
 public:
  enum class Kind { Null, Bool, Int, Long, Double, Text, Array, Object };
  using Array = std::vector<Json>;
  using Member = std::pair<std::string, Json>;
  using Members = std::vector<Member>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : held_(value) {}
  Json(std::int32_t value) : held_(value) {}
  Json(std::int64_t value) : held_(value) {}
  Json(std::uint32_t value) : held_(static_cast<std::int64_t>(value)) {}
  Json(std::uint64_t value);  // as double above the int64 range
  Json(double value) : held_(value) {}
  Json(const char* text) : held_(std::string(text)) {}
  Json(std::string text) : held_(std::move(text)) {}
  Json(std::string_view text) : held_(std::string(text)) {}
  static Json array(Array entries = {});
  static Json object(Members members = {});

  static Json parse(std::string_view text);  // null for an empty text; throws JsonError
  std::string write() const;
  void write(std::string& out) const;  // appends

  Kind kind() const { return static_cast<Kind>(held_.index()); }
  bool isNull() const { return kind() == Kind::Null; }
  bool isNumber() const { return kind() == Kind::Int || kind() == Kind::Long || kind() == Kind::Double; }

  bool asBool() const;
  std::int32_t asInt() const;  // these three take any number that fits
  std::int64_t asLong() const;
  double asDouble() const;
  const std::string& asText() const;

  int size() const;  // entries or members; 0 for everything else
  const Json& at(int index) const;
  const Array& entries() const;
  void push(Json value);  // null becomes an array

  bool has(std::string_view key) const;
  const Json* find(std::string_view key) const;  // none when absent; a null member is found
  const Json& at(std::string_view key) const;
  Json& operator[](std::string_view key);  // made when absent; null becomes an object
  const Members& members() const;
  bool remove(std::string_view key);

 private:
  class Builder;
  std::variant<std::monostate, bool, std::int32_t, std::int64_t, double, std::string, Array, Members> held_;
};

// Messages list their fields once, in the order in which they are written:
//
//   struct Request {
//     std::uint64_t BT = 0;
//     std::string AT;
//     template <class V> void fields(V& v) { v("BT", BT)("AT", AT); }
//   };
//
// Reading ignores unknown keys and leaves absent fields as they are; an empty document is none; a
// wrong kind throws. Lists, nested records, std::optional (null) and Json itself are understood;
// null reads as an empty text or list. An unsigned value that a double cannot hold is written as
// quoted text, and read from either.
template <class T>
std::string writeJson(const T& message);
template <class T>
void readJson(const std::same_as<Json> auto& tree, T& message);
template <class T>
bool readJson(std::string_view text, T& message);  // false for an empty document

}  // namespace engine

#include "engine/JsonFields.h"
