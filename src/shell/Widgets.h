#pragma once
#include "engine/Ui.h"

namespace tessarine {

// Tells whoever wants to know of presses and releases.
class ClickEvent : public engine::Control {
 public:
  void SetAction(engine::Callback<> downAction, engine::Callback<> upAction);
  void pointerDown(const engine::PointerEvent& event) override;
  void pointerUp(const engine::PointerEvent& event) override;

 private:
  engine::Callback<> DownAction, UpAction;
};

// Makes a trapezoid of the picture on its object, about the pivot.
class ScaleRect : public engine::Component {
 public:
  void ModifyMesh(engine::Corners& corners);
  void shown() override;
  void hidden() override;

  float scale_top = 1, scale_bottom = 1;
};

// The pictures of a button's states, for whoever changes them.
class SwapSprite : public engine::Component {
 public:
  struct Swap {
    engine::Picture highlighted, pressed, disabled;
    template <class V>
    void fields(V& v) {
      v("highlighted", highlighted)("pressed", pressed)("disabled", disabled);
    }
  };
  engine::Picture sprite;
  Swap swap;
};

// How far a bone may turn, in degrees.
struct AngleLimitNode {
  engine::Ref<engine::Object> Transform;
  float min = 0, max = 0;
  template <class V>
  void fields(V& v) {
    v("Transform", Transform)("min", min)("max", max);
  }
};

}  // namespace tessarine
