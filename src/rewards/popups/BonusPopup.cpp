/*
 * Shows the free-coin entries and sends a tap on one of them to its popup or its video. showDue()
 * runs on opening and again with each new second, and switches the video mark and the two Freebies
 * buttons. Taps that open another popup go through leaves(), which lets just one of them pass. The
 * tile classes refresh marks of their own.
 */
#include "rewards/popups/BonusPopup.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "lobby/SocialManager.h"
#include "rewards/ProcAds.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

void BonusPopup::Init(const engine::Arguments&) {
  object().setPosition({0, -210, 0});
  video = DueMark(*find("Free Coins"));
  showDue();
}

void BonusPopup::started() {
  ProcUtil::PlayShowPopup();
}

void BonusPopup::step() {
  if (engine::Clock::newSecond()) showDue();
  if (ProcUtil::IsEscape()) OnClickCloseButton();
}

void BonusPopup::showDue() {
  video.video(Def::TYPE_AD_BONUS);
  // Who isn't signed in may do so there.
  const bool isDue = !SocialManager::IsLoggedIn() || !info_game::freebies_id->empty();
  find("Freebies/Collect")->setActive(isDue);
  find("Freebies/Collect2")->setActive(!isDue);
}

// ---- entries ----

bool BonusPopup::leaves() {
  if (ProcUtil::IsDisConnectPopup()) {
    GUIManager::Instance().HideGUINow();
    return false;
  }
  // Reading the flag and clearing it in one step means a second tap finds it false and leads
  // nowhere.
  if (!std::exchange(ApplicationManager::Instance().IsEscapePush, false)) return false;
  ProcUtil::PlayButtonSound();
  return true;
}

void BonusPopup::OnClickDilaySpin() {
  if (leaves()) ProcPopup::InsertFront("Spin");
}
void BonusPopup::OnClickDailyStamp() {
  // The three values are those DailyStamp::Init reads; the last, false, sends the player back to
  // the free coins afterwards.
  if (leaves())
    ProcPopup::InsertFront("DailyStamp_NEW2", {myInfo().StampCount, myInfo().IsStampBonus(), false});
}
void BonusPopup::OnClickFreebies() {
  // The button is tested before leaves(), since that call would use up the flag even for an entry
  // with nothing due.
  if (find("Freebies/Collect")->active() && leaves()) ProcPopup::InsertFront("Freebies");
}
void BonusPopup::OnClickRewardAd() {
  // The video doesn't pass through leaves(), so it neither needs nor clears IsEscapePush.
  if (!video.isDue() || !ProcAds::mayPlay(Def::TYPE_AD_BONUS)) return;
  Debug::Log("OnClickRewardAd");
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().HideGUINow();
  ProcAds::ShowAd(Def::TYPE_AD_BONUS, Def::BONUS_TYPE_AD);
}

void BonusPopup::OnClickCloseButton() {
  if (!accepts()) return;
  get<engine::ClipPlayer>()->play("Bonus_coin_Out");
  RunNextPopup();
}

// ---- tiles ----

void UIDailySpin::refresh() {
  mark.daily();
  const char* look = myInfo().IsDailySpin() ? "Bonus_BonusSpin_On" : "Bonus_SpecialSpin_On";
  const auto ani = get<engine::Animator>();
  // A look that is already playing isn't started over by another refresh.
  if (!ani->isState(look)) ani->play(look);
}

static const engine::Class<BonusPopup, CustomPopup> declared("BonusPopup", [](auto& c) {
  c.method("OnClickDilaySpin", &BonusPopup::OnClickDilaySpin);
  c.method("OnClickDailyStamp", &BonusPopup::OnClickDailyStamp);
  c.method("OnClickFreebies", &BonusPopup::OnClickFreebies);
  c.method("OnClickRewardAd", &BonusPopup::OnClickRewardAd);
  c.method("OnClickCloseButton", &BonusPopup::OnClickCloseButton);
});
static const engine::Class<UIDailySpin> spin("UIDailySpin");
static const engine::Class<UIDailyStamp> stamp("UIDailyStamp");

}  // namespace tessarine
