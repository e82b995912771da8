/*
 * Lays the prizes that the selection has told out by their places on the board, and asks which of
 * them are won, with the bar and the buttons quieted first.
 */
#include "slot/kit/PrizeBoard.h"

#include <algorithm>

#include "foundation/DataManager.h"
#include "protocol/IWebResponse.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/kit/PanelSlot.h"

namespace tessarine {

std::array<std::uint64_t, 8> prizesByPlace(const BoardPlaces& places) {
  std::array<std::uint64_t, 8> prizes{};
  const auto& told = slotInfo().paddleList;
  // Places that begin {3, 0} and prizes {500, 200} put 500 at place 3 and 200 at place 0; the
  // others stay 0.
  for (std::size_t i = 0; i < std::min(places.size(), told.size()); ++i) prizes.at(places[i]) = told[i];
  return prizes;
}

void askPrizes(PanelSlot& machine, Ask what, const engine::Callback<>& show) {
  machine.ticker().CheckPressSpinToPlay(false, 0);
  machine.uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  *DataManager::Instance().pickInfo = {};
  // pickInfo has just been emptied, so after an error `show` doesn't find the picks of an earlier
  // board.
  askPick(machine, what, {&machine, [show](IWebResponse&) { show(); }}, {&machine, [show] {
                                                                           showPickError();
                                                                           show();
                                                                         }});
}

}  // namespace tessarine
