#include "machines/S053/S053.h"

#include <gmock/gmock.h>

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S053/S053ReelMachine.h"
#include "machines/block/BlockReel.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

const Ints dark(9, 0), threeFree{21, 0, 0, 0, 21, 0, 0, 0, 21};

struct S053Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>("S053", answers);
    root = dynamic_cast<S053*>(table->slot.get());
    set = dynamic_cast<S053ReelMachine*>(root->reelMachine.get());
    root->ChangeBetting(0);  // 100 coins
  }
  bool spinsOn() {  // by itself
    return table->until([] { return !slotInfo().IsStartSpin; });
  }
  bool nextResult() { return spinsOn() && table->rests(); }
  BlockReel& reel(int index) const { return dynamic_cast<BlockReel&>(*set->reels[index]); }
  template <class F>
  Ints those(F&& holds) const {
    Ints list;
    for (int i = 0; i < 9; ++i) {
      if (holds(reel(i))) list.push_back(i);
    }
    return list;
  }
  Ints held() const {
    return those([](const BlockReel& reel) { return reel.Hold; });
  }
  Ints lit() const {
    return those([](const BlockReel& reel) { return reel.cell().Equals(Symbol::States::Win); });
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S053> root;
  engine::Ref<S053ReelMachine> set;
};

TEST_F(S053Test, LightsWhatPaysInTheBaseGame) {
  open({spin({{0, 21, 0, 0, 0, 0, 21, 0, 0}}), spin({{0, 1, 0, 2, 0, 0, 21, 0, 0}, 22}),
        spin({.window = {8, 8, 8, 0, 0, 0, 0, 0, 0}, .pays = 900, .big = 1})});
  for (const auto& [coins, cells] : std::vector<std::pair<int, Ints>>{{0, {}}, {2200, {1, 3}}}) {
    const std::uint64_t before = myInfo().Chip();
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(lit(), cells);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(myInfo().Chip(), before - slotInfo().TotalBet + static_cast<std::uint64_t>(coins));
    EXPECT_EQ(held(), Ints{});
  }
  table->press();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 90'000u);
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

// Wins of 4, 3 and nothing are one series. One more game and two more come in it, and it uses up one.
TEST_F(S053Test, PaysASeriesOnceWhenItIsOver) {
  open({spin({.window = {21, 1, 0, 0, 21, 0, 0, 0, 21}, .pays = 5, .games = 2}),
        freeSpin({{24, 5, 0, 0, 25, 0, 0, 0, 0}, 4}), freeSpin({{24, 5, 0, 0, 25, 0, 0, 2, 0}, 3}),
        freeSpin({{24, 5, 0, 0, 25, 0, 0, 2, 0}}), freeSpin({dark}), freeSpin({dark}), freeSpin({dark}),
        freeSpin({dark}), spin({dark})});
  table->press();
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(lit(), Ints{1});  // its own win comes first
  ASSERT_TRUE(nextResult());
  EXPECT_TRUE(table->part("FreeLines")->active());
  EXPECT_EQ(slotInfo().FreeGamesCount, 4);
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(held(), (Ints{0, 1, 4}));
  EXPECT_FALSE(reel(1).isSpinning);
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(held(), (Ints{0, 1, 4, 7}));
  EXPECT_EQ(table->text("Feast/Total"), "0");
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(table->until([&] { return held().empty(); }));
  ASSERT_TRUE(table->until([&] { return table->text("Feast/Total") == "700"; }));
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(slotInfo().FreeGamesCount, 3);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 700u);
  EXPECT_TRUE(table->part("BaseLines")->active());
  EXPECT_TRUE(table->part("Feast")->active());  // their total can still be read
  table->press();
  EXPECT_FALSE(table->part("Feast")->active());
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S053Test, ASeriesIsOverWhenAllLanternsAreLit) {
  open({spin({.window = threeFree, .games = 2}), freeSpin({{21, 5, 5, 5, 5, 5, 5, 5, 0}, 4}),
        freeSpin({{21, 5, 5, 5, 5, 5, 5, 5, 24}, 2}), freeSpin({dark}), freeSpin({dark}), spin({dark})});
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(nextResult());
  ASSERT_TRUE(nextResult());  // of one reel
  ASSERT_TRUE(table->until([&] { return held().empty(); }));
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 600u);
}

TEST_F(S053Test, ATapOnAPopupCountsOnce) {
  open({spin({.window = threeFree, .games = 1}), freeSpin({{0, 5, 0, 0, 0, 0, 0, 0, 0}, 4}),
        freeSpin({{0, 5, 0, 0, 0, 0, 0, 0, 0}}), spin({dark})});
  table->press();
  for (const char* popup : {"FreeGames", "ReSpin"}) {
    SCOPED_TRACE(popup);
    ASSERT_TRUE(table->until([&] { return table->part(popup)->activeInScene(); }));
    table->game.run(0.5f);
    const auto button = table->part(popup);
    table->press(*button);
    table->press(*button);
    ASSERT_TRUE(spinsOn());
    EXPECT_FALSE(button->activeInScene());
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(MachineGame::window(*set), set->spinInfo.symbolList);
  }
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 400u);
}

// Its answer is short of a cell, or there is none.
TEST_F(S053Test, FreeGamesGoOnAfterARespinWithoutAnAnswer) {
  const Ints first{0, 5, 0, 0, 25, 0, 0, 0, 0};  // which may still lie there
  for (const auto& [broken, wasPlayed] :
       {std::pair(freeSpin({{0, 5, 0, 0, 25, 0, 0, 0}}), true), std::pair(std::string("0"), false)}) {
    SCOPED_TRACE(broken);
    table.reset();
    open({spin({.window = threeFree, .games = 2}), freeSpin({first, 4}), broken, freeSpin({first}),
          freeSpin({wasPlayed ? first : dark}), freeSpin({dark}), freeSpin({dark}), freeSpin({dark}),
          freeSpin({dark}), spin({dark})});
    table->press();
    ASSERT_TRUE(table->rests());
    ASSERT_TRUE(nextResult());
    ASSERT_TRUE(table->until([] { return *Slot::JsonDataLine == 3; }));
    EXPECT_EQ(held(), (Ints{1, 4}));
    ASSERT_TRUE(table->until([] { return *Slot::JsonDataLine == 4; }));
    EXPECT_EQ(slotInfo().FreeGamesCount, wasPlayed ? 2 : 3);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(held(), Ints{});
    EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 400u);
  }
}

TEST_F(S053Test, ReelsRestOnTheirSymbolsHoweverTheyStop) {
  const Ints window{0, 1, 2, 3, 4, 5, 6, 7, 8};
  open({spin({window}), spin({window})});
  for (const bool isStopped : {false, true}) {
    table->press();
    for (int frames = 0; !slotInfo().IsStartSpin && frames < 900; ++frames) {
      if (isStopped && frames == 40) table->press("StopButton");
      table->game.frame(1 / 60.0f);
    }
    EXPECT_EQ(MachineGame::window(*set), window);
    for (int i = 0; i < 9; ++i) {
      EXPECT_FLOAT_EQ(reel(i).cell().object().position().y, 0);
      EXPECT_FLOAT_EQ(reel(i).object().position().y, 0);
    }
    ASSERT_TRUE(table->isPlayersTurn());
  }
}

}  // namespace
}  // namespace tessarine
