#pragma once
#include "slot/kit/KitSymbol.h"
#include "slot/kit/Look.h"

namespace tessarine {

class S034Symbol : public KitSymbol {
 public:
  S034Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void CompulsionChangeState(States state);  // also one that it is in
  void FeverMove(bool end, bool last);       // of a climb: the next one comes, or nearly
};

// A reel's frame.
class S034ReelLineEffect : public Look {
 public:
  enum class EffectType {
    None,
    Spin,
    Hold,
    NormalWin,
    BigWin,
    Rainbow,
    FeverBonus,
    LastBonus,
    FeverResult,
    FeverOff
  };
  S034ReelLineEffect();
};

// What stands behind and over the reels, and the line across them.
class S034BoardEffect : public Look {
 public:
  enum class States { Off, Spin, BigWin, Fever, FeverSpin, Climb, FeverWin, Result };
  S034BoardEffect();
};

}  // namespace tessarine
