#include <gmock/gmock.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S041/S041BoardEffect.h"
#include "machines/S052/S052BoardCoin.h"
#include "machines/S052/S052BonusSymbolManager.h"
#include "machines/S052/S052Popup.h"
#include "machines/S052/S052ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {
namespace {

using engine::Animator;

struct S052ShowTest : testing::Test {
  S052ShowTest() { table.game.run(1); }  // the bets have opened
  engine::Object& coin(int index) { return *table.part(fmt::format("Coins/BonusSymbol{}", index)); }
  int coinsShown() {
    int shown = 0;
    for (int i = 0; i < 15; ++i) shown += coin(i).active();
    return shown;
  }
  std::string state(const std::string& part) { return table.part(part)->get<Animator>()->state(); }

  MachineGame table{"S052", {}, {1}};
  S052ReelMachine& set = *table.part("Reels")->get<S052ReelMachine>();
  S052BonusSymbolManager& coins = *set.bonusSymbolManager;
  S052Popup& popup = *set.uiPopup;
};

TEST_F(S052ShowTest, CoinsFlyFromTheirCellsIntoThePig) {
  int landed = 0;
  for (const int cell : {0, 7, 14}) coins.SetActive(cell);
  EXPECT_EQ(coinsShown(), 0) << "before the flight";
  coins.MoveCoinEvent({&coins, [&] { ++landed; }});
  table.game.run(1.4f);
  EXPECT_EQ(coinsShown(), 3);
  EXPECT_EQ(coin(0).position(), (engine::Vec3{-284, 135, 0}));
  EXPECT_EQ(coin(14).position(), (engine::Vec3{284, -135, 0}));
  coins.SetActive(3);  // of the next result: it waits
  table.game.run(0.35f);
  const engine::Vec3 left = coin(0).position();
  EXPECT_GT(left.y, 135);
  EXPECT_LT(left.x, -284 * (400 - left.y) / 265) << "the left ones bow out to the left";
  EXPECT_FLOAT_EQ(coin(7).position().x, 0);
  EXPECT_GT(coin(7).position().y, 30);
  EXPECT_EQ(landed, 0);
  table.game.run(0.3f);
  EXPECT_EQ(landed, 1);
  EXPECT_EQ(coinsShown(), 0);
  EXPECT_EQ(state("Pigs/Box0"), "CoinShot");

  coins.MoveCoinEvent();
  table.game.run(0.5f);
  EXPECT_EQ(coinsShown(), 1) << "only the one that waited";
  table.game.run(3);
  EXPECT_EQ(landed, 1);
}

TEST_F(S052ShowTest, CoinsPopUpForFunAndLeaveAgain) {
  coins.StartCoinShow();
  EXPECT_TRUE(table.until([&] { return coinsShown() > 0; }, 3));  // which ones is left to chance
  table.game.run(4.5f);
  EXPECT_EQ(coinsShown(), 0);
}

TEST_F(S052ShowTest, LockCoinsTellWhatALevelOpens) {
  struct Case {
    int level, bet;
    std::vector<std::string> looks;
    std::vector<bool> locked;  // on the board of the coin bonus
  };
  slotInfo().betLevelLimit = {1, 1, 1, 1, 1, 5, 5, 5, 5, 5, 10, 10, 10, 10, 10, 20, 20, 20, 20, 20};
  for (const auto& [level, bet, looks, locked] : {Case{1, 0, {"lock", "lock", "lock"}, {true, true, true}},
                                                  Case{10, 0, {"off", "off", "lock"}, {false, false, true}},
                                                  Case{10, 7, {"on", "off", "lock"}, {false, false, true}},
                                                  Case{20, 19, {"on", "on", "on"}, {false, false, false}}}) {
    myInfo().Level = level;
    slotInfo().BetIndex = bet;
    popup.SetBettingLockCoin();
    popup.SetBonusLockCoin();
    table.game.run(0.1f);
    for (int i = 0; i < 3; ++i) {
      const auto index = static_cast<std::size_t>(i);
      EXPECT_EQ(state(fmt::format("Bets/Board/Lock{}", i)), looks[index]) << level << " " << bet << " " << i;
      EXPECT_EQ(table.part(fmt::format("Bonus/Board/Lock{}/Lock", i))->active(), locked[index]);
    }
  }
  myInfo().Level = 10;
  popup.SetBettingLockCoin();
  EXPECT_EQ(table.text("Bets/Board/Lock2/Lock/Bet_Text"), "20");
  popup.ShowBetCoin(3, S052Popup::CoinType::Lock);  // there is none
}

TEST_F(S052ShowTest, TheBetsOpenByThemselvesAndClose) {
  EXPECT_TRUE(popup.isBetting());
  table.press("Bets/Board/Close");
  table.game.run(0.2f);
  EXPECT_FALSE(table.part("Bets/Board")->active());
  table.press("BetButton");
  table.game.run(0.5f);
  EXPECT_TRUE(table.part("Bets/Board")->active());
}

TEST_F(S052ShowTest, TheBigCoinGathers) {
  S052BoardCoin& board = *set.uiCoin;
  table.part("Popup/Bonus")->setActive(true);
  board.index = 9;  // more than it has texts
  board.ShowCoinEffect(S052BoardCoin::CoinEffect::Open);
  table.game.run(1);
  const std::string text = "Bonus/Board/Coin/Face/Value3";
  EXPECT_EQ(table.text(text), "0");
  board.SetDivided(1200, true);
  table.game.run(0.3f);
  EXPECT_NE(table.text(text), "1,200");
  table.game.run(0.3f);
  board.SetDivided(30, true);
  table.game.run(0.6f);
  EXPECT_EQ(table.text(text), "1,230");
  EXPECT_EQ(board.divided, 1230);
}

TEST_F(S052ShowTest, ABoosterDoublesTheTotalOfFreeGames) {
  for (const bool isBoosted : {false, true}) {
    for (const int left : {5, 4}) myInfo().item_2xbooster_count(isBoosted ? left : 0);
    popup.SetAniFreeGame(true);
    popup.ShowPopup(S052Popup::BoardType::FreeGame);
    table.game.run(4.2f);
    set.ChangeState(S052ReelMachine::States::Ready);  // none are played
    set.ResetTimer();
    popup.SetAniFreeGame(false);
    popup.FreeGameResult(4000);
    table.game.run(0.5f);
    EXPECT_EQ(table.text("FreeWin"), "4,000");
    table.game.run(2);
    EXPECT_EQ(table.text("FreeWin"), isBoosted ? "8,000" : "4,000");
    popup.ShowPopup(S052Popup::BoardType::FreeResult);
    table.game.run(1);
    EXPECT_EQ(state("Popup"), "none");
  }
}

TEST_F(S052ShowTest, TheCoinBonusLeadsBackToWhereItCameFrom) {
  using Board = S052Popup::BoardType;
  for (const auto& [inFreeGames, before, after] :
       {std::tuple{false, "none", "none"}, std::tuple{true, "free", "free"}}) {
    popup.SetAniFreeGame(inFreeGames);
    popup.get<Animator>()->play(before);
    popup.ShowPopup(Board::BonusGame);
    table.game.run(2);
    EXPECT_EQ(state("Popup/Bonus/Board/Coin"), "Opened");
    EXPECT_EQ(table.part("Popup/Free")->active(), inFreeGames);
    popup.BonusGameResult(2400);
    table.game.run(1);
    popup.ShowPopup(Board::BonusResult);
    EXPECT_EQ(table.text("Popup/Result/Amount"), "") << "it isn't told yet";
    table.game.run(2);
    EXPECT_EQ(table.text("Popup/Result/Amount"), "2,400");
    table.game.run(1.5f);
    EXPECT_EQ(state("Popup"), after);
    EXPECT_FALSE(table.part("Popup/Bonus")->active());
    set.uiCoin->ShowCoinEffect(S052BoardCoin::CoinEffect::None);
  }
}

TEST_F(S052ShowTest, TheLightShowsOneEffectAtATime) {
  using Effect = S041BoardEffect::BoardEffect;
  auto& light = *table.root->find("Light")->get<S041BoardEffect>();
  for (const auto& [effect, shown] :
       {std::pair{Effect::Spin, "spin"}, {Effect::GrandJackpot, "grandJackpot"}, {Effect::None, "dark"}}) {
    light.ShowBoardEffect(effect);
    table.game.run(0.5f);
    EXPECT_EQ(light.get<Animator>()->state(), shown);
  }
}

TEST_F(S052ShowTest, ItsOwnMeterMayFall) {
  const auto field = table.root->find("Meter");
  field->get<UISingleJackpot>()->destroy();
  auto& meter = dynamic_cast<UISingleJackpot&>(*field->add("S052UIJackpot"));
  meter.textJackpot = field->find("Amount")->get<engine::Text>();
  meter.Init(5000, 20);
  table.game.run(1.5f);
  meter.Show(3000, false);
  table.game.run(1.5f);
  EXPECT_EQ(meter.textJackpot->text, "3,000");
}

}  // namespace
}  // namespace tessarine
