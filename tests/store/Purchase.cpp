/*
 * Takes purchases along their whole road: the phone's store sells, the game server grants against
 * a receipt, and the product is then consumed. Market plays the phone's store and notes each call,
 * while canned answers play the server. Tests start either with buy(), which goes through BuyGate,
 * or with products already owned, which the game finds by asking the market after entering the
 * lobby. A product stays owned until it is consumed, and this is what lets a lost grant be tried
 * again.
 */
#include <gmock/gmock.h>

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/info_balance.h"
#include "lobby/UILobby.h"
#include "protocol/NetManager.h"
#include "rewards/ProcReward.h"
#include "shell/Lobby.h"
#include "store/BuyGate.h"
#include "store/LocalBilling.h"
#include "store/ProcPurchaseAndroid.h"
#include "store/ProciOSPurchase.h"

namespace tessarine {
namespace {

using testing::ElementsAre;

// A phone's store that does as it is told.
struct Market : BillingSdk {
  void init(const std::string&, Events e) override { events = std::move(e); }
  void queryInventory(const Names& products) override {
    calls.push_back("owned " + products.at(0));
    // Every answer is put off to the next step(), as a real store would not answer within the
    // call. The product names are captured by copy because the caller's may be gone by then.
    due.push_back([=, this] {
      // Reading the flag also resets it, so just one question fails, whether it asks for owned
      // products or for a consumption.
      if (std::exchange(isClosed, false)) return events.queryInventoryFailed("closed");
      std::vector<BillingPurchase> found;
      for (const auto& [id, purchase] : owned) {
        if (std::find(products.begin(), products.end(), id) != products.end()) found.push_back(purchase);
      }
      events.queryInventorySucceeded(found, products);
    });
  }
  void purchaseProduct(const std::string& product) override {
    calls.push_back("buy " + product);
    due.push_back([=, this] {
      if (!refusal.empty()) return events.purchaseFailed(std::exchange(refusal, {}), 1);
      events.purchaseSucceeded(own(product));
    });
  }
  void consumeProduct(const std::string& product) override {
    calls.push_back("consume " + product);
    due.push_back([=, this] {
      if (std::exchange(isClosed, false)) return events.consumePurchaseFailed("closed");
      // at() throws for a product that isn't owned, so consuming something twice can't pass
      // unnoticed. The purchase is copied before it is erased because the event still needs it.
      const BillingPurchase purchase = owned.at(product);
      owned.erase(product);
      events.consumePurchaseSucceeded(purchase);
    });
  }
  void step() override {
    // The list is swapped out first. Handlers may call the market again and add to due, which
    // would upset a loop running over it; those answers come with the next step.
    for (const auto& event : std::exchange(due, {})) event();
  }
  // Also called directly by tests, for a product paid for before the game began. The token's text
  // is one a test later looks for in the log, where it must not appear.
  BillingPurchase own(const std::string& product) {
    return owned[product] = {.orderId = "order-" + product,
                             .packageName = "game",
                             .productId = product,
                             .purchaseTime = 5,
                             .purchaseState = "Purchased",
                             .purchaseToken = "secret"};
  }

  Events events;
  std::map<std::string, BillingPurchase> owned;
  std::vector<std::string> calls;
  std::vector<std::function<void()>> due;
  std::string refusal;    // of the next purchase
  bool isClosed = false;  // for the next question
};

class PurchaseRoadTest : public LobbyTest {
 protected:
  // The market is set before Init(), so that the game connects to it. Only a and b are in the
  // shop, so any other name is an unknown product.
  PurchaseRoadTest() {
    BillingSdk::set(market);
    ProcPurchaseAndroid::Init();
    Config::a().urlType = UrlType::LOCAL_QA_LIVE;
    for (const char* id : {"a", "b"}) {
      const auto item = std::make_shared<Item>();
      item->ProductID = id;
      DataManager::Instance().GetShopInfo().GetShopItemList().push_back(item);
    }
    game.answer("purchase_log.php", {R"({"EC":0})"});
  }
  void buy(const std::string& product) {
    gate.buy(
        product,
        [this](const WebPurchase::Response& answer) {
          heard.push_back("coins " + std::to_string(answer.PC));
        },
        [this](const std::string& why) { heard.push_back(why); });
  }
  // Answers to one address are used up in the order they were given, so fails() before grants()
  // means a lost first try and a granted second one. Double braces stand for single ones in the
  // format string.
  void grants(std::uint64_t balance, const std::string& product, std::uint64_t coins) {
    game.answer("purchase.php", {fmt::format(R"({{"EC":0,"CH":{},"PI":["{}"],"PCL":[{}],"PC":{},"SO":3}})",
                                             balance, product, coins, coins)});
  }
  void fails() { game.answer("purchase.php", {"", 0, "500 Internal Server Error"}); }
  // How often the game server was asked to grant a product.
  int receiptsOf(const std::string& product) const {
    // Looks for the order ID in the body, so repeated tries count too. The slash in the ending
    // keeps other addresses that merely contain the word out.
    const std::string name = "order-" + product;
    return static_cast<int>(
        std::count_if(game.requests().begin(), game.requests().end(), [&](const auto& order) {
          return order.url.ends_with("/purchase.php") && order.body.find(name) != std::string::npos;
        }));
  }

