/*
 * Maps the four symbol states to their clips and switches the two glows, which are separate
 * objects and do not follow the state.
 */
#include "machines/S008/S008Symbol.h"

#include "engine/Class.h"

#include "slot/SymbolType.h"

namespace tessarine {

const SymbolLook& S008Symbol::data() {
  static const SymbolLook look{.acts = {{States::Base, {clip("01_Base")}},
                                        {States::Off, {clip("02_Off")}},
                                        {States::On, {clip("03_On")}},
                                        {States::Win, {clip("04_Win")}}}};
  return look;
}

// Both glows go off first, so at most one is lit even if the cell has changed its symbol since.
// Any Index other than Free lights the jackpot glow; callers choose the cells.
void S008Symbol::ShowSymbolEffect() {
  HideSymbolEffectAll();
  (Index == SymbolType::Free ? BonusEffect : JackpotEffect)->setActive(true);
}

void S008Symbol::HideSymbolEffectAll() {
  BonusEffect->setActive(false);
  JackpotEffect->setActive(false);
}

static const engine::Class<S008Symbol, KitSymbol> declared("S008Symbol", [](auto& c) {
  c.field("BonusEffect", &S008Symbol::BonusEffect);
  c.field("JackpotEffect", &S008Symbol::JackpotEffect);
});

}  // namespace tessarine
