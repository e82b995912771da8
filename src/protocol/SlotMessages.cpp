/*
 * Hands the machine catalogue to the slot list, sets up the machine being entered and files other
 * players' jackpots, and sends the requests for these. The first two answers go through fill(),
 * while the jackpot answer handles its own codes and callbacks. Requests take their values from
 * MyInfo at the moment they are made.
 */
#include "protocol/SlotMessages.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetError.h"
#include "protocol/NetManager.h"
#include "rewards/ProcJackpotInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SlotList.h"
#include "slot/WinRange.h"

namespace tessarine {

const CodeRule& WebSlotList::Response::rule() const {
  static const CodeRule catalogue{{{-100, NetError::ERR_DATA_ERROR}}, NetError::ERR_SERVER_ERROR};
  return catalogue;
}

void WebSlotList::Response::fill() {
  DataManager::Instance().slotList->Set(DP, DX, DY, OP, SL, SC, LN, BT, JL, LV, FC, JP);
}

WebSlotSelect::Request& WebSlotSelect::Request::SetRush() {
  JR = 1;
  return *this;
}

void WebSlotSelect::Response::fill() {
  DataManager::Instance().SetAssetVersion(AV);
  SlotInfo& slot = slotInfo();
  slot.betList = BT;
  slot.betLevelLimit = BL;
  // Both lists are dereferenced unchecked; usable() is what demands them.
  slot.baseJackpotList = *JD;
  slot.jackpotList = *JC;
  if (PD) slot.paddleList = *PD;
  // A list of fewer than two leaves the win range as it was.
  if (BW.size() >= 2) WinRange::Set(0, 0, BW[0], BW[1]);
}

// Replaces the base handling, so any code but 0 ends as the one server error and success isn't
// called.
void WebCheckInfo::Response::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  logResult("Response", "[PACKET_RECV] ");
  if (EC != 0) return error(NetError::ERR_SERVER_ERROR);
  // TH sets the number of records; the other lists are looked up by its index.
  for (std::size_t i = 0; i < TH.size(); ++i) {
    ProcJackpotInfo::Insert(TH[i], entry(NK, i), entry(SN, i), entry(FB, i), entry(JK, i), entry(JW, i),
                            entry(SL, i), entry(JN, i));
  }
  success(*this);
}

namespace {

WebSlotSelect::Request selected() {
  const MyInfo& my = myInfo();
  return {my.SlotIndex, my.MinBet, my.Platform, my.Weekly};
}

}  // namespace

void NetManager::SlotListREQ(SuccessCallback success) {
  add(Protocol::slotlist, NoKeys(), std::move(success));
}
void NetManager::SlotSelectREQ(SuccessCallback success, ResponseCallback response) {
  add(Protocol::slotselect, selected(), std::move(success), std::move(response));
}
void NetManager::SlotSelectJrREQ(SuccessCallback success, ResponseCallback response) {
  // SetRush() returns a reference to the temporary, which lives until this statement ends.
  add(Protocol::slotselect, selected().SetRush(), std::move(success), std::move(response));
}
void NetManager::CheckInfoREQ(SuccessCallback success, ResponseCallback response) {
  add(Protocol::checkInfo, WebCheckInfo::Request{myInfo().SlotIndex}, std::move(success),
      std::move(response));
}

}  // namespace tessarine
