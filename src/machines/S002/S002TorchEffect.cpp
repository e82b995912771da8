/*
 * Lights torches up to a count and sounds for each newly lit one; only HideAll puts them out, so a
 * lower count leaves the lit ones burning.
 */
#include "machines/S002/S002TorchEffect.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void S002TorchEffect::HideAll() {
  for (const auto& torch : arrGoTorch) torch->setActive(false);
}

void S002TorchEffect::Show(int count) {
  // Keeps the count within the list: of five torches, -1 lights none and 7 lights five.
  const auto lit = std::min(static_cast<std::size_t>(std::max(0, count)), arrGoTorch.size());
  for (std::size_t i = 0; i < lit; ++i) {
    if (arrGoTorch[i]->active()) continue;
    arrGoTorch[i]->setActive(true);
    playSound("se_fire1");
  }
}

static const engine::Class<S002TorchEffect> declared("S002TorchEffect", [](auto& c) {
  c.field("arrGoTorch", &S002TorchEffect::arrGoTorch);
});

}  // namespace tessarine
