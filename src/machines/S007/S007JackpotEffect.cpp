/*
 * Drives the jackpot banner through three values of its animator: whether it spins, whether the
 * jackpot is won, and how many jackpot symbols have landed.
 */
#include "machines/S007/S007JackpotEffect.h"

#include "engine/Class.h"

namespace tessarine {

void S007JackpotEffect::Spin() {
  // The win flag and the count go back first, so the banner never spins with an old win still set.
  End();
  ShowJackpot(0);
  animator->setBool("IsSpin", true);
}

void S007JackpotEffect::OnSpinEnd() {
  animator->setBool("IsSpin", false);
}

void S007JackpotEffect::ShowJackpot(int symbolCount) {
  animator->setInteger("JackpotSymbolCount", symbolCount);
}

void S007JackpotEffect::WinJackpot() {
  ShowJackpot(0);
  animator->setBool("IsJackpotWin", true);
}

void S007JackpotEffect::End() {
  animator->setBool("IsJackpotWin", false);
}

static const engine::Class<S007JackpotEffect> declared("S007JackpotEffect", [](auto& c) {
  c.field("animator", &S007JackpotEffect::animator);
  c.method("OnSpinEnd", &S007JackpotEffect::OnSpinEnd);
});

}  // namespace tessarine
