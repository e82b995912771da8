#pragma once
#include <string>
#include <string_view>

#include "engine/Animation.h"

namespace tessarine {

// A copy of a template that shows: below `parent`, at its middle, in full size.
inline engine::Ref<engine::Object> spawn(const engine::Object& clone, engine::Object* parent,
                                         std::string name = {}) {
  const auto copy = clone.copy(parent);
  copy->setPosition({0, 0, 0});
  copy->setScale(1);
  if (!name.empty()) copy->setName(std::move(name));
  copy->setActive(true);
  return copy;
}

// What a part of a template carries, where not every template has that part.
template <class T>
engine::Ref<T> partOf(const engine::Object& whole, std::string_view path) {
  const auto part = whole.find(path);
  return part ? part->get<T>() : nullptr;
}

// For parts that may be missing.
inline void setShown(const engine::Ref<engine::Object>& part, bool shows) {
  if (part) part->setActive(shows);
}

// What has clips "Come", its default one, and "Go", which hides it in the end, shows and hides by them.
inline void comeSoftly(const engine::Ref<engine::Object>& part) {
  if (!part) return;
  part->setActive(true);
  const auto clips = part->get<engine::ClipPlayer>();
  if (clips && clips->playing("Go")) clips->play("Come");
}
inline void goSoftly(const engine::Ref<engine::Object>& part) {
  const auto clips = part ? part->get<engine::ClipPlayer>() : nullptr;
  if (!clips) return setShown(part, false);
  if (!clips->playing("Go")) clips->play("Go");
}

}  // namespace tessarine
