/*
 * Shows a long list through a small pool of cells laid out in rows and columns. init sizes the
 * content for the whole list and fills the first cells; step then compares the content's height
 * with a threshold and moves one row of cells from one end of the pool to the other. The pool's
 * order, firstIndex and the threshold must change together, since a cell's entry is firstIndex
 * plus its place in the pool.
 */
#include "shell/UIScrollView.h"

#include "engine/Class.h"

namespace tessarine {

void UIScrollView::init(int listCount, const engine::Ref<engine::Object>& cell, Fill dataSet,
                        const engine::Callback<>& InitComplte) {
  updateFunc = std::move(dataSet);
  refListCount = listCount;
  prototype = cell;
  // With 3 columns, 4 rows, HideCount 2 and 100 entries, 18 cells serve the list, and the content
  // is sized for 34 rows, the last one partly filled.
  showCount = std::min(Cols * (Rows + HideCount), listCount);
  const auto rows = static_cast<float>((listCount + Cols - 1) / Cols);
  const float height =
      std::max(rows * CellSize.y + (rows - 1) * Spacing.y, static_cast<float>(Rows) * CellSize.y);
  contentRect->setSize({contentRect->size().x, height});
  get<engine::ScrollView>()->setPosition({0, 1});
  // Read after the scroll position is set, because the threshold is relative to the content's
  // starting place.
  preContentPos = contentRect->position().y + CellSize.y * 1.5f;
  firstIndex = 0;
  while (static_cast<int>(objectPool.size()) < showCount) objectPool.push_back(prototype->copy(contentRect));
  // The pool only grows, so a shorter list leaves spare cells, which are switched off here.
  for (std::size_t i = showCount; i < objectPool.size(); ++i) objectPool[i]->setActive(false);
  allItemReset();
  InitComplte();
}

void UIScrollView::allItemReset() {
  for (int i = 0; i < showCount; ++i) itemSetting(*objectPool[i], firstIndex + i);
}

void UIScrollView::itemSetting(engine::Object& item, int index) {
  item.setActive(false);
  const auto column = static_cast<float>(index % Cols), row = static_cast<float>(index / Cols);
  item.setPosition({prototype->position().x + column * (CellSize.x + Spacing.x),
                    -CellSize.y * 0.5f - row * (CellSize.y + Spacing.y), item.position().z});
  item.setActive(true);
  item.setName("item_" + std::to_string(index));
  updateFunc(item, index);
}

void UIScrollView::step() {
  if (refListCount == 0) return;
  const float place = contentRect->position().y;
  if (place > preContentPos) {
    // One row moves per frame at most, so a fast scroll takes several frames to catch up.
    HeadToTail();
  } else if (place < preContentPos - CellSize.y) {
    TailToHead();
  }
}

void UIScrollView::HeadToTail() {
  if (firstIndex + showCount >= refListCount) return;
  for (int i = 0; i < Cols; ++i) {
    std::rotate(objectPool.begin(), objectPool.begin() + 1, objectPool.begin() + showCount);
    const int index = firstIndex++ + showCount;
    // In a partly filled last row the surplus cells keep their old entry, yet firstIndex still
    // advances by a full row. It thus stays a multiple of Cols, and TailToHead lands exactly on 0.
    if (index < refListCount) itemSetting(*objectPool[showCount - 1], index);
  }
  preContentPos += CellSize.y;
}

void UIScrollView::TailToHead() {
  if (firstIndex == 0) return;
  for (int i = 0; i < Cols; ++i) {
    std::rotate(objectPool.begin(), objectPool.begin() + showCount - 1, objectPool.begin() + showCount);
    itemSetting(*objectPool[0], --firstIndex);
  }
  preContentPos -= CellSize.y;
}

static const engine::Class<UIScrollView> declared("UIScrollView", [](auto& c) {
  c.field("contentRect", &UIScrollView::contentRect);
  c.field("CellSize", &UIScrollView::CellSize);
  c.field("Spacing", &UIScrollView::Spacing);
  c.field("Cols", &UIScrollView::Cols);
  c.field("Rows", &UIScrollView::Rows);
  c.field("HideCount", &UIScrollView::HideCount);
});

}  // namespace tessarine
