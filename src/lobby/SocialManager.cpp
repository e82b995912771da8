/*
 * Connects the game with the social network's SDK for permissions, friends, invitations, shares
 * and sign-in. Requests go out through sdk(), and their answers arrive in SocialReply callbacks,
 * so code after a request can't count on its result. The friends come in two stages: the network's
 * list is kept and sent to the game server, whose answer then replaces it with friend codes and
 * chips. Signing in passes the network's user id and token to the game server through signIn().
 */
#include "lobby/SocialManager.h"

#include "engine/Class.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "lobby/InboxList.h"
#include "protocol/AnswerParts.h"
#include "protocol/LoginMessages.h"
#include "protocol/NetManager.h"
#include "protocol/SocialMessages.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

using engine::Json;

namespace {

SocialSdk& sdk() {
  return SocialSdk::current();
}

// A plain search for the name in the raw answer; without a raw answer nothing counts as granted.
bool grants(const SocialResult& result, const char* permission) {
  return result.raw && result.raw->find(permission) != std::string::npos;
}

// The entries of an answer's "data"; none when there are none.
const Json::Array& dataOf(const SocialResult& result) {
  // Static, because the function returns a reference that must outlive the call even when the
  // answer has no array.
  static const Json::Array nothing;
  const Json* data =
      result.tree && result.tree->kind() == Json::Kind::Object ? result.tree->find("data") : nullptr;
  return data && data->kind() == Json::Kind::Array ? data->entries() : nothing;
}

// An entry that is no object, lacks the key or holds something other than text gives an empty
// string, so callers can compare without checks of their own.
std::string textOf(const Json& entry, const char* key) {
  const Json* text = entry.kind() == Json::Kind::Object ? entry.find(key) : nullptr;
  return text && text->kind() == Json::Kind::Text ? text->asText() : std::string();
}

std::string userId() {
  const auto token = sdk().token();
  return token ? token->userId : std::string();
}

}  // namespace

void SocialManager::Init() {
  // Once the SDK is ready, a further call only reports the activation. The first call can do so
  // only in the callback, after the start has succeeded.
  if (sdk().isInitialized()) return sdk().activateApp();
  sdk().init(
      [] {
        if (sdk().isInitialized()) {
          sdk().activateApp();
        } else {
          Debug::Log("Failed to Initialize the Facebook SDK");
        }
      },
      {});
}

void SocialManager::step() {
  sdk().step();
}

std::string SocialManager::Token() {
  const auto token = sdk().token();
  return token ? token->text : std::string();
}
bool SocialManager::IsLoggedIn() {
  return sdk().isLoggedIn();
}

// ---- permissions ----

void SocialManager::HasPermission(const std::string& permission, engine::Callback<bool> callback) {
  sdk().get("/me/permissions/" + permission, SocialReply([=](const SocialResult& result) {
              // A missing answer is logged but doesn't end the function: the callback must run in
              // any case, and gets false when no entry grants the permission.
              if (!result.raw) Debug::Log("HasPermission null");
              const Json::Array& entries = dataOf(result);
              callback(std::any_of(entries.begin(), entries.end(), [&](const Json& entry) {
                return textOf(entry, "permission") == permission && textOf(entry, "status") == "granted";
              }));
            }));
}

void SocialManager::LoginFriend(engine::Callback<bool> callback) {
  sdk().logInRead({"user_friends"}, SocialReply([=](const SocialResult& result) {
                    Debug::Log(result.raw.value_or(""));
                    callback(grants(result, "user_friends"));
                  }));
}

// Without a token that carries the email permission, reply is never called, so nobody may wait for
// it.
void SocialManager::GetFacebookEmail(SocialReply reply) {
  const auto token = sdk().token();
  const bool allowed = token && std::count(token->permissions.begin(), token->permissions.end(), "email") > 0;
  if (allowed) return sdk().get("me?fields=email", std::move(reply));
  Debug::Log("GetFacebookEmail - not permitted");
}

// ---- friends ----

void SocialManager::GetFriendsList(engine::Callback<> callback) {
  // Without the friends permission no request goes out and callback isn't called either.
  if (!info_game::is_permission_friend) return;
  const std::string path = fmt::format("/me/friends?limit={}", Def::NUM_FACEBOOK_FRIEND_LIST);
  sdk().get(path, SocialReply([this, callback](const SocialResult& result) {
              // Each path through takeFriends leaves a list in Friends, so callback finds one, if
              // perhaps an empty one. The game server's answer may still be on its way by then.
              takeFriends(result);
              callback();  // the lobby waits for it, whatever came
            }));
}

