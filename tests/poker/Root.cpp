/*
 * Plays the poker table S900 through its buttons, keys and pointer, with answers put together as
 * JSON by the helpers below. A test first calls open, which builds the table and sets the bet; a
 * round is then a deal, a wait for DrawButton and a draw. Most answers are recorded ones handed to
 * the table, while the test of a failed draw goes online and answers the requests itself.
 */
#include "engine/Input.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "poker/S900.h"
#include "poker/S900UIInformation.h"
#include "protocol/NetManager.h"
#include "shell/ApplicationManager.h"
#include "slot/SlotInfo.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {
namespace {

std::string hand(int coins) {
  // Doubled braces come out as single ones. Coins go into WC, and WK is 9 as soon as there are
  // some.
  return fmt::format(R"({{"HD":[101,202,303,404,105],"WP":[0,0,0,0,0],"WK":{},"WC":{},"NM":1,"CM":1}})",
                     coins ? 9 : 0, coins);
}
std::string hands(int count, int coins) {
  // The first hand stands outside the loop, so a count of 0 or less still gives one.
  std::string all = hand(coins);
  while (--count > 0) all += "," + hand(coins);
  return all;
}
std::string deal(std::uint64_t balance = 0, int jackpot = 0) {
  return fmt::format(
      R"({{"EC":0,"HL":[{}],"CH":{},"LV":1,"XP":[0,500],"LC":[],"VLV":0,"VXP":[0,100],"VLC":[],"JC":{},"IBWC":0}})",
      hand(0), balance, jackpot);
}
std::string draw(std::uint64_t balance, int coins, int count = 10) {
  return fmt::format(R"({{"EC":0,"HL":[{}],"CH":{}}})", hands(count, coins), balance);
}

struct S900Test : testing::Test {
  // Table and root are empty until this has run, so it has to be the first call of a test.
  void open(const std::vector<std::string>& answers, const std::string& code = "S901") {
    table = std::make_unique<MachineGame>(code, answers);
    root = table->root->get<S900>();
    root->ChangeBetting(0);  // 100 coins, ten hands
  }
  void goOnLine() { ApplicationManager::Instance().isOnLine = true; }
  bool canDraw() const { return shows("DrawButton"); }
  bool shows(const std::string& button) const { return table->part(button)->activeInScene(); }
  std::string credits() const { return root->uiNumber->textCredits->text; }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S900> root;
};

TEST_F(S900Test, ADealAndADrawPayTheHands) {
  open({deal(), draw(5, 30), deal(), draw(5, 0)});
  table->press();
  // Ten hands at 100 coins take 1,000 from the 1,000,000 at the start.
  EXPECT_EQ(credits(), "999,000");
  ASSERT_TRUE(table->until([&] { return canDraw(); }));
  table->press("DrawButton");
  ASSERT_TRUE(table->until([&] { return shows("SkipButton"); }));
  table->press("SkipButton");
  ASSERT_TRUE(table->isPlayersTurn());
  // Ten hands of 30 coins add 300. The balance of 5 in the recorded answer must not show.
  EXPECT_EQ(credits(), "999,300");
  table->press("HandsUp");
  EXPECT_EQ(slotInfo().TotalBet, 2000u);
  // Twenty hands at 100 cost 2,000, so 1,999 can't pay for them and the deal must not begin.
  myInfo().Chip(1999);
  table->press();
  EXPECT_TRUE(slotInfo().IsStartSpin) << "one coin short";
  table->game.expectLog("AllinBonus");
}

TEST_F(S900Test, TheNumberOfHandsGoesRound) {
  open({});
  std::vector<int> seen;
  for (const char* button : {"HandsDown", "HandsDown", "HandsUp", "HandsUp", "HandsUp", "HandsUp"}) {
    table->press(button);
    seen.push_back(slotInfo().Hands);
  }
  // From 10 the steps are 5, 10, 20, 50 and 100, and both ends lead on to the other.
  EXPECT_EQ(seen, (std::vector<int>{5, 100, 5, 10, 20, 50}));
}

TEST_F(S900Test, AFingerThatSlidesOffTheDealButtonLeavesTheOthersAlive) {
  open({});
  const auto corners = table->part("SpinButton")->worldCorners();
  // Half the sum of two opposite corners is the middle, and times 100 it is a place on the screen,
  // hence 50.
  const engine::Vec2 middle = (corners[0] + corners[2]) * 50;
  engine::Input::feedPointer(middle, true);
  table->game.frame();
  EXPECT_TRUE(slotInfo().IsCheckAutoPlay);
  engine::Input::feedPointer(middle + engine::Vec2{0, 400}, true);
  table->game.frame();
  engine::Input::feedPointer(middle + engine::Vec2{0, 400}, false);
  table->game.frame();
  // If the button still counted as held after the release beside it, this press would change
  // nothing.
  table->press("BetUp");
  EXPECT_EQ(slotInfo().BetIndex, 1);
}

TEST_F(S900Test, AMultiplierThatWaitsKeepsItsBet) {
  open({}, "S905");
  const auto up = [&] {
    engine::Input::feedKey(engine::Key::Up, true);
    table->game.frame();
    // Process has to run while the key is down, so it stands between the two feeds.
    table->screen.Process();
    engine::Input::feedKey(engine::Key::Up, false);
    table->game.frame();
    return slotInfo().BetIndex;
  };
  EXPECT_EQ(up(), 1);
  ApplicationManager::Instance().IsMultiplyLock = true;
  EXPECT_EQ(up(), 1);
  // The lock is taken off first, so that the focused field alone can be what keeps the bet.
  ApplicationManager::Instance().IsMultiplyLock = false;
  const auto field = engine::Object::create("Field", table->root)->add<engine::InputField>();
  field->focus();
  EXPECT_EQ(up(), 1) << "somebody types";
}

TEST_F(S900Test, TheTickerTellsWhatClipsAskItFor) {
  open({});
  const auto ticker = table->root->getInChildren<S900UIInformation>();
  const auto tells = [&](void (S900UIInformation::*what)(std::uint64_t), std::uint64_t coins) {
    (ticker.get()->*what)(coins);
    // Gives the counting time to reach its last number; an empty answer means that the single line
    // isn't showing.
    table->game.run(2);
    return ticker->goSingleLineText->activeInScene() ? ticker->textSingle->text : "";
  };
  EXPECT_EQ(tells(&S900UIInformation::CountWin, 1234), "YOU WON! 1,234");
  EXPECT_EQ(tells(&S900UIInformation::CountFreeWin, 2345), "YOU WON! 2,345");
  EXPECT_EQ(tells(&S900UIInformation::CountTotal, 3456), "TOTAL : 3,456");
  EXPECT_EQ(tells(&S900UIInformation::CountTotal, 0), "TOTAL : 0");
  ticker->FreeSpinInfo();
  EXPECT_EQ(ticker->textSingle->text, "RESPIN UNTIL YOU LOSE");
  ticker->Welcome();
  table->game.run(7);
  EXPECT_EQ(ticker->state, TitleInformation::State::Title);
  EXPECT_TRUE(table->part("Title901")->activeInScene());
}

TEST_F(S900Test, WithoutARecordedAnswerTheBetComesBack) {
  open({});
  // An empty answer stands for a missing one. The bet must be given back, and the next deal takes
  // the answer under 1.
  Slot::dicLocalSymbol->emplace(0, engine::Json());
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(credits(), "1,000,000");
  Slot::dicLocalSymbol->emplace(1, engine::Json::parse(deal()));
  table->press();
  EXPECT_TRUE(table->until([&] { return canDraw(); }));
}

TEST_F(S900Test, AFailedDrawIsAskedForAgainAndOnlyOnce) {
  open({});
  goOnLine();
  Game& game = table->game;
  game.answer("deal.php", {deal(999'000, 5000)});
  game.answer("draw.php", {"", 0.5f, "couldn't connect to host"});
  table->press();
  ASSERT_TRUE(table->until([&] { return canDraw(); }));
  table->press("DrawButton");
  // Until the request is given up, the table goes on waiting; the limit is far longer than the
  // half second of the first failure.
  ASSERT_TRUE(table->until([&] { return slotInfo().IsStartSpin; }, 120)) << "it has failed";
  game.forget("draw.php");
  NetManager::Instance().OnClickRetryButton();
  EXPECT_FALSE(slotInfo().IsStartSpin);
  // Counted after the retry, which may have sent its request already. The two presses that follow
  // may add neither a second draw nor another deal.
  const int asked = game.countRequests("draw.php");
  game.run(1);
  table->press("DrawButton");
  table->press();
  game.answer("draw.php", {draw(1'000'000, 100)});
  game.run(1);
  EXPECT_LE(game.countRequests("draw.php"), asked + 1);
  EXPECT_EQ(game.countRequests("deal.php"), 1);
}

TEST_F(S900Test, TheMeterFallsWithAWonJackpot) {
  open({deal(0, 5000), draw(0, 0), deal(0, 10), draw(0, 0)});
  std::vector<std::uint64_t> shown;
  for (int round = 0; round < 2; ++round) {
    table->press();
    table->game.run(2);
    shown.push_back(root->meters.front()->tjackpot);
    ASSERT_TRUE(table->until([&] { return canDraw(); }));
    table->press("DrawButton");
    ASSERT_TRUE(table->isPlayersTurn());
  }
  // The meter shows 100,000 more than the jackpot in the deal: 5,000 gives 105,000 and 10 gives
  // 100,010. It has to follow downwards as well.
  EXPECT_EQ(shown, (std::vector<std::uint64_t>{105'000, 100'010}));
}

}  // namespace
}  // namespace tessarine
