/*
 * Slides a banner into view, holds it there and slides it out again, copying the current balance
 * text into it meanwhile. Start chooses the layout and registers the timed switch to
 * MODE_DISAPPEAR; Process advances the rest from the shared mode and time. Init has to run first,
 * because it finds the objects that the other methods use.
 */
#include "rewards/ProcBankroll.h"

#include "engine/Clock.h"
#include "engine/Device.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/info_obj.h"
#include "lobby/UIMyInfo.h"
#include "slot/Slot.h"
#include "slot/UINumber.h"

namespace tessarine {
namespace {

constexpr float TIME_APPEAR = 0.2f, TIME_DISAPPEAR = 0.2f;
// place goes from 686 down to 594, so half way the body is at 640.
constexpr float hiddenHeight = 686, shownHeight = 594;  // height of the banner's body

}  // namespace

void ProcBankroll::Init() {
  obj = info_obj::pn_dir->find("bankroll");
  tf = obj->find("bg");
  chip = tf->find("txt")->get<engine::Text>();
  img_eff = tf->find("Glow_image_1")->get<engine::Image>();
  ani = obj->get<engine::Animator>();
  const float width = engine::Device::facts().screen.x;
  const auto canvas = engine::Scene::find("Canvas2D")->get<engine::Canvas>();
  // Positions are in canvas units, not pixels: 1440 pixels at a scale factor of 2 give 720.
  canvasWidth = width / canvas->scaleFactor();
  Debug::Log("real width - " + std::to_string(width));
  Debug::Log("canvas width - " + std::to_string(*canvasWidth));
  SetMode(MODE_HIDE);
}

// On wide machines the banner is turned and comes from the left edge.
void ProcBankroll::place(float fraction) {
  if (wide) {
    // With a canvas width of 720, x runs from -406 at fraction 0 to -316 at fraction 1.
    tf->setPosition({-(canvasWidth / 2 + 46) + 90 * fraction, 0});
    tf->setAngle(90);
  } else {
    tf->setPosition({0, hiddenHeight + (shownHeight - hiddenHeight) * fraction});
    tf->setAngle(0);
  }
}

void ProcBankroll::Start(float seconds, bool isWide) {
  wide = isWide;
  SetMode(MODE_APPEAR);
  // The timer starts together with the slide in, so the 0.2 seconds of TIME_APPEAR are part of the
  // given seconds.
  ProcTimer::RegistTimer(seconds, SetMode, static_cast<int>(MODE_DISAPPEAR));
}

void ProcBankroll::SetMode(engine::Value m) {
  mode = m.as<int>();
  time = 0;
  if (*mode == MODE_HIDE) {
    obj->setActive(false);
    ani->setEnabled(false);
    img_eff->color = {0, 0, 0, 0};
  }
  if (*mode == MODE_APPEAR) {
    // Placed before it is made active, so that it does not flash up where the last run left it.
    place(0);
    obj->setActive(true);
  }
}

void ProcBankroll::AniOn(engine::Value) {
  ani->setEnabled(true);
}

void ProcBankroll::Process() {
  if (*mode == MODE_HIDE) return;
  time += engine::Clock::delta();
  if (*mode == MODE_APPEAR) {
    place(std::min(*time / TIME_APPEAR, 1.0f));
    if (*time >= TIME_APPEAR) {
      // Process has no way out of MODE_SHOW; the timer from Start ends it.
      SetMode(MODE_SHOW);
      ProcTimer::RegistTimer(0.3f, AniOn);
    }
  } else if (*mode == MODE_DISAPPEAR) {
    // The clamp holds back a long frame: a time of 0.25 would give -0.25 and push the banner past
    // its hidden place.
    place(std::max(1 - *time / TIME_DISAPPEAR, 0.0f));
    if (*time >= TIME_DISAPPEAR) return SetMode(MODE_HIDE);
  }
  // The same count-up as the balance that is on the screen.
  const auto slot = info_obj::GetGoSlot();
  const bool inMachine = slot && slot->uiNumber && *ProcMode::mode == Def::MODE_SLOT;
  chip->set((inMachine ? slot->uiNumber->textCredits : UIMyInfo::Instance().textChips)->text);
}

}  // namespace tessarine
