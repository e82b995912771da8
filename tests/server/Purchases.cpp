/*
 * Follows a purchase from the billing service to the account and back. Buying writes an order into
 * the server's book for a device, redeeming its receipt through purchase.php grants it to the
 * signed-in account, and consuming frees the product to be bought again; consuming before the
 * grant is refused. The tests cut this path at each point, with a full disk, lost answers, altered
 * receipts, refunds and restarts, and check that coins come once. The later ones check what
 * products are worth under sales and VIP levels, and when lost coins are offered for sale.
 */
#include <gtest/gtest.h>

#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

const std::string device = "phone", coins = "coin_0199";

class Billing : public testing::Test {
 protected:
  // Goes to the billing service, which knows a device and not an account, so it works without a
  // sign-in.
  Json buy(const std::string& product = coins, const std::string& by = device) {
    return server.bill({{"do", "buy"}, {"device", by}, {"product", product}});
  }
  Json consume(const std::string& product = coins) {
    return server.bill({{"do", "consume"}, {"device", device}, {"product", product}});
  }
  // Asks for these two products only; other products that the device owns do not appear.
  Json owned(const std::string& by = device) {
    return server.bill({{"do", "owned"}, {"device", by}, {"products", {coins, "coin_0499"}}})["orders"];
  }

  // Writes the six fields in a fixed order as "orderId":"order-1","packageName":"..." without
  // braces around them. Values that are not texts are quoted as well. The order must have all six
  // keys, since reading a missing one from a constant Json is not allowed.
  static std::string receiptOf(const Json& order) {
    std::string receipt;
    for (const char* key :
         {"orderId", "packageName", "productId", "purchaseTime", "purchaseState", "purchaseToken"}) {
      const Json& value = order[key];
      receipt += (receipt.empty() ? "\"" : ",\"") + std::string(key) + "\":\"" +
                 (value.is_string() ? value.get<std::string>() : value.dump()) + "\"";
    }
    return receipt;
  }
  // Takes the receipt of an order, or the bare name of a product, which the tests of prices use to
  // skip the billing service.
  Json redeem(const std::string& receipt) {
    return server.send("purchase.php", {{"RC", receipt}, {"II", 0}});
  }
  Json account(const Json& set = Json::object()) { return server.control({{"do", "account"}, {"set", set}}); }

  RunningServer server;
};

// One product can be owned once by each device, so the second purchase fails while another phone's
// succeeds.
TEST_F(Billing, AProductIsOwnedUntilItIsConsumed) {
  const Json order = buy()["order"];
  EXPECT_EQ(order["productId"], coins);
  EXPECT_EQ(order["purchaseState"], "Purchased");
  EXPECT_EQ(order.size(), 6u);
  EXPECT_EQ(buy()["EC"], -1) << "owned already";
  EXPECT_EQ(buy("none")["EC"], -1);
  EXPECT_EQ(buy(coins, "other phone")["EC"], 0);
  buy("2xbooster_0199");
  EXPECT_EQ(owned(), Json({order})) << "nobody asked for the booster";

  // The server is stopped without warning and started again, so the order must already have been
  // stored when buy() was answered.
  server.kill();
  server.start();
  EXPECT_EQ(owned(), Json({order})) << "the book outlives the service";
  EXPECT_EQ(consume()["EC"], -1) << "not granted yet";
  server.signIn();
  redeem(receiptOf(order));
  // Consuming twice gives the same order both times, so a client that missed the first answer can
  // simply ask again.
  for (int times = 0; times < 2; ++times) EXPECT_EQ(consume()["order"], order);
  EXPECT_EQ(owned(), Json::array());
  EXPECT_EQ(consume("coin_0499")["EC"], -1) << "never bought";
  const Json next = buy()["order"];
  EXPECT_NE(next["orderId"], order["orderId"]);
  // The new order has not been granted yet, so the request is answered with the one consumed
  // before and leaves the new one owned.
  EXPECT_EQ(consume()["order"], order) << "asked once more, after the next was bought";
  EXPECT_EQ(owned(), Json({next}));
}

