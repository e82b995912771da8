#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell of the stall's shelf. The free symbol has another picture in free games, where it carries a prize.
class S018Symbol : public KitSymbol {
 public:
  S018Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) override;
  void SwapBonusSymbol(bool freeGame);

  std::vector<engine::Ref<engine::Object>> bonusSymbols;  // outside free games, and in them
};

}  // namespace tessarine
