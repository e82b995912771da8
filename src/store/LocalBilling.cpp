/*
 * Plays the part of a phone's store by posting its requests to the URL of Protocol::billing. Each
 * one goes through ask(), which sends the action, the device's id and the product or products, and
 * queues the request with its two callbacks. step() must be called again and again: it lets read()
 * turn an answer into orders or a reason for failure, and then raises the matching event. init()
 * has to come before any request, since the callbacks are taken from the events it stores.
 */
#include "store/LocalBilling.h"

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Static.h"

#include "protocol/NetManager.h"
#include "protocol/PacketText.h"
#include "protocol/ProcQuery.h"
#include "protocol/Protocol.h"

namespace tessarine {

using engine::Json;

namespace {

engine::Static<std::shared_ptr<BillingSdk>> inPlace;

struct Answer {
  int EC = 0;
  std::string DS;  // why not
  std::optional<BillingPurchase> order;
  std::optional<std::vector<BillingPurchase>> orders;
  template <class V>
  void fields(V& v) {
    v("EC", EC)("DS", DS)("order", order)("orders", orders);
  }
};

}  // namespace

BillingSdk& BillingSdk::current() {
  // Made on first use, so one that was set earlier stays. After a null one is set, the next call
  // makes the local form again.
  if (!*inPlace) *inPlace = std::make_shared<LocalBilling>();
  return **inPlace;
}
void BillingSdk::set(std::shared_ptr<BillingSdk> sdk) {
  *inPlace = std::move(sdk);
}

std::string BillingPurchase::receipt() const {
  // The members of a JSON object without its braces; the time stands in quotes like the rest, and
  // developerPayload is left out.
  return fmt::format(
      R"("orderId":"{}","packageName":"{}","productId":"{}","purchaseTime":"{}","purchaseState":"{}",)"
      R"("purchaseToken":"{}")",
      orderId, packageName, productId, purchaseTime, purchaseState, purchaseToken);
}

void LocalBilling::init(const std::string&, Events events) {
  events_ = std::move(events);
  // Leaves billingSupported to the next step(), which raises it once.
  isNew_ = true;
}

void LocalBilling::queryInventory(const Names& products) {
  Json list = Json::array();
  for (const std::string& product : products) list.push(product);
  ask(
      "owned", {"products", list},
      [this, products](const Orders& orders) { events_.queryInventorySucceeded(orders, products); },
      events_.queryInventoryFailed);
}
void LocalBilling::purchaseProduct(const std::string& product) {
  // front() is there on success: a request that isn't for all succeeds only with one order.
  ask(
      "buy", {"product", product},
      [this](const Orders& orders) { events_.purchaseSucceeded(orders.front()); },
      [this](const std::string& why) { events_.purchaseFailed(why, -1); });
}
void LocalBilling::consumeProduct(const std::string& product) {
  ask(
      "consume", {"product", product},
      [this](const Orders& orders) { events_.consumePurchaseSucceeded(orders.front()); },
      events_.consumePurchaseFailed);
}

void LocalBilling::ask(const char* what, Json::Member about, Succeeded succeeded, Failed failed) {
  const Json message = Json::object({{"do", what}, {"device", engine::Device::facts().id}, std::move(about)});
  // Only "owned" is answered with a list, and the last flag tells read() to expect it.
  requests_.push_back({engine::Clock::now(),
                       engine::WebRequest::post(NetManager::GetURL(Protocol::billing),
                                                rawBody(message.write()), ProcQuery::s_CorsHeader()),
                       std::string_view(what) == "owned", std::move(succeeded), std::move(failed)});
}

void LocalBilling::step() {
  if (std::exchange(isNew_, false)) events_.billingSupported();
  // The queue is emptied before the loop, so an event may send a new request without disturbing
  // it; that one waits for the next step.
  for (Request& request : std::exchange(requests_, {})) {
    // An unfinished request goes back into the queue until patience has run out; then read()
    // reports it as a failure.
    if (!request.www->done() && engine::Clock::now() - request.time < patience) {
      requests_.push_back(std::move(request));
      continue;
    }
    Orders orders;
    const std::string failure = read(request, orders);
    if (failure.empty()) {
      request.succeeded(orders);
    } else {
      request.failed(failure);
    }
  }
}

// Why nothing came of it; empty when it did.
std::string LocalBilling::read(const Request& request, Orders& orders) {
  const engine::WebRequest& www = *request.www;
  const char* const silence = "The store does not answer.";
  if (!www.done() || !www.error().empty()) return silence;
  try {
    Answer answer;
    engine::readJson(www.bytes(), answer);
    if (answer.EC != 0 && !answer.DS.empty()) return answer.DS;
    // An EC of 0 isn't enough: "owned" needs orders, which may be an empty list, while "buy" and
    // "consume" need order.
    if (answer.EC != 0 || !(request.isForAll ? answer.orders.has_value() : answer.order.has_value()))
      return silence;
    orders = request.isForAll ? *answer.orders : Orders{*answer.order};
    return {};
  } catch (const engine::JsonError&) {
    return silence;
  }
}

}  // namespace tessarine
