#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Scene.h"

namespace engine {

// Pixels, kept in memory until they are first drawn.
class Texture {
 public:
  static std::shared_ptr<Texture> blank(int width, int height);
  static std::shared_ptr<Texture> fromBytes(std::string_view pngOrJpeg);  // 8 x 8 when it can't be read
  std::string toPng() const;
  int width() const { return width_; }
  int height() const { return height_; }
  ~Texture();

 private:
  friend class Renderer;
  int width_ = 0, height_ = 0;
  struct Pixels;
  std::unique_ptr<Pixels> pixels_;
};

// A part of a texture with the size it is shown in.
struct PictureData {
  std::string name;
  std::shared_ptr<Texture> texture;
  Box area;   // pixels, from the upper left corner of the texture
  Vec2 size;  // canvas units
  Vec2 pivot{0.5f, 0.5f};
  float border = 0;  // canvas units at each edge that keep their size when it is stretched
};
using Picture = std::shared_ptr<const PictureData>;
Picture pictureOf(std::shared_ptr<Texture> texture, Vec2 pivot = {0.5f, 0.5f});  // whole, 1 pixel = 1 unit

// Corners as they go to the screen.
struct Vertex {
  Vec2 position;  // world
  Color color;
  Vec2 uv;  // 0..1, from the upper left
};

// Collects what a frame shows, in order, and joins neighbours that share a texture and a mask.
class DrawList {
 public:
  void quad(const Affine& world, const Box& box, const PictureData& picture, Color color);
  void triangles(const Texture* texture, const Vertex* vertices, int vertexCount, const int* indexes,
                 int indexCount);
  void pushMask(const Affine& world, const Box& box);  // cuts what follows, inside the masks before
  void popMask();
  void clear();

  struct Batch {
    const Texture* texture = nullptr;
    int firstIndex = 0, indexCount = 0, mask = -1;
  };
  const std::vector<Batch>& batches() const { return batches_; }
  const std::vector<Vertex>& vertices() const { return vertices_; }

 private:
  std::vector<Vertex> vertices_;
  std::vector<int> indexes_;
  std::vector<Batch> batches_;
  std::vector<std::array<Vec2, 4>> masks_;
  std::vector<int> maskStack_;
  friend class Renderer;
};

// A component that shows something. Objects are drawn parents first, children in order; a lower
// layer first, then the greater z; layers come from the nearest Canvas with an order of its own.
class Drawable : public Component {
 public:
  virtual void draw(DrawList& list) = 0;
  virtual void drawn(DrawList&) {}  // after the children
  Color color;
  float alpha() const { return color.a; }
  void setAlpha(float alpha) { color.a = alpha; }
};

// A picture: of its own size when the object has none, else stretched to the object's rectangle.
class Image : public Drawable {
 public:
  enum class Fill { None, FromLeft, FromRight, FromBottom, FromTop, Round };
  Picture picture;
  bool tiled = false;
  bool flipX = false;
  bool keepsShape = false;  // fits into the rectangle instead of filling it
  Fill fill = Fill::None;
  float filled = 1;        // 0..1
  bool takesTaps = false;  // stops taps from reaching what lies behind
  float tapAlpha = 0;      // taps only where the picture is at least this opaque
  void draw(DrawList& list) override;
};

enum class Align { Left, Center, Right };

// Text with marks: <color=#ffcc00>..</color>, <size=30>..</size>, <b>..</b>, and line breaks.
class Text : public Drawable {
 public:
  std::string text;
  std::string font = "regular";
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
  void set(std::string value) { text = std::move(value); }
  int lineCount() const;
  Vec2 measure() const;  // the text's own size
  void draw(DrawList& list) override;

 private:
  struct Layout;
  mutable std::shared_ptr<Layout> layout_;
};

// Cuts its children to its rectangle.
class Mask : public Drawable {
 public:
  void draw(DrawList& list) override;
  void drawn(DrawList& list) override;
};

// Free triangles in local units.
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
  float size = 20, sizeSpread = 0, endSize = 1;  // endSize: factor at the end of life
  float speed = 100, speedSpread = 0;
  float direction = 90, directionSpread = 180;
  float spin = 0, gravity = 0;
  Vec2 area;  // where they start
  Color endColor{1, 1, 1, 0};
  void play();
  void stop();  // gives off no more
  bool playing() const;
  int count() const;
  void shown() override;
  void step() override;
  void draw(DrawList& list) override;

 private:
  struct Grain;
  std::vector<Grain> grains_;
  float time_ = 0, owed_ = 0;
  bool on_ = false;
};

// A layer: with an order it is drawn above all of lower orders, whatever its place in the tree. The
// top canvas scales units to the world (0.01) and measures 720 x 1280.
class Canvas : public Component {
 public:
  bool ownOrder = false;
  int order = 0;
  bool on = true;  // off: draws nothing and takes no taps, everything else lives on
  float scaleFactor() const;
};

// Turns the scene into a draw list and that into a picture on the screen.
class Renderer {
 public:
  static void collect(DrawList& list);
  static void draw();                                                             // the scene into the window
  static bool shot(const std::string& path, int width = 720, int height = 1280);  // also without a window
};

}  // namespace engine
