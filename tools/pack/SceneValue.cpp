/*
 * Evaluates the arithmetic written in scene files and holds the helpers that read and write its
 * values. evaluate builds an Expression, which reads the text once from left to right: choice
 * calls any, any calls both, and so on down to single, so what is called later binds tighter.
 * Values travel between these steps as SceneValue, with numbers held as text, and all steps share
 * and move the one position at_. Names are looked up through the caller's Look. A Mistake thrown
 * at any depth ends the whole expression.
 */
#include "SceneValue.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <numbers>

namespace tessarine {

std::string SceneValue::write() const {
  if (plain()) return text;
  std::string all;
  for (const SceneValue& entry : entries) all += (all.empty() ? "" : " ") + entry.write();
  return all;
}

const SceneValue* SceneValue::find(const std::string& name) const {
  // names and entries run in parallel, so a position in one counts in the other. The pointer holds
  // until the record's entries change.
  const auto found = std::find(names.begin(), names.end(), name);
  return found == names.end() ? nullptr : &entries[found - names.begin()];
}

bool isNumber(const std::string& text, double* number) {
  double found = 0;
  // from_chars accepts no leading plus, so it is stepped over: "+2" reads as 2.
  const char* begin = text.data() + (text.starts_with('+') ? 1 : 0);
  const char* end = text.data() + text.size();
  const auto [at, error] = std::from_chars(begin, end, found);
  // The whole text has to be used up, so "3x" doesn't pass as 3, and "inf", which parses as a
  // double, is turned down too. On failure *number keeps its old value.
  if (error != std::errc() || at != end || !std::isfinite(found)) return false;
  if (number) *number = found;
  return true;
}

std::string numberText(double number) {
  // Six decimals hide the noise of binary fractions: 0.1 + 0.2 is written as 0.3. The next step
  // also turns -0 into 0, so no lone sign is written.
  number = std::round(number * 1e6) / 1e6;
  return fmt::format("{}", number == 0 ? 0.0 : number);
}

std::vector<std::string> countedWords(const std::string& word) {
  const auto dots = word.find("..");
  if (dots == std::string::npos || dots == 0) return {word};
  auto digits = dots;
  while (digits > 0 && std::isdigit(static_cast<unsigned char>(word[digits - 1]))) --digits;
  const std::string first = word.substr(digits, dots - digits), last = word.substr(dots + 2);
  const auto allDigits = [](const std::string& text) {
    // Six digits at most, so stoi can't overflow.
    return !text.empty() && text.size() < 7 &&
           std::all_of(text.begin(), text.end(), [](unsigned char letter) { return std::isdigit(letter); });
  };
  if (!allDigits(first) || !allDigits(last)) return {word};
  // A leading zero asks for equal width: a08..10 gives a08, a09, a10, while a8..10 gives a8, a9,
  // a10. A range that runs down, such as a5..3, gives no words at all.
  const std::size_t width = first.starts_with('0') ? first.size() : 0;
  std::vector<std::string> words;
  for (int i = std::stoi(first); i <= std::stoi(last); ++i) {
    words.push_back(word.substr(0, digits) + fmt::format("{:0{}}", i, width));
  }
  return words;
}

bool isTrue(const SceneValue& value) {
  // A list or record is true once it has an entry. Numbers count by value, so 0.0 is false like 0,
  // and a quoted "no" is as false as a bare one.
  if (!value.plain()) return !value.entries.empty();
  double number = 0;
  if (isNumber(value.text, &number)) return number != 0;
  return !value.text.empty() && value.text != "no" && value.text != "none" && value.text != "false";
}

namespace {

bool isWordLetter(char letter) {
  return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
}

class Expression {
 public:
  Expression(const std::string& text, const Look& look, const Place& place)
      : text_(text), look_(look), place_(place) {}

  SceneValue all() {
    SceneValue value = choice();
    // Text left over means that the grammar stopped early, as in "1 < 2 < 3", where compared takes
    // one sign.
    if (peek() != '\0') fail("can't read \"" + text_.substr(at_) + "\" in it");
    return value;
  }