// While the disk is full each request ends with status 500 and changes nothing, neither the
// balance nor the book. The same request then succeeds as if it came for the first time.
TEST_F(Billing, WhatAFullDiskDidNotTakeIsDoneWhenAskedAgain) {
  const Json order = buy()["order"];
  const std::int64_t before = server.signIn()["CH"];
  const std::string second = Json{{"do", "buy"}, {"device", "phone"}, {"product", "2xbooster_0199"}}.dump();
  // Built once, before the disk fills up, so that the second attempt sends exactly the same
  // messages as the first.
  const std::pair<const char*, std::string> requests[] = {
      {"purchase.php", server.message({{"RC", receiptOf(order)}, {"II", 0}})},
      {"bonus.php", server.message({{"BK", 5}})},
      {"billing.php", "params=" + second}};
  server.fillDisk(true);
  for (const auto& [script, message] : requests) {
    EXPECT_EQ(server.request(script, message).status, 500) << script;
    EXPECT_EQ(server.control({{"do", "account"}})["balance"], before) << script;
  }
  server.fillDisk(false);
  std::int64_t balance = before;
  for (const auto& [script, message] : requests) {
    const Json answer = Json::parse(server.request(script, message).body);
    EXPECT_EQ(answer["EC"], 0) << script;
    // The answer of the billing service has no balance; the other two must each raise it.
    if (!answer.contains("CH")) continue;
    EXPECT_GT(answer["CH"], balance) << script;
    balance = answer["CH"];
  }
  // The purchase from the start and the booster: the attempt that failed has left no order of its
  // own.
  EXPECT_EQ(server.control({{"do", "billing"}}).size(), 2u);
}

// An ordered end holds for one purchase, which leaves no order behind. After the loop the next
// purchase goes through without being told to.
TEST_F(Billing, APurchaseEndsAsOrdered) {
  for (const char* end : {"cancel", "fail"}) {
    server.control({{"do", "billing"}, {"value", end}});
    const Json answer = buy();
    EXPECT_EQ(answer["EC"], -1) << end;
    EXPECT_NE(answer["DS"], "") << end;
    EXPECT_EQ(owned(), Json::array()) << end;
  }
  EXPECT_EQ(buy()["EC"], 0);
  server.control({{"do", "billing"}, {"value", "refund"}});
  EXPECT_EQ(owned(), Json::array());
  EXPECT_EQ(buy()["EC"], 0) << "given back, it can be bought again";
}

// Status 0 means that no answer arrived, yet the order is in the book. The refund at the end of
// each round frees the product for the next kind.
TEST_F(Billing, ALostAnswerIsAPurchaseAllTheSame) {
  for (const char* kind : {"drop", "timeout", "stood still"}) {
    const std::string order = R"(params={"do":"buy","device":"phone","product":"coin_0199"})";
    EXPECT_EQ(server.requestInVain("billing.php", order, kind).status, 0) << kind;
    EXPECT_EQ(buy()["EC"], -1) << kind << ": a second tap buys nothing";
    EXPECT_EQ(owned().size(), 1u) << kind;
    server.control({{"do", "billing"}, {"value", "refund"}});
  }
}

