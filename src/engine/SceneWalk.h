#pragma once
#include <algorithm>
#include <vector>

#include "engine/Draw.h"

namespace engine {

// Goes through all that is shown, parents first, children in order. Drawing and the pointer share it,
// so that what is seen is what is hit.
struct Place {
  float depth = 0;  // z in the world
  int layer = 0;    // of the nearest canvas with an order of its own
  int mask = -1;    // in the list of masks; -1: uncut
};

inline Box common(const Box& a, const Box& b) {
  const float left = std::max(a.x, b.x), bottom = std::max(a.y, b.y);
  return {left, bottom, std::max(0.0f, std::min(a.x + a.width, b.x + b.width) - left),
          std::max(0.0f, std::min(a.y + a.height, b.y + b.height) - bottom)};
}

inline Box upright(const std::array<Vec2, 4>& corners) {
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [low, high] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return {left, low, right - left, high - low};
}

// What a canvas or a mask on this object changes for it and all below; false when nothing is shown.
inline bool enter(const Object& object, Place& place, std::vector<Box>& masks) {
  for (const auto& component : object.components()) {
    if (!component->enabled()) continue;
    if (component->role() == Role::Canvas) {
      const auto& canvas = static_cast<const Canvas&>(*component);
      if (!canvas.on) return false;
      if (canvas.ownOrder) place.layer = canvas.order;
    } else if (component->role() == Role::Mask) {
      const Box box = upright(object.worldCorners());
      masks.push_back(place.mask < 0 ? box : common(box, masks[place.mask]));
      place.mask = static_cast<int>(masks.size()) - 1;
    }
  }
  return true;
}

// Calls `visit` with every shown object. It stops the walk by returning false. The place is passed
// in parts, which keeps it in registers; objects without children, nearly all, cost no call. `deep` is
// how much a unit of the children's z counts in the world: all z scales above them. With doubles the same
// depth comes out the same, whichever way leads down to it.
template <class Visit>
bool walk(const Object& object, double depth, double deep, int layer, int mask, std::vector<Box>& masks,
          Visit& visit) {
  if (object.has(Role::Canvas) || object.has(Role::Mask)) {
    Place place{static_cast<float>(depth), layer, mask};
    if (!enter(object, place, masks)) return true;
    layer = place.layer;
    mask = place.mask;
  }
  if (!visit(object, Place{static_cast<float>(depth), layer, mask})) return false;
  for (const auto& child : object.children()) {
    if (!child->active() || child->doomed()) continue;
    const double below = depth + child->position().z * deep;
    const bool simple = child->children().empty() && !child->has(Role::Canvas) && !child->has(Role::Mask);
    if (!(simple ? visit(*child, Place{static_cast<float>(below), layer, mask})
                 : walk(*child, below, deep * child->scale().z, layer, mask, masks, visit))) {
      return false;
    }
  }
  return true;
}

template <class Visit>
bool walkScene(std::vector<Box>& masks, Visit&& visit) {
  for (const auto& top : Scene::tops()) {
    if (!top->active() || top->doomed()) continue;
    if (!walk(*top, top->position().z, top->scale().z, 0, -1, masks, visit)) return false;
  }
  return true;
}

// What is drawn first comes first: lower layers, then the greater z, then the order of the tree.
struct Rank {
  int layer = 0;
  float depth = 0;
  int order = 0;
  friend bool operator<(const Rank& a, const Rank& b) {
    if (a.layer != b.layer) return a.layer < b.layer;
    if (a.depth != b.depth) return a.depth > b.depth;
    return a.order < b.order;
  }
};

}  // namespace engine
