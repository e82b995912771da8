#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace tessarine {

// Where something was written.
struct Place {
  std::shared_ptr<const std::string> file;
  int line = 0;
  std::string text() const { return (file ? *file : "?") + ":" + std::to_string(line); }
};

// Its text is the line that the author reads: file, line, reason.
struct Mistake : std::runtime_error {
  Mistake(const Place& place, const std::string& why) : std::runtime_error(place.text() + ": " + why) {}
};

// A value as a scene file writes it; what it means is known once a field asks for it.
struct SceneValue {
  enum class Kind { Word, Text, List, Record };  // Text was in quotes
  Kind kind = Kind::Word;
  std::string text;
  std::vector<SceneValue> entries;
  std::vector<std::string> names;  // of a record's entries
  Place place;

  static SceneValue word(std::string text, const Place& place) {
    return {Kind::Word, std::move(text), {}, {}, place};
  }
  static SceneValue quoted(std::string text, const Place& place) {
    return {Kind::Text, std::move(text), {}, {}, place};
  }
  static SceneValue list(std::vector<SceneValue> entries, const Place& place) {
    return {Kind::List, {}, std::move(entries), {}, place};
  }
  static SceneValue record(const Place& place) { return {Kind::Record, {}, {}, {}, place}; }
  SceneValue& add(std::string name, SceneValue value) {
    names.push_back(std::move(name));
    entries.push_back(std::move(value));
    return *this;
  }
  const SceneValue* find(const std::string& name) const;  // a record's entry, if it has it
  bool plain() const { return kind == Kind::Word || kind == Kind::Text; }
  std::string write() const;  // as a text: what `$name` puts into other text
};

bool isNumber(const std::string& text, double* number = nullptr);
std::string numberText(double number);  // shortest form: "3", "0.25"

// "a3..5" is a3, a4, a5; anything else is itself.
std::vector<std::string> countedWords(const std::string& word);

// Arithmetic over parameters; `look` gives none for a name that is no parameter.
using Look = std::function<const SceneValue*(const std::string& name)>;
SceneValue evaluate(const std::string& expression, const Look& look, const Place& place);
bool isTrue(const SceneValue& value);

}  // namespace tessarine
