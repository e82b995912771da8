/*
 * Shows an average frame rate with two memory figures on a plate that can be dragged. step() adds
 * up the rate of each frame, and the endless routine begun in started() turns the sums into a
 * reading, clears them and waits. Clicks and drags share isDrag.
 */
#include "shell/Fps.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Input.h"

#include "foundation/Util.h"

namespace tessarine {
namespace {

engine::Color back(float alpha) {
  return {180 / 255.0f, 149 / 255.0f, 214 / 255.0f, alpha / 255};
}

engine::Color colorOf(float rate) {
  if (rate >= 30) return {1, 1, 1, 1};
  return rate > 10 ? engine::Color{1, 0, 0, 1} : engine::Color{1, 1, 0, 1};
}

}  // namespace

void Fps::created() {
  image = get<engine::Image>();
  text = find("Text")->get<engine::Text>();
}

void Fps::started() {
  run(measure());
}

void Fps::step() {
  if (engine::Clock::delta() <= 0) return;  // the game's time stands still
  // Dividing the scale by the delta gives real frames a second: at scale 2, a delta of 1/30 counts
  // as 60.
  accum += engine::Clock::scale() / engine::Clock::delta();
  ++frames;
}

engine::Routine Fps::measure() {
  for (;;) {
    // Taken before the wait and written after it, so the text tells of the interval before.
    const float rate = frames > 0 ? accum / static_cast<float>(frames) : 0;
    accum = 0;
    frames = 0;
    co_await engine::seconds(frequency);
    text->color = colorOf(rate);
    text->set(fmt::format("{:.{}f} FPS\n{}k/{}m", rate, std::clamp(nbDecimal, 0, 10),
                          Util::AddComma(engine::Device::memoryUsed() / 1000),
                          Util::AddComma(engine::Device::memoryBuiltIn() >> 20)));
  }
}

void Fps::SetVersion(std::string service, std::string number, std::string build, int assets) {
  serviceType = std::move(service);
  version = std::move(number);
  buildCode = std::move(build);
  assetVersion = assets;
}

void Fps::OnClickButton() {
  // A click that arrives before the drag has ended must not toggle the text.
  if (isDrag) return;
  visible = !visible;
  // The plate stays active at 1/255, nearly unseen, and the next click brings the text back.
  image->color = back(visible ? 100 : 1);
  text->setActive(visible);
}

void Fps::OnDrag() {
  const engine::Vec2 place = engine::Input::pointer() * engine::Canvas::unit;
  object().setWorldPosition({place.x, place.y, 0});
}

static const engine::Class<Fps> declared("Fps", [](auto& c) {
  c.field("updateColor", &Fps::updateColor);
  c.field("frequency", &Fps::frequency);
  c.field("nbDecimal", &Fps::nbDecimal);
  c.method("OnClickButton", &Fps::OnClickButton);
  c.method("OnBeginDrag", &Fps::OnBeginDrag);
  c.method("OnDrag", &Fps::OnDrag);
  c.method("OnEndDrag", &Fps::OnEndDrag);
});

}  // namespace tessarine
