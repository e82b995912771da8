/*
 * Turns the points of the last result, as PointsReelMachine has stored them, into a jackpot type,
 * and restarts the meter that was won when the jackpot popup's button is handled.
 */
#include "slot/kit/PointsSlot.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UISingleJackpot.h"
#include "slot/kit/PointsReelMachine.h"

namespace tessarine {

int PointsSlot::points() const {
  return reelMachine->reelSetInfo->SpecialSymbolCount;
}

WinType PointsSlot::GetJackpotType(int points) const {
  if (points < 5 || points > 9) return WinType::Jackpot;
  // Relies on the types for 5 to 9 points being consecutive in WinType: 7 points give
  // Symbol5Jackpot + 2.
  return static_cast<WinType>(static_cast<int>(WinType::Symbol5Jackpot) + points - 5);
}

// The answer names the meter that has been won, as 100 and more.
void PointsSlot::OnJackpotPopupButton() {
  const auto& lines = reelMachine->spinInfo().winLineList;
  // A first line of 102 means meter 2; an empty list or a line below 100 gives a negative index,
  // and no meter restarts.
  const int meter = lines.empty() ? -1 : lines.front() - 100;
  if (points() >= PointsReelMachine::coinJackpot && meter >= 0 && meter < static_cast<int>(meters.size())) {
    meters[static_cast<std::size_t>(meter)]->Show(slotInfo().UpdateBaseJackpot(meter), true);
  }
  OnFinishFreeGames(false);
}

static const engine::Class<PointsSlot, ClassicSlot> declared("PointsSlot", [](auto& c) {
  c.field("arr_uiJackpot", &PointsSlot::meters);
});

}  // namespace tessarine
