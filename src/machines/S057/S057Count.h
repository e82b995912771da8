#pragma once
#include <string>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// The small numbers of the free games. Not every template has them all.
inline void write(const engine::Ref<engine::Text>& label, int count) {
  if (label) label->set(std::to_string(count));
}

// One that has changed: what it stands on hops.
inline void writeAnew(const engine::Ref<engine::Text>& label, int count) {
  if (!label) return;
  write(label, count);
  label->object().parent()->get<engine::ClipPlayer>()->play();
}

}  // namespace tessarine
