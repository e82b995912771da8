#pragma once
#include <deque>

#include "engine/Ui.h"

namespace tessarine {

class UIListItemBase;

// A list of any length with few items, which come back at the other end when they leave the view.
// With _centerOnItem a drag goes one item further.
class UIList : public engine::Component {
 public:
  enum class ScrollOrientation { HORIZONTAL, VERTICAL };
  enum class ScrollDirection { NEXT, PREVIOUS };
  using Handler = engine::Callback<UIListItemBase&>;

  void Create(int items, const engine::Ref<UIListItemBase>& prototype);
  void resetListItemSize(int items);
  void Recycle();
  void Destroy();
  void CenterOnItem(int index);
  void setScrollBottom();
  void setScrollTop();
  void OnDragBegin(const engine::PointerEvent& event) { _dragInitialPosition = event.position; }
  void OnDragEnd(const engine::PointerEvent& event);

  engine::Ref<engine::ScrollView> _scrollRect;
  engine::Ref<engine::Object> _viewport, _content;
  ScrollOrientation _scrollOrientation = ScrollOrientation::VERTICAL;
  float _spacing = 0;
  bool _fitItemToViewport = false, _centerOnItem = false;
  float _changeItemDragFactor = 0.2f;  // of an item, for a drag to count
  Handler onItemLoaded, onItemCreated, onItemSelected;

  std::deque<engine::Ref<UIListItemBase>> _itemsList;  // in screen order
  int _currentItemIndex = 0;

 private:
  bool vertical() const { return _scrollOrientation == ScrollOrientation::VERTICAL; }
  float along(engine::Vec2 size) const { return vertical() ? size.y : size.x; }
  float stepLength() const { return _itemSize + _spacing; }
  engine::Vec2 slot(int k) const;
  float GetContentPosition() const;
  void resizeContent(int items);
  void load(UIListItemBase& item);
  void NextItem();
  void PreviousItem();
  void RecycleItem(ScrollDirection direction);
  engine::Routine center(int index);

  float _itemSize = 0;
  float _lastPosition = -1;
  int _itemsTotal = 0, _itemsVisible = 0;
  int _itemsToRecycleBefore = 0, _itemsToRecycleAfter = 0;  // live ones beyond the view
  int _lastItemIndex = 0;
  engine::Vec2 _dragInitialPosition;
};

// Base of a list's items.
class UIListItemBase : public engine::Component {
 public:
  void Selected(bool clear);  // to be called by the item's own button
  int Index = 0;
  UIList::Handler onSelected;
};

}  // namespace tessarine
