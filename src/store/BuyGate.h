#pragma once
#include <memory>

#include "store/ProcPurchase.h"

namespace tessarine {

// The buy buttons of one screen: one purchase at a time, and none while the shop is stopped. It is free
// again before it tells how the purchase ended. Both are told even when their screen has gone meanwhile:
// what is the game's is done all the same, what is the screen's they must hold weakly.
class BuyGate {
 public:
  bool busy() const { return *busy_; }
  void release() { *busy_ = false; }
  // By a product's id, or a product of the screen's own.
  template <class Product>
  void buy(const Product& product, PurchaseSuccess success, PurchaseFailure failure = {}) {
    if (!take()) return;
    ProcPurchase::Purchase(product, free(std::move(success)), free(std::move(failure)));
  }

 private:
  bool take();
  template <class A>
  engine::Callback<A> free(engine::Callback<A> told) {
    return [busy = busy_, told = std::move(told)](A outcome) {
      *busy = false;
      told(outcome);
    };
  }
  std::shared_ptr<bool> busy_ = std::make_shared<bool>(false);
};

}  // namespace tessarine
