/*
 * Takes the base symbol's look and replaces the wild's acts in four states.
 */
#include "machines/S011/S011Symbol.h"

#include "engine/Class.h"

namespace tessarine {

const SymbolLook& S011Symbol::data() {
  static const SymbolLook look = [] {
    SymbolLook look = BaseSymbol::data();
    const auto wild = [&](States state, Acts acts) {
      auto& row = look.acts.at(state);
      // Rebuilds the row as three entries: the wild's in the middle, the row's first on both
      // sides.
      row = {row.front(), std::move(acts), row.front()};
    };
    wild(States::Base, {});
    wild(States::On, on("On"));
    wild(States::Off, on("Off"));
    wild(States::Win, on("Win"));
    return look;
  }();
  return look;
}

static const engine::Class<S011Symbol, BaseSymbol> declared("S011Symbol");

}  // namespace tessarine
