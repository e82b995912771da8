/*
 * Turns the answers to spins and free spins into SpinInfo records for the machine to play, then
 * updates the player. Answers with one window write record 0 directly, while those with several go
 * through fillRecords(), and ResultCount says how many are valid. Paid spins call check() before
 * they write and end with fillPlayer(); free spins take no bet and end with takeBalance(). The
 * records are reused from answer to answer, so a field that isn't written keeps its earlier value.
 */
#include "protocol/SpinMessages.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "protocol/AnswerParts.h"
#include "protocol/NetManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {

using engine::Json;

namespace {

constexpr int firstCode = 100;  // win-line entries from here on are codes of the machine

SpinInfo& result(int index) {
  return DataManager::Instance().GetSpinInfo(index);
}

// With a machine's code among the win lines the multiple is whole whatever the server computed.
void setSpinMultiple(SpinInfo& result, double multiple, const std::vector<int>& winLines) {
  const bool coded =
      std::any_of(winLines.begin(), winLines.end(), [](int line) { return line >= firstCode; });
  setMultiple(result, coded ? std::nearbyint(multiple) : multiple);
}

// The records of an answer; every one has a window. Without any there is nothing to show: the last answer's
// window would be played again, with all that it had won.
template <class Fill>
void fillRecords(const std::vector<Json>& records, Fill&& fill) {
  // Cleared before the loop, so an answer without records leaves an empty first window and not the
  // old one.
  result(0).symbolList.clear();
  int index = 0;
  for (const Json& record : records) {
    std::vector<int> window;
    for (const Json& symbol : record.at("SB").entries()) window.push_back(symbol.asInt());
    SpinInfo& to = result(index++);
    // Window and win lines are stored before fill() runs, because a fill may read them, as
    // WebSpinEx does for its multiple.
    to.symbolList = std::move(window);
    to.winLineList = wholeNumbers(record.at("WL")).value_or(std::vector<int>());
    fill(to, record);
  }
  // Set after the loop, so it counts finished records; without any it is 0.
  slotInfo().ResultCount = index;
}

}  // namespace

SpinRequest::SpinRequest(int slotIndex, std::uint64_t bet, int betIndex, bool isAuto)
    : SI(slotIndex), BT(bet), BD(betIndex), AT(ProcUtil::CurrentPlay(isAuto)) {}

// Refuses an incomplete answer before anything is written. fillPlayer() dereferences LC, JC, VXP
// and, on line, XP on the strength of this.
void SpinAnswer::check() const {
  need(LC), need(JC), need(VXP, 2);
  if (isOnLine()) need(XP, 2);
}

void SpinAnswer::fillPlayer() {
  // Level-ups are set before the level itself changes below.
  setLevelUps(VLV, *VXP, VLC, *LC, IBWC);
  if (isOnLine()) {
    setLevel(CH, LV, *XP);
  } else {
    setOfflineLevel();
    // Only off a balance that the machine has shown without it.
    if (slotInfo().TakesBet) myInfo().Chip(less(myInfo().Chip(), slotInfo().GetTotalBet()));
  }
  setBaseJackpots(JD);
  slotInfo().jackpotList = *JC;
  setWinKinds(BWKD, WBIT);
}

void WebSpin::Response::fill() {
  // All the lists dereferenced below are demanded first, so a bad answer leaves the last result
  // untouched.
  check(), need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  setSpinMultiple(to, DV, *WL);
  to.symbolList = *SB;
  to.winLineList = *WL;
  to.FreeGameCount = FC;
  fillPlayer();
}

void WebSpinEx::Response::fill() {
  check();
  fillRecords(SP, [](SpinInfo& to, const Json& record) {
    setSpinMultiple(to, record.at("DV").asDouble(), to.winLineList);
    // Taken only when it is a whole number; otherwise the record keeps the multiplier it had.
    if (const Json& multiplier = record.at("MT"); multiplier.kind() == Json::Kind::Int)
      to.Multiplier = multiplier.asInt();
    if (const Json& won = record.at("FS"); won.kind() == Json::Kind::Int) to.WinFreeGame = won.asInt();
  });
  // FC counts for the answer as a whole and so goes to the first record alone.
  result(0).FreeGameCount = FC;
  fillPlayer();
}

