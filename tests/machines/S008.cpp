/*
 * Plays whole rounds of the machine on prepared server answers and checks what the player would
 * see: jackpots by number of symbols, reels that light up, and the paddle board of the free games.
 * The helpers build the answers, open() hands them to a new MachineGame, and each round uses them
 * in their order, so a test lists them as they will be played. Checks follow waits such as until()
 * or rests(), because reels and popups take game time.
 */
#include "machines/S008/S008.h"

#include <gmock/gmock.h>
#include <set>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S008/S008Interface.h"
#include "machines/S008/S008ReelLineEffect.h"
#include "machines/S008/S008ReelMachine.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The middle row of these reels.
Ints with(int symbol, const Ints& reels, Ints window = lossWindow) {
  // A window is three rows of five cells, so 5 + reel is the middle one: reel 3 is cell 8. Passing
  // in a window lets calls nest and lay two kinds of symbols.
  for (const int reel : reels) window[5 + reel] = symbol;
  return window;
}

const std::string loss = spin({lossWindow});
std::string freeGames(int games) {
  return spin({with(21, {0, 1, 2}), games});
}

struct S008Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // Destroys the old game before the next is built; assignment alone would construct the new one
    // while the old still lives.
    table.reset();
    table = std::make_unique<MachineGame>("S008", answers, std::vector<std::uint64_t>{1, 2, 3, 4, 5, 6, 7});
    root = dynamic_cast<S008*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // What a series of free games has won, as the player sees it.
  std::uint64_t playFreeGames() {
    table->press();
    // Without this wait the next one could hold at once, because no free games remain before the
    // series begins either.
    EXPECT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
    EXPECT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 200));
    const std::uint64_t won = slotInfo().FreeGamesTotalPayout;
    EXPECT_TRUE(table->isPlayersTurn());
    table->game.expectNoLog("Exception");
    return won;
  }
  Ints shown(const std::vector<engine::Ref<engine::Object>>& parts) const {
    Ints shown;
    for (std::size_t i = 0; i < parts.size(); ++i) {
      if (parts[i]->active()) shown.push_back(static_cast<int>(i));
    }
    return shown;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S008> root;
};

