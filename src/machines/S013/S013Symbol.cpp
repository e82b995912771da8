/*
 * Names the clips for each state of a symbol, and swaps villagers' pictures for wolves and back.
 * The clips of normal symbols carry the picture's name, so a swapped picture brings its own.
 */
#include "machines/S013/S013Symbol.h"

#include <algorithm>

#include "engine/Class.h"

#include "slot/Pieces.h"

namespace tessarine {

const SymbolLook& S013Symbol::data() {
  // Normal, wild, free, added game, jackpot. A villager's clips begin with the name of his picture.
  static const auto named = [](const std::string& state) -> std::vector<Acts> {
    return {{clip("Symbol" + state), clip("{0}" + state)},
            clip("Wild" + state),
            clip("Bonus" + state),
            state == "off" ? Acts{} : clip("FreeGame" + state),
            clip("Jackpot_" + state)};
  };
  static const SymbolLook look{
      .acts = {{States::Base, named("base")},
               {States::Spin, named("Spin")},
               {States::PreWin, {clip("{0}change"), Acts{}}},
               {States::On, named("on")},
               {States::Off, named("off")},
               {States::Win, named("Win")},
               {States::Etc, {Acts{}, Acts{}, clip("BonusEffect"), clip("FreeGamePlus"), Acts{}}}},
      .repeated = SymbolLook::Repeated::Anew};
  return look;
}

void S013Symbol::ChangeWolfSymbol() {
  change(true);
}

void S013Symbol::ChangeHumanSymbol() {
  change(false);
}

void S013Symbol::change(bool toWolf) {
  // The swap undoes itself, so asking twice for the same form must do nothing.
  if (toWolf == isFreeGame) return;
  isFreeGame = toWolf;
  // Hidden before the swap, since picture() may mean another object after it.
  setShown(picture(), false);
  constexpr int villagers = 4, others = 4;
  const auto first = arrGoSymbols.begin() + villagers;
  // Pictures 4 to 7 change places with 12 to 15, so the list needs at least 16 entries.
  std::swap_ranges(first, first + villagers, first + villagers + others);
  setShown(picture(), true);
}

static const engine::Class<S013Symbol, KitSymbol> declared("S013Symbol");

}  // namespace tessarine
