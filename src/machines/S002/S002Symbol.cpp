/*
 * Supplies the clips a symbol plays in each of four states and sets its depth. Every row lists its
 * clips in the same order of symbol kinds, so a clip's place in the row decides which symbols use
 * it.
 */
#include "machines/S002/S002Symbol.h"

#include "engine/Class.h"

namespace tessarine {

const SymbolLook& S002Symbol::data() {
  // Normal, wild, free, jackpot.
  static const SymbolLook look{
      .acts = {
          {States::Base,
           {clip("SymbolBase"), clip("SymbolBaseSpecial"), clip("SymbolBaseFree"),
            clip("SymbolBaseJackpot")}},
          {States::On,
           {clip("SymbolOn"), clip("SymbolOnSpecial"), clip("SymbolOnSpecial"), clip("SymbolOnJackpot")}},
          {States::Off,
           {clip("SymbolOff"), clip("SymbolOffSpecial"), clip("SymbolOffSpecial"), clip("SymbolOffJackpot")}},
          {States::Win,
           {clip("SymbolWin"), clip("SymbolWinWild"), clip("SymbolWinFree"), clip("SymbolWinJackpot")}},
      }};
  return look;
}

void S002Symbol::Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) {
  KitSymbol::Init(count, index, stopIndex, pos, parent);
  // Comes after the base Init, which is given the position and could overwrite the depth.
  object().setZ(-5);
}

static const engine::Class<S002Symbol, KitSymbol> declared("S002Symbol");

}  // namespace tessarine