// Each altered receipt differs from the real one in a single field, and that is enough for -904.
// The real receipt still pays its 200000 afterwards, so the refused attempts have not spent it.
TEST_F(Billing, AReceiptIsWorthWhatTheBookSays) {
  server.signIn();
  const Json order = buy()["order"];
  const std::int64_t before = account()["balance"];
  const struct {
    const char *field, *value;
  } changes[] = {{"orderId", "order-99"},
                 {"orderId", ""},
                 {"productId", "coin_9999"},
                 {"purchaseToken", ""},
                 {"purchaseState", "Refunded"}};
  for (const auto& [field, value] : changes) {
    Json altered = order;
    altered[field] = value;
    EXPECT_EQ(redeem(receiptOf(altered))["EC"], -904) << field << " " << value;
  }
  for (const char* nonsense : {"", "none", "recoup_0199", R"("orderId":7)", "}{"})
    EXPECT_EQ(redeem(nonsense)["EC"], -904) << nonsense;
  EXPECT_EQ(account()["balance"], before);

  // The receipt is right here, but II is a list where a number belongs. The request fails as a
  // whole and the order stays open.
  EXPECT_NE(server.send("purchase.php", {{"RC", receiptOf(order)}, {"II", Json::array()}})["EC"], 0);
  EXPECT_EQ(redeem(receiptOf(order))["CH"], before + 200000) << "what made no sense has not used it up";
  // Without this the product would still be owned, and the next purchase would be refused.
  consume();
  const std::string refunded = receiptOf(buy()["order"]);
  server.control({{"do", "billing"}, {"value", "refund"}});
  EXPECT_EQ(redeem(refunded)["EC"], -904);
  EXPECT_EQ(account()["balance"], before + 200000);
}

// Whoever redeems a receipt that has been granted gets no error, as his client must still be able
// to consume it, but also no coins and empty lists. The book keeps the account that came first.
TEST_F(Billing, AnOrderIsGrantedOnceForAllAccounts) {
  server.signIn();
  const std::string receipt = receiptOf(buy()["order"]);
  EXPECT_EQ(redeem(receipt)["PI"], Json({coins}));
  const std::int64_t first = server.id;
  for (const char* player : {"device", "somebody else's"}) {
    // Without the old id and key the sign-in starts like that of a client that remembers no
    // account.
    server.id = 0;
    server.certificateKey.clear();
    server.signIn(player);
    const std::int64_t before = account()["balance"];
    const Json answer = redeem(receipt);
    EXPECT_EQ(answer["EC"], 0) << player << ": to be consumed";
    for (const char* key : {"PI", "PP", "PCL"}) EXPECT_EQ(answer[key], Json::array()) << player << " " << key;
    EXPECT_EQ(answer["PC"], 0) << player;
    EXPECT_EQ(account()["balance"], before) << player;
  }
  EXPECT_NE(server.id, first);
  EXPECT_EQ(server.control({{"do", "billing"}}), Json({{{"order", "order-1"},
                                                        {"product", coins},
                                                        {"account", first},
                                                        {"refunded", false},
                                                        {"consumed", false}}}));
}

// The coins are in the account although the answer was lost. The next request with the same
// receipt tells of them once; a sign-in in between ends that, and the lists stay empty.
TEST_F(Billing, WhoseAnswerWasLostHearsItUntilHeSignsInAnew) {
  server.signIn();
  for (const bool again : {false, true}) {
    const std::string receipt = receiptOf(buy()["order"]);
    const std::int64_t before = account()["balance"];
    const std::string request = server.message({{"RC", receipt}, {"PK", "12:00"}});
    EXPECT_EQ(server.requestInVain("purchase.php", request, again ? "drop" : "stood still").status, 0);
    // 200000 and 20 % for the rebuy make 240000.
    EXPECT_EQ(account()["balance"], before + (again ? 240000 : 200000)) << "the second comes with a rebuy";
    if (again) server.signIn();
    const Json answer = redeem(receipt);
    EXPECT_EQ(answer["PCL"], again ? Json::array() : Json({200000}));
    EXPECT_EQ(answer["CH"], account()["balance"]);
    EXPECT_EQ(redeem(receipt)["PI"], Json::array()) << "he has heard it";
    consume();
  }
}

