/*
 * Asks the server for a bonus and, when it is granted, brings the player's state up to date before
 * the caller shows anything. Both ways of asking wrap the caller's function with takes, which
 * applies the answer by kind, sets the coins aside in a WaitingCoins and then calls it. The kind
 * is fixed when asking and is not read from the answer.
 */
#include "rewards/BonusClaim.h"

#include <algorithm>

#include "engine/JsonFields.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/Util.h"
#include "protocol/Protocol.h"
#include "rewards/WaitingCoins.h"

namespace tessarine {
namespace {

void takeOver(int kind, const BonusClaim::Answer& answer) {
  MyInfo& my = myInfo();
  // Most waits arrive as seconds from now and are stored as points in time: at 1000000 a BD of
  // 3600 gives 1003600. The time bonus and the shop's hour bonus are passed on without adding now.
  const std::int64_t now = Util::GetUnixEpochTime();
  switch (kind) {
    case Def::BONUS_TYPE_DAILY_SPIN:
      my.DailySpinTime = now + answer.BD;
      break;
    case Def::BONUS_TYPE_TIME:
      my.ResetTimeBonus(answer.BT);
      break;
    case Def::BONUS_TYPE_PURCHSE_SPIN:
      my.IsPurchaseDailySpin = false;
      my.PurchaseDailySpinCount = answer.BP;
      break;
    case Def::BONUS_TYPE_REVIEW:
      my.ReviewPrice = 0;
      break;
    case Def::BONUS_TYPE_DAILY_STAMP:
      my.StampTime = now + answer.DT;
      my.StampCount = answer.DX;
      break;
    case Def::BONUS_TYPE_STARTER:
      my.StartTime = now + answer.ST;
      my.StartCount = answer.SX;
      break;
    case Def::BONUS_TYPE_SHOP:
      my.HourBonusTime = static_cast<float>(answer.SH);
      break;
    case Def::BONUS_TYPE_WIN:
      my.WinBoosterCount = 0;
      break;
    case Def::BONUS_TYPE_SHOP_2:
      my.time_bonus_shop = now + answer.SH2;
      break;
    case Def::BONUS_TYPE_AD:  // the others leave the count of videos alone
      my.SetRewardAds(answer.VN, answer.VT);
      break;
    default:
      break;
  }
}

// Wheels show their prize late: the game may end before it is taken.
std::string journalOf(int kind) {
  if (kind == Def::BONUS_TYPE_WIN) return ProcInterrupt::arrKeys[0];
  if (kind == Def::BONUS_TYPE_PURCHSE_SPIN) return ProcInterrupt::arrKeys[1];
  // Other kinds get an empty key.
  return {};
}

SuccessCallback takes(int kind, BonusClaim::Granted granted) {
  return [kind, granted = std::move(granted)](IWebResponse& response) {
    const auto& answer = response.as<BonusClaim::Answer>();
    // The order matters: granted may read the player's state, so that must be current first. The
    // coins are a local handed over by reference, valid only until the function returns.
    takeOver(kind, answer);
    WaitingCoins coins(answer.total(), journalOf(kind));
    granted(answer, coins);
  };
}

}  // namespace

void BonusClaim::ask(int kind, Granted granted, ResponseCallback response) {
  NetManager& net = NetManager::Instance();
  SuccessCallback success = takes(kind, std::move(granted));
  // The written message serves as identity: a request still in the list with the same protocol and
  // text is the same question.
  const std::string message = engine::writeJson(WebBonus::Request{kind});
  const auto asked = std::find_if(net.requestList.begin(), net.requestList.end(), [&](const Param& request) {
    return request.protocol == Protocol::bonus && request.param == message;
  });
  if (asked == net.requestList.end()) return net.BonusREQ(kind, std::move(success), std::move(response));
  // No second request goes out; the one under way gets the new callbacks, and those of the earlier
  // asker are replaced and will not run.
  asked->successCallback = std::move(success);
  asked->responseCallback = std::move(response);
}

void BonusClaim::askWith(const std::string& video, int kind, int multiple, Granted granted,
                         ResponseCallback response) {
  // Unlike ask, this does not look for an equal request, so each call sends its own.
  NetManager::Instance().BonusREQReward(kind, video, myInfo().SlotIndex, multiple,
                                        takes(kind, std::move(granted)), std::move(response));
}

}  // namespace tessarine
