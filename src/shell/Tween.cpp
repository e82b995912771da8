/*
 * Changes an object's place, size, angle or colour over time. attachTweens finds or makes the
 * object's Tweener, whose AddTween binds each tween, lets Init read the start and draws it at
 * once. After that, Tweener::step feeds the frame time to the running tweens; update turns it into
 * a fraction from 0 to 1 in delay0_1, and draw applies the matching value. A tween that reaches 1
 * hands copies of its followers to the same Tweener, then runs its end event.
 */
#include "shell/Tween.h"

#include <numbers>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Draw.h"
#include "engine/Log.h"

namespace tessarine {

using engine::clamp01;
using engine::Color;
using engine::lerp;
using engine::Object;
using engine::Vec3;

// ---- easing: value runs from 0 to 1 ----

float Tween::linear(float start, float end, float value) {
  return lerp(start, end, clamp01(value));
}

// Exact at both ends, but overshoots between them: from 0 to 1, a value of 0.5 gives about 1.36.
// The factor left shrinks to 0, which takes the swing away at the end.
float Tween::spring(float start, float end, float value) {
  const float w = clamp01(value), left = 1 - w;
  const float swing = std::sin(std::numbers::pi_v<float> * w * (0.15f + 3.3f * w * w * w));
  return start + (end - start) * (1 + 1.1f * left) * (w + swing * std::pow(1.4f * left, 2.0f));
}

float Tween::easeInQuad(float start, float end, float value) {
  return lerp(start, end, value * value);
}

float Tween::easeOutCubic(float start, float end, float value) {
  return lerp(start, end, std::pow(value - 1, 3.0f) + 1);
}

float Tween::easeInOutCubic(float start, float end, float value) {
  const float u = 2 * value;
  return lerp(start, end, u < 1 ? u * u * u / 2 : (std::pow(u - 2, 3.0f) + 2) / 2);
}

float Tween::easeInQuart(float start, float end, float value) {
  return lerp(start, end, std::pow(value, 4.0f));
}

float Tween::easeInQuint(float start, float end, float value) {
  return lerp(start, end, std::pow(value, 5.0f));
}

float Tween::easeOutQuint(float start, float end, float value) {
  return lerp(start, end, std::pow(value - 1, 5.0f) + 1);
}

float Tween::easeOutSine(float start, float end, float value) {
  return lerp(start, end, std::sin(value * std::numbers::pi_v<float> / 2));
}

float Tween::easeOutElastic(float start, float end, float value) {
  // The ends are returned as they are, because at 1 the formula is still off by about 0.0005 of
  // the distance.
  if (value == 0) return start;
  if (value == 1) return end;
  const float swing = std::sin((value - 0.075f) * 2 * std::numbers::pi_v<float> / 0.3f);
  return end + (end - start) * std::pow(2.0f, -10 * value) * swing;
}

// ---- running ----

Tween& Tween::EndEvent(engine::Callback<> event) {
  endEvent = std::move(event);
  return *this;
}

Tween& Tween::EndEvent(DeleEvent event, engine::Arguments arguments) {
  endEvent = [event = std::move(event), arguments = std::move(arguments)] { event(arguments); };
  return *this;
}

// Valid only after AddTween has set tweener, which is why the kinds read their object in Init and
// not in the constructor.
Object& Tween::target() const {
  return tweener->object();
}

bool Tween::update() {
  if (_duration > 0) {
    _progressTime += engine::Clock::delta();
    delay0_1 = clamp01(_progressTime / _duration);
  } else {
    delay0_1 = 1;
  }
  // The last value is drawn before followers start and the end event runs, so both find the object
  // in its final state.
  draw();
  if (delay0_1 < 1) return false;
  // Copied because copies of this tween share the same next pointers; the follower they point to
  // must stay unstarted.
  for (const Ptr& follower : next) tweener->AddTween({follower->copy()});
  endEvent();
  return true;
}

void Tweener::AddTween(const std::vector<Tween::Ptr>& tw) {
  for (const Tween::Ptr& added : tw) {
    added->tweener = this;
    added->Init();
    added->draw();
    tween.push_back(added);
  }
}

void Tweener::Flush() {
  // A duration of 0 makes the next update go straight to 1. Followers keep their own durations.
  for (const Tween::Ptr& running : tween) running->_duration = 0;
}

// Tweens that are added meanwhile take their first step in the same frame.
void Tweener::step() {
  for (std::size_t i = 0; i < tween.size() && !doomed();) {
    // Held by its own pointer, since an end event may add tweens and make the vector move its
    // elements.
    const Tween::Ptr running = tween[i];
    // Begins as true, so a tween whose update does not get to return is removed instead of being
    // tried again.
    bool ended = true;
    engine::guarded(object().path().c_str(), [&] { ended = running->update(); });
    if (ended) {
      tween.erase(tween.begin() + static_cast<std::ptrdiff_t>(i));
    } else {
      ++i;
    }
  }
  if (tween.empty()) destroy();
}

inline namespace GameObjectExtension {

void attachTweens(Object& obj, const std::vector<Tween::Ptr>& tw) {
  auto tweener = obj.get<Tweener>();
  if (!tweener) tweener = obj.add<Tweener>();
  tweener->AddTween(tw);
}

void KillTween(Object& obj) {
  if (auto tweener = obj.get<Tweener>()) tweener->destroy();
}

namespace {
template <class F>
void forRunning(Object& obj, const F& act) {
  const auto tweener = obj.get<Tweener>();
  if (!tweener) return;
  act(*tweener);
  for (int i = 0; i < obj.childCount(); ++i) forRunning(*obj.child(i), act);
}
}  // namespace

void FlushTween(Object& obj) {
  forRunning(obj, [](Tweener& tweener) { tweener.Flush(); });
}
void PauseTween(Object& obj) {
  forRunning(obj, [](Tweener& tweener) { tweener.setEnabled(false); });
}
void ResumeTween(Object& obj) {
  forRunning(obj, [](Tweener& tweener) { tweener.setEnabled(true); });
}

}  // namespace GameObjectExtension

// ---- the kinds ----

TweenParabola::TweenParabola(float px, float py, float pz, float del) : TweenOf(del, nullptr) {
  _end = {px, py, pz};
}

void TweenParabola::Init() {
  _start = target().worldPosition();
}

void TweenParabola::draw() {
  const float side = 2 * delay0_1 - 1;  // -1 at the start, 0 at the top, 1 at the end
  // From height 0 to 100 this gives 75 after a quarter of the time, 100 half-way and 0 again at
  // the end.
  target().setWorldPosition({lerp(_start.x, _end.x, delay0_1), _end.y - (_end.y - _start.y) * side * side,
                             lerp(_start.z, _end.z, delay0_1)});
}

Tween2DRotate::Tween2DRotate(float pz, float del, EasingFunction easeType) : TweenOf(del, easeType) {
  _end = pz;
}

void Tween2DRotate::draw() {
  const float turned = ease(0, _end, delay0_1);
  // Turns by the difference since the last draw, so other turns of the object are kept. For 90
  // degrees, going linearly from a quarter to half the way gives 22.5 - 45 = -22.5.
  target().turn(std::exchange(pValue, turned) - turned);
}

Tween2DRotateTo::Tween2DRotateTo(float pz, float del, EasingFunction easeType) : TweenOf(del, easeType) {
  _end = -pz;
}

void Tween2DRotateTo::Init() {
  _start = target().angle();
}

void Tween2DRotateTo::draw() {
  target().setAngle(engine::turnBetween(_start, _end, ease(0, 1, delay0_1)));
}

namespace {
Color mixed(Tween::EasingFunction ease, Color from, Color to, float value) {
  return {ease(from.r, to.r, value), ease(from.g, to.g, value), ease(from.b, to.b, value),
          ease(from.a, to.a, value)};
}
}  // namespace

TweenAlpha::TweenAlpha(float _a, float _b, float del, EasingFunction easeType) : TweenOf(del, easeType) {
  _start = _a;
  _end = _b;
}

TweenAlpha::TweenAlpha(float _a, float del, EasingFunction easeType) : TweenAlpha(-1, _a, del, easeType) {}

void TweenAlpha::Init() {
  // -1 means that each object begins from its own alpha. The children are given _start before it
  // is replaced below, so they get the -1 too; they run linearly, as no easing is passed on.
  const bool fromOwn = _start == -1;
  for (const auto& child : target().children()) {
    GameObjectExtension::AddTween(*child, TweenAlpha(_start, _end, _duration));
  }
  if (!fromOwn) return;
  const auto shape = target().get<engine::Drawable>();
  _start = shape ? shape->color.a : 0;
}

void TweenAlpha::draw() {
  if (const auto shape = target().get<engine::Drawable>()) shape->color.a = ease(_start, _end, delay0_1);
}

TweenColor::TweenColor(Color _c, float del, EasingFunction easeType) : TweenOf(del, easeType) {
  _end = _c;
}

void TweenColor::Init() {
  if (const auto shape = target().get<engine::Drawable>()) _start = shape->color;
  for (const auto& child : target().children()) {
    // The child's own Init goes on to its children, so the colour spreads down until it meets an
    // inactive object.
    if (child->active()) GameObjectExtension::AddTween(*child, TweenColor(_end, _duration));
  }
}

void TweenColor::draw() {
  _current = mixed(ease, _start, _end, delay0_1);
  if (const auto shape = target().get<engine::Drawable>()) shape->color = _current;
}

TweenUIColor::TweenUIColor(Color _c, float del, EasingFunction easeType) : TweenOf(del, easeType) {
  _end = _c;
}

void TweenUIColor::Init() {
  _start = target().get<engine::Image>()->color;
}

void TweenUIColor::draw() {
  if (const auto image = target().get<engine::Image>()) image->color = mixed(ease, _start, _end, delay0_1);
}

static const engine::Class<Tweener> declared("Tweener");

}  // namespace tessarine
