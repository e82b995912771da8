#pragma once
#include <string>

#include "engine/Static.h"

#include "protocol/PurchaseMessages.h"
#include "store/ShopInfo.h"

namespace tessarine {

using PurchaseSuccess = engine::Callback<const WebPurchase::Response&>;
using PurchaseFailure = engine::Callback<const std::string&>;

// Where every screen buys with real money; one purchase at a time. The game server has applied it, and
// queued its coins, before `success` runs. A receipt that it refuses calls nobody: the network's own
// popup asks again or ends the session. A failure may come inside the call.
class ProcPurchase {
 public:
  static void Init();
  static void Process();
  static void Restart();  // the session ends: nobody waits for its purchase any more
  static void Purchase(const std::string& productId, PurchaseSuccess success, PurchaseFailure failure);
  static void Purchase(const ItemPtr& item, PurchaseSuccess success, PurchaseFailure failure);
  static void PurchasItemTest(const std::string& productId, PurchaseSuccess success, PurchaseFailure failure);
  static void ErrorCallback();

 private:
  static bool hasNoStore();  // a developer's server takes a product's id for its receipt
  static inline engine::Static<bool> is_init{false};
};

}  // namespace tessarine
