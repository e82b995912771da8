#pragma once
#include <map>
#include <vector>

#include "slot/Symbol.h"

namespace tessarine {

// What the pictures of a cell play in each state: a clip, a state of their animator, or one of its flags.
struct SymbolLook {
  enum class By { Clip, State, Flag };
  By by = By::Clip;
  int normalSymbols = 8;
  // By state. Of each list the first name is for the normal symbols, then there is one for each special
  // symbol in the order of the pictures; the last holds for all that follow. A state without names shows
  // nothing new.
  std::map<Symbol::States, std::vector<const char*>> names;
  bool spinsAnew = false;  // a cell that comes in again starts its spinning picture again
};

class KitSymbol : public Symbol {
 public:
  explicit KitSymbol(const SymbolLook& look) : look(look) {}
  void ChangeState(States state) override;

 private:
  const SymbolLook& look;
};

}  // namespace tessarine
