#include "engine/Class.h"
#include "engine/Random.h"

#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S024Symbol : public KitSymbol {
 public:
  S024Symbol() : KitSymbol(data()) {}

  // Coins play their great win for a jackpot, a small one on the coin line.
  static const SymbolLook& data() {
    static const SymbolLook look{
        .acts = {{States::Spin, {on("IsSpin")}},
                 {States::PreWin, {trigger("IsShow")}},
                 {States::On, {on("IsOn"), on("IsOn"), on("IsWin")}},
                 {States::Off, {on("IsOff")}},
                 {States::Win, {on("IsWin"), on("IsWin"), on("IsWin"), on("IsSmallWin")}},
                 {States::Etc, {on("IsOffLoof")}}},
        .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

class S024Reel : public KitReel {
 public:
  S024Reel() : KitReel(bounce()) {}
  static Bounce bounce() {
    Bounce bounce = Bounce::classic();
    bounce.dropsLift = true;
    return bounce;
  }
  // Nothing looks out above the window that might have been won.
  int symbolAbove(int landed) override {
    const int next = KitReel::symbolAbove(landed);
    return next < SymbolType::Wild ? next : engine::Random::below(8);
  }
};

static const engine::Class<S024Symbol, KitSymbol> symbol("S024Symbol");
static const engine::Class<S024Reel, KitReel> reel("S024Reel");

}  // namespace tessarine
