#include <algorithm>

#include "../Scripts.h"

namespace {

constexpr int unpaid = -904;

// What the billing service tells of an order; its receipt is made of these fields.
Json describe(const Order& order) {
  return {{"orderId", order.id()},
          {"packageName", "com.vorn.slot"},
          {"productId", order.product},
          {"purchaseTime", 1000 * order.time},
          {"purchaseState", order.refunded ? "Refunded" : "Purchased"},
          {"purchaseToken", order.token}};
}

// A receipt is six quoted pairs; one that was invented, altered or paid back is worth nothing.
Order& orderOf(Game& game, const std::string& receipt) {
  const Json pairs = parseSent("{" + receipt + "}");
  Order* order = pairs.is_object() ? game.accounts.findOrder(textIn(pairs, "orderId")) : nullptr;
  if (!order || order->refunded || textIn(pairs, "purchaseState") != "Purchased" ||
      textIn(pairs, "productId") != order->product || textIn(pairs, "purchaseToken") != order->token)
    throw Refusal{unpaid};
  return *order;
}

// What a running deal adds to a product: that of the same price to what comes with a wheel, to others that of
// the same place among its kind.
int dealPercent(const Game& game, const Product& product) {
  if (product.type > 0) {
    for (const Product& other : game.products)
      if (other.kind == "deal" && other.price == product.price) return other.percent;
    return 0;
  }
  const auto ofKind = [&](const std::string& kind) {
    std::vector<const Product*> found;
    for (const Product& other : game.products)
      if (other.kind == kind) found.push_back(&other);
    return found;
  };
  const auto all = ofKind(product.kind), deals = ofKind("deal");
  const std::size_t place = std::find(all.begin(), all.end(), &product) - all.begin();
  return place < deals.size() ? deals[place]->percent : 0;
}

// To the coin what the game showed when it was bought: every division drops its remainder.
Coins coinsOf(const Call& call, const Product& product, std::int64_t bought) {
  const Account& a = call.account;
  const auto with = [](Coins coins, int percent) { return coins + coins * percent / 100; };
  const int own = call.game.vip(a)["V4"].get<int>() + a.rebuyPercent(bought);
  if (product.kind == "recoup") {
    const auto offered = a.recoup.find(product.id);
    if (offered == a.recoup.end()) throw Refusal{unpaid};
    return offered->second;
  }
  if (product.kind == "offer") return with(product.coins, product.percent);
  if (product.kind == "coins" || product.kind == "deal") return with(product.coins, product.percent + own);
  const int deal = a.isOnSale("deal", bought) ? dealPercent(call.game, product) : 0;
  return with(with(product.coins, deal + own), product.percent);
}

// Gives the player what he has paid for and tells of it.
Json grant(Call& call, const Product& product, std::int64_t bought) {
  Account& a = call.account;
  const Coins coins = coinsOf(call, product, bought);
  if (product.kind == "booster") a.boosters += product.spins;
  if (product.kind == "spinagain") a.boughtSpins += product.spins;
  if (product.kind == "winbooster") {
    a.winBooster = product.id;
    a.winBoosterCoins += a.lastBigWin;  // one turn for all that wait
    a.winBoosterBrought = coins;
  }
  if (product.kind == "offer") ++a.offer;
  if (product.kind == "recoup") a.lost = 0;
  call.pay(coins);
  const Coins vipCoins = call.game.addVip(a, product.vip + call.game.vipPart(a, product.vip, "V5"));
  a.rebuyUntil = call.now + day;
  a.highestPrice = std::max(a.highestPrice, product.price);
  return {{"PI", {product.id}}, {"PP", {product.price}}, {"PCL", {coins}}, {"PC", coins}, {"VLC", vipCoins}};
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
  // Of a product the latest order counts: nobody buys it again before he has consumed it. Who asks again
  // to consume that one must not take the next with it, which is still to be granted.
  const auto latest = std::find_if(orders.rbegin(), orders.rend(), [&](const Order& order) {
    return order.device == device && order.product == product && !order.refunded &&
           (order.account || what != "consume");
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

// An order is granted once, whoever asks. He whose answer was lost hears it again.
Json purchase(Call& call) {
  Account& a = call.account;
  const std::string receipt = call.text("RC");
  const Coins machine = call.number("II");  // a senseless one is refused before the order counts as granted
  // A house without the billing service takes the bare product id.
  Order* order = call.game.product(receipt) ? nullptr : &orderOf(call.game, receipt);
  const Product* product = call.game.product(order ? order->product : receipt);
  if (!product) throw Refusal{unpaid};

  const Json none = Json::array();
  Json answer{{"PI", none}, {"PP", none}, {"PCL", none}, {"PC", 0}, {"VLC", 0}};
  if (!order || !order->account) {
    answer = grant(call, *product, order ? order->time : call.now);
    if (order) {
      order->account = a.id;
      order->granted = answer;
      call.game.accounts.change(*order);
    }
  } else if (order->account == a.id && !order->granted.is_null()) {
    answer = order->granted;
  }
  answer.update({{"CH", a.balance},
                 {"BP", a.boughtSpins},
                 {"II", machine},
                 {"SO", a.offer},
                 {"OI", order ? order->id() : ""},
                 {"RBT", std::max<std::int64_t>(0, a.rebuyUntil - call.now)},
                 {"RBR", a.rebuyPercent(call.now)},
                 {"PMX", a.highestPrice},
                 {"VLV", a.vipLevel},
                 {"VXP", {a.vipPoints, call.game.vip(a)["V2"]}},
                 {"IBWC", a.boosters}});
  answer.update(winBooster(call.game, a));
  return answer;
}

Json winBooster(const Game& game, const Account& account) {
  return {{"WB", account.winBooster.empty() ? 0 : 1},
          {"WBC", account.winBoosterCoins},
          {"WBP", account.winBoosterBrought},
          {"WBI", account.winBooster},
          {"WBL", game.rules["winBooster"]}};
}

// Who leaves a machine after he has lost half of his purse there may buy it back, or twice as much. An offer
// stands until what was paid for it is granted.
Json recoupCheck(Call& call) {
  Account& a = call.account;
  const Product *once = call.game.product("recoup_0199"), *twice = call.game.product("recoup_0299");
  if (!once || !twice || a.lost <= 0 || a.lost < a.balance) throw Refusal{failed};
  if (call.game.owes(call.game.deviceOf(a), "recoup")) throw Refusal{failed};
  a.recoup = {{once->id, a.lost}, {twice->id, 2 * a.lost}};
  return {{"PIS", once->id},  {"PPS", once->price},  {"PCS", a.lost},
          {"PID", twice->id}, {"PPD", twice->price}, {"PCD", 2 * a.lost}};
}
