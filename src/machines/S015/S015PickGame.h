#pragma once
#include <cstdint>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

class S015PickSymbol;
class S015ReelMachine;

// Fifteen gifts, and three candles that light them. What comes out next is decided beforehand, whichever gift
// the player takes: credits, free games, or a draught that blows a candle out. Without light it is over.
class S015PickGame : public engine::Component {
 public:
  void Init();          // the gifts slide into the window, in place of the reels
  void ButtonUnlock();  // once it is known what they hold
  void OnClickPickSymbol(int index);
  void NotPickSymbolActive();  // turns over those that are left
  void ReelBoxRestore();       // the reels come back
  void MaskOff();              // and the gifts are gone

  engine::Ref<S015ReelMachine> reelMachine;
  std::vector<engine::Ref<S015PickSymbol>> arrPickSymbol;
  std::uint64_t totalCredit = 0;
  int freeGameCount = 0;

 private:
  struct Prize {
    enum Kind { Credits = 1, FreeGames, Candle } kind;
    std::uint64_t value;
  };
  Prize next();
  Prize madeUp() const;
  void reveal(S015PickSymbol& gift, const Prize& prize, bool open);
  void blowOut();
  void win(const Prize& prize);
  int candlesLit() const;
  bool isOver() const;  // only candles can be left, or none is

  std::size_t pickCount = 0;  // prizes taken out of the answer
  int failPickCount = 0;      // candles blown out
};

}  // namespace tessarine
