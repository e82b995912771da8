#pragma once
#include <array>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

#include "engine/Callback.h"
#include "engine/Curve.h"
#include "engine/Geometry.h"
#include "engine/Scene.h"

struct SDL_Texture;

namespace engine {

// A colour as it goes to the screen.
struct Pixel {
  std::uint8_t r = 255, g = 255, b = 255, a = 255;
  Pixel() = default;
  Pixel(Color color) {
#ifdef __SSE2__  // all four parts at once: this is done for everything that is drawn
    const __m128 parts = _mm_set_ps(color.a, color.b, color.g, color.r);
    const __m128 held = _mm_min_ps(_mm_max_ps(parts, _mm_setzero_ps()), _mm_set1_ps(1));
    const __m128i wide = _mm_cvtps_epi32(_mm_mul_ps(held, _mm_set1_ps(255)));
    const __m128i half = _mm_packs_epi32(wide, wide);
    const int bytes = _mm_cvtsi128_si32(_mm_packus_epi16(half, half));
    std::memcpy(this, &bytes, sizeof bytes);
#else
    const auto byte = [](float part) { return static_cast<std::uint8_t>(clamp01(part) * 255 + 0.5f); };
    r = byte(color.r), g = byte(color.g), b = byte(color.b), a = byte(color.a);
#endif
  }
  friend bool operator==(Pixel, Pixel) = default;
};

// Pixels. They go to the screen when they are first drawn, or ahead of that (Renderer::bringAhead). What
// the packer has written stays packed in memory, in strips that are read one by one.
class Texture {
 public:
  static std::shared_ptr<Texture> blank(int width, int height);  // transparent
  static std::shared_ptr<Texture> of(int width, int height, std::vector<Pixel> pixels);
  // Of a file: packed, PNG or JPEG. 8 x 8 when it can't be read. Bytes that come with their owner are not
  // copied.
  static std::shared_ptr<Texture> fromBytes(std::string_view file, std::shared_ptr<const void> owner = {});
  ~Texture();
  std::string toPng() const;
  int width() const { return width_; }
  int height() const { return height_; }
  Box partOf(const Box& pixels) const {  // 0..1
    return {pixels.x * across_, pixels.y * down_, pixels.width * across_, pixels.height * down_};
  }
  Pixel at(int x, int y) const;  // from the upper left; the nearest edge when outside
  void write(int x, int y, int width, int height, const Pixel* pixels);

 private:
  friend class Renderer;
  struct Content;
  Texture(int width, int height);
  std::vector<Pixel> all() const;
  bool bring() const;  // a step to the screen: room there, then a strip; false when all is there
  SDL_Texture* onScreen() const;
  int width_ = 0, height_ = 0;
  float across_, down_;  // of a pixel, in parts of the whole
  std::unique_ptr<Content> content_;
};

// Widths at the edges of a rectangle.
struct Edges {
  float left = 0, bottom = 0, right = 0, top = 0;
  Edges(float all = 0) : left(all), bottom(all), right(all), top(all) {}
  Edges(float left, float bottom, float right, float top)
      : left(left), bottom(bottom), right(right), top(top) {}
  bool none() const { return left + bottom + right + top <= 0; }
  friend bool operator==(const Edges&, const Edges&) = default;
};

// A part of a texture with the size it is shown in.
struct PictureData {
  std::string name;
  std::shared_ptr<Texture> texture;
  Box area;   // pixels, from the upper left corner of the texture
  Vec2 size;  // canvas units
  Vec2 pivot{0.5f, 0.5f};
  Edges border;  // canvas units that keep their size when the picture is stretched
  Box uv() const { return texture->partOf(area); }
};
using Picture = std::shared_ptr<const PictureData>;
Picture pictureOf(std::shared_ptr<Texture> texture, Vec2 pivot = {0.5f, 0.5f});  // whole, 1 pixel = 1 unit

// Corners as they go to the screen.
struct Vertex {
  Vec2 position;  // world
  Pixel color;
  Vec2 uv;  // 0..1, from the upper left
};

// A picture's corners in local units: lower left, lower right, upper right, upper left.
using Corners = std::array<Vertex, 4>;

class DrawList;  // DrawList.h

// A component that shows something. Objects are drawn parents first, children in order; a lower
// layer first, then the greater z; layers come from the nearest Canvas with an order of its own.
class Drawable : public Component {
 public:
  Drawable() : Component(Role::Drawable) {}
  virtual void draw(DrawList& list) = 0;
  Color color;
  float alpha() const { return color.a; }
  void setAlpha(float alpha) { color.a = alpha; }
};

// A picture: of its own size when the object has none, else stretched to the object's rectangle.
// Without a picture the rectangle is filled with the colour.
class Image : public Drawable {
 public:
  enum class Fill { None, FromLeft, FromRight, FromBottom, FromTop, Round };  // round: clockwise from the top
  Picture picture;
  bool tiled = false;
  bool flipX = false;
  bool keepsShape = false;  // fits into the rectangle instead of filling it
  Fill fill = Fill::None;
  float filled = 1;                      // 0..1
  bool takesTaps = false;                // stops taps from reaching what lies behind
  float tapAlpha = 0;                    // taps only where the picture is at least this opaque
  Pixel tint;                            // times `color`: a button's state
  Box box() const;                       // where it is shown, in local units
  float alphaAt(Vec2 localPoint) const;  // of the picture there, 0..1
  void reshape(Callback<Corners&> how);  // moves the corners each time it is drawn; none = as they are
  void draw(DrawList& list) final;

