#pragma once
#include <memory>
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/Scene.h"
#include "engine/Value.h"

namespace tessarine {

class Tweener;

// A change over time, made on the spot and handed to an object:
//
//   AddTween(object(), TweenScale(1, 1, 1, 0.2f, Tween::easeOutCubic)
//                          .Next(TweenDelay(0.5f).EndEvent({this, &Panel::Close})));
//
// Tweens of one call run side by side; those of Next follow. A tween stands still while its object is
// hidden and goes with it, without its end event.
class Tween {
 public:
  using EasingFunction = float (*)(float start, float end, float value);
  using DeleEvent = engine::Callback<const engine::Arguments&>;
  using Ptr = std::shared_ptr<Tween>;
  virtual ~Tween() = default;

  template <class... Tweens>
  Tween& Next(const Tweens&... tweens) {
    next = {tweens.copy()...};
    return *this;
  }
  Tween& EndEvent(engine::Callback<> event);
  Tween& EndEvent(DeleEvent event, engine::Arguments arguments);

  virtual void Swap() = 0;  // start and end change places
  virtual void draw() = 0;  // applies the value for delay0_1
  virtual void Init() = 0;  // takes the start from the object
  virtual Ptr copy() const = 0;

  static float linear(float start, float end, float value);
  static float spring(float start, float end, float value);
  static float easeInQuad(float start, float end, float value);
  static float easeOutCubic(float start, float end, float value);
  static float easeInOutCubic(float start, float end, float value);
  static float easeInQuart(float start, float end, float value);
  static float easeInQuint(float start, float end, float value);
  static float easeOutQuint(float start, float end, float value);
  static float easeOutSine(float start, float end, float value);
  static float easeOutElastic(float start, float end, float value);

 protected:
  Tween(float del, EasingFunction easeType) : ease(easeType ? easeType : linear), _duration(del) {}
  engine::Object& target() const;

  EasingFunction ease;
  float _duration;
  float delay0_1 = 0;  // how far it is

 private:
  friend class Tweener;
  bool update();  // true when it has ended

  engine::Ref<Tweener> tweener;
  float _progressTime = 0;
  std::vector<Ptr> next;
  engine::Callback<> endEvent;
};

// Base of every kind: one value of type T from start to end. Other rooms derive their own:
//
//   class TweenReelStop : public TweenOf<TweenReelStop, engine::Vec3> { ... Init ... draw ... };
template <class Kind, class T>
class TweenOf : public Tween {
 public:
  void Swap() override { std::swap(_start, _end); }
  Ptr copy() const override { return std::make_shared<Kind>(static_cast<const Kind&>(*this)); }

 protected:
  using Tween::Tween;
  T _start{}, _end{}, _current{};
};

// Runs the tweens of its object; made by AddTween and gone with the last one.
class Tweener : public engine::Component {
 public:
  void AddTween(const std::vector<Tween::Ptr>& tw);
  void Flush();  // each jumps to its end at the next step
  void step() override;

