#pragma once
#include <deque>
#include <functional>

#include "engine/Ui.h"

namespace tessarine {

// A grid of any length with few cells: rows that leave the view at one end come back at the other,
// filled anew by the owner.
class UIScrollView : public engine::Component {
 public:
  using Fill = std::function<void(engine::Object& cell, int index)>;

  void init(int listCount, const engine::Ref<engine::Object>& cell, Fill dataSet,
            const engine::Callback<>& InitComplte = {});
  void allItemReset();
  void step() override;

  engine::Ref<engine::Object> contentRect;
  engine::Vec2 CellSize, Spacing;
  int Cols = 1, Rows = 1;
  int HideCount = 2;  // rows beyond the view

 private:
  void itemSetting(engine::Object& item, int index);
  void HeadToTail();
  void TailToHead();

  std::deque<engine::Ref<engine::Object>> objectPool;  // in display order; the first `showCount` are in use
  engine::Ref<engine::Object> prototype;
  int firstIndex = 0;  // the entry that the first cell shows
  int showCount = 0, refListCount = 0;
  float preContentPos = 0;  // height of the content at which the next row moves
  Fill updateFunc;
};

}  // namespace tessarine
