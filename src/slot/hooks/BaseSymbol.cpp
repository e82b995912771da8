/*
 * Maps the states Base, On, Off and Win to a picture's clips by their sorted places 0 to 3, in one
 * look built on first use.
 */
#include "slot/hooks/BaseSymbol.h"

#include "engine/Class.h"

namespace tessarine {

const SymbolLook& BaseSymbol::data() {
  static const SymbolLook look{.acts = {{States::Base, {clip(0)}},
                                        {States::On, {clip(1)}},
                                        {States::Off, {clip(2)}},
                                        {States::Win, {clip(3)}}}};
  return look;
}

static const engine::Class<BaseSymbol, KitSymbol> declared("BaseSymbol");

}  // namespace tessarine
