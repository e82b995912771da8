/*
 * Turns parsed scene templates into trees of prototype objects and packs them into the bytes that
 * write() puts out. The constructor builds the trees before it writes any field, since a field may
 * point at an object of another template. A Writer then sits between the written value and the
 * codec of the field: the codec asks for what it needs, and the Writer parses it, hands it back
 * and records it. Clips and states first become ordinary component fields, so they take the same
 * path. Fields, shared bodies and pictures get numbers common to the templates, while objects,
 * components and classes are numbered within each template.
 */
#include "TemplatePacker.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "engine/Curve.h"
#include "engine/Draw.h"

namespace tessarine {

using engine::ClassInfo;
using engine::Component;
using engine::Object;
using engine::Prototypes;

// One template while it is packed. build() fills the root, components, objectNumbers and
// animation; writeObject() fills componentNumbers; the constructor sets bytes last, once the
// fields are written.
struct TemplatePacker::Template {
  std::string name;
  std::unique_ptr<Object> root;
  // The second pointer leads into the parsed scene or into animation below, so both must stay put
  // until writeFields() has run.
  std::vector<std::pair<Component*, const SceneComponent*>> components;  // in the order of the tree
  std::map<const Object*, int> objectNumbers;
  std::map<const Component*, int> componentNumbers;
  // A deque, because push_back leaves earlier elements where they are and components keeps
  // pointers to them.
  std::deque<SceneComponent> animation;  // what clips and states come to
  std::string bytes;
};

namespace {

std::string lower(std::string text) {
  // The letter goes in as unsigned char because std::tolower is undefined for negative values
  // other than EOF.
  std::transform(text.begin(), text.end(), text.begin(),
                 [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

// Gives at least one part, and keeps empty ones: "a:b" gives "a" and "b", "a:" gives "a" and "",
// and an empty text gives one empty part. Callers can thus tell a wrong form by the number of
// parts.
std::vector<std::string> split(const std::string& text, char between) {
  std::vector<std::string> parts;
  // The <= lets a separator at the very end still yield its empty last part; end + 1 passes the
  // size once the rest is taken, which ends the loop.
  for (std::size_t at = 0; at <= text.size();) {
    const auto end = std::min(text.find(between, at), text.size());
    parts.push_back(text.substr(at, end - at));
    at = end + 1;
  }
  return parts;
}

// Calls `use` for the object and all below it.
template <class F>
void walk(const Object& object, F&& use) {
  use(object);
  for (const auto& child : object.children()) walk(*child, use);
}

const Object& top(const Object& object) {
  const Object* found = &object;
  while (found->parent()) found = found->parent().get();
  return *found;
}

// A name is looked for below the object, then below its parent and so on, then anywhere.
Object* findObject(const Object& from, const std::string& path, const Place& place) {
  // Paths that start with "/" or ".." say exactly where to look, so a miss throws. A bare name
  // that is found nowhere gives null instead, which handler() needs in order to try the scene
  // next.
  if (path == ".") return const_cast<Object*>(&from);
  if (path.starts_with('/')) {
    if (auto found = top(from).find(path.substr(1))) return found.get();
    throw Mistake(place, "there is no object \"" + path + "\"");
  }
  if (path.starts_with("..")) {
    if (auto found = from.find(path)) return found.get();
    throw Mistake(place, "there is no object \"" + path + "\" from \"" + from.path() + "\"");
  }
  const std::string first = path.substr(0, path.find('/'));
  // Nearest wins: a match at a lower level hides those higher up. The level itself counts too, so
  // from inside "Panel" the path "Panel/Title" finds the Title below that Panel.
  for (const Object* level = &from; level; level = level->parent().get()) {
    if (auto found = level->find(path)) return found.get();
    if (level->name() == first) {
      if (first.size() == path.size()) return const_cast<Object*>(level);
      if (auto found = level->find(path.substr(first.size() + 1))) return found.get();
    }
  }
  // With no match on the way up, the whole tree is searched for the first part of the path. Here
  // no match is nearer than another, so two of them are a mistake rather than a silent choice.
  std::vector<Object*> anywhere;
  walk(top(from), [&](const Object& level) {
    for (const auto& child : level.children()) {
      if (child->name() != first) continue;
      Object* found =
          first.size() == path.size() ? child.get() : child->find(path.substr(first.size() + 1)).get();
      if (found) anywhere.push_back(found);
    }
  });
  if (anywhere.size() > 1) {
    throw Mistake(place, "\"" + path + "\" may be \"" + anywhere[0]->path() + "\" or \"" +
                             anywhere[1]->path() + "\": say more of its path");
  }
  return anywhere.empty() ? nullptr : anywhere[0];
}

// Reads keys written as time:value, or as four numbers where the last two are the tangents. A
// single plain value is treated as a list of one key. "linear" and "smooth" may stand anywhere
// among the keys and hold for the whole curve, the last one winning, because the tangents are
// worked out after the loop.
engine::Curve readCurve(const SceneValue& value) {
  std::vector<engine::Curve::Key> keys;
  std::vector<bool> free;  // whose tangents are to be found
  bool straight = false;
  const std::vector<SceneValue> single{value};
  for (const SceneValue& word : value.plain() ? single : value.entries) {
    if (word.text == "linear" || word.text == "smooth") {
      straight = word.text == "linear";
      continue;
    }
    const auto parts = split(word.text, ':');
    std::array<double, 4> numbers{};
    bool fine = parts.size() == 2 || parts.size() == 4;
    for (std::size_t i = 0; fine && i < parts.size(); ++i) fine = isNumber(parts[i], &numbers[i]);
    if (!fine) throw Mistake(value.place, "\"" + word.write() + "\" is no time:value of a curve");
    // Compared as floats, the precision that is kept. Equal times pass, which allows a jump;
    // slope() gives 0 for such a pair instead of dividing by zero.
    if (!keys.empty() && static_cast<float>(numbers[0]) < keys.back().time)
      throw Mistake(value.place, "a curve's times rise");
    keys.push_back({static_cast<float>(numbers[0]), static_cast<float>(numbers[1]),
                    static_cast<float>(numbers[2]), static_cast<float>(numbers[3])});
    free.push_back(parts.size() == 2);
  }
  const auto slope = [&](std::size_t from) {
    const float time = keys[from + 1].time - keys[from].time;
    return time > 0 ? (keys[from + 1].value - keys[from].value) / time : 0;
  };
  for (std::size_t i = 0; i < keys.size(); ++i) {
    if (!free[i]) continue;
    // The first key has no slope before it and the last none after it; both count as 0, so in a
    // smooth curve the ends lie flat unless their tangents are written.
    const float before = i > 0 ? slope(i - 1) : 0, after = i + 1 < keys.size() ? slope(i) : 0;
    if (straight) {
      keys[i].in = before;
      keys[i].out = after;
    } else if (before * after > 0) {  // on its way: no swing beyond the keys
      // The harmonic mean of both slopes, which stays near the gentler one. Keys 0:0 1:1 2:4 have
      // slopes 1 and 3 around the middle key, so its tangent is 2*1*3/(1+3) = 1.5. Where the
      // slopes differ in sign or one is 0, the tangents stay 0 and the key is a flat peak, dip or
      // ledge.
      keys[i].in = keys[i].out = 2 * before * after / (before + after);
    }
  }
  return engine::Curve(std::move(keys));
}

// Takes three names or "#" with 3, 4, 6 or 8 hex digits. Without digits for alpha it stays 1. The
// digits are checked before the loop, so std::stoi has nothing to fail on.
engine::Color readColor(const SceneValue& value) {
  const std::string& text = value.text;
  if (text == "white") return {1, 1, 1, 1};
  if (text == "black") return {0, 0, 0, 1};
  if (text == "clear") return {1, 1, 1, 0};
  const bool brief = text.size() == 4 || text.size() == 5;
  std::array<float, 4> parts{1, 1, 1, 1};
  const bool fine = text.starts_with('#') && (brief || text.size() == 7 || text.size() == 9) &&
                    text.find_first_not_of("0123456789abcdefABCDEF", 1) == std::string::npos;
  if (!value.plain() || !fine)
    throw Mistake(value.place, "\"" + value.write() + "\" is no colour like #ffd75e");
  for (std::size_t i = 0, at = 1; at < text.size(); ++i, at += brief ? 1 : 2) {
    // In the brief form one digit stands for two equal ones: "#fd7" reads as ff, dd, 77. In
    // "#ffd75e" the parts are 255, 215 and 94, each divided by 255.
    const std::string digits = brief ? std::string(2, text[at]) : text.substr(at, 2);
    parts[i] = static_cast<float>(std::stoi(digits, nullptr, 16)) / 255.0f;
  }
  return {parts[0], parts[1], parts[2], parts[3]};
}

SceneValue yesOrNo(bool value, const Place& place) {
  return SceneValue::word(value ? "yes" : "no", place);
}

SceneValue text(const std::string& text, const Place& place) {
  return SceneValue::quoted(text, place);
}

}  // namespace

// ---- fields ----

// Gives a field's codec what is written, and writes down what the codec took.
class TemplatePacker::Writer final : public engine::FieldSource {
 public:
  // The value must outlive the Writer, which keeps pointers into it. Reading starts with that one
  // value waiting in next_; lists and records put their parts there as they are opened.
  Writer(TemplatePacker& packer, Template& own, const Object& owner, const SceneValue& value,
         engine::ByteWriter& out)
      : packer_(packer), own_(own), owner_(owner), out_(&out), next_{&value} {}

  std::int64_t integer() override {
    const SceneValue& value = take();
    double number = 0;
    // Yes and no count as 1 and 0, so a field that holds an integer may be written as a switch.
    if (value.text == "yes" || value.text == "no") {
      number = value.text == "yes";
    } else if (!isNumber(value.text, &number) || number != std::floor(number)) {
      fail(value, "is no whole number");
    }
    return writeInteger(static_cast<std::int64_t>(number));
  }
  double number() override {
    const SceneValue& value = take();
    double number = 0;
    if (!isNumber(value.text, &number)) fail(value, "is no number");
    out_->raw(number);
    return number;
  }
  bool truth() override {
    const SceneValue& value = take();
    const bool yes = value.text == "yes" || value.text == "true" || value.text == "1";
    if (!yes && value.text != "no" && value.text != "false" && value.text != "0")
      fail(value, "is neither yes nor no");
    out_->raw(yes);
    return yes;
  }
  std::string text() override {
    const SceneValue& value = take();
    if (!value.plain()) fail(value, "is no text; one with blanks goes in quotes");
    out_->text(value.text);
    packer_.listen(value);
    return value.text;
  }
  // For fields that may hold several types. A byte tells which one follows: 1 truth, 2 whole
  // number, 3 other number, 4 text. Quotes force text, so "5" in quotes stays text while a bare 5
  // is a number.
  engine::Value value() override {
    const SceneValue& value = take();
    double number = 0;
    if (value.kind == SceneValue::Kind::Word && (value.text == "yes" || value.text == "no")) {
      out_->raw(std::uint8_t(1));
      out_->raw(value.text == "yes");
      return value.text == "yes";
    }
    if (value.kind == SceneValue::Kind::Word && isNumber(value.text, &number)) {
      // A point marks a fraction even where the value is whole: 2 goes out as an integer, 2.0 as a
      // double.
      const bool whole = number == std::floor(number) && value.text.find('.') == std::string::npos;
      out_->raw(std::uint8_t(whole ? 2 : 3));
      if (whole) return writeInteger(static_cast<std::int64_t>(number));
      out_->raw(number);
      return number;
    }
    out_->raw(std::uint8_t(4));
    out_->text(value.text);
    packer_.listen(value);
    return value.text;
  }
  std::int64_t choice(const engine::EnumNames& names) override {
    const SceneValue& value = take();
    double number = 0;
    if (isNumber(value.text, &number)) return writeInteger(static_cast<std::int64_t>(number));
    std::string known;
    for (std::size_t i = 0; i < names.size(); ++i) {
      // The index of a name is its value, so gaps in an enum are empty names. They are skipped
      // here but still count: with names "A", "", "C", the word "c" gives 2.
      if (names[i].empty()) continue;
      if (lower(std::string(names[i])) == lower(value.text))
        return writeInteger(static_cast<std::int64_t>(i));
      known += " " + std::string(names[i]);
    }
    fail(value, "is none of" + known);
  }
  engine::Color color() override {
    const engine::Color color = readColor(take());
    out_->raw(color);
    return color;
  }
  // Takes "10,20", "10,20,5" or "10x20"; with two parts z stays 0. The "x" is tried only when
  // there is no comma.
  engine::Vec3 vector() override {
    const SceneValue& value = take();
    auto parts = split(value.text, ',');
    if (parts.size() == 1) parts = split(value.text, 'x');
    std::array<double, 3> numbers{};
    bool fine = parts.size() == 2 || parts.size() == 3;
    for (std::size_t i = 0; fine && i < parts.size(); ++i) fine = isNumber(parts[i], &numbers[i]);
    if (!fine) fail(value, "is no vector like 10,20");
    const engine::Vec3 vector(static_cast<float>(numbers[0]), static_cast<float>(numbers[1]),
                              static_cast<float>(numbers[2]));
    out_->raw(vector.x);
    out_->raw(vector.y);
    out_->raw(vector.z);
    return vector;
  }
  engine::Curve curve() override {
    engine::Curve curve = readCurve(take());
    out_->number(curve.keys().size());
    for (const auto& key : curve.keys()) out_->raw(key);
    return curve;
  }
  engine::Picture picture() override {
    const SceneValue& value = take();
    // 0 stands for no picture, so the numbers from packer_.picture() are shifted by one: picture 0
    // goes out as 1.
    if (none(value)) return out_->number(0), nullptr;
    const int number = value.plain() ? packer_.picture(value.text) : -1;
    if (number < 0) throw Mistake(value.place, "there is no picture \"" + value.write() + "\"");
    out_->number(static_cast<std::uint64_t>(number) + 1);
    auto picture = std::make_shared<engine::PictureData>();
    picture->name = value.text;
    picture->size = *packer_.world_.picture(value.text);
    return picture;
  }
  Object* object() override {
    const SceneValue& value = take();
    if (none(value)) return out_->number(0), nullptr;
    Object* found = refer(value, value.text);
    const auto inside = own_.objectNumbers.find(found);
    // 0 is none, 1 is the root of another template, whose name follows, and from 2 on it is an
    // object of this template, object 0 going out as 2. A "template:" path that names the very
    // template being packed ends up as an inside number too.
    out_->number(inside == own_.objectNumbers.end() ? 1 : static_cast<std::uint64_t>(inside->second) + 2);
    if (inside == own_.objectNumbers.end()) out_->text(outsideName(value));
    return found;
  }
  // Finds the first component of the object that the field accepts, of the wanted class if one is
  // given. Numbers follow the scheme of object(), except that an outside component also needs its
  // place in the component list of that root.
  Component* component(bool (*fits)(Component&)) override {
    const SceneValue& value = take();
    if (none(value)) return out_->number(0), nullptr;
    // "Panel:Class" picks one of several.
    const auto colon = value.text.starts_with("template:") ? std::string::npos : value.text.rfind(':');
    // If what follows the last colon is no known class, the colon belongs to the path and the
    // whole text is looked up.
    const ClassInfo* wanted =
        colon == std::string::npos ? nullptr : ClassInfo::find(value.text.substr(colon + 1));
    Object* object = refer(value, wanted ? value.text.substr(0, colon) : value.text);
    const auto& list = object->components();
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& component) {
      return fits(*component) && (!wanted || component->classInfo().isA(*wanted));
    });
    if (found == list.end()) {
      throw Mistake(value.place, "\"" + object->path() + "\" has no component of the kind this field wants");
    }
    // This relies on writeObject() having numbered the components of this template before its
    // fields are written.
    const auto inside = own_.componentNumbers.find(found->get());
    if (inside != own_.componentNumbers.end()) {
      out_->number(static_cast<std::uint64_t>(inside->second) + 2);
    } else {
      out_->number(1);
      out_->text(outsideName(value));
      out_->number(static_cast<std::uint64_t>(found - list.begin()));
    }
    return found->get();
  }
  // Returns how many values the codec must now read. It has to read exactly that many, or the next
  // take() would get an entry of the wrong value.
  int list() override {
    const SceneValue& value = take();
    if (value.kind != SceneValue::Kind::List) {  // one value is a list of one
      next_.push_back(&value);
      out_->number(1);
      return 1;
    }
    // Pushed from last to first because take() pops from the back, so the codec meets the entries
    // in the order they are written.
    for (auto entry = value.entries.rbegin(); entry != value.entries.rend(); ++entry)
      next_.push_back(&*entry);
    out_->number(value.entries.size());
    return static_cast<int>(value.entries.size());
  }
  // Opens a record that member() and endRecord() then work on; records_ is a stack, so records may
  // nest. A plain value in its place is shorthand for a handler and is first expanded into a full
  // record.
  void beginRecord() override {
    const SceneValue& value = take();
    if (value.kind == SceneValue::Kind::Record) {
      records_.push_back({&value, {}});
    } else if (value.plain()) {
      made_.push_back(handler(value));
      records_.push_back({&made_.back(), {}});
    } else {
      fail(value, "is no record like (name=value name=value)");
    }
  }
  // Writes whether the member is given, then queues its value. When this returns true the codec
  // must read that value before it asks for another member. The name is remembered either way, so
  // that endRecord() knows what the record may hold.
  bool member(const char* name) override {
    auto& [record, used] = records_.back();
    const auto found = std::find(record->names.begin(), record->names.end(), name);
    const bool given = found != record->names.end();
    out_->raw(given);
    used.emplace_back(name);
    if (given) next_.push_back(&record->entries[found - record->names.begin()]);
    return given;
  }
  void endRecord() override {
    const auto [record, used] = records_.back();
    records_.pop_back();
    // A written name the codec did not ask for is reported here, with the names it did ask for.
    // Without this a misspelt member would be dropped in silence.
    for (const std::string& name : record->names) {
      if (std::find(used.begin(), used.end(), name) != used.end()) continue;
      std::string known;
      for (const std::string& member : used) known += " " + member;
      throw Mistake(record->place, "this record has no \"" + name + "\", only" + known);
    }
  }
  // Packs a value that several fields may share. Its bytes go to a body of their own, and the
  // packer gives equal bytes the same number, so one copy serves them. The field holds 0 for none
  // or that number plus one.
  Shared shared(Shared (*read)(FieldSource&)) override {
    // Only looks at the value: read() below has to take it itself, so it is taken here only when
    // it is none.
    if (none(*next_.back())) {
      take();
      out_->number(0);
      return nullptr;
    }
    engine::ByteWriter body;
    // Kept in a local variable so that a shared value inside another returns to the body of the
    // outer one.
    engine::ByteWriter* outer = std::exchange(out_, &body);
    Shared made = read(*this);
    out_ = outer;
    out_->number(static_cast<std::uint64_t>(packer_.sharedNumber(body.bytes)) + 1);
    return made;
  }

 private:
  const SceneValue& take() {
    const SceneValue* value = next_.back();
    next_.pop_back();
    return *value;
  }
  // Only a bare word counts as none; a quoted "none" is an ordinary text.
  static bool none(const SceneValue& value) {
    return value.kind == SceneValue::Kind::Word && (value.text == "none" || value.text.empty());
  }
  [[noreturn]] static void fail(const SceneValue& value, const std::string& why) {
    throw Mistake(value.place, "\"" + value.write() + "\" " + why);
  }
  std::int64_t writeInteger(std::int64_t value) {
    // Zigzag coding: the sign moves to the lowest bit, so small negative numbers stay small. 1
    // becomes 2, -1 becomes 1 and -2 becomes 3.
    out_->number((static_cast<std::uint64_t>(value) << 1) ^ static_cast<std::uint64_t>(value >> 63));
    return value;
  }
  // Only for text that starts with "template:". The callers get here when the object lies outside
  // this template, and refer() leads outside only by that prefix.
  static std::string outsideName(const SceneValue& value) {
    return value.text.substr(std::strlen("template:"));
  }

  // Gives an object or throws, so callers need no null check. Templates being packed go before
  // built-in ones of the same name.
  Object* refer(const SceneValue& value, const std::string& path) {
    if (!value.plain()) fail(value, "is no path to an object");
    if (path.starts_with("template:")) {
      const std::string name = path.substr(std::strlen("template:"));
      const Object* found = packer_.prototype(name);
      if (!found && packer_.world_.builtIn) found = packer_.world_.builtIn->prototype(name);
      if (!found) throw Mistake(value.place, "there is no template \"" + name + "\"");
      return const_cast<Object*>(found);
    }
    if (Object* found = findObject(owner_, path, value.place)) return found;
    throw Mistake(value.place, "there is no object \"" + path + "\" in this template");
  }

  // "OBJECT:CLASS.METHOD ARGUMENT", of this template or of the scene.
  SceneValue handler(const SceneValue& value) {
    // "gp:ContainerProcess.ButtonSwap 3" splits into object "gp", class "ContainerProcess", method
    // "ButtonSwap" and argument "3". The argument is cut off first, so dots and colons in it do no
    // harm. Without an object, colon is npos and colon + 1 wraps to 0, so the class name starts at
    // the front.
    const std::string& written = value.text;
    const std::string call = written.substr(0, written.find(' '));
    const auto dot = call.rfind('.');
    const auto colon = call.rfind(':', dot);
    if (dot == std::string::npos) fail(value, "is no handler like gp:ContainerProcess.ButtonSwap");
    const std::string object = colon == std::string::npos ? "" : call.substr(0, colon);
    const std::string className = call.substr(colon + 1, dot - colon - 1), method = call.substr(dot + 1);
    const ClassInfo* info = ClassInfo::find(className);
    if (!info) throw Mistake(value.place, "there is no class \"" + className + "\"");

    SceneValue record = SceneValue::record(value.place);
    Object* target = nullptr;
    if (object.empty()) {
      // With no object named, the nearest one at or above the owner that has the class is meant;
      // failing that, the only one in the whole template.
      for (const Object* level = &owner_; level && !target; level = level->parent().get()) {
        if (level->get(className)) target = const_cast<Object*>(level);
      }
      if (!target) {
        walk(top(owner_), [&](const Object& level) {
          if (!level.get(className)) return;
          if (target) throw Mistake(value.place, "several objects have a " + className + ": say which");
          target = const_cast<Object*>(&level);
        });
      }
      if (!target) throw Mistake(value.place, "nothing in this template has a " + className);
    } else {
      target = findObject(owner_, object, value.place);
    }
    // A target in this template becomes a path that component() resolves later. Any other is kept
    // as the names of object and class, since there is nothing here to point to.
    if (target) {
      const auto component = target->get(className);
      if (!component) throw Mistake(value.place, "\"" + target->path() + "\" has no " + className);
      // The method is then looked up in the class of the component actually found, not in the
      // class that was written.
      info = &component->classInfo();
      record.add("target", SceneValue::word("/" + below(*target) + ":" + className, value.place));
    } else {
      const auto& known = packer_.world_.sceneObjects;
      // With no list of scene objects to compare with, the name goes through unchecked.
      if (!known.empty() && !known.contains(object)) {
        throw Mistake(value.place, "there is no object \"" + object + "\", neither here nor in the scene");
      }
      record.add("object", SceneValue::quoted(object, value.place));
      record.add("class", SceneValue::quoted(className, value.place));
    }
    if (!info->method(method)) throw Mistake(value.place, className + " has no method \"" + method + "\"");
    record.add("method", SceneValue::quoted(method, value.place));
    if (call.size() < written.size()) {
      record.add("argument", SceneValue::quoted(written.substr(call.size() + 1), value.place));
    }
    return record;
  }
  // The path from the root without the root's own name: Title in Panel under the root gives
  // "Panel/Title". With the "/" that handler() puts in front, findObject() starts at the top
  // again.
  static std::string below(const Object& object) {
    return object.parent() ? (object.parent()->parent() ? below(*object.parent()) + "/" : "") + object.name()
                           : "";
  }

  TemplatePacker& packer_;
  Template& own_;
  const Object& owner_;
  engine::ByteWriter* out_;
  std::vector<const SceneValue*> next_;  // what is to be read, last first
  struct Record {
    const SceneValue* value;
    std::vector<std::string> used;
  };
  std::vector<Record> records_;
  // A deque, because records_ and next_ keep pointers into these records while further ones are
  // added.
  std::deque<SceneValue> made_;
};

// ---- animation ----

namespace {

// "A", "!A", "Kind=3", "Kind!=3", "Kind>1", "Kind<2", "@trigger"
SceneValue readTest(const std::string& word, const Place& place) {
  // The search starts at 1 so that a leading "!" is not taken for a comparison. In "Kind!=3" the
  // sign is at 4, which gives parameter "Kind", kind "NotEquals" and number "3".
  const auto sign = word.find_first_of("=<>!", 1);
  const bool trigger = word.starts_with('@'), no = word.starts_with('!');
  SceneValue test = SceneValue::record(place);
  // The order parameter, kind, number matters: opposite() and readController() reach the kind as
  // entry 1 and the number as entry 2.
  test.add(
      "parameter",
      text(word.substr(trigger || no, sign == std::string::npos ? sign : sign - (trigger || no)), place));
  if (sign == std::string::npos) {
    return test.add("kind", SceneValue::word(trigger ? "Trigger" : no ? "False" : "True", place));
  }
  const bool unequal = word.compare(sign, 2, "!=") == 0;
  const std::string number = word.substr(sign + (unequal ? 2 : 1));
  if (!isNumber(number)) throw Mistake(place, "\"" + word + "\" compares with no number");
  test.add("kind", SceneValue::word(unequal             ? "NotEquals"
                                    : word[sign] == '=' ? "Equals"
                                    : word[sign] == '>' ? "Above"
                                                        : "Below",
                                    place));
  return test.add("number", SceneValue::word(number, place));
}

// Gives the test that holds when this one does not. Triggers must be kept out beforehand, as
// readController() does, because they have no opposite here.
SceneValue opposite(SceneValue test) {
  std::string& kind = test.entries[1].text;
  double number = test.entries.size() > 2 ? std::stod(test.entries[2].text) : 0;
  if (kind == "Above" || kind == "Below") {
    // For whole numbers, not "Kind>1" is the same as "Kind<2", and not "Kind<2" is "Kind>1", so
    // the limit moves by one as the kind flips.
    number += kind == "Above" ? 1 : -1;
    kind = kind == "Above" ? "Below" : "Above";
    test.entries[2].text = numberText(number);
    return test;
  }
  kind = kind == "True" ? "False" : kind == "False" ? "True" : kind == "Equals" ? "NotEquals" : "Equals";
  return test;
}

// Turns the states of an object into one controller record, in two passes: the first numbers the
// states, the second adds the ways between them. A way may therefore lead to a state written
// further down.
SceneValue readController(const SceneObject& object) {
  const Place& place = object.states.front().place;
  std::vector<std::string> names;
  std::vector<SceneValue> states, ways;  // of each state
  SceneValue anyState = SceneValue::list({}, place);
  const auto number = [&](const std::string& name, const Place& where) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found == names.end()) throw Mistake(where, "there is no state \"" + name + "\"");
    return static_cast<std::size_t>(found - names.begin());
  };
  for (const SceneState& state : object.states) {
    // A state may be written again to add more ways into it. Its clip and speed come from the
    // first time; the second pass still reads the tests of the others.
    if (std::find(names.begin(), names.end(), state.name) != names.end()) continue;
    names.push_back(state.name);
    SceneValue made = SceneValue::record(state.place);
    made.add("name", text(state.name, state.place));
    const std::string clipName = state.clip.empty() ? state.name : state.clip;
    const auto clip = std::find_if(object.clips.begin(), object.clips.end(), [&](const SceneValue& known) {
      return known.entries[0].text == clipName;
    });
    // A state without a clip of its own name simply plays none, but a clip that is named outright
    // must exist.
    if (clip != object.clips.end()) {
      made.add("clip", *clip);
    } else if (!state.clip.empty()) {
      throw Mistake(state.place, "there is no clip \"" + state.clip + "\"");
    }
    made.add("speed", SceneValue::word(numberText(state.speed), state.place));
    states.push_back(std::move(made));
    ways.push_back(SceneValue::list({}, state.place));
  }
  for (const SceneState& state : object.states) {
    const auto to = number(state.name, state.place);
    const auto wayTo = [&](std::size_t target, bool atEnd, std::vector<SceneValue> tests) {
      SceneValue way = SceneValue::record(state.place);
      way.add("to", SceneValue::word(std::to_string(target), state.place));
      way.add("atEnd", yesOrNo(atEnd, state.place));
      return way.add("tests", SceneValue::list(std::move(tests), state.place));
    };
    std::vector<SceneValue> tests;
    for (const std::string& word : state.tests) tests.push_back(readTest(word, state.place));
    // With no "from" the tests may lead here from any state. With "from" but no tests the way is
    // taken at the end of that state. With neither, this entry adds no way in.
    if (!tests.empty() || !state.from.empty()) {
      for (const std::string& from : state.from) {
        ways[number(from, state.place)].entries.push_back(wayTo(to, tests.empty(), tests));
      }
      if (state.from.empty()) anyState.entries.push_back(wayTo(to, false, tests));
    }
    if (state.falls) {
      // Falling back leads to state 0, the first one written. Each test gets a way of its own with
      // its opposite, so one test that no longer holds is enough to leave.
      for (const SceneValue& test : tests) {
        if (test.entries[1].text == "Trigger")
          throw Mistake(state.place, "a trigger doesn't last: write \"when\"");
        ways[to].entries.push_back(wayTo(0, false, {opposite(test)}));
      }
    }
    if (!state.then.empty()) ways[to].entries.push_back(wayTo(number(state.then, state.place), true, {}));
  }
  // Only now, since the loop above also adds ways to states other than the one it is at.
  for (std::size_t i = 0; i < states.size(); ++i) states[i].add("ways", std::move(ways[i]));
  SceneValue controller = SceneValue::record(place);
  controller.add("states", SceneValue::list(std::move(states), place));
  return controller.add("anyState", std::move(anyState));
}

// Clips and states become the fields of the component that plays them.
SceneComponent animationOf(const SceneObject& object) {
  if (!object.states.empty()) {
    SceneComponent animator{"Animator", true, {}, object.states.front().place};
    animator.set("controller", readController(object));
    return animator;
  }
  const Place& place = object.clips.front().place;
  SceneComponent player{"ClipPlayer", true, {}, place};
  player.set("clips", SceneValue::list(object.clips, place));
  if (!object.defaultClip.empty()) player.set("defaultClip", text(object.defaultClip, place));
  return player;
}

// What a clip moves and calls must be there.
void checkClips(const SceneObject& written, const Object& object, std::vector<std::string>& mistakes) {
  for (const SceneValue& clip : written.clips) {
    for (const SceneValue& track : clip.entries[3].entries) {
      const std::string& path = track.entries[0].text;
      if (object.find(path)) continue;
      mistakes.emplace_back(
          Mistake(track.place, "there is no object \"" + path + "\" below \"" + object.name() + "\"").what());
    }
    // With a component left out for its unknown class, a method may seem missing only because of
    // that, so the events are not checked.
    if (object.components().size() < written.components.size()) continue;  // a class is unknown already
    for (const SceneValue& event : clip.entries[4].entries) {
      const std::string& method = event.entries[1].text;
      const auto& components = object.components();
      if (std::any_of(components.begin(), components.end(), [&](const auto& component) {
            return component->classInfo().method(method) != nullptr;
          })) {
        continue;
      }
      mistakes.emplace_back(
          Mistake(event.place, "no component of \"" + object.name() + "\" has a method \"" + method + "\"")
              .what());
    }
  }
}

}  // namespace

