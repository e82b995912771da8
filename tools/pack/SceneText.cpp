/*
 * Reads indented scene text into trees of objects with components, clips and animator states. A
 * file is first cut into nested lines and its pieces are collected; then the lines are walked,
 * with loops and conditions worked out on the way, and each object is filled from what stands
 * below it, where a piece is read anew at every use. Words takes one line apart from left to right
 * and looks parameters up through a chain of scopes. A mistake ends only the step it occurs in and
 * is gathered in mistakes_. Shared pieces must be handed to share() before the read() that uses
 * them.
 */
#include "SceneText.h"

#include <algorithm>
#include <cstring>
#include <set>

namespace tessarine {

// A line without its indent, comment and trailing blanks, and the deeper lines that follow it.
// When brackets join several lines, place is the first of them.
struct SceneText::Line {
  Place place;
  int indent = 0;
  std::string text;
  Lines below;
  std::string first() const { return text.substr(0, text.find(' ')); }
};

// The body is a copy of the lines, not worked out, so it outlives the text it came from and can be
// read with other parameters at each use.
struct SceneText::Piece {
  std::vector<SceneValue> place;                              // bare words of its line: size and such
  std::vector<std::string> needed;                            // parameters without a default
  std::vector<std::pair<std::string, std::string>> defaults;  // as written, since they may use those before
  Lines body;
  Place where;
};

// The parameters that a line can use.
struct SceneText::Scope {
  // Scopes live on the stack of the calls that read, and point only outwards, so none may be kept
  // after its call returns.
  const Scope* above = nullptr;
  std::map<std::string, SceneValue> names;
  // The object whose size "width" and "height" stand for; null at the top of a file.
  const SceneObject* around = nullptr;

  // The innermost scope wins, so a loop's name hides an equal one further out.
  const SceneValue* look(const std::string& name) const {
    const auto found = names.find(name);
    if (found != names.end()) return &found->second;
    return above ? above->look(name) : nullptr;
  }
};

namespace {

// Words that can't begin an object's line as they stand. In quotes they can, because the line's
// first word then begins with the quote.
const std::set<std::string> keywords = {"for",      "if",       "else",   "piece", "clip",
                                        "animator", "pictures", "sounds", "state"};

bool isNameLetter(char letter) {
  return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
}

// The numbers of "10,-20" or "300x80"; none when it is something else.
std::vector<float> numbers(const std::string& text, char between) {
  std::vector<float> found;
  // The "<=" puts an empty part to the test too: "10," is read as "10" and "", not as one number.
  // Past the last part, at is size + 1 and the loop ends.
  for (std::size_t at = 0; at <= text.size();) {
    const auto end = std::min(text.find(between, at), text.size());
    double number = 0;
    if (!isNumber(text.substr(at, end - at), &number)) return {};
    found.push_back(static_cast<float>(number));
    at = end + 1;
  }
  return found;
}

}  // namespace

// ---- SceneObject ----

void SceneComponent::set(const std::string& name, SceneValue value) {
  // A later value replaces the earlier one in its old position, so a use of a piece can override
  // the piece's fields without changing their order.
  for (SceneField& field : fields) {
    if (field.name == name) {
      field.value = std::move(value);
      return;
    }
  }
  fields.push_back({name, std::move(value)});
}

// Naming a class twice gives the same component, which is how later lines add to one that a piece
// has made. Ask again rather than keep the reference, since adding another component may move
// them.
SceneComponent& SceneObject::component(const std::string& className, const Place& where) {
  for (SceneComponent& component : components) {
    if (component.className == className) return component;
  }
  components.push_back({className, true, {}, where});
  return components.back();
}

// Goes down one name at a time: "a/b/c" looks for "a" here, then for "b/c" in it. Only the first
// child of a name is entered; a namesake after it isn't tried.
SceneObject* SceneObject::find(const std::string& path) {
  const std::string first = path.substr(0, path.find('/'));
  for (const auto& child : children) {
    if (child->name != first) continue;
    return first.size() == path.size() ? child.get() : child->find(path.substr(first.size() + 1));
  }
  return nullptr;
}

// ---- words of a line ----

class SceneText::Words {
 public:
  Words(const std::string& text, const Scope& scope, const Place& place)
      : text_(text), scope_(scope), place_(place) {}
  const Place& place() const { return place_; }

  // Skips blanks as a side effect, so that at_ stands on the start of a word afterwards. The other
  // readers count on that.
  bool end() {
    while (at_ < text_.size() && text_[at_] == ' ') ++at_;
    return at_ == text_.size();
  }
  // The next word as it stands, without taking it.
  std::string peek() {
    if (end()) return {};
    return text_.substr(at_, text_.find(' ', at_) - at_);
  }
  // Compares the whole word: take("+") leaves "+Text" alone. Nothing but blanks is passed over
  // when it returns false.
  bool take(const std::string& word) {
    if (peek() != word) return false;
    at_ += word.size();
    return true;
  }
  std::string rest() { return end() ? "" : text_.substr(at_); }

  // The name before a "=", if that comes next.
  std::string key() {
    // "size=30" gives "size" and leaves the cursor on "30". Without a key the cursor stays at the
    // word, so a caller can go on to read it as a value. "a==b" is a comparison and no key.
    if (end()) return {};
    auto after = at_;
    while (after < text_.size() && isNameLetter(text_[after])) ++after;
    if (after == at_ || after >= text_.size() || text_[after] != '=' || text_.compare(after, 2, "==") == 0)
      return {};
    const std::string name = text_.substr(at_, after - at_);
    at_ = after + 1;
    return name;
  }

