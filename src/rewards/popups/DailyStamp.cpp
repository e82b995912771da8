/*
 * Shows the stamp card, collects the day's stamp and leads on to the next popup or back to the
 * free coins. Init() draws the card and starts Open(); a tap on collect asks for the bonus, and
 * its answer starts StampStart(), which animates, credits the coins and ends in Leave(). The
 * answer and the close button both call stopAll() first, so an older routine can't play over the
 * new one.
 */
#include "rewards/popups/DailyStamp.h"

#include "engine/Class.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "rewards/BonusClaim.h"
#include "rewards/CoinGrant.h"
#include "rewards/WayBack.h"
#include "rewards/popups/DayCoins.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

constexpr int stampedDays = 7;

void sound(const char* name) {
  SoundManager::Instance().PlayLocal(name, false);
}

}  // namespace

void DailyStamp::Init(const engine::Arguments& val) {
  object().setPosition({0, -90, 0});
  isBonus = val.at(1).as<bool>();
  nextPopup = val.at(2).as<bool>();
  const int percent = info_vip::row().prot_daily_stamp;
  writeDays(chipText, myInfo().arrStampBonus, percent);
  obj_vip->setActive(percent >= 1);
  txt_vip->set(fmt::format("VIP{} Benefits (+{}%)", info_vip::GetVipLv(), percent));
  const int days = val.at(0).as<int>();
  // Keeps a place free for the stamp to come: 9 days draw 6 stamps while a bonus is due, and the
  // seventh is the one to collect.
  stampDays(chipText, isBonus ? std::min(days, stampedDays - 1) : days);
  run(Open(days + 1));
}

engine::Routine DailyStamp::Open(int day) {
  get<engine::Animator>()->play("new_DailyStamp_In");
  co_await engine::seconds(0.3f);
  play(day, "idle");
}

void DailyStamp::play(int day, const char* what) {
  // Day 10 plays the clip of day 7, and day 0 that of day 1.
  get<engine::Animator>()->play(
      fmt::format("new_DailyStamp_{}day_{}", std::clamp(day, 1, stampedDays), what));
}

void DailyStamp::step() {
  // No longer followed after the tap, so that from then on the answer alone changes isBonus.
  if (!isClick) isBonus = myInfo().IsStampBonus();  // an earlier card's answer may come late
  btn_Collect->interactable = isBonus;
  collectTime->size = isBonus ? 40 : 30;
  collectTime->set(isBonus
                       ? "COLLECT"
                       : "Next Stamp\n" + Util::GetDayTimeString(static_cast<int>(myInfo().IsStampTime())));
  BackButton();
}

void DailyStamp::OnClickCollectButton() {
  if (isClick || isLeaving || !isBonus) return;
  isClick = true;
  sound("se_button");
  BonusClaim::ask(Def::BONUS_TYPE_DAILY_STAMP,
                  {this, [this](const BonusClaim::Answer& answer, WaitingCoins& granted) {
                     // The card may have been closed while the request was on its way; then no
                     // stamp is played.
                     if (isLeaving) return;
                     coins = std::move(granted);
                     isBonus = false;
                     stopAll();
                     run(StampStart(answer.DX));
                   }});
}

engine::Routine DailyStamp::StampStart(int day) {
  btn->setActive(false);
  stampDays(chipText, std::max(day, 1));
  play(day, "collect");
  sound("se_credits");
  // Days count from 1 and the markers from 0: day 3 uses tf_coins[2], day 9 uses tf_coins[6].
  showCoins(*tf_coins.at(std::clamp(day, 1, stampedDays) - 1));
  co_await engine::seconds(0.07f);
  sound("se_cheak");
  co_await engine::seconds(0.33f);
  // Comes 0.4 seconds after showCoins(), the sum of the two waits above.
  coins.credit();
  co_await engine::seconds(1.1f);
  co_await Leave();
}

void DailyStamp::StampSoundPlay() {
  sound("se_stamp");
}

// ---- the way out ----

engine::Routine DailyStamp::Leave() {
  // Set first, so a tap on close or collect during the way out does nothing.
  isLeaving = true;
  get<engine::Animator>()->play("new_DailyStamp_Out");
  if (nextPopup) {
    RunNextPopup();
  } else {
    co_await engine::seconds(0.2f);
    backToFreeCoins();
  }
}

void DailyStamp::OnClickCloseButton() {
  if (isLeaving || !accepts()) return;
  stopAll();
  run(Leave());
}

void DailyStamp::BackButton() {
  // After a tap on collect the back key is off, though the close button still works.
  if (!isClick && ProcUtil::IsEscape()) OnClickCloseButton();
}

static const engine::Class<DailyStamp, CustomPopup> declared("DailyStamp", [](auto& c) {
  c.field("btn", &DailyStamp::btn);
  c.field("btn_Collect", &DailyStamp::btn_Collect);
  c.field("chipText", &DailyStamp::chipText);
  c.field("collectTime", &DailyStamp::collectTime);
  c.field("obj_vip", &DailyStamp::obj_vip);
  c.field("txt_vip", &DailyStamp::txt_vip);
  c.field("tf_coins", &DailyStamp::tf_coins);
  c.method("OnClickCollectButton", &DailyStamp::OnClickCollectButton);
  c.method("OnClickCloseButton", &DailyStamp::OnClickCloseButton);
  c.method("StampSoundPlay", &DailyStamp::StampSoundPlay);
});

}  // namespace tessarine
