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

template <class Found>
void walk(const Object& object, Place place, std::vector<Box>& masks, Found& found) {
  if (!object.active() || object.doomed()) return;
  place.depth = place.depth * object.scale().z + object.position().z;
  for (const auto& component : object.components()) {
    if (component->role() == Component::Role::None || !component->enabled()) continue;
    if (component->role() == Component::Role::Canvas) {
      const auto& canvas = static_cast<const Canvas&>(*component);
      if (!canvas.on) return;
      if (canvas.ownOrder) place.layer = canvas.order;
    } else if (component->role() == Component::Role::Mask) {
      const Box box = upright(object.worldCorners());
      masks.push_back(place.mask < 0 ? box : common(box, masks[place.mask]));
      place.mask = static_cast<int>(masks.size()) - 1;
    } else {
      found(*component, place);
    }
  }
  for (const auto& child : object.children()) walk(*child, place, masks, found);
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
