/*
 * Holds pictures as pixels in memory and brings them to the screen in parts. A PNG or JPEG is
 * decoded at once; the engine's own packed form stays packed as strips of rows, which at, all and
 * bring unpack as they need them, until write turns the picture into plain pixels. bring does one
 * step of the upload for each call, and onScreen repeats it until nothing is left. at keeps the
 * strip it unpacked last, so two threads must not read one packed texture at once.
 */
#include <SDL_image.h>
#include <zstd.h>

#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/TemplateData.h"
#include "engine/Window.h"

namespace engine {
namespace {

[[maybe_unused]] const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);  // else threads would, at once

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

struct Sides {
  std::uint32_t width = 0, height = 0;
};

// As the head of a PNG or JPEG file tells them; none of any other.
Sides sidesOf(std::string_view file) {
  const auto number = [&](std::size_t at, int size) {
    std::uint32_t value = 0;
    for (const char byte : file.substr(at, size)) value = value << 8 | static_cast<unsigned char>(byte);
    return value;
  };
  if (file.size() >= 24 && file.starts_with("\x89PNG")) return {number(16, 4), number(20, 4)};
  if (!file.starts_with("\xFF\xD8")) return {};
  // Segments, each with its length, of which one begins the picture.
  for (std::size_t at = 2; at + 9 <= file.size() && number(at, 1) == 0xFF;) {
    const std::uint32_t kind = number(at + 1, 1);
    // Kinds C0 to CF begin a picture, except for C4, C8 and CC, which hold tables or are reserved.
    const bool isPicture = kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
    if (isPicture) return {number(at + 7, 2), number(at + 5, 2)};
    // A length counts its own two bytes but not the two of the marker: 16 moves on by 18. A
    // repeated FF is filling and is passed singly.
    at += kind == 0xFF ? 1 : 2 + number(at + 2, 2);
  }
  return {};
}

// A small file can hold a picture of any size: its head is asked before there is room for its pixels.
Surface readImage(std::string_view bytes) {
  const auto fits = [](std::uint32_t side) { return side > 0 && side <= PixelsHead::largest; };
  // Files of other kinds give sides of 0 and end here too.
  if (const auto [width, height] = sidesOf(bytes); !fits(width) || !fits(height)) return nullptr;
  Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1));
  if (!read) return nullptr;
  return Surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0));
}

std::vector<Pixel> pixelsOf(const SDL_Surface& surface) {
  std::vector<Pixel> pixels(static_cast<std::size_t>(surface.w) * surface.h);
  for (int y = 0; y < surface.h; ++y) {
    const char* row = static_cast<const char*>(surface.pixels) + y * surface.pitch;
    std::memcpy(&pixels[static_cast<std::size_t>(y) * surface.w], row, surface.w * sizeof(Pixel));
  }
  return pixels;
}

using Strips = std::vector<std::string_view>;
constexpr int stripRows = PixelsHead::rows;

// None when the file doesn't hold what its head says: what is read here is unpacked without a question.
Strips stripsOf(std::string_view file, PixelsHead& head) {
  try {
    ByteReader in(file);
    head = in.raw<PixelsHead>();
    const auto fits = [](int side) { return side > 0 && side <= PixelsHead::largest; };
    if (!fits(head.width) || !fits(head.height) || checksum(in.rest()) != head.sum) return {};
    Strips strips;
    for (int top = 0; top < head.height; top += stripRows) {
      strips.push_back(in.text());
      const auto pixels = static_cast<std::size_t>(head.width) * std::min(stripRows, head.height - top);
      // unpack takes its size from this number and at its index from the head, so both must agree.
      // The last strip may be lower: of 100 rows in strips of 64 it would have 36.
      if (ZSTD_getFrameContentSize(strips.back().data(), strips.back().size()) != pixels * sizeof(Pixel))
        return {};
    }
    return strips;
  } catch (const std::runtime_error&) {
    return {};
  }
}

void unpack(std::string_view strip, std::vector<Pixel>& pixels) {
  pixels.resize(ZSTD_getFrameContentSize(strip.data(), strip.size()) / sizeof(Pixel));
  const std::size_t room = pixels.size() * sizeof(Pixel);
  if (ZSTD_decompress(pixels.data(), room, strip.data(), strip.size()) == room) return;
  Log::error("a packed picture can't be read");
  // The size stays, so that callers' indices still hold; the strip is shown as nothing.
  std::fill(pixels.begin(), pixels.end(), Color{0, 0, 0, 0});
}

Static<std::vector<Pixel>> onTheWay;  // the strip that goes to the screen

}  // namespace

// Has two forms. With strips, pixels is the one strip named by open, and file keeps the memory
// that the strips point into; without strips, pixels is the whole picture.
struct Texture::Content {
  std::shared_ptr<const void> file;  // whose strips these are, until somebody writes on it
  Strips strips;
  std::vector<Pixel> pixels;  // all, or those of the strip that was looked at last
  int open = -1;              // that strip
  Window::Picture seen;       // its form on the screen
};

Texture::Texture(int width, int height)
    : width_(width),
      height_(height),
      across_(1 / static_cast<float>(std::max(width, 1))),
      down_(1 / static_cast<float>(std::max(height, 1))),
      content_(new Content) {}
Texture::~Texture() = default;

