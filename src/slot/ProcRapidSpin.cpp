/*
 * Turns the space key and a finger on the reels into single and continuous spins. Process has to
 * run once a frame: it advances the hold timers, which IsRapid compares with the hold time.
 * IsClick does not use that state but reads this frame's input directly. Both ways of touching
 * pass through IsOutScreen and IsButton, so the control bar and anything else that takes taps keep
 * their own touches.
 */
#include "slot/ProcRapidSpin.h"

#include <algorithm>

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Input.h"
#include "engine/Ui.h"

#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/info_balance.h"
#include "foundation/info_obj.h"
#include "shell/ProcTouchEff.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using engine::Input;
using engine::Touch;

float holdTime() {
  return info_obj::cp->time_spin;
}

// Begun in this frame on the play area, with nothing below it that takes taps.
bool touchesReels(const Touch& touch) {
  // The hit test comes last, as it searches the interface and writes to the log.
  return touch.phase == Touch::Phase::Began && !ProcRapidSpin::IsOutScreen(touch.position) &&
         !ProcRapidSpin::IsButton(touch.position);
}

}  // namespace

// The timers need no reset, since each is set to 0 when a hold begins.
void ProcRapidSpin::Init() {
  mode_space = 0;
  is_finger = false;
  finger_id = -1;
}

void ProcRapidSpin::Process() {
  const ModeSlot* screen = ModeSlot::Instance();
  if (!screen) return;
  if (ProcMode::mode == Def::MODE_SLOT || screen->IsExitGameStart()) {
    ProcSpace();
    if (myInfo().localData.IsTouch) ProcTouch();
  } else {
    // Dropping both holds here keeps one from lasting through another mode and spinning the reels
    // on return.
    is_finger = false;
    mode_space = 0;
  }
}

// The frame in which the key is first seen sets the time to 0, and later frames add to it.
void ProcRapidSpin::ProcSpace() {
  const bool held = Input::held(engine::Key::Space);
  if (mode_space == 1) {
    if (held) {
      time_space += engine::Clock::delta();
    } else {
      mode_space = 0;
    }
  } else if (held) {
    mode_space = 1;
    time_space = 0;
  }
}

// Follows one finger at a time, known by its id. Where it lies is tested at the start alone, so it
// may slide off the reels and still count as held.
void ProcRapidSpin::ProcTouch() {
  const auto& touches = Input::touches();
  if (is_finger) {
    const auto finger = std::find_if(touches.begin(), touches.end(),
                                     [](const Touch& touch) { return touch.id == finger_id; });
    if (finger == touches.end() || finger->phase == Touch::Phase::Ended ||
        finger->phase == Touch::Phase::Cancelled) {
      is_finger = false;
    } else {
      time_finger += engine::Clock::delta();
      const float past = time_finger - holdTime();
      // The effect runs for one second after the hold time: with a hold time of 0.5 it is drawn
      // from 0.5 until just before 1.5 seconds.
      if (past >= 0 && past < 1) ProcTouchEff::Hold(finger->pixels.x, finger->pixels.y);
    }
    return;
  }
  // The first touch that began in this frame decides. If it lies on a button, another that began
  // with it is not tried, whereas IsClick looks through all touches.
  const auto begun = std::find_if(touches.begin(), touches.end(),
                                  [](const Touch& touch) { return touch.phase == Touch::Phase::Began; });
  if (begun == touches.end() || !touchesReels(*begun) || ModeSlot::Instance()->GetTypeButton() != 0) return;
  is_finger = true;
  finger_id = begun->id;
  time_finger = 0;
}

// The flags have to be tested with the timers, because a timer keeps its last value after release.
bool ProcRapidSpin::IsRapid() {
  if (slotInfo().IsTableGame) return false;
  return (mode_space > 0 && time_space >= holdTime()) || (is_finger && time_finger >= holdTime());
}

// The touch setting switches off the space key here too. A tap also draws its effect, so each
// further call in the same frame draws it again.
bool ProcRapidSpin::IsClick() {
  if (slotInfo().IsTableGame || !myInfo().localData.IsTouch) return false;
  if (Input::pressed(engine::Key::Space)) return true;
  const auto& touches = Input::touches();
  const auto tap = std::find_if(touches.begin(), touches.end(), touchesReels);
  if (tap == touches.end()) return false;
  ProcTouchEff::Touch(tap->pixels.x, tap->pixels.y);
  return true;
}

// The share of the canvas height left for play; the rest at the foot belongs to the control bar.
float ProcRapidSpin::GetProtage() {
  return slotInfo().IsClassicSlot ? 0.6f : 0.8f;
}

// The control bar's zone lies outside: a part of the screen's foot, or what the operators say of the machine.
bool ProcRapidSpin::IsOutScreen(engine::Vec2 position) {
  const auto& limits = *info_balance::touch_ys;
  if (limits.empty()) {
    const engine::Vec2 screen = engine::Device::facts().screen;
    // The screen's lower edge in canvas units, with the canvas fitted to the screen's width. For a
    // canvas of 1280 by 720 on a screen of 2560 by 1440 it is -360; at a share of 0.8 the bar
    // takes 144 units, so anything below -216 is outside.
    const float foot = -0.5f * screen.y * engine::Canvas::size.x / screen.x;
    return position.y - foot < (1 - GetProtage()) * engine::Canvas::size.y;
  }
  // SlotIndex 0 wraps to a huge number, so like a machine beyond the list it fails the size check
  // and has no limit.
  const auto machine = static_cast<std::size_t>(myInfo().SlotIndex - 1);
  return ProcMode::mode == Def::MODE_SLOT && machine < limits.size() && position.y < limits[machine];
}

bool ProcRapidSpin::IsButton(engine::Vec2 position) {
  const auto hits = engine::Pointer::hits(position);
  if (hits.empty()) return false;
  Debug::LogFormat("ProcRapidSpin :: IsRayButton() - raycast - {}", hits.front()->name());
  return true;
}

}  // namespace tessarine
