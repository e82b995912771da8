#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// Free and jackpot symbols glow while they wait for more of their kind.
class S008Symbol : public KitSymbol {
 public:
  S008Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void ShowSymbolEffect();  // anew
  void HideSymbolEffectAll();

  engine::Ref<engine::Object> BonusEffect, JackpotEffect;
};

}  // namespace tessarine
