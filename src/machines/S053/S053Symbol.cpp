/*
 * Ties a cell's states to animator flags, and switches the box that the reel machine shows round
 * held cells.
 */
#include "machines/S053/S053Symbol.h"

#include "engine/Animation.h"
#include "engine/Class.h"

namespace tessarine {

const SymbolLook& S053Symbol::data() {
  static const SymbolLook look{.normalSymbols = 9,
                               .acts = {{States::Spin, {on("IsSpin")}},
                                        {States::On, {on("IsOn")}},
                                        {States::Win, {on("IsWin")}},
                                        {States::Etc, {on("IsEtc")}}},
                               .repeated = SymbolLook::Repeated::SpinAnew};
  return look;
}

void S053Symbol::SymbolHold(bool on) {
  // A cell without a picture is left alone; a picture must have a child named hold_box that
  // carries an animator.
  if (const auto picture = this->picture())
    picture->find("hold_box")->get<engine::Animator>()->setBool("on", on);
}

static const engine::Class<S053Symbol, KitSymbol> declared("S053Symbol");

}  // namespace tessarine
