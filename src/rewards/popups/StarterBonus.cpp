/*
 * Claims a starter day's coins and plays the stamping of that day. Init hides the button and asks
 * for the grant; only the answer stores the coins and runs BonusStart, which pays them and brings
 * the button back, and the button closes the popup.
 */
#include "rewards/popups/StarterBonus.h"

#include "engine/Class.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "rewards/BonusClaim.h"
#include "rewards/popups/DayCoins.h"

namespace tessarine {

void StarterBonus::Init(const engine::Arguments& val) {
  object().setPosition({0, -100, 0});
  index = val.at(0).as<int>();
  writeDays(chipText, myInfo().arrStartBonus);
  // For day 3 this passes 2; BonusStart passes 3 later, so the day's own stamp waits for the
  // answer.
  stampDays(chipText, index - 1);
  btn->setActive(false);
  BonusClaim::ask(Def::BONUS_TYPE_STARTER, {this, [this](const BonusClaim::Answer&, WaitingCoins& granted) {
                                              // Moved into the member because the routine pays
                                              // only after its waits, when this callback has
                                              // returned.
                                              coins = std::move(granted);
                                              run(BonusStart());
                                            }});
}

engine::Routine StarterBonus::BonusStart() {
  static constexpr std::array days{"StaterBonus_1St", "StaterBonus_2Nd", "StaterBonus_3Rd"};
  SoundManager& sounds = SoundManager::Instance();
  co_await engine::seconds(0.3f);
  sounds.PlayLocal("se_credits", false);
  // The day counts from 1 and the array from 0: day 2 plays days[1]. Any other day skips stamp,
  // animation and payment, but the button still appears after the same 1.7 seconds, so the popup
  // can be closed.
  const bool isDay = index >= 1 && index <= static_cast<int>(days.size());
  if (isDay) {
    stampDays(chipText, index);
    get<engine::Animator>()->play(days[index - 1]);
  }
  co_await engine::seconds(0.03f);
  sounds.PlayLocal("se_cheak", false);
  co_await engine::seconds(0.17f);
  if (isDay) coins.pay(*find("coin_" + std::to_string(index)));
  co_await engine::seconds(1.15f);
  sounds.PlayLocal("se_stamp", 0.7f, false);
  co_await engine::seconds(0.05f);
  btn->setActive(true);
}

void StarterBonus::OnClickButton() {
  if (!accepts()) return;
  get<engine::Animator>()->play("StaterBonus_Out");
  RunNextPopup();
}

static const engine::Class<StarterBonus, CustomPopup> declared("StarterBonus", [](auto& c) {
  c.field("chipText", &StarterBonus::chipText);
  c.field("btn", &StarterBonus::btn);
  c.method("OnClickButton", &StarterBonus::OnClickButton);
});

}  // namespace tessarine
