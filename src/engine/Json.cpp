/*
 * Turns JSON text into a tree of values and back, and holds the rules for numbers and text that
 * the mapping of message fields shares. Parsing is driven by events: the parser calls the Builder,
 * which puts each value straight into its final place in the tree. Writing walks the tree by kind
 * and appends to a single string. Accessors that can't deliver what is asked end in a JsonError
 * raised through json::fail().
 */
#include "engine/Json.h"

#include <charconv>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

constexpr std::size_t maxDepth = 500;  // trees are written and freed by recursion
// Both powers are exact as doubles, while the largest int64 and uint64 are not and would round up
// to them. Range checks therefore ask for less than the power, not for at most the maximum.
constexpr double twoTo63 = 9223372036854775808.0;
constexpr double twoTo64 = 2 * twoTo63;

// The names are picked by the number of the kind, so they must stay in the order of Json::Kind,
// which itself follows the alternatives of held_.
[[noreturn]] void wrongKind(const char* wanted, Json::Kind found) {
  constexpr const char* names[] = {"nothing",    "a yes or no", "a number", "a large number",
                                   "a fraction", "a text",      "a list",   "an object"};
  json::fail(fmt::format("{} is needed, not {}", wanted, names[static_cast<int>(found)]));
}

}  // namespace

namespace json {

void fail(std::string_view what) {
  std::string text = "json: ";
  std::copy_if(what.begin(), what.end(), std::back_inserter(text), [](char c) { return c < '0' || c > '9'; });
  throw JsonError(text);
}

// Cuts the six characters of "json: " off the inner text, as fail() puts them in front again. A
// failure in field b of field a thus reads "json: a: b: a text is needed, not a list".
void failInside(std::string_view key, const JsonError& failure) {
  fail(fmt::format("{}: {}", key, std::string_view(failure.what()).substr(6)));
}

// One code point of well-formed text; everything else reads as the replacement sign.
static char32_t nextSign(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  const unsigned lead = byte(at);
  // The lead byte tells how many bytes follow, and the mask below keeps its payload bits. For C3
  // A9 one byte follows: C3 & 1F is 3, and 3 << 6 | 29 gives E9. C0 and C1 count as no lead, since
  // they could only start overlong forms.
  const int more = lead >= 0xF0 && lead < 0xF8 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
  char32_t sign = lead & (0x3Fu >> more);
  for (int i = 1; i <= more; ++i) {
    // Only the lead byte is skipped when a following byte is wrong, so the text after a broken
    // sign is still read. Past the end byte() gives 0, which fails here too.
    if ((byte(at + i) & 0xC0) != 0x80) return ++at, 0xFFFD;
    sign = sign << 6 | (byte(at + i) & 0x3F);
  }
  if (lead >= 0xF8 || more == 0) return ++at, 0xFFFD;
  at += more + 1;
  return sign > 0x10FFFF || (sign >= 0xD800 && sign < 0xE000) ? 0xFFFD : sign;
}

void writeText(std::string& out, std::string_view text) {
  const auto escape = [&](unsigned unit) { fmt::format_to(std::back_inserter(out), "\\u{:04X}", unit); };
  out += '"';
  for (std::size_t at = 0; at < text.size();) {
    const char c = text[at];
    if (c >= ' ' && c <= '~') {
      if (c == '"' || c == '\\') out += '\\';
      out += c;
      ++at;
    } else if (const std::size_t known = std::string_view("\n\r\t\f\b").find(c);
               known != std::string_view::npos) {
      // The two strings run in parallel: the place of the sign in the first picks its letter in
      // the second.
      out += '\\';
      out += "nrtfb"[known];
      ++at;
    } else if (static_cast<unsigned char>(c) < 0x80) {
      escape(static_cast<unsigned>(c));
      ++at;
    } else if (const char32_t sign = nextSign(text, at); sign >= 0x10000) {
      // Signs beyond 16 bits need a surrogate pair. For 1F600 the rest is F600: its upper bits 3D
      // give D83D, its lower ten bits 200 give DE00.
      escape(0xD800 + ((sign - 0x10000) >> 10));
      escape(0xDC00 + ((sign - 0x10000) & 0x3FF));
    } else {
      escape(sign);
    }
  }
  out += '"';
}

void writeNumber(std::string& out, double number) {
  // JSON has no form for infinity or NaN.
  if (!std::isfinite(number)) {
    out += "null";
    return;
  }
  const std::size_t start = out.size();
  // Fifteen digits hide the noise of binary fractions: 0.1 + 0.2 is written as 0.3.
  fmt::format_to(std::back_inserter(out), "{:.15G}", number);
  // Without a point or an exponent the number would be read back as a whole one and change its
  // kind; 1E+20 already has its mark.
  if (out.find_first_of(".E", start) == std::string::npos) out += ".0";
}

// Widening 0.1f directly would write 0.100000001490116. The detour through the shortest text of
// the float finds the double nearest to 0.1 instead.
void writeNumber(std::string& out, float number) {
  double shortest = number;
  const std::string text = fmt::format("{}", number);
  std::from_chars(text.data(), text.data() + text.size(), shortest);
  writeNumber(out, shortest);
}

void writeNumber(std::string& out, std::int64_t number) {
  fmt::format_to(std::back_inserter(out), "{}", number);
}

void writeNumber(std::string& out, std::uint64_t number) {
  const double rounded = static_cast<double>(number);
  // The range is tested first because the largest values round up to 2^64, which can't be cast
  // back. 9007199254740993 comes back as 9007199254740992, so it is quoted.
  const bool held = rounded < twoTo64 && static_cast<std::uint64_t>(rounded) == number;
  const char* quote = held ? "" : "\"";
  fmt::format_to(std::back_inserter(out), "{}{}{}", quote, number, quote);
}

std::int64_t signedOf(const Json& value) {
  constexpr auto most = std::numeric_limits<std::int64_t>::max(),
                 least = std::numeric_limits<std::int64_t>::min();
  // Only a double can lie outside int64. Inside the range asLong() decides, so a fraction such as
  // 2.5 still throws.
  if (value.kind() == Json::Kind::Double && value.asDouble() >= twoTo63) return most;
  if (value.kind() == Json::Kind::Double && value.asDouble() < -twoTo63) return least;
  return value.asLong();
}

std::uint64_t unsignedOf(const Json& value) {
  constexpr auto most = std::numeric_limits<std::uint64_t>::max();
  if (value.kind() == Json::Kind::Text) {
    const std::string& text = value.asText();
    std::uint64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be digits: "12a", "-1" and an empty text fail. Too many digits are no
    // failure but give the largest value.
    if (end != text.data() + text.size() || error == std::errc::invalid_argument)
      fail("the text is no number");
    return error == std::errc() ? number : most;
  }
  // From 2^63 up signedOf() would cap at the int64 maximum, so these doubles are cast here.
  // Everything else passes through it, and capped() turns a negative number into 0.
  if (value.kind() == Json::Kind::Double && value.asDouble() >= twoTo63) {
    return value.asDouble() < twoTo64 ? static_cast<std::uint64_t>(value.asDouble()) : most;
  }
  return capped<std::uint64_t>(signedOf(value));
}

}  // namespace json

