#pragma once
#include <gtest/gtest.h>
#include <memory>

#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// Candy Forest with written answers: a spin whose candies lead to a bonus game, and what its pick tells.
//
//   open({bonus(3)});
//   table->pickBrings({.spins = {{.window = window, .pays = 10, .lines = {1}}}});
//   ASSERT_TRUE(plays());
//   ASSERT_TRUE(table->isPlayersTurn());
struct S004Game : testing::Test {
  static inline const Ints losing{-1, 2, -1, 1, -1, 3, -1, 0, -1},
      lineOfThree{-1, -1, -1, 3, 3, 3, -1, -1, -1};

  // Every cell may hold a candy.
  static std::string spin(Result result) {
    if (result.window.empty()) result.window = losing;
    if (result.items.empty()) result.items.resize(9);
    return tessarine::spin(result);
  }
  static std::string bonus(int number, int games = 0) {
    return spin({.games = games, .feature = number, .items = {0, 1, 0, 1, 0, 1, 0, 0, 0}});
  }

  void open(const std::vector<std::string>& answers) {
    table.reset();  // there is one game at a time
    table = std::make_unique<MachineGame>("S004", answers);
    root = dynamic_cast<S004*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  S004ReelMachine& reels() const { return root->reels(); }
  // Spins, until the curtain has opened on the game.
  bool plays() {
    table->press();
    return table->until([&] { return reels().EqualsState(S004ReelMachine::States::BonusGameUpdate); }, 60);
  }
  bool isOver() {
    return table->until([] { return !slotInfo().IsRemainBonusGames(); }, 200);
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S004> root;
};

}  // namespace tessarine
