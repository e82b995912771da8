/*
 * Keeps the register of component classes and finds a class by name or type. Fields, methods and
 * routines are looked up through the chain of base classes, from the class itself upwards.
 */
#include "engine/Class.h"

#include "engine/Log.h"

namespace engine {
namespace {

struct Table {
  std::map<std::string, const ClassInfo*, std::less<>> byName;
  std::unordered_map<std::type_index, const ClassInfo*> byType;
};

// Built on first use, since classes register from static objects whose order across source files
// isn't fixed.
Table& table() {
  static Table classes;
  return classes;
}

// The first entry that `find` gives, from the class down to its last base.
template <class F>
auto derivedFirst(const ClassInfo* info, F find) -> decltype(find(*info)) {
  // The nearest class wins, so an entry of a derived class hides one of the same name in its base.
  for (; info; info = info->base()) {
    if (auto* found = find(*info)) return found;
  }
  return nullptr;
}

template <class Map>
auto* entry(const Map& map, std::string_view name) {
  const auto found = map.find(name);
  return found == map.end() ? nullptr : &found->second;
}

}  // namespace

void ClassInfo::add(ClassInfo* info) {
  // Stores bare pointers, so the info must outlive the table's use. A second class of the same
  // name replaces the first.
  table().byName[info->name] = info;
  table().byType[info->type] = info;
}

const ClassInfo* ClassInfo::find(std::string_view name) {
  const auto* found = entry(table().byName, name);
  return found ? *found : nullptr;
}

const ClassInfo* ClassInfo::find(std::type_index type) {
  const auto found = table().byType.find(type);
  return found == table().byType.end() ? nullptr : found->second;
}

const std::map<std::string, const ClassInfo*, std::less<>>& ClassInfo::all() {
  return table().byName;
}

const ClassInfo* ClassInfo::base() const {
  // Looked up when asked, so a base may register after its derived class.
  return baseType == typeid(Component) ? nullptr : find(baseType);
}

const ClassInfo::Field* ClassInfo::field(std::string_view name) const {
  return derivedFirst(this, [&](const ClassInfo& info) -> const Field* {
    for (const Field& field : info.fields) {
      if (field.name == name) return &field;
    }
    return nullptr;
  });
}

const ClassInfo::Method* ClassInfo::method(std::string_view name) const {
  return derivedFirst(this, [&](const ClassInfo& info) { return entry(info.methods, name); });
}

const ClassInfo::Start* ClassInfo::routine(std::string_view name) const {
  return derivedFirst(this, [&](const ClassInfo& info) { return entry(info.routines, name); });
}

bool ClassInfo::isA(const ClassInfo& other) const {
  for (const ClassInfo* info = this; info; info = info->base()) {
    // A class counts as its own kind.
    if (info == &other) return true;
  }
  return false;
}

}  // namespace engine