  // The next value as it stands, to be worked out later.
  std::string written() {
    // Starts right behind the "=", without skipping blanks, and ends at the first blank outside
    // quotes and brackets: from "[1 2] b=3" it takes "[1 2]".
    const auto start = at_;
    bool quote = false;
    for (int depth = 0; at_ < text_.size() && (quote || depth > 0 || text_[at_] != ' '); ++at_) {
      const char letter = text_[at_];
      if (letter == '"') quote = !quote;
      if (!quote) depth += letter == '(' || letter == '[' ? 1 : letter == ')' || letter == ']' ? -1 : 0;
    }
    return text_.substr(start, at_ - start);
  }

  // The first letter decides the form. The letters of closing also end a bare word, as "]" must
  // within a list.
  SceneValue value(const char* closing = "") {
    // Must be found out before end(), which skips the very blank that tells "size= 30" from
    // "size=30".
    const bool named = at_ > 0 && at_ < text_.size() && text_[at_] == ' ' && text_[at_ - 1] == '=';
    if (end()) throw Mistake(place_, "something is missing at the end of the line");
    if (named) throw Mistake(place_, "a value is missing before \"" + peek() + "\"");
    switch (text_[at_]) {
      case '"':
        return quoted();
      case '[':
        return list();
      case '(':
        return record();
      default:
        return bare(closing);
    }
  }

  // Puts parameters and arithmetic into a text.
  SceneValue substitute(const std::string& raw, SceneValue::Kind kind) {
    // Handles "$name", "$(...)" and "$$", which stands for one "$". Before anything else, or at
    // the end, a "$" is kept as it is.
    std::string text;
    for (std::size_t at = 0; at < raw.size(); ++at) {
      if (raw[at] != '$' || at + 1 == raw.size()) {
        text += raw[at];
        continue;
      }
      SceneValue value;
      auto end = at + 1;
      if (raw[end] == '$') {
        text += '$';
        at = end;
        continue;
      }
      if (raw[end] == '(') {
        // Counts brackets to find the one that closes: "$((1+2)*3)" hands "(1+2)*3" to evaluate.
        for (int depth = 0; end < raw.size(); ++end) {
          depth += raw[end] == '(' ? 1 : raw[end] == ')' ? -1 : 0;
          if (depth == 0) break;
        }
        if (end == raw.size()) throw Mistake(place_, "a \")\" is missing");
        value = evaluate(raw.substr(at + 2, end - at - 2), look(), place_);
        ++end;
      } else if (std::isalpha(static_cast<unsigned char>(raw[end]))) {
        while (end < raw.size() && isNameLetter(raw[end])) ++end;
        // The longest run of name letters is the name, so "$i_b" asks for "i_b", not for "i".
        const std::string name = raw.substr(at + 1, end - at - 1);
        const SceneValue* found = look()(name);
        if (!found) throw Mistake(place_, "there is no parameter \"" + name + "\"");
        value = *found;
      } else {
        text += '$';
        continue;
      }
      // A bare word that is just one parameter keeps that value's own kind. In quotes, or beside
      // other letters, the value is written out as text.
      if (at == 0 && end == raw.size() && kind == SceneValue::Kind::Word) return value;  // whole: lists too
      text += value.write();
      // The loop adds one more. In "x$i,0" the name ends before the comma at 3, so at becomes 2
      // and the comma is read next.
      at = end - 1;
    }
    return {kind, std::move(text), {}, {}, place_};
  }

  Look look() const {
    // Parameters go first, so one called "width" hides the object's. The size is the one set so
    // far, hence lines that change it count only for what is read later. The function refers to
    // this Words and must not outlive it.
    return [this](const std::string& name) -> const SceneValue* {
      if (const SceneValue* found = scope_.look(name)) return found;
      if (scope_.around && (name == "width" || name == "height")) {
        const engine::Vec2 size = scope_.around->size;
        size_ = SceneValue::word(numberText(name == "width" ? size.x : size.y), place_);
        return &size_;
      }
      return nullptr;
    };
  }

