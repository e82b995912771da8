/*
 * Runs a number from the value on show to a new target within a second. Show sets the start and
 * the target, step writes the values between them, and write remembers the last one so that the
 * next run can begin there.
 */
#include "slot/UISingleJackpot.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Util.h"

namespace tessarine {

void UISingleJackpot::Init(std::uint64_t jackpot, int length) {
  this->length = length;
  Show(jackpot, false);
}

void UISingleJackpot::Show(std::uint64_t jackpot, bool isJackpot) {
  // Unless mayFall is set, a target of 500 after 800 is ignored. A won jackpot passes in any case.
  if (!isJackpot && (mayFall ? jackpot == this->jackpot : jackpot <= this->jackpot)) return;
  oldJackpot = isJackpot ? 0 : tjackpot;
  this->jackpot = jackpot;
  isShow = true;
  timer = 0;
}

void UISingleJackpot::ChangeJackpot(std::uint64_t jackpot) {
  isShow = false;
  oldJackpot = 0;
  this->jackpot = jackpot;
  write(jackpot);
}

void UISingleJackpot::step() {
  if (!isShow) return;
  if (timer < 1) {
    // The timer is capped at 1; the frame after that writes the exact target and ends the run.
    timer = std::min(timer + engine::Clock::delta(), 1.0f);
    write(Util::EaseLinear(oldJackpot, jackpot, timer));
  } else {
    isShow = false;
    timer = 0;
    write(jackpot);
  }
}

void UISingleJackpot::write(std::uint64_t value) {
  tjackpot = value;
  textJackpot->set(Util::ShortFormatNumberZero(value, length));
}

static const engine::Class<UISingleJackpot> declared("UISingleJackpot", [](auto& c) {
  c.field("textJackpot", &UISingleJackpot::textJackpot);
  c.field("mayFall", &UISingleJackpot::mayFall);
});

}  // namespace tessarine
