/*
 * Sends the small side requests and takes in their answers. A request goes to add with its
 * protocol, its keys and the callbacks; the answer comes back through OnResponse. Statistics keep
 * the shared path, which runs fill before the success callback, while the ping and the client log
 * replace OnResponse with a shorter one.
 */
#include "protocol/HousekeepingMessages.h"

#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/Statistics.h"
#include "protocol/NetError.h"
#include "protocol/NetManager.h"
#include "rewards/PushManager.h"

namespace tessarine {

// Runs after EC was found to be 0 and before the success callback, which therefore finds the
// record filled. CH goes both to Balance and to Credits.
void WebStatistics::Response::fill() {
  Balance::take(CH);
  Statistics& to = *DataManager::Instance().statistics;
  to.Credits = CH;
  to.WinCredits = WC;
  to.UseCredits = UC;
  to.Spins = SP;
  to.Win = WN;
  to.BigWin = BWC;
  to.BigWinChips = BW;
  to.SuperWin = SWC;
  to.SuperWinChips = SW;
  to.MegaWin = MWC;
  to.MegaWinChips = MW;
  to.Grand = GRC;
  to.GrandChips = GR;
  to.Major = MJC;
  to.MajorChips = MJ;
  to.Minor = MNC;
  to.MinorChips = MN;
  to.Free = FI;
  to.FreeChips = FW;
  to.Bonus = PI;
  to.BonusChips = PW;
  to.Payout = UP;
}

// Probes and log lines tell nothing of themselves.
void WebPing::Response::OnResponse(const SuccessCallback& success, const ErrorCallback& error) {
  // Any code but 0 gives the same key, as rule() is not asked.
  EC == 0 ? success(*this) : error(NetError::ERR_SERVER_ERROR);
}
// Succeeds whatever EC says, so the caller can't tell a refused line from a stored one.
void WebClientLog::Response::OnResponse(const SuccessCallback& success, const ErrorCallback&) {
  success(*this);
}

void NetManager::StatisticsREQ(SuccessCallback success) {
  // Kind is read from the record that fill writes later; fill leaves it as it is.
  const int kind = DataManager::Instance().statistics->Kind;
  add(Protocol::statics, WebStatistics::Request{myInfo().SlotIndex, kind}, std::move(success));
}
void NetManager::GameOptionREQ() {
  const int subscribed = PushManager::Instance().GetNotificationState();
  add(Protocol::gameoption, WebGameOption::Request{subscribed}, {});
}
void NetManager::ClientIP(SuccessCallback success, ResponseCallback response) {
  add(Protocol::client_ip, NoKeys(), std::move(success), std::move(response));
}
void NetManager::ResumeREQ(SuccessCallback) {
  add(Protocol::resume, NoKeys(), {});
}
void NetManager::PingREQ(SuccessCallback success, ResponseCallback response) {
  add(Protocol::ping, NoKeys(), std::move(success), std::move(response));
}
void NetManager::ClientLogREQ(const std::string& key, const std::string& value, SuccessCallback success) {
  add(Protocol::ClientLog, WebClientLog::Request{key, value}, std::move(success));
}

}  // namespace tessarine