// The percentages are added up before they are applied: coin_0499 is 600000 with 15 % and 20 %,
// thus 810000, and a deal's 40 % makes it 75 % and 1050000. The other products multiply that sum,
// for example vip_0499 by 1.3, to 1365000 in a sale and 1053000 without. The first offer and the
// recoup are the same in both.
TEST_F(Billing, CoinsAreThoseThatTheGameShows) {
  server.signIn();
  account({{"nextSale", "deal"}});
  server.signIn();
  const struct {
    const char* product;
    std::int64_t coins, withoutDeal;
  } cases[] = {
      {"coin_0499", 810000, 810000},       // 15 % for the VIP level, 20 % for the rebuy
      {"deal_0499", 1050000, 1050000},     // and 40 %
      {"newslot_0499", 1680000, 1296000},  // 60 % on top of all these
      {"vip_0499", 1365000, 1053000},
      {"allin_0499", 1575000, 1215000},
      {"1st_offer_0499", 1200000, 1200000},
      {"recoup_0299", 777, 777},
      {"0499_spinagain", 525000, 405000},
      {"0499_booster", 262500, 202500},
      {"2xbooster_0499", 0, 0},
  };
  for (const char* sale : {"deal", "none"})
    for (const auto& [product, coins, withoutDeal] : cases) {
      // Level, points, rebuy time and offer are set anew for every case, so that no purchase
      // changes what the next one is worth.
      const Json before = account({{"vipLevel", 3},
                                   {"vipPoints", 0},
                                   {"rebuyUntil", 99999999999},
                                   {"sale", sale},
                                   {"recoup", {{"recoup_0299", 777}}}});
      const Json answer = redeem(product);
      // One side has to be a std::string; two plain character pointers would compare addresses and
      // not texts.
      const std::int64_t expected = sale == std::string("deal") ? coins : withoutDeal;
      EXPECT_EQ(answer["PC"], expected) << product << " " << sale;
      EXPECT_EQ(answer["PCL"], Json({expected})) << product;
      EXPECT_EQ(answer["CH"], before["balance"].get<std::int64_t>() + expected) << product;
    }
  // The VIP level counts for shares too: 10000 and 15 %.
  EXPECT_EQ(server.send("facebook_share_reward.php", {{"LK", "a"}})["RC"], 11500);
}

TEST_F(Billing, SpinsAndTurnsJoinThoseThatAreLeft) {
  server.signIn();
  account({{"boosters", 5}, {"boughtSpins", 2}});
  EXPECT_EQ(redeem("2xbooster_0499")["IBWC"], 5 + 100);
  EXPECT_EQ(redeem("0499_spinagain")["BP"], 2 + 3);
}

// vip_0199 is 200000 times 1.3, which is 260000, and times 1.4 in a deal's sale, which is 364000.
// The sale at the time of buying decides, not the one at redeeming.
TEST_F(Billing, WhatWasBoughtInASaleIsWorthWhatItSaid) {
  int passed = 0;
  for (const char* sale : {"none", "deal"}) {
    server.signIn(device);
    // The first purchase would otherwise raise the second by the rebuy.
    account({{"nextSale", sale}, {"rebuyUntil", 0}});
    server.signIn(device);
    const std::string receipt = receiptOf(buy("vip_0199")["order"]);
    // The clock's value is the whole shift, so the hours add up over both rounds. Three hours are
    // more than the two that a sale lasts.
    server.control({{"do", "clock"}, {"value", passed += 3 * 3600}});  // the sale is over
    server.signIn(device);
    EXPECT_EQ(redeem(receipt)["PC"], sale == std::string("deal") ? 364000 : 260000) << sale;
    consume("vip_0199");
  }
}

