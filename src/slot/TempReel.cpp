/*
 * Takes one reel through a round: lift, spin, slowing stop and rest. StartSpin lifts the cells and
 * then runs Spin, which turns until this reel may stop, lets the next reel go and runs Stop. The
 * reels therefore come to rest in order of index, each releasing its neighbour, unless a press of
 * stop makes the last one land them together. EndSpin marks the reel as at rest and tells the
 * machine once all of them are.
 */
#include "slot/TempReel.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "shell/Tween.h"
#include "slot/TempReelMachine.h"

namespace tessarine {

void TempReel::StartSpin() {
  StopCheck = false;
  startSpin = true;
  object().setPosition({0, 0, 0});
  for (const auto& cell : symbolList) {
    TweenMoveTo lift(0, static_cast<float>(reelMachine->spinUp), 0, 0.2f, Tween::easeOutCubic);
    // Only the last cell's tween carries the end event, so Spin is run once for the whole reel and
    // not once per cell.
    if (cell == symbolList.back()) lift.EndEvent({this, [this] { run("Spin"); }});
    AddTween(cell->object(), TweenDelay(0).Next(lift));
  }
}

engine::Routine TempReel::Spin() {
  speed = 0;
  isSpinning = looping = true;
  while (looping && isSpinning) {
    spinDuration -= engine::Clock::delta();
    Spinning();
    // The machine must have given leave, the reel before must have handed over, and this reel's
    // own time must have run out.
    if (reelMachine->isReadyToStopReels && isStopReady && spinDuration <= 0) handOver();
    co_await engine::nextFrame();
  }
  // If isSpinning is already false, a forced stop has set the cells in place, and slowing down
  // would move them again.
  if (isSpinning) {
    run("Stop");
  } else {
    EndSpin();
  }
}

void TempReel::handOver() {
  looping = false;
  if (reelMachine->IsLastReel(index)) {
    landAll();
    return;
  }
  Reel& next = *reelMachine->reels[index + 1];
  next.isStopReady = true;
  next.spinDuration = reelMachine->isForcedStopReels ? 0 : reelMachine->stopDuration;
}

// After a press of the stop button the last reel takes all others along.
void TempReel::landAll() {
  if (!reelMachine->isForcedStopReels || !reelMachine->IsLastReel(index)) return;
  reelMachine->isForcedStopReels = false;
  reelMachine->SetForcedStopReels();
}

void TempReel::Spinning() {
  const ReelMachine& set = *reelMachine;
  speed = speed < set.maxSpeed ? speed + set.speed : set.maxSpeed;
  fixedSpeed = GetSpeed(speed);
  scroll([&](int, Symbol& cell) {
    cell.SetSymbol(set.reelStrips(index, stopIndexCount), 0);
    stopIndexCount = (stopIndexCount + 1) % set.reelStripsLength;
  });
  if (!startSpin) return;
  const float height = object().position().y;
  if (height > 0) {
    object().setY(height - fixedSpeed / 2);
  } else {
    startSpin = false;
    object().setPosition({0, 0, 0});
  }
}

engine::Routine TempReel::Stop() {
  InitAllSymbolStopIndex();
  stopSymbolCount = 0;
  looping = true;
  while (looping && isSpinning) {
    Stopping();
    landAll();
    co_await engine::nextFrame();
  }
  EndSpin();
}

int TempReel::fitting(int cell) const {
  // The cells form a ring, so the first cell takes the last one as its neighbour.
  const auto& before = cell > 0 ? symbolList[cell - 1] : symbolList.back();
  return TempReelMachine::symbolAfter(before->Index);
}

void TempReel::Stopping() {
  const ReelMachine& set = *reelMachine;
  speed = speed > set.minSpeed ? speed - set.speed : set.minSpeed;
  fixedSpeed = GetSpeed(speed);
  scroll([&](int place, Symbol& cell) {
    // Counts the cells as they are refilled. With reelRows at 3, counts 0, 1 and 2 record their
    // places as the visible rows, and count 3 ends the loop.
    const int landed = stopSymbolCount++;
    cell.SetSymbol(fitting(place), landed + 1);
    cell.ChangeState(Symbol::States::Base);
    if (landed < set.reelRows) {
      SetStopSymbolIndex(landed, place);
    } else {
      looping = false;
    }
  });
}

void TempReel::EndSpin() {
  // Only a reel that slowed down by itself needs adjusting; a forced stop has set each cell's
  // height and cleared isSpinning.
  if (isSpinning) AdjustStopPosition();
  StopCheck = true;
  isSpinning = false;
  const auto& set = static_cast<const TempReelMachine&>(*reelMachine);
  if (set.AllReelsStopCheck()) reelMachine->ChangeState(TempReelMachine::States::ReadyResult);
}

void TempReel::SetForcedStopReel(Symbol::States state) {
  speed = 0;
  SetStopSymbolIndex(0);
  int position = stopIndex;
  for (int i = 0; i < GetSymbolCount(); ++i) {
    Symbol& cell = *symbolList[i];
    cell.object().setY(reelMachine->GetSymbolPosition(index, i).y);
    // Cells are filled in order, so fitting sees the symbol just given to the cell before. The
    // strip position wraps at the end of the strip.
    cell.SetSymbol(fitting(i), position);
    cell.ChangeState(state);
    position = (position + 1) % reelMachine->reelStripsLength;
  }
}

static const engine::Class<TempReel, Reel> declared("TempReel");

}  // namespace tessarine
