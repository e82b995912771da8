#pragma once
#include <array>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Scene.h"

namespace engine {

struct PictureData;
using Picture = std::shared_ptr<const PictureData>;
class Curve;

// Where a field's value comes from: a packed template, or its written form while the packer checks
// it. The packer reads through the very codecs below, so the two can't differ.
class FieldSource {
 public:
  virtual ~FieldSource() = default;
  virtual std::int64_t integer() = 0;
  virtual double number() = 0;
  virtual bool truth() = 0;
  virtual std::string text() = 0;
  virtual Color color() = 0;
  virtual Vec3 vector() = 0;  // two or three numbers
  virtual Curve curve() = 0;
  virtual Picture picture() = 0;
  virtual Object* object() = 0;               // a path inside the template, or the name of another template
  virtual int list() = 0;                     // how many entries follow
  virtual bool member(const char* name) = 0;  // of a record: does its value follow?
  [[noreturn]] virtual void fail(const std::string& why) = 0;
};

// Which copy stands for which original, while a tree is copied.
class Copies {
 public:
  virtual ~Copies() = default;
  virtual Object* of(Object* original) const = 0;  // the original itself when it lies outside the tree
  virtual Component* of(Component* original) const = 0;
};

// How a value of type T is read and copied. Enumerations read as numbers; a record is a struct with
//   template <class V> void fields(V& v) { v("count", count)("reward", reward); }
template <class T>
struct FieldCodec {
  static void read(T& value, FieldSource& in) {
    if constexpr (std::is_same_v<T, bool>) {
      value = in.truth();
    } else if constexpr (std::is_floating_point_v<T>) {
      value = static_cast<T>(in.number());
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
      value = static_cast<T>(in.integer());
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = in.text();
    } else if constexpr (std::is_same_v<T, Color>) {
      value = in.color();
    } else if constexpr (std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3>) {
      value = in.vector();
    } else if constexpr (std::is_same_v<T, Curve>) {
      value = in.curve();
    } else if constexpr (std::is_same_v<T, Picture>) {
      value = in.picture();
    } else {
      Members members{&in, nullptr};
      value.fields(members);
    }
  }
  static void copy(T& to, const T& from, const Copies& copies) {
    if constexpr (requires(Members & members) { to.fields(members); }) {
      to = from;
      Members members{nullptr, &copies};
      to.fields(members);
    } else {
      to = from;
    }
  }

 private:
  // Reads the members of a record, or renews the references in a copied one.
  struct Members {
    FieldSource* in;
    const Copies* copies;
    template <class M>
    Members& operator()(const char* name, M& member) {
      if (copies) {
        M old = member;
        FieldCodec<M>::copy(member, old, *copies);
      } else if (in->member(name)) {
        FieldCodec<M>::read(member, *in);
      }
      return *this;
    }
  };
};

template <>
struct FieldCodec<Ref<Object>> {
  static void read(Ref<Object>& value, FieldSource& in) { value = in.object(); }
  static void copy(Ref<Object>& to, const Ref<Object>& from, const Copies& copies) {
    to = copies.of(from.get());
  }
};

template <class C>
requires std::is_base_of_v<Component, C>
struct FieldCodec<Ref<C>> {
  static void read(Ref<C>& value, FieldSource& in) {
    Object* object = in.object();
    value = object ? object->get<C>() : Ref<C>();
    if (object && !value) in.fail("\"" + object->name() + "\" has no component of the kind this field wants");
  }
  static void copy(Ref<C>& to, const Ref<C>& from, const Copies& copies) {
    to = static_cast<C*>(copies.of(static_cast<Component*>(from.get())));
  }
};

template <class T>
struct FieldCodec<std::vector<T>> {
  static void read(std::vector<T>& value, FieldSource& in) {
    value.assign(static_cast<std::size_t>(in.list()), T());
    for (auto& entry : value) FieldCodec<T>::read(entry, in);
  }
  static void copy(std::vector<T>& to, const std::vector<T>& from, const Copies& copies) {
    to.assign(from.size(), T());
    for (std::size_t i = 0; i < from.size(); ++i) FieldCodec<T>::copy(to[i], from[i], copies);
  }
};

template <class T, std::size_t N>
struct FieldCodec<std::array<T, N>> {
  static void read(std::array<T, N>& value, FieldSource& in) {
    if (in.list() != static_cast<int>(N))
      in.fail("this list wants exactly " + std::to_string(N) + " entries");
    for (auto& entry : value) FieldCodec<T>::read(entry, in);
  }
  static void copy(std::array<T, N>& to, const std::array<T, N>& from, const Copies& copies) {
    for (std::size_t i = 0; i < N; ++i) FieldCodec<T>::copy(to[i], from[i], copies);
  }
};

}  // namespace engine