 private:
  Pixel shade() const;
  void drawShaped(DrawList& list);
  bool isReshaped_ = false;
  Callback<Corners&> reshape_;
};

enum class Align { Left, Center, Right };

// Text with marks: <color=#ffcc00>..</color>, <size=30>..</size>, <b>..</b>, and line breaks.
class Text : public Drawable {
 public:
  std::string text;
  std::string font = "regular";  // or "bold", "title" (heavy, for buttons and numbers), "script"
  float size = 30;
  Align align = Align::Center;
  int vertical = 0;      // 1 top, 0 middle, -1 bottom
  bool wraps = false;    // at the rectangle's width
  bool shrinks = false;  // until it fits the rectangle
  Color outline{0, 0, 0, 0};
  float outlineWidth = 0;
  Color shadow{0, 0, 0, 0};
  Vec2 shadowOffset{0, -2};
  Color lower{1, 1, 1, 0};  // with alpha: colour at the foot of the letters
  float spacing = 1;        // between lines
  bool caret = false;       // an upright stroke after the last letter
  void set(std::string value) { text = std::move(value); }
  int lineCount() const;
  Vec2 measure() const;  // the text's own size
  void draw(DrawList& list) override;

 private:
  struct Layout;
  Layout& layout() const;
  mutable std::shared_ptr<Layout> layout_;
};

inline void write(const Object& parent, std::string_view path, std::string text) {  // on the Text there
  parent.find(path)->get<Text>()->set(std::move(text));
}

// Cuts what its object and those below show to its rectangle, which may be turned by right angles.
class Mask : public Component {
 public:
  Mask() : Component(Role::Mask) {}
};

// Free triangles in local units. Texture places run over the picture from 0 to 1 and repeat beyond.
class MeshShape : public Drawable {
 public:
  std::vector<Vertex> vertices;
  std::vector<int> triangles;
  Picture picture;
  Vec2 uvScale{1, 1}, uvOffset;
  void draw(DrawList& list) override;
};

// A line through points in local units.
class LineShape : public Drawable {
 public:
  std::vector<Vec2> points;
  float width = 1;
  Color end{1, 1, 1, 1};  // `color` is the start's
  void draw(DrawList& list) override;
};

// Small pictures that fly. Showing the object starts it again.
class Particles : public Drawable {
 public:
  Picture picture;
  float rate = 0;      // a second
  int burst = 0;       // at the start
  float duration = 1;  // of giving off; then it runs out
  bool loops = false;
  float life = 1, lifeSpread = 0;
  float trail = 0;                               // grains stay behind, for so many seconds; 0: they fly along
  float size = 20, sizeSpread = 0, endSize = 1;  // endSize: factor at the end of life
  float speed = 100, speedSpread = 0;
  float direction = 90, directionSpread = 180;  // degrees, to either side
  float spin = 0, gravity = 0;                  // degrees and units a second
  Curve speedX, speedY;                         // over a grain's life, in place of speed and direction
  Vec2 area;                                    // where they start
  Color endColor{1, 1, 1, 0};                   // times `color` at the end of life
  void play();
  void stop();  // gives off no more
  bool playing() const;
  int count() const;
  float time() const { return time_; }  // since the start
  void setTime(float time);             // runs there at once
  void shown() override;
  void step() override;
  void draw(DrawList& list) override;

 private:
  struct Grain {
    Affine from;  // where the object was
    Vec2 place, speed;
    float age, life, size, angle, spin;
  };
  void advance(float seconds);
  void giveOff();
  std::vector<Grain> grains_;
  std::uint32_t chance_ = 1;
  float time_ = 0, owed_ = 0;
  bool on_ = false;
};

// A layer: with an order it is drawn above all of lower orders, whatever its place in the tree. The
// top canvas scales units to the world (0.01) and measures 720 x 1280.
class Canvas : public Component {
 public:
  Canvas() : Component(Role::Canvas) {}
  static constexpr Vec2 size{720, 1280};
  static constexpr float unit = 0.01f;  // in the world
  bool ownOrder = false;
  int order = 0;
  bool on = true;             // off: draws nothing and takes no taps, everything else lives on
  float scaleFactor() const;  // screen pixels a unit
  void created() override;
};

// Turns the scene into a draw list and that into a picture on the screen.
class Renderer {
 public:
  static void collect(DrawList& list);
  static void draw();  // the scene into the window; nothing without one
  static void show(DrawList& list,
                   const Box& screen);  // `screen`: where it goes, in pixels from the upper left
  // What will be seen soon goes to the screen ahead of that, a step with each frame in the window.
  static void bringAhead(const std::shared_ptr<const Texture>& texture);
  static void bringNext();
  static bool shot(const std::string& path, int width = 720, int height = 1280);  // also without a window
};

}  // namespace engine
