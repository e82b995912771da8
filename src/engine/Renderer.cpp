/*
 * Draws one frame of the scene with SDL, either to the window or into a picture file. A walk over
 * the tree fills a DrawList with vertices, masks and batches, which are then moved to pixels and
 * drawn batch by batch. The list lives in a shared state and its vertices are moved in place, so
 * it must be collected anew before it is shown again. Textures wanted soon wait in a queue that is
 * served once the window's frame has been drawn.
 */
#include <SDL.h>
#include <SDL_image.h>
#include <climits>
#include <deque>

#include "engine/DrawList.h"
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
struct State {
  DrawList list;            // kept from frame to frame for its room
  std::vector<Item> items;  // only filled while layers or depths differ from the order of the tree
  // Set by the last sorted pass. While it is true the quick walk isn't tried; it turns false again
  // once that pass finds the items already in order.
  bool sorts = false;
  // Weak, so waiting here keeps no texture alive.
  std::deque<std::weak_ptr<const Texture>> soon;  // seen before long
};
Static<State> state;

// What lies on its side is turned upright: its top points to the right.
void turn(DrawList& list) {
  for (Vertex& vertex : list.vertices()) vertex.position = {-vertex.position.y, vertex.position.x};
  // The old upper edge becomes the new left one: y 20 with height 40 gives x -60 and width 40.
  for (Box& mask : list.masks) mask = {-mask.y - mask.height, mask.x, mask.height, mask.width};
}

}  // namespace

void Renderer::collect(DrawList& list) {
  list.clear();
  if (!state->sorts) {  // nearly always the tree's own order is right
    int layer = INT_MIN;
    float depth = 0;
    const auto draw = [&](const Object& object, const Place& place) {
      if (!object.has(Role::Drawable)) return true;
      if (place.layer != layer || place.depth != depth) {
        // A layer that falls, as in 0, 1, 0, means the tree's order won't do. The walk is given up
        // and the sorted pass below starts over with an empty list.
        if (Rank{place.layer, place.depth, 0} < Rank{layer, depth, 0}) return false;
        layer = place.layer;
        depth = place.depth;
      }
      list.mask = place.mask;
      for (const auto& component : object.components()) {
        if (component->role() != Role::Drawable || !component->enabled()) continue;
        static_cast<Drawable&>(*component).draw(list);
      }
      return true;
    };
    if (walkScene(list.masks, draw)) return list.finish();
    list.clear();
  }
  std::vector<Item>& items = state->items;
  items.clear();
  const auto note = [&](const Object& object, const Place& place) {
    if (!object.has(Role::Drawable)) return true;
    for (const auto& component : object.components()) {
      if (component->role() != Role::Drawable || !component->enabled()) continue;
      // The running number makes each rank differ, so std::sort, which isn't stable, keeps the
      // tree's order among equal layers and depths.
      const Rank rank{place.layer, place.depth, static_cast<int>(items.size())};
      items.push_back({static_cast<Drawable*>(component.get()), rank, place.mask});
    }
    return true;
  };
  walkScene(list.masks, note);
  const auto before = [](const Item& a, const Item& b) { return a.rank < b.rank; };
  state->sorts = !std::is_sorted(items.begin(), items.end(), before);
  if (state->sorts) std::sort(items.begin(), items.end(), before);
  for (const Item& item : items) {
    list.mask = item.mask;
    item.drawable->draw(list);
  }
  list.finish();
}

// Hands the list to the graphics card. `screen` is where the game's 720 x 1280 units go, in pixels
// from the upper left: here, and only here, y is turned to point down. A wide one shows them turned.
void Renderer::show(DrawList& list, const Box& screen) {
  SDL_Renderer* drawer = Window::drawer();
  if (screen.width > screen.height) turn(list);
  // The shorter side holds the 720 units, turned or not: 1080 pixels give 1.5 pixels a unit,
  // before Canvas::unit is divided out.
  const float scale = std::min(screen.width, screen.height) / Canvas::size.x / Canvas::unit;
  const Vec2 middle{screen.x + screen.width / 2, screen.y + screen.height / 2};
  for (Vertex& vertex : list.vertices()) {
    vertex.position = {middle.x + vertex.position.x * scale, middle.y - vertex.position.y * scale};
  }
  SDL_SetRenderDrawColor(drawer, 0, 0, 0, 255);
  SDL_RenderClear(drawer);
  SDL_SetRenderDrawBlendMode(drawer, SDL_BLENDMODE_BLEND);  // of plain colours; textures have their own
  const auto pixels = [](float left, float top, float right, float bottom) -> SDL_Rect {
    // Edges are rounded, not sizes, so boxes that touch go on touching: 0.4 to 2.6 gives x 0 and
    // width 3.
    const int x = static_cast<int>(std::lround(left)), y = static_cast<int>(std::lround(top));
    return {x, y, static_cast<int>(std::lround(right)) - x, static_cast<int>(std::lround(bottom)) - y};
  };
  const SDL_Rect whole = pixels(screen.x, screen.y, screen.x + screen.width, screen.y + screen.height);
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(drawer, &width, &height);
  const SDL_Rect* uncut = whole.w < width || whole.h < height ? &whole : nullptr;  // black bars beside it
  SDL_RenderSetClipRect(drawer, uncut);
  int mask = -1;
  bool seen = true;
  for (const DrawList::Batch& batch : list.batches) {
    if (batch.mask != mask) {
      mask = batch.mask;
      if (mask < 0) {
        SDL_RenderSetClipRect(drawer, uncut);
        seen = true;
      } else {
        const Box& box = list.masks[mask];
        // Masks are still in units here, unlike the vertices. With y flipped, the upper edge y +
        // height becomes the top in pixels.
        const SDL_Rect cut = pixels(middle.x + box.x * scale, middle.y - (box.y + box.height) * scale,
                                    middle.x + (box.x + box.width) * scale, middle.y - box.y * scale);
        SDL_Rect clip;
        // A mask wholly outside the screen skips its batches until another mask comes.
        seen = SDL_IntersectRect(&cut, &whole, &clip);
        if (seen) SDL_RenderSetClipRect(drawer, &clip);
      }
    }
    if (!seen) continue;
    SDL_Texture* texture = batch.texture ? batch.texture->onScreen() : nullptr;
    // Indexes count from the batch's first vertex, because the pointers handed over start there.
    const Vertex* first = list.vertices().data() + batch.firstVertex;
    SDL_RenderGeometryRaw(drawer, texture, &first->position.x, sizeof(Vertex),
                          reinterpret_cast<const SDL_Color*>(&first->color), sizeof(Vertex), &first->uv.x,
                          sizeof(Vertex), batch.vertexCount, list.indexes().data() + batch.firstIndex,
                          batch.indexCount, sizeof(int));
  }
  SDL_RenderSetClipRect(drawer, nullptr);
}

void Renderer::bringAhead(const std::shared_ptr<const Texture>& texture) {
  state->soon.push_front(texture);
}

void Renderer::bringNext() {
  // A texture whose bring() gives true ends this frame's turn and stays in front to be asked
  // again; gone ones and those giving false are dropped.
  for (auto& soon = state->soon; !soon.empty(); soon.pop_front()) {
    const auto next = soon.front().lock();
    if (next && next->bring()) return;
  }
}

void Renderer::draw() {
  if (!Window::isSeen()) return;
  Window::turn();
  collect(state->list);
  show(state->list, Window::screen());
  bringNext();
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
    collect(state->list);
    show(state->list, {0, 0, static_cast<float>(width), static_cast<float>(height)});
    // Must come before the target is put back, since SDL reads from the current one.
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
