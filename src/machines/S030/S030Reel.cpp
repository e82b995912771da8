/*
 * Sets how this machine's symbols win and spin, and gives a boosted reel a second spin clip, which
 * plays only where the cell shows a picture.
 */
#include "engine/Class.h"

#include "slot/kit/BlankReel.h"
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S030Symbol : public KitSymbol {
 public:
  S030Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look = clipLook(
        {.normalSymbols = 7,  // with the wild
         .acts = {{States::Win, {clip("SymbolWin_7"), clip("SymbolWin_Bonus"), clip("SymbolWin_Jackpot")}}},
         .repeated = SymbolLook::Repeated::SpinAnew});
    return look;
  }
  void exSpin() {
    if (const auto shown = picture()) clip("SymbolSpin2").play(*shown);
  }
};

// The last one races while it may complete a line.
class S030Reel : public BlankReel {
 public:
  S030Reel() : BlankReel(Bounce::video()) {}
  void comesIn(Symbol& cell) override {
    // The usual spin comes first and the racing clip after it. The boost is set by awaitLine() of
    // the reel machine, on the last reel.
    cell.ChangeState(Symbol::States::Spin);
    if (boost > 0) static_cast<S030Symbol&>(cell).exSpin();
  }
};

static const engine::Class<S030Symbol, KitSymbol> symbol("S030Symbol");
static const engine::Class<S030Reel, BlankReel> reel("S030Reel");

}  // namespace tessarine