void WebSpinEx2::Response::fill() {
  check(), need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  to.Dividend = DV;
  to.Dividend3 = 0;
  to.Multiplier = MT;
  to.BonusGameNo = SK;
  to.LineEffect = LE;
  to.symbolList = *SB;
  to.winLineList = *WL;
  // Emptied first, since CD replaces the items and IO adds to them: CD {1, 2} with IO {7} gives
  // {1, 2, 7}, and IO alone gives {7}.
  to.itemList.clear();
  if (CD) {
    to.itemList = *CD;
    // Overrides the SK set above, so BG counts only when CD came with it.
    to.BonusGameNo = BG;
    to.FreeGameCount = FC;
  }
  if (IO) {
    to.Dividend2 = DV2;
    to.itemList.insert(to.itemList.end(), IO->begin(), IO->end());
  }
  fillPlayer();
}

void WebFreeSpin::Response::fill() {
  // On line the records may be missing; the answer then counts as one with no results, and the
  // balance is still taken.
  if (!isOnLine()) need(FS);
  fillRecords(FS.value_or(std::vector<Json>()),
              [](SpinInfo& to, const Json& record) { setMultiple(to, record.at("DV").asDouble()); });
  setBaseJackpots(JD);
  setWinKinds(BWKD, WBIT);
  takeBalance(CH);
}

void WebFreeSpinEx::Response::fill() {
  if (!isOnLine()) need(FS);
  fillRecords(FS.value_or(std::vector<Json>()), [](SpinInfo& to, const Json& record) {
    // Rounded here whatever the win lines hold, unlike in WebSpinEx.
    setMultiple(to, std::nearbyint(record.at("DV").asDouble()));
    to.Dividend2 = 0;
    to.Multiplier = rounded<int>(record.at("MT").asDouble());
    to.FreeGameCount = rounded<int>(record.at("FC").asDouble());
  });
  result(0).BonusGameNo = FK;
  setWinKinds(BWKD, WBIT);
  takeBalance(CH);
}

void WebFreeSpinEx2::Response::fill() {
  need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  to.Dividend = DV;
  to.Dividend3 = 0;
  to.symbolList = *SB;
  to.winLineList = *WL;
  if (CD) to.itemList = *CD;
  // Comes after CD, so WP wins when both are there.
  if (WP) to.itemList = *WP;
  to.arrDividend2 = DV2.value_or(std::vector<int>());
  to.itemList2.clear();
  for (const Json& record : IO) {
    const Json* items = record.find("IC");
    // A record without IC adds an empty list, so that the position in itemList2 stays that of the
    // record.
    to.itemList2.push_back(items ? wholeNumbers(*items).value_or(std::vector<int>()) : std::vector<int>());
  }
  setBaseJackpots(JD);
  to.BonusGameNo = BG;
  to.FreeGameCount = FC;
  setWinKinds(BWKD, WBIT);
  takeBalance(CH);
}

// ---- requests: none while the machine is being left ----

namespace {

// Reads the bet when the request is made; a later change of the bet doesn't reach it.
SpinRequest spin() {
  const SlotInfo& slot = slotInfo();
  return {myInfo().SlotIndex, slot.Bet, slot.BetIndex, slot.IsAutoPlay};
}
// Carries no bet, only the machine.
FreeSpinRequest freeSpin() {
  return {myInfo().SlotIndex};
}

}  // namespace

// Spins go through playRound() and not add(). The six methods differ in script name and request,
// and the name decides which Response reads the answer.
void NetManager::SpinREQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::spin, spin(), std::move(success), std::move(response));
}
void NetManager::SpinExREQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::spinex, spin(), std::move(success), std::move(response));
}
void NetManager::SpinEx2REQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::spinex2, spin(), std::move(success), std::move(response));
}
void NetManager::FreeSpinREQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::freespin, freeSpin(), std::move(success), std::move(response));
}
void NetManager::FreeSpinExREQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::freespinex, freeSpin(), std::move(success), std::move(response));
}
void NetManager::FreeSpinEx2REQ(SuccessCallback success, ResponseCallback response) {
  playRound(Protocol::freespinex2, freeSpin(), std::move(success), std::move(response));
}

}  // namespace tessarine