 private:
  SceneValue bare(const char* closing) {
    const auto start = at_;
    for (int depth = 0; at_ < text_.size(); ++at_) {
      const char letter = text_[at_];
      // Blanks inside "(...)" belong to the word, so "$(a + b),0" stays whole. strchr also finds
      // the ending zero of closing, hence the extra test for a zero letter.
      if (depth == 0 && (letter == ' ' || (std::strchr(closing, letter) && letter != '\0'))) break;
      depth += letter == '(' ? 1 : letter == ')' ? -1 : 0;
      // A stray ")" must not take the count below 0, or the blank that ends the word would be
      // missed.
      if (depth < 0) depth = 0;
    }
    return substitute(text_.substr(start, at_ - start), SceneValue::Kind::Word);
  }
  SceneValue quoted() {
    std::string raw;
    // Backslashes are resolved before parameters are put in, so "\$" doesn't keep a "$" from being
    // read as a parameter; "$$" does.
    for (++at_; at_ < text_.size() && text_[at_] != '"'; ++at_) {
      if (text_[at_] != '\\' || at_ + 1 == text_.size()) {
        raw += text_[at_];
        continue;
      }
      const char escaped = text_[++at_];
      raw += escaped == 'n' ? '\n' : escaped == 't' ? '\t' : escaped;
    }
    if (at_ == text_.size()) throw Mistake(place_, "a quote is missing");
    ++at_;
    return substitute(raw, SceneValue::Kind::Text);
  }
  SceneValue list() {
    SceneValue all = SceneValue::list({}, place_);
    for (++at_; !end() && text_[at_] != ']';) {
      // Tells a list written here, which stays an entry of its own, from a parameter that holds
      // one. With more as [2 3], "[1 $more]" has three entries and "[1 [2 3]]" two.
      const bool written = text_[at_] == '[';
      SceneValue entry = value("]");
      if (entry.kind == SceneValue::Kind::List && !written) {  // a parameter that is a list
        for (SceneValue& inner : entry.entries) all.entries.push_back(std::move(inner));
      } else if (entry.kind == SceneValue::Kind::Word) {
        // One bare word may stand for several entries. A quoted text doesn't come here and is
        // always one entry.
        for (const std::string& word : countedWords(entry.text))
          all.entries.push_back(SceneValue::word(word, place_));
      } else {
        all.entries.push_back(std::move(entry));
      }
    }
    if (at_ == text_.size()) throw Mistake(place_, "a \"]\" is missing");
    ++at_;
    return all;
  }
  SceneValue record() {
    SceneValue all = SceneValue::record(place_);
    for (++at_; !end() && text_[at_] != ')';) {
      const std::string name = key();
      if (name.empty()) throw Mistake(place_, "a record is written (name=value name=value)");
      // Without ")" as closing, the last value of "(a=1 b=2)" would be read as "2)" and the record
      // would seem open.
      all.add(name, value(")"));
    }
    if (at_ == text_.size()) throw Mistake(place_, "a \")\" is missing");
    ++at_;
    return all;
  }

