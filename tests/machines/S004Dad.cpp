
/*
 * Plays the dad's bonus game, number 5, in which trees turn whole reels wild. Tests lay down the
 * game's spins with pickBrings() before plays() starts it, then watch reels and trees frame by
 * frame or wait for the sum that the game has paid. Keys are fed to the engine directly and stay
 * down until they are fed as released.
 */
#include "engine/Input.h"

#include "foundation/Debug.h"
#include "machines/S004Game.h"
#include "slot/Reel.h"
#include "slot/SymbolType.h"

namespace tessarine {
namespace {

struct S004Dad : S004Game {
  static constexpr int game = 5;
  static Result felled(const Ints& wilds, int pays = 0) {
    Ints window{-1, 0, -1, 3, -1, 3, -1, 4, -1};
    for (const int reel : wilds) {
      // Fills all three rows of a reel: felled({1}) leaves 3, wild, 3 in the middle row.
      for (int row = 0; row < 3; ++row) window[row * 3 + reel] = SymbolType::Wild;
    }
    return {.window = window, .pays = pays, .lines = pays ? Ints{1} : Ints{}};
  }
};

// Trees fall from the left, and their reels stop first. Four spins are played, whatever else is there.
TEST_F(S004Dad, FellsTheTreesOfItsWilds) {
  struct Spin {
    Ints wilds, order;
  };
  const std::vector<Spin> spins{{{0, 2}, {0, 2, 1}}, {{1, 2}, {1, 2, 0}}, {{2}, {2, 0, 1}}, {{1}, {1, 0, 2}}};
  open({bonus(game), spin({})});
  // Five spins are laid down but four are played, so the 500 is never paid: (7 + 20) * 100 = 2700.
  table->pickBrings(
      {.spins = {felled({0, 2}, 7), felled({1, 2}), felled({2}, 20), felled({1}), felled({0, 1, 2}, 500)}});
  ASSERT_TRUE(plays());
  for (const Spin& spin : spins) {
    SCOPED_TRACE(fmt::format("{}", fmt::join(spin.wilds, "")));
    // Without this wait the reels still at rest from the spin before would be noted as stopped at
    // once.
    ASSERT_TRUE(table->until([&] { return reels().reels[0]->isSpinning; }));
    Ints stopped, fell;
    table->until([&] {
      for (int reel = 0; reel < 3; ++reel) {
        // Adds a reel when it is first seen, so each list keeps the order of events without
        // repeats.
        const auto see = [reel](Ints& list, bool now) {
          if (now && std::find(list.begin(), list.end(), reel) == list.end()) list.push_back(reel);
        };
        see(stopped, !reels().reels[reel]->isSpinning);
        see(fell, table->part(fmt::format("WoodWild{}/Word", reel + 1))->activeInScene());
      }
      return stopped.size() == 3;
    });
    EXPECT_EQ(stopped, spin.order);
    EXPECT_EQ(fell, spin.wilds);
  }
  ASSERT_TRUE(isOver());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 2700u);
  table->game.expectNoErrors();
}

TEST_F(S004Dad, PaysEverySpinThereIsAlsoWithoutATreeAndToOneInAHurry) {
  open({bonus(game)});
  table->pickBrings({.spins = {felled({}, 7), felled({0}, 20)}});
  ASSERT_TRUE(plays());
  engine::Input::feedKey(engine::Key::Space, true);  // skips the counting
  EXPECT_TRUE(table->until([&] { return root->BonusGame(game)->GameTotalPay == 2700; }, 20));
  engine::Input::feedKey(engine::Key::Space, false);
  EXPECT_TRUE(isOver());
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(root->bonusWinChip, 2700u);
  table->game.expectNoErrors();
}

TEST_F(S004Dad, OnlyDevelopersAskForHisSpinsAnew) {
  for (const bool isDeveloper : {false, true}) {
    SCOPED_TRACE(isDeveloper);
    open({bonus(game)});
    table->pickBrings({.spins = {felled({0}), felled({1})}});
    Debug::ToggleShowDebugMessages(isDeveloper);
    ASSERT_TRUE(plays());
    engine::Input::feedKey(engine::Key::Y, true);
    const auto asked = [&] { return table->game.countRequests("slot_pick.php"); };
    // The game itself asks once, so a second request comes from the key. For others the wait has
    // to run out.
    EXPECT_EQ(table->until([&] { return asked() > 1; }, 12), isDeveloper);
    engine::Input::feedKey(engine::Key::Y, false);
    EXPECT_TRUE(isOver());
    EXPECT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
