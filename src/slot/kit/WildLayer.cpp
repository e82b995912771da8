/*
 * Keeps a pool of wilds copied from one template and sorts those of a spin into winners and
 * losers. addWild fills the pool, FreeSetting picks from it by index, and Clear hides the picked
 * ones and empties the spin's lists, but not the pool.
 */
#include "slot/kit/WildLayer.h"

#include "engine/Class.h"

namespace tessarine {

engine::Object& WildLayer::addWild(int reel, int row) {
  const auto wild = freeWild->copy(parent);
  const auto x = static_cast<float>(reel), y = static_cast<float>(row);
  // Rows go down as y falls: with first.y 2 and pitch.y 1.5, row 2 lies at -1.
  wild->setPosition(
      {places.first.x + x * places.pitch.x, places.first.y - y * places.pitch.y, places.first.z});
  wild->setScale(places.scale);
  wild->setActive(false);
  freeWildList.push_back(wild);
  return *wild;
}

void WildLayer::FreeSetting(int wild, bool win) {
  // The index follows the order of the addWild calls; at() throws for one outside the pool.
  const auto& piece = freeWildList.at(wild);
  activeList.push_back(piece);
  (win ? winWildList : loseWildList).push_back(piece);
}

void WildLayer::Clear() {
  for (const auto& wild : activeList) wild->setActive(false);
  activeList.clear();
  winWildList.clear();
  loseWildList.clear();
}

void WildLayer::play(const Wilds& wilds, const Act& act) {
  for (const auto& wild : wilds) act.play(*wild);
}

static const engine::Class<WildLayer> declared("WildLayer", [](auto& c) {
  c.field("parent", &WildLayer::parent);
  c.field("freeWild", &WildLayer::freeWild);
});

}  // namespace tessarine
