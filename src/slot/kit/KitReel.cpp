#include "slot/kit/KitReel.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

KitReelMachine& KitReel::set() const {
  return static_cast<KitReelMachine&>(*reelMachine);
}

void KitReel::StartSpin() {
  isResting_ = isForcedStopReel = false;
  boost = 0;
  object().setPosition({0, 0, 0});
  if (set().spinUp == 0) {
    run("Spin");
  } else {
    lift();
  }
}

void KitReel::lift() {
  AddTween(object(), TweenMoveTo(0, static_cast<float>(set().spinUp), 0, 0.2f, Tween::easeOutCubic)
                         .EndEvent({this, [this] { run("Spin"); }}));
}

void KitReel::Spinning() {
  Reel::Spinning();
  if (!bounce.dropsLift || object().position().y <= 0) return;
  object().setY(std::max(0.0f, object().position().y - fixedSpeed / 2));
}

// Only as a cell comes in. From there it is as far to the result on every reel, so that they land at even
// intervals. What frames don't add up to exactly must not cost a cell.
bool KitReel::isDue() const {
  return hasEntered() && spinDuration < 0.001f;
}

engine::Routine KitReel::Spin() {
  set().reelSpins(*this);
  speed = 0;
  isSpinning = looping = true;
  while (looping && isSpinning) {
    spinDuration -= engine::Clock::delta();
    Spinning();
    if (set().isReadyToStopReels && isStopReady && isDue() && mayStop()) {
      looping = false;
      set().reelStops(*this);
    }
    set().reelTurns(*this);
    co_await engine::nextFrame();
  }
  if (isSpinning) {
    run("Stop");
  } else {
    BounceDown();
  }
}

engine::Routine KitReel::Stop() {
  InitAllSymbolStopIndex();
  stopSymbolCount = 0;
  looping = true;
  while (looping && isSpinning) {
    Stopping();
    set().reelTurns(*this);
    co_await engine::nextFrame();
  }
  BounceDown();
}

float KitReel::depth() const {
  return static_cast<float>(bounce.depth.value_or(set().bounce));
}

void KitReel::BounceDown() {
  set().reelFalls(*this);
  const float lift = object().position().y;  // what is left of it
  AddTween(
      object(),
      TweenMoveTo(0, -depth() - lift, 0, bounce.fall, bounce.falling).EndEvent({this, &KitReel::BounceUp}));
}

void KitReel::BounceUp() {
  if (isSpinning) {
    if (set().isInWindow(*this)) set().CheckReelLineEffect(index);
    AdjustStopPosition();
  }
  set().reelLands(*this);
  // Built from the last climb to the first, because each names what follows it.
  Tween::Ptr next;
  for (std::size_t i = bounce.climbs.size(); i-- > 0;) {
    const auto& [beyond, seconds] = bounce.climbs[i];
    const float height = i == 0 ? depth() + beyond : beyond;
    TweenMoveTo climb(0, height, 0, seconds, bounce.climbing);
    if (next) {
      climb.Next(*next);
    } else {
      climb.EndEvent({this, &KitReel::EndSpin});
    }
    next = climb.copy();
  }
  AddTween(object(), *next);
}

void KitReel::EndSpin() {
  isSpinning = false;
  isResting_ = true;
  set().reelRests();
}

void KitReel::standStill() {
  KillTween(object());
  stopAll();
  object().setPosition({0, 0, 0});
  isSpinning = looping = false;
  isResting_ = true;
  SetForcedStopReel(Symbol::States::Base);
}

static const engine::Class<KitReel, Reel> declared("KitReel");

}  // namespace tessarine
