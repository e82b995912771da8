/*
 * Opens and closes the popups, dialogs, menus and win celebrations, which share two backdrops. An
 * opener over goPopup readies the backdrop, often by way of Dusk; the fading closers tween its
 * color and do the removal when that tween ends. The same tween is the sign that the backdrop is
 * busy, so those closers give up while it runs. callbackClose is one slot: a later setter replaces
 * what waits there. Init() has to run before the menus or the bet list are used, since it looks
 * them up.
 */
#include "shell/GUIManager.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Template.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "lobby/SocialSdk.h"
#include "lobby/UIMyInfo.h"
#include "rewards/AnalyticsManager.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/Dusk.h"
#include "shell/ProcCmmPopup.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"
#include "shell/UIDialog.h"
#include "shell/UIFadeInOut.h"
#include "shell/UIInfoPopMenu.h"
#include "shell/UILoading.h"
#include "shell/UIPopup.h"
#include "slot/Slot.h"
#include "slot/UIBetPopup.h"
#include "slot/UIPayTable.h"
#include "slot/WinType.h"

namespace tessarine {
namespace {

// Shrinking takes less than FadeDelay, 0.25 against 0.4 seconds, so a popup has reached nothing
// before the end of the fade removes it.
constexpr float fadeIn = 0.2f, shrinkSeconds = 0.25f;
constexpr engine::Color clear{0, 0, 0, 0};

void fade(engine::Object& backdrop, float alpha, float seconds, engine::Callback<> then = {}) {
  TweenUIColor tween({0, 0, 0, alpha}, seconds);
  if (then) tween.EndEvent(std::move(then));
  AddTween(backdrop, tween);
}

void shrink(engine::Object& popup) {
  const auto clips = popup.get<engine::ClipPlayer>();
  // A clip other than the default one is taken for the popup's own closing, and a scale tween on
  // top would disturb it.
  if (clips && clips->playing() && clips->current() != clips->defaultClip) return;  // its own way to go
  // An opening tween may still be pulling the scale the other way.
  KillTween(popup);
  AddTween(popup, TweenScale(0, 0, 1, shrinkSeconds, Tween::easeInQuad));
}

void setColor(engine::Object& backdrop, engine::Color color) {
  backdrop.get<engine::Image>()->color = color;
}

// It stays dark for a dialog below, or when something follows.
void fadeOut(const GUIManager& gui, engine::Callback<> then) {
  if (gui.customPopup) shrink(gui.customPopup->object());
  if (gui.uiBetPopup->object().active()) shrink(gui.uiBetPopup->object());
  // A waiting callback counts as well, because it may open the next popup. If the dark stays at
  // 0.8, the uncover() in `then` hands that to Dusk, and the next popup starts from it; at 0 there
  // is nothing to hand on.
  const bool goesOn = gui.uiDialog->GetContent() || ProcPopup::IsHavePopup() || gui.callbackClose;
  // The tween runs even if the alpha has nowhere to go, since its end is what calls `then`.
  fade(*gui.goPopup, goesOn ? 0.8f : 0, GUIManager::FadeDelay, std::move(then));
}

// What a machine opens gives way to whatever else comes over the backdrop: covered, it would still take taps.
void closeMenus(const GUIManager& gui) {
  gui.uiInfoPop->setActive(false);
  gui.uiClassicInfoPop->setActive(false);
  gui.uiBetPopup->setActive(false);
  gui.uiPayTable->setActive(false);
}

}  // namespace

void GUIManager::Init() {
  Debug::Log("GUIManager.Init():: Initialize GUI Manager...");
  // These live under goPopup, which must be linked by now.
  uiBetPopup = goPopup->find("BetPopup")->get<UIBetPopup>();
  uiInfoPop = goPopup->find("InfoPopMenu")->get<UIInfoPopMenu>();
  uiClassicInfoPop = goPopup->find("ClassicInfoPopMenu")->get<UIInfoPopMenu>();
  eventSystem = engine::Scene::find("EventSystem");
  uiLoading->setActive(true);
  goPopup->setActive(false);
  uiPopup->setActive(false);
  uiPayTable->setActive(false);
  LoginFace = engine::Object::create("Facebook_Thumbnail", &object())->add<engine::Image>();
  LoginFace->setEnabled(false);  // only holds the picture
  object().keepAcrossScenes();
}

// ---- loading overlay and input ----

void GUIManager::ShowLoading() {
  Debug::Log("ShowLoading");
  uiLoading->ShowDataLoading(true);
}

void GUIManager::HideLoading() {
  Debug::Log("HideLoading");
  uiLoading->ShowDataLoading(false);
  // The percentage is a switch of its own and would outlast the overlay.
  uiLoading->ShowLoadingpersent(false);
}

void GUIManager::ShowLoadingpercent() {
  uiLoading->ShowLoadingpersent(true);
}
void GUIManager::HideLoadingpercent() {
  uiLoading->ShowLoadingpersent(false);
}
void GUIManager::EventSystem(bool isShow) {
  eventSystem->setActive(isShow);
  engine::Pointer::setOn(isShow);
}
bool GUIManager::IsShowPopup() const {
  return ProcReward::IsPopup();
}

// ---- system popup ----

void GUIManager::showModal() {
  info_game::select_slot = -1;
  goModal->setActive(true);
  uiPopup->object().setAngle(info_obj::IsWideSlot() ? -90 : 0);  // to its reader
  KillTween(uiPopup->object());                                  // the last one may still be closing
  uiPopup->setActive(true);
  if (const auto opening = uiPopup->get<engine::ClipPlayer>()) opening->play();
  // A closing fade would go on towards 0 under the new popup. The new tween starts from whatever
  // alpha that one had reached.
  KillTween(*goModal);
  fade(*goModal, 0.8f, fadeIn);
}

void GUIManager::ShowPopup(PopupType type, TitleType title, const std::string& desc,
                           const std::string& errorCode, const std::string& buttonLabel1,
                           const std::string& buttonLabel2) {
  ShowCallbackPopup(type, title, desc, errorCode, buttonLabel1, {}, buttonLabel2, {});
}

void GUIManager::ShowCallbackPopup(PopupType type, TitleType title, const std::string& desc,
                                   const std::string& errorCode, const std::string& buttonLabel1,
                                   Action okAction, const std::string& buttonLabel2, Action cancelAction) {
  showModal();
  uiPopup->ShowPopup(type, title, desc, errorCode, buttonLabel1, std::move(okAction), buttonLabel2,
                     std::move(cancelAction));
}

void GUIManager::SimplePopup(const std::string& desc, PopupType type, Action okAction, Action cancelAction) {
  showModal();
  uiPopup->SimplePopup(desc, type, std::move(okAction), std::move(cancelAction));
}

void GUIManager::ShowRoundError() {
  SimplePopup("This round can't be shown.\nIts result is in your balance.", PopupType::POPUP_OK);
}

void GUIManager::HidePopup(bool isImmediate) {
  Debug::Log("HidePopup");
  KillTween(uiPopup->object());  // a second press begins the close anew
  KillTween(*goModal);
  // The callback comes last: it may open another popup, which the two lines before it would switch
  // off again. The backdrop stays on for a notice that still stands on it.
  const Action hide(this, [this] {
    uiPopup->setActive(false);
    goModal->setActive(ProcCmmPopup::isShown());
    engine::runOnce(callbackClose);
  });
  // With a notice up the dark has to stay, so there is nothing to fade and the popup goes at once.
  if (isImmediate || ProcCmmPopup::isShown()) {
    hide();
  } else {
    shrink(uiPopup->object());
    after(uiPopup->object(), FadeDelay, hide);  // also when a notice takes the dark over
    fade(*goModal, 0, FadeDelay);
  }
}

// ---- hosted popups ----

bool GUIManager::IsFading() const {
  // True during an opening as well as a close. A press on a fading closer in the first 0.2 seconds
  // of Dusk's darkening is therefore dropped, and so is a second press during the close.
  return static_cast<bool>(goPopup->get<Tweener>());
}

engine::Ref<CustomPopup> GUIManager::host(engine::Ref<engine::Object> obj, bool fades, RunPath runPath) {
  info_game::select_slot = -1;
  // The object must carry the component, as the next line uses it unchecked.
  const auto hosted = obj->get<tessarine::CustomPopup>();
  hosted->runPath = runPath;
  // Has to come before the assignment below: until then customPopup still names the popup before,
  // and afterwards it would name the new one.
  ProcPopup::CloseHosted();
  closeMenus(*this);
  customPopup = hosted;
  // Needed after the closing above, which may have switched the backdrop off. Without `fades` no
  // darken() follows that would switch it on.
  goPopup->setActive(true);
  if (fades) Dusk::darken(*goPopup, 0.8f);
  obj->setParent(goPopup->find("CustomPopup").get());  // its place and size are the opening's first pose
  return customPopup;
}

engine::Ref<CustomPopup> GUIManager::CustomPopup(engine::Ref<engine::Object> obj,
                                                 const std::string& prefabName) {
  // This one window leaves the backdrop's color as it finds it.
  const auto hosted = host(obj, prefabName != "ConnectWindow", RunPath::None);
  ApplicationManager::Instance().IsEscapePush = true;
  return hosted;
}

engine::Ref<CustomPopup> GUIManager::CustomPopup(engine::Ref<engine::Object> obj, const std::string&,
                                                 RunPath runPath, bool) {
  // Darkens whatever the name is, and leaves IsEscapePush alone, unlike the overload without a
  // RunPath.
  return host(obj, true, runPath);
}

void GUIManager::CloseCustomPopup() {
  // With nothing hosted the backdrop is left alone, since a menu or a dialog may be using it.
  if (!customPopup) return;
  customPopup->setActive(false);  // else it would be shown once more, with the next one
  customPopup->object().destroy();
  // Cleared at once, so that a repeated call ends at the check above. callbackClose is not run
  // here.
  customPopup = nullptr;
  // A dialog below still needs the backdrop, so just its tween stops. Without one, the dark passes
  // to Dusk.
  uiDialog->GetContent() ? KillTween(*goPopup) : Dusk::uncover(*goPopup);
}

void GUIManager::DestroyCustomPopup(bool isImmediate) {
  Debug::Log("DestroyCustomPopup");
  // Turns the immediate close away too, unlike HideGUINow(), which doesn't ask.
  if (IsFading()) return;
  // A dialog below keeps its place and its backdrop. The popup goes after the uncovering, so that
  // whatever starts at its end can darken the backdrop anew without losing it again.
  const Action close(this, [this] {
    closeMenus(*this);
    if (!uiDialog->GetContent()) Dusk::uncover(*goPopup);
    ProcPopup::CloseHosted();
    engine::runOnce(callbackClose);
  });
  if (isImmediate) {
    close();
  } else {
    fadeOut(*this, close);
  }
}

// Everything over the popup backdrop goes; last the popup, since whoever waits for its end goes on then.
void GUIManager::clearBackdrop() {
  uiDialog->RemoveDialogContent();
  closeMenus(*this);
  // On a backdrop that is already off this does nothing, so a second call within the same close
  // changes nothing.
  Dusk::uncover(*goPopup);
  ProcPopup::CloseHosted();
}

void GUIManager::HideGUI() {
  Debug::Log("HideGUI");
  if (IsFading()) return;
  SoundManager::Instance().StopAll();
  // Clearing has to come before the callback, or it would take away what the callback has just
  // opened.
  fadeOut(*this, {this, [this] {
                    clearBackdrop();
                    engine::runOnce(callbackClose);
                  }});
}

void GUIManager::HideGUINow() {
  Debug::Log("HideGUINow");
  SoundManager::Instance().StopAll();
  // callbackClose stays where it is, and the next close that runs callbacks will run it.
  clearBackdrop();
}

void GUIManager::EffectOn() {
  if (customPopup) customPopup->EffectOn();
}
void GUIManager::EffectOff() {
  if (customPopup) customPopup->EffectOff();
}

// ---- dialogs ----

engine::Ref<DialogContent> GUIManager::ShowDialog(const std::string& type) {
  // Loaded before anything else is touched: an unknown type leaves menus, backdrop and the present
  // dialog as they were.
  const auto content = DialogContent::LoadContent(type);
  if (!content) return nullptr;
  ApplicationManager::Instance().IsEscapePush = true;
  closeMenus(*this);
  Dusk::darken(*goPopup, 0.8f);
  uiDialog->AddDialogContent(content);
  return content;
}

void GUIManager::HideDialog() {
  // Taken away before HideGUI() looks, the dialog no longer holds the dark in fadeOut(), which can
  // then go to 0 instead of 0.8.
  uiDialog->RemoveDialogContent();
  KillTween(*goPopup);  // nothing would be left to close a backdrop that still comes
  HideGUI();
}

void GUIManager::HideDialogNow() {
  uiDialog->RemoveDialogContent();
  HideGUINow();
}

// ---- machine popups ----

// Over a wide machine the list lies as its reader does, and a little smaller: in the middle, wherever its
// button is.
void GUIManager::BetPopup(Slot& slot, engine::Vec3 pos) {
  constexpr float middle = 420, wideScale = 0.8f;  // the list's height over its foot
  Dusk::darken(*goPopup, 0.67f);
  // A shrink from the last close may still run, or has left the scale at 0. It must stop before
  // angle and scale are set anew.
  KillTween(uiBetPopup->object());
  uiBetPopup->object().setAngle(slot.IsWideSlot ? -90 : 0);
  uiBetPopup->object().setScale(slot.IsWideSlot ? wideScale : 1);
  // Turned by -90 degrees the list's height runs along x, so its foot goes 420 * 0.8 = 336 to the
  // left and its middle lands on 0. Upright, the foot goes 420 below the button: for a y of 100 it
  // lies at -320, and the middle is level with the button.
  uiBetPopup->Initialize(slot, slot.IsWideSlot ? engine::Vec3{-middle * wideScale, 0, 0}
                                               : engine::Vec3{pos.x, pos.y - middle, pos.z});
  // Shown after it has been placed, so it doesn't appear where it was last time.
  uiBetPopup->setActive(true);
}

void GUIManager::HideBetPopup() {
  Debug::Log("HideBetPopup");
  if (IsFading()) return;
  // callbackClose isn't run here. If one waits, it keeps the dark at 0.8 and stays for a later
  // close.
  fadeOut(*this, {this, [this] {
                    Dusk::uncover(*goPopup);
                    uiBetPopup->setActive(false);
                  }});
}

void GUIManager::InfoPopup(Slot&, engine::Vec3) {
  Dusk::darken(*goPopup, 0.67f);
  uiInfoPop->setActive(true);
}

void GUIManager::ClassicInfoPopup(Slot&, engine::Vec3) {
  goPopup->setActive(true);
  // The backdrop is on but unseen. On closing, uncover() then has an alpha of 0 to pass on, and no
  // dark is left behind.
  setColor(*goPopup, clear);
  uiClassicInfoPop->setActive(true);
  const auto clip = uiClassicInfoPop->get<engine::ClipPlayer>();
  // HideInfoGUI() leaves the speed at -1, which would play the opening backwards.
  clip->setSpeed(1);
  clip->play("BetPopup");
}

void GUIManager::HideInfoMenu() {
  Debug::Log("HideInfoMenu");
  for (const auto& menu : {uiInfoPop, uiClassicInfoPop}) {
    // Without an open menu the backdrop may belong to another popup and must stay.
    if (!menu->object().active()) continue;
    menu->setActive(false);
    Dusk::uncover(*goPopup);
  }
}

void GUIManager::HideInfoGUI() {
  if (uiClassicInfoPop->object().active()) {
    const auto clip = uiClassicInfoPop->get<engine::ClipPlayer>();
    clip->play("BetPopup");
    clip->setSpeed(-1);
    clip->setTime(clip->length("BetPopup"));
  }
  HideInfoMenu();
}

void GUIManager::ShowPayTablePopup(int tab) {
  // Nothing darkens here: an uncover() has left the backdrop clear, and it stays so under the pay
  // table.
  goPopup->setActive(true);
  uiPayTable->setActive(true);
  uiPayTable->Set(tab);
}

void GUIManager::HidePayTablePopup() {
  if (!uiPayTable->object().active()) return;  // the backdrop may be somebody else's
  uiPayTable->setActive(false);
  Dusk::uncover(*goPopup);
}

// ---- win celebrations ----

void GUIManager::celebrate(WinType winType, std::uint64_t coins, Action callback) {
  ProcPopup::CloseHosted();  // it belongs to the win before
  // Stored after the close above, so that the end of the win before can't meet the new callback.
  ActionWinPopupClose = std::move(callback);
  win_type = winType;
  win_chip = coins;
  if (winType > WinType::MegaBigWin) AnalyticsManager::Instance().SendJackpotInfo(coins, winType);
  ProcPopup::Insert("wins", {winType, win_chip, 2.0f, {}});
}

void GUIManager::ShowWinPopup(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, Action callback,
                              bool) {
  // Up to and including MegaBigWin the dividend is a multiplier: a line bet of 500 and a dividend
  // of 40 make 20000 coins. Above that it is the amount itself, and the line bet doesn't count.
  celebrate(winType, winType > WinType::MegaBigWin ? dividend : lineBet * dividend, std::move(callback));
}

void GUIManager::ShowWinPopup(WinType winType, std::uint64_t winChip, Action callback, bool) {
  celebrate(winType, winChip, std::move(callback));
}

void GUIManager::ShowDirectWinPopup(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                                    Action callback) {
  ShowWinPopup(winType, lineBet, dividend, std::move(callback), false);
}

void GUIManager::ShowDirectWinPopup(WinType winType, std::uint64_t winChip, Action callback) {
  ShowWinPopup(winType, winChip, std::move(callback), false);
}

// ---- store, coins, fade ----

void GUIManager::Store(bool is_coin_tab) {
  // The offer takes the place of the store, and the wanted tab is then dropped.
  if (myInfo().PackageTimeCheck() && myInfo().SpecialOffer <= 2) {
    ProcUtil::SpecialOffer(true);
  } else {
    OpenDirectStore(is_coin_tab);
  }
}

void GUIManager::OpenDirectStore(bool is_coin_tab) {
  ProcPopup::Insert("NewStore", {0, is_coin_tab});
}
void GUIManager::ShowNoCredit() {
  ProcPopup::Insert("AllinBonus", {true});
}

void GUIManager::CoinDirection(UICoinDirection::CoinDirection direction) {
  uiCoinDirection->Set(direction);
  uiCoinDirection->Play();
}

void GUIManager::FadeInOut(Action darkest, Action closed) {
  uiFadeInOut->setActive(true);
  uiFadeInOut->FadeInOut(std::move(darkest));
  // Replaces a callback that still waits; left out, `closed` is empty and clears it.
  callbackClose = std::move(closed);
}

// ---- avatars ----

void GUIManager::LoadThumbnailInfoFromJson() {
  thumbnailSortList.clear();
  const std::string* text = engine::Resources::text("Json/Thumbnail_info");
  // The list is empty by now, and GetThumbnailSprite() falls back to picture 0.
  if (!text) return;
  Debug::Log("DataManager.LoadThumbnailInfoFromJson():: Json/Thumbnail_info=" + *text);
  const engine::Json table = engine::Json::parse(*text);
  // Keys run from "1" to one below the table's size, so a table of 4 is asked for "1", "2" and
  // "3". Missing keys are skipped, which means that a place in the list need not match its key.
  for (int key = 1; key < table.size(); ++key) {
    if (const engine::Json* entry = table.find(std::to_string(key)))
      thumbnailSortList.emplace_back(key, *entry);
  }
}

engine::Picture GUIManager::GetThumbnailSprite(int index) const {
  if (thumbnailSortList.empty()) return ProcUtil::GetThumbnailSprite(0);
  // The index is a place in the list, not a key. With 5 entries, -1 and 7 both give the first one.
  const bool isListed = index >= 0 && index < static_cast<int>(thumbnailSortList.size());
  return ProcUtil::GetThumbnailSprite(
      ProcUtil::GetJson_int(thumbnailSortList[isListed ? index : 0].second.find("T")));
}

void GUIManager::UIFaceBookThumbnail(bool) {
  SocialSdk::current().get("me/picture?type=square&height=200&width=200",
                           {this, [this](const SocialResult& result) {
                              // A failed or empty answer clears the old picture, and the player's
                              // info is refreshed either way.
                              LoginFace->picture =
                                  result.texture ? ProcUtil::GetFacebookImage(result.texture) : nullptr;
                              UIMyInfo::Instance().InitThumbnailSet();
                            }});
}

// uiBetPopup and the two info menus have no entry here because Init() finds them by name.
static const engine::Class<GUIManager> declared("GUIManager", [](auto& c) {
  c.field("uiLoading", &GUIManager::uiLoading);
  c.field("uiFadeInOut", &GUIManager::uiFadeInOut);
  c.field("goPopup", &GUIManager::goPopup);
  c.field("goModal", &GUIManager::goModal);
  c.field("uiPopup", &GUIManager::uiPopup);
  c.field("uiDialog", &GUIManager::uiDialog);
  c.field("uiPayTable", &GUIManager::uiPayTable);
  c.field("uiCoinDirection", &GUIManager::uiCoinDirection);
  c.method("HideGUI", &GUIManager::HideGUI);
  c.method("HideInfoGUI", &GUIManager::HideInfoGUI);
  c.method("HideBetPopup", &GUIManager::HideBetPopup);
  c.method("HidePayTablePopup", &GUIManager::HidePayTablePopup);
});

}  // namespace tessarine
