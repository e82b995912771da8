/*
 * Declares the one shared object through which screens reach the social network for sign-in,
 * permissions, friends and invitations. Results come back through the callbacks handed in, so a
 * caller carries on before it has them. The lobby shows the usual order: IsLoggedIn, then
 * LoginFriend for the permission, then GetFriendsList, and after that the list in Friends.
 */
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "foundation/MonoSingleton.h"
#include "lobby/SocialSdk.h"
#include "protocol/SocialMessages.h"

namespace tessarine {

// Declared by name alone, which is enough for the shared pointers in InviteFriendList; code that
// reads an invitation needs the full type.
struct InviteData;

// Friends, permissions and invitations of the social network.
class SocialManager : public MonoSingleton<SocialManager> {
 public:
  struct Friend {
    std::string id, name, imageURL;
    std::uint64_t friendID = 0;  // the friend code
    int vip = 0;
    std::uint64_t chips = 0;
    Friend() = default;
    // Takes the name before the id, while the fields stand the other way round. All three are
    // strings, so swapped arguments still compile.
    Friend(std::string name, std::string id, std::string imageURL)
        : id(std::move(id)), name(std::move(name)), imageURL(std::move(imageURL)) {}
  };
  using FriendList = std::vector<std::shared_ptr<Friend>>;  // a friend whom only the server knows is none

  void Init() override;
  void step() override;

  static std::string Token();
  static bool IsLoggedIn();
  void HasPermission(const std::string& permission, engine::Callback<bool> callback);
  void LoginFriend(engine::Callback<bool> callback);
  void GetFriendsList(engine::Callback<> callback = {});
  void mergeFriends(const FriendList& known, const WebFacebookFriends::Response& answer);
  std::optional<std::vector<std::string>> FriendFacebookIDs() const;
  std::optional<std::vector<std::uint64_t>> FriendFriendIDs() const;
  void GetFacebookEmail(SocialReply reply);
  void AppRequest(const std::vector<std::string>& ids);

  void ConnectWindow();
  void FacebookReLogin();
  void NetFacebookLogin();
  void NewFaceBookIdLogin();
  void AuthCallback(const SocialResult& result);
  void AuthCallback2(const SocialResult& result);
  void isPageLike(const std::string& pageId);
  void ShareLink(const std::string& address, const std::string& linkToken, SocialReply reply);
  void LoginWrite(SocialReply reply, const SocialSdk::Form& form);
  void InviteFriends();

  // An empty list differs from none: the lobby asks the network only while there is no value.
  std::optional<FriendList> Friends;  // none until they are first read
  std::vector<std::shared_ptr<InviteData>> InviteFriendList;
  bool FristLogin = false;  // the first sign-in since the last soft restart

 private:
  void takeFriends(const SocialResult& result);
  void signIn(SuccessCallback then);
};

}  // namespace tessarine
