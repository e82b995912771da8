#pragma once
#include <cstdint>
#include <string>

#include "engine/Json.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

class Item;
enum class WinType;

// Sends what happens to the social network's event log and to the attribution service: nothing from
// in-house servers, with "_Beta" behind the name from the beta server.
class AnalyticsManager : public MonoSingleton<AnalyticsManager> {
 public:
  void Init() override;

  void EnterSlot(int slotNum);
  void SendJackpotInfo(std::uint64_t payout, WinType winType);
  void GetBonusInfo(std::uint64_t coins, int bonusType);
  void FacebookShare(std::uint64_t coins, const std::string& url, const std::string& type,
                     const std::string& token);
  void InflowLink(const std::string& link, const std::string& type, std::uint64_t coins, int errorCode);
  void FacebookInvite(int count, std::uint32_t reward);
  void RewardAds(const std::string& network, const std::string& placement);
  void RealPayment(const std::string& paymentId, float price, const std::string& productId,
                   std::uint64_t coins);
  void InitiateCheckout(const std::string& productId, const Item& item);
  void PurchaseFail(const std::string& productId, std::uint64_t coins, const std::string& error);
  void SendLoginInfo();
  void SendString(const std::string&) {}  // texts of unreadable answers go nowhere

 private:
  using ParamDic = engine::Json::Members;  // keeps its order
  enum Receiver { Social, Attribution };
  static void send(std::initializer_list<Receiver> receivers, std::string name, const ParamDic& values);
};

}  // namespace tessarine
