/*
 * Turns scene text into a loaded package within one constructor: the text is read, packed, written
 * to a temporary file and loaded from there. Complaints of the reader and the packer gather in one
 * list that tests can look at, and copies of the objects are made on request.
 */
#pragma once
#include <cstdio>
#include <fstream>
#include <memory>
#include <string>
#include <vector>

#include "engine/Template.h"

#include "pack/PackageFile.h"
#include "pack/TemplatePacker.h"

namespace tessarine {

// Scene text, packed and loaded the way the game gets it. Every picture name but "nothing" exists.
//
//   PackedScene scene("Panel + Text text=hello");
//   auto panel = scene.copy("Panel");
class PackedScene {
 public:
  explicit PackedScene(const std::string& text, const std::string& pieces = {}) {
    SceneText reader(mistakes);
    reader.share("pieces.scene", pieces);
    const SceneContents contents = reader.read({{"test.scene", text, ""}});
    TemplatePacker::World world;
    world.picture = [](const std::string& name) {
      return name == "nothing" ? std::nullopt : std::optional(engine::Vec2{100, 50});
    };
    TemplatePacker packer(contents, world, mistakes);
    PackageFile file;
    // Every picture is entered with the same 100 by 50 that the packer was told above.
    for (const std::string& name : packer.pictures()) file.pictures.push_back({name, -1, {}, {100, 50}});
    bytes = file.write(packer);
    path = std::tmpnam(nullptr);
    std::ofstream(path, std::ios::binary) << bytes;
    package = engine::Package::loadNow(path);
  }
  ~PackedScene() { std::remove(path.c_str()); }

  // The name must be that of an object in the package, as the prototype is used unchecked.
  engine::Ref<engine::Object> copy(const std::string& name) const { return package->prototype(name)->copy(); }

  std::vector<std::string> mistakes;
  std::string bytes, path;
  std::shared_ptr<engine::Package> package;
};

}  // namespace tessarine
