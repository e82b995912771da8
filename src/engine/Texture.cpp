#include <SDL_image.h>

#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Window.h"

namespace engine {
namespace {

struct FreeSurface {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

Surface readImage(std::string_view bytes) {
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

}  // namespace

struct Texture::Content {
  std::string file;           // what the pixels can be read from again, until somebody writes on them
  std::vector<Pixel> pixels;  // none while nobody wants them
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
  texture->content_->pixels.resize(static_cast<std::size_t>(width) * height, Color{0, 0, 0, 0});
  return texture;
}

std::shared_ptr<Texture> Texture::blank(int width, int height) {
  return of(width, height, {});
}

std::shared_ptr<Texture> Texture::fromBytes(std::string_view bytes) {
  const Surface surface = readImage(bytes);
  return surface ? of(surface->w, surface->h, pixelsOf(*surface)) : blank(8, 8);
}

std::shared_ptr<Texture> Texture::later(std::string png, int width, int height) {
  std::shared_ptr<Texture> texture(new Texture(width, height));
  texture->content_->file = std::move(png);
  return texture;
}

const std::vector<Pixel>& Texture::pixels() const {
  if (!content_->pixels.empty() || content_->file.empty()) return content_->pixels;
  const Surface surface = readImage(content_->file);
  if (surface && surface->w == width_ && surface->h == height_) {
    content_->pixels = pixelsOf(*surface);
  } else {
    Log::error("a packed picture can't be read");
    content_->pixels.assign(static_cast<std::size_t>(width_) * height_, Color{0, 0, 0, 0});
  }
  return content_->pixels;
}

Pixel Texture::at(int x, int y) const {
  if (width_ <= 0 || height_ <= 0) return Color{0, 0, 0, 0};
  return pixels()[static_cast<std::size_t>(std::clamp(y, 0, height_ - 1)) * width_ +
                  std::clamp(x, 0, width_ - 1)];
}

void Texture::write(int x, int y, int width, int height, const Pixel* from) {
  pixels();
  content_->file.clear();
  for (int row = 0; row < height; ++row) {
    std::copy_n(from + row * width, width, &content_->pixels[static_cast<std::size_t>(y + row) * width_ + x]);
  }
  content_->seen.changed(x, y, width, height);
}

SDL_Texture* Texture::onScreen() const {
  if (SDL_Texture* shown = content_->seen.current()) return shown;
  SDL_Texture* shown = content_->seen.get(width_, height_, pixels());
  if (!content_->file.empty()) std::vector<Pixel>().swap(content_->pixels);
  return shown;
}

std::string Texture::toPng() const {
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(pixels().data()), width_, height_, 32,
                                         width_ * static_cast<int>(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32));
  // A picture file is hardly ever larger than its pixels; the rest is room for its headers.
  std::string bytes(pixels().size() * sizeof(Pixel) + pixels().size() / 8 + 4096, '\0');
  SDL_RWops* out = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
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
  const float width = static_cast<float>(texture->width()), height = static_cast<float>(texture->height());
  picture->texture = std::move(texture);
  picture->area = {0, 0, width, height};
  picture->size = {width, height};
  picture->pivot = pivot;
  return picture;
}

}  // namespace engine