TEST_F(S008Test, EveryNumberOfJackpotSymbolsWinsAJackpotOfItsOwn) {
  const std::vector<WinType> types{WinType::MiniJackpot, WinType::MinorJackpot, WinType::MaxiJackpot,
                                   WinType::MajorJackpot, WinType::GrandJackpot};
  for (const bool stops : {false, true}) {
    Ints reels;
    for (int count = 1; count <= 5; ++count) {
      SCOPED_TRACE(fmt::format("{}{}", count, stops ? ", stopped" : ""));
      reels.push_back(count - 1);
      // The pay differs by count, 70,001 to 70,005, so a popup with another round's coins is
      // noticed. The meters start as 1 to 5 to tell them apart: five symbols set meter 0 to zero,
      // four meter 1 and three meter 2, while two leave meter 3 at 4.
      open({spin({.window = with(23, reels), .pays = 70'000 + count, .big = 1, .meters = {1, 2, 3, 4, 5}}),
            loss});
      table->press();
      if (stops) table->press("StopButton");
      ASSERT_TRUE(table->rests());
      Ints others{0, 1, 2, 3, 4};
      // For three symbols index 2 goes, and {0, 1, 3, 4} must be active.
      others.erase(others.begin() + count - 1);
      EXPECT_EQ(shown(root->uiInterface->arrJackBlack), others);
      for (int line = 0; line < count; ++line) {
        const auto& frame = root->uiInterface->arrBorderJackpot[line];
        EXPECT_TRUE(frame->object().active());
        EXPECT_EQ(frame->current(), line == count - 1 ? "JackpotLineStamp1" : "JackpotLineStampNone1");
      }

      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, types[count - 1]);
      EXPECT_EQ(GUIManager::Instance().win_chip, 70'000u + static_cast<unsigned>(count));
      ASSERT_TRUE(table->isPlayersTurn());
      EXPECT_EQ(shown(root->uiInterface->arrJackBlack), Ints{});
      // Those of one and two symbols never start again.
      for (int meter = 0; meter < 5; ++meter)
        EXPECT_EQ(slotInfo().jackpotList[meter], meter == 5 - count && meter < 3 ? 0 : meter + 1);
      table->press();
      EXPECT_TRUE(table->isPlayersTurn());
      table->game.expectNoLog("Exception");
    }
  }
}

TEST_F(S008Test, ReelsLightUpWhileMoreMayCome) {
  struct Case {
    int symbol;
    Ints reels, lit;
  };
  // A 21 lights the reels after it while three can still be reached and haven't been: with {0},
  // reel 4 stays dark, as it could bring only the second. With {0, 1, 2} the light ends at reel 2.
  // A single 23 is enough to light whatever reels follow it.
  const std::vector<Case> cases{
      {21, {0}, {1, 2, 3}},    {21, {0, 1}, {1, 2, 3, 4}}, {21, {3}, {}},           {21, {2, 3}, {3, 4}},
      {21, {0, 1, 2}, {1, 2}}, {23, {0}, {1, 2, 3, 4}},    {23, {1, 3}, {2, 3, 4}}, {23, {4}, {}}};
  for (const Case& one : cases) {
    SCOPED_TRACE(fmt::format("{} on {}", one.symbol, fmt::join(one.reels, " ")));
    open({spin({with(one.symbol, one.reels), one.symbol == 23 || one.reels.size() > 2 ? 1 : 0})});
    const auto& frames = dynamic_cast<S008ReelMachine&>(*root->reelMachine).arrReelLineEffect;
    std::set<int> lit;
    table->press();
    // The condition also records, because reels are lit at different times and one look at the end
    // would miss those already dark.
    ASSERT_TRUE(table->until([&] {
      for (int reel = 0; reel < 5; ++reel) {
        if (frames[reel]->animator1->getBool("IsRainbow")) lit.insert(reel);
      }
      return slotInfo().IsStartSpin;
    }));
    EXPECT_EQ(Ints(lit.begin(), lit.end()), one.lit);
  }
}

TEST_F(S008Test, PaddlesFillTheBoardAndEachFullRowPays) {
  struct Series {
    const char* name;
    std::vector<std::string> games;  // the first one wins as many as there are
    std::uint64_t won;
  };
  const Ints paddles(15, 27);
  // Line pays count in units of 100 coins, so 5 and a full first row give 500 + 100 = 600, while
  // the 777 are coins already. Two paddles and then three pay 300 in all, just as four at once do.
  const std::vector<Series> all{
      {"nothing", {freeSpin({lossWindow})}, 0},
      {"one paddle fills the first row", {freeSpin({with(27, {3})})}, 100},
      {"beside a line", {freeSpin({with(27, {4}, lineWindow), 5})}, 600},
      {"from two to five", {freeSpin({with(27, {0, 1})}), freeSpin({with(27, {0, 1, 2})})}, 300},
      {"two rows at once", {freeSpin({with(27, {0, 1, 2, 3})})}, 300},
      {"more than the board holds", {freeSpin({paddles}), freeSpin({paddles})}, 2800},
      {"a jackpot symbol pays its coins", {freeSpin({with(23, {1}), 777})}, 777},
  };
  for (const Series& series : all) {
    SCOPED_TRACE(series.name);
    std::vector<std::string> answers{freeGames(static_cast<int>(series.games.size()))};
    answers.insert(answers.end(), series.games.begin(), series.games.end());
    answers.push_back(loss);
    open(answers);
    EXPECT_EQ(playFreeGames(), series.won);
    EXPECT_EQ(root->uiInterface->paddles(), 0);
    table->press();
    EXPECT_TRUE(table->isPlayersTurn());
  }
}

TEST_F(S008Test, FreeGamesWonAgainKeepTheirBoard) {
  // The first free game adds two to the one already won, hence three free answers. Its two paddles
  // and the next game's single one count together and bring 300.
  open({freeGames(1), freeSpin({with(27, {3, 4}, with(21, {0, 1, 2})), 2}), freeSpin({with(27, {0})}),
        freeSpin({lossWindow}), loss});
  EXPECT_EQ(playFreeGames(), 300u);
}

}  // namespace
}  // namespace tessarine
