/*
 * Tests what follows when a spin of machine S004 wins a bonus game: the boy's game 3, played with
 * a wild middle reel, and the wheel of game 1, which awards free games. For the boy, open() gives
 * the spins that win the game and pickBrings() the spins played within it; pickBrings() must come
 * before plays(), which starts the game. The wheel finds its award in the winning answer itself.
 * One test leaves the games out and drives the reels directly, to see that they land in the order
 * and on the window asked for.
 */
#include <map>
#include <set>

#include "engine/Draw.h"

#include "foundation/DataManager.h"
#include "machines/S004Game.h"
#include "slot/Reel.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"

namespace tessarine {
namespace {

// What all bonus games share is tested with the boy's.
struct S004Boy : S004Game {
  static constexpr int game = 3;
  // The middle reel is wild.
  static Ints wild(Ints window) {
    // The window runs row by row, so places 1, 4 and 7 are the middle reel from top to bottom.
    for (const std::size_t place : {1, 4, 7}) window[place] = SymbolType::Wild;
    return window;
  }
  // The zeros in the middle are placeholders that wild() replaces. The middle row of `win` becomes
  // 3, wild, 3 and pays 20 * 100 = 2000 chips.
  const Result loss{wild({1, 0, 2, -1, 0, -1, 3, 0, 4})},
      win{.window = wild({-1, 0, -1, 3, 0, 3, -1, 0, -1}), .pays = 20, .lines = {1}};
};

TEST_F(S004Boy, EachSpinPaysOnceAndTheMiddleReelStays) {
  open({bonus(game), spin({})});
  table->pickBrings({.spins = {win, loss, win}});
  ASSERT_TRUE(plays());
  const auto& middle = reels().reels[1];
  const auto& counter = *reels().normalWin;
  bool skips = false;    // one count, with a tap
  std::set<int> turned;  // spins in which it did
  int spins = 0;
  bool turns = false;
  table->until(
      [&] {
        // Counts only the frame in which reel 0 starts: exchange() hands back the state of the
        // frame before. It stands ahead of the next line so that a middle reel starting in the
        // same frame is booked to the new spin.
        if (const bool now = reels().reels[0]->isSpinning; now != std::exchange(turns, now) && now) ++spins;
        if (middle->isSpinning) turned.insert(spins);
        // The exchange is reached only once a count has run for 0.3 seconds, and then lets a
        // single tap through.
        if (counter.isStartNumberEffect && counter.timer > 0.3f && !std::exchange(skips, true)) {
          table->press("Sign");
        }
        return !slotInfo().IsRemainBonusGames();
      },
      200);
  EXPECT_EQ(spins, 3);
  EXPECT_EQ(turned, std::set<int>{1});
  ASSERT_TRUE(table->isPlayersTurn());
  // Two wins of 2000 and a loss; the win whose counting was cut short by the tap must be paid in
  // full, and once.
  EXPECT_EQ(root->bonusWinChip, 2 * 20 * 100u);
  EXPECT_EQ(table->game.countRequests("slot_pick.php"), 1);
  // The body is percent-encoded: %22 is a quotation mark and %3A a colon, so this looks for the
  // game's number, 3.
  EXPECT_NE(table->game.lastBody("slot_pick.php").find("BG%22%3A3"), std::string::npos);

  table->press();  // all three turn again
  table->game.run(0.5f);
  EXPECT_TRUE(middle->isSpinning);
  EXPECT_TRUE(table->isPlayersTurn());
  table->game.expectNoErrors();
}

TEST_F(S004Boy, AGameWonWithTheLastFreeSpinCountsIntoTheirTotal) {
  // The first answer awards a single free game, and the second is that game, which wins the boy's.
  // His win thus arrives when no free game is left, and the total has to wait for it.
  open({bonus(1, 1), bonus(game)});
  table->pickBrings({.spins = {win}, .big = 3});
  ASSERT_TRUE(plays());
  ASSERT_TRUE(table->until([&] { return root->BonusGame(game)->GameTotalPay > 0; }, 100));
  ASSERT_TRUE(table->until([] { return !slotInfo().IsRemainFreeGames(); }, 30));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 2000u);
  EXPECT_FALSE(reels().isBonusGameBigWin) << "the total is celebrated, not the game";
  EXPECT_TRUE(table->celebrated());
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(S004Boy, AGameWithoutItsSpinsHandsBack) {
  // In turn: no spins at all, a window of three places instead of nine, a good spin followed by an
  // empty one, and kinds without spins.
  const std::vector<Prizes> answers{{}, {.spins = {{{1, 2, 3}}}}, {.spins = {loss, {}}}, {.kinds = {7}}};
  open(std::vector<std::string>(answers.size() + 1, bonus(game)));
  for (const Prizes& none : answers) {
    SCOPED_TRACE(picked(none));
    table->pickBrings(none);
    ASSERT_TRUE(plays());
    ASSERT_TRUE(isOver());
    table->help();  // the message
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(root->bonusWinChip, 0u);
  }
  // After four failures the fifth bonus answer must still lead to a game that pays.
  table->pickBrings({.spins = {win}});
  ASSERT_TRUE(plays());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 2000u);
}

// Whatever turns before it, and however long a frame lasts.
TEST_F(S004Boy, ReelsLandOnWhatTheGameAskedFor) {
  open({spin({})});
  slotInfo().IsRemainBonusGames(true);
  const std::vector<Ints> windows{{1, -1, 2, -1, 3, -1, 4, -1, 5},
                                  {-1, 1, -1, 2, -1, 3, -1, 4, -1},
                                  {1, 2, 3, -1, -1, -1, 4, 5, 6},
                                  {-1, -1, 7, 0, 0, -1, -1, -1, 7}};
  using Set = S004ReelMachine;
  // 6 orders, 4 windows and 2 frame lengths make 48 spins on the same reels, each starting from
  // where the last one stopped.
  for (const auto& order : {Set::arr123, Set::arr132, Set::arr213, Set::arr231, Set::arr312, Set::arr321}) {
    for (const Ints& window : windows) {
      for (const float frame : {1 / 60.0f, 0.1f}) {
        SCOPED_TRACE(fmt::format("{} on {} in {}", fmt::join(order, ""), fmt::join(window, " "), frame));
        // The window has to be in place before takeSpin(), which is told to use spin 0.
        DataManager::Instance().GetSpinInfo(0).symbolList = window;
        reels().takeSpin(0);
        reels().BonusSpin(order);
        Ints landed;
        for (float time = 0; time < 20 && landed.size() < order.size(); time += frame) {
          table->game.frame(frame);
          for (const int reel : order) {
            // In the first half second a reel may not have started yet and would pass for landed.
            // Reels that stop within one long frame are noted in the order asked for, so a frame
            // of 0.1 seconds can't fail the test by itself.
            const bool rests = time > 0.5f && !reels().reels[reel]->isSpinning;
            if (rests && std::find(landed.begin(), landed.end(), reel) == landed.end())
              landed.push_back(reel);
          }
        }
        EXPECT_EQ(landed, order);
        EXPECT_EQ(MachineGame::window(reels()), window);
        for (const auto& reel : reels().reels) {
          // The map sorts the cells by height, and two at the same height would become one entry.
          // A full column of five characters thus also shows that none overlap.
          std::map<float, bool> gaps;  // from below
          for (const auto& cell : reel->symbolList)
            gaps[cell->object().position().y] = cell->Equals(SymbolType::Blank);
          std::string column;
          for (const auto& [y, isGap] : gaps) column += isGap ? '-' : 'o';
          EXPECT_TRUE(column == "-o-o-" || column == "o-o-o") << column;
        }
      }
    }
  }
}

struct S004Wheel : S004Game {
  // What stands at the top, below the hand.
  std::string chosen() const {
    const float turned = table->part("Cake/Wheel")->angle();
    for (int i = 0; i < 20; ++i) {
      const auto slice = table->part(fmt::format("Cake/Wheel/Slice{}", i));
      // Folds the sum into -180 to 180 degrees: a slice at 90 on a wheel turned by 268 gives 358,
      // which becomes -2 and counts. Twenty equal slices are 18 degrees wide, so a limit of 8
      // leaves out the last degree before each edge.
      const float off = std::remainder(slice->angle() + turned, 360.0f);
      if (std::abs(off) < 8) return slice->find("Games")->get<engine::Text>()->text;
    }
    return "an edge";
  }
};

TEST_F(S004Wheel, TheHandPointsAtTheGamesThatAreWon) {
  for (const int games : {5, 7, 10, 12, 15, 20, 50}) {
    for (int time = 0; time < 3; ++time) {
      SCOPED_TRACE(games);
      open({bonus(1, games)});
      ASSERT_TRUE(plays());
      ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }, 20));
      EXPECT_EQ(chosen(), std::to_string(games));
      EXPECT_EQ(slotInfo().FreeGamesCount, games);
    }
  }
}

TEST_F(S004Wheel, AnAwardOfNothingIsOver) {
  open({bonus(1, 0)});
  ASSERT_TRUE(plays());
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_FALSE(slotInfo().IsRemainFreeGames());
}

TEST_F(S004Wheel, FreeGamesFollowAndCanWinMore) {
  open({bonus(1, 5), spin({.window = lineOfThree, .pays = 10, .lines = {1}}), bonus(1, 7)});
  ASSERT_TRUE(plays());
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesTotalPayout > 0; }, 60));
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount > 5; }, 100));
  // Two of the five games have been played, the line and the one that won the wheel again, which
  // leaves 3.
  EXPECT_EQ(slotInfo().FreeGamesCount, 3 + 7);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1000u) << "what has been won before stays";
}

}  // namespace
}  // namespace tessarine
