#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/Field.h"

namespace engine {

// The class table: what templates, clips, buttons and delayed calls know of a component. A class is
// declared once, at the end of its source file:
//
//   static const engine::Class<S002Reel, Reel> declared("S002Reel", [](auto& c) {
//     c.field("stopDuration", &S002Reel::stopDuration);   // set by templates, kept by copies
//     c.method("OnStop", &S002Reel::OnStop);              // no argument, or one
//     c.routine("Spin", &S002Reel::Spin);                 // started and stopped by name
//   });
struct ClassInfo {
  struct Field {
    std::string name;
    std::function<void(Component&, FieldSource&)> read;
    std::function<void(Component& to, const Component& from, const Copies&)> copy;
  };
  using Method = std::function<void(Component&, const Value&)>;
  using Start = std::function<Routine(Component&)>;

  std::string name;
  std::type_index type, baseType;
  std::function<std::unique_ptr<Component>()> make;  // none for classes that only serve as bases
  bool steps = true;                                 // does it override the frame step?
  std::vector<Field> fields;
  std::map<std::string, Method, std::less<>> methods;
  std::map<std::string, Start, std::less<>> routines;

  const ClassInfo* base() const;
  // These look through the bases too, the most derived first.
  const Field* field(std::string_view name) const;
  const Method* method(std::string_view name) const;
  const Start* routine(std::string_view name) const;
  bool isA(const ClassInfo& other) const;

  static const ClassInfo* find(std::string_view name);
  static const ClassInfo* find(std::type_index type);
  static const std::map<std::string, const ClassInfo*, std::less<>>& all();
  static void add(ClassInfo* info);
};

template <class T, class Base = Component>
class Class {
 public:
  explicit Class(const char* name) : Class(name, [](auto&) {}) {}
  template <class Describe>
  Class(const char* name, Describe describe) : info_{name, typeid(T), typeid(Base)} {
    static_assert(std::is_base_of_v<Base, T>);
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
      info_.make = [] { return std::unique_ptr<Component>(new T); };
    }
    info_.steps = !std::is_same_v<decltype(&T::step), void (Component::*)()>;
    describe(*this);
    ClassInfo::add(&info_);
  }
  Class(const Class&) = delete;

  template <class C, class V>
  void field(const char* name, V C::*member) {
    info_.fields.push_back({name,
                            [member](Component& owner, FieldSource& in) {
                              FieldCodec<V>::read(static_cast<T&>(owner).*member, in);
                            },
                            [member](Component& to, const Component& from, const Copies& copies) {
                              FieldCodec<V>::copy(static_cast<T&>(to).*member,
                                                  static_cast<const T&>(from).*member, copies);
                            }});
  }
  template <class R, class C>
  void method(const char* name, R (C::*method)()) {
    info_.methods[name] = [method](Component& owner, const Value&) { (static_cast<T&>(owner).*method)(); };
  }
  template <class R, class C, class A>
  void method(const char* name, R (C::*method)(A)) {
    using Plain = std::decay_t<A>;
    using Held = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;
    info_.methods[name] = [method](Component& owner, const Value& argument) {
      (static_cast<T&>(owner).*method)(argument.none() ? Held() : argument.as<Held>());
    };
  }
  template <class C>
  void routine(const char* name, Routine (C::*routine)()) {
    info_.routines[name] = [routine](Component& owner) { return (static_cast<T&>(owner).*routine)(); };
  }

 private:
  ClassInfo info_;
};

}  // namespace engine
