/*
 * Draws a small picture in memory, writes it with writePixels and checks what Texture::fromBytes
 * makes of the bytes when they are whole, altered or cut short. The fixture draws and writes anew
 * for each test, so a test can compare single pixels with the drawing or whole frames taken by
 * Renderer::shot. Bytes that can't be used give a texture 8 wide, so the drawing's own width must
 * stay different from 8.
 */
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Draw.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/TemplateData.h"

#include "pack/Picture.h"

namespace tessarine {
namespace {

using engine::Pixel;
using engine::PixelsHead;
using engine::Renderer;
using engine::Texture;

// Rows 200 and 299 are read below, so the height must stay above 299.
constexpr int width = 5, height = PixelsHead::rows * 2 + 44;

class PixelsTest : public testing::Test {
 protected:
  PixelsTest() {
    for (int i = 0; i < width * height; ++i) {
      // The cast keeps the low eight bits, so pixel 300 becomes 44, 42, 23, 255.
      for (const int part : {i, i / 7, i / 13, 255}) drawing.rgba.push_back(static_cast<std::uint8_t>(part));
    }
    file = bytesOf([this](const std::string& path) { writePixels(path, drawing); });
  }
  template <class F>
  static std::string bytesOf(F&& write) {
    // The process number keeps test runs side by side apart, but within one process the name is
    // the same, so calls must not be nested.
    const std::string path =
        std::filesystem::temp_directory_path() / ("pixels" + std::to_string(getpid()) + ".png");
    write(path);
    std::ifstream in(path, std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(in), {}};
    std::filesystem::remove(path);
    return bytes;
  }
  Pixel drawn(int x, int y) const {
    Pixel pixel;
    std::memcpy(&pixel, &drawing.rgba[(static_cast<std::size_t>(y) * width + x) * 4], sizeof pixel);
    return pixel;
  }
  // The head speaks of what follows it.
  static std::string signedAnew(std::string file) {
    PixelsHead head;
    std::memcpy(&head, file.data(), sizeof head);
    // The sum covers what follows the head and not the head itself. The file must be at least as
    // long as the head.
    head.sum = engine::checksum(std::string_view(file).substr(sizeof head));
    return file.replace(0, sizeof head, reinterpret_cast<const char*>(&head), sizeof head);
  }

  engine::Engine engine{{}};
  Bitmap drawing{width, height, {}};
  std::string file;
};

TEST_F(PixelsTest, ComeBackAsTheyWereDrawn) {
  const auto texture = Texture::fromBytes(file);
  ASSERT_EQ(texture->width(), width);
  ASSERT_EQ(texture->height(), height);
  // The rows on both sides of a strip's edge are read, and out of order, so a strip can't count on
  // the one before it having been read.
  for (const int y : {0, height - 1, PixelsHead::rows - 1, PixelsHead::rows, 3}) {
    for (int x = 0; x < width; ++x) ASSERT_EQ(texture->at(x, y), drawn(x, y)) << x << ", " << y;
  }
  const Pixel written{engine::Color{1, 0, 0, 1}};
  texture->write(2, 200, 1, 1, &written);
  EXPECT_EQ(texture->at(2, 200), written);
  EXPECT_EQ(texture->at(3, 200), drawn(3, 200));
  EXPECT_EQ(Texture::fromBytes(texture->toPng())->at(4, 299), drawn(4, 299));
}

TEST_F(PixelsTest, LookTheSameHoweverFarTheyWereBroughtAhead) {
  const auto canvas = engine::Object::create("Canvas2D");
  canvas->add<engine::Canvas>();
  const auto image = canvas->add<engine::Image>();
  const auto shot = [&](std::shared_ptr<Texture> texture) {
    image->picture = engine::pictureOf(std::move(texture));
    return bytesOf([](const std::string& path) { EXPECT_TRUE(Renderer::shot(path)); });
  };
  const std::string plain = shot(Texture::fromBytes(Texture::fromBytes(file)->toPng()));
  // If the picture didn't show on the canvas, the comparisons below would hold for nothing.
  EXPECT_NE(plain, shot(Texture::blank(width, height)));
  for (int steps = 0; steps < 6; ++steps) {
    const auto texture = Texture::fromBytes(file);
    Renderer::bringAhead(texture);
    for (int i = 0; i < steps; ++i) Renderer::bringNext();
    EXPECT_EQ(shot(texture), plain) << steps;
  }
}

TEST_F(PixelsTest, WhatCantBeSeenHasItsNeighboursColour) {
  Bitmap dot{5, 1, std::vector<std::uint8_t>(20)};
  // Byte 8 is the red and byte 11 the alpha of pixel 2. Pixels 1 and 3 must take over its red but
  // stay transparent, while 0 and 4 are too far away and stay black.
  dot.rgba[8] = dot.rgba[11] = 200;  // red
  for (const auto write : {writePixels, writePng}) {
    const auto texture = Texture::fromBytes(bytesOf([&](const std::string& path) { write(path, dot); }));
    for (const auto& [x, red] : {std::pair(0, 0), {1, 200}, {2, 200}, {3, 200}, {4, 0}}) {
      EXPECT_EQ(texture->at(x, 0).r, red) << x;
      EXPECT_EQ(texture->at(x, 0).a, x == 2 ? 200 : 0) << x;
    }
  }
}

TEST_F(PixelsTest, DamagedOnesAreASmallTexture) {
  for (std::size_t size = 0; size < file.size(); size += 7) {
    EXPECT_EQ(Texture::fromBytes(file.substr(0, size))->width(), 8) << "cut to " << size;
    std::string changed = file;
    changed[size] ^= 1;
    EXPECT_EQ(Texture::fromBytes(changed)->width(), 8) << "other bits at " << size;
  }
  // Files that are whole, and lie.
  EXPECT_EQ(Texture::fromBytes(signedAnew(file))->width(), width);
  EXPECT_EQ(Texture::fromBytes(signedAnew(file.substr(0, file.size() - 1)))->width(), 8);
  // The sum doesn't cover the head, so a wrong width has to be noticed by itself. 4 is just one
  // off, and 1 << 30 times four bytes no longer fits 32 bits.
  for (const int side : {-1, 0, 4, 1 << 30}) {
    std::string changed = file;
    changed.replace(offsetof(PixelsHead, width), sizeof side, reinterpret_cast<const char*>(&side),
                    sizeof side);
    EXPECT_EQ(Texture::fromBytes(changed)->width(), 8) << side;
  }
  engine::Log::setTerminal(false);
  std::string changed = file;
  // rfind leads to the last strip. With the sum made anew the file is accepted, so the damage
  // shows when that strip is unpacked: its rows are transparent and the first strip is unharmed.
  changed[changed.rfind("\x28\xB5\x2F\xFD") + 7] |= 6;  // a kind of block that there isn't, in the last strip
  const auto texture = Texture::fromBytes(signedAnew(changed));
  EXPECT_EQ(texture->at(0, 0), drawn(0, 0));
  EXPECT_EQ(texture->at(0, height - 1).a, 0);
}

}  // namespace
}  // namespace tessarine