void SocialManager::takeFriends(const SocialResult& result) {
  // With neither text nor error a list from before is kept. Any other answer, a failure included,
  // starts from an empty one.
  if (!result.raw && result.error.empty()) {
    Debug::Log("GetFriendsList - no result");
    if (!Friends) Friends.emplace();
    return;
  }
  Friends.emplace();
  // After an error, or without "data", the list stays empty and the game server isn't asked.
  const bool listed = result.error.empty() && result.tree && result.tree->kind() == Json::Kind::Object &&
                      result.tree->has("data");
  if (!listed) return;
  for (const Json& entry : dataOf(result)) {
    Friends->push_back(std::make_shared<Friend>(textOf(entry, "name"), textOf(entry, "id"), ""));
  }
  // A copy for the callback, because another request may replace Friends before the server
  // answers. The ids sent below come from this same list.
  const FriendList known = *Friends;
  NetManager::Instance().FacebookFriends(myInfo().FacebookId, Token(), *FriendFacebookIDs(),
                                         SuccessCallback(this, [this, known](IWebResponse& response) {
                                           mergeFriends(known, response.as<WebFacebookFriends::Response>());
                                         }));
}

// The game server's friends, with the names and balances that it knows.
void SocialManager::mergeFriends(const FriendList& known, const WebFacebookFriends::Response& answer) {
  // The result follows the server's order, with one place for each entry of FB. A place that
  // matches no known person stays null, so readers of Friends have to check for that.
  FriendList merged(answer.FB.size());
  for (const auto& person : known) {
    if (!person) continue;
    for (std::size_t i = 0; i < merged.size(); ++i) {
      // The server puts one character before the id: "x123" matches the person with id "123".
      // Entries of a single character or none are skipped, so an empty id can't match them.
      if (answer.FB[i].size() <= 1 || answer.FB[i].substr(1) != person->id) continue;
      merged[i] = std::make_shared<Friend>(entry(answer.NK, i), person->id, "");
      merged[i]->friendID = entry(answer.FC, i);
      merged[i]->chips = entry(answer.CH, i);
      break;
    }
  }
  Friends = std::move(merged);
  Debug::Log("friends - " + std::to_string(Friends->size()));
}

std::optional<std::vector<std::string>> SocialManager::FriendFacebookIDs() const {
  // No value means that no list has been received yet, unlike an empty list.
  if (!Friends) return {};
  std::vector<std::string> ids;
  // A null place gives an empty id, and 0 in FriendFriendIDs, so that index i means the same
  // person in both lists.
  for (const auto& person : *Friends) ids.push_back(person ? person->id : std::string());
  return ids;
}
std::optional<std::vector<std::uint64_t>> SocialManager::FriendFriendIDs() const {
  if (!Friends) return {};
  std::vector<std::uint64_t> ids;
  for (const auto& person : *Friends) ids.push_back(person ? person->friendID : 0);
  return ids;
}

// ---- invitations ----

void SocialManager::AppRequest(const std::vector<std::string>& ids) {
  // Without a session nothing is sent; the call only leaves a line in the log.
  if (!IsLoggedIn()) return Debug::Log("AppRequest - not signed in");
  sdk().appRequest({.message = "This game is awesome, join me. now!",
                    .to = ids,
                    .filters = {"app_non_users"},
                    .data = "Invite",
                    .title = "Invite your firends!"},
                   SocialReply([](const SocialResult& result) {
                     Debug::Log("AppRequest :" + result.raw.value_or(""));
                     if (!result.tree || !result.tree->find("request")) return Debug::Log("request is Null!");
                     const Json* to = result.tree->find("to");
                     if (!result.error.empty() || !to) return;
                     // Only ids with text count as invited; if none are left, the server isn't
                     // told.
                     std::vector<std::string> invited;
                     for (const Json& id : to->entries()) {
                       if (!id.asText().empty()) invited.push_back(id.asText());
                     }
                     if (invited.empty()) return;
                     NetManager::Instance().FacebookFriendsInvite(std::move(invited));
                     // Asking from the last known number on brings only newer gifts, not the whole
                     // inbox again.
                     NetManager::Instance().InBoxListREQ(myInfo().inboxList->LastNumber());
                   }));
}

