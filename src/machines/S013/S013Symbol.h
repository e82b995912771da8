#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// Villagers turn into wolves for the free games. Their pictures follow all others, in the same order.
class S013Symbol : public KitSymbol {
 public:
  S013Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void ChangeWolfSymbol();   // from villager to wolf
  void ChangeHumanSymbol();  // and back

 private:
  void change(bool toWolf);

  bool isFreeGame = false;
};

}  // namespace tessarine
