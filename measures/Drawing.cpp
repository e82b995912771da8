/*
 * Measures what the engine's scene costs against the same ten thousand sprites computed by hand.
 * Sprites builds both sets from the same places, angles and sizes; throughScene and byHand each
 * move and turn their own set a step, then write its vertices. Drawn adds an offscreen target, so
 * byEngine and byLibrary go on to render those vertices and wait for the pixels. The two sets must
 * change by the same step, or the ratio compares different work.
 */
#include <SDL.h>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/DrawList.h"
#include "engine/Engine.h"
#include "engine/Window.h"

#include "Measure.h"

using namespace engine;

namespace {

constexpr int count = 10'000;
constexpr Vec2 size{20, 20};

// The same sprites twice: as objects of a scene, and as the plainest list that can be drawn.
struct Sprites {
  // The engine is declared before the other members, so it exists when the objects and the picture
  // are made.
  Sprites() : engine({}), top(Object::create("Canvas2D")) {
    top->add<Canvas>();
    for (int i = 0; i < count; ++i) {
      const Ref<Object> object = Object::create("sprite", top.get());
      object->setPosition(place(i));
      object->setAngle(static_cast<float>(i % 360));
      object->setSize(size);
      object->add<Image>()->picture = picture;
      objects.push_back(object.get());
      plain.push_back({place(i), static_cast<float>(i % 360), size, Color(), picture.get()});
    }
  }
  // A grid of 100 columns, 7 apart, and rows 12 apart: sprite 250 is in column 50 and row 2, at
  // 0,-576.
  static Vec2 place(int i) {
    return {static_cast<float>(i % 100) * 7 - 350, static_cast<float>(i / 100) * 12 - 600};
  }

  void throughScene() {
    for (Object* object : objects) {
      const Vec3 old = object->position();
      object->setPosition({old.x + 0.01f, old.y, 0});
      object->turn(1);
    }
    Renderer::collect(list);
    used(list.vertices().data());
  }

  struct Plain {
    Vec2 place;
    float angle;
    Vec2 size;
    Color color;
    const PictureData* picture;
  };
  void byHand() {
    vertices.resize(count * 4);
    indexes.resize(count * 6);
    for (int i = 0; i < count; ++i) {
      Plain& sprite = plain[i];
      sprite.place.x += 0.01f;
      sprite.angle = sprite.angle >= 359 ? 0 : sprite.angle + 1;
      const float radians = sprite.angle * std::numbers::pi_v<float> / 180;
      const float sine = std::sin(radians), cosine = std::cos(radians);
      const Vec2 middle = sprite.place * Canvas::unit, half = sprite.size * (Canvas::unit / 2);
      // The half axes of the turned sprite: at 90 degrees right is {0, half.x} and up is {-half.y,
      // 0}.
      const Vec2 right{cosine * half.x, sine * half.x}, up{-sine * half.y, cosine * half.y};
      const Pixel color = sprite.color;
      const Box uv = sprite.picture->uv();
      Vertex* corner = &vertices[i * 4];
      // Counterclockwise from the lower left; v grows downward while y grows upward, so the lower
      // corners take uv.y + height.
      corner[0] = {middle - right - up, color, {uv.x, uv.y + uv.height}};
      corner[1] = {middle + right - up, color, {uv.x + uv.width, uv.y + uv.height}};
      corner[2] = {middle + right + up, color, {uv.x + uv.width, uv.y}};
      corner[3] = {middle - right + up, color, {uv.x, uv.y}};
      int* index = &indexes[i * 6];
      const int first = i * 4;
      // Two triangles share the diagonal from corner 0 to corner 2: sprite 1 gets 4, 5, 6 and 4,
      // 6, 7.
      index[0] = first, index[1] = first + 1, index[2] = first + 2;
      index[3] = first, index[4] = first + 2, index[5] = first + 3;
    }
    used(vertices.data());
    used(indexes.data());
  }

  Engine engine;
  Ref<Object> top;
  Picture picture = pictureOf(Texture::of(16, 16, std::vector<Pixel>(256)));
  std::vector<Object*> objects;
  std::vector<Plain> plain;
  DrawList list;
  std::vector<Vertex> vertices;
  std::vector<int> indexes;
};

// The scene drawn by the engine, against the same vertices given straight to the library. Software
// draws it here, and both wait until the last pixel is there.
struct Drawn : Sprites {
  Drawn() : drawer(Window::drawer()) {
    target = SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, 720, 1280);
    texture = SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 16, 16);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    SDL_UpdateTexture(texture, nullptr, std::vector<Pixel>(256).data(), 16 * sizeof(Pixel));
    SDL_SetRenderTarget(drawer, target);
  }
  ~Drawn() {
    SDL_SetRenderTarget(drawer, nullptr);
    SDL_DestroyTexture(texture);
    SDL_DestroyTexture(target);
  }
  void wait() {
    const SDL_Rect corner{0, 0, 1, 1};
    Pixel pixel;
    // SDL queues its draw calls; reading one pixel back makes it run them and wait for the result.
    SDL_RenderReadPixels(drawer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, sizeof pixel);
  }
  void byEngine() {
    throughScene();
    Renderer::show(list, {0, 0, Canvas::size.x, Canvas::size.y});
    wait();
  }
  void byLibrary() {
    byHand();
    for (Vertex& corner : vertices) {
      // From units with the origin in the middle and y up to pixels of the 720x1280 target: {1, 2}
      // becomes {460, 440}. byHand writes fresh positions each run, so none is converted twice.
      corner.position = {360 + corner.position.x * 100, 640 - corner.position.y * 100};
    }
    SDL_SetRenderDrawColor(drawer, 0, 0, 0, 255);
    SDL_RenderClear(drawer);
    SDL_RenderGeometryRaw(drawer, texture, &vertices[0].position.x, sizeof(Vertex),
                          reinterpret_cast<const SDL_Color*>(&vertices[0].color), sizeof(Vertex),
                          &vertices[0].uv.x, sizeof(Vertex), count * 4, indexes.data(), count * 6,
                          sizeof(int));
    wait();
  }
  SDL_Renderer* drawer;
  SDL_Texture *target, *texture;
};

}  // namespace

MEASURE("drawn frame of 10,000 moving sprites", 1.2) {
  setenv("LP_NUM_THREADS", "0", 1);  // one thread draws: other programs disturb it less
  Drawn drawn;
  return ratio([&] { drawn.byEngine(); }, [&] { drawn.byLibrary(); }, 60);
}

MEASURE("vertices of 10,000 moving sprites", 3) {
  Sprites sprites;
  return ratio([&] { sprites.throughScene(); }, [&] { sprites.byHand(); }, 1500);
}
