/*
 * Shows the group that fits the login state and hands the two buttons' presses to ProcAccount.
 * Show reads the state at the moment of the call, so it has to be called again after a change.
 */
#include "lobby/social/SignInOut.h"

#include "engine/Class.h"

#include "foundation/ProcUtil.h"
#include "lobby/SocialManager.h"
#include "protocol/ProcAccount.h"
#include "shell/GUIManager.h"

namespace tessarine {

void SignInOut::Show(bool isOffered) {
  const bool isLoggedIn = SocialManager::IsLoggedIn();
  // When nothing is offered, both groups are hidden.
  find("FacebookLogin_Before")->setActive(isOffered && !isLoggedIn);
  find("FacebookLogin_After")->setActive(isOffered && isLoggedIn);
}

void SignInOut::OnLogin() {
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().HideDialog();
  ProcAccount::Sign();
}

void SignInOut::OnLogout() {
  ProcUtil::PlayButtonSound();
  ProcAccount::Logout();
}

static const engine::Class<SignInOut> declared("SignInOut", [](auto& c) {
  c.method("OnLogin", &SignInOut::OnLogin);
  c.method("OnLogout", &SignInOut::OnLogout);
});

}  // namespace tessarine
