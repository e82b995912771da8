/*
 * Asks for free coins and books what the answers bring. The NetManager methods queue a protocol
 * with its keys and callbacks; fill passes the new balance and the coins to Balance. Link and
 * share answers have their own OnResponse, because some of their error codes still have to reach
 * the success callback, and hand the other codes to the base class.
 */
#include "protocol/BonusMessages.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "protocol/NetManager.h"
#include "rewards/AnalyticsManager.h"
#include "shell/GUIManager.h"

namespace tessarine {

void WebBonus::Response::fill() {
  // CH is the new balance, and total is what this answer adds: BC 1000, LC 200, FR 0 and VP 50
  // make 1250.
  Balance::take(CH, total());
  // Gets the coins of the bonus alone, without the comeback, friend and VIP coins.
  AnalyticsManager::Instance().GetBonusInfo(BC, BK);
  myInfo().item_2xbooster_count(IBWC);
}

// Links that bring nothing are no failures: the player is told why by the link type.
void WebLinkReward::Response::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  static constexpr std::pair<int, const char*> outcomes[] = {
      {-207, "overlap"}, {-209, "overlap"}, {-407, "overlap"},     {-507, "overlap"},       {-208, "timeOut"},
      {-408, "timeOut"}, {-406, "self"},    {-409, "unavailable"}, {-410, "Maxcollection"},
  };
  // Reported before the codes are looked at, so links that bring nothing are counted as well.
  AnalyticsManager::Instance().InflowLink(LI, LT, RC, EC);
  for (const auto& [code, type] : outcomes) {
    if (code != EC) continue;
    logResult();
    // The reason takes the place of the link type that fill stores: -208 leaves "timeOut".
    // Returning here keeps the base class from handling the code.
    DataManager::Instance().Linktype = type;
    return success(*this);
  }
  IWebResponse::OnResponse(success, error);
}

void WebLinkReward::Response::fill() {
  Balance::take(CH, RC);
  DataManager::Instance().Linktype = LT;
}

void WebFacebookShareReward::Response::OnResponse(const SuccessCallback& success,
                                                  const ErrorCallback& error) {
  constexpr int usedBefore = -207, noReward = -210;
  if (EC == noReward) {
    logResult();
    // RC stays as the server sent it; RN is what tells the callback that nothing was granted.
    RN = 0;
    success(*this);
  } else if (EC == usedBefore) {
    logResult();
    RN = 0;
    RC = 0;
    // The queue goes on at once; who shared hears of it when the player has read the message.
    NetManager& net = NetManager::Instance();
    // Copied before Next moves the queue on, while entry 0 is still the request that is answered
    // here.
    const SuccessCallback sharer =
        net.requestList.empty() ? SuccessCallback() : net.requestList[0].successCallback;
    net.HideLoading();
    net.Next();
    // The player closes the message after this method has returned, so the callback and the answer
    // are captured by value. mutable lets the copied answer be passed on as one that may be
    // changed.
    const auto closed = [sharer, answer = *this]() mutable {
      GUIManager::Instance().HidePopup(false);
      sharer(answer);
    };
    GUIManager::Instance().ShowCallbackPopup(PopupType::POPUP_OK, TitleType::Oops,
                                             "The click bonus is no\n longer available", {}, "OK", closed);
  } else {
    IWebResponse::OnResponse(success, error);
  }
}

void WebFacebookShareReward::Response::fill() {
  // Has to come before the take: with RC 500 and RN 0, no coins are added, though CH is still
  // passed on.
  if (RN == 0) RC = 0;  // nothing is granted
  Balance::take(CH, RC);
}

// The offer on leaving a machine: no offer is told to nobody.
const CodeRule& WebRecoup::Response::rule() const {
  // Static, because the reference returned has to outlive the call.
  static const CodeRule none{{}, ""};
  return none;
}

void NetManager::BonusREQ(int bonusKind, SuccessCallback success, ResponseCallback response) {
  add(Protocol::bonus, WebBonus::Request{bonusKind}, std::move(success), std::move(response));
}
// Uses the same protocol as BonusREQ, with the further keys of Request2 for the video.
void NetManager::BonusREQReward(int bonusKind, const std::string& video, int slotIndex, int multiple,
                                SuccessCallback success, ResponseCallback response) {
  add(Protocol::bonus, WebBonus::Request2{bonusKind, video, slotIndex, multiple}, std::move(success),
      std::move(response));
}
void NetManager::AdReward(int tk, int ak, SuccessCallback success) {
  add(Protocol::adreward, WebAdReward::Request{tk, ak}, std::move(success));
}
void NetManager::LinkRewardREQ(const std::string& link, SuccessCallback success) {
  add(Protocol::linkReward, WebLinkReward::Request{link}, std::move(success));
}
void NetManager::FacebookShareReward(const std::string& linkToken, int shareKind, SuccessCallback success,
                                     ResponseCallback response) {
  add(Protocol::FbShareReward, WebFacebookShareReward::Request{linkToken, shareKind}, std::move(success),
      std::move(response));
}
void NetManager::Recoup(SuccessCallback success, ResponseCallback response) {
  add(Protocol::recoup, NoKeys(), std::move(success), std::move(response));
}

}  // namespace tessarine
