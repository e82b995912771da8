#pragma once
#include "protocol/IWebResponse.h"

namespace tessarine {

// Signing in as a guest or with the social network, from the title and from the lobby.
class ProcAccount {
 public:
  static constexpr const char* KEY_AUTO_LOGIN = "auto_login";

  static bool IsAutoLogin();
  static void EnableAutoLogin();
  static void DisableAutoLogin();
  static void Logout();
  static void LogoutNoTitle();
  static void Sign();       // lobby
  static void SignTitle();  // title: as a guest, then the social account
  static void ProcLoginFacebook();

 private:
  static void signTitleFacebook(IWebResponse&);
  static void onTitleAnswer(IWebResponse& answer);
  static void onLobbyAnswer(IWebResponse& answer);
};

}  // namespace tessarine
