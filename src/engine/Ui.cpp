/*
 * Turns pointer events and per-frame steps into the behaviour of the interface's controls, and
 * arranges children in rows, columns and grids. Events reach a control through its virtual
 * methods, which update its state first and then fire the template's handlers, followed by the
 * listeners added in code. Setters such as those of Slider, Toggle and DropDown refresh the
 * picture even for an equal value, but report real changes alone. Scrolling is split: drag events
 * place the content, while step() measures speed, rolls on, springs back and reports. The class
 * table at the end gives the fields their names for templates.
 */
#include "engine/Ui.h"

#include <charconv>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

// A written argument: a number or a truth where it reads as one, else text.
Value written(const std::string& text) {
  double number = 0;
  const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text has to be used up: "3" gives the integer 3, "3.5" a fraction, while "12px"
  // stops early and stays text.
  if (failure == std::errc() && end == text.data() + text.size()) {
    return number == std::floor(number) ? Value(static_cast<std::int64_t>(number)) : Value(number);
  }
  if (text == "yes" || text == "true") return true;
  if (text == "no" || text == "false") return false;
  return text;
}

void fire(const std::vector<Handler>& handlers, const Value& value = {}) {
  const std::vector<Handler> all = handlers;  // they may change the list
  for (const Handler& handler : all) handler(value);
}

// The type_identity_t keeps the arguments out of deduction, so that the listeners' own signature
// decides and an argument merely has to convert to it.
template <class... A>
void fire(const std::vector<Callback<A...>>& listeners, std::type_identity_t<A>... arguments) {
  // Copied for the same reason as the handlers: a listener may add or remove others while the loop
  // runs.
  const std::vector<Callback<A...>> all = listeners;
  for (const auto& listener : all) guarded("listener", [&] { listener(arguments...); });
}

void fire(const std::vector<Handler>& handlers, const std::vector<Callback<const PointerEvent&>>& listeners,
          const PointerEvent& event) {
  // The event is turned into a Value just when a handler is there to receive it.
  if (!handlers.empty()) fire(handlers, event);
  if (!listeners.empty()) fire<const PointerEvent&>(listeners, event);
}

// Pointer positions come in canvas units and are scaled by Canvas::unit before the object's own
// transform is undone.
Vec2 localPoint(const Object& object, Vec2 position) {
  return object.toLocal(position * Canvas::unit);
}

}  // namespace

bool Handler::operator()(const Value& value) const {
  // A target given directly wins; the object and class names are then used for nothing. Otherwise
  // the lookup is repeated on each call, so the handler follows an object that was replaced.
  Ref<Component> receiver = target;
  if (!receiver && !object.empty()) {
    const Ref<Object> found = Scene::find(object);
    if (found) receiver = found->get(className);
  }
  // An argument written in the template replaces the event's own value.
  if (receiver) return receiver->call(method, argument.empty() ? value : written(argument));
  Log::error("nobody answers to " + object + ":" + className + "." + method);
  return false;
}

// ---- Control ----

bool Control::wantsDrag() const {
  // True as soon as one of the six drag lists has an entry, be it from the template or from code.
  return !(onBeginDrag.empty() && onDrag.empty() && onEndDrag.empty() && beginDrag.empty() && drag.empty() &&
           endDrag.empty());
}
void Control::pointerDown(const PointerEvent& event) {
  fire(onDown, down, event);
}
void Control::pointerUp(const PointerEvent& event) {
  fire(onUp, up, event);
}
void Control::pointerExit(const PointerEvent& event) {
  fire(onExit, exit, event);
}
void Control::dragBegan(const PointerEvent& event) {
  fire(onBeginDrag, beginDrag, event);
}
void Control::dragged(const PointerEvent& event) {
  fire(onDrag, drag, event);
}
void Control::dragEnded(const PointerEvent& event) {
  fire(onEndDrag, endDrag, event);
}
void Control::hidden() {
  // No release follows once the control is hidden, so the press has to be dropped here or it would
  // look pressed when shown again.
  pressed_ = false;
}

// ---- Button ----

namespace {
Static<Ref<Object>> lastScaled;
}

// Takes over the click lists alone; the lists for press, release and drag, the picture and the
// colours stay as they are.
void Button::copyHandlers(const Button& other) {
  onClick = other.onClick;
  listeners = other.listeners;
}

