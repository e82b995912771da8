/*
 * Lights the rows of the pay table: random ones during a spin, the winning one after it. Spin,
 * Stop and Show set what is wanted, and OnStart, registered for the animator's side to call,
 * chooses the row from that.
 */
#include "machines/S007/S007PayTableEffect.h"

#include "engine/Class.h"
#include "engine/Random.h"

namespace tessarine {

void S007PayTableEffect::Spin() {
  // Clears an old win first, or its row would stay lit.
  Stop();
  isSpinning = true;
  animator->setBool("IsSpin", true);
}

void S007PayTableEffect::Stop() {
  isSpinning = isWin = false;
  animator->setBool("IsSpin", false);
  light("Show", -1);
  light("Payout", -1);
}

void S007PayTableEffect::Show(int dividend) {
  isSpinning = false;
  isWin = true;
  this->dividend = dividend;
  // The running light goes out here; the row that pays is lit by the next OnStart.
  light("Show", -1);
}

void S007PayTableEffect::OnStart() {
  if (isSpinning) {
    light("Show", engine::Random::below(7));
  } else if (isWin) {
    light("Payout", dividend);
  }
}

// Each number written is news to the animator.
void S007PayTableEffect::light(const char* how, int row) {
  // Writing the same row again would count as a change, so it is left out.
  if (animator->getInteger(how) != row) animator->setInteger(how, row);
}

static const engine::Class<S007PayTableEffect> declared("S007PayTableEffect", [](auto& c) {
  c.field("animator", &S007PayTableEffect::animator);
  c.method("OnStart", &S007PayTableEffect::OnStart);
  c.method("OnEffectEnd", &S007PayTableEffect::OnEffectEnd);
});

}  // namespace tessarine
