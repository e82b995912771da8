#pragma once
#include <memory>
#include <vector>

#include "slot/MonoState.h"
#include "slot/ReelSetInfo.h"
#include "slot/Symbol.h"

namespace tessarine {

class ReelMachine;

// One column: a short loop of cells, two more than the window has rows, that scrolls down. A cell
// that leaves below comes in again on top with the next symbol.
//
// The base moves and lands the cells. When a spin starts, stops and bounces is told by the
// operations from StartSpin to EndSpin, which every machine fills.
class Reel : public MonoState {
 public:
  virtual void Init(int index, int row);
  virtual void Init(ReelMachine& reelMachine, int index, int row, int stopIndex, engine::Object* parent);

  virtual void SetForcedStopReel(Symbol::States state);  // lands at once
  virtual void Spinning();                               // a frame of spinning
  virtual void Stopping();                               // a frame of stopping; ends `looping` once landed
  virtual float spinningSpeed();                         // of the next frame: up to the set's highest
  virtual float stoppingSpeed();                         // and down to its lowest
  virtual void StartSpin() {}
  virtual engine::Routine Spin();
  virtual engine::Routine Stop();
  virtual int nextFiller();                    // comes in next while the reel spins: from the strip
  virtual void comesIn(Symbol& cell);          // with it
  virtual int symbolAbove(int landed);         // comes in above the result, after so many rows
  virtual void land(int place, Symbol& cell);  // a cell that comes in while the reel stops
  virtual void BounceDown() {}
  virtual void BounceUp() {}
  virtual void EndSpin() {}

  void AddSymbol(engine::Ref<Symbol> symbol) { symbolList.push_back(std::move(symbol)); }
  engine::Ref<Symbol> GetSymbol(int index) const { return symbolList.at(index); }
  int GetSymbolCount() const { return static_cast<int>(symbolList.size()); }

  // Which cell shows which row of the result. The first form lays the window over the cells after
  // `index`; the second names the cell that landed as the n-th, from the bottom row up.
  void SetStopSymbolIndex(int index);
  void SetStopSymbolIndex(int stopSymbolCount, int index);
  engine::Ref<Symbol> GetStopSymbol(int index) const;  // the cell of a result row, 0 on top

  void SetChangeSymbol(int symbol, Symbol::States states);
  void ChangeSymbolState(Symbol::States state, int symbol);  // leaves winning cells alone
  void ChangeAllSymbolState(Symbol::States state);           // hidden cells too
  void InitAllSymbolStopIndex();
  float GetSpeed(float speed) const;  // how far the cells move in this frame
  float SetStopPosition(int index, ReelDirection direction) const;
  void AdjustStopPosition();  // every cell exactly onto its slot

  int index = 0;           // column
  int stopIndex = 0;       // the strip position just below the landing window
  int stopIndexCount = 0;  // the strip position that comes in next while spinning
  float speed = 0;         // units a frame, at 50 frames a second
  float spinDuration = 0;  // seconds until the reel may stop
  bool isStopReady = false;
  bool isSpinDelay = false;
  bool isForcedStopReel = false;
  bool isSpinning = false;
  std::vector<int> stopSymbolIndexes;  // by result row: the cell that shows it
  engine::Ref<ReelMachine> reelMachine;
  std::shared_ptr<ReelSetInfo> reelSetInfo;
  float fixedSpeed = 0;
  float boost = 0;                              // on top of the set's highest speed
  bool looping = false;                         // the motion under way goes on
  int stopSymbolCount = 0;                      // cells that came in since stopping began
  std::vector<engine::Ref<Symbol>> symbolList;  // 0 = the bottom cell as made

 protected:
  int landingSymbol(int landed);                   // of the result, then from the strip
  Symbol& below(int place) const;                  // the cell on which the one at `place` comes in
  int entering() const { return entering_; }       // place of the cell that comes in, or has come in last
  bool hasEntered() const { return hasEntered_; }  // one did in this frame

  // Moves every cell down by fixedSpeed; comesIn(place, cell) gives one that enters on top its symbol.
  template <class F>
  void scroll(F&& comesIn) {
    hasEntered_ = false;
    for (int i = 0; i < GetSymbolCount(); ++i) {
      Symbol& cell = *symbolList[i];
      float y = cell.object().position().y - fixedSpeed;
      if (y <= reelSetInfo->EndPos) {
        y += reelSetInfo->BeginPos - reelSetInfo->EndPos;
        entering_ = i;
        hasEntered_ = true;
        comesIn(i, cell);
      }
      cell.object().setY(y);
    }
  }

 private:
  int entering_ = 0;
  bool hasEntered_ = false;
};

}  // namespace tessarine