void Button::click() {
  // Selection and lastScaled are set before anything fires, so that handlers can ask which button
  // was clicked.
  Pointer::select(&object());
  if (const auto effect = get<PressScale>(); effect && effect->enabled()) lastScaled = Ref<Object>(&object());
  fire(onClick);
  fire(listeners);
}

void Button::clicked(const PointerEvent&) {
  click();
}

void Button::step() {
  const Ref<Image> shown = picture ? picture : get<Image>();
  // Written on each step, so a tint set from elsewhere doesn't last. Being disabled goes before
  // being pressed.
  if (shown) shown->tint = !interactable ? disabledColor : pressed() ? pressedColor : Color();
}

Ref<Object> PressScale::lastClicked() {
  return lastScaled;
}

void PressScale::step() {
  const auto control = get<Control>();
  const float wanted = control && control->pressed() ? scale : 1;
  if (shown_ == wanted) return;
  // The object's own scale is noted just as it leaves rest. Taken later, it would already be
  // shrunk, and the shrinking would pile up.
  if (shown_ == 1) own_ = object().scale();
  // The part changes by 1.5 a second: from 1 to 0.92 takes about 0.05 seconds. The last stretch
  // lands exactly on the wanted value, which the comparisons with == above rely on.
  const float change = Clock::realDelta() * 1.5f;
  shown_ = std::abs(wanted - shown_) <= change ? wanted : shown_ + std::copysign(change, wanted - shown_);
  object().setScale({own_.x * shown_, own_.y * shown_, own_.z});
}

void PressScale::hidden() {
  // Part and scale go back together. With the part alone at 1, the next press would take the
  // shrunken scale for the object's own.
  if (std::exchange(shown_, 1) != 1) object().setScale(own_);
}

// ---- Toggle ----

void Toggle::set(bool on) {
  // Done before the test for a change, so that setting the same state again still corrects the
  // mark.
  if (mark) mark->setActive(on);
  if (on_ == on) return;
  on_ = on;
  fire(onChange, on);
  changed(on);
}

void Toggle::clicked(const PointerEvent&) {
  set(!on_);
}

// ---- Slider ----

void Slider::set(float value) {
  // The range may run backwards: with low 1 and high 0, a value of 0.25 is kept and gives a part
  // of (0.25 - 1) / (0 - 1) = 0.75. Equal ends give 0 rather than a division by zero.
  value = std::clamp(value, std::min(low, high), std::max(low, high));
  const float part = high == low ? 0 : (value - low) / (high - low);
  const Box box = object().rect();
  if (fill) {
    // An image that can be filled partly is told how much; another object is stretched instead,
    // from the left edge to the part.
    if (const auto image = fill->get<Image>(); image && image->fill != Image::Fill::None) {
      image->filled = part;
    } else {
      fill->setAnchors({{0, 0}, {part, 1}});
      fill->setOffsets({}, {});
    }
  }
  if (handle) {
    // The place goes through world space because the handle may hang under another parent than the
    // slider. Its height is left alone.
    const Vec3 place = object().toWorld({box.x + box.width * part, 0});
    handle->setX(handle->parent() ? handle->parent()->toLocal(place).x : place.x);
  }
  // Comes after the drawing, since started() passes the present value to have it shown. A value
  // outside the range is clamped there and does count as a change.
  if (value_ == value) return;
  value_ = value;
  fire(onChange, value);
  changed(value);
}

void Slider::started() {
  set(value_);
}

void Slider::follow(Vec2 position) {
  const Box box = object().rect();
  // With the box from -100, 200 wide, a point at 50 is 0.75 of the way, so a range of 0 to 10
  // gives 7.5. Points outside the box give the nearest end.
  if (box.width > 0) set(lerp(low, high, clamp01((localPoint(object(), position).x - box.x) / box.width)));
}

void Slider::pointerDown(const PointerEvent& event) {
  // The value follows first, so that handlers of the press already read the new one.
  follow(event.position);
  Control::pointerDown(event);
}

void Slider::dragged(const PointerEvent& event) {
  follow(event.position);
  Control::dragged(event);
}

// ---- ScrollBar ----

void ScrollBar::step() {
  if (!handle) return;
  // The handle covers size of the length, and value shares out the rest: with size 0.25, value 1
  // puts it at 0.75 to 1 and value 0 at 0 to 0.25.
  const float from = value * (1 - size);
  handle->setAnchors(vertical ? Anchors{{0, from}, {1, from + size}} : Anchors{{from, 0}, {from + size, 1}});
  handle->setOffsets({}, {});
}

