/*
 * Follows the coins of a purchase from the server's balance to the figure the player sees. Balance
 * holds what is owed, ProcInterrupt keeps a record of the purchase, and the popup or, failing
 * that, the lobby's InterruptPurchase popup lets the player collect. The tests end the popup in
 * different ways and check that the chips rise exactly once. The chips in myInfo() may be ahead of
 * the text on screen until the player has collected.
 */
#include "foundation/Balance.h"
#include "foundation/ProcInterrupt.h"
#include "lobby/UIMyInfo.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/Lobby.h"
#include "store/StoreButton.h"

// "Chips Received", and the button that leads to it.
namespace tessarine {
namespace {

class ReceivedTest : public LobbyTest {
 protected:
  // 300 coins are in the server's balance, and wait to be collected.
  void receive() {
    enter();
    Balance::owe(300);
    ProcInterrupt::Insert("purchase", 300);
    show("Chips Received", {std::uint64_t{300}});
    game.run(0.5f);
  }
  void collect() { press("btn_Received"); }
  static std::string shown() { return UIMyInfo::Instance().textChips->text; }
};

TEST_F(ReceivedTest, HoweverItEndsTheCoinsArriveOnce) {
  struct Way {
    const char* name;
    std::function<void()> end;
    bool collectsLater = true;
  };
  // The last four ways leave the coins uncollected, so the lobby must offer them again; the first
  // three must leave it nothing to offer.
  const Way ways[] = {
      {"collected, pressed twice", [&] { collect(), collect(); }, false},
      {"collected, and another popup comes at once",
       [&] { collect(), ProcPopup::Insert("DownloadError"), game.run(1), press("btn_DownloadError"); },
       false},
      {"back key, and then collected while it goes", [&] { back(), collect(); }, false},
      {"back key", [&] { back(); }},
      {"another popup", [&] { ProcPopup::Insert("DownloadError"), game.run(1), press("btn_DownloadError"); }},
      {"the connection is lost", [&] { gui().HideGUINow(); }},
      {"a new session", [&] { ProcJackpotInfo::Restart(), game.run(1), Balance::take(50'300); }},
  };
  for (const Way& way : ways) {
    SCOPED_TRACE(way.name);
    // All ways share one game, so each starts again from 50,000 chips and should end at 50,300.
    myInfo().Chip(50'000);
    receive();
    const std::string before = shown();
    way.end();
    game.run(2);
    EXPECT_EQ(myInfo().Chip(), 50'300u);
    EXPECT_EQ(Balance::owed(), 0u);
    // The chips already include the 300, but the text must not give them away before they are
    // collected.
    if (way.collectsLater) EXPECT_EQ(shown(), before);
    enter();
    EXPECT_EQ(shown(), way.collectsLater ? "50,000" : "50,300");
    EXPECT_EQ(popup(), way.collectsLater ? "InterruptPurchase" : "");
    if (way.collectsLater) press("btn_InterruptPurchase");
    game.run(3);
    EXPECT_EQ(myInfo().Chip(), 50'300u);
    // Loading the list anew shows that no record is left which could pay the 300 a second time.
    ProcInterrupt::Load();
    EXPECT_TRUE(ProcInterrupt::lst->empty());
  }
}

// As when a room is left in which the store was open.
TEST_F(ReceivedTest, CoinsWhosePopupNeverCameAreInTheBalance) {
  myInfo().Chip(50'000);
  enter();
  Balance::owe(300);
  ProcInterrupt::Insert("purchase", 300);
  ProcPopup::InsertFrontAlways("Chips Received", {std::uint64_t{300}});
  // The popup is thrown out of the queue before it could show, so only the record is left to lead
  // to the coins.
  ProcPopup::ClearPopup();
  enter();
  EXPECT_EQ(shown(), "50,000");
  press("btn_InterruptPurchase");
  game.run(3);
  EXPECT_EQ(myInfo().Chip(), 50'300u);
  EXPECT_EQ(Balance::owed(), 0u);
}

TEST_F(ReceivedTest, OfTwoPurchasesTheOneNotCollectedIsSeenToo) {
  receive();
  Balance::owe(500);
  ProcInterrupt::Insert("purchase", 500);
  info_game::is_offer = true;  // nothing else follows
  collect();
  game.run(3);
  show("Chips Received", {std::uint64_t{500}});
  game.run(0.5f);
  // The second popup is dismissed, not collected, yet the text must reach 50,000 + 300 + 500 =
  // 50,800.
  back();
  game.run(3);
  EXPECT_EQ(myInfo().Chip(), 50'800u);
  EXPECT_EQ(shown(), "50,800");
}

TEST_F(ReceivedTest, TheLobbyTakesOverWhatHasComeOnTheWayThere) {
  receive();
  enter();
  EXPECT_EQ(shown(), "50,000");
  press("btn_InterruptPurchase");
  EXPECT_EQ(myInfo().Chip(), 50'300u);
}

TEST_F(ReceivedTest, TheLobbyDoesNotAskForWhatIsStillToCome) {
  enter();
  // Nothing is owed in Balance yet. The one popup in the queue must stay the waiting "Chips
  // Received", with no InterruptPurchase beside it for the same coins.
  ProcInterrupt::Insert("purchase", 300);
  info_game::is_sharing = true;  // something modal keeps the queue waiting
  ProcPopup::Insert("Chips Received", {std::uint64_t{300}});
  enter();
  ASSERT_EQ(ProcPopup::lst->size(), 1u);
  EXPECT_EQ(myInfo().Chip(), 50'000u);
}

TEST_F(ReceivedTest, AfterThePlainStoreMoreCoinsAreOffered) {
  struct {
    bool offer, recoup;
  } const origins[] = {{true, false}, {false, true}, {false, false}};
  // The log isn't cleared between rounds, so the pair that expects ReBuyBonus has to stay last;
  // its entry would otherwise be found in the rounds after it.
  for (const auto& [offer, recoup] : origins) {
    receive();
    info_game::is_offer = offer;
    info_game::is_recoup = recoup;
    collect();
    game.run(1.5f);
    EXPECT_EQ(game.log().find("Popup Insert - ReBuyBonus") == std::string::npos, offer || recoup);
    EXPECT_FALSE(*info_game::is_recoup);
  }
}

TEST_F(ReceivedTest, AStoreRowTellsItsCoinsForADollar) {
  const auto row = engine::Object::create("Row");
  const auto text = engine::Object::create("BonusInfo(Text)", row)->add<engine::Text>();
  const auto button = row->add<StoreButton>();
  // The price counts in whole dollars and as at least one: 4.99 counts as 5, so 1,000,000 / 5 =
  // 200,000, and 0.2 counts as 1.
  const std::tuple<std::uint64_t, float, const char*> cases[] = {{1'000'000, 4.99f, "($1=200,000)"},
                                                                 {1'000'000, 0.99f, "($1=1,000,000)"},
                                                                 {1'000'000, 0.2f, "($1=1,000,000)"}};
  for (const auto& [coins, price, shown] : cases) {
    button->SetPricePerUnit(coins, price);
    EXPECT_EQ(text->text, shown) << price;
  }
}

}  // namespace
}  // namespace tessarine
