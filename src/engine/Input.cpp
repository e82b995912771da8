/*
 * Gathers key, pointer, wheel and text events between frames and turns them into one steady
 * picture of the input for each frame. The feed functions only queue or add up; step() moves what
 * was fed into the visible state, and the queries read that state unchanged until the next step().
 */
#include "engine/Input.h"

#include "engine/Device.h"
#include "engine/Draw.h"
#include "engine/Static.h"

namespace engine {
namespace {

struct PointerFeed {
  int id;
  Vec2 position;
  bool down;
};

struct State {
  std::array<bool, static_cast<std::size_t>(Key::Count)> held{}, pressed{}, released{};
  std::vector<Touch> touches;
  Vec2 pointer, wheel;
  std::string typed;
  // What has been fed since the last frame.
  std::vector<std::pair<Key, bool>> keys;
  std::vector<PointerFeed> pointers;
  Vec2 nextWheel;
  std::string nextTyped;
};
Static<State> state;

// The result points into the vector, so it holds only until touches grows or shrinks.
Touch* find(int id) {
  for (Touch& touch : state->touches) {
    if (touch.id == id) return &touch;
  }
  return nullptr;
}

// False when the touch has begun or ended in this frame already: then the rest waits for the next.
bool take(const PointerFeed& feed) {
  Touch* touch = find(feed.id);
  const bool fresh = touch && (touch->phase == Touch::Phase::Began || touch->phase == Touch::Phase::Ended);
  // A feed waits if it would hide a beginning or an end: down and up fed together show Began in
  // this frame and Ended in the next. A further down after Began only shifts the position and is
  // merged.
  if (fresh && !(feed.down && touch->phase == Touch::Phase::Began)) return false;
  // Set before the touch is looked at, so the pointer also follows moves with no button down.
  if (feed.id == 0) state->pointer = feed.position;
  if (!touch) {
    if (feed.down) state->touches.push_back({feed.id, Touch::Phase::Began, feed.position, {}});
    return true;
  }
  touch->position = feed.position;
  if (!feed.down)
    touch->phase = Touch::Phase::Ended;
  else if (!fresh)
    touch->phase = Touch::Phase::Moved;
  return true;
}

}  // namespace

void Input::step() {
  state->pressed.fill(false);
  state->released.fill(false);
  for (const auto& [key, down] : state->keys) {
    const auto index = static_cast<std::size_t>(key);
    // A repeated down changes nothing. Down and up in the same frame set both pressed and
    // released, while held ends as false.
    if (state->held[index] == down) continue;
    state->held[index] = down;
    (down ? state->pressed : state->released)[index] = true;
  }
  state->keys.clear();

  // Ended touches are seen for one frame. They must go before the feeds are taken, so that the
  // same id can begin anew.
  std::erase_if(state->touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
  for (Touch& touch : state->touches) touch.phase = Touch::Phase::Still;
  auto& feeds = state->pointers;
  // The first refused feed stops the loop, so later feeds of other touches wait as well and the
  // order is kept.
  std::size_t taken = 0;
  while (taken < feeds.size() && take(feeds[taken])) ++taken;
  feeds.erase(feeds.begin(), feeds.begin() + static_cast<std::ptrdiff_t>(taken));
  for (Touch& touch : state->touches) {
    // Half the canvas moves the origin from the middle to the lower left corner; the factor from
    // the widths serves both axes.
    touch.pixels = (touch.position + Canvas::size * 0.5f) * (Device::facts().screen.x / Canvas::size.x);
  }

  state->wheel = std::exchange(state->nextWheel, {});
  state->typed.swap(state->nextTyped);
  state->nextTyped.clear();
}

bool Input::held(Key key) {
  return state->held[static_cast<std::size_t>(key)];
}
bool Input::pressed(Key key) {
  return state->pressed[static_cast<std::size_t>(key)];
}
bool Input::released(Key key) {
  return state->released[static_cast<std::size_t>(key)];
}
const std::vector<Touch>& Input::touches() {
  return state->touches;
}

bool Input::pointerDown() {
  const Touch* touch = find(0);
  return touch && touch->phase != Touch::Phase::Ended;
}

bool Input::pointerPressed() {
  const Touch* touch = find(0);
  return touch && touch->phase == Touch::Phase::Began;
}

Vec2 Input::pointer() {
  return state->pointer;
}
Vec2 Input::wheel() {
  return state->wheel;
}
const std::string& Input::typed() {
  return state->typed;
}

void Input::feedKey(Key key, bool down) {
  state->keys.emplace_back(key, down);
}
void Input::feedPointer(Vec2 position, bool down, int id) {
  state->pointers.push_back({id, position, down});
}
void Input::feedWheel(Vec2 notches) {
  state->nextWheel = state->nextWheel + notches;
}
void Input::feedText(const std::string& text) {
  state->nextTyped += text;
}

}  // namespace engine
