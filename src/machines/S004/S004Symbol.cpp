/*
 * Switches a reel cell between a sweet, a sweet with a candy and a multiplier picture.
 * SetMultipleSymbol goes through SetSymbol first, which takes the candy off, and then hides the
 * sweet; InitMultipleSymbol leads back from there.
 */
#include "machines/S004/S004Symbol.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Random.h"

#include "slot/Pieces.h"
#include "slot/SymbolType.h"

namespace tessarine {

const SymbolLook& S004Symbol::data() {
  static const SymbolLook look =
      clipLook({.acts = {{States::PreWin, {clip("SymbolHit")}}}, .repeated = SymbolLook::Repeated::Anew});
  return look;
}

void S004Symbol::SetSymbol(int index, int stopIndex) {
  CandyCheck(false);
  KitSymbol::SetSymbol(index, stopIndex);
}

void S004Symbol::CandyCheck(bool lies) {
  if (const auto sweet = picture()) setShown(sweet->find("S004_R_candy"), lies);
}

// ---- a multiplier in place of the sweet ----

void S004Symbol::SetMultipleSymbol(int index, int stopIndex, int multiplier) {
  constexpr std::array values{0, 3, 5, 10, 25};
  SetSymbol(index, stopIndex);
  setShown(picture(), false);
  // The place in values is also the place in arrMultipleStrite, so both keep the same order: 10
  // stands at 3 and takes picture 3. 0 has a picture too.
  const auto value = std::find(values.begin(), values.end(), multiplier);
  GoMutl->object().setActive(value != values.end());
  if (value != values.end()) GoMutl->picture = arrMultipleStrite.at(value - values.begin());
}

void S004Symbol::InitMultipleSymbol(bool isBlank) {
  // A cell that shows no multiplier keeps its symbol.
  if (!GoMutl->object().active()) return;
  GoMutl->object().setActive(false);
  SetSymbol(isBlank ? static_cast<int>(SymbolType::Blank) : engine::Random::below(8), stopIndex);
}

static const engine::Class<S004Symbol, KitSymbol> declared("S004Symbol", [](auto& c) {
  c.field("arrMultipleStrite", &S004Symbol::arrMultipleStrite);
  c.field("GoMutl", &S004Symbol::GoMutl);
});

}  // namespace tessarine
