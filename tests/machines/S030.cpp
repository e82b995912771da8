#include "machines/S030/S030.h"

#include <gtest/gtest.h>
#include <numeric>

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S030/S030BonusGame.h"
#include "machines/S030/S030ReelMachine.h"
#include "server/Deal.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;
using States = S030ReelMachine::States;

constexpr int sun = 22, jackpot = 23, best = 5, wild = 20;
const Ints losing{3, -1, 4, -1, 1, -1, 0, -1, 3}, withSun{3, -1, 4, -1, sun, -1, 0, -1, 3};
const std::vector<std::uint64_t> prizes{5, 8, 10, 15, 20, 20, 50, 100};

std::string answer(const Ints& window) {
  return fmt::format(
      R"({{"EC":0,"DV":0,"SB":[{}],"WL":[],"CH":999500,"LV":1,"XP":[0,9],"LC":[],"JC":[0],"VXP":[0,100],"BWKD":0}})",
      fmt::join(window, ","));
}

std::string pick(const Ints& dividends) {
  return fmt::format(R"({{"EC":0,"CH":{},"DV":[{}],"JK":0,"BWKD":0}})",
                     999500 + 100 * std::accumulate(dividends.begin(), dividends.end(), 0),
                     fmt::join(dividends, ","));
}

struct S030Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table.reset();
    table = std::make_unique<MachineGame>("S030", answers, prizes);
    root = dynamic_cast<S030*>(table->slot.get());
    set = &root->reels();
    root->ChangeBetting(0);  // 100 coins a line
  }
  ~S030Test() override {
    if (table) table->game.expectNoErrors();
  }
  void spin() { table->press("SpinButton"); }
  Ints litTiles() const {
    Ints lit;
    for (int tile = 0; tile < 8; ++tile)
      if (set->bonusgame->tiles[tile]->active()) lit.push_back(tile);
    return lit;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S030> root;
  engine::Ref<S030ReelMachine> set;
};

TEST_F(S030Test, TheBoardPaysEachPrizeAndLightsItsTile) {
  struct Case {
    Ints prizes, tiles;
    std::uint64_t multiple;
  };
  const std::vector<Case> cases{{{5}, {7}, 5},
                                {{100, 8, 100}, {0, 3}, 208},
                                {{20, 50}, {4, 6}, 70},  // of two tiles with 20 the first
                                {{33, 10}, {1}, 43},     // the board has no 33
                                {{}, {}, 0}};
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.prizes, " ")));
    open({answer(withSun), pick(one.prizes), answer(losing)});
    const std::uint64_t balance = myInfo().Chip() - slotInfo().TotalBet;
    spin();
    ASSERT_TRUE(table->until([&] { return set->EqualsState(States::BonusEnd); }, 60));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, one.multiple * 100);
    EXPECT_EQ(myInfo().Chip(), balance + one.multiple * 100);
    EXPECT_EQ(litTiles(), one.tiles);
    spin();
    EXPECT_EQ(litTiles(), Ints{});
  }
}

// The server finds them by rules of its own.
TEST_F(S030Test, LinesPayWhatTheServerPays) {
  open({});
  int seen = 0;
  deal("S030", 10000, "--answers", [&](const std::string& line) {
    const engine::Json round = engine::Json::parse(line), &answer = round.at("answer");
    if (HasFailure() || round.at("asked").asText() != "spins" || answer.at("WL").size() == 0) return;
    SpinInfo& info = DataManager::Instance().GetSpinInfo(0);
    info.symbolList.clear(), info.winLineList.clear();
    for (const auto& id : answer.at("SB").entries()) info.symbolList.push_back(id.asInt());
    for (const auto& number : answer.at("WL").entries()) info.winLineList.push_back(number.asInt());
    info.Dividend = static_cast<std::uint64_t>(answer.at("DV").asLong());
    set->Spin();
    set->readWindow();
    set->OnResponseSuccess();
    const auto& lines = set->reelSetInfo->winLineList;
    EXPECT_EQ(std::accumulate(lines.begin(), lines.end(), std::uint64_t{0},
                              [](auto sum, const WinLine& win) {
                                return sum + static_cast<std::uint64_t>(win.Dividend);
                              }),
              info.Dividend)
        << line;
    ++seen;
  });
  EXPECT_GT(seen, 500);
}

TEST_F(S030Test, TheLastReelsTakeTheirTimeWhileMoreMayCome) {
  struct Case {
    Ints window;
    int dark;  // cells of the first two reels, while the last one turns on
    float patience;
  };
  const std::vector<Case> cases{{{best, wild, -1, -1, -1, 1, 3, 1, -1}, 2, 6},
                                {{best, wild, -1, -1, -1, 1, wild, best, -1}, 0, 6},
                                {{3, -1, 4, -1, jackpot, -1, 0, -1, 3}, 0, 0},
                                {{jackpot, jackpot, -1, -1, -1, 0, 3, 1, -1}, 2, 3.6f}};
  std::vector<std::string> answers{answer(losing)};
  for (const Case& one : cases) answers.push_back(answer(one.window));
  open(answers);
  const auto suspense = [&] { return table->suspense(*set, Symbol::States::Off); };
  const auto usual = suspense();
  EXPECT_EQ(usual.cells, 0);
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(one.window, " ")));
    ASSERT_TRUE(table->isPlayersTurn());
    const auto seen = suspense();
    EXPECT_NEAR(seen.seconds - usual.seconds, one.patience, 0.7f);
    EXPECT_EQ(seen.cells, one.dark);
    EXPECT_FALSE(set->isPlayRainbowSound);
  }
}

TEST_F(S030Test, TheBoardWaitsForAPressWhereAutoPlayEndsForLackOfCoins) {
  open({answer(withSun), pick({10})});
  myInfo().Chip(slotInfo().TotalBet + 10);
  table->hold("SpinButton", 1.2f);
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainBonusGames() && !slotInfo().IsAutoPlay; }));
  table->game.run(1);
  GUIManager::Instance().HidePopup(true);
  table->game.run(12);
  EXPECT_TRUE(slotInfo().IsRemainBonusGames());
  EXPECT_FALSE(root->uiButton->arrInfoButton.at(UIButton::Bet)->interactable)
      << "it keeps the bet that has won it";
  spin();
  EXPECT_FALSE(root->uiButton->InteractableSpinButton());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(myInfo().Chip(), 10u + 1000);
}

TEST_F(S030Test, PrizesMayComeLateOrNotAtAll) {
  for (const Ints& won : {Ints{10, 25}, Ints{}}) {
    SCOPED_TRACE(won.size());
    open({});
    ApplicationManager::Instance().isOnLine = true;
    Game& game = table->game;
    game.answer("slot_spin.php?ex2", {answer(withSun)});
    game.answer("slot_pick.php", {pick(won), 15});
    spin();
    game.run(18);
    EXPECT_TRUE(slotInfo().IsRemainBonusGames());
    ASSERT_TRUE(table->until([&] { return set->EqualsState(States::BonusEnd); }, 60));
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, won.empty() ? 0u : 3500u);
  }
}

}  // namespace
}  // namespace tessarine
