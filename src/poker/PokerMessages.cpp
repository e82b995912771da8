#include "poker/PokerMessages.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {

using engine::Json;

namespace {

void fillCards(std::array<int, 5>& cards, const Json& list) {
  for (std::size_t i = 0; i < cards.size() && i < list.entries().size(); ++i) {
    cards[i] = ProcUtil::GetJson_int(list.entries()[i]);
  }
}

// An answer without hands leaves those of the answer before.
void setHands(const MaybeList<Json>& hands) {
  if (!hands) return;
  std::vector<RecvHandInfo> read(hands->size());
  for (std::size_t i = 0; i < read.size(); ++i) {
    const Json& hand = (*hands)[i];
    fillCards(read[i].HD, hand.at("HD"));
    fillCards(read[i].WP, hand.at("WP"));
    read[i].WK = ProcUtil::GetJson_int(hand.at("WK"));
    read[i].WC = ProcUtil::GetJson_ulong(hand.at("WC"));
    read[i].NM = ProcUtil::GetJson_int(hand.at("NM"));
    read[i].CM = ProcUtil::GetJson_int(hand.at("CM"));
  }
  DataManager::Instance().GetFirstSpinInfo().m_listRecvHandsInfo = std::move(read);
}

}  // namespace

void WebDeal::Response::fill() {
  need(LC), need(VXP, 2);
  if (isOnLine()) need(XP, 2);
  setHands(HL);
  setLevelUps(VLV, *VXP, VLC, *LC, IBWC);
  if (isOnLine()) {
    setLevel(CH, LV, *XP);
  } else {
    myInfo().Chip(less(myInfo().Chip(), slotInfo().GetTotalBet()));
    setOfflineLevel();
  }
  slotInfo().jackpotList = {static_cast<double>(JC)};
}

void WebDraw::Response::fill() {
  setHands(HL);
  info_game::SetLevelUpBefore();
  Balance::take(CH);
  if (!isOnLine()) setOfflineLevel();
}

void NetManager::DealREQ(SuccessCallback success, ResponseCallback response) {
  const SlotInfo& slot = slotInfo();
  WebDeal::Request deal{myInfo().SlotIndex, slot.Bet, slot.BetIndex, slot.Hands, {}};
  playRound(Protocol::deal, std::move(deal), std::move(success), std::move(response));
}

void NetManager::DrawREQ(SuccessCallback success, ResponseCallback response) {
  WebDraw::Request draw{myInfo().SlotIndex, {}};
  for (int card = 0; card < 5; ++card) {
    if (!slotInfo().m_arrHeldCheck[card]) continue;
    if (!draw.HI) draw.HI.emplace();
    draw.HI->push_back(card + 1);
  }
  playRound(Protocol::draw, std::move(draw), std::move(success), std::move(response));
}

}  // namespace tessarine
