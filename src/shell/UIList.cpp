/*
 * Scrolls a long list with a small set of rows that are used again. Create copies the prototype,
 * places the copies and listens to the scroll view; Recycle turns the distance scrolled into
 * steps, and NextItem or PreviousItem either counts a step or has RecycleItem move a row to the
 * other end and load it under its new index. With _centerOnItem, OnDragEnd makes the steps and
 * CenterOnItem places the content. Destroy must come before a second Create, which appends to the
 * same _itemsList.
 */
#include "shell/UIList.h"

#include "engine/Class.h"

namespace tessarine {

void UIListItemBase::Selected(bool clear) {
  onSelected(*this);
  if (clear) onSelected = {};
}

// ---- building ----

engine::Vec2 UIList::slot(int k) const {
  // The middle of row k: with a size of 100 and a step of 110, row 2 lies at 50 + 220 = 270,
  // negative when vertical.
  const float place = _itemSize * 0.5f + static_cast<float>(k) * stepLength();
  return vertical() ? engine::Vec2{0, -place} : engine::Vec2{place, 0};
}

void UIList::resizeContent(int items) {
  const float length = static_cast<float>(items) * _itemSize + static_cast<float>(items - 1) * _spacing;
  const engine::Vec2 view = _viewport->size();
  _content->setSize(vertical() ? engine::Vec2{view.x, length} : engine::Vec2{length, view.y});
}

void UIList::Create(int items, const engine::Ref<UIListItemBase>& prototype) {
  _scrollRect->vertical = vertical();
  _scrollRect->horizontal = !vertical();
  const engine::Anchors edge = vertical() ? engine::Anchors{{0, 1}, {1, 1}} : engine::Anchors{{0, 0}, {0, 1}};
  engine::Object& form = prototype->object();
  const engine::Vec2 view = _viewport->size();
  // Must come before _itemSize is measured and the copies are made, as both take the prototype's
  // size.
  if (_fitItemToViewport) {
    form.setSize(vertical() ? engine::Vec2{form.size().x, view.y} : engine::Vec2{view.x, form.size().y});
  }
  _itemSize = along(form.size());
  // A strip along the edge where the list begins: its position tells how far it has been scrolled.
  _content->setAnchors(edge);
  _content->setPivot(vertical() ? engine::Vec2{0.5f, 1} : engine::Vec2{0, 0.5f});
  _content->setAnchoredPosition({});
  _lastPosition = 0;
  resizeContent(items);
  if (_centerOnItem) _scrollRect->inertia = false;
  _itemsVisible = static_cast<int>(std::ceil(along(view) / _itemSize));
  // Spare rows double the set: a view of 450 and rows of 100 give 5 visible and 10 live for 20
  // items. Rows whose index lies past the items stay hidden.
  int live = _itemsVisible < items ? 2 * _itemsVisible : _itemsVisible;
  if (_itemsVisible <= 1) live = 5;
  _itemsTotal = items;
  for (int k = 0; k < live; ++k) {
    const auto item = form.copy(_content)->get<UIListItemBase>();
    item->object().setScale(1);
    item->object().setAnchors(edge);
    item->object().setAnchoredPosition(slot(k));
    item->onSelected = {this, [this](UIListItemBase& chosen) { onItemSelected(chosen); }};
    item->Index = k;
    item->setActive(false);
    onItemCreated(*item);
    _itemsList.push_back(item);
    load(*item);
  }
  _lastItemIndex = live - 1;
  _itemsToRecycleBefore = 0;
  _itemsToRecycleAfter = live - _itemsVisible;
  _scrollRect->scrolled = {this, [this](engine::Vec2) {
                             if (!_centerOnItem) Recycle();
                           }};
}

void UIList::load(UIListItemBase& item) {
  // Without onItemLoaded a new row stays inactive, so the handler has to be set before Create.
  if (!onItemLoaded || item.Index >= _itemsTotal) return;
  item.setActive(true);
  onItemLoaded(item);
}

void UIList::resetListItemSize(int items) {
  resizeContent(items);
  if (_centerOnItem) _scrollRect->inertia = false;
  _itemsTotal = items;
  Recycle();
}

void UIList::Destroy() {
  setScrollTop();
  for (const auto& item : _itemsList) item->object().destroy();
  _itemsList.clear();
  // -1 marks that no base position is known: Recycle then records the position and makes no steps.
  _lastPosition = -1;
}

void UIList::setScrollBottom() {
  _scrollRect->setPosition({_scrollRect->position().x, 0});
}
void UIList::setScrollTop() {
  _scrollRect->setPosition({_scrollRect->position().x, 1});
}

// ---- scrolling ----

float UIList::GetContentPosition() const {
  return along(_content->anchoredPosition());
}

void UIList::Recycle() {
  if (_itemsList.empty()) return;
  // Everything fits, so the rows return to their own numbers and those past the end are hidden.
  if (_itemsVisible >= _itemsTotal) {
    for (int k = 0; k < static_cast<int>(_itemsList.size()); ++k) {
      UIListItemBase& item = *_itemsList[k];
      item.Index = k;
      item.object().setAnchoredPosition(slot(k));
      if (k < _itemsTotal) {
        load(item);
      } else {
        item.setActive(false);
      }
    }
  }
  const float position = GetContentPosition();
  if (_lastPosition == -1) {
    _lastPosition = position;
    return;
  }
  const float forward = vertical() ? position - _lastPosition : _lastPosition - position;
  const float items = std::abs(forward) / _itemSize;
  // Forward, a row counts once it is wholly passed; backward, as soon as it begins to show. With
  // rows of 100, 250 forward is 2 steps and 50 back is 1.
  const int count = static_cast<int>(forward < 0 ? std::ceil(items) : std::floor(items));
  for (int i = 0; i < count; ++i) {
    if (forward < 0) {
      PreviousItem();
    } else {
      NextItem();
    }
    // Moves by whole steps and not to position, so the remainder counts next time.
    _lastPosition += (forward < 0) == vertical() ? -stepLength() : stepLength();
  }
}

void UIList::NextItem() {
  const int spare = static_cast<int>(_itemsList.size()) - _itemsVisible;
  // Half the spares stay behind the view: with 10 live, 5 visible and more items to come, the
  // first two steps are only counted and the third moves row 0 to index 10.
  if (_itemsToRecycleBefore >= spare / 2 && _lastItemIndex < _itemsTotal - 1) {
    ++_lastItemIndex;
    RecycleItem(ScrollDirection::NEXT);
  } else {
    ++_itemsToRecycleBefore;
    --_itemsToRecycleAfter;
  }
}

void UIList::PreviousItem() {
  const int live = static_cast<int>(_itemsList.size());
  if (_itemsToRecycleAfter >= (live - _itemsVisible) / 2 && _lastItemIndex > live - 1) {
    RecycleItem(ScrollDirection::PREVIOUS);
    // Lowered after the move, since RecycleItem needs the old value: with 10 live and
    // _lastItemIndex 10 the row gets index 0.
    --_lastItemIndex;
  } else {
    --_itemsToRecycleBefore;
    ++_itemsToRecycleAfter;
  }
}

void UIList::RecycleItem(ScrollDirection direction) {
  const bool next = direction == ScrollDirection::NEXT;
  const auto moved = next ? _itemsList.front() : _itemsList.back();
  if (next) {
    _itemsList.pop_front();
    _itemsList.push_back(moved);
    moved->object().toLast();
  } else {
    _itemsList.pop_back();
    _itemsList.push_front(moved);
    moved->object().toFirst();
  }
  moved->Index = next ? _lastItemIndex : _lastItemIndex - static_cast<int>(_itemsList.size());
  moved->object().setAnchoredPosition(slot(moved->Index));
  load(*moved);
}

// ---- one item a drag ----

void UIList::OnDragEnd(const engine::PointerEvent& event) {
  if (!_centerOnItem) return;
  const float delta =
      vertical() ? _dragInitialPosition.y - event.position.y : event.position.x - _dragInitialPosition.x;
  if (!_itemsList.empty() && std::abs(delta) > _itemSize * _changeItemDragFactor) {
    // A drag of 60 with rows of 100 and a factor of 0.5 changes the item. At either end, or after
    // a shorter drag, the same item is centred again.
    if (delta < 0 && _currentItemIndex < _itemsTotal - 1) {
      NextItem();
      ++_currentItemIndex;
    } else if (delta > 0 && _currentItemIndex > 0) {
      --_currentItemIndex;
      PreviousItem();
    }
  }
  CenterOnItem(_currentItemIndex);
}

void UIList::CenterOnItem(int index) {
  run(center(index));
}

engine::Routine UIList::center(int index) {
  co_await engine::endOfFrame();
  // The list may have been destroyed while this waited for the end of the frame.
  if (_itemsList.empty()) co_return;
  const float place = static_cast<float>(index) * stepLength();
  _content->setAnchoredPosition(vertical() ? engine::Vec2{0, place} : engine::Vec2{-place, 0});
}

static const engine::Class<UIListItemBase> declaredItem("UIListItemBase", [](auto& c) {
  c.method("Selected", &UIListItemBase::Selected);
});
static const engine::Class<UIList> declared("UIList", [](auto& c) {
  c.field("_scrollRect", &UIList::_scrollRect);
  c.field("_viewport", &UIList::_viewport);
  c.field("_content", &UIList::_content);
  c.field("_scrollOrientation", &UIList::_scrollOrientation);
  c.field("_spacing", &UIList::_spacing);
  c.field("_fitItemToViewport", &UIList::_fitItemToViewport);
  c.field("_centerOnItem", &UIList::_centerOnItem);
  c.field("_changeItemDragFactor", &UIList::_changeItemDragFactor);
  c.method("OnDragBegin", &UIList::OnDragBegin);
  c.method("OnDragEnd", &UIList::OnDragEnd);
});

}  // namespace tessarine