// Builds the tree while the text is read. An open container stays where it is, because its parent
// doesn't grow before it is closed.
class Json::Builder {
 public:
  using number_integer_t = std::int64_t;
  Json top;

  bool null() { return place({}); }
  bool boolean(bool value) { return place(value); }
  bool number_integer(std::int64_t value) { return whole(value); }
  bool number_unsigned(std::uint64_t value) {
    // The parser reports whole numbers without a minus as unsigned. Taking them the signed way
    // gives the narrowest kind: 5 becomes Int, 3000000000 Long, and only values above int64 end as
    // Double.
    return std::in_range<std::int64_t>(value) ? whole(static_cast<std::int64_t>(value)) : place(value);
  }
  bool number_float(double value, const std::string&) { return place(value); }
  bool string(std::string& text) { return place(std::move(text)); }
  bool binary(std::vector<std::uint8_t>&) { return false; }
  bool start_object(std::size_t) { return open(Json::object()); }
  bool start_array(std::size_t) { return open(Json::array()); }
  bool end_array() { return close(); }
  bool end_object() {
    // Must come before close(), while open_.back() is still this object.
    dropRepeated(std::get<Members>(open_.back()->held_));
    return close();
  }
  bool key(std::string& name) {
    // The member starts out null; slot() then finds it as the last one, and the value moves in.
    std::get<Members>(open_.back()->held_).emplace_back(std::move(name), Json());
    return true;
  }
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception&) { return false; }

 private:
  Json& slot() {
    if (open_.empty()) return top;
    if (auto* entries = std::get_if<Array>(&open_.back()->held_)) return entries->emplace_back();
    return std::get<Members>(open_.back()->held_).back().second;
  }
  bool place(Json value) {
    slot() = std::move(value);
    return true;
  }
  bool whole(std::int64_t value) {
    return std::in_range<std::int32_t>(value) ? place(static_cast<std::int32_t>(value)) : place(value);
  }
  bool open(Json container) {
    // False stops the parser, and parse() reports a damaged document. 500 containers may be open
    // at once; the next one fails.
    if (open_.size() == maxDepth) return false;
    Json& place = slot();
    place = std::move(container);
    open_.push_back(&place);
    return true;
  }
  bool close() {
    open_.pop_back();
    return true;
  }
  // The last value of a repeated key holds, in the place of the first.
  void dropRepeated(Members& members) {
    // Sorted views find repeats without building a map for objects that have none. They aren't
    // read again once members are moved. With a: 1, b: 2, a: 3 the result is a: 3, b: 2.
    names_.clear();
    for (const Member& member : members) names_.push_back(member.first);
    std::sort(names_.begin(), names_.end());
    if (std::adjacent_find(names_.begin(), names_.end()) == names_.end()) return;
    std::unordered_map<std::string, std::size_t> places;
    Members kept;
    for (Member& member : members) {
      const auto [known, isNew] = places.try_emplace(member.first, kept.size());
      if (isNew) {
        kept.push_back(std::move(member));
      } else {
        kept[known->second].second = std::move(member.second);
      }
    }
    members = std::move(kept);
  }

  std::vector<Json*> open_;
  std::vector<std::string_view> names_;
};

