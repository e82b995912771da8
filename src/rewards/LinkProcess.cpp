/*
 * Gathers the coins of a link's answer in bonusChip, picks a message by whether coins wait and by
 * the link's type, and pays them when the player confirms. OnLinkUrlResponse leads to
 * LinkConversion, whose popup comes back through OkCallback. A type without coins and without a
 * known reason skips the popup and goes to OkCallback directly.
 */
#include "rewards/LinkProcess.h"

#include "foundation/DataManager.h"
#include "foundation/NoticeInfo.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "rewards/ProcReward.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/RunPath.h"

namespace tessarine {
namespace {

void tell(TitleType title, const std::string& text) {
  GUIManager::Instance().ShowCallbackPopup(PopupType::Collect, title, text, {}, "OK",
                                           &LinkProcess::OkCallback);
}

struct Reason {
  const char* type;
  TitleType title;
  const char* text;
};
// Searched only when no coins wait; with a sum above zero the type merely chooses between the two
// success messages.
constexpr Reason reasons[] = {
    {"overlap", TitleType::Oops, "The click bonus is no \n longer available"},
    {"timeOut", TitleType::Oops, "The click bonus is no \n longer available"},
    {"unavailable", TitleType::JustMissed, "All 5 bonuses had been \n claimed already"},
    {"Maxcollection", TitleType::Oops,
     "The Bonus is not available.\n Share Bonus can be collected \n 5 times per day maximum."},
    {"self", TitleType::Oops, "Your own Click Bonus\n can not be claimed"},
};

}  // namespace

void LinkProcess::OnLinkUrlResponse(const WebLinkReward::Response& answer) {
  ProcReward::Resume();
  // Added and not assigned, so coins still waiting from an earlier answer stay in the sum that is
  // shown and paid.
  bonusChip->add(WaitingCoins(answer.RC));
  LinkConversion(DataManager::Instance().Linktype);
}

void LinkProcess::LinkConversion(const std::string& type) {
  if (bonusChip->sum() != 0) {
    const std::string coins = Util::ShortFormatNumber(bonusChip->sum(), 10, false, true, true);
    if (type == "free_coin_bonus") return tell(TitleType::Cool, coins + "\nFree Coins Received!");
    return tell(TitleType::Awesome, "TOTAL OF \n " + coins + "\n CLICK BONUS\n RECEIVED!");
  }
  const auto reason = std::find_if(std::begin(reasons), std::end(reasons),
                                   [&](const Reason& each) { return type == each.type; });
  if (reason == std::end(reasons)) return OkCallback();
  tell(reason->title, reason->text);
}

void LinkProcess::OkCallback() {
  // Refusals come through here as well, with a sum of 0, and then there is nothing to pay.
  if (bonusChip->sum() != 0) bonusChip->pay(*info_obj::pn_dir->find("dir_classic"));
  // When LinkConversion was given Linktype and calls this directly, its `type` refers to this same
  // string, so it must not read it afterwards.
  DataManager::Instance().Linktype.clear();
  GUIManager::Instance().HidePopup(true);
  NoticeInfo& notices = *DataManager::Instance().noticeInfo;
  if (notices.isExistNotice()) {
    ProcPopup::Insert("Admin_Notice", {RunPath::Lobby, notices.GetNoticeType(), notices.GetMessage(),
                                       notices.GetRewardNum()});
  }
}

}  // namespace tessarine