void SocialManager::InviteFriends() {
  // The link carries the player's friend code as from_fcode, which tells whose invitation it is.
  const std::string link =
      Deployment::text("applink") + "?type=facebook_invite&from_fcode=" + std::to_string(myInfo().FriendCode);
  sdk().appInvite(link, Config::url_json_data() + "facebook/invite.jpg",
                  SocialReply([](const SocialResult& result) { Debug::Log(result.raw.value_or("")); }));
}

// ---- sharing ----

void SocialManager::ShareLink(const std::string& address, const std::string&, SocialReply reply) {
  // Both ways of posting need the form after this method has returned, so the callbacks hold
  // copies of it. The privacy setting is itself a piece of JSON, written out as text.
  const SocialSdk::Form form{{"link", address},
                             {"privacy", Json::object({{"value", "ALL_FRIENDS"}}).write()}};
  GUIManager::Instance().ShowLoading();
  sdk().get("/me/permissions/publish_actions", SocialReply([this, form, reply](const SocialResult& result) {
              if (!result.raw) return Debug::Log("ShareLink - rst = null");
              const Json::Array& entries = dataOf(result);
              // The path names a single permission, so the first entry is enough. If it is granted
              // the post goes out at once; otherwise LoginWrite asks the player first.
              if (!entries.empty() && textOf(entries[0], "status") == "granted")
                return sdk().post("/me/feed", form, reply);
              LoginWrite(reply, form);
            }));
}

void SocialManager::LoginWrite(SocialReply reply, const SocialSdk::Form& form) {
  sdk().logInPublish({"publish_actions"}, SocialReply([=](const SocialResult& result) {
                       // A refusal still calls reply, with an empty result, so that the caller
                       // learns that the share has ended.
                       grants(result, "publish_actions") ? sdk().post("/me/feed", form, reply)
                                                         : reply(SocialResult());
                     }));
}

void SocialManager::isPageLike(const std::string&) {
  sdk().get("/me/likes",
            SocialReply([](const SocialResult& result) { Debug::Log(result.raw.value_or("")); }));
}

// ---- signing in ----

void SocialManager::ConnectWindow() {
  ProcPopup::Insert("ConnectWindow");
}

void SocialManager::FacebookReLogin() {
  FristLogin = true;
  NetFacebookLogin();
}

void SocialManager::NetFacebookLogin() {
  constexpr int unknown = -303;
  signIn([this](IWebResponse& response) {
    // Only this code leads to a second try: LoginREQ runs first, and once it has succeeded
    // NewFaceBookIdLogin signs in again. Any other answer ends here.
    if (response.EC != unknown) return;
    NetManager::Instance().LoginREQ(SuccessCallback(this, [this](IWebResponse&) { NewFaceBookIdLogin(); }));
  });
}
void SocialManager::NewFaceBookIdLogin() {
  // No follow-up is passed, so a second -303 doesn't start another round.
  signIn({});
}

void SocialManager::signIn(SuccessCallback then) {
  // Without a token userId() is empty, and so FacebookId becomes empty too.
  myInfo().FacebookId = userId();
  NetManager::Instance().FacebookLogin(userId(), Token(), 0, myInfo().Platform,
                                       SuccessCallback(this, [then](IWebResponse& response) {
                                         const auto bonus = response.as<WebFacebookLogin::Response>().BC;
                                         // An answer with 0 leaves an earlier bonus as it is. The
                                         // value is set before then runs, so the follow-up sees
                                         // the new one.
                                         if (bonus != 0) myInfo().FacebookBonus = bonus;
                                         then(response);
                                       }));
}

void SocialManager::AuthCallback(const SocialResult& result) {
  // Whether the player is signed in is asked of the SDK; the result only supplies the text for the
  // log.
  if (!IsLoggedIn()) return Debug::Log("User cancelled login error : " + result.error);
  ApplicationManager::Instance().IsEscapePush = false;
}
void SocialManager::AuthCallback2(const SocialResult&) {
  GUIManager::Instance().ActionWinPopupClose();
}

static const engine::Class<SocialManager> declared("SocialManager");

}  // namespace tessarine
