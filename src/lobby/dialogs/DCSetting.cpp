/*
 * Shows and changes the options. started() reads the state of the switches into the toggles while
 * init holds SetValue back; from then on a toggle goes through SetValue and the switches table to
 * the setter, which stores the value and, where sound or push is concerned, applies it at once.
 * The server choice takes its own way through TypeSetting and Config. The options go to the server
 * together when the dialog is removed.
 */
#include "lobby/dialogs/DCSetting.h"

#include "engine/Class.h"
#include "engine/Draw.h"
#include "engine/Template.h"

#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/Deployment.h"
#include "foundation/LocalData.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/VersionSetter.h"
#include "lobby/SocialSdk.h"
#include "lobby/social/SignInOut.h"
#include "protocol/NetManager.h"
#include "rewards/PushManager.h"
#include "shell/GUIManager.h"

namespace tessarine {
namespace {

// Getter and setter of one option. They share a name, and the pointer types pick the right
// overload.
struct Switch {
  bool (*get)();
  void (*set)(bool on);
};
// Ordered like DCSetting::Index. The place of Server has null pointers, so it must not be called:
// started() leaves it out and SetValue returns before it.
constexpr Switch switches[] = {
    {DCSetting::IsMusic, DCSetting::IsMusic},   {DCSetting::IsSFX, DCSetting::IsSFX},
    {DCSetting::IsNotify, DCSetting::IsNotify}, {nullptr, nullptr},  // the server
    {DCSetting::IsTouch, DCSetting::IsTouch},
};

// The field is given as a member pointer, so one function serves all flags. Each change is saved
// right away.
void keep(bool LocalData::*field, bool on) {
  myInfo().LocalDataLoad().*field = on;
  myInfo().LocalDataSave();
}

void openPage(const char* address, const char* path) {
  // The sound is played here, so callers need not do it themselves.
  ProcUtil::PlayButtonSound();
  ProcUtil::OpenUrl(Deployment::text(address) + path);
}

std::string buildText() {
  const auto ids = SocialSdk::current().appIds();
  const bool isLive = std::count(ids.begin(), ids.end(), VersionSetter::FACEBOOK_APPID_LIVE()) > 0;
  // The letter before the build number is b if the live id is among the app ids, otherwise a.
  // Server 1, version 2.0 and build 7 on live would give "1_2.0(b7)".
  return fmt::format("{}_{}({}{})", DataManager::BuildServer(), VersionSetter::current(), isLive ? 'b' : 'a',
                     VersionSetter::build());
}

}  // namespace

// ---- the switches ----

bool DCSetting::IsMusic() {
  return myInfo().LocalDataLoad().IsMusic;
}
void DCSetting::IsMusic(bool on) {
  keep(&LocalData::IsMusic, on);
  SoundManager::Instance().IsBgmOn(on);
}
bool DCSetting::IsSFX() {
  return myInfo().LocalDataLoad().IsSFX;
}
void DCSetting::IsSFX(bool on) {
  keep(&LocalData::IsSFX, on);
  SoundManager::Instance().IsEffectOn = on;
}
bool DCSetting::IsNotify() {
  // Not read from the stored flag, which may differ from what the push service holds.
  return PushManager::Instance().GetNotificationState();
}
void DCSetting::IsNotify(bool on) {
  keep(&LocalData::IsNotify, on);
  PushManager::Instance().SetNotification(on);
}
bool DCSetting::IsTouch() {
  return myInfo().LocalDataLoad().IsTouch;
}
void DCSetting::IsTouch(bool on) {
  keep(&LocalData::IsTouch, on);
}

void DCSetting::started() {
  find("Acount/Facebook")->get<SignInOut>()->Show();
  for (const int i : {Music, Effects, Notifications, Touch}) {
    const auto group = find("Setting/Frame" + std::to_string(i));
    // A layout may lack a frame; its button and text then stay empty.
    if (!group) continue;
    const bool on = switches[i].get();
    button[i] = group->getInChildren<engine::Toggle>();
    text[i] = group->find("Title_On");
    button[i]->set(on);
    text[i]->setActive(on);
  }
  write(object(), "Acount/Info/AppVersion(Text)", buildText());
  write(object(), "Acount/Info/FriendsCode(Text)", std::to_string(myInfo().FriendCode));
  // Has to follow the loop: with init false, a toggle set by the code would count as a tap, with
  // sound and saving.
  init = false;
  showServer();
}

void DCSetting::SetValue(int index) {
  if (init) return;
  Debug::Log("setvalue - " + std::to_string(index));
  ProcUtil::PlayButtonSound();
  // The sound is all that a tap on the server group needs here; TypeSetting does the rest.
  if (index == Server) return;
  // at() refuses an index outside 0 to 4 before the unchecked arrays below are reached.
  const bool on = button.at(index)->on();
  switches[index].set(on);
  text[index]->setActive(on);
}

// ---- the server ----

void DCSetting::showServer() {
  const UrlType type = Config::a().urlType;
  // Frame3 is the frame of Server, index 3. It is seen only with one of the two local QA types.
  const auto group = find("Setting/Frame3");
  group->setActive(type == UrlType::LOCAL_QA_DEV || type == UrlType::LOCAL_QA_LIVE);
  group->find("Choice1/On")->setActive(type == UrlType::LOCAL_QA_DEV);
  group->find("Choice2/On")->setActive(type == UrlType::LOCAL_QA_LIVE);
}

void DCSetting::TypeSetting(int number) {
  // The number is taken as a UrlType as it is. One that is neither of the two QA types makes
  // showServer() hide the whole group.
  Config::a().urlType = static_cast<UrlType>(number);
  showServer();
}

// ---- buttons ----

void DCSetting::OnReview() {
  ProcUtil::PlayButtonSound();
  Util::RateUs();
}
void DCSetting::OnFAQ() {
  openPage("site", "/faq");
}
void DCSetting::OnPrivacyPolicy() {
  openPage("legal", "data/privacy-policy.html");
}
void DCSetting::OnTermsofUse() {
  openPage("legal", "data/terms-of-service.html");
}
void DCSetting::OnSendMail() {
  ProcUtil::PlayButtonSound();
  GUIManager::Instance().CustomPopup(engine::Resources::prototype("dialog/ContactUs")->copy(), "ContactUs");
}

void DCSetting::OnRemove() {
  // One request on leaving covers all changes made meanwhile. In title mode none is sent.
  if (*ProcMode::mode != Def::MODE_TITLE) NetManager::Instance().GameOptionREQ();
}

static const engine::Class<DCSetting, DialogContent> declared("DCSetting", [](auto& c) {
  c.method("SetValue", &DCSetting::SetValue);
  c.method("TypeSetting", &DCSetting::TypeSetting);
  c.method("OnReview", &DCSetting::OnReview);
  c.method("OnFAQ", &DCSetting::OnFAQ);
  c.method("OnSendMail", &DCSetting::OnSendMail);
  c.method("OnPrivacyPolicy", &DCSetting::OnPrivacyPolicy);
  c.method("OnTermsofUse", &DCSetting::OnTermsofUse);
});

}  // namespace tessarine
