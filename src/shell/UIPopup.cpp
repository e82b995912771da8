/*
 * Fills the system popup and decides what its two buttons do. ShowPopup and SimplePopup store the
 * kind and the callbacks and choose the prepared label objects through SetButton. A click then
 * goes to the stored callback if there is one, otherwise to the default action for the stored
 * kind. Each new popup replaces both callbacks, so those of an earlier one cannot answer its
 * clicks.
 */
#include "shell/UIPopup.h"

#include "engine/Class.h"
#include "engine/Log.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"
#include "foundation/FileIO.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "protocol/NetManager.h"
#include "protocol/ProcAccount.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/GUIManager.h"

namespace tessarine {
namespace {

// name() indexes this by the enum's value, so the order must follow PopupType and a new kind needs
// its entry here.
constexpr const char* kinds[] = {
    "None",       "ReJoin",        "LoginInvalid",   "ValidPurchase", "VersionMismatch",
    "LobbyAsset", "SystemMessage", "NotEnoughChip",  "POPUP_OK",      "POPUP_OKCANCEL",
    "Collect",    "ServerOff",     "SchedulerError", "BundleLoading"};
// Each label stands at the index of its object in arrGreenButton, and those below likewise in
// arrRedButton. A text outside these tables cannot be shown on a button.
constexpr std::array greenLabels{"Retry", "OK", "YES", "Reconnect"};
constexpr std::array redLabels{"Close", "Go to Lobby", "NO"};

const char* name(PopupType type) {
  return kinds[static_cast<int>(type)];
}

// Shows the one that bears the label, if any does.
template <std::size_t N>
bool showLabel(const std::vector<engine::Ref<engine::Object>>& variants,
               const std::array<const char*, N>& labels, const std::string& label) {
  bool isKnown = false;
  // The loop goes on after a match, since the other variants must be switched off. With redLabels,
  // "Go to Lobby" turns on variant 1, turns off 0 and 2 and returns true.
  for (std::size_t i = 0; i < N && i < variants.size(); ++i) {
    variants[i]->setActive(label == labels[i]);
    isKnown |= label == labels[i];
  }
  return isKnown;
}

// The account belongs to another device now: this one forgets it and ends.
void forgetAccount() {
  FileIO::Delete("localtemp.sav");
  myInfo().Id(0);
  myInfo().CertKey("");
  myInfo().FacebookId.clear();
  // Saving comes after the fields are cleared, so that the old account is not written back, and
  // the flush comes before the timer that closes the app.
  myInfo().LocalDataSave();
  engine::Settings::flush();
  GUIManager::Instance().HidePopup(true);
  ProcAccount::LogoutNoTitle();
  ProcTimer::RegistTimer(1, ProcUtil::CloseAppAfter1Sec);
}

}  // namespace

void UIPopup::setTexts(TitleType title, const std::string& desc, const std::string& errorCode) {
  for (std::size_t i = 0; i < arrTitle.size(); ++i)
    arrTitle[i]->setActive(static_cast<TitleType>(i) == title);
  textDesc->set(desc);
  textErrorCode->set(errorCode);
}

void UIPopup::ShowPopup(PopupType kind, TitleType title, const std::string& desc,
                        const std::string& errorCode, const std::string& buttonLabel1,
                        const std::string& buttonLabel2) {
  // Empty callbacks leave both clicks to the default actions for the kind.
  ShowPopup(kind, title, desc, errorCode, buttonLabel1, {}, buttonLabel2, {});
}

void UIPopup::ShowPopup(PopupType kind, TitleType title, const std::string& desc,
                        const std::string& errorCode, const std::string& buttonLabel1,
                        engine::Callback<> onOK, const std::string& buttonLabel2,
                        engine::Callback<> onCancel) {
  GUIManager::Instance().EffectOff();
  Debug::Log(name(kind));
  setActive(true);
  type = kind;
  // With None the heading, text and error code of the last popup stay, while buttons and callbacks
  // are still replaced.
  if (kind != PopupType::None) setTexts(title, desc, errorCode);
  SetButton(buttonLabel1, buttonLabel2);
  OnOkAction = std::move(onOK);
  OnCancelAction = std::move(onCancel);
}

void UIPopup::SimplePopup(const std::string& desc, PopupType kind, engine::Callback<> onOK,
                          engine::Callback<> onCancel) {
  // Other kinds are turned away before anything changes, so a popup already on screen keeps its
  // state.
  if (kind != PopupType::POPUP_OK && kind != PopupType::POPUP_OKCANCEL)
    return Debug::Log("Iligal Popup Type!");
  setActive(true);
  type = kind;
  setTexts(TitleType::Notice, desc, "");
  OnOkAction = std::move(onOK);
  OnCancelAction = std::move(onCancel);
  // Only POPUP_OKCANCEL asks for "Close", which is in redLabels and so brings up the second
  // button.
  SetButton("OK", kind == PopupType::POPUP_OKCANCEL ? "Close" : "");
}

void UIPopup::SetButton(const std::string& GreenLabel, const std::string& RedLabel) {
  showLabel(arrGreenButton, greenLabels, GreenLabel);
  // The red label also decides whether its whole button shows: a text missing from redLabels hides
  // arrButton[0]. The result for the green label is not used, so arrButton[1] keeps its state.
  arrButton.at(0)->setActive(showLabel(arrRedButton, redLabels, RedLabel));
}

void UIPopup::OnClickButton1() {
  // A callback takes over the whole click: neither the effect, the sound nor the action for the
  // kind below is run here.
  if (OnOkAction) return engine::runOnce(OnOkAction);
  auto& gui = GUIManager::Instance();
  gui.EffectOn();
  ProcUtil::PlayButtonSound();
  Debug::Log(std::string("UIPopup::OnClickButton1()::...") + name(type));
  switch (type) {
    case PopupType::ReJoin:
    case PopupType::BundleLoading:
      Debug::Log("popuptype.rejoin");
      ProcJackpotInfo::Restart();
      break;
    case PopupType::LoginInvalid:
    case PopupType::ValidPurchase:
      forgetAccount();
      break;
    case PopupType::VersionMismatch:
      gui.HidePopup(false);
      ProcUtil::UpdateStore();
      break;
    case PopupType::SystemMessage:
      // The same click means retry while arrButton[1] is active and close otherwise.
      if (arrButton.at(1)->active()) {
        NetManager::Instance().OnClickRetryButton();
      } else {
        NetManager::Instance().OnClickCloseButton();
      }
      break;
    case PopupType::NotEnoughChip:
    case PopupType::SchedulerError:
      gui.HidePopup(true);
      break;
    case PopupType::LobbyAsset:
    case PopupType::POPUP_OK:
    case PopupType::POPUP_OKCANCEL:
    case PopupType::Collect:
      gui.HidePopup(false);
      break;
    case PopupType::ServerOff:
      ProcUtil::CloseApp();
      break;
    case PopupType::None:
      break;
  }
}

void UIPopup::OnClickButton2() {
  auto& gui = GUIManager::Instance();
  gui.EffectOn();
  ProcUtil::PlayButtonSound();
  // Unlike on the first button, the effect and the sound come before the callback. The callback
  // replaces the defaults below, so it must hide the popup itself if that is wanted.
  if (OnCancelAction) return OnCancelAction();
  Debug::Log(std::string("UIPopup::OnClickButton2()::...") + name(type));
  // The three conditions share no kind, so at most one default action runs; for the remaining
  // kinds the click does nothing more.
  if (type == PopupType::SystemMessage) NetManager::Instance().OnClickCloseButton();
  if (type == PopupType::POPUP_OK || type == PopupType::POPUP_OKCANCEL) gui.HidePopup(false);
  if (type == PopupType::SchedulerError || type == PopupType::BundleLoading) ProcUtil::CloseApp();
}

static const engine::Class<UIPopup> declared("UIPopup", [](auto& c) {
  c.field("textDesc", &UIPopup::textDesc);
  c.field("textErrorCode", &UIPopup::textErrorCode);
  c.field("arrButton", &UIPopup::arrButton);
  c.field("arrTitle", &UIPopup::arrTitle);
  c.field("arrGreenButton", &UIPopup::arrGreenButton);
  c.field("arrRedButton", &UIPopup::arrRedButton);
  c.method("OnClickButton1", &UIPopup::OnClickButton1);
  c.method("OnClickButton2", &UIPopup::OnClickButton2);
});

}  // namespace tessarine
