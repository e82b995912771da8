#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Picture.h"

namespace tessarine {

using Palette = std::map<std::string, std::string>;

// One picture with its colours filled in. Sizes are canvas units.
struct Drawing {
  std::filesystem::path file;
  std::string svg;
  float width = 0, height = 0;
  float pixelsPerUnit = 2;
  float left = 0, bottom = 0, right = 0, top = 0;  // borders that keep their size when it is stretched

  Bitmap render() const;
};

// The drawings of an art folder and the palettes that colour them. A picture is named by its path without
// extension ("icons/cherries"); it is a file, or an entry of variants.json. Every failure is a
// std::runtime_error that begins with the file.
class Palettes {
 public:
  explicit Palettes(std::filesystem::path artFolder);

  std::vector<std::string> pictures() const;  // all names, sorted
  std::vector<std::string> names() const;     // all palettes
  Drawing draw(const std::string& picture, const std::string& palette) const;

 private:
  std::filesystem::path fileOf(const std::string& picture) const;
  std::string fill(const std::string& picture, const Palette& outer, const std::string& palette,
                   int depth = 0) const;
  std::string value(const std::string& variable, const Palette& own, const std::string& palette) const;

  std::filesystem::path folder;
  std::map<std::string, Palette> palettes, variants;
};

}  // namespace tessarine
