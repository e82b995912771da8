/*
 * Maps C++ values to and from JSON, with the form chosen by type at compile time. A record's
 * single fields() function is handed either a JsonWriter or a JsonReader, and its chained calls
 * visit one key and value after the other. Nested records make a writer or reader of their own, so
 * the recursion follows the shape of the message. Writing appends straight to the text without a
 * tree, while reading needs a parsed tree that outlives the reader.
 */
#pragma once
// How messages are mapped onto Json by their fields; Json.h tells how a message lists them.
#include <array>
#include <limits>
#include <optional>

#include "engine/Json.h"

namespace engine {

namespace json {

// Pieces of written documents.
void writeText(std::string& out, std::string_view text);
void writeNumber(std::string& out, double number);
void writeNumber(std::string& out, float number);  // 0.1f as 0.1
void writeNumber(std::string& out, std::int64_t number);
void writeNumber(std::string& out, std::uint64_t number);  // quoted when a double cannot hold it
// A number beyond the range becomes the nearest inside it: a balance never wraps round.
std::int64_t signedOf(const Json& value);
std::uint64_t unsignedOf(const Json& value);  // also of text that is a number
template <class T, class Wide>
T capped(Wide wide) {
  // The cmp functions compare true values across signed and unsigned types, where a plain > could
  // take -1 for a huge number. For an 8-bit unsigned T, 300 gives 255 and -1 gives 0.
  constexpr auto most = std::numeric_limits<T>::max(), least = std::numeric_limits<T>::min();
  return std::cmp_greater(wide, most) ? most : std::cmp_less(wide, least) ? least : static_cast<T>(wide);
}
[[noreturn]] void fail(std::string_view what);  // throws JsonError: "json: " + what, digits left out
[[noreturn]] void failInside(std::string_view key, const JsonError& failure);

}  // namespace json

// Writes one object. The constructor opens the brace, but the destructor doesn't close it: end()
// must be called after the last field.
class JsonWriter {
 public:
  explicit JsonWriter(std::string& out) : out_(out) { out_ += '{'; }
  void end() { out_ += '}'; }
  template <class T>
  JsonWriter& operator()(std::string_view key, const T& value) {
    // The text itself tells whether a comma is due. A written value never ends in an opening
    // brace, as an empty object ends in a closing one and text in a quote.
    if (out_.back() != '{') out_ += ',';
    json::writeText(out_, key);
    out_ += ':';
    write(out_, value);
    return *this;
  }
  template <class T>
  static void write(std::string& out, const T& value);

 private:
  template <class List>
  static void writeList(std::string& out, const List& list);

  std::string& out_;
};

class JsonReader {
 public:
  // Throws when the tree is no object, null included. Only a reference to the members is kept.
  explicit JsonReader(const Json& tree) : members_(tree.members()) {}
  template <class T>
  JsonReader& operator()(std::string_view key, T& value) {
    if (const Json* found = find(key)) {
      // Fields read before a failure keep their new values.
      try {
        read(*found, value);
      } catch (const JsonError& failure) {
        json::failInside(key, failure);
      }
    }
    return *this;
  }
  template <class T>
  static void read(const Json& tree, T& value);

 private:
  // Answers mostly hold their keys in the declared order, so the search goes on where it ended.
  const Json* find(std::string_view key) {
    // Goes round the members once at most. With keys b, a and a search for a, then b, the first
    // passes b and stops after a; the second wraps to the start and finds b at once.
    for (std::size_t tried = 0; tried < members_.size(); ++tried) {
      if (next_ == members_.size()) next_ = 0;
      const Json::Member& member = members_[next_++];
      if (member.first == key) return &member.second;
    }
    return nullptr;
  }

