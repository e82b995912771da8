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
  if (coded) {
    result.Dividend = rounded<std::uint64_t>(multiple);
  } else {
    setMultiple(result, multiple);
  }
}

void pay(double multiple) {
  MyInfo& my = myInfo();
  const double won = multiple * static_cast<double>(slotInfo().Bet);
  my.Chip(won < 0 ? less(my.Chip(), capped<std::uint64_t>(-won)) : my.Chip() + capped<std::uint64_t>(won));
}

// Once an answer, and only off a balance that the machine has shown without it.
void takeBet() {
  if (slotInfo().TakesBet) myInfo().Chip(less(myInfo().Chip(), slotInfo().GetTotalBet()));
}

void setFreeBalance(std::uint64_t balance, double wonOffLine) {  // a free game takes no bet
  isOnLine() ? Balance::take(balance) : pay(wonOffLine);
}

// The records of an answer; every one has a window. Without any there is nothing to show: the last answer's
// window would be played again, with all that it had won.
template <class Fill>
void fillRecords(const std::vector<Json>& records, Fill&& fill) {
  result(0).symbolList.clear();
  int index = 0;
  for (const Json& record : records) {
    std::vector<int> window;
    for (const Json& symbol : record.at("SB").entries()) window.push_back(symbol.asInt());
    SpinInfo& to = result(index++);
    to.symbolList = std::move(window);
    to.winLineList = wholeNumbers(record.at("WL")).value_or(std::vector<int>());
    fill(to, record);
  }
  slotInfo().ResultCount = index;
}

}  // namespace

SpinRequest::SpinRequest(int slotIndex, std::uint64_t bet, int betIndex, bool isAuto)
    : SI(slotIndex), BT(bet), BD(betIndex), AT(ProcUtil::CurrentPlay(isAuto)) {}

void SpinAnswer::check() const {
  need(LC), need(JC), need(VXP, 2);
  if (isOnLine()) need(XP, 2);
}

void SpinAnswer::fillPlayer() {
  setLevelUps(VLV, *VXP, VLC, *LC, IBWC);
  isOnLine() ? setLevel(CH, LV, *XP) : setOfflineLevel();
  setBaseJackpots(JD);
  slotInfo().jackpotList = *JC;
  setWinKinds(BWKD, WBIT);
}

void WebSpin::Response::fill() {
  check(), need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  if (isOnLine()) {
    setSpinMultiple(to, DV, *WL);
  } else {
    to.Dividend = capped<std::uint64_t>(DV);
    if (DV > 0) pay(DV);
    takeBet();
  }
  to.symbolList = *SB;
  to.winLineList = *WL;
  to.FreeGameCount = FC;
  fillPlayer();
}

void WebSpinEx::Response::fill() {
  check();
  fillRecords(SP, [](SpinInfo& to, const Json& record) {
    setSpinMultiple(to, record.at("DV").asDouble(), to.winLineList);
    if (const Json& multiplier = record.at("MT"); multiplier.kind() == Json::Kind::Int)
      to.Multiplier = multiplier.asInt();
    if (const Json& won = record.at("FS"); won.kind() == Json::Kind::Int) to.WinFreeGame = won.asInt();
    if (!isOnLine() && to.Dividend != 0) pay(static_cast<double>(to.Dividend));
  });
  if (!isOnLine()) takeBet();
  result(0).FreeGameCount = FC;
  fillPlayer();
}

void WebSpinEx2::Response::fill() {
  check(), need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  to.Dividend = DV;
  to.Multiplier = MT;
  to.BonusGameNo = SK;
  to.LineEffect = LE;
  to.symbolList = *SB;
  to.winLineList = *WL;
  to.itemList.clear();
  if (CD) {
    to.itemList = *CD;
    to.BonusGameNo = BG;
    to.FreeGameCount = FC;
  }
  if (IO) {
    to.Dividend2 = DV2;
    to.itemList.insert(to.itemList.end(), IO->begin(), IO->end());
  }
  if (!isOnLine()) {
    pay(static_cast<double>(DV));
    if (IO) pay(DV2);
    takeBet();
  }
  fillPlayer();
}

void WebFreeSpin::Response::fill() {
  if (!isOnLine()) need(FS);
  double won = 0;
  fillRecords(FS.value_or(std::vector<Json>()), [&](SpinInfo& to, const Json& record) {
    const double multiple = record.at("DV").asDouble();
    setMultiple(to, multiple);
    won += std::nearbyint(multiple);
  });
  setBaseJackpots(JD);
  setWinKinds(BWKD, WBIT);
  setFreeBalance(CH, won);
}

void WebFreeSpinEx::Response::fill() {
  if (!isOnLine()) need(FS);
  double won = 0;
  fillRecords(FS.value_or(std::vector<Json>()), [&](SpinInfo& to, const Json& record) {
    const double multiple = std::nearbyint(record.at("DV").asDouble());
    setMultiple(to, multiple);
    won += multiple;
    to.Dividend2 = 0;
    to.Multiplier = rounded<int>(record.at("MT").asDouble());
    to.FreeGameCount = rounded<int>(record.at("FC").asDouble());
  });
  result(0).BonusGameNo = FK;
  setWinKinds(BWKD, WBIT);
  setFreeBalance(CH, won);
}

void WebFreeSpinEx2::Response::fill() {
  need(SB), need(WL);
  SpinInfo& to = result(0);
  slotInfo().ResultCount = 1;
  to.Dividend = DV;
  to.symbolList = *SB;
  to.winLineList = *WL;
  if (CD) to.itemList = *CD;
  if (WP) to.itemList = *WP;
  to.arrDividend2 = DV2.value_or(std::vector<int>());
  to.itemList2.clear();
  for (const Json& record : IO) {
    const Json* items = record.find("IC");
    to.itemList2.push_back(items ? wholeNumbers(*items).value_or(std::vector<int>()) : std::vector<int>());
  }
  setBaseJackpots(JD);
  to.BonusGameNo = BG;
  to.FreeGameCount = FC;
  setWinKinds(BWKD, WBIT);
  double won = static_cast<double>(DV);
  if (DV2) {
    for (const int more : *DV2) won += more;
  }
  setFreeBalance(CH, won);
}

// ---- requests: none while the machine is being left ----

namespace {

SpinRequest spin() {
  const SlotInfo& slot = slotInfo();
  return {myInfo().SlotIndex, slot.Bet, slot.BetIndex, slot.IsAutoPlay};
}
FreeSpinRequest freeSpin() {
  return {myInfo().SlotIndex};
}

}  // namespace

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
