/*
 * Shows the waiting gifts and collects them singly or all at once. Opening clears the player's
 * inbox list and requests it again; the answer fills the rows, and each row calls Collect() with
 * its gift's number. The gifts themselves live in myInfo().inboxList, which rows and answers
 * share, while this popup only remembers what has been asked for.
 */
#include "lobby/social/Inbox.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcUtil.h"
#include "lobby/InboxList.h"
#include "lobby/social/InboxItem.h"
#include "protocol/InboxMessages.h"
#include "protocol/NetManager.h"
#include "rewards/WaitingCoins.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ModeLobby.h"
#include "shell/ProcPopup.h"
#include "shell/UIScrollView.h"

namespace tessarine {

void Inbox::created() {
  uiView = object().getInChildren<UIScrollView>();
  InitList();
}

void Inbox::destroyed() {
  if (engine::Scene::destroying()) return;
  // Opens the gate here as well, since the popup may go before the list has been filled.
  myInfo().inboxList->ClearAllData();
  ApplicationManager::Instance().IsEscapePush = true;
}

// ---- the list ----

void Inbox::InitList() {
  myInfo().inboxList->ClearAllData();
  NetManager::Instance().InBoxListREQ(0, {this, [this](IWebResponse&) { showList(); }});
}

void Inbox::showList() {
  Debug::Log("Inbox Server data Update Complete");
  const int count = static_cast<int>(myInfo().inboxList->Number.size());
  uiView->init(
      count, ProcBundles::LoadPrefabNow("Inbox_Item"),
      [this](engine::Object& row, int index) { row.get<InboxItem>()->init(*this, index); },
      [] { ApplicationManager::Instance().IsEscapePush = true; });
  const auto size = uiView->contentRect->size();
  uiView->contentRect->setSize({size.x, size.y + 5});
  GoNoGift->setActive(count == 0);
  GoBtn_CollectAll->setActive(count > 0);
  GoBtn_CollectAllOff->setActive(count == 0);
}

void Inbox::CheckInbox() {
  const auto& taken = myInfo().inboxList->isCollect;
  // One gift not yet taken is enough to keep the button and the lobby's icon as they are.
  if (std::find(taken.begin(), taken.end(), false) != taken.end()) return;
  GoBtn_CollectAll->setActive(false);
  GoBtn_CollectAllOff->setActive(true);
  ModeLobby::Instance()->InBoxNewIcon(false);
}

// ---- collecting: the coins come whatever has become of the popup ----

void Inbox::Collect(std::uint64_t number) {
  // Noted before the request leaves, so the row's button is disabled while the answer is awaited.
  asked.insert(number);
  // The popup is held as a reference that is tested before use, so coins are added even after it
  // has closed. The gift is looked up by number, because the list may have been cleared meanwhile
  // and then gives no place.
  NetManager::Instance().InBoxREQ(number, false, [box = engine::Ref(this), number](IWebResponse& response) {
    ProcUtil::AddChip(response.as<WebInBox::Response>().IC);
    InboxList& gifts = *myInfo().inboxList;
    if (const int place = gifts.find(number); place >= 0) gifts.isCollect[place] = true;
    if (box) box->CheckInbox();
  });
}

void Inbox::CollectAll() {
  // The first tap finds false and goes on, later ones find true and leave. The flag also makes
  // isAsked() true for every gift, which disables the single buttons.
  if (std::exchange(isAllAsked, true)) return;
  ProcUtil::PlayButtonSound();
  const std::uint64_t newest = myInfo().inboxList->LastNumber();
  NetManager::Instance().InBoxREQ(newest, true, [box = engine::Ref(this)](IWebResponse& response) {
    const auto& answer = response.as<WebInBox::Response>();
    // Only a player who still has the popup in front of him gets it again.
    const bool isOpen = box && !GUIManager::Instance().IsFading();
    ModeLobby::Instance()->InBoxNewIcon(false);
    WaitingCoins coins(answer.IC);
    if (answer.IN > 0) {
      ProcPopup::Insert("BonusResult", {std::move(coins).forPopup(), 0,
                                        fmt::format("You Have Won {} gifts", answer.IN), answer.CH});
    }
    if (isOpen) ProcPopup::Insert("Inbox");  // with what has come meanwhile
  });
}

void Inbox::CloseButton() {
  if (accepts()) GUIManager::Instance().DestroyCustomPopup(false);
}

static const engine::Class<Inbox, CustomPopup> declared("Inbox", [](auto& c) {
  c.field("ItemType", &Inbox::ItemType);
  c.field("GoNoGift", &Inbox::GoNoGift);
  c.field("GoBtn_CollectAll", &Inbox::GoBtn_CollectAll);
  c.field("GoBtn_CollectAllOff", &Inbox::GoBtn_CollectAllOff);
  c.method("CollectAll", &Inbox::CollectAll);
  c.method("CloseButton", &Inbox::CloseButton);
});

}  // namespace tessarine
