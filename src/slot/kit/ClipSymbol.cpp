/*
 * Gives a symbol one animation clip for each of five states. clipLook() adds these clips to a look
 * that may already have acts, and ClipSymbol shares one such look among its instances.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

SymbolLook clipLook(SymbolLook own) {
  using States = Symbol::States;
  using Words = ActWords;
  // merge() inserts only keys that are absent, so a state that the caller has filled keeps its
  // acts: with an own Win entry, "SymbolWin" is dropped and the other four are added.
  own.acts.merge(std::map<States, std::vector<Acts>>{{States::Base, {Words::clip("SymbolBase")}},
                                                     {States::Spin, {Words::clip("SymbolSpin")}},
                                                     {States::On, {Words::clip("SymbolOn")}},
                                                     {States::Off, {Words::clip("SymbolOff")}},
                                                     {States::Win, {Words::clip("SymbolWin")}}});
  return own;
}

// Each state has a clip of its own, which plays anew when a cell is told again.
class ClipSymbol : public KitSymbol {
 public:
  ClipSymbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look = clipLook({.repeated = SymbolLook::Repeated::Anew});
    return look;
  }
};

static const engine::Class<ClipSymbol, KitSymbol> declared("ClipSymbol");

}  // namespace tessarine
