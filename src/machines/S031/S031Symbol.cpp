/*
 * Draws a cell whose id may be an ordinary symbol or a negative egg value. An egg gets a random
 * colour picture and a label for its value, and in the bonus the remaining symbols are held dim.
 */
#include "machines/S031/S031Symbol.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/S031/S031EggLabel.h"

namespace tessarine {

const SymbolLook& S031Symbol::data() {
  static const SymbolLook look{.acts = {{States::Base, {clip("base")}},
                                        {States::Spin, {clip("spin")}},
                                        {States::On, {clip("on")}},
                                        {States::Off, {clip("off")}},
                                        {States::Win, {clip("win")}},
                                        {States::Hold, {clip("off_loop")}}},
                               .repeated = SymbolLook::Repeated::Anew};
  return look;
}

void S031Symbol::SetSymbol(int index, int stopIndex) {
  label->Hide();
  if (index < 0) {
    // Below(7) gives 0 to 6, so pictures 22 to 28. The label must take the negative value before
    // index is overwritten.
    bonusIndex = engine::Random::below(colors);
    label->Show(index);
    label->TextColor(false);
    index = egg + bonusIndex;
  }
  KitSymbol::SetSymbol(index, stopIndex);
  state = States::Base;  // in which a new picture comes
}

// Among the eggs only eggs are lit.
void S031Symbol::ChangeState(States state) {
  const bool isEgg = Index >= egg;
  // Needs Index as SetSymbol left it; Win, On and Off pass unchanged even in the bonus.
  if (isBonusGame_ && !isEgg && (state == States::Base || state == States::Spin)) state = States::Hold;
  KitSymbol::ChangeState(state);
  label->TextColor(isEgg && state == States::Off);
}

static const engine::Class<S031Symbol, KitSymbol> declared("S031Symbol", [](auto& c) {
  c.field("label", &S031Symbol::label);
});

}  // namespace tessarine