// ---- templates ----

TemplatePacker::TemplatePacker(const SceneContents& contents, const World& world,
                               std::vector<std::string>& mistakes)
    : world_(world), mistakes_(mistakes) {
  // All objects first, because fields refer to them.
  for (const auto& written : contents.templates) {
    auto made = std::make_unique<Template>();
    made->name = written->name;
    // The first template of a name is kept; a later one is noted and not built.
    if (templates_.contains(written->name)) {
      note(Mistake(written->place, "there is a template \"" + written->name + "\" already").what());
      continue;
    }
    build(*written, nullptr, *made);
    templates_[written->name] = std::move(made);
  }
  // Calling picture() also gives the picture its number, so those named here are packed even if no
  // field uses them.
  for (const SceneField& named : contents.pictures) {
    if (picture(named.value.text) < 0) {
      note(Mistake(named.value.place, "there is no picture \"" + named.value.text + "\"").what());
    }
  }
  for (auto& [name, made] : templates_) {
    engine::ByteWriter objects, head;
    std::map<std::string, int> classes;
    // Must come before the head and the fields: it finds the classes and numbers the components,
    // which the counts in the head and the references in the fields need. The head still goes in
    // front of the objects in the finished bytes.
    writeObject(*made->root, *made, classes, objects);
    head.number(made->objectNumbers.size());
    head.number(made->componentNumbers.size());
    head.number(classes.size());
    // Turns the map round: it goes from name to number, while a reader needs the names in the
    // order of their numbers.
    std::vector<std::string> classNames(classes.size());
    for (const auto& [className, number] : classes) classNames[number] = className;
    for (const std::string& className : classNames) head.text(className);
    writeFields(*made, objects);
    made->bytes = head.bytes + objects.bytes;
  }
}

