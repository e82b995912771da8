// What the winner gets: the jackpot from his inbox, or with a bonus for a shared link. The coins come
// whatever has become of the wheel.
#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/JR_Wheel.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialManager.h"
#include "protocol/InboxMessages.h"
#include "protocol/NetManager.h"
#include "rewards/CoinGrant.h"
#include "rewards/ShareClaim.h"
#include "shell/GUIManager.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/UINumber.h"
#include "store/info_vip.h"

namespace tessarine {

std::string JR_Wheel::prizeText(std::uint64_t coins) {
  return Util::ShortFormatNumber(coins, 13);
}

void JR_Wheel::ShareToggleActive() {
  share_Toggle->setActive(SocialManager::IsLoggedIn() && ProcShareFeed::isRead());
  engine::write(share_Toggle->object(), "Text_share_bonus",
                fmt::format("(Share Bonus {} coins)", prizeText(info_vip::GetShareBonusCoin())));
  ChangeShareToggle();
}

bool JR_Wheel::sharesWin() const {
  return winner && share_Toggle->object().active() && share_Toggle->on();
}

void JR_Wheel::ChangeShareToggle() {
  prize_Text->set(prizeText(jackpotChip + (sharesWin() ? info_vip::GetShareBonusCoin() : 0)));
}

// The first closing counts: by the player, or by the countdown, which shares nothing.
void JR_Wheel::OnClose(bool click) {
  if (state != States::Result) return;
  state = States::Ready;
  SoundPlay("se_button");
  if (!winner) {
    ani->play(info_rush::wheel->result_picker != 0 ? "JackpotRush_ani_13_result1_finish"
                                                   : "JackpotRush_ani_13_result0_finish");
  } else if (click && sharesWin() && SocialManager::IsLoggedIn() && !ShareClaim::needsNewerApp()) {
    Sharelink();
  } else {
    claim(this);
  }
  if (const auto slot = info_obj::GetGoSlot()) slot->ChangeBetting(slotInfo().BetIndex);
}

// The server pays the prize along with the bonus. Without a bonus it still lies in the inbox.
void JR_Wheel::Sharelink() {
  constexpr int kind = 10;
  Debug::Log("Facebook Sharelink");
  info_game::is_sharing = true;
  const std::string token = ShareClaim::newToken(), url = ProcShareFeed::MakeShareJrRush(token);
  const ShareClaim::End end([wheel = engine::Ref(this)](const ShareClaim::Result& result) {
    info_game::is_sharing = false;
    GUIManager::Instance().HideLoading();
    result.granted ? credit(wheel, result.coins) : claim(wheel);
  });
  ShareClaim::share(url, token, kind, end, ProcShareFeed::IncShareCount);
  Debug::Log("ShareLink Success");
}

void JR_Wheel::claim(const engine::Ref<JR_Wheel>& wheel) {
  NetManager::Instance().InBoxREQ(info_rush::jackpot_rush_inbox_id, false, [wheel](IWebResponse& answer) {
    credit(wheel, answer.as<WebInBox::Response>().IC);
  });
}

void JR_Wheel::credit(const engine::Ref<JR_Wheel>& wheel, std::uint64_t coins) {
  myInfo().Chip(myInfo().Chip() + coins);
  if (const auto slot = info_obj::GetGoSlot(); slot && slot->uiNumber) slot->uiNumber->UpdateWinCredits({});
  if (!wheel) return;
  showCoins(*wheel->find("coin"));
  wheel->ani->play("JackpotRush_ani_13_result2_finish");
}

}  // namespace tessarine
