/*
 * Shows one kind of sale with its countdown and leaves by the close button, the store button or
 * the end of the time. The buttons and escape go through leave, which plays a closing animation
 * before the next step runs; expiry moves on without it. isClicked keeps these ways from
 * overlapping.
 */
#include "store/popups/EventBanner.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"

namespace tessarine {

void EventBanner::Init(const engine::Arguments& val) {
  ProcUtil::PlayShowPopup();
  const auto deal = object().child(val.at(0).as<int>());
  deal->setActive(true);
  ani = deal->child(0)->get<engine::Animator>();
  time = deal->child(0)->find("Time")->get<engine::Text>();
  endTime = myInfo().DealEndTime;
}

void EventBanner::step() {
  BackButton();
  const std::int64_t left = endTime - Util::GetUnixEpochTime();
  // Once a button has been accepted, its delayed callback does the moving on, so expiry stays out
  // of it.
  if (left > 0) {
    time->set(Util::GetDayTimeString(static_cast<int>(left)));
  } else if (!isClicked && !GUIManager::Instance().IsFading()) {
    RunNextPopup();
  }
}

void EventBanner::BackButton() {
  if (ProcUtil::IsEscape()) OnClickCloseButton();
}

// The flag is set before the delay starts, so a second press within those 0.25 or 0.5 seconds does
// nothing.
void EventBanner::leave(const char* state, const char* sound, float seconds, engine::Callback<> then) {
  if (isClicked || !accepts()) return;
  isClicked = true;
  if (ani) ani->play(state);
  SoundManager::Instance().PlayLocal(sound, false);
  after(object(), seconds, std::move(then));
}

void EventBanner::OnClickCloseButton() {
  leave("Event_sale_close", "se_EventbannerClose", 0.25f, {this, [this] { RunNextPopup(); }});
}

void EventBanner::OnClickEventStoreButton() {
  // When this check holds, the banner goes at once, with neither animation nor store.
  if (ProcUtil::IsDisConnectPopup()) return GUIManager::Instance().HideGUINow();
  leave("Event_sale_shop", "se_EventbannerShop", 0.5f, [] { GUIManager::Instance().OpenDirectStore(true); });
}

static const engine::Class<EventBanner, CustomPopup> declared("EventBanner", [](auto& c) {
  c.method("OnClickCloseButton", &EventBanner::OnClickCloseButton);
  c.method("OnClickEventStoreButton", &EventBanner::OnClickEventStoreButton);
});

}  // namespace tessarine
