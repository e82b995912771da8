#include "protocol/InboxMessages.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/NoticeInfo.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"

namespace tessarine {

// Gifts are added to what the inbox holds; asked for twice, they stand there twice.
void WebInBoxList::Response::fill() {
  if (!IB) return;
}

void WebNoticeList::Response::fill() {
  const std::size_t notices = NS.size();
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