 private:
  std::vector<Tween::Ptr> tween;
};

inline namespace GameObjectExtension {
void attachTweens(engine::Object& obj, const std::vector<Tween::Ptr>& tw);
template <class... Tweens>
void AddTween(engine::Object& obj, const Tweens&... tw) {
  attachTweens(obj, {tw.copy()...});
}
template <class... Tweens>
void AddTween(const engine::Ref<engine::Object>& obj, const Tweens&... tw) {
  attachTweens(*obj, {tw.copy()...});
}
void KillTween(engine::Object& obj);  // no end, no follow-up, no event
inline void KillTween(const engine::Ref<engine::Object>& obj) {
  KillTween(*obj);
}
// These also reach the children, but stop at an object that runs no tween.
void FlushTween(engine::Object& obj);
inline void FlushTween(const engine::Ref<engine::Object>& obj) {
  FlushTween(*obj);
}
void PauseTween(engine::Object& obj);
void ResumeTween(engine::Object& obj);
}  // namespace GameObjectExtension

// ---- the kinds ----

// Only waits: the usual "after so many seconds".
class TweenDelay : public TweenOf<TweenDelay, float> {
 public:
  explicit TweenDelay(float del) : TweenOf(del, nullptr) {}
  void Init() override {}
  void draw() override {}
};

// Calls once, so many seconds later; 0 at once.
inline void after(engine::Object& object, float seconds, engine::Callback<> event) {
  if (seconds > 0) {
    AddTween(object, TweenDelay(seconds).EndEvent(std::move(event)));
  } else {
    event();
  }
}

// Three numbers of an object, read and written by its own functions.
template <class Kind, engine::Vec3 (engine::Object::*read)() const,
          void (engine::Object::*write)(engine::Vec3)>
class TweenVector : public TweenOf<Kind, engine::Vec3> {
 public:
  TweenVector(float px, float py, float pz, float del, Tween::EasingFunction easeType = nullptr)
      : TweenOf<Kind, engine::Vec3>(del, easeType) {
    this->_end = {px, py, pz};
  }
  void Init() override { this->_start = (this->target().*read)(); }
  void draw() override {
    const auto& from = this->_start;
    const auto& to = this->_end;
    this->_current = {this->ease(from.x, to.x, this->delay0_1), this->ease(from.y, to.y, this->delay0_1),
                      this->ease(from.z, to.z, this->delay0_1)};
    (this->target().*write)(this->_current);
  }
};

class TweenScale : public TweenVector<TweenScale, &engine::Object::scale, &engine::Object::setScale> {
 public:
  using TweenVector::TweenVector;
};

// From nothing to full size, past it and back.
class TweenPop : public TweenVector<TweenPop, &engine::Object::scale, &engine::Object::setScale> {
 public:
  explicit TweenPop(float del) : TweenVector(1, 1, 1, del, spring) {}
  void Init() override { _start = {0.0001f, 0.0001f, 0.0001f}; }
};

// To a place in the world.
class TweenMove
    : public TweenVector<TweenMove, &engine::Object::worldPosition, &engine::Object::setWorldPosition> {
 public:
  using TweenVector::TweenVector;
};

// To a place in the parent.
class TweenMoveLocal
    : public TweenVector<TweenMoveLocal, &engine::Object::position, &engine::Object::setPosition> {
 public:
  using TweenVector::TweenVector;
};

// By an offset, from where the object is when it starts.
class TweenMoveTo : public TweenVector<TweenMoveTo, &engine::Object::position, &engine::Object::setPosition> {
 public:
  using TweenVector::TweenVector;
  void Init() override {
    TweenVector::Init();
    _end = _end + _start;
  }
};

// To a place in the world, up to its height half-way and back down.
class TweenParabola : public TweenOf<TweenParabola, engine::Vec3> {
 public:
  TweenParabola(float px, float py, float pz, float del);
  void Init() override;
  void draw() override;
};

// Turns by so many degrees, clockwise.
class Tween2DRotate : public TweenOf<Tween2DRotate, float> {
 public:
  Tween2DRotate(float pz, float del, EasingFunction easeType = nullptr);
  void Init() override {}
  void draw() override;

 private:
  float pValue = 0;  // turned so far
};

// Turns to an angle, counted clockwise, the shorter way round.
class Tween2DRotateTo : public TweenOf<Tween2DRotateTo, float> {
 public:
  Tween2DRotateTo(float pz, float del, EasingFunction easeType = nullptr);
  void Init() override;
  void draw() override;
};

// Transparency of the object and all below it, from a given one or from what each has.
class TweenAlpha : public TweenOf<TweenAlpha, float> {
 public:
  TweenAlpha(float _a, float _b, float del, EasingFunction easeType = nullptr);
  TweenAlpha(float _a, float del, EasingFunction easeType = nullptr);
  void Init() override;
  void draw() override;
};

// Colour of the object and of its active children.
class TweenColor : public TweenOf<TweenColor, engine::Color> {
 public:
  TweenColor(engine::Color _c, float del, EasingFunction easeType = nullptr);
  void Init() override;
  void draw() override;
};

// Colour of the object's picture alone.
class TweenUIColor : public TweenOf<TweenUIColor, engine::Color> {
 public:
  TweenUIColor(engine::Color _c, float del, EasingFunction easeType = nullptr);
  void Init() override;
  void draw() override;
};

}  // namespace tessarine
