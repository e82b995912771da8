#pragma once
#include <vector>

#include "engine/Scene.h"

#include "slot/kit/Act.h"

namespace tessarine {

// Wilds that lie over cells of the reels, while these show something else below them. Each is a copy of one
// template, made once. A spin says which of them take part, and whether they win, before they are seen.
class WildLayer : public engine::Component, protected ActWords {
 public:
  using Wilds = std::vector<engine::Ref<engine::Object>>;
  struct Places {
    engine::Vec3 first;  // the upper left cell
    engine::Vec2 pitch;  // from there to the right and down
    float scale = 1;
  };
  explicit WildLayer(const Places& places) : places(places) {}

  void FreeSetting(int wild, bool win);  // this one takes part
  virtual void Clear();                  // none does any more

  engine::Ref<engine::Object> parent;    // of the copies
  engine::Ref<engine::Object> freeWild;  // the template
  Wilds freeWildList;                    // all of them
  Wilds activeList, winWildList, loseWildList;

 protected:
  engine::Object& addWild(int reel, int row);  // hidden
  static void play(const Wilds& wilds, const Act& act);

  const Places places;
};

}  // namespace tessarine
