/*
 * Spins a reel by moving its object down and handing symbols from cell to cell, so that a few
 * cells pass for an endless strip. StartSpin drops the last result and lifts the reel, then
 * SpinUpdate runs it on random fillers until the delay is over and arrStop is filled. After that
 * slide feeds in the result, the reel settles, and the machine is told. standStill ends a spin at
 * once instead.
 */
#include "slot/hooks/BaseReel.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "shell/Tween.h"
#include "slot/Slot.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {

// Settles into its place along a curve.
class BaseReel::ReelStop : public TweenOf<ReelStop, engine::Vec3> {
 public:
  ReelStop(float seconds, engine::Curve curve) : TweenOf(seconds, nullptr), curve_(std::move(curve)) {}
  void Init() override { _start = target().position(); }
  // The height shrinks as the curve rises: from 20, a curve value of 0.5 gives 10, and 1.1 swings
  // past to -2.
  void draw() override { target().setPosition({_start.x, _start.y * (1 - curve_.at(delay0_1)), _start.z}); }

 private:
  engine::Curve curve_;
};

BaseReelMachine& BaseReel::machine() const {
  // The cast isn't checked, so the reel must belong to a BaseReelMachine.
  return static_cast<BaseReelMachine&>(*reelMachine);
}

void BaseReel::Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent) {
  Reel::Init(reelMachine, index, row, stopIndex, parent);
  object().setX(reelMachine.GetSymbolPosition(index, 0).x);
  // Copied after x is set, because slide writes the whole position back.
  position_ = object().position();
}

std::vector<engine::Ref<Symbol>> BaseReel::GetShowSymbolAll() const {
  // The first and last cells are spares outside the view, so the list needs at least two symbols.
  return {symbolList.begin() + 1, symbolList.end() - 1};
}

bool BaseReel::IsGetSymbolIndex(int symbol) const {
  return std::find(arrStop.begin(), arrStop.end(), symbol) != arrStop.end();
}

// ---- a spin ----

void BaseReel::StartSpin() {
  stop("SpinUpdate");  // it may not have told of its last landing yet
  arrStop.clear();
  IsSpecialReady = false;
  isSpinning = true;
  OnReelSpinStart();
  stopDelay = 3000;  // until its turn comes
  stopIndex = 0;
  AddTween(object(), TweenMoveTo(0, 9, 0, 0.16f, Tween::easeOutCubic).EndEvent({this, [this] {
                                                                                  ChangeState(States::Spin);
                                                                                  run("SpinUpdate");
                                                                                }}));
}

engine::Routine BaseReel::SpinUpdate() {
  for (float time = 0; stopDelay > 0 || arrStop.empty();) {
    const float delta = engine::Clock::delta();
    // Full speed comes after half a second; at 0.25 seconds it is half.
    slide(delta * SpinSpeed * std::min(1.0f, time * 2));
    time += delta;
    stopDelay -= delta;
    co_await engine::nextFrame();
  }

  ChangeState(States::StopReady);  // from now on the result comes in
  // With a pitch of 100, three results and y at 20, the whole way is 420, which makes four shifts
  // and ends at 0. The extra shift puts a filler in the spare cell above the result. The last
  // StopTweenDistance is held back for the settling.
  float left =
      position_.y + machine().cellPitch() * static_cast<float>(arrStop.size() + 1) - StopTweenDistance;
  for (float way; left > (way = SpinSpeed * engine::Clock::delta()); left -= way) {
    slide(way);
    co_await engine::nextFrame();
  }
  // The symbols take their final cells in one go while the object is set StopTweenDistance higher,
  // so the tween can bring it down. The state may change only after this, as slide takes results
  // only in StopReady.
  slide(left + StopTweenDistance);
  position_.y = 0;
  object().setY(StopTweenDistance);
  ChangeState(States::Stop);
  isSpinning = false;
  AddTween(object(), ReelStop(StopTweenLength, tweenCurve));
  OnReelSpinStop();

  // The wait delays only the report to the machine; the reel already counts as stopped.
  const float wait = IsSpecialReady ? StopR2RDelaySpecialInterval : StopR2RDelayInterval;
  if (wait > 0) co_await engine::seconds(wait);
  machine().ReelStop(index);
}

// A cell further down each symbol goes, and on top comes the next one.
void BaseReel::slide(float distance) {
  const float pitch = machine().cellPitch();
  // A long frame may pass several cells: with a pitch of 100, going from -40 by 120 gives -160,
  // which takes two shifts and ends at 40.
  for (position_.y -= distance; position_.y <= -pitch / 2; position_.y += pitch) {
    // Going upwards, each cell copies its upper neighbour before that one is overwritten.
    for (std::size_t i = 0; i + 1 < symbolList.size(); ++i) {
      symbolList[i]->SetSymbol(symbolList[i + 1]->Index, 0);
    }
    const bool lands = EqualsState(States::StopReady) && stopIndex < static_cast<int>(arrStop.size());
    symbolList.back()->SetSymbol(lands ? arrStop[stopIndex++] : nextFiller(), 0);
  }
  object().setPosition(position_);
}

int BaseReel::nextFiller() {
  return Slot::GetServerSymbolIndex(engine::Random::below(static_cast<int>(Slot::dicSymbolMapping->size())));
}

void BaseReel::standStill() {
  // The lift's end event would otherwise still start SpinUpdate.
  KillTween(object());
  stop("SpinUpdate");
  position_.y = 0;
  object().setPosition(position_);
  isSpinning = false;
  ChangeState(States::Stop);
  for (int row = 0; row < machine().reelRows; ++row) {
    // The result is read from the machine's strips, not from arrStop, which may still be empty.
    // Unlike SpinUpdate, this path doesn't call the machine's ReelStop.
    GetStopSymbol(row)->SetSymbol(machine().serverReelStrips(row, index), 0);
  }
  OnReelSpinStop();
}

static const engine::Class<BaseReel, Reel> declared("BaseReel", [](auto& c) {
  c.field("StopR2RDelayInterval", &BaseReel::StopR2RDelayInterval);
  c.field("StopR2RDelaySpecialInterval", &BaseReel::StopR2RDelaySpecialInterval);
  c.field("StopTweenDistance", &BaseReel::StopTweenDistance);
  c.field("StopTweenLength", &BaseReel::StopTweenLength);
  c.field("SpinSpeed", &BaseReel::SpinSpeed);
  c.field("tweenCurve", &BaseReel::tweenCurve);
  c.routine("SpinUpdate", &BaseReel::SpinUpdate);
});

}  // namespace tessarine
