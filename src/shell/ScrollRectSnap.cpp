/*
 * Lets a horizontal scroll view settle on evenly spaced pages, whose places run from 0 to 1.
 * Button steps and the end of a drag both choose a page and hand its place to snapTo; step() then
 * eases towards it frame by frame. A new drag cancels the easing, so the finger wins.
 */
#include "shell/ScrollRectSnap.h"

#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {

void ScrollRectSnap::started() {
  ScrollView::started();
  inertia = true;
  SetScreens(screens);
}

void ScrollRectSnap::SetScreens(int num) {
  screens = std::max(num, 1);
  // Five pages lie 0.25 apart, at 0, 0.25, 0.5, 0.75 and 1. A single page gets 0, which avoids
  // dividing by zero.
  stepSize = screens > 1 ? 1.0f / static_cast<float>(screens - 1) : 0;
  points.clear();
  for (int page = 0; page < screens; ++page) points.push_back(static_cast<float>(page) * stepSize);
  targetH = 0;
  setPosition({0, position().y});  // a new content begins with its first page
}

int ScrollRectSnap::CurrentScreen() const {
  // Counts from the target, not the present place, so the number changes as soon as a snap begins.
  return static_cast<int>(std::lround(targetH * static_cast<float>(screens - 1)));
}

int ScrollRectSnap::FindNearest(float place) const {
  const auto nearer = [&](float a, float b) { return std::abs(a - place) < std::abs(b - place); };
  return static_cast<int>(std::min_element(points.begin(), points.end(), nearer) - points.begin());
}

void ScrollRectSnap::snapTo(float target) {
  targetH = target;
  LerpH = true;
}

void ScrollRectSnap::snapBy(int pages) {
  const float place = position().x + static_cast<float>(pages) * stepSize;
  // With five pages, a step on from the last gives 1.25, which is over 1.2475 and wraps or stays.
  // The 0.99 leaves room for a place that isn't quite at the end.
  const float beyond = 0.99f * stepSize;  // already on the last page, or on the first
  if (place > 1 + beyond) return snapTo(wrapAround ? 0 : 1);
  if (place < -beyond) return snapTo(wrapAround ? 1 : 0);
  snapTo(points[FindNearest(place)]);
}

void ScrollRectSnap::dragged(const engine::PointerEvent& event) {
  ScrollView::dragged(event);
  if (std::exchange(dragInit, false)) dragStartNearest = FindNearest(position().x);
  LerpH = false;
}

void ScrollRectSnap::dragEnded(const engine::PointerEvent& event) {
  ScrollView::dragEnded(event);
  int page = FindNearest(position().x);
  const float speed = velocity().x;
  // A flick turns the page only if the drag itself hasn't reached another one; otherwise one
  // gesture could move two.
  if (page == dragStartNearest && velocity().length() > inertiaCutoffMagnitude) {
    if (speed < 0) ++page;
    if (speed > 1) --page;
  }
  page = std::clamp(page, 0, screens - 1);
  // At either end the view's own elasticity brings it back.
  if (horizontal && position().x > 0 && position().x < 1) snapTo(points[page]);
  dragInit = true;
}

void ScrollRectSnap::step() {
  ScrollView::step();
  if (!LerpH) return;
  const engine::Vec2 now = position();
  // At rate 10 a frame of 0.02 s covers a fifth of the remaining way. The clamp makes a frame of
  // 0.1 s or longer land on the target instead of passing it.
  const float next = engine::lerp(now.x, targetH, engine::clamp01(snapSpeed * engine::Clock::delta()));
  LerpH = std::abs(next - targetH) > 1e-4f;
  // Leftover inertia would otherwise pull against the easing.
  setVelocity({});
  setPosition({LerpH ? next : targetH, now.y});
}

static const engine::Class<ScrollRectSnap, engine::ScrollView> declared("ScrollRectSnap", [](auto& c) {
  c.field("screens", &ScrollRectSnap::screens);
  c.field("snapSpeed", &ScrollRectSnap::snapSpeed);
  c.field("inertiaCutoffMagnitude", &ScrollRectSnap::inertiaCutoffMagnitude);
  c.field("wrapAround", &ScrollRectSnap::wrapAround);
  c.method("SnapToNext", &ScrollRectSnap::SnapToNext);
  c.method("SnapToPrevious", &ScrollRectSnap::SnapToPrevious);
  c.method("SnapToFirst", &ScrollRectSnap::SnapToFirst);
});

}  // namespace tessarine
