#pragma once
#include "engine/Ui.h"

namespace tessarine {

// Rows that were made just now lie in their places from the first picture on. The innermost go first.
inline void arrange(const engine::Object& popup) {
  auto layouts = popup.all<engine::Layout>(false);
  for (; !layouts.empty(); layouts.pop_back()) layouts.back()->now();
}

}  // namespace tessarine
