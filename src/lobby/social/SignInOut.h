#pragma once
#include "engine/Scene.h"

namespace tessarine {

// Signing in to the social network or out of it, as dialogs offer it: code shows one of the two groups.
class SignInOut : public engine::Component {
 public:
  void Show(bool isOffered = true);
  void OnLogin();
  void OnLogout();
};

}  // namespace tessarine
