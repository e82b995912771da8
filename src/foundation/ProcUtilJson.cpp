// Lenient reading of answers.
#include <charconv>

#include "engine/Template.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"

namespace tessarine {
namespace {

using engine::Json;

// The whole text as a number of this kind; white space around it is allowed.
template <class T>
std::optional<T> parsed(std::string_view text) {
  const auto first = text.find_first_not_of(" \t\r\n"), last = text.find_last_not_of(" \t\r\n");
  // Text that is empty or all white space has no first character to keep, and counts as unreadable
  // rather than as 0.
  if (first == std::string_view::npos) return std::nullopt;
  text = text.substr(first, last - first + 1);
  // from_chars takes a leading minus but no plus, so "+5" must become "5" first.
  if (text[0] == '+') text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // Stopping early is a failure too: "12abc" is refused, and so is "12.5" when T is an integer. A
  // value too large for T comes back as an error, and "-1" fails for unsigned kinds.
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

// Half goes to the even side.
template <class T>
std::optional<T> rounded(double value) {
  const double whole = std::nearbyint(value);
  // One above the highest value of T, a power of two that a double holds exactly. For int, digits
  // is 31, so whole numbers from -2147483648 to 2147483647 pass.
  const double above = std::ldexp(1.0, std::numeric_limits<T>::digits);
  // The test is written as a negation so that NaN, for which each comparison is false, is refused
  // as well. Casting an out-of-range double to an integer would be undefined behaviour.
  if (!(whole < above && whole >= (std::is_signed_v<T> ? -above : 0))) return std::nullopt;
  return static_cast<T>(whole);
}

// Shared by the number getters. Missing and null values, and kinds such as lists and objects, give
// 0 without a log line; a double or text that does not fit T gives 0 and is logged under the
// getter's name.
template <class T>
T read(JsonNode jd, const char* getter) {
  if (!jd.json || jd.json->isNull()) return 0;
  const Json& node = *jd.json;
  std::optional<T> value;
  switch (node.kind()) {
    case Json::Kind::Int:
    case Json::Kind::Long:
      // No range check here, unlike for doubles: 4294967297 read as int gives 1, and -1 read as an
      // unsigned 64-bit number gives the highest value.
      return static_cast<T>(node.asLong());  // a shorter kind takes the low bits
    case Json::Kind::Double:
      // Floating kinds keep their fraction. The branch is chosen at compile time, because the
      // range test in rounded is meant for integers.
      if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(node.asDouble());
      } else {
        value = rounded<T>(node.asDouble());
      }
      break;
    case Json::Kind::Text:
      value = parsed<T>(node.asText());
      break;
    default:
      return 0;
  }
  if (!value) Debug::Log(std::string(getter) + " - no such number: " + node.write());
  return value.value_or(0);
}

// Puts each entry through `one`, so the result has as many values as the list, in the same order;
// an unreadable entry becomes 0, false or empty text instead of being dropped. A missing member
// and one that is no list both give none, but only the latter is logged.
template <class T>
std::optional<std::vector<T>> readAll(const Json& jd, const std::string& name, T (*one)(JsonNode)) {
  const Json* member = jd.find(name);
  if (!member) return std::nullopt;
  if (member->kind() != Json::Kind::Array) {
    Debug::Log("GetArrJson - " + name + " is no list");
    return std::nullopt;
  }
  std::vector<T> values;
  for (const Json& entry : member->entries()) values.push_back(one(entry));
  return values;
}

}  // namespace

std::uint64_t ProcUtil::GetJson_ulong(JsonNode jd) {
  if (!jd.json || jd.json->isNull()) Debug::Log("GetJson_ulong - is_null");
  return read<std::uint64_t>(jd, "GetJson_ulong");
}
std::int64_t ProcUtil::GetJson_long(JsonNode jd) {
  return read<std::int64_t>(jd, "GetJson_long");
}
int ProcUtil::GetJson_int(JsonNode jd) {
  return read<int>(jd, "GetJson_int");
}
std::uint32_t ProcUtil::GetJson_uint(JsonNode jd) {
  return read<std::uint32_t>(jd, "GetJson_uint");
}
float ProcUtil::GetJson_float(JsonNode jd) {
  return read<float>(jd, "GetJson_float");
}
double ProcUtil::GetJson_double(JsonNode jd) {
  return read<double>(jd, "GetJson_double");
}

bool ProcUtil::GetJson_bool(JsonNode jd) {
  // Must come before the number path, where read would turn a true into 0. Others go by
  // GetJson_int: 1 and "1" are true, while the text "true" is no number and gives false.
  if (jd.json && jd.json->kind() == Json::Kind::Bool) return jd.json->asBool();
  return GetJson_int(jd) != 0;
}

std::string ProcUtil::GetJson_string(JsonNode jd) {
  if (!jd.json || jd.json->isNull()) return {};
  if (jd.json->kind() == Json::Kind::Text) return jd.json->asText();
  // Numbers are not turned into text: 5 gives an empty string and a log line.
  Debug::Log("GetJson_string - no text: " + jd.json->write());
  return {};
}

bool ProcUtil::ContainJson(const Json& jd, const std::string& key) {
  return jd.has(key);
}

std::optional<std::vector<bool>> ProcUtil::GetArrJson_bool(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_bool);
}
std::optional<std::vector<int>> ProcUtil::GetArrJson_int(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_int);
}
std::optional<std::vector<std::uint32_t>> ProcUtil::GetArrJson_uint(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_uint);
}
std::optional<std::vector<std::int64_t>> ProcUtil::GetArrJson_long(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_long);
}
std::optional<std::vector<std::uint64_t>> ProcUtil::GetArrJson_ulong(const Json& jd,
                                                                     const std::string& name) {
  return readAll(jd, name, GetJson_ulong);
}
std::optional<std::vector<float>> ProcUtil::GetArrJson_float(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_float);
}
std::optional<std::vector<std::string>> ProcUtil::GetArrJson_string(const Json& jd, const std::string& name) {
  return readAll(jd, name, GetJson_string);
}

std::vector<std::string> ProcUtil::GetArrStringFromResourceJson(const std::string& fileResource) {
  const std::string* text = engine::Resources::text(fileResource);
  if (!text) return {};
  const Json list = Json::parse(*text);
  // readAll looks a list up by member name, so the bare list is wrapped in an object under "list".
  // A resource that holds something other than a list ends as an empty vector.
  return readAll(Json::object({{"list", list}}), "list", GetJson_string).value_or(std::vector<std::string>());
}

}  // namespace tessarine