// ---- ScrollView ----

namespace {
float along(const Vec2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}
float& along(Vec2& v, int axis) {
  return axis == 0 ? v.x : v.y;
}
}  // namespace

// Both rectangles in the units of the content's parent, and how far the content's pivot may go.
struct ScrollView::View {
  Vec2 size, place;  // of the view; of the content's pivot
  Vec2 hidden;       // how much longer the content is; below 0 = it fits
  Vec2 low, high;    // allowed places
  // Signed overshoot: negative below the lowest allowed place, positive above the highest, 0
  // between them.
  float beyond(int axis) const {
    const float at = along(place, axis);
    return at < along(low, axis) ? at - along(low, axis) : std::max(0.0f, at - along(high, axis));
  }
};

// Needs content with a parent; callers check both first.
ScrollView::View ScrollView::view() const {
  const Box box = object().rect();
  const Ref<Object> parent = content->parent();
  const Vec2 low = parent->toLocal(object().toWorld({box.x, box.y}));
  const Vec2 high = parent->toLocal(object().toWorld({box.x + box.width, box.y + box.height}));
  const Vec2 scaled = content->size() * Vec2(content->scale()), pivot = content->pivot();
  View view{high - low, content->position(), scaled - (high - low), {}, {}};
  for (int axis = 0; axis < 2; ++axis) {
    // The distance from the content's lower or left edge to its pivot, which turns a place for the
    // edge into one for the pivot.
    const float before = along(pivot * scaled, axis);
    // At atHigh the upper or right edges meet, at atLow the lower or left ones. For a view from 0
    // to 100 and content 300 long with its pivot at 1, they are 100 and 300.
    const float atHigh = along(high, axis) - along(scaled, axis) + before, atLow = along(low, axis) + before;
    const bool fits = along(view.hidden, axis) <= 0;
    // What fits rests at the side of its pivot.
    const float home = lerp(atLow, atHigh, along(pivot, axis));
    // Longer content has atHigh below atLow, hence the order. Content that fits gets one place for
    // both limits, so any move away from it counts as beyond.
    along(view.low, axis) = fits ? home : atHigh;
    along(view.high, axis) = fits ? home : atLow;
  }
  return view;
}

Vec2 ScrollView::position() const {
  if (!content || !content->parent()) return {};
  const View now = view();
  Vec2 result;
  for (int axis = 0; axis < 2; ++axis) {
    const float hidden = along(now.hidden, axis), from = along(now.high, axis) - along(now.place, axis);
    // With limits 100 and 300 and 200 hidden, a pivot at 100 gives 200 / 200 = 1, the top. Where
    // next to nothing is hidden there is no ratio, and the answer is 0 at rest or 1 when pushed
    // below it.
    along(result, axis) = hidden > 0.01f ? from / hidden : from > 0.01f ? 1 : 0;
  }
  return result;
}

void ScrollView::setPosition(Vec2 position) {
  if (!content || !content->parent()) return;
  const View now = view();
  Vec2 place = now.place;
  // The reverse of position(): 1 leads to the low limit, 0 to the high one. The position isn't
  // clamped, so one outside 0 to 1 leaves the content beyond its end for step() to bring back.
  if (horizontal) place.x = now.high.x - position.x * std::max(0.0f, now.hidden.x);
  if (vertical) place.y = now.high.y - position.y * std::max(0.0f, now.hidden.y);
  velocity_ = {};
  moveTo(place);
}

// Every move of the content goes through here, which keeps a direction that is switched off, and
// the depth, untouched.
void ScrollView::moveTo(Vec2 place) {
  const Vec3 old = content->position();
  content->setPosition({horizontal ? place.x : old.x, vertical ? place.y : old.y, old.z});
}

// Stops the rolling in any case; the answer tells whether it was fast enough to matter, so that a
// caller can tell a stopping touch from a tap.
bool ScrollView::halt() {
  constexpr float slow = 100;  // units a second
  return std::exchange(velocity_, {}).length() >= slow;
}

void ScrollView::dragBegan(const PointerEvent& event) {
  dragging_ = content && content->parent();
  velocity_ = {};
  if (dragging_) {
    // Measured in the units of the content's parent, as the content's position is, so that the two
    // can be added.
    grip_ = localPoint(*content->parent(), event.position);
    wanted_ = content->position();
  }
  Control::dragBegan(event);
}

