/*
 * Turns the player's data into one of three states, due, waiting or nothing, and show() switches
 * the entry's objects to match while keeping is_due in step. DueTile builds its mark when it is
 * created and calls refresh() again at each new second, so a countdown moves and turns into
 * "Collect" by itself.
 */
#include "rewards/DueMark.h"

#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "rewards/ProcAds.h"

namespace tessarine {

DueMark::DueMark(const engine::Object& entry)
    : collect_(entry.find("Collect")), tag_(entry.find("TimeTag")), nothing_(entry.find("Collect2")) {
  // An entry has to carry one of the two tags, since the next line uses it without a test.
  if (!tag_) tag_ = entry.find("CoinTag");
  const auto texts = tag_->all<engine::Text>();
  text_ = texts.at(0);
}

void DueMark::daily() {
  const MyInfo& my = myInfo();
  my.IsDailySpin() || my.PurchaseDailySpinCount > 0 ? due() : wait(my.IsDailySpinTime());
}

void DueMark::stamp() {
  myInfo().IsStampBonus() ? due() : wait(myInfo().IsStampTime());
}

void DueMark::timeBonus() {
  myInfo().IsCollectTimeBonus() ? due() : wait(Util::AddComma(myInfo().GetTimeBonus()));
}

void DueMark::video(int placement) {
  const MyInfo& my = myInfo();
  if (!ProcAds::IsPossibleAdsNoCondition(placement) || my.num_left_reward_ad < 1) return nothing();
  // Unix seconds: with time_reward_ad at 1000 and the clock at 940 the tag counts 60; at 1000 the
  // video is due.
  const std::int64_t left = my.time_reward_ad - ProcUtil::GetUnixTimeUtc();
  left > 0 ? wait(left) : due();
}

void DueMark::due() {
  show(true, false, false);
}
void DueMark::wait(const std::string& tag) {
  show(false, true, false);
  text_->set(tag);
}
void DueMark::wait(std::int64_t seconds) {
  wait(Util::GetDayTimeString(static_cast<int>(seconds)));
}
void DueMark::nothing() {
  show(false, false, true);
}

void DueMark::show(bool collect, bool tag, bool nothing) {
  is_due = collect;
  collect_->setActive(collect);
  tag_->setActive(tag);
  if (nothing_) nothing_->setActive(nothing);
}

void DueTile::created() {
  mark = DueMark(object());
  refresh();
}

void DueTile::step() {
  if (engine::Clock::newSecond()) refresh();
}

}  // namespace tessarine