  const std::shared_ptr<Market> market = std::make_shared<Market>();
  BuyGate gate;
  std::vector<std::string> heard;
};

TEST_F(PurchaseRoadTest, WhatIsPaidForIsGrantedAndConsumedOnce) {
  enter();
  grants(50'900, "a", 900);
  buy("a");
  buy("b");  // one at a time
  game.run(10);
  EXPECT_THAT(heard, ElementsAre("coins 900"));
  EXPECT_THAT(market->calls, ElementsAre("buy a", "consume a"));
  EXPECT_EQ(receiptsOf("a"), 1);
  EXPECT_FALSE(gate.busy());
  // The finished purchase may stay in the list for as long as its reward popup is up.
  EXPECT_TRUE(ProcPurchaseAndroid::lst->empty() || ProcReward::IsPopup());
  game.expectNoLog("secret");
}

TEST_F(PurchaseRoadTest, AFailureIsToldAndLeavesNothingBehind) {
  enter();
  market->refusal = "cancelled";
  buy("a");
  game.run(1);
  // Refused within the call itself: no frame runs before the answer is checked.
  buy("no such thing");
  EXPECT_THAT(heard, ElementsAre("cancelled", "No such product"));
  EXPECT_FALSE(gate.busy());
  EXPECT_FALSE(ProcReward::IsPopup());
  EXPECT_EQ(game.countRequests("purchase_log.php"), 2) << "when it began, and why it failed";
  EXPECT_TRUE(market->owned.empty());
}

TEST_F(PurchaseRoadTest, ALostAnswerIsAskedForAgain) {
  enter();
  fails();
  grants(50'900, "a", 900);
  buy("a");
  game.run(8);
  EXPECT_TRUE(heard.empty());
  // The server's error leaves a modal dialog open, and nothing is asked again until its button is
  // pressed.
  press("First", *info_obj::pn_modal);
  game.run(3);
  EXPECT_THAT(heard, ElementsAre("coins 900"));
  EXPECT_TRUE(market->owned.empty());
}

TEST_F(PurchaseRoadTest, OwnedProductsAreGrantedOneAfterTheOther) {
  *info_balance::arrProductIds = {{"x"}, {"a", "b"}, {"z"}};
  market->own("a");
  market->own("b");
  market->isClosed = true;  // the first question fails
  // The first receipt is lost, then b raises the balance to 50,100 and a to 50,300. That makes
  // three receipts for two products, each consumed once.
  fails();
  grants(50'100, "b", 100);
  grants(50'300, "a", 200);
  enter(3);
  EXPECT_THAT(market->calls, ElementsAre("owned x"));
  game.run(4);
  EXPECT_THAT(market->calls, testing::Contains("owned z"));
  game.run(20);
  ASSERT_EQ(popup(), "") << "the coins wait in their popup";
  EXPECT_EQ(receiptsOf("a") + receiptsOf("b"), 3);
  EXPECT_TRUE(market->owned.empty());
  EXPECT_EQ(std::count(market->calls.begin(), market->calls.end(), "consume a"), 1);
}

TEST_F(PurchaseRoadTest, WhatTheServerRefusesToGrantIsNotConsumed) {
  *info_balance::arrProductIds = {{"a"}};
  market->own("a");
  game.answer("purchase.php", {R"({"EC":-100})"});
  enter(10);
  EXPECT_EQ(receiptsOf("a"), 1);
  // No "consume a" follows, so the market still holds the product for a later try.
  EXPECT_THAT(market->calls, ElementsAre("owned a"));
  EXPECT_TRUE(ProcPurchaseAndroid::lst->empty()) << "the next evening tries again";
}

TEST_F(PurchaseRoadTest, NothingMovesUnderAPopup) {
  *info_balance::arrProductIds = {{"a"}};
  market->own("a");
  grants(50'200, "a", 200);
  // The market may be asked while something modal is open, but the receipt has to wait until it
  // has gone.
  info_game::is_sharing = true;
  enter(5);
  EXPECT_THAT(market->calls, ElementsAre("owned a"));
  EXPECT_EQ(receiptsOf("a"), 0);
  info_game::is_sharing = false;
  game.run(2);
  EXPECT_EQ(receiptsOf("a"), 1);
}

TEST_F(PurchaseRoadTest, BalancesThatCrossOnTheirWayCostNoCoins) {
  *info_balance::arrProductIds = {{"a"}};
  market->own("a");
  game.answer("purchase.php", {R"({"EC":0,"CH":50200,"PI":["a"],"PCL":[200],"PC":200,"SO":3})", 3});
  // A request is under way whose answer may carry a balance from before the grant, so the receipt
  // is held back until it is done with.
  NetManager::Instance().PingREQ({}, {});
  enter();
  EXPECT_EQ(receiptsOf("a"), 0) << "the balance that comes would be one without these coins";
  NetManager::Instance().AllClearRequest();
  game.run(1);
  ASSERT_EQ(receiptsOf("a"), 1);
  // 51,200 is 50,000 + 200 + 1,000, so it already holds the purchased coins. The answer that
  // arrives later still says 50,200; it must add 0 and must not lower the balance.
  Balance::take(51'200);  // he has won 1,000 before he hears of his purchase
  game.run(4);
  game.expectLog("receipt of a - 0");
  EXPECT_EQ(myInfo().Chip(), 51'200u);
}

TEST_F(PurchaseRoadTest, ABoosterThatComesLateIsSeenInTheLobbyWithTheLevelItBrings) {
  *info_balance::arrProductIds = {{"a"}};
  market->own("a");
  game.answer("purchase.php",
              {R"({"EC":0,"CH":50000,"PI":["x_booster"],"PCL":[0],"SO":3,"IBWC":30,"VLC":70})"});
  enter(3);
  // The product is found only after the lobby has opened, so the text already on screen has to be
  // brought up to date.
  EXPECT_EQ(UILobby::Instance()->Booster2XText->text, "30 spins");
  game.run(5);
  EXPECT_EQ(Balance::owed(), 0u) << "its coins have come";
}

TEST_F(PurchaseRoadTest, ANewSessionFindsWhatTheOldOneHadPaidFor) {
  *info_balance::arrProductIds = {{"a"}};
  enter();
  buy("a");
  game.run(1);
  ASSERT_EQ(receiptsOf("a"), 1) << "and no answer comes";
  NetManager::Instance().AllClearRequest();
  // The first receipt never gets an answer, since grants() comes only after the restart. The new
  // session finds the product still owned and sends a second receipt, but the old callbacks are
  // gone with the old session.
  ProcPurchase::Restart();
  grants(50'900, "a", 900);
  game.run(10);
  EXPECT_TRUE(heard.empty()) << "nobody waits for it any more";
  EXPECT_EQ(receiptsOf("a"), 2);
  EXPECT_TRUE(market->owned.empty());
}

TEST_F(PurchaseRoadTest, ADevelopersServerTakesTheProductForTheReceipt) {
  Config::a().urlType = UrlType::LOCAL_QA_DEV;
  enter();
  grants(50'900, "a", 900);
  buy("a");
  game.run(2);
  EXPECT_THAT(heard, ElementsAre("coins 900"));
  EXPECT_TRUE(market->calls.empty());
  // The body is percent-encoded: the text searched for reads "RC":"a", which is the product name
  // in the receipt's place.
  EXPECT_NE(game.lastBody("purchase.php").find("%22RC%22%3A%22a%22"), std::string::npos);
}

TEST(LocalStore, ASenselessAnswerIsAFailedPurchase) {
  Game game;
  std::vector<std::string> heard;
  LocalBilling store;
  store.init("",
             {.purchaseSucceeded = [&](const BillingPurchase& bought) { heard.push_back(bought.orderId); },
              .purchaseFailed = [&](const std::string&, int) { heard.push_back("failed"); }});
  // Empty text, an object without content and one with a wrong key each count as a failure. The
  // last answer shows that an order with just its ID is enough.
  for (const char* answer :
       {"", "{}", R"({"EC":0,"orders":[]})", R"({"EC":0,"order":{"orderId":"order-1"}})"}) {
    // Drops the answer of the round before, so that each round hears its own. No game loop drives
    // this store, which is why step() is called by hand after each frame.
    game.forget("billing.php");
    game.answer("billing.php", {answer});
    store.purchaseProduct("a");
    for (int i = 0; i < 5; ++i) {
      game.frame();
      store.step();
    }
  }
  EXPECT_THAT(heard, ElementsAre("failed", "failed", "failed", "order-1"));
}

TEST(OtherStore, EachHandlerHearsOneEvent) {
  Game game;
  std::vector<std::string> heard;
  const ProciOSPurchase::Texts note = [&](const std::string& a, const std::string& b, const std::string& c) {
    heard.push_back(a + b + c);
  };
  ProciOSPurchase::RegistHandlerReceipt(note);
  ProciOSPurchase::RegistHandlerFailed(note);
  // Refused, because the purchasing handler is still missing; the two registered above aren't
  // enough.
  EXPECT_FALSE(ProciOSPurchase::Purchase("a"));
  ProciOSPurchase::RegistHandlerPurchasing([&] { heard.push_back("purchasing"); });
  ProciOSPurchase::Purchase("b");
  // The first event uses the handler up, so the second finds none and leaves only a log entry.
  for (int i = 0; i < 2; ++i) ProciOSPurchase::EventReceipt("r", "t", "p");
  ProciOSPurchase::EventPurchasing();
  ProciOSPurchase::SetLog(true);
  EXPECT_THAT(heard, ElementsAre("rtp", "purchasing"));
  game.expectLogs({"Please RegistCallbacks", R"({"cmd":"purchase_item","item":"b"})", "EventReceipt = null",
                   R"({"cmd":"purchase_log_on"})"});
}

}  // namespace
}  // namespace tessarine
