/*
 * Carries out one Act on a picture: the clip kinds go to its ClipPlayer, the others to its
 * Animator, and a picture without that component is left as it is.
 */
#include "slot/kit/Act.h"

#include <algorithm>

#include "engine/Animation.h"

namespace tessarine {

void Act::play(engine::Object& picture) const {
  const std::string name = fmt::format(fmt::runtime(this->name), picture.name());
  if (kind == Kind::Clip || kind == Kind::ClipAt) {
    const auto clips = picture.get<engine::ClipPlayer>();
    if (!clips) return;
    if (kind == Kind::Clip) {
      clips->play(name);
      return;
    }
    // Sorting makes the place independent of the player's own order. With three clips, place 3
    // plays nothing.
    std::vector<std::string> names = clips->clipNames();
    std::sort(names.begin(), names.end());
    if (number < static_cast<int>(names.size())) clips->play(names[number]);
    return;
  }
  const auto animator = picture.get<engine::Animator>();
  if (!animator) return;
  if (kind == Kind::On) animator->setBool(name, true);
  if (kind == Kind::Off) animator->setBool(name, false);
  if (kind == Kind::Trigger) animator->setTrigger(name);
  if (kind == Kind::Number) animator->setInteger(name, number);
  if (kind == Kind::State) animator->play(name);
}

}  // namespace tessarine
