/*
 * Makes drawings from SVG files with marks in double braces. fill() replaces the marks by pieces
 * from other files or by values, which value() looks up in the picture's variant, the chosen
 * palette and the common one. draw() then reads size, scale and border from the finished text, and
 * Drawing::render() turns that into pixels. Errors pick up the name of the file on their way out.
 * The tables are read once by the constructor, and the methods that draw leave them unchanged.
 */
#include "Palette.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iterator>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

namespace tessarine {
namespace {

constexpr auto commonPalette = "common";  // the palette that all others fall back on
constexpr int deepest = 12;               // pieces within pieces
constexpr auto partsFolder = "parts/";    // pieces of drawings, no pictures of their own

std::string readText(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

std::map<std::string, Palette> readTables(const std::filesystem::path& file) {
  try {
    // Errors of the JSON library become runtime_error, with the file that the library's message
    // doesn't name.
    return nlohmann::json::parse(readText(file)).get<std::map<std::string, Palette>>();
  } catch (const nlohmann::json::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

std::string attribute(const std::string& svg, const std::string& name) {
  // Looks only into the root tag. A missing attribute gives npos, which is no less than end, as
  // does one that first appears in a later element. The space in front keeps "scale" from matching
  // within "data-scale".
  const auto root = svg.find("<svg"), end = svg.find('>', root), at = svg.find(" " + name + "=\"", root);
  if (at >= end) return {};
  // Skips the space, the equals sign and the opening quote around the name.
  const auto from = at + name.size() + 3;
  return svg.substr(from, svg.find('"', from) - from);
}

}  // namespace

Bitmap Drawing::render() const {
  try {
    return renderSvg(svg, width, height, pixelsPerUnit);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

Palettes::Palettes(std::filesystem::path artFolder)
    : folder(std::move(artFolder)),
      palettes(readTables(folder / "palettes.json")),
      variants(readTables(folder / "variants.json")) {}

std::vector<std::string> Palettes::pictures() const {
  // A set, because a variant may have a file of its own name as well. Variants drawn from another
  // picture's file are found through the table alone.
  std::set<std::string> found;
  for (const auto& [name, variant] : variants) found.insert(name);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".svg") continue;
    auto name = entry.path().lexically_relative(folder).replace_extension().generic_string();
    if (!name.starts_with(partsFolder)) found.insert(std::move(name));
  }
  return {found.begin(), found.end()};
}

std::vector<std::string> Palettes::names() const {
  std::vector<std::string> found;
  for (const auto& [name, palette] : palettes)
    if (name != commonPalette) found.push_back(name);
  return found;
}

Drawing Palettes::draw(const std::string& picture, const std::string& palette) const {
  // The marks are filled before any attribute is read, so size, scale and border may come from a
  // palette or variant too.
  Drawing drawing{fileOf(picture), fill(picture, {}, palette)};
  float x, y;
  if (const std::string scale = attribute(drawing.svg, "data-scale"); !scale.empty())
    drawing.pixelsPerUnit = std::strtof(scale.c_str(), nullptr);
  const std::string box = attribute(drawing.svg, "viewBox"), border = attribute(drawing.svg, "data-border");
  // "0 0 200 100" gives width 200 and height 100; the origin is read but not used.
  if (std::sscanf(box.c_str(), "%f %f %f %f", &x, &y, &drawing.width, &drawing.height) != 4)
    throw std::runtime_error(drawing.file.string() + ": has no viewBox with four numbers");
  // One number holds for all four sides, while four are left, bottom, right and top. Without the
  // attribute sscanf finds nothing and the sides keep their defaults.
  const int sides = std::sscanf(border.c_str(), "%f %f %f %f", &drawing.left, &drawing.bottom, &drawing.right,
                                &drawing.top);
  if (sides == 1)
    drawing.bottom = drawing.right = drawing.top = drawing.left;
  else if (!border.empty() && sides != 4)
    throw std::runtime_error(drawing.file.string() + ": data-border needs one number or four");
  return drawing;
}

// A variant with "from" borrows the file of that picture; any other name stands for its own file.
std::filesystem::path Palettes::fileOf(const std::string& picture) const {
  const auto variant = variants.find(picture);
  const bool drawnFromOther = variant != variants.end() && variant->second.contains("from");
  return folder / ((drawnFromOther ? variant->second.at("from") : picture) + ".svg");
}

// Innermost marks first, so that a mark may be part of another one's name: {{>parts/hair_{{hair}}}}.
// A piece sees the values of the picture that it is part of, unless it is a variant with its own.
std::string Palettes::fill(const std::string& picture, const Palette& outer, const std::string& palette,
                           int depth) const {
  // Stops a piece that includes itself, directly or through others, before the recursion uses up
  // the stack.
  if (depth > deepest) throw std::runtime_error(picture + " holds itself");
  const auto variant = variants.find(picture);
  // A variant's values replace the outer ones as a whole; the two aren't merged.
  const Palette& own = variant == variants.end() ? outer : variant->second;
  const auto file = fileOf(picture);
  std::string text = readText(file);
  try {
    // The first closing pair and the last opening pair before it enclose a mark with no other
    // inside. With hair=short, {{>parts/hair_{{hair}}}} becomes {{>parts/hair_short}}, and the
    // next round puts in that piece. Since the search starts over, marks within an inserted value
    // are filled as well.
    for (auto end = text.find("}}"); end != std::string::npos; end = text.find("}}")) {
      const auto start = text.rfind("{{", end);
      if (start == std::string::npos) throw std::runtime_error("}} without {{");
      const std::string mark = text.substr(start + 2, end - start - 2);
      text.replace(
          start, end + 2 - start,
          mark.starts_with('>') ? fill(mark.substr(1), own, palette, depth + 1) : value(mark, own, palette));
    }
  } catch (const std::runtime_error& error) {
    // Each level adds its file, so a mistake in a piece shows the way to it from the outermost
    // picture.
    throw std::runtime_error(file.string() + ": " + error.what());
  }
  return text;
}

std::string Palettes::value(const std::string& variable, const Palette& own,
                            const std::string& palette) const {
  if (const auto found = own.find(variable); found != own.end()) return found->second;
  // The chosen palette must exist even if the common one would have the value. It comes first, so
  // it needs to hold only what differs.
  for (const auto& name : {palette, std::string(commonPalette)}) {
    const auto table = palettes.find(name);
    if (table == palettes.end()) throw std::runtime_error("no palette is named " + name);
    if (const auto found = table->second.find(variable); found != table->second.end()) return found->second;
  }
  throw std::runtime_error("nothing gives {{" + variable + "}} a value");
}

}  // namespace tessarine
