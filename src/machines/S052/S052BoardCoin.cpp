/*
 * Shows a running sum on the coin, in the one text that fits the bet level. Opening the coin
 * chooses the text and starts from zero; each SetDivided() then adds to the sum. Set index before
 * opening.
 */
#include "machines/S052/S052BoardCoin.h"

#include <algorithm>
#include <utility>

#include "engine/Class.h"

#include "foundation/Util.h"

namespace tessarine {

void S052BoardCoin::created() {
  ani = get<engine::Animator>();
}

engine::Text& S052BoardCoin::text() const {
  // With three texts, index 5 uses the last. There must be at least one.
  return *arrText.at(std::min(static_cast<std::size_t>(index), arrText.size() - 1));
}

void S052BoardCoin::ShowCoinEffect(CoinEffect effect) {
  // Repeating the current effect does nothing, so a second Open keeps the sum.
  if (std::exchange(state_, effect) == effect) return;
  static constexpr const char* states[] = {"Off", "Open", "CollectEnd", "MultipleResult"};
  ani->play(states[static_cast<int>(effect)]);
  if (effect != CoinEffect::Open) return;
  for (const auto& text : arrText) text->setActive(false);
  text().setActive(true);
  divided = 0;
  SetDivided(0, false);
}

void S052BoardCoin::SetDivided(int divided, bool show) {
  // The sum is complete at once, and only the text lags: 50 more on 300 counts from 300 to 350.
  const int old = std::exchange(this->divided, this->divided + divided);
  if (show) {
    count_.start(&text(), {.from = static_cast<std::uint64_t>(old),
                           .to = static_cast<std::uint64_t>(this->divided),
                           .seconds = 0.5f,
                           .sound = ""});
  } else {
    count_.stop();
    text().set(Util::AddComma(this->divided));
  }
}

static const engine::Class<S052BoardCoin> declared("S052BoardCoin", [](auto& c) {
  c.field("arrText", &S052BoardCoin::arrText);
});

}  // namespace tessarine
