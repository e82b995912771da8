#pragma once
#include "slot/Symbol.h"

namespace tessarine {

// A cell whose normal symbols look different in free games, from one of them on.
class CoastSymbol : public Symbol {
 public:
  CoastSymbol(int firstFreeLook, bool specialsKeepClip)
      : firstFreeLook(firstFreeLook), specialsKeepClip(specialsKeepClip) {}
  void ChangeState(States state) override;

  engine::Vec3 pos;         // its place while it is out of the picture
  bool isFreeGame = false;  // the look of free games

 private:
  std::string clipOf(States state) const;  // none: it goes on with the one before

  const int firstFreeLook;
  const bool specialsKeepClip;  // in free games, instead of their base look and their dark one
};

}  // namespace tessarine