Json::Json(std::uint64_t value) {
  if (std::in_range<std::int64_t>(value)) {
    held_ = static_cast<std::int64_t>(value);
  } else {
    held_ = static_cast<double>(value);
  }
}

Json Json::array(Array entries) {
  Json made;
  made.held_ = std::move(entries);
  return made;
}

Json Json::object(Members members) {
  Json made;
  made.held_ = std::move(members);
  return made;
}

Json Json::parse(std::string_view text) {
  // Blank text has to be caught here, because the parser would turn it down.
  if (text.find_first_not_of(" \t\r\n") == std::string_view::npos) return {};
  Builder builder;
  if (!nlohmann::json::sax_parse(text, &builder)) json::fail("the document is damaged");
  return std::move(builder.top);
}

std::string Json::write() const {
  std::string out;
  write(out);
  return out;
}

void Json::write(std::string& out) const {
  switch (kind()) {
    case Kind::Null:
      out += "null";
      break;
    case Kind::Bool:
      out += asBool() ? "true" : "false";
      break;
    case Kind::Int:
    case Kind::Long:
      json::writeNumber(out, asLong());
      break;
    case Kind::Double:
      json::writeNumber(out, asDouble());
      break;
    case Kind::Text:
      json::writeText(out, asText());
      break;
    case Kind::Array:
      JsonWriter::write(out, entries());
      break;
    case Kind::Object:
      // The writer is declared without a scope of its own, so this case must stay last: a later
      // label would jump past its construction.
      JsonWriter writer(out);
      for (const auto& [key, value] : members()) writer(key, value);
      writer.end();
  }
}

