/*
 * Sends the deal and the draw of a video poker round, and writes their answers into the shared
 * state. Both answers put their hands in the same list, where the draw's replace those of the
 * deal. Online the level comes from the server. Offline the client keeps the books itself: the
 * deal takes off the total bet, and the draw adds what the played hands have won.
 */
#include "poker/PokerMessages.h"

#include <algorithm>

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "poker/console/AdminManager.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {

using engine::Json;

namespace {

// A short list leaves the remaining cards as they were, and entries after the fifth are ignored.
void fillCards(std::array<int, 5>& cards, const Json& list) {
  for (std::size_t i = 0; i < cards.size() && i < list.entries().size(); ++i) {
    cards[i] = ProcUtil::GetJson_int(list.entries()[i]);
  }
}

std::vector<RecvHandInfo>& hands() {
  return DataManager::Instance().GetFirstSpinInfo().m_listRecvHandsInfo;
}

// An answer without hands leaves those of the answer before.
void setHands(const MaybeList<Json>& list) {
  if (!list) return;
  // The hands are read into a list of their own and moved over at the end, so an exception on the
  // way leaves the old ones whole.
  std::vector<RecvHandInfo> read(list->size());
  for (std::size_t i = 0; i < read.size(); ++i) {
    const Json& hand = (*list)[i];
    fillCards(read[i].HD, hand.at("HD"));
    fillCards(read[i].WP, hand.at("WP"));
    read[i].WK = ProcUtil::GetJson_int(hand.at("WK"));
    read[i].WC = ProcUtil::GetJson_ulong(hand.at("WC"));
    read[i].NM = ProcUtil::GetJson_int(hand.at("NM"));
    read[i].CM = ProcUtil::GetJson_int(hand.at("CM"));
  }
  hands() = std::move(read);
}

// A recorded draw may have more hands than are played.
std::uint64_t shownWin() {
  std::uint64_t coins = 0;
  // With 10 hands recorded and 5 played, only the first 5 count.
  const std::size_t shown = std::min(hands().size(), static_cast<std::size_t>(slotInfo().Hands));
  for (std::size_t i = 0; i < shown; ++i) coins += hands()[i].WC;
  return coins;
}

}  // namespace

void needHands() {
  if (hands().empty()) throw engine::JsonError("json: the answer has no hand");
}

void WebDeal::Response::fill() {
  // These lists are checked before they are dereferenced below. XP is used only online, so it is
  // asked for only there.
  need(LC), need(VXP, 2);
  if (isOnLine()) need(XP, 2);
  setHands(HL);
  needHands();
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
  takeBalance(CH);
  if (isOnLine()) return;
  // The sum is taken from the hands that were set at the start of this method, so that step has to
  // come first.
  myInfo().Chip(myInfo().Chip() + shownWin());
  setOfflineLevel();
}

void NetManager::DealREQ(SuccessCallback success, ResponseCallback response) {
  const SlotInfo& slot = slotInfo();
  // With the live address type the command stays empty, and the AdminManager isn't asked.
  const std::string command =
      Config::a().urlType == UrlType::AWS_LIVE ? std::string() : AdminManager::GetCommandText();
  WebDeal::Request deal{myInfo().SlotIndex, slot.Bet, slot.BetIndex, slot.Hands, command};
  playRound(Protocol::deal, std::move(deal), std::move(success), std::move(response));
}

void NetManager::DrawREQ(SuccessCallback success, ResponseCallback response) {
  WebDraw::Request draw{myInfo().SlotIndex, {}};
  for (int card = 0; card < 5; ++card) {
    if (!slotInfo().m_arrHeldCheck[card]) continue;
    // The list is made at the first held card. Holding the cards at 0 and 2 sends 1 and 3, and
    // holding none leaves it unset instead of empty.
    if (!draw.HI) draw.HI.emplace();
    draw.HI->push_back(card + 1);
  }
  playRound(Protocol::draw, std::move(draw), std::move(success), std::move(response));
}

}  // namespace tessarine
