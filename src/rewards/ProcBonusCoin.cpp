/*
 * Counts down to the next bonus coin, shows it in the lobby when it is due and claims it on a
 * click. HourBonusTime carries the state: a finite value above -1 is still counting, -1 or less is
 * due, and infinity waits for the answer. A click closes the IsEscapePush gate, and Next opens it
 * again after the coins have flown.
 */
#include "rewards/ProcBonusCoin.h"

#include <cmath>
#include <limits>

#include "engine/Clock.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "rewards/BonusClaim.h"
#include "rewards/ProcReward.h"
#include "rewards/WaitingCoins.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

constexpr float flight = 3;

void ProcBonusCoin::Init() {
  go = info_obj::pn_lobbytop->find("Bonus/BonusHour");
  go->setActive(false);
  last = engine::Clock::utcNow();
}

void ProcBonusCoin::Process() {
  const double now = engine::Clock::utcNow();
  float& left = myInfo().HourBonusTime;
  if (left > -1 && std::isfinite(left)) {
    // A float takes the short time of a frame only roughly: the rest counts with the next one.
    const float before = std::exchange(left, left - static_cast<float>(now - *last));
    // Near 3600 a float moves in steps of about 0.00024 seconds, so last advances by what was
    // really taken off, not by the time that passed.
    last += before - left;
  } else {
    // Nothing is counted here, so last keeps up with the clock; otherwise the whole wait would
    // come off the next countdown at once.
    last = now;
  }
  go->setActive(left <= -1 && *ProcMode::mode == Def::MODE_LOBBY);
}

bool ProcBonusCoin::IsCoin() {
  return go->active();
}

void ProcBonusCoin::Click() {
  bool& gate = ApplicationManager::Instance().IsEscapePush;
  if (!gate || !IsCoin() || ProcUtil::IsDisConnectPopup() || ProcReward::IsPopup() ||
      ProcPopup::IsHavePopup())
    return;
  gate = false;
  ProcUtil::PlayButtonSound();
  // Infinity is neither finite nor at most -1, so the next Process stops counting and hides the
  // coin, and IsCoin then refuses another click.
  myInfo().HourBonusTime = std::numeric_limits<float>::infinity();  // the answer says when the next comes
  BonusClaim::ask(Def::BONUS_TYPE_SHOP, [](const BonusClaim::Answer&, WaitingCoins& coins) {
    coins.pay(*info_obj::pn_lobbytop->find("Bonus/coin_gift"), flight);
    ProcTimer::RegistTimer(flight, [](engine::Value) { Next(); });
  });
}

void ProcBonusCoin::Next() {
  // The gate opens even when a popup or another mode keeps the store shut.
  ApplicationManager::Instance().IsEscapePush = true;
  const bool isFree = !ProcReward::IsPopup() && !ProcPopup::IsHavePopup();
  if (isFree && *ProcMode::mode == Def::MODE_LOBBY) GUIManager::Instance().Store(true);
}

}  // namespace tessarine
