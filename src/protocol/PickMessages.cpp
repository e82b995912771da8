/*
 * Carries the answers of pick bonuses into the game's shared records and queues the requests for
 * them. Each fill runs before the success callback, so the callback finds prizes, jackpots and
 * balance in DataManager's records.
 */
#include "protocol/PickMessages.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {

using engine::Json;

namespace {

PickInfo& pickInfo() {
  return *DataManager::Instance().pickInfo;
}

}  // namespace

void WebPick::Response::fill() {
  pickInfo().dividendList = need(DV);
  pickInfo().Jackpot = JK;
  setBaseJackpots(JD);
  takeBalance(CH);
  setWinKinds(BWKD, WBIT);
}

void WebPickEx::Response::fill() {
  // Both lists are asked for before either is stored, since the lines below use them without
  // another check.
  need(DV), need(PK);
  pickInfo().dividendList = *DV;
  pickInfo().winKindList = *PK;
  takeBalance(CH);
  setWinKinds(BWKD, WBIT);
}

void WebPickEx2::Response::fill() {
  // Without PK the counts and the spin records keep what they held.
  if (PK) {
    slotInfo().ResultCount = DataManager::Instance().pickCount = static_cast<int>(PK->size());
    int index = 0;
    for (const Json& record : *PK) {
      // Records are filled from index 0 in the order of the list, and ResultCount says how many of
      // them count.
      SpinInfo& to = DataManager::Instance().GetSpinInfo(index++);
      setMultiple(to, std::nearbyint(record.at("DV").asDouble()));
      to.Multiplier = rounded<int>(record.at("MT").asDouble());
      // Where no list of whole numbers can be read, an empty one replaces what an earlier answer
      // left.
      to.symbolList = wholeNumbers(record.at("SB")).value_or(std::vector<int>());
      to.winLineList = wholeNumbers(record.at("WL")).value_or(std::vector<int>());
    }
  }
  if (PL) pickInfo().dividendList = *PL;
  setBaseJackpots(JD);
  setWinKinds(BWKD, 0);
  takeBalance(CH);
}

void NetManager::PickREQ(SuccessCallback success, ResponseCallback response) {
  // Once the player is leaving the machine nothing is queued, and neither callback is called.
  if (!isLeaving())
    add(Protocol::pick, PickRequest{myInfo().SlotIndex}, std::move(success), std::move(response));
}
void NetManager::PickExREQ(SuccessCallback success, ResponseCallback response) {
  if (!isLeaving())
    add(Protocol::pickex, PickRequest{myInfo().SlotIndex}, std::move(success), std::move(response));
}
void NetManager::PickEx2REQ(SuccessCallback success, ResponseCallback response) {
  if (isLeaving()) return;
  add(Protocol::pickex2, WebPickEx2::Request{myInfo().SlotIndex, DataManager::Instance().bonusGame},
      std::move(success), std::move(response));
}

}  // namespace tessarine
