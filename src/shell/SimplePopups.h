#pragma once
#include "shell/CustomPopup.h"

namespace tessarine {

// "LobbyPopUp": leave the machine?
class LobbyPopup : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void step() override;
  void OnBtnExit();
  void OnBtnContinue();

 private:
  float time_back = 0;
};

// "Exit_Game": leave the game?
class EndPopup : public CustomPopup {
 public:
  void Init(const engine::Arguments&) override {}
  void step() override { BackButton(); }
  void OnBtnExit();
  void OnBtnContinue();
  void OnBtnMoreGame() {}
};

// "LoginPopup": sign in with the social network?
class LoginPopup : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void step() override { BackButton(); }
  void OnLogin();
  void OnClickClose();

 private:
  bool isClicked = false;
};

// "ReviewPopUp": rate the game?
class ReviewPopUp : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void step() override;
  void OnRateUs();
  void OnNoThanks();

 private:
  float time = 0;
};

// "WelcomeBonus": the first coins.
class Welcome : public CustomPopup {
 public:
  void Init(const engine::Arguments&) override {}
  void created() override;
  void OnClickButton();
  void DisPlay();
  void DisPlayEnd();
  void UpdateCredits();

 private:
  bool isClicked = false;
};

}  // namespace tessarine