// The cases are one sequence and depend on their order. Nothing is on sale at first; once a sale
// has been ordered, deals and new slots alternate with each sign-in, until "none" stops that as
// well. An empty text orders nothing.
TEST_F(Billing, SalesTakeTurnsWithTheSignIns) {
  const struct {
    const char* next;
    std::size_t deals, newSlots;
  } cases[] = {{"", 0, 0}, {"", 0, 0}, {"newslot", 0, 7}, {"", 7, 0}, {"", 0, 7}, {"none", 0, 0}, {"", 0, 0}};
  for (const auto& [next, deals, newSlots] : cases) {
    if (*next) account({{"nextSale", next}});
    const Json welcome = server.signIn();
    for (const char* key : {"DII", "DST", "DET", "DAN", "DIP", "DPE", "DIC", "DBF", "DIR", "DAI", "DVP"})
      EXPECT_EQ(welcome[key].size(), deals) << key;
    for (const char* key : {"SII", "SST", "SET", "SAN", "SIP", "SPE", "SIC", "SBF", "SIR", "SVP"})
      EXPECT_EQ(welcome[key].size(), newSlots) << key;
    if (!deals) continue;
    EXPECT_EQ(welcome["DII"], Json({1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(welcome["DAN"][6], 1);
    const std::int64_t now = welcome["STM"];
    // A sale began a minute before the sign-in and lasts 7200 seconds from then, so 7140 are left.
    EXPECT_EQ(welcome["DST"][0], now - 60);
    EXPECT_EQ(welcome["DET"][0], now - 60 + 7200);
  }
}

// The account begins with 1000000 coins, to which the sign-in adds the 50000 and clears them, so
// the next one has nothing to tell.
TEST_F(Billing, AVipUpdateIsPaidAndToldOnce) {
  server.signIn();
  account({{"vipUpdate", 50000}});
  const Json welcome = server.signIn();
  EXPECT_EQ(welcome["VUC"], 50000);
  EXPECT_EQ(welcome["CH"], 1050000);
  EXPECT_EQ(server.signIn()["VUC"], 0);
}

// An offer needs a loss at least as large as what is left: with 100 lost, a balance of 101 brings
// none and 100 brings one. The cheaper product returns the loss, the dearer one twice that.
TEST_F(Billing, WhoHasLostMuchMayBuyItBack) {
  const auto leave = [&] { return server.send("recoup_check.php"); };
  const auto play = [&](const char* window) {
    server.control({{"do", "next window"}, {"value", window}});
    return server.send("slot_spin.php", {{"SI", 2}, {"BT", 100}, {"BD", 0}, {"AT", "N"}});
  };
  server.signIn(device);
  server.send("slot_select.php", {{"SI", 2}});
  play("loss");
  // A bet of 100 costs 2500 on this machine, and a big win sets the count of lost coins back to 0.
  EXPECT_EQ(account()["lost"], 2500);
  EXPECT_EQ(leave()["EC"], -1) << "little beside the balance";
  play("big win");
  EXPECT_EQ(account()["lost"], 0);

  account({{"balance", 101}, {"lost", 100}});
  EXPECT_EQ(leave()["EC"], -1) << "more than half is left";
  account({{"balance", 100}});
  Json offer = leave();
  EXPECT_EQ(offer["PIS"], "recoup_0199");
  EXPECT_EQ(offer["PCS"], 100);
  EXPECT_EQ(offer["PID"], "recoup_0299");
  EXPECT_EQ(offer["PCD"], 200);
  const std::string paid = receiptOf(buy("recoup_0299")["order"]);
  // The loss changes after the purchase, but the order still pays the 200 that were offered. Until
  // it is redeemed there is no new offer, and redeeming clears the loss.
  account({{"lost", 5000}});
  EXPECT_EQ(leave()["EC"], -1) << "what was paid for comes first";
  EXPECT_EQ(redeem(paid)["PC"], 200);
  EXPECT_EQ(account()["lost"], 0);
  account({{"lost", 5000}});
  EXPECT_EQ(leave()["PCS"], 5000);
  // Selecting another machine ends the offer, though the same loss brought one just before.
  server.send("slot_select.php", {{"SI", 1}});
  EXPECT_EQ(leave()["EC"], -1);
}

}  // namespace
