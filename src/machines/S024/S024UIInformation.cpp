/*
 * Adds the request for a choice to the ticker; HideAll() covers it too, so FreeSelectText() must
 * hide first and show after.
 */
#include "machines/S024/S024UIInformation.h"

#include "engine/Class.h"

namespace tessarine {

void S024UIInformation::HideAll() {
  UIInformation::HideAll();
  freeSelect->setActive(false);
}

void S024UIInformation::FreeSelectText() {
  HideAll();
  freeSelect->setActive(true);
}

static const engine::Class<S024UIInformation, UIInformation> declared("S024UIInformation", [](auto& c) {
  c.field("freeSelect", &S024UIInformation::freeSelect);
});

}  // namespace tessarine
