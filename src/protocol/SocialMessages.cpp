/*
 * Sends the requests about friends, gifts, ranking and the player's own card, and reports
 * invitations to the analytics. Each method builds its request and hands it with the callbacks to
 * add(), under the script name that also picks the reader. Lists are taken by value and moved on,
 * so a caller can give its own list away without a copy.
 */
#include "protocol/SocialMessages.h"

#include "foundation/MyInfo.h"
#include "protocol/NetManager.h"
#include "rewards/AnalyticsManager.h"

namespace tessarine {

// Passes on the two numbers of the answer; the list FL stays in the answer for the success
// callback.
void WebFriendInvite::Response::fill() {
  AnalyticsManager::Instance().FacebookInvite(IN, IR);
}

void NetManager::FacebookFriends(const std::string& fb, const std::string& tk, List<std::string> friends,
                                 SuccessCallback success, ResponseCallback response) {
  add(Protocol::facebook_friends, WebFacebookFriends::Request{fb, tk, std::move(friends)}, std::move(success),
      std::move(response));
}
void NetManager::FacebookUserInfo(const std::string& fb, SuccessCallback success, ResponseCallback response) {
  add(Protocol::facebook_info, WebFacebookInfo::Request{fb}, std::move(success), std::move(response));
}
void NetManager::FacebookFriendsInvite(List<std::string> invited, SuccessCallback success,
                                       ResponseCallback response) {
  add(Protocol::facebook_friendInvite, WebFriendInvite::Request{std::move(invited)}, std::move(success),
      std::move(response));
}
void NetManager::SendGiftREQ(List<std::uint64_t> friendCodes, SuccessCallback success) {
  add(Protocol::gift, WebSendGift::Request{std::move(friendCodes)}, std::move(success));
}
void NetManager::PlayerInfoREQ(std::uint64_t friendCode, SuccessCallback success) {
  // The player's own code is replaced by 0: with own code 42, asking for 42 sends 0 and asking for
  // 43 sends 43.
  const bool own = friendCode == myInfo().FriendCode;
  add(Protocol::playerinfo, WebPlayerInfo::Request{own ? 0 : friendCode}, std::move(success));
}
void NetManager::RankREQ(int kind, List<std::string> friends, SuccessCallback success) {
  add(Protocol::rank, WebRank::Request{kind, std::move(friends)}, std::move(success));
}
void NetManager::ThumbnailREQ(SuccessCallback success, ResponseCallback response) {
  // Sends what MyInfo holds now, so a new picture or name has to be stored there before the call.
  add(Protocol::thumbnail, WebThumbnail::Request{myInfo().Thumbnail, myInfo().NickName}, std::move(success),
      std::move(response));
}

}  // namespace tessarine
