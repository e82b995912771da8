#pragma once
#include <vector>

#include "engine/Curve.h"

#include "slot/Reel.h"

namespace tessarine {

class BaseReelMachine;

// One reel of a hook-based machine. Its cells stay where they are and hand their symbols down, while it
// slides from one cell to the next. Cell 0 lies below the window, 1 is the bottom row.
class BaseReel : public Reel {
 public:
  enum class States { None, SpinReady, Spin, StopReady, Stop };

  void Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent) override;
  void StartSpin() override;
  engine::Routine SpinUpdate();
  int nextFiller() override;  // any symbol
  void standStill();          // wherever it is on its way, on the last result

  void SetStop(float delay) { stopDelay = delay; }
  void SetStopArray(std::vector<int> symbols) { arrStop = std::move(symbols); }
  bool IsGetSymbolIndex(int symbol) const;                    // in the result that it will land on
  std::vector<engine::Ref<Symbol>> GetShowSymbolAll() const;  // in the window, from the bottom row up

  // ---- hooks ----
  virtual void OnReelSpinStart() {}
  virtual void OnReelSpinStop() {}                   // it has landed
  virtual void OnReelForcedStop() {}                 // by the player
  virtual void OnReelSpecialReady() {}               // it turns on, because something may come
  virtual void OnReelSpecial() {}                    // has come
  virtual void OnReelOffSpecial() {}                 // hasn't, or can't any more
  virtual void SpecialSymbolStop(Symbol::States) {}  // for its cells, meanwhile

  float StopR2RDelayInterval = 0.2f;                    // seconds from landing until the next reel is told
  float StopR2RDelaySpecialInterval = 2;                // if it was held back
  float StopTweenDistance = 0, StopTweenLength = 0.5f;  // the last part of the way, and its seconds
  float SpinSpeed = 2500;                               // units a second
  engine::Curve tweenCurve = engine::Curve::line(0, 1);
  bool IsSpecialReady = false;  // something may come on this reel

 protected:
  BaseReelMachine& machine() const;

 private:
  class ReelStop;
  void slide(float distance);

  engine::Vec3 position_;    // without what the start lifts it by
  std::vector<int> arrStop;  // the result, from the bottom row up; none before the answer
  float stopDelay = 0;       // seconds until it may stop
};

}  // namespace tessarine
