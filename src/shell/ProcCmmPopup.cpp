/*
 * Shows a notice or a choice on the modal panel, one at a time, and calls back after it has
 * closed. show resets the panel, and its caller then fills the labels and callbacks. A click
 * records its index in idx_push_btn, plays the closing clip and starts a timer; Close then hides
 * the popup and calls the callback with that index. An index of -1 means that no closing is under
 * way.
 */
#include "shell/ProcCmmPopup.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "shell/UIPopup.h"

namespace tessarine {
namespace {

constexpr float closing = 0.4f;

void hideNotices() {
  for (const char* name : {"PopupOk", "PopupChoose"}) info_obj::pn_modal->find(name)->setActive(false);
}

void setLabel(engine::Object& button, const std::string& label) {
  write(button, "txt", label);
}

}  // namespace

engine::Ref<engine::Object> ProcCmmPopup::show(const char* name, const std::string& title,
                                               const std::string& contents) {
  if (*idx_push_btn != -1) {  // the one before is still closing
    // Closing by hand still brings the earlier answer to its callback, and without its timer it
    // can't close the popup that comes now.
    ProcTimer::ClearTimerCallback(Close);
    Close({});
  }
  // Must follow the Close above, which needs the old callbacks. Those of a popup that was replaced
  // unanswered end here uncalled.
  callbacks->fill({});
  hideNotices();
  const auto popup = info_obj::pn_modal->find(name);
  popup->setPosition({});
  popup->setScale(1);
  ani = popup->get<engine::ClipPlayer>();
  ProcUtil::PlayShowPopup();
  const auto box = popup->find("BG");
  box->find("txt_notice")->setActive(title.empty());
  box->find("txt_title")->setActive(!title.empty());
  write(*box, "txt_title", title);
  write(*box, "txt_contents", contents);
  info_obj::pn_modal->setActive(true);
  // A fade left over from the last closing would go on making the new backdrop transparent.
  KillTween(*info_obj::pn_modal);
  info_obj::pn_modal->get<engine::Image>()->color = {0, 0, 0, 224 / 255.0f};
  popup->setActive(true);
  return box;
}

void ProcCmmPopup::Popupconfirm(const std::string& title, const std::string& contents, const std::string& btn,
                                engine::Callback<> cb) {
  // show comes first because it empties the callbacks; set before it, the new one would be lost.
  const auto box = show("PopupOk", title, contents);
  setLabel(*box->find("btn_close"), btn);
  (*callbacks)[0] = std::move(cb);
}

void ProcCmmPopup::PopupChoose(const std::string& title, const std::string& contents,
                               const std::string& btn_positive, const std::string& btn_negative,
                               engine::Callback<> cb_pos, engine::Callback<> cb_neg) {
  const auto box = show("PopupChoose", title, contents);
  setLabel(*box->find("btn_positive"), btn_positive);
  setLabel(*box->find("btn_negative"), btn_negative);
  (*callbacks)[1] = std::move(cb_pos);
  (*callbacks)[2] = std::move(cb_neg);
}

bool ProcCmmPopup::isShown() {
  return *ani && ani->object().active();
}

void ProcCmmPopup::ClickButton(int idx) {
  // The first click counts, and others during the 0.4 seconds of closing are ignored.
  if (*idx_push_btn != -1) return;
  idx_push_btn = idx;
  if (ani) ani->play("WelcomeBonus_Out");
  // The system popup shares this backdrop, so it fades only when that popup isn't up.
  if (!GUIManager::Instance().uiPopup->object().active())
    AddTween(*info_obj::pn_modal, TweenUIColor({0, 0, 0, 0}, closing));
  ProcTimer::RegistTimer(closing, Close);
}

void ProcCmmPopup::Close(engine::Value) {
  hideNotices();
  info_obj::pn_modal->setActive(GUIManager::Instance().uiPopup->object().active());
  // Index and callbacks are taken out before the call, because the callback may open the next
  // popup, which has to find the state clean. Without a click the -1 becomes a huge index, and
  // nothing is called.
  const auto pressed = static_cast<std::size_t>(std::exchange(*idx_push_btn, -1));
  const auto taken = std::exchange(*callbacks, std::array<engine::Callback<>, 3>());
  if (pressed < taken.size()) taken[pressed]();
}

static const engine::Class<cs_modal> declared("cs_modal", [](auto& c) {
  c.method("ButtonPopupOk", &cs_modal::ButtonPopupOk);
  c.method("ButtonChoosePositive", &cs_modal::ButtonChoosePositive);
  c.method("ButtonChooseNegative", &cs_modal::ButtonChooseNegative);
});

}  // namespace tessarine
