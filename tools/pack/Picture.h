#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace tessarine {

// Rows from the top, four bytes a pixel, straight alpha.
struct Bitmap {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;
};

// Draws the whole view box into width x height units at so many pixels a unit.
// Throws std::runtime_error with the reason when the text is no drawing.
Bitmap renderSvg(const std::string& svg, float width, float height, float scale);

// What can't be seen gets its neighbours' colour, for smooth edges. The first form is for the game's own
// eyes, and quick to read (engine::PixelsHead).
void writePixels(const std::filesystem::path& file, const Bitmap& bitmap);
void writePng(const std::filesystem::path& file, const Bitmap& bitmap);
void writeJpeg(const std::filesystem::path& file, const Bitmap& bitmap);

}  // namespace tessarine