  // Only referred to: the line's text, the scope and the place must live longer than the Words.
  const std::string& text_;
  const Scope& scope_;
  const Place& place_;
  std::size_t at_ = 0;
  // Holds the last "width" or "height" that look() gave out. The pointer it returned shows the
  // newer value after the next such request, so copy what must last.
  mutable SceneValue size_;
};

// ---- lines ----

template <class F>
void SceneText::guarded(F&& step) {
  // What the step did before its mistake stays done, such as an object already added to its
  // parent. Exceptions of other types pass through.
  try {
    step();
  } catch (const Mistake& mistake) {
    mistakes_.emplace_back(mistake.what());
  }
}

SceneText::Lines SceneText::lines(const std::string& fileName, const std::string& text) {
  const auto file = std::make_shared<const std::string>(fileName);
  Lines top;
  // The lists still being filled, outermost first, each with its indent in indents. A list grows
  // only while it is the last one open, so the pointers to lists within its lines are dropped
  // before those lines can move.
  std::vector<Lines*> open{&top};
  std::vector<int> indents{0};
  int number = 0;
  for (std::size_t at = 0; at < text.size();) {
    Line line{{file, ++number}};
    int brackets = 0;
    bool quote = false;
    do {  // a list may go on over several lines
      const auto end = std::min(text.find('\n', at), text.size());
      for (; at < end; ++at) {
        const char letter = text[at];
        const bool blankBefore = line.text.empty() || line.text.back() == ' ';
        // A comment needs a blank or the line's start before its "#" and a blank or the line's end
        // after it. So "#ff0000" is an ordinary word.
        if (!quote && letter == '#' && blankBefore && (at + 1 == end || text[at + 1] == ' ')) break;
        if (letter == '"' && (at == 0 || text[at - 1] != '\\')) quote = !quote;
        if (!quote && (letter == '[' || letter == '(')) ++brackets;
        if (!quote && (letter == ']' || letter == ')')) --brackets;
        if (letter == '\t') mistakes_.push_back(line.place.text() + ": indent with blanks, not with tabs");
        // Drops the carriage return, so that files with Windows line ends read the same.
        if (letter != '\r') line.text += letter;
      }
      at = end + 1;
      // The blank keeps the last word of one line apart from the first of the next, and the number
      // moves on with the text.
      if (brackets > 0 && at < text.size()) {
        line.text += ' ';
        ++number;
      }
    } while (brackets > 0 && !quote && at < text.size());
    // For a line of blanks only, find_last_not_of gives npos; plus 1 that is 0, and the whole text
    // goes.
    line.text.erase(line.text.find_last_not_of(' ') + 1);
    line.indent = static_cast<int>(std::min(line.text.find_first_not_of(' '), line.text.size()));
    line.text.erase(0, line.indent);
    if (line.text.empty()) continue;

    while (open.size() > 1 && line.indent < indents.back()) {
      open.pop_back();
      indents.pop_back();
    }
    // A deeper indent opens the lines below the previous one, if that has none yet. With indents
    // 0, 4, 2 the third line goes back to level 0, whose last line already has one below it: that
    // is a mistake, but the line is still kept at level 0.
    if (line.indent > indents.back() && !open.back()->empty() && open.back()->back().below.empty()) {
      open.push_back(&open.back()->back().below);
      indents.push_back(line.indent);
    } else if (line.indent != indents.back()) {
      mistakes_.push_back(line.place.text() + ": this line is indented like none above it");
    }
    open.back()->push_back(std::move(line));
  }
  return top;
}

void SceneText::collectPieces(const Lines& lines, Pieces& pieces) {
  // Looks only at the lines given, not below them, so a piece inside a condition or an object
  // isn't collected. Since this runs before objects are read, a piece may be used above the place
  // where it is written.
  for (const Line& line : lines) {
    if (line.first() != "piece") continue;
    guarded([&] {
      auto piece = std::make_shared<Piece>();
      piece->where = line.place;
      piece->body = line.below;
      // No parameters exist yet, so the placing words of a piece can't use any. Defaults are only
      // copied here and may.
      const Scope nothing;
      Words words(line.text, nothing, line.place);
      words.take("piece");
      const std::string name = words.peek();
      if (name.empty()) throw Mistake(line.place, "a piece needs a name");
      words.take(name);
      while (!words.end()) {
        if (const std::string parameter = words.key(); !parameter.empty()) {
          piece->defaults.emplace_back(parameter, words.written());
          continue;
        }
        const std::string word = words.peek();
        SceneValue value = words.value();
        // A word that begins like a name is a parameter the user must give. "300x80" and "-10,0"
        // don't, so they place the object, as do the two words excepted here. In "piece Card title
        // 300x80", "title" is needed and "300x80" is the size.
        if (isNameLetter(word[0]) && !std::isdigit(static_cast<unsigned char>(word[0])) && word != "hidden" &&
            word != "stretch") {
          piece->needed.push_back(word);
        } else {
          piece->place.push_back(std::move(value));
        }
      }
      // Parameters may go on below, before anything else.
      for (Lines& body = piece->body; !body.empty(); body.erase(body.begin())) {
        // Lines that consist of name=value are taken out of the body; the first that doesn't begin
        // so ends the parameters and stays. Otherwise usePiece would read them again as fields of
        // the object.
        Words more(body.front().text, nothing, body.front().place);
        std::string parameter = more.key();
        if (parameter.empty()) break;
        for (; !parameter.empty(); parameter = more.key()) {
          piece->defaults.emplace_back(parameter, more.written());
        }
        if (!more.end()) throw Mistake(more.place(), "can't read \"" + more.rest() + "\" here");
      }
      // The first piece of a name stays and the second is reported. The check is within one map,
      // so a file's own piece may bear the name of a shared one.
      const auto [known, added] = pieces.emplace(name, piece);
      if (!added) {
        throw Mistake(line.place,
                      "piece \"" + name + "\" is known already, from " + known->second->where.text());
      }
    });
  }
}

// Calls `use` for each line, with repetitions and conditions worked out.
template <class F>
void SceneText::each(const Lines& lines, const Scope& scope, F&& use) {
  // Starts as true, so an else without an if before it is skipped. In "if A", "else if B", "else"
  // it remains true from the first branch taken, which skips the rest. Every nested list of lines
  // has its own.
  bool taken = true;  // of the if before an else
  for (const Line& line : lines) {
    guarded([&] {
      const std::string first = line.first();
      if (first == "for") {
        repeat(line, scope, use);
      } else if (first == "if" || first == "else") {
        if (first == "else" && taken) return;
        Words words(line.text, scope, line.place);
        words.take("else");
        const bool tests = words.take("if");
        // A plain else has no test and is taken whenever it gets this far.
        taken = !tests || isTrue(evaluate(words.rest(), words.look(), line.place));
        if (taken) each(line.below, scope, use);
      } else {
        use(line, scope);
      }
    });
  }
}

template <class F>
void SceneText::repeat(const Line& line, const Scope& scope, F&& use) {
  Words words(line.text, scope, line.place);
  words.take("for");
  std::vector<std::string> names;
  // Ends at "in" or at the end of the line. Without an "in" all words become names and nothing is
  // left, which the check below reports.
  while (!words.end() && !words.take("in")) {
    std::string name = words.peek();
    words.take(name);
    if (name.ends_with(',')) name.pop_back();
    names.push_back(name);
  }
  if (names.empty() || names.size() > 3 || words.end()) {
    throw Mistake(line.place, "write \"for NAME in VALUES\" or \"for INDEX, NAME in VALUES\"");
  }
  std::vector<SceneValue> values, seconds;  // the latter of a record, whose names are the values
  while (!words.end()) {
    // Values in a row are joined: "1 2 [3 4]" makes four rounds. From a record the names become
    // the values and its entries the seconds.
    SceneValue value = words.value();
    if (value.kind == SceneValue::Kind::List) {
      for (SceneValue& entry : value.entries) values.push_back(std::move(entry));
    } else if (value.kind == SceneValue::Kind::Word) {
      for (const std::string& word : countedWords(value.text))
        values.push_back(SceneValue::word(word, line.place));
    } else if (value.kind == SceneValue::Kind::Record) {
      for (const std::string& name : value.names) values.push_back(SceneValue::word(name, line.place));
      for (SceneValue& entry : value.entries) seconds.push_back(std::move(entry));
    } else {
      values.push_back(std::move(value));
    }
  }
  // Only records fill both lists, so a plain word among them makes the sizes differ.
  if (names.size() == 3 && seconds.size() != values.size()) {
    throw Mistake(line.place, "three names want a record: for INDEX, NAME, VALUE in (a=1 b=2)");
  }
  for (std::size_t i = 0; i < values.size(); ++i) {
    // A new scope for each round, so nothing is left over from the one before; around is passed on
    // so that "width" still means the same object.
    Scope inner{&scope, {}, scope.around};
    if (names.size() > 1) inner.names[names[0]] = SceneValue::word(std::to_string(i), line.place);
    // The index is 0 for a single name and 1 otherwise. "for i, name in a b" sets i=0 and name=a,
    // then i=1 and name=b.
    inner.names[names[names.size() > 1]] = values[i];
    if (names.size() == 3) inner.names[names[2]] = seconds[i];
    each(line.below, inner, use);
  }
}

// ---- objects ----

namespace {

// What a word between an object's name and its components says.
void place(SceneObject& object, const SceneValue& value, const Place& where) {
  // Later words overwrite earlier ones, which lets a use of a piece move or resize it. A position
  // of two numbers also sets z back to 0.
  if (value.text == "hidden") {
    object.hidden = true;
  } else if (value.text == "shown") {
    object.hidden = false;
  } else if (value.text == "stretch") {
    object.edges = {0, 0, 0, 0};
  } else if (const auto at = numbers(value.text, ','); at.size() == 2 || at.size() == 3) {
    object.position = {at[0], at[1], at.size() == 3 ? at[2] : 0};
  } else if (const auto size = numbers(value.text, 'x'); size.size() == 2) {
    object.size = {size[0], size[1]};
  } else {
    throw Mistake(where, "can't read \"" + value.write() + "\" here: components begin with \"+\"");
  }
}

// Returns false for a name that isn't a field of objects, so that each caller can say in its own
// words what was expected. A known name with a wrong count of numbers throws instead.
bool place(SceneObject& object, const SceneField& field, const Place& where) {
  const auto wanted = [&](std::initializer_list<std::size_t> counts) {
    std::vector<float> found = numbers(field.value.text, ',');
    if (std::find(counts.begin(), counts.end(), found.size()) == counts.end()) {
      throw Mistake(where, "\"" + field.value.write() + "\" is no " + field.name);
    }
    return found;
  };
  if (field.name == "scale") {
    const auto scale = wanted({1, 2, 3});
    // "2" scales x and y alike and gives 2, 2, 1; "2,3" gives 2, 3, 1.
    object.scale = {scale[0], scale.size() > 1 ? scale[1] : scale[0], scale.size() > 2 ? scale[2] : 1};
  } else if (field.name == "angle") {
    object.angle = wanted({1})[0];
  } else if (field.name == "pivot") {
    const auto pivot = wanted({2});
    object.pivot = {pivot[0], pivot[1]};
  } else if (field.name == "anchor") {
    const auto anchor = wanted({2});
    object.anchor = {anchor[0], anchor[1]};
  } else if (field.name == "stretch") {
    const auto edges = wanted({4});
    object.edges = {edges[0], edges[1], edges[2], edges[3]};
  } else {
    return false;
  }
  return true;
}

}  // namespace

// Reads the lines below an object. Those of the form name=value go to the component className, the
// last one named on the object's line, or to the object itself when it is empty.
void SceneText::fill(const Lines& below, const Scope& outer, SceneObject& object,
                     const std::string& className) {
  // From here on "width" and "height" are those of this object. On the object's own line they are
  // still its parent's, as that was read with the outer scope.
  const Scope scope{&outer, {}, &object};
  each(below, scope, [&](const Line& line, const Scope& inner) {
    const std::string first = line.first();
    Words words(line.text, inner, line.place);
    if (first == "+") {
      readComponents(words, line, object, line.below, inner);
    } else if (first == ":") {
      words.take(":");
      const std::string piece = words.value().write();
      // A copy, since readHead removes the lines that it uses as parameters; the rest goes to
      // readComponents.
      Lines below = line.below;
      Head head = readHead(words, inner, true, below);
      usePiece(piece, std::move(head), object, line.place);
      readComponents(words, line, object, below, inner);
    } else if (first == "clip") {
      readClip(line, inner, object);
    } else if (first == "animator") {
      each(line.below, inner, [&](const Line& state, const Scope& at) { readState(state, at, object); });
    } else if (readNames(words)) {
      return;
    } else if (keywords.contains(first)) {
      throw Mistake(line.place, "\"" + first + "\" has no place here; an object of that name goes in quotes");
    } else if (std::string key = words.key(); !key.empty()) {
      for (; !key.empty(); key = words.key()) {
        SceneField field{key, words.value()};
        if (!className.empty()) {
          object.component(className, line.place).set(key, std::move(field.value));
        } else if (!place(object, field, line.place)) {
          throw Mistake(line.place, "an object has no \"" + key + "\"; fields belong to a component");
        }
      }
      if (!words.end()) throw Mistake(line.place, "can't read \"" + words.rest() + "\" here");
    } else {
      // Starts anew on the line with Words of its own, so it doesn't matter how far the ones here
      // have read.
      readObject(line, inner, object);
    }
  });
}

// What stands between a name and the components. Parameters of a piece may go on below, before anything else.
SceneText::Head SceneText::readHead(Words& words, const Scope& scope, bool ofPiece, Lines& below) {
  Head head;
  const auto read = [&](Words& line) {
    while (!line.end() && line.peek() != "+") {
      const std::string key = line.key();
      if (key.empty()) {
        head.bare.push_back(line.value());
      } else {
        head.given.push_back({key, line.value()});
      }
    }
  };
  read(words);
  // Goes on below only if the line itself is used up. When a "+" follows there, the lines below
  // are fields of that component.
  while (ofPiece && words.end() && !below.empty()) {
    const Line& next = below.front();
    // Tried with Words of its own, because key() would take the name that read() needs.
    if (Words(next.text, scope, next.place).key().empty()) break;
    Words more(next.text, scope, next.place);
    read(more);
    // Only now, since next and more refer to the line that is removed.
    below.erase(below.begin());
  }
  return head;
}

void SceneText::readObject(const Line& line, const Scope& scope, SceneObject& parent) {
  Words words(line.text, scope, line.place);
  SceneObject* object = nullptr;
  // Judged by the raw text, so a name in quotes that begins with "/" makes a new object instead of
  // looking for one.
  const bool known = line.text[0] == '/';
  const std::string name = words.value().write();
  if (known) {
    // Finds only what has been made so far, so the line must stand after the object, or after the
    // piece that brings it.
    object = parent.find(name.substr(1));
    if (!object) throw Mistake(line.place, "there is no object \"" + name.substr(1) + "\" yet");
  } else {
    parent.children.push_back(std::make_unique<SceneObject>());
    // The child is held by a unique_ptr, so this pointer stays good when the list of children
    // grows.
    object = parent.children.back().get();
    object->name = name;
    object->place = line.place;
  }

  std::string piece;
  if (words.take(":")) piece = words.value().write();
  Lines below = line.below;
  Head head = readHead(words, scope, !piece.empty(), below);
  if (!piece.empty()) {
    usePiece(piece, std::move(head), *object, line.place);
  } else {
    for (const SceneValue& value : head.bare) place(*object, value, line.place);
    for (const SceneField& field : head.given) {
      if (!place(*object, field, line.place)) {
        throw Mistake(line.place,
                      "an object has no \"" + field.name + "\"; fields follow a component, after \"+\"");
      }
    }
  }
  // Comes after the piece, so components on this line and fields below it change what the piece
  // has set.
  readComponents(words, line, *object, below, scope);
}

// "+ Text size=30 + Button", and what stands below that line.
void SceneText::readComponents(Words& words, const Line& line, SceneObject& object, const Lines& below,
                               const Scope& scope) {
  std::string last;
  // Guarded by itself, so that the lines below are still read after a mistake among the
  // components. They then belong to the last component whose name was read.
  guarded([&] {
    while (words.take("+")) {
      last = words.value().write();
      SceneComponent& component = object.component(last, line.place);
      while (!words.end() && words.peek() != "+") {
        if (const std::string key = words.key(); !key.empty()) {
          component.set(key, words.value());
        } else if (words.take("off")) {
          component.enabled = false;
        } else {
          throw Mistake(line.place, "can't read \"" + words.peek() + "\": fields are written name=value");
        }
      }
    }
  });
  fill(below, scope, object, last);
}

void SceneText::usePiece(const std::string& name, Head head, SceneObject& object, const Place& where) {
  std::vector<SceneField>& given = head.given;
  const auto own = own_.find(name);
  // A piece of the files being read goes before a shared one of the same name.
  const auto found = own != own_.end() ? own : shared_.find(name);
  if (own == own_.end() && found == shared_.end()) throw Mistake(where, "there is no piece \"" + name + "\"");
  const Piece& piece = *found->second;
  // depth_ counts the pieces now being filled. A piece may use itself under a condition that ends;
  // the limit stops one that doesn't before the stack runs out.
  if (depth_ > 50) throw Mistake(where, "piece \"" + name + "\" uses itself without end");

  // The piece's own words first, so those of the use override them. Both come before the defaults,
  // which may ask for the final "width" and "height".
  for (const SceneValue& value : piece.place) place(object, value, piece.where);
  for (const SceneValue& value : head.bare) place(object, value, where);
  // Built on the values given to read(), not on the scope of the use: a piece can't see the loop
  // names around it and must be given them as parameters.
  Scope scope{given_, {}, &object};
  for (const std::string& parameter : piece.needed) {
    const auto at =
        std::find_if(given.begin(), given.end(), [&](auto& field) { return field.name == parameter; });
    if (at == given.end()) throw Mistake(where, "piece \"" + name + "\" needs " + parameter + "=");
    scope.names[parameter] = std::move(at->value);
    // Taken out of given, so that only what no parameter has claimed is left for the object's
    // fields below.
    given.erase(at);
  }
  // In the order written, after the needed ones. With "w=10 h=$w", a use with w=30 makes h 30,
  // because w is already set when h is worked out.
  for (const auto& [parameter, written] : piece.defaults) {
    const auto at =
        std::find_if(given.begin(), given.end(), [&](auto& field) { return field.name == parameter; });
    if (at != given.end()) {
      scope.names[parameter] = std::move(at->value);
      given.erase(at);
    } else {
      scope.names[parameter] = Words(written, scope, piece.where).value();
    }
  }
  for (const SceneField& field : given) {
    // What is left may still be a field of any object, such as scale or angle, so a piece needn't
    // declare those.
    if (place(object, field, where)) continue;
    std::string known;
    for (const std::string& parameter : piece.needed) known += " " + parameter;
    for (const auto& [parameter, written] : piece.defaults) known += " " + parameter;
    throw Mistake(where, "piece \"" + name + "\" has no \"" + field.name + "\", only" +
                             (known.empty() ? " nothing" : known));
  }
  // fill catches the mistakes of its lines itself, so they don't keep the count from going down
  // again.
  ++depth_;
  fill(piece.body, scope, object);
  --depth_;
}

// ---- animation ----

namespace {

// What a track can change. readTrack also uses the list to tell a path from a value, so adding a
// word alters how a track that begins with a child of that name is read.
const std::vector<std::string> trackValues = {"x",     "y",     "z",      "angle",   "scalex", "scaley",
                                              "scale", "width", "height", "alpha",   "red",    "green",
                                              "blue",  "fill",  "active", "picture", "enabled"};

bool isTrackValue(const std::string& word) {
  return std::find(trackValues.begin(), trackValues.end(), word) != trackValues.end();
}

}  // namespace

void SceneText::readClip(const Line& line, const Scope& scope, SceneObject& object) {
  Words words(line.text, scope, line.place);
  words.take("clip");
  SceneValue clip = SceneValue::record(line.place);
  const SceneValue name = words.value();
  // The length must be a number as it stands or begin with "$", as a parameter does. Other words
  // are refused here, so "clip open loop" doesn't take "loop" for a length.
  if (words.end() || !isNumber(words.peek())) {
    if (words.end() || words.peek()[0] != '$')
      throw Mistake(line.place, "a clip is written \"clip NAME SECONDS\"");
  }
  const SceneValue length = words.value();
  SceneValue loops = SceneValue::word("no", line.place);
  while (!words.end()) {
    if (words.take("loop")) {
      loops.text = "yes";
    } else if (words.take("default")) {
      object.defaultClip = name.text;
    } else {
      throw Mistake(line.place, "a clip knows \"loop\" and \"default\", not \"" + words.peek() + "\"");
    }
  }
  clip.add("name", name).add("length", length).add("loops", loops);
  // The order of the entries matters: name 0, length 1, loops 2, tracks 3 and events 4. The lines
  // below, readTrack and the search for a known clip use these numbers.
  clip.add("tracks", SceneValue::list({}, line.place)).add("events", SceneValue::list({}, line.place));
  each(line.below, scope, [&](const Line& entry, const Scope& inner) {
    Words parts(entry.text, inner, entry.place);
    // A line that begins with a digit or "$(" is an event, as "0.5 Play"; others are tracks.
    const bool timed =
        std::isdigit(static_cast<unsigned char>(entry.text[0])) || entry.text.starts_with("$(");
    if (!timed) return readTrack(parts, clip);
    SceneValue event = SceneValue::record(entry.place);
    event.add("time", parts.value());
    event.add("method", parts.value());
    if (!parts.end()) event.add("argument", parts.value());
    if (!parts.end())
      throw Mistake(entry.place, "a method takes one argument; a text with blanks goes in quotes");
    clip.entries[4].entries.push_back(std::move(event));
  });
  // Stable, so events at the same time stay in the order written.
  std::stable_sort(clip.entries[4].entries.begin(), clip.entries[4].entries.end(), [](auto& a, auto& b) {
    double first = 0, second = 0;
    isNumber(a.entries[0].text, &first);
    isNumber(b.entries[0].text, &second);
    return first < second;
  });
  // A clip written again, below a piece that has it, takes its place.
  for (SceneValue& known : object.clips) {
    if (known.entries[0].text == name.text) {
      known = std::move(clip);
      return;
    }
  }
  object.clips.push_back(std::move(clip));
}

void SceneText::readTrack(Words& words, SceneValue& clip) {
  const Place where = words.place();
  SceneValue track = SceneValue::record(where);
  SceneValue first = words.value();
  std::string path;
  // A value's name is also taken for a path if another one follows: "scale 0:1" changes this
  // object's scale, "scale alpha 0:1" the alpha of a child called "scale". A "." stands for this
  // object and gives an empty path.
  if (!isTrackValue(first.text) || isTrackValue(words.peek())) {
    path = first.text == "." ? "" : first.text;
    first = words.end() ? SceneValue() : words.value();
  }
  if (!isTrackValue(first.text)) {
    std::string known;
    for (const std::string& value : trackValues) known += " " + value;
    throw Mistake(where, "a clip can't move \"" + first.text + "\", only" + known);
  }
  SceneValue curve = SceneValue::list({}, where), pictures = SceneValue::list({}, where);
  // These switch from one value to the next without any between, so they are stepped without the
  // word "step".
  bool stepped = first.text == "active" || first.text == "enabled" || first.text == "picture";
  while (!words.end()) {
    SceneValue key = words.value();
    if (key.text == "step") {
      stepped = true;
    } else if (key.text == "linear" || key.text == "smooth") {
      // Put in front of the times wherever it was written.
      curve.entries.insert(curve.entries.begin(), key);
    } else if (const auto colon = key.text.find(':'); colon == std::string::npos) {
      throw Mistake(where, "\"" + key.text + "\" is no time:value");
    } else {
      if (first.text == "picture") {
        // The curve holds numbers, so a picture's name goes into a list and its index takes its
        // place: "0:a 0.5:b" becomes "0:0 0.5:1" with the pictures a and b.
        pictures.entries.push_back(SceneValue::word(key.text.substr(colon + 1), where));
        key.text.replace(colon + 1, std::string::npos, std::to_string(pictures.entries.size() - 1));
      } else if (stepped && key.text.ends_with(":yes")) {
        key.text.replace(colon + 1, 3, "1");
      } else if (stepped && key.text.ends_with(":no")) {
        key.text.replace(colon + 1, 2, "0");
      }
      curve.entries.push_back(std::move(key));
    }
  }
  if (curve.entries.empty()) throw Mistake(where, "a track needs at least one time:value");
  track.add("path", SceneValue::quoted(path, where)).add("value", first);
  track.add("stepped", SceneValue::word(stepped ? "yes" : "no", where)).add("curve", std::move(curve));
  if (!pictures.entries.empty()) track.add("pictures", std::move(pictures));
  clip.entries[3].entries.push_back(std::move(track));
}

void SceneText::readState(const Line& line, const Scope& scope, SceneObject& object) {
  Words words(line.text, scope, line.place);
  if (!words.take("state")) throw Mistake(line.place, "an animator holds lines \"state NAME ...\"");
  SceneState state;
  state.place = line.place;
  state.name = words.value().write();
  // Where a bare word goes. In "state run from idle walk when moving", "from" sends idle and walk
  // to its list and "when" sends moving to the tests; before either of them a bare word is a
  // mistake.
  std::vector<std::string>* list = nullptr;
  while (!words.end()) {
    if (words.take("from")) {
      list = &state.from;
    } else if (words.take("when")) {
      list = &state.tests;
    } else if (words.take("while")) {
      list = &state.tests;
      state.falls = true;
    } else if (words.take("then")) {
      state.then = words.value().write();
      // "then" takes a single word, so a further bare one is refused instead of joining an earlier
      // list.
      list = nullptr;
    } else if (words.peek().starts_with("clip=") || words.peek().starts_with("speed=")) {
      const bool clip = words.key() == "clip";
      const SceneValue value = words.value();
      double speed = 0;
      if (clip) {
        state.clip = value.write();
      } else if (isNumber(value.text, &speed)) {
        state.speed = static_cast<float>(speed);
      } else {
        throw Mistake(line.place, "\"" + value.write() + "\" is no speed");
      }
    } else if (list) {
      list->push_back(words.value().write());
    } else {
      throw Mistake(line.place,
                    "a state knows from, when, while, then, clip= and speed=, not \"" + words.peek() + "\"");
    }
  }
  object.states.push_back(std::move(state));
}

// ---- files ----

void SceneText::share(const std::string& fileName, const std::string& text) {
  // Only the pieces are kept; other lines are passed over. They stay for every later read(), while
  // own_ is cleared each time.
  collectPieces(lines(fileName, text), shared_);
}

// Sounds and pictures that only code asks for.
bool SceneText::readNames(Words& words) {
  // Returns false with the line still unread if it is of another kind, so callers can go on with
  // the same Words. Needs contents_, which is set only during read().
  if (words.take("sounds")) {
    while (!words.end()) {
      for (const std::string& word : countedWords(words.value().text)) {
        contents_->sounds.push_back(SceneValue::word(word, words.place()));
      }
    }
    return true;
  }
  if (!words.take("pictures")) return false;
  while (!words.end()) {
    const std::string both = words.value().write();
    const auto equal = both.find('=');
    const auto names = countedWords(both.substr(0, equal));
    // Without "=" a picture has the name of its drawing. With it, both sides are counted out and
    // paired in order, so they must come to the same number.
    const auto drawings = equal == std::string::npos ? names : countedWords(both.substr(equal + 1));
    if (names.size() != drawings.size())
      throw Mistake(words.place(), "\"" + both + "\" counts differently far");
    for (std::size_t i = 0; i < names.size(); ++i) {
      contents_->pictures.push_back({names[i], SceneValue::word(drawings[i], words.place())});
    }
  }
  return true;
}

SceneContents SceneText::read(const std::vector<File>& files, std::map<std::string, SceneValue> given) {
  SceneContents contents;
  const Scope outermost{nullptr, std::move(given), nullptr};
  given_ = &outermost;
  contents_ = &contents;
  own_.clear();
  std::vector<Lines> all;
  // All files are gone through for pieces before any object is made, so a file may use a piece
  // from one that comes after it.
  for (const File& file : files) {
    all.push_back(lines(file.name, file.text));
    collectPieces(all.back(), own_);
  }
  for (std::size_t i = 0; i < files.size(); ++i) {
    // A parent for the time of reading, so that objects at the top are read like any others. It is
    // new for each file because the file's folder goes before the names.
    SceneObject tops;
    each(all[i], outermost, [&](const Line& line, const Scope& scope) {
      const std::string first = line.first();
      Words words(line.text, scope, line.place);
      // Collected above already, so not read again here.
      if (first == "piece") return;
      if (readNames(words)) return;
      if (keywords.contains(first) || first == "+" || first == ":" || first[0] == '/') {
        throw Mistake(line.place, "\"" + first + "\" has no place at the top of a file");
      } else {
        readObject(line, scope, tops);
      }
    });
    for (auto& top : tops.children) {
      top->name = files[i].folder + top->name;  // cut off again when the object is made
      contents.templates.push_back(std::move(top));
    }
  }
  // Both point to locals of this call and must not outlast it. The contents are returned even if
  // lines had mistakes; those are in mistakes_.
  given_ = nullptr;
  contents_ = nullptr;
  return contents;
}

}  // namespace tessarine
