/*
 * Lets the player choose an account: guest, social network, or another game account that the
 * social account owns. ConnectWindow wipes the stored identity as it opens, then hands a guest to
 * ModeTitle and a social sign-in to ProcAccount. FacebookAccount either logs in with the
 * FacebookId kept in myInfo() or ends the social session, which on the title screen leads back to
 * ConnectWindow. The handlers are registered by name at the end.
 */
#include "lobby/ConnectWindow.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/SocialManager.h"
#include "lobby/UIMyInfo.h"
#include "protocol/LoginMessages.h"
#include "protocol/NetManager.h"
#include "protocol/ProcAccount.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeTitle.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"

namespace tessarine {
namespace {

engine::Image& backdrop() {
  return *GUIManager::Instance().goPopup->get<engine::Image>();
}

void logOutOfNetwork() {
  if (SocialSdk::current().isLoggedIn()) SocialSdk::current().logOut();
}

}  // namespace

// ---- ConnectWindow ----

void ConnectWindow::Init(const engine::Arguments& val) {
  // The fields are emptied before LocalDataSave, so that the emptied identity is what gets stored.
  myInfo().Id(0);
  myInfo().CertKey("");
  myInfo().FacebookId.clear();
  myInfo().LocalDataSave();
  // Only a first argument of true clears away an open machine and the loading screens; without
  // arguments they stay as they are.
  if (!val.empty() && val[0].as<bool>()) {
    if (info_obj::GetGoSlot()) ModeSlot::Instance()->CloseSlot();
    info_obj::goLoadSlot->setActive(false);
    info_obj::goLoadLobby->setActive(false);
    SoundManager::Instance().PlayLocalBGM("bgm_lobby", true);
  }
  // The backdrop belongs to the popup layer and not to this window, so its colour has to be put
  // back in hidden().
  tmp = std::exchange(backdrop().color, engine::Color{0, 0, 0, 0});
  changedBackdrop = true;
}

void ConnectWindow::hidden() {
  Debug::Log("ConnectWindow disable");
  // The flag is cleared as it is read: a second call, or one without Init before it, leaves the
  // backdrop alone.
  if (std::exchange(changedBackdrop, false)) backdrop().color = tmp;
}

void ConnectWindow::OnClickGuestButton() {
  if (ProcUtil::IsDisConnectPopup() || clickCheck || !accepts()) return;
  // Nothing in this class resets the flag, so after a guest click further clicks on either button
  // do nothing.
  clickCheck = true;
  GUIManager::Instance().HideGUINow();
  GUIManager::Instance().ShowLoading();
  // The social session ends before Login, so that the guest doesn't start with one still open.
  logOutOfNetwork();
  ModeTitle::Instance()->Login();
}

void ConnectWindow::OnClickFackbookButton() {
  if (ProcUtil::IsDisConnectPopup() || clickCheck || !accepts()) return;
  GUIManager::Instance().HideGUINow();
  logOutOfNetwork();
  ProcAccount::SignTitle();
}

// ---- FacebookAccount ----

void FacebookAccount::Init(const engine::Arguments& val) {
  if (val.empty()) return;
  const engine::Object& texts = *find("Description");
  // The arguments are the name, the chips and the level, in this order and with exactly these
  // types.
  write(texts, "Username(Text)", Util::AbbreviationString(val.at(0).as<std::string>(), 20));
  write(texts, "UserChips(Text)", Util::ShortFormatNumber(val.at(1).as<std::uint64_t>(), 22, true));
  write(texts, "Userlevel(Text)", std::to_string(val.at(2).as<std::uint32_t>()));
}

void FacebookAccount::OnYes() {
  if (!accepts()) return;
  Debug::Log("FacebookAccount::OnYes");
  // The 1 sets this login apart from SocialManager::signIn, which passes 0 there. The new account
  // number is taken over only in the callback, while the popup closes without waiting for it.
  NetManager::Instance().FacebookLogin(myInfo().FacebookId, SocialManager::Token(), 1, myInfo().Platform,
                                       SuccessCallback([](IWebResponse& answer) {
                                         UIMyInfo::IsLoadUserData = false;
                                         myInfo().Id(answer.as<WebFacebookLogin::Response>().ID);
                                         ProcAccount::EnableAutoLogin();
                                         ProcJackpotInfo::Restart();
                                       }));
  info_game::is_first_play = false;
  OnHidePopup({});
}

void FacebookAccount::OnNo() {
  if (!accepts()) return;
  ApplicationManager::Instance().IsEscapePush = true;
  SocialSdk::current().logOut();
  // In other modes closing the popup is enough. On the title screen the player still has to choose
  // an account, so ConnectWindow follows.
  if (*ProcMode::mode != Def::MODE_TITLE) return GUIManager::Instance().HideGUI();
  GUIManager::Instance().HideGUINow();
  ProcPopup::Insert("ConnectWindow");
}

// ---- DCLogin ----

void DCLogin::OnLogin() {
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().HideDialog();
  ProcAccount::Sign();
}

static const engine::Class<ConnectWindow, CustomPopup> declaredConnectWindow("ConnectWindow", [](auto& c) {
  c.method("OnClickGuestButton", &ConnectWindow::OnClickGuestButton);
  c.method("OnClickFackbookButton", &ConnectWindow::OnClickFackbookButton);
});
static const engine::Class<FacebookAccount, CustomPopup> declaredFacebookAccount(
    "FacebookAccount", [](auto& c) {
      c.method("OnYes", &FacebookAccount::OnYes);
      c.method("OnNo", &FacebookAccount::OnNo);
    });
static const engine::Class<DCLogin, DialogContent> declaredLogin("DCLogin", [](auto& c) {
  c.method("OnLogin", &DCLogin::OnLogin);
});

}  // namespace tessarine
