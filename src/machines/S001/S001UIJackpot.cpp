/*
 * Spreads a shortened number over the rolling characters, one wheel for each, and hides the wheels
 * left over.
 */
#include "machines/S001/S001UIJackpot.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "slot/UIScrollNumber.h"

namespace tessarine {

void S001UIJackpot::SetNumber(std::uint64_t num) {
  const std::string text = Util::ShortFormatNumber(num, static_cast<int>(arrUINumber.size()));
  for (std::size_t place = 0; place < arrUINumber.size(); ++place) {
    UIScrollNumber& wheel = *arrUINumber[place];
    wheel.setActive(place < text.size());
    if (place >= text.size()) continue;
    // Wheel 0 takes the last character: for a text "12M" it shows M, wheel 1 shows 2 and wheel 2
    // shows 1.
    const char shown = text[text.size() - 1 - place];
    if (place == 0) wheel.object().setPosition({shown == 'M' ? 3.0f : 0.0f, 2, 0});
    wheel.Set({shown});
  }
}

static const engine::Class<S001UIJackpot> declared("S001UIJackpot", [](auto& c) {
  c.field("arrUINumber", &S001UIJackpot::arrUINumber);
});

}  // namespace tessarine
