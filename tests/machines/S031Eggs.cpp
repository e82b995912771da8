#include <gtest/gtest.h>

#include "engine/Animation.h"

#include "foundation/MyInfo.h"
#include "machines/MachineGame.h"
#include "machines/S031/LineLock.h"
#include "machines/S031/S031.h"
#include "machines/S031/S031BonusGame.h"
#include "machines/S031/S031EggItem.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;

struct Landing {
  Ints eggs, rows;  // and their codes
};

const std::string loss =
    R"({"EC":0,"DV":0,"SB":[0,1,2,3,4,5,6,7,0,1,2,3,4,5,6],"WL":[],"LC":[],"JC":[0,0,0,0,0],"VXP":[0,100],"BWKD":0})";

// So many eggs, worth 10 each.
std::string eggs(int count) {
  Ints window{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6};
  std::fill_n(window.begin(), count, -10);
  return fmt::format(R"({{"EC":0,"DV":0,"SB":[{}],"WL":[],"LC":[],"JC":[0,0,0,0,0],"VXP":[0,100],"BWKD":0}})",
                     fmt::join(window, ","));
}

struct S031EggsTest : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S031", answers);
    slotInfo().baseJackpotList = {50'000, 10'000, 2505, 755, 255};
    root = dynamic_cast<S031*>(table->slot.get());
    nest = root->BonusGame;
    root->ChangeBetting(0);  // 100 coins a line
  }
  void land(const std::vector<Landing>& spins, int kind = 0, float seconds = 0) {
    std::string records;
    for (const auto& [eggs, rows] : spins) {
      records += fmt::format(R"({}{{"DV":0,"MT":0,"SB":[{}],"WL":[{}]}})", records.empty() ? "" : ",",
                             fmt::join(eggs, ","), fmt::join(rows, ","));
    }
    table->game.forget("slot_pick.php");
    table->game.answer(
        "slot_pick.php",
        {fmt::format(R"({{"EC":0,"PK":[{}],"CH":5000000,"BWKD":{}}})", records, kind), seconds});
  }
  bool until(S031BonusGame::States state) {
    return table->until([&] { return nest->EqualsState(state); }, 200);
  }
  int lying() const {
    int count = 0;
    for (const auto& egg : table->part("EggPos")->all<S031EggItem>()) count += egg->object().activeInScene();
    return count;
  }
  std::unique_ptr<MachineGame> table;
  engine::Ref<S031> root;
  engine::Ref<S031BonusGame> nest;
};

TEST_F(S031EggsTest, PaysTheEggsOfOpenRows) {
  struct Case {
    const char* name;
    int first;  // eggs on the reels
    std::vector<Landing> spins;
    std::uint64_t coins;
    WinType jackpot = WinType::None;
  };
  const std::vector<Case> cases{
      {"nothing new", 5, {{}, {}, {}}, 5000},
      {"three more spins for each that counts",
       5,
       {{}, {}, {{-20}, {3}}, {}, {}, {{-50}, {1}}, {}, {}, {}},
       12'000},
      {"those behind a lock don't count", 5, {{{-100, -100}, {5, 6}}, {}, {}}, 5000},
      {"until it opens", 7, {{{-20, -20}, {4, 5}}, {{-10}, {3}}, {}, {}, {}}, 7000 + 1000 + 2000},
      {"a maxi egg", 5, {{{-2505, -2505}, {3, 3}}, {}, {}, {}}, 5000 + 2 * 250'500},
      {"all",
       15,
       {{{-10, -10, -10, -10, -10}, {4, 4, 4, 4, 4}},
        {{-10, -10, -10, -10, -10}, {5, 5, 5, 5, 5}},
        {{-10, -10, -10, -10, -10}, {6, 6, 6, 6, 6}}},
       30'000 + 5'000'000,
       WinType::GrandJackpot},
  };
  std::vector<std::string> answers;
  for (const Case& one : cases) answers.push_back(eggs(one.first));
  open(answers);
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    land(one.spins);
    table->press("SpinButton");
    if (one.jackpot != WinType::None) {
      ASSERT_TRUE(table->until([&] { return bool(GUIManager::Instance().ActionWinPopupClose); }, 200));
      EXPECT_EQ(GUIManager::Instance().win_type, one.jackpot);
      ASSERT_TRUE(table->celebrated());
    }
    ASSERT_TRUE(until(S031BonusGame::States::End));
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, one.coins);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(lying(), 0);
    EXPECT_EQ(root->GamePlayMode->state(), "sleep");
  }
  table->game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
