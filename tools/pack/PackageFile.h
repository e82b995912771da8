#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/Draw.h"

namespace tessarine {

class TemplatePacker;

// What a package file holds beside its templates.
struct PackageFile {
  struct Picture {
    std::string name;
    int sheet = -1;
    engine::Box area;      // pixels from the sheet's upper left corner
    engine::Vec2 size;     // canvas units
    engine::Edges border;  // keeps its size when the picture is stretched
  };
  using Named = std::pair<std::string, std::string>;  // name, bytes

  std::vector<Named> texts, sounds;
  std::vector<Picture> pictures;    // first those of the templates, in the order of their numbers
  std::vector<std::string> sheets;  // files of writePixels

  std::string write(const TemplatePacker& templates) const;  // as engine::Package loads it
};

}  // namespace tessarine