// Defined here and not in the header because Template is complete only in this file, and
// destroying a unique_ptr needs the complete type.
TemplatePacker::~TemplatePacker() = default;

const Object* TemplatePacker::prototype(const std::string& name) const {
  const auto found = templates_.find(name);
  return found == templates_.end() ? nullptr : found->second->root.get();
}

// Makes the object, then its components, then its children, so numbers and into.components follow
// the tree with parents first. writeObject() walks the same way, which lets the fields go out
// without saying whose they are.
void TemplatePacker::build(const SceneObject& written, Object* parent, Template& into) {
  // Only the last part of a template's name becomes the name of its root: "menu/Panel" gives
  // "Panel". Without a slash, npos + 1 wraps to 0 and the whole name stays.
  const std::string name = parent ? written.name : written.name.substr(written.name.rfind('/') + 1);
  auto made = Prototypes::object(name, !written.hidden);
  Object& object = parent ? Prototypes::adopt(*parent, std::move(made)) : *(into.root = std::move(made));
  object.setPivot(written.pivot);
  object.setSize(written.size);
  object.setScale(written.scale);
  object.setAngle(written.angle);
  if (written.edges) {
    const auto& [left, bottom, right, top] = *written.edges;
    object.setAnchors({{0, 0}, {1, 1}});
    // Edges are distances inward from the parent's sides, and offsets count from the upper right
    // corner too, so right and top change sign: a right edge of 10 becomes -10.
    object.setOffsets({left, bottom}, {-right, -top});
  } else if (written.anchor) {
    object.setAnchors({*written.anchor, *written.anchor});
    object.setAnchoredPosition(written.position);
  } else {
    object.setPosition(written.position);
  }
  // The right side of an assignment is evaluated first, so size() is taken before the new entry
  // exists and the root gets 0.
  into.objectNumbers[&object] = static_cast<int>(into.objectNumbers.size());

  std::vector<const SceneComponent*> components;
  for (const SceneComponent& component : written.components) components.push_back(&component);
  if (!written.clips.empty() || !written.states.empty()) {
    try {
      SceneComponent animation = animationOf(written);
      const auto same = std::find_if(components.begin(), components.end(),
                                     [&](auto* known) { return known->className == animation.className; });
      if (same != components.end()) {  // written out too, for fields of its own
        // Written fields are set after those made from clips and states, and the written component
        // is dropped from the list, so the object gets one such component with the fields of both.
        for (const SceneField& field : (*same)->fields) animation.set(field.name, field.value);
        animation.enabled = (*same)->enabled;
        components.erase(same);
      }
      into.animation.push_back(std::move(animation));
      components.push_back(&into.animation.back());
    } catch (const Mistake& mistake) {
      note(mistake.what());
    }
  }
  for (const SceneComponent* component : components) {
    const ClassInfo* info = ClassInfo::find(component->className);
    // A class without make exists but can't be put on an object. Either way the component is noted
    // and left out, and the rest of the object is still built.
    if (!info || !info->make) {
      note(Mistake(component->place, (info ? "only others build on class \"" : "there is no class \"") +
                                         component->className + "\"")
               .what());
      continue;
    }
    into.components.emplace_back(&Prototypes::adopt(object, *info, component->enabled), component);
  }
  for (const auto& child : written.children) build(*child, &object, into);
  // After the children, because the tracks of a clip name objects below this one.
  checkClips(written, object, mistakes_);
}

