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
  static void Sign();               // from the lobby and its dialogs
  static void SignTitle();          // as a guest, then with the social account
  static void ProcLoginFacebook();  // asks the server for the account that belongs to the social one

 private:
  static void signTitleSocial();
  static void takeLateAnswer(bool isCurrent);  // false: he has asked anew, or the title has begun anew
  static void onTitleAnswer(IWebResponse& response);
  static void onLobbyAnswer(IWebResponse& response, std::uint32_t idBefore);
};

}  // namespace tessarine
