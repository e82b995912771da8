/*
 * Claims the time bonus and puts the popup that shows it at the front of the queue. The tile's
 * button claims only if BonusPopup::leaves() agrees.
 */
#include "rewards/popups/TimeBonus.h"

#include "engine/Class.h"

#include "foundation/Def.h"
#include "rewards/BonusClaim.h"
#include "rewards/WaitingCoins.h"
#include "rewards/popups/BonusPopup.h"
#include "shell/ProcPopup.h"

namespace tessarine {

void TimeBonus::claim(engine::Callback<> answered) {
  // Captures only the caller's callback and no tile, and runs it after the popup is queued.
  BonusClaim::ask(Def::BONUS_TYPE_TIME, [answered](const BonusClaim::Answer& answer, WaitingCoins& coins) {
    ProcPopup::InsertFront("Time_Bonus", {std::move(coins).forPopup(), answer.VP});
    answered();
  });
}

void TimeBonus::OnClickBonusButton() {
  if (BonusPopup::leaves()) claim();
}

static const engine::Class<TimeBonus> declared("TimeBonus", [](auto& c) {
  c.method("OnClickBonusButton", &TimeBonus::OnClickBonusButton);
});

}  // namespace tessarine
