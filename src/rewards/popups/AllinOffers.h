#pragma once
#include <array>
#include <string>

#include "engine/Scene.h"

namespace tessarine {

// Three products, one of them selected. The highest price the player has paid so far decides which.
class AllinOffers {
 public:
  explicit AllinOffers(const engine::Object& popup);

  void fill() const;  // again and again: hours with more coins may end
  void press(const std::string& button);
  const std::string& GetPid() const;  // of the selected one; empty when there is none

 private:
  void choose();
  void select(std::size_t row);

  std::array<engine::Ref<engine::Object>, 3> obj_items;
  std::size_t selected_ = 0;
};

}  // namespace tessarine
