/*
 * Turns touches into events for controls: press, release, click and drag, and passes the wheel to
 * lists. step goes through the touches of the frame and calls press, move or release, which share
 * the list of presses in state. A press finds the topmost object under the finger and the nearest
 * control at or above it. Handlers run through tell, which logs their failures; they may change
 * that list or switch the pointer off, so move and release work on copies.
 */
#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/SceneWalk.h"
#include "engine/Static.h"
#include "engine/Ui.h"

namespace engine {
namespace {

struct Press {
  int id = 0;
  Ref<Control> control;  // gets the release and the click; none once it was hidden
  Ref<Control> dragged;
  Ref<Object> hit;
  Vec2 start, last;
  bool inside = true, moved = false;
};

struct Hit {
  Object* object;
  Rank rank;
};

struct State {
  std::vector<Press> presses;
  Ref<Object> selected;
  float dragThreshold = 1 / 32.0f;  // inches
  bool on = true;
};
Static<State> state;

// A control is hit on its rectangle, or where its picture says so; a picture where it takes taps.
bool takes(const Object& object, Vec2 world) {
  if (!object.has(Role::Control) && !object.has(Role::Drawable)) return false;
  const Vec3 scale = object.worldScale();
  if (scale.x == 0 || scale.y == 0) return false;  // else every point would lie in its middle
  const Vec2 point = object.toLocal(world);
  const auto picture = object.get<Image>();
  const bool seen = picture && picture->enabled();
  // A picture that takes taps is enough, even if its control is disabled. With tapAlpha at 0 or
  // below its whole box counts.
  if (seen && picture->takesTaps && picture->box().holds(point) &&
      (picture->tapAlpha <= 0 || picture->alphaAt(point) >= picture->tapAlpha)) {
    return true;
  }
  const auto control = object.get<Control>();
  if (!control || !control->enabled()) return false;
  // Without an enabled picture the control's rectangle counts; with one, the picture's box and
  // alpha do, whether or not it takes taps.
  if (!seen) return object.rect().holds(point);
  return picture->box().holds(point) &&
         (picture->tapAlpha <= 0 || picture->alphaAt(point) >= picture->tapAlpha);
}

std::vector<Hit> findHits(Vec2 position) {
  const Vec2 point = position * Canvas::unit;
  std::vector<Hit> found;
  std::vector<Box> masks;
  int order = 0;
  const auto test = [&](const Object& object, const Place& place) {
    // Counts each object of the walk, hit or not, so that objects of equal layer and depth still
    // have an order.
    ++order;
    if ((place.mask < 0 || masks[place.mask].holds(point)) && takes(object, point)) {
      found.push_back({const_cast<Object*>(&object), {place.layer, place.depth, order}});
    }
    return true;
  };
  walkScene(masks, test);
  std::sort(found.begin(), found.end(), [](const Hit& a, const Hit& b) { return b.rank < a.rank; });
  return found;
}

Object* topHit(Vec2 position) {
  const std::vector<Hit> hits = findHits(position);
  return hits.empty() ? nullptr : hits.front().object;
}

// The nearest control at or above an object that fits.
template <class Fits>
Ref<Control> controlOf(Object* object, Fits&& fits) {
  for (Ref<Object> at = object; at; at = at->parent()) {
    for (const auto& component : at->components()) {
      // The role makes the cast below right. What is doomed or not running is passed over, and the
      // search goes on upwards.
      if (component->role() != Role::Control || component->doomed() || !component->running()) continue;
      auto& control = static_cast<Control&>(*component);
      if (fits(control)) return &control;
    }
  }
  return nullptr;
}

Ref<Control> controlOf(Object* object) {
  return controlOf(object, [](Control&) { return true; });
}

template <class F>
void tell(const Ref<Control>& control, F&& event) {
  // A control that is gone is skipped without a word.
  if (control) guarded(control->object().path().c_str(), [&] { event(*control); });
}

}  // namespace

std::vector<Ref<Object>> Pointer::hits(Vec2 position) {
  std::vector<Ref<Object>> result;
  for (const Hit& hit : findHits(position)) result.emplace_back(hit.object);
  return result;
}

Ref<Object> Pointer::selected() {
  return state->selected;
}
void Pointer::select(Object* object) {
  state->selected = object;
}
bool Pointer::on() {
  return state->on;
}
void Pointer::setDragThreshold(float inches) {
  state->dragThreshold = inches;
}

void Pointer::setOn(bool on) {
  state->on = on;
  if (on) return;
  // No release or drag end is told. A finger still down has no press any more and does nothing
  // until it touches anew.
  for (const Press& press : state->presses) {
    if (press.control) press.control->pressed_ = false;
  }
  state->presses.clear();
}

void Pointer::press(const Touch& touch) {
  Press press;
  press.id = touch.id;
  press.start = press.last = touch.position;
  press.hit = topHit(touch.position);
  press.control = controlOf(press.hit.get());
  // A finger on a list that rolls stops it and taps nothing.
  if (const auto list = press.hit ? press.hit->getInParents<ScrollView>() : nullptr; list && list->halt())
    press.control = nullptr;
  // Comes before the next check: a control that is not interactable is selected but not pressed. A
  // tap on nothing clears the selection.
  select(press.control ? &press.control->object() : nullptr);
  if (press.control && !press.control->interactable) press.control = nullptr;
  if (press.control) press.control->pressed_ = true;
  // Listed before the handler runs, so that one that switches the pointer off clears this press
  // too.
  state->presses.push_back(press);
  tell(press.control, [&](Control& control) { control.pointerDown({touch.position, {}, touch.id}); });
}

void Pointer::move(std::size_t index, const Touch& touch) {
  Press press = state->presses[index];  // the handlers may change the list
  const PointerEvent event{touch.position, touch.position - press.last, touch.id};
  press.last = touch.position;
  // Leaving is told once and coming back is not; a release over the control can still click.
  if (press.control && press.inside && controlOf(topHit(touch.position)) != press.control) {
    press.inside = false;
    tell(press.control, [&](Control& control) { control.pointerExit(event); });
  }
  const DeviceFacts& device = Device::facts();
  // Inches become pixels, then canvas units: 1/32 at 160 dpi is 5 pixels, and with a screen 2000
  // wide and a canvas of 1000 that makes 2.5.
  const float slip = state->dragThreshold * device.dpi * Canvas::size.x / device.screen.x;
  if (!press.moved && (touch.position - press.start).length() >= slip) {
    press.moved = true;
    // Chosen once for a press, from the object hit at its start, wherever the finger is now.
    press.dragged =
        controlOf(press.hit.get(), [](Control& each) { return each.interactable && each.wantsDrag(); });
    if (press.dragged && press.control &&
        press.dragged != press.control) {  // a list takes the tap from its entry
      press.control->pressed_ = false;
      tell(std::exchange(press.control, nullptr), [&](Control& control) { control.pointerUp(event); });
    }
    tell(press.dragged, [&](Control& control) { control.dragBegan({press.start, {}, touch.id}); });
  }
  if (press.dragged && !press.dragged->running()) press.dragged = nullptr;
  if (event.delta != Vec2()) tell(press.dragged, [&](Control& control) { control.dragged(event); });
  // If a handler switched the pointer off, the list is empty and the copy is dropped.
  if (index < state->presses.size()) state->presses[index] = press;
}

void Pointer::release(std::size_t index, const Touch& touch) {
  const Press press = state->presses[index];
  state->presses.erase(state->presses.begin() + static_cast<std::ptrdiff_t>(index));
  const PointerEvent event{touch.position, {}, touch.id};
  if (press.control && press.control->pressed_) {
    press.control->pressed_ = false;
    // Decided before pointerUp, whose handler may move or hide things; afterwards the control must
    // still be there and run.
    const bool clicks = press.control->interactable && controlOf(topHit(touch.position)) == press.control;
    tell(press.control, [&](Control& control) { control.pointerUp(event); });
    if (clicks && press.control && press.control->running()) {
      select(&press.control->object());
      tell(press.control, [&](Control& control) { control.clicked(event); });
    }
  }
  tell(press.dragged, [&](Control& control) { control.dragEnded(event); });
}

void Pointer::step() {
  if (!state->on) return;
  for (Press& press : state->presses) {
    // A press whose control was released elsewhere gets no more release or click.
    if (press.control && !press.control->pressed_) press.control = nullptr;
  }
  const std::vector<Touch>& touches = Input::touches();
  for (std::size_t i = 0; i < touches.size() && state->on; ++i) {
    const Touch touch = touches[i];
    if (touch.phase == Touch::Phase::Began) {
      press(touch);
      continue;
    }
    const auto& presses = state->presses;
    const auto own =
        std::find_if(presses.begin(), presses.end(), [&](const Press& each) { return each.id == touch.id; });
    if (own == presses.end()) continue;
    // An index, since a handler in move may change the list and leave the iterator behind.
    const auto index = static_cast<std::size_t>(own - presses.begin());
    // An ended touch moves first, so a drag gets its last stretch before it ends.
    if (touch.position != own->last) move(index, touch);
    if (touch.phase == Touch::Phase::Ended && index < state->presses.size()) release(index, touch);
  }
  if (Input::wheel() != Vec2()) {
    const Ref<Object> hit = topHit(Input::pointer());
    if (const auto view = hit ? hit->getInParents<ScrollView>() : nullptr) view->wheeled(Input::wheel());
  }
}

}  // namespace engine
