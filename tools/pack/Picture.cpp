#include "Picture.h"

#include <SDL_image.h>
#include <cmath>
#include <librsvg/rsvg.h>
#include <memory>
#include <stdexcept>

namespace tessarine {
namespace {

struct Release {
  void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
  void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  void operator()(cairo_t* context) const { cairo_destroy(context); }
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
template <class T>
using Owned = std::unique_ptr<T, Release>;

[[noreturn]] void fail(GError* error) {
  std::string reason = error ? error->message : "cannot be drawn";
  g_clear_error(&error);
  throw std::runtime_error(reason);
}

// Cairo keeps colours multiplied by their alpha, in the machine's own byte order.
void straighten(const std::uint32_t* row, int width, std::uint8_t* out) {
  for (int x = 0; x < width; ++x, out += 4) {
    const std::uint32_t pixel = row[x], alpha = pixel >> 24;
    const auto channel = [&](int shift) {
      return alpha ? std::uint8_t((((pixel >> shift) & 255) * 255 + alpha / 2) / alpha) : std::uint8_t(0);
    };
    out[0] = channel(16), out[1] = channel(8), out[2] = channel(0), out[3] = std::uint8_t(alpha);
  }
}

}  // namespace

Bitmap renderSvg(const std::string& svg, float width, float height, float scale) {
  GError* error = nullptr;
  Owned<RsvgHandle> handle(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
  if (!handle) fail(error);

  Bitmap bitmap{int(std::lround(width * scale)), int(std::lround(height * scale)), {}};
  if (bitmap.width <= 0 || bitmap.height <= 0) throw std::runtime_error("has no size");
  Owned<cairo_surface_t> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, bitmap.width, bitmap.height));
  Owned<cairo_t> context(cairo_create(surface.get()));
  const RsvgRectangle all{0, 0, double(bitmap.width), double(bitmap.height)};
  if (!rsvg_handle_render_document(handle.get(), context.get(), &all, &error)) fail(error);
  cairo_surface_flush(surface.get());
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) fail(nullptr);

  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
  const int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < bitmap.height; ++y)
    straighten(reinterpret_cast<const std::uint32_t*>(pixels + std::ptrdiff_t(y) * stride), bitmap.width,
               bitmap.rgba.data() + std::size_t(y) * bitmap.width * 4);
  return bitmap;
}

namespace {
Owned<SDL_Surface> surfaceOf(const Bitmap& bitmap) {
  return Owned<SDL_Surface>(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(bitmap.rgba.data()),
                                                               bitmap.width, bitmap.height, 32,
                                                               bitmap.width * 4, SDL_PIXELFORMAT_RGBA32));
}
}  // namespace

void writePng(const std::filesystem::path& file, const Bitmap& bitmap) {
  const auto surface = surfaceOf(bitmap);
  if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
    throw std::runtime_error(file.string() + ": " + SDL_GetError());
}

void writeJpeg(const std::filesystem::path& file, const Bitmap& bitmap) {
  const auto surface = surfaceOf(bitmap);
  if (!surface || IMG_SaveJPG(surface.get(), file.c_str(), 90) != 0)
    throw std::runtime_error(file.string() + ": " + SDL_GetError());
}

}  // namespace tessarine
