#include "machines/S037/S037.h"

#include "engine/Class.h"

#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {
namespace {

RoundData data() {
  RoundData round = classicRound("S037");
  round.states = RoundData::States::of<S037::States>();
  round.normalSymbols = 5;
  round.specialSymbols = {20, 41, 42, 43, -1};
  round.meterDigits = {16, 15, 14, 12, 11};
  return round;
}

}  // namespace

S037::S037()
    : ClassicSlot([]() -> const RoundData& {
        static const RoundData round = data();
        return round;
      }()) {}

int S037::points() const {
  return reelMachine->reelSetInfo->SpecialSymbolCount;
}

WinType S037::GetJackpotType(int points) const {
  if (points < 5 || points > 9) return WinType::Jackpot;
  return static_cast<WinType>(static_cast<int>(WinType::Symbol5Jackpot) + points - 5);
}

WinType S037::jackpotType() const {
  return GetJackpotType(points());
}

// The answer names the meter that has been won, as 100 and more.
void S037::OnJackpotPopupButton() {
  static_cast<S037ReelMachine&>(*reelMachine).boardEffect->SetJackpotWinner();
  const auto& lines = reelMachine->spinInfo().winLineList;
  const int meter = lines.empty() ? -1 : lines.front() - 100;
  if (points() >= S037ReelMachine::coinJackpot && meter >= 0 && meter < static_cast<int>(meters.size())) {
    meters[static_cast<std::size_t>(meter)]->Show(slotInfo().UpdateBaseJackpot(meter), true);
  }
  OnFinishFreeGames(false);
}

static const engine::Class<S037, ClassicSlot> declared("S037", [](auto& c) {
  c.field("arr_uiJackpot", &S037::meters);
});

}  // namespace tessarine