 private:
  SceneValue choice() {
    SceneValue test = any();
    if (!take("?")) return test;
    // Both branches are worked out, whichever is chosen, since reading is what moves at_ past
    // them. A division by 0 in the branch not taken is still a mistake; the right sides of "and"
    // and "or" are treated alike.
    SceneValue yes = choice();
    if (!take(":")) fail("the \":\" of \"a ? b : c\" is missing");
    SceneValue no = choice();
    return isTrue(test) ? yes : no;
  }
  SceneValue any() {
    SceneValue left = both();
    while (takeWord("or")) {
      const SceneValue right = both();
      left = truth(isTrue(left) || isTrue(right));
    }
    return left;
  }
  SceneValue both() {
    SceneValue left = compared();
    while (takeWord("and")) {
      const SceneValue right = compared();
      left = truth(isTrue(left) && isTrue(right));
    }
    return left;
  }
  SceneValue compared() {
    // Covers a whole comparison: "not a == b" means not (a == b).
    if (takeWord("not")) return truth(!isTrue(compared()));
    SceneValue left = sum();
    if (take("==")) return truth(same(left, sum()));
    if (take("!=")) return truth(!same(left, sum()));
    // The longer signs come first, as "<" would match the front of "<=" and leave "=" behind.
    if (take("<=")) return truth(number(left) <= number(sum()));
    if (take(">=")) return truth(number(left) >= number(sum()));
    if (take("<")) return truth(number(left) < number(sum()));
    if (take(">")) return truth(number(left) > number(sum()));
    return left;
  }
  SceneValue sum() {
    SceneValue left = product();
    for (;;) {
      if (take("+")) {
        left = result(number(left) + number(product()));
      } else if (take("-")) {
        left = result(number(left) - number(product()));
      } else {
        return left;
      }
    }
  }
  SceneValue product() {
    SceneValue left = single();
    for (;;) {
      if (take("*")) {
        left = result(number(left) * number(single()));
      } else if (take("/")) {
        left = result(number(left) / divisor(single()));
      } else if (take("%")) {
        const double by = divisor(single());
        const double rest = std::fmod(number(left), by);
        // fmod keeps the sign of the left side. Here the rest moves up to 0 or more, so -1 % 5 is
        // 4 and an index can wrap round.
        left = result(rest < 0 ? rest + std::abs(by) : rest);
      } else {
        return left;
      }
    }
  }
  SceneValue single() {
    if (take("-")) return result(-number(single()));
    if (take("(") || take("$(")) {
      SceneValue inner = choice();
      close();
      return inner;
    }
    const char next = peek();
    if (next == '"') {
      const auto end = text_.find('"', at_ + 1);
      if (end == std::string::npos) fail("a quote is missing");
      SceneValue text = SceneValue::quoted(text_.substr(at_ + 1, end - at_ - 1), place_);
      at_ = end + 1;
      return text;
    }
    // Behind a $ the word must be a parameter. A bare word that is none stands for itself, so
    // color == red needs no quotes.
    if (next == '$') ++at_;
    const auto start = at_;
    const bool digits = std::isdigit(static_cast<unsigned char>(next)) || next == '.';
    while (at_ < text_.size() && (isWordLetter(text_[at_]) || (digits && text_[at_] == '.'))) ++at_;
    std::string word = text_.substr(start, at_ - start);
    if (word.empty()) fail("something is missing in it");
    if (digits) {
      if (!isNumber(word)) fail("\"" + word + "\" is no number");
      return SceneValue::word(word, place_);
    }
    const SceneValue* parameter = look_(word);
    // A bracket after a parameter with entries picks one of them. After other words it calls a
    // function, so a parameter min with a plain value leaves min(a, b) usable.
    if (take("(")) return parameter && !parameter->plain() ? entryOf(*parameter) : call(word);
    if (parameter) return *parameter;
    if (next == '$') fail("there is no parameter \"" + word + "\"");
    return SceneValue::word(word, place_);
  }
  SceneValue call(const std::string& name) {
    std::vector<SceneValue> given;
    if (!take(")")) {
      do given.push_back(choice());
      while (take(","));
      close();
    }
    const auto wants = [&](std::size_t count) {
      if (given.size() != count) fail(fmt::format("{} wants {} values", name, count));
    };
    if (name == "min" || name == "max") {
      wants(2);
      const double a = number(given[0]), b = number(given[1]);
      return result(name == "min" ? std::min(a, b) : std::max(a, b));
    }
    if (name == "count") {
      wants(1);
      return result(given[0].plain() ? (given[0].text.empty() ? 0 : 1)
                                     : static_cast<double>(given[0].entries.size()));
    }
    if (name == "pad") {
      wants(2);
      return SceneValue::word(
          fmt::format("{:0{}}", static_cast<int>(number(given[0])), static_cast<int>(number(given[1]))),
          place_);
    }
    if (name == "commas") {
      wants(1);
      std::string digits = given[0].text;
      if (!isNumber(digits)) return given[0];  // a word in a number's place
      // Works from the right: 1234567 becomes 1234,567 and then 1,234,567.
      for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, ",");
      return SceneValue::quoted(digits, place_);
    }
    static const std::vector<std::pair<std::string, double (*)(double)>> plain = {
        {"abs", [](double x) { return std::abs(x); }},
        {"floor", [](double x) { return std::floor(x); }},
        {"round", [](double x) { return std::round(x); }},
        {"sin", [](double x) { return std::sin(x * std::numbers::pi / 180); }},
        {"cos", [](double x) { return std::cos(x * std::numbers::pi / 180); }},
    };
    for (const auto& [known, function] : plain) {
      if (known != name) continue;
      wants(1);
      return result(function(number(given[0])));
    }
    fail("there is no function \"" + name + "\"");
  }
  // What a parameter holds: colors(i), pays(wild), jackpots(0, base).
  SceneValue entryOf(SceneValue held) {
    // Each comma goes one level deeper: jackpots(0, base) takes entry 0 of the list, then base of
    // that record. A plain value has no entries, so going on from one fails in placed.
    do {
      SceneValue inner = held.kind == SceneValue::Kind::Record ? named(held) : placed(held);
      held = std::move(inner);
    } while (take(","));
    close();
    return held;
  }
  // A word that names an entry stands for itself, even where a parameter is called so.
  SceneValue named(const SceneValue& record) {
    peek();
    auto end = at_;
    while (end < text_.size() && isWordLetter(text_[end])) ++end;
    if (const SceneValue* entry = record.find(text_.substr(at_, end - at_))) {
      at_ = end;
      return *entry;
    }
    // Otherwise the key is worked out: pays(symbol) with symbol set to wild finds wild.
    const SceneValue* entry = record.find(choice().write());
    if (!entry) fail("there is no such entry");
    return *entry;
  }
  SceneValue placed(const SceneValue& list) {
    const double index = number(choice());
    if (index < 0 || index >= static_cast<double>(list.entries.size()))
      fail(fmt::format("the list has no entry {}", index));
    // Counts from 0 and drops a fraction, so 1.5 takes entry 1.
    return list.entries[static_cast<std::size_t>(index)];
  }