void ScrollView::dragged(const PointerEvent& event) {
  if (dragging_ && content) {
    const Vec2 point = localPoint(*content->parent(), event.position);
    // The unhindered place is kept apart from the shown one. Were the resistance applied to the
    // shown place, it would be applied anew with each event.
    wanted_ = wanted_ + point - grip_;
    grip_ = point;
    const View now = view();
    Vec2 place = wanted_;
    for (int axis = 0; axis < 2; ++axis) {
      float& at = along(place, axis);
      const float held = std::clamp(at, along(now.low, axis), along(now.high, axis));
      // In a view 100 long, 100 units beyond the end are shown as 100 * (1 - 1 / 1.55), about 35.
      // The result never reaches the view's length, and the minimum of 1 avoids dividing by zero.
      const float room = std::max(1.0f, along(now.size, axis)), over = at - held;
      // The further beyond the end, the harder it goes.
      at = held + (elastic ? std::copysign(room * (1 - 1 / (std::abs(over) * 0.55f / room + 1)), over) : 0);
    }
    moveTo(place);
  }
  Control::dragged(event);
}

void ScrollView::dragEnded(const PointerEvent& event) {
  dragging_ = false;
  // The speed that step() measured during the drag is what rolls on; without inertia it is thrown
  // away here.
  if (!inertia) velocity_ = {};
  Control::dragEnded(event);
}

void ScrollView::hidden() {
  Control::hidden();
  dragging_ = false;
  velocity_ = {};
}

void ScrollView::wheeled(Vec2 notches) {
  if (!content || !content->parent()) return;
  const View now = view();
  // A y of 1 becomes an x of -1: the content moves right by the sensitivity, towards position 0.
  if (!vertical) notches.x -= std::exchange(notches.y, 0);  // most mice turn one way only
  const Vec2 place = now.place - notches * sensitivity;
  velocity_ = {};
  // The wheel stops at the ends even when elastic, unlike a drag.
  moveTo({std::clamp(place.x, now.low.x, now.high.x), std::clamp(place.y, now.low.y, now.high.y)});
}

void ScrollView::step() {
  if (!content || !content->parent()) return;
  const float time = Clock::realDelta();
  View now = view();
  if (!dragging_) {
    Vec2 place = now.place;
    for (int axis = 0; axis < 2; ++axis) {
      float& speed = along(velocity_, axis);
      const float beyond = now.beyond(axis);
      along(place, axis) += speed * time;
      // The exponential makes the return nearly independent of the frame rate: at 1/60 second
      // about 18% of the overshoot goes in each step. Without elasticity all of it goes at once.
      if (beyond != 0) along(place, axis) -= beyond * (elastic ? 1 - std::exp(-12 * time) : 1);
      // Speed falls to 0.135 of itself in a second within the ends, and almost at once beyond
      // them. Below 1 unit a second it is cut to 0, as the decay alone would never end.
      speed *= std::pow(beyond != 0 ? 1e-6f : 0.135f, time);
      if (std::abs(speed) < 1) speed = 0;
      // The spring, too, only comes ever closer, so the last tenth of a unit is skipped once the
      // speed is gone.
      if (beyond != 0 && std::abs(beyond) < 0.1f && speed == 0) {
        along(place, axis) = std::clamp(along(place, axis), along(now.low, axis), along(now.high, axis));
      }
    }
    if (place != now.place) moveTo(place);
    now = view();
  } else if (time > 0) {
    const Vec2 speed = (now.place - place_) * (1 / time);
    // Blends the newest speed in: at 1/60 second it weighs a sixth, from a tenth of a second on it
    // counts alone. One uneven frame therefore doesn't decide the throw.
    const float part = clamp01(time * 10);
    velocity_ = {lerp(velocity_.x, speed.x, part), lerp(velocity_.y, speed.y, part)};
  }
  // Noted while not dragging as well, so that the first step of a drag has a place to measure
  // from.
  place_ = now.place;

  const Vec2 at = position();
  if (bar) {
    const bool isVertical =
        horizontal && vertical ? std::abs(now.beyond(1)) >= std::abs(now.beyond(0)) : bar->vertical;
    // One bar serves both ways: it shows the one that is further beyond its end, the vertical one
    // when they are equal.
    const int axis = isVertical ? 1 : 0;
    const float whole = std::max(along(now.size, axis), along(now.size + now.hidden, axis));
    // With 100 of 400 in view the size is 0.25; dragged 50 beyond the end, it shrinks to 0.125.
    bar->size = whole <= 0 ? 1 : clamp01((along(now.size, axis) - std::abs(now.beyond(axis))) / whole);
    bar->value = clamp01(along(at, axis));
  }
  // The first step just notes the position, so the initial arrangement isn't reported as a scroll.
  // Later changes are reported here, once a step, whatever moved the content.
  if (std::exchange(settled_, true) && at != reported_) {
    fire(onScroll, at);
    scrolled(at);
  }
  reported_ = at;
}

