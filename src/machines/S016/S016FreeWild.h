#pragma once
#include <array>

#include "slot/Symbol.h"
#include "slot/kit/WildLayer.h"

namespace tessarine {

class ReelMachine;

// What the features lay over the reels: wilds that the babies throw onto single cells, wilds as long as a
// reel, and a battery where the father has hit. Cells count reel by reel.
class S016FreeWild : public WildLayer {
 public:
  S016FreeWild();
  void CreateWild();  // all of it, once
  void CreateBigWild();
  void CreatefreeWild();

  // ---- over cells: those that take part, in their order ----
  void Active(int index, int symbolIndex);
  void Active(int count);
  void Active() { Active(static_cast<int>(activeList.size())); }
  void SymbolResultAnimation();
  bool ContainsWinListIndex(int index, Symbol::States state);  // and then it shows the state itself

  // ---- over reels, in a shuffled order ----
  bool ContainsWildSymbol(int reel) const;
  void SwapIndex();
  bool CheckShowBigWild(int index) const { return ContainsWildSymbol(reelAt(index)); }
  float placeOf(int index) const;  // from the middle
  void ShowBigWild(int index);
  void SetActiveBigWild(int reel, bool visible);
  void AllHideBigWild();

  // ---- batteries ----
  void BatteryActive(int index);
  void BatteryMove();      // to the father
  void BatteryEndEvent();  // they are gone, and the cells back in their places

  engine::Ref<engine::Object> freeBigWild;  // the template
  engine::Ref<ReelMachine> reelMachine;
  Wilds aniBigWild;  // by reel

 private:
  int reelAt(int index) const { return Index.at(index); }
  engine::Vec2 cellOf(const engine::Ref<engine::Object>& wild) const;  // reel and row

  std::array<int, 5> Index{0, 1, 2, 3, 4};
  int reelIndex = 0;  // whose long wild has come or gone last
};

}  // namespace tessarine
