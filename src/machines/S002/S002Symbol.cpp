#include "machines/S002/S002Symbol.h"

#include "engine/Class.h"

namespace tessarine {

const SymbolLook& S002Symbol::data() {
  // Normal, wild, free, jackpot.
  static const SymbolLook look{
      .names = {
          {States::Base, {"SymbolBase", "SymbolBaseSpecial", "SymbolBaseFree", "SymbolBaseJackpot"}},
          {States::On, {"SymbolOn", "SymbolOnSpecial", "SymbolOnSpecial", "SymbolOnJackpot"}},
          {States::Off, {"SymbolOff", "SymbolOffSpecial", "SymbolOffSpecial", "SymbolOffJackpot"}},
          {States::Win, {"SymbolWin", "SymbolWinWild", "SymbolWinFree", "SymbolWinJackpot"}},
      }};
  return look;
}

void S002Symbol::Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) {
  KitSymbol::Init(count, index, stopIndex, pos, parent);
  object().setZ(-5);
}

static const engine::Class<S002Symbol, KitSymbol> declared("S002Symbol");

}  // namespace tessarine