// ---- InputField ----

namespace {
bool continues(char byte) {
  // UTF-8 marks such bytes with the top bits 10: in C3 A9, one letter, the second byte continues
  // and the first doesn't.
  return (byte & 0xC0) == 0x80;
}  // inside a letter of several bytes
}  // namespace

void InputField::show() {
  if (label) {
    label->set(text_);
    // The caret is on for the first half of each second, which is why step() shows the field anew
    // while it is focused.
    label->caret = focused_ && std::fmod(Clock::realNow(), 1.0) < 0.5;
  }
  if (hint) hint->setActive(text_.empty() && !focused_);
}

void InputField::started() {
  show();
}

void InputField::set(std::string text) {
  if (limit > 0) {
    int letters = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
      // Counts first bytes, so the cut falls between letters. With a limit of 2, "aéb" is cut at
      // its byte 3, where the third letter begins. Shortening the text also ends the loop.
      if (!continues(text[i]) && ++letters > limit) text.resize(i);
    }
  }
  const bool differs = text_ != text;
  text_ = std::move(text);
  show();
  if (!differs) return;
  fire(onChange, text_);
  changed(text_);
}

void InputField::focus() {
  Pointer::select(&object());
}
bool InputField::isFocused() const {
  // Focus is the pointer's selection, so choosing another object takes it away; step() notices
  // that on its next run.
  return Pointer::selected().get() == &object();
}
void InputField::clicked(const PointerEvent&) {
  focus();
}

void InputField::step() {
  // Losing the selection and being made not interactable both end the entry.
  const bool had = std::exchange(focused_, isFocused() && interactable);
  if (focused_) {
    // Typed letters come first, so a Backspace in the same frame removes the newest of them.
    std::string text = text_ + Input::typed();
    if (Input::pressed(Key::Backspace) && !text.empty()) {
      while (text.size() > 1 && continues(text.back())) text.pop_back();
      text.pop_back();
    }
    if (Input::pressed(Key::Return)) {
      if (manyLines) {
        text += '\n';
      } else {
        // The entry ends, but the text is still set below, so a change is reported before the end.
        Pointer::select(nullptr);
        focused_ = false;
      }
    }
    if (text != text_) set(std::move(text));
  }
  // Once more after the focus is lost, to take the caret away and bring the hint back.
  if (had || focused_) show();
  if (had && !focused_) {
    fire(onEnd, text_);
    ended(text_);
  }
}

// ---- DropDown ----

void DropDown::started() {
  if (list) list->setActive(false);
  set(value_);
}

void DropDown::set(int value) {
  // Without options the value is 0 and the label keeps its text.
  value = std::clamp(value, 0, std::max(0, static_cast<int>(options.size()) - 1));
  if (label && !options.empty()) label->set(options[value]);
  if (value_ == value) return;
  value_ = value;
  fire(onChange, value);
  changed(value);
}

void DropDown::clicked(const PointerEvent&) {
  if (!list || !item) return;
  const bool opens = !list->active();
  list->setActive(opens);
  if (!opens) return;
  Object& shape = item->object();
  // The item is just the pattern for the copies and is never shown itself.
  shape.setActive(false);
  for (const auto& child : shape.parent()->children()) {
    // Old copies are cleared at each opening, as the options may have changed. They are known by
    // their name, so another sibling of the item called "Option" would go too.
    if (child.get() != &shape && child->name() == "Option") child->destroy();
  }
  for (int i = 0; i < static_cast<int>(options.size()); ++i) {
    const Ref<Object> option = shape.copy(shape.parent().get());
    option->setName("Option");
    // Rows go downwards: with the item at -20 and 40 high, the third option stands at -100.
    option->setY(shape.position().y - static_cast<float>(i) * shape.size().y);
    if (const auto text = option->getInChildren<Text>()) text->set(options[i]);
    // The index is captured by value, each copy keeping its own; the list closes before the change
    // is reported.
    option->get<Button>()->add(Callback<>(this, [this, i] {
      list->setActive(false);
      set(i);
    }));
    option->setActive(true);
  }
}

