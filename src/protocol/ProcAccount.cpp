/*
 * Signs the player in from the title or from the lobby, and keeps the saved flag for the automatic
 * login. On the title a guest login goes first, then the social dialog, and then the server is
 * asked for the account that belongs to the social id; its result code decides how the title goes
 * on. The lobby path has no guest step and can fall back to the id the player had before. Both
 * paths work on myInfo() and the SDK's current token, and since the answers arrive in callbacks,
 * the player may have moved on by then.
 */
#include "protocol/ProcAccount.h"

#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "lobby/SocialDialog.h"
#include "lobby/SocialManager.h"
#include "lobby/UIMyInfo.h"
#include "protocol/LoginMessages.h"
#include "protocol/NetManager.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ModeTitle.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "slot/Slot.h"
#include "slot/UIUserInfo.h"

namespace tessarine {

namespace {

// Result codes in response.EC, where 0 is success. The title and the lobby treat them differently:
// -303 starts another guest sign-in on the title, but in the lobby it clears the account and
// restarts.
constexpr int unknown = -303, refused = -302, takenByAnother = -301;

const std::vector<std::string> permissions{"public_profile", "email", "user_friends"};

void restart() {
  ProcJackpotInfo::Restart();
}

void titleSuccess() {
  if (ModeTitle::Instance()) ModeTitle::Instance()->SuccessLogin();
}

void logOutSocial() {
  if (SocialManager::IsLoggedIn()) SocialSdk::current().logOut();
}

// The name that the social network knows the player by. Without one he keeps his own.
void takeNickName(engine::Callback<> then = {}) {
  // Returns before the name is there. The follow-up runs whether or not the reply holds a name, so
  // a failed request doesn't keep the screens from being refreshed.
  SocialSdk::current().get("/me", SocialReply([then](const SocialResult& result) {
                             Debug::Log(result.raw.value_or(""));
                             const std::string name =
                                 ProcUtil::GetJson_string(result.tree ? result.tree->find("name") : nullptr);
                             if (!name.empty()) myInfo().NickName = name;
                             then();
                           }));
}

void chooseAgain() {
  ApplicationManager::Instance().IsEscapePush = true;
  ProcPopup::Insert("ConnectWindow");
}

bool isChoosing() {
  const ModeTitle* title = ModeTitle::Instance();
  // The title is checked for null first because the last two conditions read it. All of them must
  // hold: a player who has left this waiting step counts as having decided.
  return title && *ProcMode::mode == Def::MODE_TITLE && title->m_iMode() == ModeTitle::MODE_READY_COMPLETE &&
         title->mode_login() == ModeTitle::MODE_LOGIN_WAIT_FACEBOOK;
}

// Handed to takeNickName as its follow-up, so the screens are redrawn after the new name is stored
// and not with the old one.
void refreshScreens() {
  SocialManager::Instance().GetFriendsList();
  if (UIMyInfo::exists()) UIMyInfo::Instance().SetMyInfo(true);
  if (ProcMode::mode == Def::MODE_LOBBY) ModeLobby::Instance()->MakeLobbyButton();
  if (ProcMode::mode == Def::MODE_SLOT) {
    if (const auto slot = ModeSlot::Instance()->GetSlot()) {
      if (const auto bar = slot->object().getInChildren<UIUserInfo>()) {
        bar->PicImageSet();
        bar->NickNameSet();
      }
    }
  }
  ModeLobby::Instance()->Freebies();
}

void useSocialAccount() {
  MyInfo& my = myInfo();
  my.Thumbnail = 0;  // the social picture takes the place of the built-in one
  // Without a token the id stays as ProcLoginFacebook or Sign stored it before asking the server.
  if (const auto token = SocialSdk::current().token()) my.FacebookId = token->userId;
}

}  // namespace

// ---- the next start ----

bool ProcAccount::IsAutoLogin() {
  const MyInfo& my = myInfo();
  // Only id 0 together with an empty key means that there is no account; either one alone lets the
  // check go on to the saved flag.
  if (my.Id() == 0 && my.CertKey().empty()) {
    Debug::Log("ProcAccount::IsAutoLogin() - myInfo.Id :0, CertKey:");
    return false;
  }
  // The presence of the key decides; its value "ok" is not read.
  const bool wanted = engine::Settings::has(KEY_AUTO_LOGIN);
  Debug::Log(wanted ? "ProcAccount::IsAutoLogin() - KEY_AUTO_LOGIN hasKey"
                    : "ProcAccount::IsAutoLogin() - fail");
  return wanted;
}
void ProcAccount::EnableAutoLogin() {
  engine::Settings::set(KEY_AUTO_LOGIN, "ok");
}
void ProcAccount::DisableAutoLogin() {
  engine::Settings::remove(KEY_AUTO_LOGIN);
}

void ProcAccount::Logout() {
  Debug::Log("ProcAccount::Logout()");
  // The flag and the social session go before the restart, so that the next start doesn't find
  // them.
  LogoutNoTitle();
  restart();
}
void ProcAccount::LogoutNoTitle() {
  DisableAutoLogin();
  logOutSocial();
}

// ---- title ----

void ProcAccount::SignTitle() {
  Debug::Log("SignTitle");
  // An earlier attempt may still get its answer. With its dialog dropped, that answer goes to
  // takeLateAnswer and cannot finish the new attempt.
  SocialDialog::Drop();
  NetManager::Instance().LoginREQ([](IWebResponse&) { signTitleSocial(); });
}

void ProcAccount::signTitleSocial() {
  Debug::Log("SignTitleFacebook");
  // With a session already open there is neither a dialog nor a FacebookLogin request: the title
  // succeeds on the login just made, and only the name is fetched.
  if (SocialManager::IsLoggedIn()) {
    takeNickName();
    return titleSuccess();
  }
  const auto dialog = SocialDialog::open([] {
    // The choice is offered again first, then the popup tells the player why.
    chooseAgain();
    GUIManager::Instance().SimplePopup("The sign-in got no answer.\nTry again, or play as a guest.",
                                       PopupType::POPUP_OK);
  });
  SocialSdk::current().logInRead(permissions, SocialReply([dialog](const SocialResult&) {
                                   const bool isCurrent = static_cast<bool>(dialog);
                                   // The handle is tested first, as answered() may only be called
                                   // on a dialog that still exists. If answered() gives false, the
                                   // answer is late as well, but isCurrent stays true and the
                                   // player may still be served.
                                   if (!isCurrent || !dialog->answered()) return takeLateAnswer(isCurrent);
                                   SocialManager::IsLoggedIn() ? ProcLoginFacebook() : chooseAgain();
                                 }));
}

// Whoever still chooses has what he asked for. The choice has forgotten his guest account: there is a new one
// first. A guest who has gone on stays one.
void ProcAccount::takeLateAnswer(bool isCurrent) {
  if (!SocialManager::IsLoggedIn()) return;
  if (isCurrent && isChoosing()) {
    ProcPopup::ClearPopup();
    NetManager::Instance().LoginREQ([](IWebResponse&) { ProcLoginFacebook(); });
  } else if (myInfo().FacebookId.empty()) {
    // An empty FacebookId means that the account in use isn't tied to a social one, so the session
    // that came late is closed. With an id filled in, the session stays.
    logOutSocial();
  }
}

void ProcAccount::ProcLoginFacebook() {
  const auto token = SocialSdk::current().token();
  if (!token) {
    Debug::Log("ProcAccount::ProcLoginFacebook() - no token");
    // No token is no failure for the title: the guest login has already gone through, and the
    // player goes on with it.
    return titleSuccess();
  }
  myInfo().FacebookId = token->userId;
  Debug::Log(token->userId);
  NetManager::Instance().FacebookLogin(token->userId, token->text, 0, myInfo().Platform, onTitleAnswer);
}

void ProcAccount::onTitleAnswer(IWebResponse& response) {
  switch (response.EC) {
    case 0:
      useSocialAccount();
      takeNickName();
      return titleSuccess();
    case unknown:  // a new account is made for the social one
      // The logout must come before SignTitle. With the session still open, signTitleSocial would
      // take its shortcut for logged-in players and never ask the server about the social account
      // again.
      logOutSocial();
      return SignTitle();
    case takenByAnother:  // the popup "FacebookAccount" asks the player
      return;
    default:
      // The answer may arrive after the title has been left; then there is no title to tell. The
      // code -302 also ends up here, as only the lobby has a branch for it.
      if (ProcMode::mode != Def::MODE_TITLE) return;
      ModeTitle::Instance()->ConnectionLost();
  }
}

// ---- lobby ----

void ProcAccount::Sign() {
  Debug::Log("Sign");
  if (SocialManager::IsLoggedIn()) return;
  SocialSdk::current().logInRead(
      permissions, SocialReply([](const SocialResult&) {
        const auto token = SocialSdk::current().token();
        // A sign-in that was cancelled or failed ends here, before IsEscapePush is touched, so
        // nothing has to be put back.
        if (!SocialManager::IsLoggedIn() || !token) return;
        // Stays false while the server is asked. Both ways out, onLobbyAnswer and the failure
        // callback, set it to true again.
        ApplicationManager::Instance().IsEscapePush = false;
        myInfo().FacebookId = token->userId;
        Debug::Log(token->userId);
        // The id is copied when the request goes out, since onLobbyAnswer needs the one from
        // before the answer to restore it after a refusal.
        const auto answered = [id = myInfo().Id()](IWebResponse& response) { onLobbyAnswer(response, id); };
        const auto failed = [](ResponseType) { ApplicationManager::Instance().IsEscapePush = true; };
        NetManager::Instance().FacebookLogin(token->userId, token->text, 0, myInfo().Platform, answered,
                                             failed);
      }));
}

void ProcAccount::onLobbyAnswer(IWebResponse& response, std::uint32_t idBefore) {
  ApplicationManager::Instance().IsEscapePush = true;
  MyInfo& my = myInfo();
  // Read for every result code; a bonus of 0 leaves the stored one as it is.
  if (const std::uint64_t bonus = response.as<WebFacebookLogin::Response>().BC) my.FacebookBonus = bonus;
  if (response.EC == 0) {
    useSocialAccount();
    takeNickName(refreshScreens);
  } else if (response.EC == refused) {
    my.Id(idBefore);  // the player goes on with the account he has
  } else if (response.EC == unknown) {
    info_game::is_303 = true;
    my.Id(0);
    my.CertKey({});
    my.FacebookId.clear();
    // Saved after the id, the key and the social id are cleared and before the restart, so that
    // the old account isn't what gets saved.
    my.LocalDataSave();
    UIMyInfo::IsLoadUserData = false;
    EnableAutoLogin();
    restart();
  }
}

}  // namespace tessarine