// Writes the tree and the classes of its components, but no fields. It also numbers the
// components, in the order in which build() added them to into.components.
void TemplatePacker::writeObject(const Object& object, Template& into, std::map<std::string, int>& classes,
                                 engine::ByteWriter& out) {
  using namespace engine;
  const engine::Vec3 position = object.position(), scale = object.scale();
  const bool moved = !(position == engine::Vec3()), scaled = !(scale == engine::Vec3(1, 1, 1));
  const bool sized = !(object.size() == engine::Vec2()), turned = object.angle() != 0;
  const bool pivoted = !(object.pivot() == engine::Vec2{0.5f, 0.5f}),
             anchored = !(object.anchors() == Anchors());
  // The flags tell which parts follow; whatever has its default value is left out. A reader must
  // take the parts in the very order of the lines below.
  out.raw(static_cast<std::uint8_t>((object.active() ? 0 : PackedHidden) | (moved ? PackedPosition : 0) |
                                    (scaled ? PackedScale : 0) | (turned ? PackedAngle : 0) |
                                    (sized ? PackedSize : 0) | (pivoted ? PackedPivot : 0) |
                                    (anchored ? PackedAnchors : 0)));
  out.text(object.name());
  if (sized) out.raw(object.size());
  if (pivoted) out.raw(object.pivot());
  if (anchored) out.raw(object.anchors());
  if (moved) out.raw(std::array{position.x, position.y, position.z});
  if (scaled) out.raw(std::array{scale.x, scale.y, scale.z});
  if (turned) out.raw(object.angle());
  out.number(object.components().size());
  out.number(object.children().size());
  for (const auto& component : object.components()) {
    // An emplace of a known class changes nothing and gives its old number; a new one gets the
    // next free number, as size() is read before the entry goes in.
    const auto number =
        classes.emplace(component->classInfo().name, static_cast<int>(classes.size())).first->second;
    // The lowest bit says that the component is off: class 3 goes out as 6 when enabled and as 7
    // when not.
    out.number(static_cast<std::uint64_t>(number) * 2 + (component->enabled() ? 0 : 1));
    into.componentNumbers[component.get()] = static_cast<int>(into.componentNumbers.size());
  }
  for (const auto& child : object.children()) writeObject(*child, into, classes, out);
}

