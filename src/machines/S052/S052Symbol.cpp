/*
 * Draws a cell in two ways: a coin plays clips on its own animator and shows a number, while other
 * symbols leave their looks to the kit class. SetSymbol() puts a new coin in its base look.
 */
#include "machines/S052/S052Symbol.h"

#include "engine/Animation.h"
#include "engine/Class.h"

#include "slot/SymbolType.h"

namespace tessarine {

const SymbolLook& S052Symbol::data() {
  static const SymbolLook look = clipLook({.repeated = SymbolLook::Repeated::SpinAnew});
  return look;
}

bool S052Symbol::isCoin() const {
  return Equals(SymbolType::Bonus);
}

void S052Symbol::SetSymbol(int index, int stopIndex) {
  KitSymbol::SetSymbol(index, stopIndex);
  if (isCoin()) ShowBonusBase();
}

void S052Symbol::ChangeState(States state) {
  // Does nothing on a coin, so whoever dims or resets the window must also call the ShowBonus
  // methods.
  if (!isCoin()) KitSymbol::ChangeState(state);
}

void S052Symbol::show(States look, const char* clip) {
  state = look;
  picture()->get<engine::Animator>()->play(clip);
}

void S052Symbol::ShowBonusSymbol(int value) {
  SetBonusDivided(value);
  show(States::Win, "MultipleAppear2");
}

void S052Symbol::SetBonusDivided(int value) {
  for (const auto& text : arrBonusText) text->setActive(false);
  if (value == 0) return;
  const auto& text = arrBonusText.at(GetBonusTextIndex(value));
  text->set(std::to_string(value));
  text->setActive(true);
}

int S052Symbol::GetBonusTextIndex(int value) {
  // So 250 takes the second text and 500 the fourth; arrBonusText needs four.
  return value >= 500 ? 3 : value >= 300 ? 2 : value >= 200 ? 1 : 0;
}

static const engine::Class<S052Symbol, KitSymbol> declared("S052Symbol", [](auto& c) {
  c.field("arrBonusText", &S052Symbol::arrBonusText);
});

}  // namespace tessarine
