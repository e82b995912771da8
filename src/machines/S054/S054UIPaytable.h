#pragma once
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

// The pay table's pages, over the reels.
class S054UIPaytable : public engine::Component {
 public:
  void ShowPaytable();
  void OnClickPrevButton();
  void OnClickNextButton();
  void OnClickBackButton();

  int pageIndex = 0;
  std::vector<engine::Ref<engine::Object>> arrPage;

 private:
  void turn(int pages);
};

}  // namespace tessarine
