#pragma once
#include <gtest/gtest.h>
#include <memory>

#include "machines/MachineGame.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "slot/SlotInfo.h"

namespace tessarine {

// Candy Forest with written answers: a spin whose candies lead to a bonus game, and what its pick tells.
//
//   open({bonus(3)});
//   picks({record(window, 10, {1}), record(window)});
//   ASSERT_TRUE(plays());
//   ASSERT_TRUE(table->isPlayersTurn());
struct S004Game : testing::Test {
  using Ints = std::vector<int>;
  static inline const Ints losing{-1, 2, -1, 1, -1, 3, -1, 0, -1},
      lineOfThree{-1, -1, -1, 3, 3, 3, -1, -1, -1};

  static std::string answer(const Ints& window, int dividend = 0, const Ints& lines = {},
                            const std::string& more = R"("CD":[0,0,0,0,0,0,0,0,0],"BG":0,"FC":0)") {
    return fmt::format(
        R"({{"EC":0,"DV":{},"SB":[{}],"WL":[{}],{},"LC":[],"JC":[0],"VXP":[0,100],"BWKD":{}}})", dividend,
        fmt::join(window, ","), fmt::join(lines, ","), more, dividend ? 0 : -1);
  }
  static std::string bonus(int number, int games = 0) {
    return answer(losing, 0, {}, fmt::format(R"("CD":[0,1,0,1,0,1,0,0,0],"BG":{},"FC":{})", number, games));
  }
  static std::string record(const Ints& window, int dividend = 0, const Ints& lines = {},
                            int multiplier = 1) {
    return fmt::format(R"({{"DV":{},"MT":{},"SB":[{}],"WL":[{}]}})", dividend, multiplier,
                       fmt::join(window, ","), fmt::join(lines, ","));
  }

  void open(const std::vector<std::string>& answers) {
    table.reset();  // there is one game at a time
    table = std::make_unique<MachineGame>("S004", answers);
    root = dynamic_cast<S004*>(table->slot.get());
    root->ChangeBetting(0);  // 100 coins a line
  }
  // `values` are those of the boards and bubbles; `kind` is the class of the win.
  void picks(const std::vector<std::string>& records, const Ints& values = {}, int kind = 0) {
    table->game.forget("slot_pick.php");
    table->game.answer("slot_pick.php",
                       {fmt::format(R"({{"EC":0,"PK":[{}],"PL":[{}],"CH":5000000,"BWKD":{}}})",
                                    fmt::join(records, ","), fmt::join(values, ","), kind)});
  }
  S004ReelMachine& reels() const { return root->reels(); }
  // Spins, until the curtain has opened on the game.
  bool plays() {
    table->press("SpinButton");
    return table->until([&] { return reels().EqualsState(S004ReelMachine::States::BonusGameUpdate); }, 60);
  }
  bool isOver() {
    return table->until([] { return !slotInfo().IsRemainBonusGames(); }, 200);
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S004> root;
};

}  // namespace tessarine