// Reads the written fields into the prototypes and packs them at the same time. Components follow
// in the order of their numbers, each with a count and then its fields.
void TemplatePacker::writeFields(Template& into, engine::ByteWriter& out) {
  for (const auto& [component, written] : into.components) {
    const ClassInfo& info = component->classInfo();
    std::vector<std::string> values;
    for (const SceneField& field : written->fields) {
      const ClassInfo::Field* known = info.field(field.name);
      if (!known) {
        std::string names;
        for (const ClassInfo* level = &info; level; level = level->base()) {
          for (const auto& other : level->fields) names += " " + other.name;
        }
        note(Mistake(field.value.place, info.name + " has no field \"" + field.name + "\", only" +
                                            (names.empty() ? " none" : names))
                 .what());
        continue;
      }
      engine::ByteWriter value;
      try {
        // Every field gets a Writer and a buffer of its own. If the codec throws halfway, both are
        // dropped and no half-written bytes reach the output.
        Writer writer(*this, into, component->object(), field.value, value);
        known->read(*component, writer);
        engine::ByteWriter numbered;
        // The field is numbered only once it has been read, and under the component's own class,
        // even if a base class declares it.
        numbered.number(static_cast<std::uint64_t>(fieldNumber(info.name, field.name)));
        values.push_back(numbered.bytes + value.bytes);
      } catch (const Mistake& mistake) {
        // A Mistake already carries its place; other failures know nothing of the scene, so the
        // place and name of the field are added.
        note(mistake.what());
      } catch (const std::exception& failure) {
        note(Mistake(field.value.place, field.name + ": " + failure.what()).what());
      }
    }
    // The count can't be written earlier, because fields that failed don't belong to it.
    out.number(values.size());
    for (const std::string& value : values) out.bytes += value;
  }
}

