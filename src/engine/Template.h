#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Background.h"
#include "engine/Scene.h"
#include "engine/Sound.h"

namespace engine {

struct PictureData;
using Picture = std::shared_ptr<const PictureData>;

// A packed folder of assets: templates, texts, sounds, pictures, each found by its exact name
// without extension, and by kind. Built-in resources are one such folder, whose names are paths.
class Package {
 public:
  using Loading = Background<std::shared_ptr<Package>>;  // none when the file is damaged
  static Loading load(const std::string& path);
  static std::shared_ptr<Package> loadNow(const std::string& path);  // none when damaged, with a log line
  ~Package();

  Ref<Object> prototype(std::string_view name) const;  // copy it; it never lives itself
  const std::string* text(std::string_view name) const;
  SoundClip sound(std::string_view name) const;
  Picture picture(std::string_view name) const;
  std::vector<std::string> names() const;
  // Its pictures will be seen soon, or next of all. Large ones have a texture of their own.
  void bringAhead(bool largeToo = true) const;

  struct Content;

 private:
  friend class Resources;
  Package() = default;
  static std::shared_ptr<Package> open(const std::string& path, bool anyCase);
  std::unique_ptr<Content> content_;
};

// What is built into the program. Paths ignore case.
class Resources {
 public:
  static void open(const std::string& path);  // the packed file; one clear line when it can't be read
  static Ref<Object> prototype(std::string_view path);  // "prefab/ConnectWindow"
  // A whole scene: the template's children become top objects, and refer to one another.
  static bool enter(std::string_view path);
  static const std::string* text(std::string_view path);
  static SoundClip sound(std::string_view path);                  // "Sounds/se_button"
  static Picture picture(std::string_view path);                  // "Thumbnail/000"
  static std::vector<std::string> folder(std::string_view path);  // paths below it, in order
};

}  // namespace engine
