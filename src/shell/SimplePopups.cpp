/*
 * Holds the behaviour of five small popups: leaving a machine, quitting, signing in, rating and
 * the welcome bonus. Their button handlers first ask accepts() before they close or act, except
 * for the rating button. Two of the popups also run a clock in step() that ends them without a
 * click, and the welcome bonus pays first and moves on by delayed calls.
 */
#include "shell/SimplePopups.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "protocol/ProcAccount.h"
#include "rewards/CoinGrant.h"
#include "shell/GUIManager.h"
#include "slot/ModeSlot.h"

namespace tessarine {

// ---- LobbyPopup ----

void LobbyPopup::Init(const engine::Arguments& val) {
  // The first argument decides whether the second info text is switched on.
  if (val.at(0).as<bool>()) find("Info(Text2)")->setActive(true);
  time_back = 0;
}

void LobbyPopup::step() {
  time_back += engine::Clock::delta();
  // Left alone for half a second, the popup acts as if the back button had been pressed.
  if (time_back >= 0.5f) BackButton();
}

void LobbyPopup::OnBtnExit() {
  if (!accepts()) return;
  OnHidePopup({});
  ModeSlot::Instance()->GoLobby();
}

void LobbyPopup::OnBtnContinue() {
  if (accepts()) OnHidePopup({});
}

// ---- EndPopup ----

void EndPopup::OnBtnExit() {
  if (accepts()) ProcUtil::CloseApp();
}

void EndPopup::OnBtnContinue() {
  if (accepts()) OnHidePopup({});
}

// ---- LoginPopup ----

void LoginPopup::Init(const engine::Arguments&) {
  // Being initialised with arguments is treated as a programming error, whatever they hold.
  throw std::logic_error("LoginPopup takes no arguments");
}

void LoginPopup::OnLogin() {
  // Both buttons share isClicked, so after the first accepted click neither does anything more,
  // and signing in can't start twice.
  if (isClicked || !accepts()) return;
  isClicked = true;
  GUIManager::Instance().HideGUINow();
  ProcAccount::Sign();
}

void LoginPopup::OnClickClose() {
  if (isClicked || !accepts()) return;
  isClicked = true;
  GUIManager::Instance().HideGUI();
}

// ---- ReviewPopUp ----

void ReviewPopUp::Init(const engine::Arguments& val) {
  time = 0;
  // Any argument at all, whatever its value, stores the present time as the review date; without
  // one the stored date stays.
  if (!val.empty()) DataManager::Instance().SetKeyData("ReviewDate", Util::GetUnixEpochTime());
}

void ReviewPopUp::step() {
  time += engine::Clock::delta();
  // Twenty seconds without a refusal count as one. OnRateUs neither closes the popup nor stops
  // this clock.
  if (time >= 20) OnNoThanks();
}

void ReviewPopUp::OnRateUs() {
  Util::RateUs();
}

void ReviewPopUp::OnNoThanks() {
  if (!accepts()) return;
  GUIManager::Instance().HideGUI();
  engine::runOnce(GUIManager::Instance().ActionWinPopupClose);
}

// ---- Welcome ----

void Welcome::created() {
  // Only reads the amount for the texts; it stays owed until DisPlay takes it.
  const std::string coins = Util::AddComma(myInfo().Welcome);
  find("Coin_TEXT")->get<engine::Text>()->set(coins + "\nCOINS");
  find("Description")->get<engine::Text>()->set("Welcome to Tessarine Slots\nBonus " + coins + " Coins");
}

void Welcome::OnClickButton() {
  if (isClicked || !accepts()) return;
  isClicked = true;
  DisPlay();
}

void Welcome::DisPlay() {
  // The amount is set to 0 as it is taken, so the same bonus can't be paid out again.
  payCoins(std::exchange(myInfo().Welcome, 0), *find("dir_ex"));
  // The credit display follows 0.3 s after the payment and the closing 2.5 s after it, both
  // counted from the click.
  callLater("UpdateCredits", 0.3f);
  callLater("DisPlayEnd", 2.5f);
}

void Welcome::UpdateCredits() {
  ProcUtil::UpdateCredits();
}

void Welcome::DisPlayEnd() {
  // The closing clip is optional; the next popup is asked for either way, without waiting for the
  // clip to end.
  if (const auto clips = get<engine::ClipPlayer>()) clips->play("WelcomeBonus_Out");
  RunNextPopup();
}

// ---- class table ----

static const engine::Class<LobbyPopup, CustomPopup> declaredLobbyPopup("LobbyPopup", [](auto& c) {
  c.method("OnBtnExit", &LobbyPopup::OnBtnExit);
  c.method("OnBtnContinue", &LobbyPopup::OnBtnContinue);
});
static const engine::Class<EndPopup, CustomPopup> declaredEndPopup("EndPopup", [](auto& c) {
  c.method("OnBtnExit", &EndPopup::OnBtnExit);
  c.method("OnBtnContinue", &EndPopup::OnBtnContinue);
  c.method("OnBtnMoreGame", &EndPopup::OnBtnMoreGame);
});
static const engine::Class<LoginPopup, CustomPopup> declaredLoginPopup("LoginPopup", [](auto& c) {
  c.method("OnLogin", &LoginPopup::OnLogin);
  c.method("OnClickClose", &LoginPopup::OnClickClose);
});
static const engine::Class<ReviewPopUp, CustomPopup> declaredReviewPopUp("ReviewPopUp", [](auto& c) {
  c.method("OnRateUs", &ReviewPopUp::OnRateUs);
  c.method("OnNoThanks", &ReviewPopUp::OnNoThanks);
});
static const engine::Class<Welcome, CustomPopup> declaredWelcome("Welcome", [](auto& c) {
  c.method("OnClickButton", &Welcome::OnClickButton);
  // This name and the next must match the strings that DisPlay passes to callLater.
  c.method("UpdateCredits", &Welcome::UpdateCredits);
  c.method("DisPlayEnd", &Welcome::DisPlayEnd);
});

}  // namespace tessarine