bool Json::asBool() const {
  if (auto* value = std::get_if<bool>(&held_)) return *value;
  wrongKind("a yes or no", kind());
}

std::int32_t Json::asInt() const {
  // Whole doubles are taken as well: 5.0 gives 5, while 5.5 throws.
  const std::int64_t wide = asLong();
  if (!std::in_range<std::int32_t>(wide)) json::fail("the number is too large");
  return static_cast<std::int32_t>(wide);
}

std::int64_t Json::asLong() const {
  switch (kind()) {
    case Kind::Int:
      return std::get<std::int32_t>(held_);
    case Kind::Long:
      return std::get<std::int64_t>(held_);
    case Kind::Double: {
      const double value = std::get<double>(held_);
      // The bounds come before the cast, which is undefined outside int64. NaN fails the
      // comparisons and is turned down like a fraction.
      if (value >= -twoTo63 && value < twoTo63 && value == std::floor(value))
        return static_cast<std::int64_t>(value);
      break;
    }
    default:
      break;
  }
  wrongKind("a whole number", kind());
}

double Json::asDouble() const {
  if (auto* value = std::get_if<double>(&held_)) return *value;
  if (!isNumber()) wrongKind("a number", kind());
  // A Long beyond 2^53 may be rounded here.
  return static_cast<double>(asLong());
}

const std::string& Json::asText() const {
  if (auto* value = std::get_if<std::string>(&held_)) return *value;
  wrongKind("a text", kind());
}

int Json::size() const {
  if (auto* entries = std::get_if<Array>(&held_)) return static_cast<int>(entries->size());
  if (auto* members = std::get_if<Members>(&held_)) return static_cast<int>(members->size());
  return 0;
}

const Json& Json::at(int index) const {
  const Array& all = entries();
  if (index < 0 || index >= size()) json::fail("the list has no such entry");
  return all[index];
}

const Json::Array& Json::entries() const {
  if (auto* entries = std::get_if<Array>(&held_)) return *entries;
  wrongKind("a list", kind());
}

void Json::push(Json value) {
  if (isNull()) held_ = Array();
  auto* entries = std::get_if<Array>(&held_);
  if (!entries) wrongKind("a list", kind());
  entries->push_back(std::move(value));
}

bool Json::has(std::string_view key) const {
  return find(key) != nullptr;
}

const Json* Json::find(std::string_view key) const {
  if (auto* members = std::get_if<Members>(&held_)) {
    // Searches from the front, so of repeated keys given to object() the first is found.
    for (const Member& member : *members) {
      if (member.first == key) return &member.second;
    }
  }
  return nullptr;
}

const Json& Json::at(std::string_view key) const {
  if (const Json* found = find(key)) return *found;
  // Tells a tree of the wrong kind from an object that lacks the key.
  if (kind() != Kind::Object) wrongKind("an object", kind());
  json::fail(fmt::format("{} is missing", key));
}

Json& Json::operator[](std::string_view key) {
  if (const Json* found = find(key)) return const_cast<Json&>(*found);
  if (isNull()) held_ = Members();
  auto* members = std::get_if<Members>(&held_);
  if (!members) wrongKind("an object", kind());
  // The reference lasts until a member is added or removed, since the vector may then move its
  // members.
  return members->emplace_back(std::string(key), Json()).second;
}

const Json::Members& Json::members() const {
  if (auto* members = std::get_if<Members>(&held_)) return *members;
  wrongKind("an object", kind());
}

// Anything but an object gives false and doesn't throw.
bool Json::remove(std::string_view key) {
  auto* members = std::get_if<Members>(&held_);
  return members && std::erase_if(*members, [&](const Member& member) { return member.first == key; }) > 0;
}

}  // namespace engine
