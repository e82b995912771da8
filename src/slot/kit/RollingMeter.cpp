/*
 * Spreads a shortened amount over a row of character wheels, with its last character on wheel 0,
 * and switches off the wheels that the text doesn't reach.
 */
#include "slot/kit/RollingMeter.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "slot/SlotInfo.h"
#include "slot/UIScrollNumber.h"

namespace tessarine {

void RollingMeter::SetNumber(std::uint64_t num) {
  const std::string text = Util::ShortFormatNumber(num, static_cast<int>(arrUINumber.size()));
  for (std::size_t place = 0; place < arrUINumber.size(); ++place) {
    UIScrollNumber& wheel = *arrUINumber[place];
    wheel.setActive(place < text.size());
    if (place >= text.size()) continue;
    // Wheels count from the right, the text from the left: with 4 characters, place 0 reads
    // text[3] and place 3 reads text[0].
    const char shown = text[text.size() - 1 - place];
    if (place == 0) wheel.object().setPosition({shown == 'M' ? 3.0f : 0.0f, 2, 0});
    wheel.Set({shown});
  }
}

void RollingMeter::showJackpots(const std::vector<engine::Ref<RollingMeter>>& meters) {
  for (std::size_t i = 0; i < meters.size(); ++i)
    meters[i]->SetNumber(slotInfo().GetTotalJackpot(static_cast<int>(i)));
}

static const engine::Class<RollingMeter> declared("RollingMeter", [](auto& c) {
  c.field("arrUINumber", &RollingMeter::arrUINumber);
});

}  // namespace tessarine
