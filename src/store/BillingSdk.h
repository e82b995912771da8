#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace tessarine {

// What the phone's store knows of one purchase.
struct BillingPurchase {
  std::string orderId, packageName, productId;
  std::int64_t purchaseTime = 0;
  std::string purchaseState;  // "Purchased", "Canceled" or "Refunded"
  std::string purchaseToken;  // a credential: never logged
  std::string developerPayload;

  std::string receipt() const;  // the text that the game server checks
  template <class V>
  void fields(V& v) {
    v("orderId", orderId)("packageName", packageName)("productId", productId)("purchaseTime", purchaseTime);
    v("purchaseState", purchaseState)("purchaseToken", purchaseToken)("developerPayload", developerPayload);
  }
};

// The phone's store. Each request is followed by exactly one of its two events, in a later frame.
class BillingSdk {
 public:
  using Failed = engine::Callback<const std::string&>;
  using Purchased = engine::Callback<const BillingPurchase&>;
  using Names = std::vector<std::string>;
  struct Events {
    engine::Callback<> billingSupported;
    Failed billingNotSupported;
    engine::Callback<const std::vector<BillingPurchase>&, const Names&>
        queryInventorySucceeded;  // owned, known
    Failed queryInventoryFailed;
    engine::Callback<const std::string&, const std::string&> purchaseCompleteAwaitingVerification;
    Purchased purchaseSucceeded;
    engine::Callback<const std::string&, int> purchaseFailed;
    Purchased consumePurchaseSucceeded;
    Failed consumePurchaseFailed;
  };

  static BillingSdk& current();  // the local form, unless another has taken its place
  static void set(std::shared_ptr<BillingSdk> sdk);

  virtual ~BillingSdk() = default;
  virtual void init(const std::string& publicKey, Events events) = 0;
  virtual void queryInventory(const Names& products) = 0;
  virtual void purchaseProduct(const std::string& product) = 0;
  virtual void consumeProduct(const std::string& product) = 0;
  virtual void step() {}  // hands over the events that are due
};

}  // namespace tessarine
