/*
 * Hands each new count of free spins to the panel too, once the base has shown it, so the two
 * change together.
 */
#include "machines/wheel/WheelUIInformation.h"

#include "engine/Class.h"

#include "machines/wheel/WheelUIFreeSpin.h"

namespace tessarine {

void WheelUIInformation::showFreeCount(int count) {
  UIInformation::showFreeCount(count);
  uiFreeSpin->SetFreeGamesCount(count);
}

static const engine::Class<WheelUIInformation, UIInformation> declared("WheelUIInformation", [](auto& c) {
  c.field("uiFreeSpin", &WheelUIInformation::uiFreeSpin);
});

}  // namespace tessarine
