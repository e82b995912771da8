#include "rewards/AnalyticsManager.h"

#include "engine/Class.h"

#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/Item.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "lobby/SocialSdk.h"
#include "rewards/AttributionSdk.h"
#include "slot/SlotInfo.h"
#include "slot/WinType.h"

namespace tessarine {
namespace {

constexpr const char* winTypes[] = {"None",           "Win",
                                    "BonusWin",       "BigWin",
                                    "SuperBigWin",    "MegaBigWin",
                                    "Jackpot",        "GrandJackpot",
                                    "MajorJackpot",   "MaxiJackpot",
                                    "MinorJackpot",   "MiniJackpot",
                                    "Symbol5Jackpot", "Symbol6Jackpot",
                                    "Symbol7Jackpot", "Symbol8Jackpot",
                                    "Symbol9Jackpot", "Symbol10Jackpot"};

std::string text(auto number) {
  return fmt::format("{}", number);
}
std::string level() {
  return text(myInfo().Level);
}
std::string coin() {
  return text(myInfo().Chip());
}
std::string friends() {
  return text(myInfo().Friends);
}
std::string runPath() {
  return text(myInfo().RunPath);
}
bool isBeta() {
  return Config::a().urlType == UrlType::AWS_BETA;
}

}  // namespace

void AnalyticsManager::Init() {
  AttributionSdk::current().start(Deployment::text("attribution.key"), "com.Vorn.slot");
}

void AnalyticsManager::send(std::initializer_list<Receiver> receivers, std::string name,
                            const ParamDic& values) {
  if (Config::Inside_Server()) return;
  if (isBeta()) name += "_Beta";
  for (const Receiver receiver : receivers) {
    if (receiver == Attribution) {
      AttributionSdk::current().event(name, values);
    } else {
      SocialSdk::current().logEvent(name, std::nullopt, values);
      Debug::Log(name + "Send Success");
    }
  }
}

void AnalyticsManager::EnterSlot(int slotNum) {
  send({Social, Attribution}, "EnterSlot",
       {{"SlotNum", text(slotNum)},
        {"Level", level()},
        {"Coin", coin()},
        {"Friend_Count", friends()},
        {"RunPath", runPath()}});
}

void AnalyticsManager::SendJackpotInfo(std::uint64_t payout, WinType winType) {
  send({Social, Attribution}, "JackpotInfo",
       {{"SlotNum", text(myInfo().SlotIndex)},
        {"RunPath", runPath()},
        {"Payout", text(payout)},
        {"Bet", text(slotInfo().Bet)},
        {"TotalBet", text(slotInfo().TotalBet)},
        {"PayLine", text(slotInfo().PayLines)},
        {"WinType", winTypes[static_cast<int>(winType)]},
        {"Level", level()},
        {"Coin", coin()},
        {"Friend_Count", friends()}});
}

void AnalyticsManager::GetBonusInfo(std::uint64_t coins, int bonusType) {
  send({Attribution, Social}, "BonusInfo",
       {{"GetCoin", text(coins)},
        {"EventType", text(bonusType)},
        {"Level", level()},
        {"Friend_Count", friends()}});
}

void AnalyticsManager::FacebookShare(std::uint64_t coins, const std::string& url, const std::string& type,
                                     const std::string& token) {
  send({Attribution, Social}, "BonusInfo",
       {{"GetCoin", text(coins)},
        {"ShareUrl", url},
        {"Type", type},
        {"Token", token},
        {"Level", level()},
        {"Coin", coin()},
        {"Friend_Count", friends()}});
}

void AnalyticsManager::InflowLink(const std::string& link, const std::string& type, std::uint64_t coins,
                                  int errorCode) {
  send({Attribution, Social}, "InflowLink",
       {{"InflowURL", link},
        {"Type", type},
        {"GetCoin", text(coins)},
        {"ErrorCode", text(errorCode)},
        {"Level", level()},
        {"Friend_Count", friends()}});
}

void AnalyticsManager::FacebookInvite(int count, std::uint32_t reward) {
  const ParamDic values{{"GetCoin", text(reward)},
                        {"InviteCount", text(count)},
                        {"Level", level()},
                        {"Friend_Count", friends()}};
  send({Attribution}, "af_invite", values);
  send({Social}, "fb_invite", values);
}

void AnalyticsManager::RewardAds(const std::string& network, const std::string& placement) {
  std::string& name = *info_balance::attribution_ads_event_name;
  if (name.empty()) name = *info_balance::attribution_ads_event_name_bk;
  send({Attribution}, name, {{"network", network}, {"placement", placement}});
}

void AnalyticsManager::RealPayment(const std::string& paymentId, float price, const std::string& productId,
                                   std::uint64_t coins) {
  if (Config::Inside_Server()) return;
  send({Attribution}, "af_purchase",
       {{"af_revenue", text(price)},
        {"af_content_type", "Product"},
        {"af_content_id", productId},
        {"af_currency", "USD"}});
  const ParamDic values{{"revenue", text(price)},
                        {"fb_content_id", productId},
                        {"receipt_id", paymentId},
                        {"coin", text(coins)}};
  if (isBeta()) {
    send({Social}, "fb_purchase", values);
  } else {
    SocialSdk::current().logPurchase(price, "USD", values);
  }
}

// These two go out from every server.
void AnalyticsManager::InitiateCheckout(const std::string& productId, const Item& item) {
  SocialSdk::current().logEvent(
      isBeta() ? "InitiatedCheckout_Beta" : "fb_mobile_initiated_checkout", std::nullopt,
      {{"revenue", text(item.LocalPrice)}, {"fb_content_id", productId}, {"coin", text(item.RealChip)}});
}

void AnalyticsManager::PurchaseFail(const std::string& productId, std::uint64_t coins,
                                    const std::string& error) {
  SocialSdk::current().logEvent(isBeta() ? "Purchase_failed_Beta" : "Purchase_failed", std::nullopt,
                                {{"fb_content_id", productId}, {"coin", text(coins)}, {"error", error}});
}

void AnalyticsManager::SendLoginInfo() {
  const engine::Json* last = DataManager::Instance().GetKeyData("LastSlot");
  const ParamDic values{{"LastSlotNum", text(last ? ProcUtil::GetJson_int(last) : 0)},
                        {"Level", level()},
                        {"Coin", coin()},
                        {"Friend_Count", friends()}};
  send({Attribution}, "af_login", values);
  send({Social}, "fb_login", values);
}

static const engine::Class<AnalyticsManager> declared("AnalyticsManager");

}  // namespace tessarine
