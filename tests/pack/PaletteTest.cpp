/*
 * Draws pictures from a small art folder and checks how palettes, variants and included parts work
 * together. Each test makes its own folder around one SVG, draws it for a machine and looks at
 * sizes, borders and single pixels. Faulty drawings go through failure(), which gives the message
 * as text.
 */
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

#include "pack/Palette.h"

using namespace tessarine;

namespace {

// An art folder of one picture and two palettes.
struct ArtFolder {
  std::filesystem::path path =
      std::filesystem::path(testing::TempDir()) / ("art-" + std::to_string(getpid()));

  explicit ArtFolder(const std::string& svg) {
    std::filesystem::create_directories(path / "parts");
    // S022 names no colours, so it must fall back on the common green.
    write("palettes.json", R"({"common": {"main": "#00ff00"}, "S002": {"main": "#ff0000"}, "S022": {}})");
    // wide is the drawing of dot with size 8 in place of 4, which also picks the other part.
    write("variants.json", R"({"wide": {"from": "dot", "size": "8"}, "dot": {"size": "4"}})");
    write("parts/box-4.svg", R"(<rect width="4" height="4" fill="{{main}}"/>)");
    write("parts/box-8.svg", R"(<rect width="8" height="4" fill="{{main}}" fill-opacity=".5"/>)");
    write("dot.svg", svg);
  }
  ~ArtFolder() { std::filesystem::remove_all(path); }
  void write(const std::string& name, const std::string& text) { std::ofstream(path / name) << text; }

  // Drawing and rendering are both inside the try, so a mistake found at either stage is reported.
  std::string failure() const {
    try {
      Palettes(path).draw("dot", "S002").render();
      return "none";
    } catch (const std::runtime_error& error) {
      return error.what();
    }
  }
};

// The size is filled in before the part is looked up: 4 leads to parts/box-4 and 8 to parts/box-8.
constexpr auto dot =
    R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {{size}} 4" data-border="1 2 3 4">{{>parts/box-{{size}}}}</svg>)";

}  // namespace

TEST(Palettes, OnePictureTakesEachPalettesColours) {
  const ArtFolder folder(dot);
  const Palettes art(folder.path);
  EXPECT_EQ(art.pictures(), (std::vector<std::string>{"dot", "wide"}));
  const Bitmap red = art.draw("dot", "S002").render(), green = art.draw("dot", "S022").render();
  EXPECT_EQ(red.width, 8);  // two pixels a unit
  EXPECT_EQ((std::vector(red.rgba.begin(), red.rgba.begin() + 4)),
            (std::vector<std::uint8_t>{255, 0, 0, 255}));
  EXPECT_EQ((std::vector(green.rgba.begin(), green.rgba.begin() + 4)),
            (std::vector<std::uint8_t>{0, 255, 0, 255}));
}

TEST(Palettes, VariantsKeepFullColourUnderAlpha) {
  const ArtFolder folder(dot);
  const Drawing wide = Palettes(folder.path).draw("wide", "S002");
  // Here the width is in units of the drawing; the bitmap made from it has twice as many pixels.
  EXPECT_EQ(wide.width, 8);
  // One decimal place for each side checks all four at once: left 1, bottom 2, right 3 and top 4
  // give 4321.
  EXPECT_EQ(wide.left + wide.bottom * 10 + wide.right * 100 + wide.top * 1000, 4321);
  const Bitmap pixels = wide.render();
  // Red stays at 255 although the alpha is half, about 128, so colours are not multiplied by
  // alpha.
  EXPECT_EQ(pixels.rgba[0], 255);
  EXPECT_NEAR(pixels.rgba[3], 128, 1);
}

TEST(Palettes, MistakesNameTheFileAndTheReason) {
  // Each reason is a part of the message that must appear, along with the file's name.
  const struct {
    const char *svg, *reason;
  } cases[] = {
      {R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4">{{colour}}</svg>)", "{{colour}}"},
      {R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4">{{>parts/none}}</svg>)", "none.svg"},
      {R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4">main}}</svg>)", "}} without {{"},
      {R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4">{{>dot}}</svg>)", "holds itself"},
      {R"(<svg xmlns="http://www.w3.org/2000/svg"/>)", "viewBox"},
      {R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 4"><rect></svg>)", "XML"},
  };
  for (const auto& [svg, reason] : cases) {
    const std::string failure = ArtFolder(svg).failure();
    EXPECT_NE(failure.find("dot.svg: "), std::string::npos) << failure;
    EXPECT_NE(failure.find(reason), std::string::npos) << failure;
  }
}
