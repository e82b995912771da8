/*
 * Takes gifts and notices from the answers into the game's records and sends the requests for
 * them. Gifts are merged into the inbox that MyInfo holds, whereas a list of notices is handed on
 * whole.
 */
#include "protocol/InboxMessages.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "lobby/InboxList.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "shell/ModeLobby.h"

namespace tessarine {

// Gifts are added to what the inbox holds. Answers may overlap, when it is closed and opened again at once.
void WebInBoxList::Response::fill() {
  // No list at all changes nothing. An empty one goes on and passes false to the lobby's icon.
  if (!IB) return;
  InboxList& inbox = *myInfo().inboxList;
  for (std::size_t i = 0; i < IB->size(); ++i) {
    if (inbox.find((*IB)[i]) >= 0) continue;
    // Each list gets one entry per gift, so that an index means the same gift in all of them.
    inbox.Number.push_back((*IB)[i]);
    inbox.Name.push_back(entry(NK, i));
    inbox.itemType.push_back(entry(IK, i));
    inbox.Count.push_back(entry(IC, i));
    inbox.EndTimeList.push_back(entry(IT, i));
    inbox.isCollect.push_back(false);
  }
  // Follows the answer's last number even if that gift was already held.
  if (!IB->empty()) inbox.LastIndex = IB->back();
  if (ModeLobby::Instance()) ModeLobby::Instance()->InBoxNewIcon(!IB->empty());
}

void WebInBox::Response::fill() {
  Balance::take(CH, IC);
}

void WebNotice::Response::fill() {
  Balance::take(CH);
}

void WebNoticeList::Response::fill() {
  const std::size_t notices = NS.size();
  // NS decides the count. With three numbers and two texts, NC gets an empty third text; surplus
  // entries are cut off.
  NC.resize(notices), NT.resize(notices), RT.resize(notices), RN.resize(notices);
  DataManager::Instance().noticeInfo->SetInfo(NS, NC, NT, RT, RN);
}

void NetManager::InBoxListREQ(std::uint64_t number, SuccessCallback success) {
  add(Protocol::InBoxlist, WebInBoxList::Request{number}, std::move(success));
}
void NetManager::InBoxREQ(std::uint64_t number, bool isAll, SuccessCallback success) {
  add(Protocol::InBox, WebInBox::Request{number, isAll}, std::move(success));
}
void NetManager::NoticeListREQ(SuccessCallback success) {
  add(Protocol::notice_list, NoKeys(), std::move(success));
}
void NetManager::NoticeREQ(std::uint32_t number, SuccessCallback success) {
  add(Protocol::notice, WebNotice::Request{number}, std::move(success));
}

}  // namespace tessarine