std::shared_ptr<Texture> Texture::of(int width, int height, std::vector<Pixel> pixels) {
  std::shared_ptr<Texture> texture(new Texture(width, height));
  texture->content_->pixels = std::move(pixels);
  // Too few pixels are filled up with clear ones and too many cut off, so at can rely on the size.
  texture->content_->pixels.resize(static_cast<std::size_t>(width) * height, Color{0, 0, 0, 0});
  return texture;
}

std::shared_ptr<Texture> Texture::blank(int width, int height) {
  return of(width, height, {});
}

std::shared_ptr<Texture> Texture::fromBytes(std::string_view bytes, std::shared_ptr<const void> owner) {
  constexpr PixelsHead mark;
  if (!bytes.starts_with({mark.mark, sizeof mark.mark})) {
    const Surface surface = readImage(bytes);
    return surface ? of(surface->w, surface->h, pixelsOf(*surface)) : blank(8, 8);
  }
  // The strips are views into the bytes, which the caller may let go when it names no owner. They
  // are copied then, and bytes is turned to the copy before the strips are taken.
  if (!owner) {
    const auto copy = std::make_shared<const std::string>(bytes);
    bytes = *copy;
    owner = copy;
  }
  PixelsHead head;
  Strips strips = stripsOf(bytes, head);
  if (strips.empty()) return blank(8, 8);
  std::shared_ptr<Texture> texture(new Texture(head.width, head.height));
  texture->content_->file = std::move(owner);
  texture->content_->strips = std::move(strips);
  return texture;
}

Pixel Texture::at(int x, int y) const {
  if (width_ <= 0 || height_ <= 0) return Color{0, 0, 0, 0};
  x = std::clamp(x, 0, width_ - 1);
  y = std::clamp(y, 0, height_ - 1);
  Content& content = *content_;
  if (!content.strips.empty()) {
    const int strip = y / stripRows;
    // With strips of 64 rows, y 130 would be row 2 of strip 2. Going along rows unpacks a strip
    // once; going down columns does so again at each border.
    if (std::exchange(content.open, strip) != strip) unpack(content.strips[strip], content.pixels);
    y %= stripRows;
  }
  return content.pixels[static_cast<std::size_t>(y) * width_ + x];
}

std::vector<Pixel> Texture::all() const {
  if (content_->strips.empty()) return content_->pixels;
  std::vector<Pixel> pixels, part;
  for (const std::string_view strip : content_->strips) {
    unpack(strip, part);
    pixels.insert(pixels.end(), part.begin(), part.end());
  }
  return pixels;
}

void Texture::write(int x, int y, int width, int height, const Pixel* from) {
  // A packed strip can't be changed in place. all must run before the strips are cleared, and file
  // is let go last, when no view points into it.
  if (!content_->strips.empty()) {
    content_->pixels = all();
    content_->strips.clear();
    content_->file = nullptr;
  }
  // The rectangle must lie inside the picture; nothing is clamped here.
  for (int row = 0; row < height; ++row) {
    std::copy_n(from + row * width, width, &content_->pixels[static_cast<std::size_t>(y + row) * width_ + x]);
  }
  content_->seen.changed({x, y, x + width, y + height});
}

bool Texture::bring() const {
  Window::Picture& seen = content_->seen;
  if (!seen.hasRoom()) return seen.makeRoom(width_, height_);
  const auto& [left, top, right, bottom] = seen.missing();
  if (top >= bottom) return false;
  if (content_->strips.empty()) {
    seen.put(bottom, &content_->pixels[static_cast<std::size_t>(top) * width_ + left], width_);
  } else {
    // Into onTheWay, so that the strip at has open stays. The data begins at the strip's first
    // pixel, so the missing part must start at a strip's border and the left edge.
    unpack(content_->strips[top / stripRows], *onTheWay);
    seen.put(std::min(top + stripRows, bottom), onTheWay->data(), width_);
  }
  return true;
}

SDL_Texture* Texture::onScreen() const {
  SDL_Texture* shown = content_->seen.current();
  if (shown) return shown;
  while (bring()) {
  }
  return content_->seen.current();
}

std::string Texture::toPng() const {
  // The surface borrows these pixels, so they are declared first and freed last.
  std::vector<Pixel> pixels = all();
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
      pixels.data(), width_, height_, 32, width_ * static_cast<int>(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32));
  // A picture file is hardly ever larger than its pixels; the rest is room for its headers.
  std::string bytes(pixels.size() * sizeof(Pixel) + pixels.size() / 8 + 4096, '\0');
  SDL_RWops* out = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  // The 0 leaves out open: its position tells the length that bytes is cut to.
  if (!surface || IMG_SavePNG_RW(surface.get(), out, 0) != 0) {
    Log::error(std::string("a picture can't be written: ") + SDL_GetError());
    SDL_RWclose(out);
    return {};
  }
  bytes.resize(static_cast<std::size_t>(SDL_RWtell(out)));
  SDL_RWclose(out);
  return bytes;
}

Picture pictureOf(std::shared_ptr<Texture> texture, Vec2 pivot) {
  auto picture = std::make_shared<PictureData>();
  // Read before the texture is moved away.
  const float width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
  picture->texture = std::move(texture);
  picture->area = {0, 0, width, height};
  picture->size = {width, height};
  picture->pivot = pivot;
  return picture;
}

}  // namespace engine
