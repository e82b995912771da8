/*
 * Hands the free spin count to the panel as well as to the ticker, so that both show the same
 * number whenever the ticker's changes.
 */
#include "machines/S001/S001UIInformation.h"

#include "engine/Class.h"

#include "machines/S001/S001UIFreeSpin.h"

namespace tessarine {

void S001UIInformation::showFreeCount(int count) {
  UIInformation::showFreeCount(count);
  uiFreeSpin->SetFreeGamesCount(count);
}

static const engine::Class<S001UIInformation, UIInformation> declared("S001UIInformation", [](auto& c) {
  c.field("uiFreeSpin", &S001UIInformation::uiFreeSpin);
});

}  // namespace tessarine
