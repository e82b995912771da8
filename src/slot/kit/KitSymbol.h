#pragma once
#include <map>
#include <vector>

#include "slot/Symbol.h"
#include "slot/kit/Act.h"

namespace tessarine {

// What the pictures of a cell do in each state.
struct SymbolLook {
  enum class Repeated { Ignored, SpinAnew, Anew };  // a state that the cell is in already
  int normalSymbols = 8;
  // Of each list the first entry is for the normal symbols, then there is one for each special symbol in the
  // order of the pictures; the last holds for all that follow. A state without entries shows nothing new.
  // Flags that a state has set go with it.
  std::map<Symbol::States, std::vector<Acts>> acts;
  Repeated repeated = Repeated::Ignored;
};

// A look whose states have a clip each: "SymbolBase", "SymbolSpin", "SymbolOn", "SymbolOff" and "SymbolWin".
// Rows that a machine gives take the place of these, or are added.
SymbolLook clipLook(SymbolLook own);

class KitSymbol : public Symbol, protected ActWords {
 public:
  explicit KitSymbol(const SymbolLook& look) : look(look) {}
  void SetSymbol(int index, int stopIndex) override;
  void ChangeState(States state) override;

 private:
  const SymbolLook& look;
};

}  // namespace tessarine
