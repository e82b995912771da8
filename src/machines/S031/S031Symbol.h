#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S031EggLabel;

// A cell. A negative id is an egg and its value; the colour is left to chance.
class S031Symbol : public KitSymbol {
 public:
  static constexpr int egg = 22, colors = 7;  // ids from the first egg on
  S031Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void SetSymbol(int index, int stopIndex) override;
  void ChangeState(States state) override;
  void SetPlayMode(bool isBonusGame) { isBonusGame_ = isBonusGame; }

  int bonusIndex = 0;  // the egg's colour
  engine::Ref<S031EggLabel> label;

 private:
  bool isBonusGame_ = false;
};

}  // namespace tessarine