// ---- Layout ----

void Layout::now() {
  std::vector<Object*> shown;
  for (const auto& child : object().children()) {
    if (child->active() && !child->doomed()) shown.push_back(child.get());
  }
  const int count = static_cast<int>(shown.size());
  // At least 1 for a grid, because the rows are found by dividing by it.
  const int across = kind == Kind::Row ? count : kind == Kind::Column ? 1 : std::max(1, columns);
  const auto sizeOf = [&](const Object& child) {
    return kind == Kind::Grid ? cell : child.size() * Vec2(child.scale());
  };

  Vec2 whole;  // of all children with the space between them
  for (int i = 0; i < count; ++i) {
    const Vec2 size = sizeOf(*shown[i]);
    if (kind == Kind::Row) whole = {whole.x + size.x + (i > 0 ? spacing.x : 0), std::max(whole.y, size.y)};
    if (kind == Kind::Column) whole = {std::max(whole.x, size.x), whole.y + size.y + (i > 0 ? spacing.y : 0)};
  }
  if (kind == Kind::Grid && count > 0) {
    // Rows are rounded up: 5 children in 3 columns give (5 + 2) / 3 = 2. With fewer children than
    // columns the width counts the children, so a short single row is aligned by its real width.
    const int wide = std::min(across, count), rows = (count + across - 1) / across;
    whole = Vec2{cell.x * wide, cell.y * rows} + Vec2{spacing.x * (wide - 1), spacing.y * (rows - 1)};
  }
  // Has to come before the rectangle is read below, or the children would be placed by the old
  // size.
  if (fitsContent) object().setSize(whole + padding * 2);

  const Box box = object().rect();
  const float free = box.width - padding.x * 2 - whole.x;
  // Of 400 with padding 10 and children taking 300, 80 are free: centred, the children start at 10
  // + 40 = 50 from the left edge.
  const float left = box.x + padding.x + (align == Align::Left ? 0 : align == Align::Right ? free : free / 2);
  Vec2 corner{left, box.y + box.height - padding.y};  // upper left of the next child
  for (int i = 0; i < count; ++i) {
    Object& child = *shown[i];
    const Vec2 size = sizeOf(child);
    Vec2 place = corner;
    // Children of a row are centred on the full height, whatever the padding: one 40 high in a box
    // of 100 has its upper edge at 70.
    if (kind == Kind::Row) place.y = box.y + (box.height + size.y) / 2;
    // The column as a whole is already aligned; this places a narrower child within it. Of 200, a
    // child of 120 moves by 40 in the middle and by 80 at the right.
    if (kind == Kind::Column && align == Align::Center) place.x += (whole.x - size.x) / 2;
    if (kind == Kind::Column && align == Align::Right) place.x += whole.x - size.x;
    const Vec2 own = child.size() * Vec2(child.scale());
    const Vec2 inCell = kind == Kind::Grid ? (size - own) * 0.5f : Vec2();
    // From the upper left corner to the pivot, as that is what a position refers to: a child of 60
    // by 40 with its pivot in the middle goes 30 right and 20 down.
    child.setPosition({place.x + inCell.x + own.x * child.pivot().x,
                       place.y - inCell.y - own.y * (1 - child.pivot().y), child.position().z});
    // A grid starts a new line after each full row, a column after each child, a row never.
    if (kind == Kind::Row || (kind == Kind::Grid && (i + 1) % across != 0)) {
      corner.x += size.x + spacing.x;
    } else {
      corner = {left, corner.y - size.y - spacing.y};
    }
  }
  // Taken last, since fitsContent may have changed the own size, which is part of the number;
  // otherwise the next step would arrange again.
  arranged_ = likeness();
}

// What the places depend on, as one number.
std::size_t Layout::likeness() const {
  // Kind, alignment, padding, spacing, cell and columns aren't part of it, nor are the children's
  // positions. Whoever changes one of those at run time has to call now().
  std::size_t number = 1;
  const auto add = [&](float part) { number = number * 1099511628211u + std::hash<float>()(part); };
  add(object().size().x), add(object().size().y);
  for (const auto& child : object().children()) {
    if (child->active() && !child->doomed())
      add(child->size().x * child->scale().x), add(child->size().y * child->scale().y);
  }
  return number;
}