// Gives the number of a picture and adds it to those to be packed on first use. Returns -1, and
// adds nothing, if the world has no way to look pictures up or doesn't know the name.
int TemplatePacker::picture(const std::string& name) {
  const auto known = pictureNumbers_.find(name);
  if (known != pictureNumbers_.end()) return known->second;
  if (!world_.picture || !world_.picture(name)) return -1;
  pictures_.push_back(name);
  return pictureNumbers_[name] = static_cast<int>(pictures_.size()) - 1;
}

// Collects names of sounds from any text that fields hold, going by the part before the first "_".
// "se_click.ogg" is kept as "se_click"; text without "_" or with another start is passed over, as
// is a name with a blank or "{" in it.
void TemplatePacker::listen(const SceneValue& value) {
  const std::string& text = value.text;
  const std::string kind = text.substr(0, text.find('_'));
  if (kind.size() == text.size() || (kind != "se" && kind != "me" && kind != "vo" && kind != "bgm")) return;
  const std::string name = text.substr(0, text.find('.'));
  if (name.find_first_of(" {") == std::string::npos) sounds_.push_back(SceneValue::word(name, value.place));
}

// The number is the index in fields_, which write() puts out in that order, so entries may be
// added at the end but not moved.
int TemplatePacker::fieldNumber(const std::string& className, const std::string& field) {
  const auto [entry, added] =
      fieldNumbers_.emplace(std::pair(className, field), static_cast<int>(fields_.size()));
  if (added) fields_.emplace_back(className, field);
  return entry->second;
}

// A shared value inside another is numbered before the outer one is finished, so a body refers
// only to lower numbers and can be read front to back.
int TemplatePacker::sharedNumber(const std::string& bytes) {
  const auto [entry, added] = sharedNumbers_.emplace(bytes, static_cast<int>(shared_.size()));
  if (added) shared_.push_back(bytes);
  return entry->second;
}

// Copies what the constructor has prepared. Fields and shared bodies come before the templates,
// whose bytes refer to both by number.
void TemplatePacker::write(engine::ByteWriter& out) const {
  out.number(fields_.size());
  for (const auto& [className, field] : fields_) {
    out.text(className);
    out.text(field);
  }
  out.number(shared_.size());
  for (const std::string& bytes : shared_) out.text(bytes);
  out.number(templates_.size());
  for (const auto& [name, made] : templates_) {
    out.text(name);
    out.text(made->bytes);
  }
}

}  // namespace tessarine
