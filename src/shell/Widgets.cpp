/*
 * Small pieces for the interface: one passes presses and releases to callbacks, another bends a
 * picture into a trapezoid through a hook on its image. The rest of the code enters the types in
 * the class table.
 */
#include "shell/Widgets.h"

#include "engine/Class.h"

namespace tessarine {

void ClickEvent::SetAction(engine::Callback<> downAction, engine::Callback<> upAction) {
  DownAction = std::move(downAction);
  UpAction = std::move(upAction);
}
void ClickEvent::pointerDown(const engine::PointerEvent& event) {
  // The base class handles the event first, so the callback runs after the control's own reaction.
  Control::pointerDown(event);
  DownAction();
}
void ClickEvent::pointerUp(const engine::PointerEvent& event) {
  Control::pointerUp(event);
  UpAction();
}

void ScaleRect::shown() {
  if (const auto picture = get<engine::Image>()) picture->reshape({this, &ScaleRect::ModifyMesh});
}
void ScaleRect::hidden() {
  // Takes back the hook that shown() set, so the picture no longer calls this component.
  if (const auto picture = get<engine::Image>()) picture->reshape({});
}
void ScaleRect::ModifyMesh(engine::Corners& corners) {
  if (!enabled()) return;
  auto& [lowerLeft, lowerRight, upperRight, upperLeft] = corners;
  for (auto* corner : {&lowerLeft, &lowerRight}) corner->position.x *= scale_bottom;
  // With scale_top 0.5, upper corners at -50 and 50 move to -25 and 25.
  for (auto* corner : {&upperLeft, &upperRight}) corner->position.x *= scale_top;
}

static const engine::Class<ClickEvent, engine::Control> declaredClick("ClickEvent");
static const engine::Class<ScaleRect> declaredScale("ScaleRect", [](auto& c) {
  c.field("scale_top", &ScaleRect::scale_top);
  c.field("scale_bottom", &ScaleRect::scale_bottom);
});
static const engine::Class<SwapSprite> declaredSwap("SwapSprite", [](auto& c) {
  c.field("sprite", &SwapSprite::sprite);
  c.field("swap", &SwapSprite::swap);
});

}  // namespace tessarine
