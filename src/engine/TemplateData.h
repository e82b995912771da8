#pragma once
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/Class.h"

// How packages look on the disk, for the loader (Template.cpp) and the packer, which writes them.
namespace engine {

class ByteWriter {
 public:
  template <class T>
  requires std::is_trivially_copyable_v<T>
  void raw(const T& value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof(T)); }
  void number(std::uint64_t value) {  // small ones take one byte
    for (; value >= 128; value >>= 7) bytes.push_back(static_cast<char>(value | 128));
    bytes.push_back(static_cast<char>(value));
  }
  void text(std::string_view text) {
    number(text.size());
    bytes += text;
  }
  std::string bytes;
};

// Throws when it would read beyond the end.
class ByteReader {
 public:
  explicit ByteReader(std::string_view bytes) : at_(bytes.data()), end_(at_ + bytes.size()) {}
  template <class T>
  requires std::is_trivially_copyable_v<T> T raw() {
    need(sizeof(T));
    T value;
    std::memcpy(&value, at_, sizeof(T));
    at_ += sizeof(T);
    return value;
  }
  std::uint64_t number() {
    std::uint64_t value = 0;
    for (int shift = 0; shift < 64; shift += 7) {
      const auto byte = raw<std::uint8_t>();
      value |= std::uint64_t(byte & 127) << shift;
      if (byte < 128) break;
    }
    return value;
  }
  // Of entries that follow: each takes a byte at least, so a false number makes no room for millions.
  std::size_t count() {
    const auto entries = number();
    need(entries);
    return entries;
  }
  std::string_view text() {
    const auto size = count();
    at_ += size;
    return {at_ - size, size};
  }
  std::string_view rest() const { return {at_, static_cast<std::size_t>(end_ - at_)}; }

 private:
  void need(std::uint64_t size) const {
    if (size > static_cast<std::uint64_t>(end_ - at_)) throw std::runtime_error("it ends too early");
  }
  const char* at_;
  const char* end_;
};

// A package is this head and then, each as a number of entries and the entries:
//   textures: bytes (see PixelsHead)
//   pictures: name, number of the texture from 1 on, area, size, pivot, border
//   component fields that templates set: class, field
//   shared records: bytes (as their codec reads them)
//   templates: name, bytes (see below)
//   texts: name, bytes
//   sounds: name, Ogg Vorbis
struct PackageHead {
  char mark[8] = {'T', 'e', 's', 's', 'p', 'a', 'k', '4'};
  std::uint64_t size = 0;  // of what follows
  std::uint64_t sum = 0;   // of what follows
};
std::uint64_t checksum(std::string_view bytes);

// Pixels in the form that is quick to read: this head and then, from the top down, strips of so many
// rows, each as the bytes that zstd makes of its pixels (red, green, blue, alpha).
struct PixelsHead {
  static constexpr int rows = 128, largest = 8192;
  char mark[8] = {'T', 'e', 's', 's', 'p', 'i', 'x', '1'};
  std::int32_t width = 0, height = 0;
  std::uint64_t sum = 0;  // of what follows
};

// A template is the numbers of its objects and components, the names of its classes, then its objects,
// parents first, each as flags, name, place, numbers of components and children, components (twice the
// number of the class, and one more when switched off). Then, for each component, the number of fields
// and those, each as its number in the package and its value. References to objects and components
// count from 2: 0 is none, 1 leads to another template's top object and is followed by its name.
enum PackedFlags : std::uint8_t {
  PackedHidden = 1,
  PackedPosition = 2,
  PackedScale = 4,
  PackedAngle = 8,
  PackedSize = 16,
  PackedPivot = 32,
  PackedAnchors = 64,
};

// Builds objects that never live: no step of theirs ever runs. Copies of them do.
struct Prototypes {
  static std::unique_ptr<Object> object(std::string name, bool active = true);
  static Object& adopt(Object& parent, std::unique_ptr<Object> child);
  static Component& adopt(Object& object, const ClassInfo& info, bool enabled = true);
  static std::vector<std::unique_ptr<Object>> takeChildren(Object& object);
  static void expect(Object& object, std::size_t components, std::size_t children);
  static void enter(std::vector<std::unique_ptr<Object>> tops);  // all are there before the first one wakes
};

}  // namespace engine