  const Json::Members& members_;
  std::size_t next_ = 0;
};

namespace json {
template <class T>
concept Record = requires(T& record, JsonWriter& writer) {
  record.fields(writer);
};
template <class T>
inline constexpr bool isOptional = false;
template <class T>
inline constexpr bool isOptional<std::optional<T>> = true;
template <class T>
inline constexpr bool isList = false;
template <class T, class A>
inline constexpr bool isList<std::vector<T, A>> = true;
template <class T>
inline constexpr bool isFixedList = false;
template <class T, std::size_t N>
inline constexpr bool isFixedList<std::array<T, N>> = true;
}  // namespace json

template <class T>
void JsonWriter::write(std::string& out, const T& value) {
  if constexpr (std::is_same_v<T, Json>) {
    value.write(out);
  } else if constexpr (std::is_same_v<T, bool>) {
    // Must come before the integers: bool counts as an unsigned type and would be written as 1 or
    // 0.
    out += value ? "true" : "false";
  } else if constexpr (std::is_enum_v<T> || std::signed_integral<T>) {
    // Enums travel as their numbers, so renumbering one changes the documents.
    json::writeNumber(out, static_cast<std::int64_t>(value));
  } else if constexpr (std::unsigned_integral<T>) {
    json::writeNumber(out, static_cast<std::uint64_t>(value));
  } else if constexpr (std::floating_point<T>) {
    json::writeNumber(out, value);
  } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
    json::writeText(out, value);
  } else if constexpr (json::isOptional<T>) {
    // An empty optional still writes its key. The cast gives both branches the type void.
    value ? write(out, *value) : void(out += "null");
  } else if constexpr (json::isList<T> || json::isFixedList<T>) {
    writeList(out, value);
  } else {
    static_assert(json::Record<T>, "a message lists its fields: template <class V> void fields(V& v)");
    JsonWriter writer(out);
    const_cast<T&>(value).fields(writer);  // one list serves reading and writing; this only reads
    writer.end();
  }
}

template <class List>
void JsonWriter::writeList(std::string& out, const List& list) {
  out += '[';
  bool first = true;
  // Naming the entry type turns the proxies of std::vector<bool> into real bools; with auto the
  // proxy type would reach write().
  for (const typename List::value_type& entry : list) {
    if (!std::exchange(first, false)) out += ',';
    write(out, entry);
  }
  out += ']';
}

template <class T>
void JsonReader::read(const Json& tree, T& value) {
  if constexpr (std::is_same_v<T, Json>) {
    value = tree;
  } else if constexpr (std::is_same_v<T, bool>) {
    value = tree.asBool();
  } else if constexpr (std::is_enum_v<T>) {
    // Any int32 is taken, even one that no enumerator has; beyond that range it throws rather than
    // being capped.
    value = static_cast<T>(tree.asInt());
  } else if constexpr (std::signed_integral<T>) {
    value = json::capped<T>(json::signedOf(tree));
  } else if constexpr (std::unsigned_integral<T>) {
    value = json::capped<T>(json::unsignedOf(tree));
  } else if constexpr (std::floating_point<T>) {
    value = static_cast<T>(tree.asDouble());
  } else if constexpr (std::is_same_v<T, std::string>) {
    tree.isNull() ? value.clear() : void(value = tree.asText());
  } else if constexpr (json::isOptional<T>) {
    // emplace() starts afresh, so fields absent from the document get their defaults and not the
    // values held before.
    tree.isNull() ? value.reset() : read(tree, value.emplace());
  } else if constexpr (json::isList<T>) {
    value.clear();
    if (tree.isNull()) return;
    value.reserve(tree.entries().size());
    for (const Json& entry : tree.entries()) {
      // Read into a value of its own first, as std::vector<bool> has no entries to bind a
      // reference to. Its name hides the function, hence the full JsonReader::read below.
      typename T::value_type read{};
      JsonReader::read(entry, read);
      value.push_back(std::move(read));
    }
  } else if constexpr (json::isFixedList<T>) {
    // The length must match exactly, and null throws here, unlike for a growing list.
    if (tree.entries().size() != value.size()) json::fail("the list has another length");
    for (std::size_t i = 0; i < value.size(); ++i) read(tree.entries()[i], value[i]);
  } else {
    static_assert(json::Record<T>, "a message lists its fields: template <class V> void fields(V& v)");
    JsonReader reader(tree);
    value.fields(reader);
  }
}

template <class T>
std::string writeJson(const T& message) {
  std::string out;
  JsonWriter::write(out, message);
  return out;
}

template <class T>
void readJson(const std::same_as<Json> auto& tree, T& message) {
  JsonReader::read(tree, message);
}

template <class T>
bool readJson(std::string_view text, T& message) {
  const Json tree = Json::parse(text);
  // The text "null" counts as empty too; the message is then left untouched.
  if (tree.isNull()) return false;
  readJson(tree, message);
  return true;
}

}  // namespace engine