  char peek() {
    while (at_ < text_.size() && text_[at_] == ' ') ++at_;
    return at_ < text_.size() ? text_[at_] : '\0';
  }
  bool take(std::string_view sign) {
    peek();
    if (text_.compare(at_, sign.size(), sign) != 0) return false;
    at_ += sign.size();
    return true;
  }
  bool takeWord(std::string_view word) {
    peek();
    const auto end = at_ + word.size();
    if (text_.compare(at_, word.size(), word) != 0) return false;
    // A letter or digit right behind means a longer word: "order" doesn't start with an "or".
    if (end < text_.size() && std::isalnum(static_cast<unsigned char>(text_[end]))) return false;
    at_ = end;
    return true;
  }
  void close() {
    if (!take(")")) fail("a \")\" is missing");
  }
  double number(const SceneValue& value) {
    double found = 0;
    if (!value.plain() || !isNumber(value.text, &found)) fail("\"" + value.write() + "\" is no number");
    return found;
  }
  double divisor(const SceneValue& value) {
    const double by = number(value);
    if (by == 0) fail("it divides by 0");
    return by;
  }
  bool same(const SceneValue& a, const SceneValue& b) {
    double left = 0, right = 0;
    // 1.0 equals 1 by value. Otherwise the written forms are compared, so quotes make no
    // difference.
    if (isNumber(a.write(), &left) && isNumber(b.write(), &right)) return left == right;
    return a.write() == b.write();
  }
  // Each result goes through numberText, so rounding happens at every step: 1 / 3 * 3 gives
  // 0.999999.
  SceneValue result(double number) { return SceneValue::word(numberText(number), place_); }
  SceneValue truth(bool value) { return SceneValue::word(value ? "yes" : "no", place_); }
  [[noreturn]] void fail(const std::string& why) { throw Mistake(place_, "\"" + text_ + "\": " + why); }

  const std::string& text_;
  const Look& look_;
  const Place& place_;
  std::size_t at_ = 0;
};

}  // namespace

SceneValue evaluate(const std::string& expression, const Look& look, const Place& place) {
  return Expression(expression, look, place).all();
}

}  // namespace tessarine
