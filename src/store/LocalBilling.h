#pragma once
#include <functional>

#include "engine/Json.h"
#include "engine/Web.h"

#include "store/BillingSdk.h"

namespace tessarine {

// A store whose book of orders the game server keeps: what was bought there outlives the game.
class LocalBilling : public BillingSdk {
 public:
  static constexpr float patience = 25;  // seconds until a request has failed

  void init(const std::string& publicKey, Events events) override;
  void queryInventory(const Names& products) override;
  void purchaseProduct(const std::string& product) override;
  void consumeProduct(const std::string& product) override;
  void step() override;

 private:
  using Orders = std::vector<BillingPurchase>;
  using Succeeded = std::function<void(const Orders&)>;
  struct Request {
    double time = 0;
    std::shared_ptr<engine::WebRequest> www;
    bool isForAll = false;  // hears a list of orders, not one
    Succeeded succeeded;
    Failed failed;
  };
  void ask(const char* what, engine::Json::Member about, Succeeded succeeded, Failed failed);
  static std::string read(const Request& request, Orders& orders);

  Events events_;
  bool isNew_ = false;  // nobody knows yet that it is there
  std::vector<Request> requests_;
};

}  // namespace tessarine
