#pragma once
#include <vector>

#include "engine/Value.h"

#include "store/BillingSdk.h"
#include "store/ProcPurchase.h"

namespace tessarine {

// A purchase on its way to the player, or back to the store that must forget it.
struct PurchaseAndroidReceipt {
  enum Type { TYPE_BEFORE_GET_ITEM, TYPE_AFTER_GET_ITEM, TYPE_CLOSE };
  enum Mode { Idle, InFlight, Answered };  // answered with what concerns the whole game
  int type = TYPE_BEFORE_GET_ITEM;
  int mode = Idle;
  float time = 0;  // seconds until it is consumed
  BillingPurchase receipt;
};

// Between the phone's store and the game server: sells, has the receipt checked, and consumes what was
// granted. What was paid and not granted, because the game or a line broke off, is found again among the
// products that the player owns.
class ProcPurchaseAndroid {
 public:
  static constexpr float TIME_QUERY_INVEN = 5, TIME_RETRY_CONSUME = 5;  // seconds
  enum { MODE_READY, MODE_QUERY_N_WAIT, MODE_WAIT_NEXT_QUERY, MODE_END };

  static void Init();
  static void Process();
  static void Restart();
  static void BuyItem(const ItemPtr& item, PurchaseSuccess success, PurchaseFailure failure);
  static void Purchase(int ec);  // the server's word on the receipt that was sent again

  static inline engine::Static<std::vector<PurchaseAndroidReceipt>> lst;
  static inline engine::Static<PurchaseSuccess> onSuccessCallback;
  static inline engine::Static<PurchaseFailure> onFailedCallback;
  static inline engine::Static<ItemPtr> purchase_item;                   // on sale right now
  static inline engine::Static<int> mode{static_cast<int>(MODE_READY)};  // of the question for owned products

 private:
  static BillingSdk::Events events();
  static void SetMode(int m);
  static void ProcInventory();
  static void queryInventorySucceeded(const std::vector<BillingPurchase>& owned,
                                      const BillingSdk::Names& known);
  static void queryInventoryFailed(const std::string& why);
  static void InsertReceipt(const BillingPurchase& purchase);
  static void Process(PurchaseAndroidReceipt& record);
  static void sendReceipt(PurchaseAndroidReceipt& record);
  static void readAnswer(PurchaseAndroidReceipt& record);
  static void askAgain(PurchaseAndroidReceipt& record);
  static void letNext(float seconds);
  static void WaitTime(engine::Value value);

  static void purchaseSucceeded(const BillingPurchase& purchase);
  static void accepted(const BillingPurchase& purchase, const WebPurchase::Response& answer);
  static void purchaseFailed(const std::string& why, int code);
  static void InsertConsume(const BillingPurchase& purchase);
  static void consume(PurchaseAndroidReceipt& record);
  static void Consume(bool is_success);

  static inline engine::Static<std::size_t> sector;  // of the product ids, the next to ask for
  static inline engine::Static<float> time{0.0f};
  static inline engine::Static<bool> is_consume{false}, is_purchase{false};  // one of each at a time
  static inline engine::Static<std::string> id_consume, id_purchase;
  static inline engine::Static<int> waits{0};  // tells the latest pause from those before it
};

}  // namespace tessarine
