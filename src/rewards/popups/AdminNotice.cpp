/*
 * Shows a notice from the operators, with a plain button or one that collects a reward. Init()
 * fills in the text and fits the scroll area to it. OnClickButton() either closes the notice at
 * once or tells the server first, and then moves the shared NoticeInfo on to the next one.
 */
#include "rewards/popups/AdminNotice.h"

#include "engine/Animation.h"
#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/NoticeInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "protocol/NetManager.h"
#include "rewards/CoinGrant.h"

namespace tessarine {
namespace {

constexpr int visibleLines = 6;  // that fit without scrolling
constexpr float width = 520, line = 50;

void CloseNoticeEvent(bool isSkipped) {
  NoticeInfo& notices = *DataManager::Instance().noticeInfo;
  // AddSkipNotice() is given no index, so it comes before the current one moves on.
  if (isSkipped) notices.AddSkipNotice();
  ++notices.CurrentNoticeidx;
}

}  // namespace

// Expects three arguments: the type, the text and the coins. Coins other than 0 swap the OK button
// for the collecting one and take away the checkbox; type 1 adds a sound and an animation.
void AdminNotice::Init(const engine::Arguments& val) {
  const int type = val.at(0).as<int>();
  textDesc->set(val.at(1).as<std::string>());
  fit();
  if (const auto reward = val.at(2).as<std::uint64_t>(); reward != 0) {
    write(*btnCollect, "Gift/Text", Util::AddComma(reward));
    btnOK->setActive(false);
    btnCollect->setActive(true);
    Checkbox->setActive(false);
  }
  if (type != 1) return;
  SoundManager::Instance().PlayLocal("se_noticmessage", false);
  get<engine::ClipPlayer>()->play("Important");
}

void AdminNotice::fit() {
  const int lines = textDesc->lineCount();
  // Nine lines make a text 450 high in a window of 300, which scrolls; four lines make both 200
  // high, without a bar.
  Scroll->vertical = lines > visibleLines;
  Scroll->bar->setActive(Scroll->vertical);
  textDesc->object().setSize({width, lines * line});
  Scroll->object().setSize(
      {width, std::min(lines, visibleLines) * line});  // a short one stands in the middle
  Scroll->setPosition({0, 1});
}

void AdminNotice::SoundPlay() {
  SoundManager::Instance().PlayLocal("se_windowon", false);
}

void AdminNotice::OnClickCheck() {
  goCheck->setActive(!goCheck->active());
}

void AdminNotice::OnClickButton() {
  // One click is enough: a second one before the answer would send the request again.
  if (!isClickReady || !accepts()) return;
  isClickReady = false;
  const NoticeInfo& notices = *DataManager::Instance().noticeInfo;
  const bool isPaid = notices.GetRewardNum() != 0;
  // An object under a hidden parent doesn't count as active in the scene, whatever its own switch
  // says.
  const bool isSkipped = goCheck->activeInScene();
  // The server is asked only for a reward, or to skip a notice that isn't the player's own.
  if (!isPaid && (!isSkipped || notices.isOwn())) {
    CloseNoticeEvent(isSkipped);
    return RunNextPopup();
  }
  const auto answered = [popup = engine::Ref(this), isPaid, isSkipped](IWebResponse&) {
    // The notice is done with even if the popup has gone by the time the answer comes; only the
    // coins and the next popup need it.
    CloseNoticeEvent(isSkipped);
    if (!popup) return;
    if (isPaid) showCoins(*popup->find("dir_ex"));
    popup->RunNextPopup();
  };
  NetManager::Instance().NoticeREQ(notices.GetNoticeNum(), answered);
}

static const engine::Class<AdminNotice, CustomPopup> declared("AdminNotice", [](auto& c) {
  c.field("textDesc", &AdminNotice::textDesc);
  c.field("btnOK", &AdminNotice::btnOK);
  c.field("btnCollect", &AdminNotice::btnCollect);
  c.field("Checkbox", &AdminNotice::Checkbox);
  c.field("goCheck", &AdminNotice::goCheck);
  c.field("Scroll", &AdminNotice::Scroll);
  c.method("OnClickButton", &AdminNotice::OnClickButton);
  c.method("OnClickCheck", &AdminNotice::OnClickCheck);
  c.method("SoundPlay", &AdminNotice::SoundPlay);
});

}  // namespace tessarine