// What changes after its step is in order, too, before the frame is drawn.
static Routine follow(Layout& layout) {
  // Runs beside the ordinary step(); when nothing has changed, the second look costs just the
  // comparison.
  for (;; co_await endOfFrame()) {
    if (layout.enabled()) layout.step();
  }
}

void Layout::shown() {
  now();
  run(follow(*this));
}

void Layout::step() {
  if (likeness() == arranged_) return;
  now();
  // With fitsContent this object may have grown, which changes the outer layout's own number. Its
  // step() in turn passes the change further out.
  const auto outer = object().parent() ? object().parent()->get<Layout>() : nullptr;
  if (outer && outer->running()) outer->step();  // it may have another size now
}

// ---- class table ----

static const Class<Control> declaredControl("Control", [](auto& c) {
  c.field("interactable", &Control::interactable);
  // The template's name "down" stands for onDown, not for the member down, which holds the
  // listeners added in code; the other events follow the same pattern.
  c.field("down", &Control::onDown);
  c.field("up", &Control::onUp);
  c.field("exit", &Control::onExit);
  c.field("beginDrag", &Control::onBeginDrag);
  c.field("drag", &Control::onDrag);
  c.field("endDrag", &Control::onEndDrag);
});
static const Class<Button, Control> declaredButton("Button", [](auto& c) {
  c.field("click", &Button::onClick);
  c.field("picture", &Button::picture);
  c.field("pressedColor", &Button::pressedColor);
  c.field("disabledColor", &Button::disabledColor);
});
static const Class<PressScale> declaredPressScale("PressScale",
                                                  [](auto& c) { c.field("scale", &PressScale::scale); });
static const Class<Toggle, Control> declaredToggle("Toggle", [](auto& c) {
  c.field("on", &Toggle::on_);
  c.field("mark", &Toggle::mark);
  c.field("change", &Toggle::onChange);
});
static const Class<Slider, Control> declaredSlider("Slider", [](auto& c) {
  c.field("low", &Slider::low);
  c.field("high", &Slider::high);
  // Names the stored value itself and not set(); started() then passes it through set(), which
  // clamps and shows it.
  c.field("value", &Slider::value_);
  c.field("fill", &Slider::fill);
  c.field("handle", &Slider::handle);
  c.field("change", &Slider::onChange);
});
static const Class<ScrollBar> declaredScrollBar("ScrollBar", [](auto& c) {
  // The bar's size and value have no names here; a ScrollView that is given the bar writes them in
  // each step.
  c.field("handle", &ScrollBar::handle);
  c.field("vertical", &ScrollBar::vertical);
});
static const Class<ScrollView, Control> declaredScrollView("ScrollView", [](auto& c) {
  c.field("content", &ScrollView::content);
  c.field("horizontal", &ScrollView::horizontal);
  c.field("vertical", &ScrollView::vertical);
  c.field("inertia", &ScrollView::inertia);
  c.field("elastic", &ScrollView::elastic);
  c.field("sensitivity", &ScrollView::sensitivity);
  c.field("bar", &ScrollView::bar);
  c.field("scroll", &ScrollView::onScroll);
});
static const Class<InputField, Control> declaredInputField("InputField", [](auto& c) {
  c.field("text", &InputField::text_);
  c.field("label", &InputField::label);
  c.field("hint", &InputField::hint);
  c.field("limit", &InputField::limit);
  c.field("manyLines", &InputField::manyLines);
  c.field("change", &InputField::onChange);
  c.field("end", &InputField::onEnd);
});
static const Class<DropDown, Control> declaredDropDown("DropDown", [](auto& c) {
  c.field("options", &DropDown::options);
  // As with the slider, started() sends the stored value through set(), so an index beyond the
  // options is brought back into range.
  c.field("value", &DropDown::value_);
  c.field("label", &DropDown::label);
  c.field("list", &DropDown::list);
  c.field("item", &DropDown::item);
  c.field("change", &DropDown::onChange);
});
static const Class<Layout> declaredLayout("Layout", [](auto& c) {
  c.field("kind", &Layout::kind);
  c.field("align", &Layout::align);
  c.field("padding", &Layout::padding);
  c.field("spacing", &Layout::spacing);
  c.field("cell", &Layout::cell);
  c.field("columns", &Layout::columns);
  c.field("fitsContent", &Layout::fitsContent);
});

}  // namespace engine
