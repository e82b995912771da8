#include <SDL.h>
#include <SDL_image.h>

#include "engine/Log.h"
#include "engine/SceneWalk.h"
#include "engine/Static.h"
#include "engine/Window.h"

namespace engine {
namespace {

struct Item {
  Drawable* drawable;
  Rank rank;
  int mask;
};
Static<std::vector<Item>> items;  // kept from frame to frame for their room
Static<DrawList> sceneList;

}  // namespace

void Renderer::collect(DrawList& list) {
  list.clear();
  std::vector<Item>& found = items;
  found.clear();
  bool sorted = true;
  auto note = [&](Component& component, const Place& place) {
    if (component.role() != Component::Role::Drawable) return;
    const Rank rank{place.layer, place.depth, static_cast<int>(found.size())};
    if (!found.empty() && rank < found.back().rank) sorted = false;
    found.push_back({static_cast<Drawable*>(&component), rank, place.mask});
  };
  for (const auto& top : Scene::tops()) walk(*top, {}, list.masks_, note);
  if (!sorted) {
    std::sort(found.begin(), found.end(), [](const Item& a, const Item& b) { return a.rank < b.rank; });
  }
  for (const Item& item : found) {
    list.mask_ = item.mask;
    item.drawable->draw(list);
  }
}

// Hands the list to the graphics card. `screen` is where the game's 720 x 1280 units go, in pixels
// from the upper left: here, and only here, y is turned to point down.
void Renderer::show(DrawList& list, const Box& screen) {
  SDL_Renderer* drawer = Window::drawer();
  const float scale = screen.width / Canvas::size.x / Canvas::unit;
  const Vec2 middle{screen.x + screen.width / 2, screen.y + screen.height / 2};
  Vertex* vertices = list.vertices_.data();
  for (std::size_t i = 0; i < list.vertexCount_; ++i) {
    vertices[i].position = {middle.x + vertices[i].position.x * scale,
                            middle.y - vertices[i].position.y * scale};
  }
  SDL_SetRenderDrawColor(drawer, 0, 0, 0, 255);
  SDL_RenderClear(drawer);
  SDL_SetRenderDrawBlendMode(drawer, SDL_BLENDMODE_BLEND);  // of plain colours; textures have their own
  const SDL_Rect whole{static_cast<int>(screen.x), static_cast<int>(screen.y),
                       static_cast<int>(std::lround(screen.width)),
                       static_cast<int>(std::lround(screen.height))};
  SDL_RenderSetClipRect(drawer, &whole);
  int mask = -1;
  for (const DrawList::Batch& batch : list.batches_) {
    if (batch.mask != mask) {
      mask = batch.mask;
      SDL_Rect clip = whole;
      if (mask >= 0) {
        const Box& box = list.masks_[mask];
        const int left = static_cast<int>(std::lround(middle.x + box.x * scale));
        const int top = static_cast<int>(std::lround(middle.y - (box.y + box.height) * scale));
        const int right = static_cast<int>(std::lround(middle.x + (box.x + box.width) * scale));
        const int bottom = static_cast<int>(std::lround(middle.y - box.y * scale));
        const SDL_Rect cut{left, top, right - left, bottom - top};
        if (!SDL_IntersectRect(&cut, &whole, &clip)) clip = {whole.x, whole.y, 0, 0};
      }
      SDL_RenderSetClipRect(drawer, &clip);
    }
    if (mask >= 0 && (list.masks_[mask].width <= 0 || list.masks_[mask].height <= 0)) continue;
    SDL_Texture* texture = batch.texture ? batch.texture->onScreen() : nullptr;
    const Vertex* first = vertices + batch.firstVertex;
    SDL_RenderGeometryRaw(drawer, texture, &first->position.x, sizeof(Vertex),
                          reinterpret_cast<const SDL_Color*>(&first->color), sizeof(Vertex), &first->uv.x,
                          sizeof(Vertex), batch.vertexCount, list.indexes_.data() + batch.firstIndex,
                          batch.indexCount, sizeof(int));
  }
  SDL_RenderSetClipRect(drawer, nullptr);
}

void Renderer::draw() {
  if (!Window::isOpen()) return;
  collect(sceneList);
  show(sceneList, Window::screen());
  SDL_RenderPresent(Window::drawer());
}

bool Renderer::shot(const std::string& path, int width, int height) {
  SDL_Renderer* drawer = Window::drawer();
  if (!drawer) return false;
  SDL_Texture* target =
      SDL_CreateTexture(drawer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
  SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
  bool done = target && picture && SDL_SetRenderTarget(drawer, target) == 0;
  if (done) {
    collect(sceneList);
    show(sceneList, {0, 0, static_cast<float>(width), static_cast<float>(height)});
    done = SDL_RenderReadPixels(drawer, nullptr, SDL_PIXELFORMAT_RGB24, picture->pixels, picture->pitch) == 0;
    SDL_SetRenderTarget(drawer, nullptr);
  }
  done = done && IMG_SavePNG(picture, path.c_str()) == 0;
  if (!done) Log::error("can't take the picture " + path + ": " + SDL_GetError());
  SDL_FreeSurface(picture);
  if (target) SDL_DestroyTexture(target);
  return done;
}

}  // namespace engine
