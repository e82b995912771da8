/*
 * Turns events of the game into named, ordered lists of values and passes them to the social
 * network, the attribution service or both. Most go through send, which applies the rules for
 * in-house and beta servers in one place. Live purchases, checkouts and failed payments call the
 * social network directly and so have to handle those rules themselves. Level, coins and friends
 * are read at the moment of sending, so an event shows the player as of that call.
 */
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

// Indexed by the number of the WinType: 4 gives "SuperBigWin". The order must follow the enum, and
// a value above 17 would read past the end, so a new win type needs its name here.
constexpr const char* winTypes[] = {"None",           "Win",
                                    "BonusWin",       "BigWin",
                                    "SuperBigWin",    "MegaBigWin",
                                    "Jackpot",        "GrandJackpot",
                                    "MajorJackpot",   "MaxiJackpot",
                                    "MinorJackpot",   "MiniJackpot",
                                    "Symbol5Jackpot", "Symbol6Jackpot",
                                    "Symbol7Jackpot", "Symbol8Jackpot",
                                    "Symbol9Jackpot", "Symbol10Jackpot"};

// Texts are passed bare, because write() would put them in JSON quotes; a number such as 5 becomes
// "5".
std::string text(const engine::Json& value) {
  return value.kind() == engine::Json::Kind::Text ? value.asText() : value.write();
}
bool isBeta() {
  return Config::a().urlType == UrlType::AWS_BETA;
}

}  // namespace

// Nothing here asks for the server: the service starts even where send later drops every event.
void AnalyticsManager::Init() {
  auto& sdk = AttributionSdk::current();
  sdk.start(Deployment::text("attribution.key"), "com.Vorn.slot");
  sdk.loadConversionData();
  sdk.setDebugLog(true);
}

// The name is taken by value so that the suffix can be added without touching the caller's text.
void AnalyticsManager::send(std::initializer_list<Receiver> receivers, std::string name,
                            const ParamDic& values) {
  if (Config::Inside_Server()) return;
  if (isBeta()) name += "_Beta";
  for (const Receiver receiver : receivers) {
    if (receiver == Attribution) {
      AttributionSdk::Event texts;
      // Attribution takes texts only, so each value is converted in its order; the social network
      // gets the values with their types.
      for (const auto& [key, value] : values) texts.emplace_back(key, text(value));
      AttributionSdk::current().event(name, texts);
    } else {
      SocialSdk::current().logEvent(name, std::nullopt, values);
      Debug::Log(name + "Send Success");
    }
  }
}

void AnalyticsManager::EnterSlot(int slotNum) {
  send({Social, Attribution}, "EnterSlot",
       {{"SlotNum", slotNum},
        {"Level", myInfo().Level},
        {"Coin", myInfo().Chip()},
        {"Friend_Count", myInfo().Friends},
        {"RunPath", myInfo().RunPath}});
}

// The machine and bets come from the current state, not from the caller, so this must be sent
// before the player changes machine or bet.
void AnalyticsManager::SendJackpotInfo(std::uint64_t payout, WinType winType) {
  send({Social, Attribution}, "JackpotInfo",
       {{"SlotNum", myInfo().SlotIndex},
        {"RunPath", myInfo().RunPath},
        {"Payout", payout},
        {"Bet", slotInfo().Bet},
        {"TotalBet", slotInfo().TotalBet},
        {"PayLine", slotInfo().PayLines},
        {"WinType", winTypes[static_cast<int>(winType)]},
        {"Level", myInfo().Level},
        {"Coin", myInfo().Chip()},
        {"Friend_Count", myInfo().Friends}});
}

void AnalyticsManager::GetBonusInfo(std::uint64_t coins, int bonusType) {
  send({Attribution, Social}, "BonusInfo",
       {{"GetCoin", coins},
        {"EventType", bonusType},
        {"Level", myInfo().Level},
        {"Friend_Count", myInfo().Friends}});
}

