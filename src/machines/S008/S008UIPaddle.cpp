/*
 * Writes an amount into a text and switches that text between grey and the colour that created()
 * remembered, which therefore has to run before SwabOriginColor.
 */
#include "machines/S008/S008UIPaddle.h"

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S008UIPaddle::SetNumber(std::uint64_t coins) {
  uiText->set(Util::ShortFormatNumber(coins, 11));
}

// Only the alpha of the outline changes, so its own colour is still there when SwabOriginColor
// sets alpha back to 1.
void S008UIPaddle::SwabGray() {
  uiText->color = {0.294f, 0.286f, 0.286f};
  uiText->outline.a = 0;
}

void S008UIPaddle::SwabOriginColor() {
  uiText->color = originColor;
  uiText->outline.a = 1;
}

static const engine::Class<S008UIPaddle> declared("S008UIPaddle",
                                                  [](auto& c) { c.field("uiText", &S008UIPaddle::uiText); });

}  // namespace tessarine
