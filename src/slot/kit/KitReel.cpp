#include "slot/kit/KitReel.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

KitReelMachine& KitReel::set() const {
  return static_cast<KitReelMachine&>(*reelMachine);
}

void KitReel::StartSpin() {
  object().setPosition({0, 0, 0});
  AddTween(object(), TweenMoveTo(0, static_cast<float>(set().spinUp), 0, 0.2f, Tween::easeOutCubic)
                         .EndEvent({this, [this] { run("Spin"); }}));
}

engine::Routine KitReel::Spin() {
  set().reelSpins(*this);
  speed = 0;
  isSpinning = looping = true;
  while (looping && isSpinning) {
    spinDuration -= engine::Clock::delta();
    if (set().isReadyToStopReels && isStopReady && spinDuration <= 0) {
      looping = false;
      if (!set().IsLastReel(index)) set().releaseNext(*this);
    }
    Spinning();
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
    co_await engine::nextFrame();
  }
  BounceDown();
}

void KitReel::BounceDown() {
  set().reelFalls(*this);
  const auto depth = static_cast<float>(set().bounce + set().spinUp);
  AddTween(object(),
           TweenMoveTo(0, -depth, 0, bounce.fall, bounce.falling).EndEvent({this, [this] {
                                                                              set().reelLands(*this);
                                                                              BounceUp();
                                                                            }}));
}

void KitReel::BounceUp() {
  if (isSpinning) {
    set().CheckReelLineEffect(index);
    AdjustStopPosition();
  }
  // Built from the last climb to the first, because each names what follows it.
  Tween::Ptr next;
  for (std::size_t i = bounce.climbs.size(); i-- > 0;) {
    const auto& [beyond, seconds] = bounce.climbs[i];
    const float height = i == 0 ? static_cast<float>(set().bounce) + beyond : beyond;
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
  if (set().IsStoppedAllReels()) set().allReelsRest();
}

void KitReel::standStill() {
  KillTween(object());
  stopAll();
  object().setPosition({0, 0, 0});
  isSpinning = looping = false;
  SetForcedStopReel(Symbol::States::Base);
}

static const engine::Class<KitReel, Reel> declared("KitReel");

}  // namespace tessarine
