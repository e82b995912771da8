#include <gtest/gtest.h>

#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

const std::string device = "phone", coins = "coin_0199";

class Billing : public testing::Test {
 protected:
  Json buy(const std::string& product = coins, const std::string& by = device) {
    return server.bill({{"do", "buy"}, {"device", by}, {"product", product}});
  }
  Json consume(const std::string& product = coins) {
    return server.bill({{"do", "consume"}, {"device", device}, {"product", product}});
  }
  Json owned(const std::string& by = device) {
    return server.bill({{"do", "owned"}, {"device", by}, {"products", {coins, "coin_0499"}}})["orders"];
  }

  RunningServer server;
};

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

  server.kill();
  server.start();
  EXPECT_EQ(owned(), Json({order})) << "the book outlives the service";
  for (int times = 0; times < 2; ++times) EXPECT_EQ(consume()["order"], order);
  EXPECT_EQ(owned(), Json::array());
  EXPECT_EQ(consume("coin_0499")["EC"], -1) << "never bought";
  EXPECT_NE(buy()["order"]["orderId"], order["orderId"]);
}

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

TEST_F(Billing, ALostAnswerIsAPurchaseAllTheSame) {
  for (const char* kind : {"drop", "timeout"}) {
    server.control({{"do", "fault"}, {"script", "billing.php"}, {"kind", kind}});
    const std::string order = R"(params={"do":"buy","device":"phone","product":"coin_0199"})";
    EXPECT_EQ(server.request("billing.php", order, 300).status, 0) << kind;
    EXPECT_EQ(buy()["EC"], -1) << kind << ": a second tap buys nothing";
    EXPECT_EQ(owned().size(), 1u) << kind;
    consume();
  }
}

}  // namespace
