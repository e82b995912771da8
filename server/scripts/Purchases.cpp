#include <algorithm>

#include "../Scripts.h"

namespace {

constexpr int day = 24 * 3600;

// What the billing service tells of an order; its receipt is made of these fields.
Json describe(const Order& order) {
  return {{"orderId", order.id()},
          {"packageName", "com.vorn.slot"},
          {"productId", order.product},
          {"purchaseTime", 1000 * order.time},
          {"purchaseState", order.refunded ? "Refunded" : "Purchased"},
          {"purchaseToken", order.token}};
}

// A purchase sends its receipt as six quoted pairs, a test purchase the bare product id.
std::string receiptValue(const std::string& receipt, const std::string& key) {
  const Json pairs = Json::parse("{" + receipt + "}", nullptr, false);
  return pairs.is_object() && pairs.contains(key) && pairs[key].is_string() ? pairs[key].get<std::string>()
                                                                            : "";
}

}  // namespace

// The store's billing service, as far as this game uses it.
Json billing(Game& game, const Json& in, std::int64_t now) {
  const std::string what = textIn(in, "do"), device = textIn(in, "device"), product = textIn(in, "product");
  auto& orders = game.accounts.orders();
  const auto refuse = [](const char* why) { return Json{{"EC", failed}, {"DS", why}}; };
  if (device.empty()) return refuse("No device");

  if (what == "owned") {
    const Json wanted = in.value("products", Json::array());
    Json owned = Json::array();
    for (const Order& order : orders)
      if (order.device == device && order.isOwned() &&
          std::count(wanted.begin(), wanted.end(), order.product))
        owned.push_back(describe(order));
    return {{"orders", owned}};
  }
  // Of a product the latest order counts: nobody buys it again before he has consumed it.
  const auto latest = std::find_if(orders.rbegin(), orders.rend(), [&](const Order& order) {
    return order.device == device && order.product == product && !order.refunded;
  });
  const bool isOwned = latest != orders.rend() && latest->isOwned();
  if (what == "consume") {
    if (latest == orders.rend()) return refuse("Not owned");
    latest->consumed = true;
    game.accounts.change(*latest);
    return {{"order", describe(*latest)}};
  }
  if (what != "buy") return refuse("Unknown request");
  if (!game.product(product)) return refuse("Item unavailable");
  if (isOwned) return refuse("Item already owned");
  if (const std::string end = std::exchange(game.nextPurchase, ""); !end.empty())
    return refuse(end == "cancel" ? "Purchase cancelled" : "Purchase failed");
  return {{"order", describe(game.accounts.addOrder({0, device, product, randomKey(), now}))}};
}

Json purchase(Call& call) {
  Account& a = call.account;
  const std::string receipt = call.text("RC"), order = receiptValue(receipt, "orderId");
  const std::string id = order.empty() ? receipt : receiptValue(receipt, "productId");
  const Product* product = call.game.product(id);
  if (!product) throw Refusal{-904};

  Json ids = Json::array(), prices = Json::array(), coinList = Json::array();
  Coins coins = 0, vipCoins = 0;
  int turns = 0;
  if (order.empty() || a.receipts.insert(order).second) {
    const bool rebuy = a.rebuyUntil > call.now;
    if (product->kind == "booster") {
      a.boosters += product->spins;
    } else if (product->kind == "spinagain") {
      a.boughtSpins += product->spins;
    } else if (product->kind == "winbooster") {
      a.winBooster = id;
      a.winBoosterCoins = a.lastBigWin;
      turns = 1;
    } else {
      coins = product->granted() * (100 + call.game.vip(a)["V4"].get<int>() + (rebuy ? 20 : 0)) / 100;
    }
    if (product->kind == "offer") ++a.offer;
    call.pay(coins);
    vipCoins = call.game.addVip(a, product->vip + call.game.vipPart(a, product->vip, "V5"));
    a.rebuyUntil = call.now + day;
    a.highestPrice = std::max(a.highestPrice, product->price);
    ids.push_back(id);
    prices.push_back(product->price);
    coinList.push_back(coins);
  }
  return {{"CH", a.balance},
          {"BP", a.boughtSpins},
          {"PI", ids},
          {"PP", prices},
          {"PCL", coinList},
          {"II", call.number("II")},
          {"PC", coins},
          {"SO", a.offer},
          {"OI", order},
          {"RBT", std::max<std::int64_t>(0, a.rebuyUntil - call.now)},
          {"RBR", 20},
          {"PMX", a.highestPrice},
          {"VLV", a.vipLevel},
          {"VXP", {a.vipPoints, call.game.vip(a)["V2"]}},
          {"VLC", vipCoins},
          {"WB", turns},
          {"WBC", a.winBoosterCoins},
          {"WBP", 0},
          {"WBI", a.winBooster},
          {"WBL", call.game.rules["winBooster"]},
          {"IBWC", a.boosters}};
}
