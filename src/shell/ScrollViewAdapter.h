#pragma once
#include "engine/Routine.h"
#include "engine/Scene.h"

namespace tessarine {

// Fills the grid of the dialog it lies in, which says how many cells there are and fills each.
class ScrollViewAdapter : public engine::Component {
 public:
  void started() override;
  void hidden() override;

  engine::Ref<engine::Object> cell, content;

 private:
  engine::Routine build();
  bool isLoading = false;
};

}  // namespace tessarine
