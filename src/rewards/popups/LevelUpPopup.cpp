/*
 * Drives a level-up popup by repeated calls of step until it returns true. A press or the slot
 * timer leads to collect, which either pays at once through realCollect or starts a share whose
 * callback adds the bonus and then pays. After payment step waits for the pause and closes. The
 * object must live in a shared_ptr, as the share's callback reaches it through weak_from_this.
 */
#include "rewards/popups/LevelUpPopup.h"

#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Def.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialManager.h"
#include "rewards/CoinGrant.h"
#include "rewards/ShareClaim.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "store/info_vip.h"

namespace tessarine {

LevelUpPopup::LevelUpPopup(const Kind& kind, Parts parts, bool needsDialog)
    : kind_(kind),
      parts_(std::move(parts)),
      closing_(ProcPopup::go_current->get<engine::Animator>(), kind.closing),
      needsDialog_(needsDialog),
      mayShare_(SocialManager::IsLoggedIn() && ProcShareFeed::isRead()) {
  const auto share = parts_.board->find("area_share");
  share->setActive(mayShare_);
  const std::string bonus = "Share Bonus " + Util::AddComma(info_vip::GetShareBonusCoin()) + " coins";
  for (const char* look : {"share_on", "share_off"}) write(*share->find(look), "txt_bonus_coin", bonus);
  showChoice();
}

bool LevelUpPopup::step() {
  if (closing_.began()) return closing_.over();
  // time_ serves twice: before collecting it measures the wait on a machine, and realCollect sets
  // it to 0 so that it then measures the pause.
  if (isPaid_ && (time_ += engine::Clock::delta()) >= kind_.pause) closing_.begin();
  if (!mayClick_) return false;
  const std::string& button = *ProcInput::nameButton;
  if (*ProcMode::mode == Def::MODE_SLOT && (time_ += engine::Clock::delta()) >= Def::TIME_SLOT_WAIT_CLOSE) {
    collect(true);
  } else if (button == "Collect") {
    collect(false);
  } else if (button == "ShareOn" || button == "ShareOff") {  // named after what they show
    // The button shown is the present state, so pressing ShareOn turns sharing off and pressing
    // ShareOff turns it on.
    info_game::is_share = button == "ShareOff";
    showChoice();
  }
  return false;
}

void LevelUpPopup::showChoice() {
  const bool shares = mayShare_ && info_game::is_share;
  parts_.board->find("area_share/share_on")->setActive(shares);
  parts_.board->find("area_share/share_off")->setActive(!shares);
  // With 5,000 waiting and a bonus of 1,000, a sharing player reads 6,000; the waiting coins
  // themselves stay at 5,000.
  parts_.coins->set(Util::AddComma(*kind_.coins + (shares ? info_vip::GetShareBonusCoin() : 0)));
}

void LevelUpPopup::letClick(bool possible) {
  mayClick_ = possible;
  parts_.board->find("btn_Collect")->get<engine::Button>()->interactable = possible;
}

void LevelUpPopup::collect(bool byItself) {
  // Blocking comes first, so neither a second press nor the slot timer can collect again while a
  // share is under way.
  letClick(false);
  ProcUtil::PlayButtonSound();
  if (!mayShare_ || !info_game::is_share || byItself) return realCollect();
  if (ShareClaim::needsNewerApp()) return letClick(true);
  GUIManager::Instance().ShowLoading();
  const std::string token = ShareClaim::newToken();
  const ShareClaim::End end([self = weak_from_this()](const ShareClaim::Result& result) {
    const auto popup = self.lock();
    // When the popup has gone, only the share's coins are added here; the level's own coins stay
    // in kind_.coins.
    if (!popup) return ProcUtil::AddChip(result.coins);
    popup->kind_.coins += result.coins;
    popup->realCollect();
  });
  const std::string url = kind_.link(token);
  needsDialog_ ? ShareClaim::share(url, token, kind_.share, end)
               : ShareClaim::claim(url, token, kind_.share, end);
}

void LevelUpPopup::realCollect() {
  GUIManager::Instance().HideLoading();
  grantCoins(*kind_.coins, *parts_.way);
  kind_.isPending = false;
  kind_.coins = 0;
  isPaid_ = true;
  time_ = 0;
}

}  // namespace tessarine
