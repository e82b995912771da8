/*
 * Shows one egg of the nest through a set of animators, one per colour, of which only the chosen
 * one is active. SetBonusVlaue picks the colour and ChangeState plays on that pick, so the colour
 * has to be set first.
 */
#include "machines/S031/S031EggItem.h"

#include <map>

#include "engine/Class.h"

#include "machines/S031/S031EggLabel.h"

namespace tessarine {

void S031EggItem::SetBonusVlaue(int value, int color) {
  bonusIndex = color;
  for (const auto& egg : arrSymbol) egg->setActive(egg == arrSymbol.at(color));
  label->Show(value);
}

// A state that the table lacks makes at throw, so a new one needs its clip name here.
void S031EggItem::ChangeState(Symbol::States state) {
  static const std::map<Symbol::States, const char*> names{{Symbol::States::Base, "base"},
                                                           {Symbol::States::PreWin, "result"},
                                                           {Symbol::States::On, "on"},
                                                           {Symbol::States::Off, "off"},
                                                           {Symbol::States::Win, "win"}};
  arrSymbol.at(bonusIndex)->play(names.at(state));
}

static const engine::Class<S031EggItem> declared("S031EggItem", [](auto& c) {
  c.field("arrSymbol", &S031EggItem::arrSymbol);
  c.field("label", &S031EggItem::label);
});

}  // namespace tessarine
