#pragma once
#include <string>
#include <string_view>

#include "engine/Scene.h"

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

}  // namespace tessarine