void AnalyticsManager::FacebookShare(std::uint64_t coins, const std::string& url, const std::string& type,
                                     const std::string& token) {
  // Shares the name "BonusInfo" with GetBonusInfo; the two differ by their keys, ShareUrl, Type
  // and Token here against EventType there.
  send({Attribution, Social}, "BonusInfo",
       {{"GetCoin", coins},
        {"ShareUrl", url},
        {"Type", type},
        {"Token", token},
        {"Level", myInfo().Level},
        {"Coin", myInfo().Chip()},
        {"Friend_Count", myInfo().Friends}});
}

void AnalyticsManager::InflowLink(const std::string& link, const std::string& type, std::uint64_t coins,
                                  int errorCode) {
  send({Attribution, Social}, "InflowLink",
       {{"InflowURL", link},
        {"Type", type},
        {"GetCoin", coins},
        {"ErrorCode", errorCode},
        {"Level", myInfo().Level},
        {"Friend_Count", myInfo().Friends}});
}

void AnalyticsManager::FacebookInvite(int count, std::uint32_t reward) {
  const ParamDic values{{"GetCoin", reward},
                        {"InviteCount", count},
                        {"Level", myInfo().Level},
                        {"Friend_Count", myInfo().Friends}};
  // The receivers know this event by different names, hence two calls with the same values. On the
  // beta server they become "af_invite_Beta" and "fb_invite_Beta".
  send({Attribution}, "af_invite", values);
  send({Social}, "fb_invite", values);
}

void AnalyticsManager::RewardAds(const std::string& network, const std::string& placement) {
  // A reference into the shared setting: the fallback is stored there and serves later calls too.
  // The beta suffix does not reach it, as send works on its own copy.
  std::string& name = *info_balance::attribution_ads_event_name;
  if (name.empty()) name = *info_balance::attribution_ads_event_name_bk;
  send({Attribution}, name, {{"network", network}, {"placement", placement}});
}

void AnalyticsManager::RealPayment(const std::string& paymentId, float price, const std::string& productId,
                                   std::uint64_t coins) {
  // Needed although send has the same test, because logPurchase below does not go through send.
  if (Config::Inside_Server()) return;
  send({Attribution}, "af_purchase",
       {{"af_revenue", fmt::format("{}", price)},
        {"af_content_type", "Product"},
        {"af_content_id", productId},
        {"af_currency", "USD"}});
  const ParamDic values{
      {"revenue", price}, {"fb_content_id", productId}, {"receipt_id", paymentId}, {"coin", coins}};
  // On the beta server the purchase is logged as an ordinary event, "fb_purchase_Beta", and
  // logPurchase is not called.
  if (isBeta()) {
    send({Social}, "fb_purchase", values);
  } else {
    SocialSdk::current().logPurchase(price, "USD", values);
  }
}

// These two go out from every server.
void AnalyticsManager::InitiateCheckout(const std::string& productId, const Item& item) {
  // Since send is bypassed, the beta name is chosen here. It is not the live name with a suffix,
  // so both have to be looked up when events are compared.
  SocialSdk::current().logEvent(
      isBeta() ? "InitiatedCheckout_Beta" : "fb_mobile_initiated_checkout", std::nullopt,
      {{"revenue", item.LocalPrice}, {"fb_content_id", productId}, {"coin", item.RealChip}});
}

void AnalyticsManager::PurchaseFail(const std::string& productId, std::uint64_t coins,
                                    const std::string& error) {
  SocialSdk::current().logEvent(isBeta() ? "Purchase_failed_Beta" : "Purchase_failed", std::nullopt,
                                {{"fb_content_id", productId}, {"coin", coins}, {"error", error}});
}

void AnalyticsManager::SendLoginInfo() {
  const engine::Json* last = DataManager::Instance().GetKeyData("LastSlot");
  // A player without a stored last machine is reported with 0.
  const ParamDic values{{"LastSlotNum", last ? ProcUtil::GetJson_int(last) : 0},
                        {"Level", myInfo().Level},
                        {"Coin", myInfo().Chip()},
                        {"Friend_Count", myInfo().Friends}};
  send({Attribution}, "af_login", values);
  send({Social}, "fb_login", values);
}

// Nothing in this file reads the object; it is there for what its construction does.
static const engine::Class<AnalyticsManager> declared("AnalyticsManager");

}  // namespace tessarine
