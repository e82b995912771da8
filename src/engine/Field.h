#pragma once
#include <array>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/EnumNames.h"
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
  virtual Value value() = 0;                                // a text, number or truth
  virtual std::int64_t choice(const EnumNames& names) = 0;  // written by name or number
  virtual Color color() = 0;
  virtual Vec3 vector() = 0;  // two or three numbers
  virtual Curve curve() = 0;
  virtual Picture picture() = 0;
  virtual Object* object() = 0;  // a path inside the template, or the name of another template
  virtual Component* component(bool (*fits)(Component&)) = 0;  // the first on such an object that fits
  virtual int list() = 0;                                      // how many entries follow
  virtual void beginRecord() = 0;
  virtual bool member(const char* name) = 0;  // does its value follow?
  virtual void endRecord() = 0;
  // What never changes is read once and then shared by all who hold the same.
  using Shared = std::shared_ptr<const void>;
  virtual Shared shared(Shared (*read)(FieldSource&)) = 0;
};

// Which copy stands for which original, while a tree is copied.
class Copies {
 public:
  virtual ~Copies() = default;
  virtual Object* of(Object* original) const = 0;  // the original itself when it lies outside the tree
  virtual Component* of(Component* original) const = 0;
};

// How a value of type T is read and copied. Enumerations are written by name; a record is a struct with
//   template <class V> void fields(V& v) { v("count", count)("reward", reward); }
template <class T>
struct FieldCodec {
  static void read(T& value, FieldSource& in) {
    if constexpr (std::is_same_v<T, bool>) {
      value = in.truth();
    } else if constexpr (std::is_floating_point_v<T>) {
      value = static_cast<T>(in.number());
    } else if constexpr (std::is_integral_v<T>) {
      value = static_cast<T>(in.integer());
    } else if constexpr (std::is_enum_v<T>) {
      value = static_cast<T>(in.choice(enumNames<T>));
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = in.text();
    } else if constexpr (std::is_same_v<T, Value>) {
      value = in.value();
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
      in.beginRecord();
      value.fields(members);
      in.endRecord();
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
    value =
        static_cast<C*>(in.component([](Component& found) { return dynamic_cast<C*>(&found) != nullptr; }));
  }
  static void copy(Ref<C>& to, const Ref<C>& from, const Copies& copies) {
    to = static_cast<C*>(copies.of(static_cast<Component*>(from.get())));
  }
};

// A record that never changes once it is read, such as a clip: copies share it.
template <class T>
requires(!std::is_same_v<T, PictureData>) struct FieldCodec<std::shared_ptr<const T>> {
  static void read(std::shared_ptr<const T>& value, FieldSource& in) {
    value = std::static_pointer_cast<const T>(in.shared([](FieldSource& body) -> FieldSource::Shared {
      auto made = std::make_shared<T>();
      FieldCodec<T>::read(*made, body);
      return made;
    }));
  }
  static void copy(std::shared_ptr<const T>& to, const std::shared_ptr<const T>& from, const Copies&) {
    to = from;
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
    const int count = in.list();
    if (count != static_cast<int>(N)) {
      throw std::runtime_error("this list wants " + std::to_string(N) + " entries, not " +
                               std::to_string(count));
    }
    for (auto& entry : value) FieldCodec<T>::read(entry, in);
  }
  static void copy(std::array<T, N>& to, const std::array<T, N>& from, const Copies& copies) {
    for (std::size_t i = 0; i < N; ++i) FieldCodec<T>::copy(to[i], from[i], copies);
  }
};

}  // namespace engine
