/*
 * Draws SVG text into a bitmap with straight alpha and writes bitmaps in the game's own format, as
 * PNG or as JPEG. renderSvg has librsvg paint on a cairo surface, then undoes cairo's
 * premultiplied alpha row by row. For the game's format and PNG, transparent pixels first take
 * their neighbours' colour; a JPEG gets the pixels as they are. A failed drawing throws the bare
 * reason, a failed write one that begins with the file.
 */
#include "Picture.h"

#include <SDL_image.h>
#include <cmath>
#include <fstream>
#include <librsvg/rsvg.h>
#include <memory>
#include <stdexcept>
#include <zstd.h>

#include "engine/TemplateData.h"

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

// The message is copied first, since g_clear_error frees it. A null error gets the general reason.
[[noreturn]] void fail(GError* error) {
  std::string reason = error ? error->message : "cannot be drawn";
  g_clear_error(&error);
  throw std::runtime_error(reason);
}

// Cairo keeps colours multiplied by their alpha, in the machine's own byte order.
void straighten(const std::uint32_t* row, int width, std::uint8_t* out) {
  for (int x = 0; x < width; ++x, out += 4) {
    // The top byte is alpha. Division by it rounds: 64 at alpha 128 becomes (64 * 255 + 64) / 128
    // = 128. Alpha 0 gives 0, as nothing can be divided by it.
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

  // Rounded to whole pixels: 10.3 units at scale 2 are 20.6, so 21. The drawing is then fitted to
  // this rounded size.
  Bitmap bitmap{int(std::lround(width * scale)), int(std::lround(height * scale)), {}};
  if (bitmap.width <= 0 || bitmap.height <= 0) throw std::runtime_error("has no size");
  Owned<cairo_surface_t> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, bitmap.width, bitmap.height));
  Owned<cairo_t> context(cairo_create(surface.get()));
  const RsvgRectangle all{0, 0, double(bitmap.width), double(bitmap.height)};
  if (!rsvg_handle_render_document(handle.get(), context.get(), &all, &error)) fail(error);
  // The pixels are read directly below, so cairo must finish pending drawing first.
  cairo_surface_flush(surface.get());
  if (cairo_surface_status(surface.get()) != CAIRO_STATUS_SUCCESS) fail(nullptr);

  bitmap.rgba.resize(std::size_t(bitmap.width) * bitmap.height * 4);
  const unsigned char* pixels = cairo_image_surface_get_data(surface.get());
  const int stride = cairo_image_surface_get_stride(surface.get());
  // Cairo picks the stride, which may exceed width * 4, while rgba has no gaps between rows.
  for (int y = 0; y < bitmap.height; ++y)
    straighten(reinterpret_cast<const std::uint32_t*>(pixels + std::ptrdiff_t(y) * stride), bitmap.width,
               bitmap.rgba.data() + std::size_t(y) * bitmap.width * 4);
  return bitmap;
}

namespace {

// Smooth scaling mixes neighbours: what can't be seen takes on its neighbours' colour, or edges
// would get a dark rim.
Bitmap withoutRims(const Bitmap& bitmap) {
  // Reads go to the original and writes to the copy, so a colour spreads by one pixel only.
  Bitmap result = bitmap;
  const auto at = [&](int x, int y) { return (std::size_t(y) * bitmap.width + x) * 4; };
  for (int y = 0; y < bitmap.height; ++y) {
    for (int x = 0; x < bitmap.width; ++x) {
      if (bitmap.rgba[at(x, y) + 3] != 0) continue;
      int sums[3] = {}, weight = 0;
      for (int v = std::max(y - 1, 0); v <= std::min(y + 1, bitmap.height - 1); ++v) {
        for (int u = std::max(x - 1, 0); u <= std::min(x + 1, bitmap.width - 1); ++u) {
          const std::uint8_t* near = &bitmap.rgba[at(u, v)];
          // Weighted by alpha, so faint neighbours count less: red 200 at alpha 255 and red 40 at
          // alpha 85 give 54400 / 340 = 160. Without a visible neighbour the pixel keeps its
          // colour.
          for (int i = 0; i < 3; ++i) sums[i] += near[i] * near[3];
          weight += near[3];
        }
      }
      for (int i = 0; i < 3 && weight > 0; ++i) result.rgba[at(x, y) + i] = std::uint8_t(sums[i] / weight);
    }
  }
  return result;
}

// The surface borrows the bitmap's pixels, so the bitmap must outlive it. It is null when SDL
// fails, which the callers check.
Owned<SDL_Surface> surfaceOf(const Bitmap& bitmap) {
  return Owned<SDL_Surface>(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(bitmap.rgba.data()),
                                                               bitmap.width, bitmap.height, 32,
                                                               bitmap.width * 4, SDL_PIXELFORMAT_RGBA32));
}

}  // namespace

void writePixels(const std::filesystem::path& file, const Bitmap& bitmap) {
  using engine::PixelsHead;
  constexpr int level = 9;  // higher ones take long and gain little
  if (std::max(bitmap.width, bitmap.height) > PixelsHead::largest)
    throw std::runtime_error(file.string() + ": is too large");
  const Bitmap shown = withoutRims(bitmap);
  engine::ByteWriter strips;
  // Each strip is compressed by itself; the last one holds the rows that are left.
  for (int top = 0; top < shown.height; top += PixelsHead::rows) {
    const std::size_t row = std::size_t(shown.width) * 4;
    const std::size_t size = row * std::min(PixelsHead::rows, shown.height - top);
    std::string strip(ZSTD_compressBound(size), '\0');
    strip.resize(ZSTD_compress(strip.data(), strip.size(), &shown.rgba[row * top], size, level));
    strips.text(strip);
  }
  PixelsHead head;
  head.width = shown.width;
  head.height = shown.height;
  head.sum = engine::checksum(strips.bytes);
  std::ofstream out(file, std::ios::binary);
  out.write(reinterpret_cast<const char*>(&head), sizeof head) << strips.bytes;
  // Closed before the test, so that a failure to flush the last bytes counts too.
  out.close();
  if (!out) throw std::runtime_error(file.string() + ": can't be written");
}

void writePng(const std::filesystem::path& file, const Bitmap& bitmap) {
  const Bitmap shown = withoutRims(bitmap);
  const auto surface = surfaceOf(shown);
  if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
    throw std::runtime_error(file.string() + ": " + SDL_GetError());
}

void writeJpeg(const std::filesystem::path& file, const Bitmap& bitmap) {
  const auto surface = surfaceOf(bitmap);
  if (!surface || IMG_SaveJPG(surface.get(), file.c_str(), 90) != 0)
    throw std::runtime_error(file.string() + ": " + SDL_GetError());
}

}  // namespace tessarine
