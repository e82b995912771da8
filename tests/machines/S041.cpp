/*
 * Plays machine S041, whose nine boxes spin one by one, from prepared answers. It covers wins,
 * jackpots and their meters, respins that hold some of the boxes, free games, and answers that
 * can't be shown. The usual path is a press, rests() when the boxes have stopped, celebrated()
 * where a popup is due, and then either spinsOn() for a spin the machine starts itself or
 * isPlayersTurn(). Balance, counts and meters are read from state shared by the whole game, so
 * each test sets or remembers what it compares with.
 */
#include "machines/S041/S041.h"

#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Sound.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S041/S041ReelMachine.h"
#include "machines/block/BlockReel.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

// No symbol lies here more than twice, while the wins below take at least three of a kind.
const Ints nothing{0, 1, 2, 3, 4, 0, 1, 2, 3};

struct S041Test : testing::Test {
  void open(const std::vector<std::string>& answers) {
    // One test opens a table several times. Assigning alone would build the new game while the old
    // one still existed, so the old one goes first.
    table.reset();
    table = std::make_unique<MachineGame>("S041", answers);
    root = dynamic_cast<S041*>(table->slot.get());
    set = dynamic_cast<S041ReelMachine*>(root->reelMachine.get());
    // The meters start above 0, so that a 0 found later shows which one has fallen.
    slotInfo().jackpotList.assign(6, 500);
    root->ChangeBetting(0);  // 100 coins
  }
  // IsStartSpin is false while the boxes spin and true when they are done. The condition would be
  // met at once during a running spin, so the tests wait for rests() or celebrated() first.
  bool spinsOn() {  // by itself
    return table->until([] { return !slotInfo().IsStartSpin; });
  }
  BlockReel& reel(int index) const { return dynamic_cast<BlockReel&>(*set->reels[index]); }
  // Boxes are numbered from the top left, row by row, so 4 is the middle one and 8 the last.
  Ints held() const {
    Ints held;
    for (int i = 0; i < 9; ++i) {
      if (reel(i).Hold) held.push_back(i);
    }
    return held;
  }
  Ints lit() const {
    Ints lit;
    for (int i = 0; i < 9; ++i) {
      if (reel(i).cell().IsWinSymbol()) lit.push_back(i);
    }
    return lit;
  }

  std::unique_ptr<MachineGame> table;
  engine::Ref<S041> root;
  engine::Ref<S041ReelMachine> set;
};

TEST_F(S041Test, PaysByWhatLiesInTheBoxes) {
  struct Round {
    const char* name;
    Result result;
    // For a win this is pays x 100, as 7.5 gives 750; for a jackpot, pays is in coins already.
    std::uint64_t coins;
    Ints lit;
    WinType popup = WinType::None;
    // The default of -1 equals no meter's number, so such a round expects all six to stay above 0.
    int restarted = -1;  // meter
  };
  // The lines of an answer name winning symbols and not places: 0 and 3 in "two kinds", with three
  // boxes each. Keepers light up even without paying: four of them pay nothing, yet boxes 0 to 3
  // are lit beside the three 2s. Five restart meter 4 and nine restart meter 0.
  const std::vector<Round> rounds{
      {"loss", {nothing}, 0, {}},
      {"win", {.window = {3, 3, 3, 0, 1, 0, 1, 2, 4}, .pays = 5, .lines = {3}}, 500, {0, 1, 2}},
      {"two kinds",
       {.window = {3, 3, 3, 0, 0, 0, 1, 2, 4}, .pays = 7.5, .lines = {0, 3}},
       750,
       {0, 1, 2, 3, 4, 5}},
      {"big win",
       {.window = {4, 4, 4, 4, 4, 4, 4, 4, 1}, .pays = 900, .big = 1, .lines = {4}},
       90'000,
       {0, 1, 2, 3, 4, 5, 6, 7},
       WinType::BigWin},
      {"four keepers beside a win",
       {.window = {41, 41, 41, 41, 2, 2, 2, 0, 1}, .pays = 2, .lines = {2}},
       200,
       {0, 1, 2, 3, 4, 5, 6}},
      {"five keepers",
       {.window = {41, 41, 0, 41, 2, 41, 2, 0, 41}, .pays = 70'000, .big = 1},
       70'000,
       {0, 1, 3, 5, 8},
       WinType::Symbol5Jackpot,
       4},
      {"nine keepers",
       {.window = Ints(9, 41), .pays = 900'000, .big = 3},
       900'000,
       {0, 1, 2, 3, 4, 5, 6, 7, 8},
       WinType::Symbol9Jackpot,
       0},
  };
  std::vector<std::string> answers;
  for (const Round& round : rounds) answers.push_back(spin(round.result));
  open(answers);
  for (const Round& round : rounds) {
    SCOPED_TRACE(round.name);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    // The bet has to be off the balance right after the press, before any box stops.
    EXPECT_EQ(myInfo().OldChip, before - slotInfo().TotalBet);
    ASSERT_TRUE(table->rests());
    EXPECT_EQ(slotInfo().WinTotalPayout, round.coins);
    EXPECT_EQ(lit(), round.lit);
    if (round.popup != WinType::None) {
      ASSERT_TRUE(table->celebrated());
      EXPECT_EQ(GUIManager::Instance().win_type, round.popup);
      EXPECT_EQ(GUIManager::Instance().win_chip, round.coins);
    }
    ASSERT_TRUE(table->isPlayersTurn());
    for (int meter = 0; meter < 6; ++meter) {
      // Both sides are truth values, so this also fails if a meter that fell in one round is still
      // at 0 in the next.
      EXPECT_EQ(slotInfo().jackpotList[meter] == 0, meter == round.restarted) << meter;
    }
  }
  table->game.expectNoLog("Exception");
}

// With the answer the server's meter has begun anew already.
TEST_F(S041Test, AMeterFallsOnlyWithTheCelebrationOfItsJackpot) {
  open({spin({.window = Ints(9, 41), .pays = 900'000, .big = 3, .meters = {0, 500, 500, 500, 500, 500}})});
  const std::string before = table->text("Meter0/Amount");
  table->press();
  ASSERT_TRUE(table->rests());
  // The boxes have stopped and the answer with its 0 is in, but the amount on show must wait for
  // the popup.
  EXPECT_EQ(table->text("Meter0/Amount"), before);
  ASSERT_TRUE(table->celebrated());
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_NE(table->text("Meter0/Amount"), before);
}

TEST_F(S041Test, ThereIsNothingToPressWhileTheLastKeeperShowsHimself) {
  open({spin({{0, 1, 2, 3, 4, 0, 1, 2, 41}})});
  table->press();
  // This state comes before rests(), while the 41 in box 8 is still having its moment; a press
  // must not be possible in between.
  ASSERT_TRUE(table->until([&] { return set->EqualsState(S041ReelMachine::States::ReadyResult); }));
  EXPECT_FALSE(table->part("StopButton")->activeInScene());
  EXPECT_FALSE(root->uiButton->InteractableSpinButton());
  ASSERT_TRUE(table->rests());
  EXPECT_TRUE(root->uiButton->InteractableSpinButton());
}

TEST_F(S041Test, SpinsTheOthersAgainWhileKeepersForItCome) {
  // Each new 42 brings another respin: the one in box 4 starts the first, the one in box 5 the
  // second. The third answer has no new one, so the round ends and the boxes are let go. A 41 is
  // held along with them.
  open({spin({{0, 1, 2, 3, 42, 4, 41, 1, 2}}),
        spin({.window = {3, 3, 3, 3, 42, 42, 41, 2, 4}, .pays = 5, .lines = {3}}),
        spin({{0, 1, 2, 0, 42, 42, 41, 1, 4}}), spin({nothing})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(held(), (Ints{4, 6}));
  ASSERT_TRUE(table->rests());
  EXPECT_EQ(slotInfo().WinTotalPayout, 500u);
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(held(), (Ints{4, 5, 6}));
  EXPECT_EQ(MachineGame::window(*set)[4], 42);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(held(), Ints{});
  // Only the first spin cost a bet; the two respins were free.
  EXPECT_EQ(myInfo().Chip(), before - slotInfo().TotalBet + 500);
  table->press();
  EXPECT_EQ(myInfo().OldChip, myInfo().Chip());
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S041Test, PlaysItsFreeGamesWithRespinsAmongThem) {
  // Three 43s give two free games. The 42 in the second asks for a respin, which is answered like
  // a free game but doesn't use one up, so the count stays at 0 through it.
  open({spin({.window = {43, 1, 43, 3, 0, 4, 43, 1, 2}, .games = 2}),
        freeSpin({.window = {3, 3, 3, 0, 1, 2, 1, 0, 4}, .pays = 5, .lines = {3}}),
        freeSpin({{0, 42, 2, 3, 1, 4, 0, 1, 2}}),
        freeSpin({.window = {4, 42, 4, 4, 1, 0, 0, 1, 2}, .pays = 8, .lines = {4}}), spin({nothing})});
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  EXPECT_TRUE(table->part("FreeLines")->active());
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(slotInfo().FreeGamesCount, 0);
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(held(), Ints{1});
  EXPECT_EQ(slotInfo().FreeGamesCount, 0);
  ASSERT_TRUE(table->isPlayersTurn());
  // 500 from the first game and 800 from the respin, which belongs to the total too.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 1300u);
  EXPECT_TRUE(table->part("BaseLines")->active());
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  table->game.expectNoLog("Exception");
}

TEST_F(S041Test, JackpotsLeadIntoFreeGamesAndJoinTheirTotal) {
  // The first window has only two 41s, but the three 43s count as keepers as well, which makes
  // five and a jackpot on top of the free games.
  open({spin({.window = {43, 41, 43, 3, 0, 4, 43, 1, 41}, .pays = 70'000, .big = 1, .games = 2}),
        freeSpin({.window = {41, 41, 0, 41, 2, 41, 2, 0, 41}, .pays = 60'000, .big = 1}),
        freeSpin({.window = {3, 3, 3, 0, 1, 2, 1, 0, 4}, .pays = 5, .lines = {3}}), spin({nothing})});
  const std::uint64_t before = myInfo().Chip();
  table->press();
  ASSERT_TRUE(table->celebrated());
  ASSERT_TRUE(spinsOn());
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_type, WinType::Symbol5Jackpot);
  ASSERT_TRUE(table->until([&] { return table->text("Total/Amount") == "60,000"; }));
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 60'500u);
  // 70,000 from the spin that led into the games, and 60,500 from the games: a jackpot of 60,000
  // and a win of 500.
  EXPECT_EQ(myInfo().Chip(), before - slotInfo().TotalBet + 130'500);
  table->game.expectNoLog("Exception");
}

TEST_F(S041Test, KeepersOfFreeGamesShineAloneOnceTheirWinIsCounted) {
  open({spin({.window = {43, 3, 43, 3, 3, 4, 43, 1, 2}, .pays = 5, .lines = {3}, .games = 1})});
  table->press();
  ASSERT_TRUE(table->rests());
  // While the win is shown, the 3s in boxes 1, 3 and 4 are lit together with the 43s; afterwards
  // only the 43s are.
  EXPECT_EQ(lit(), (Ints{0, 1, 2, 3, 4, 6}));
  ASSERT_TRUE(table->until([&] { return set->EqualsState(S041ReelMachine::States::FreeStart); }));
  EXPECT_EQ(lit(), (Ints{0, 2, 6}));
}

// Its answer is short of a cell, or there is none.
TEST_F(S041Test, LosesNoRespinWithoutAnswerAndPlaysNoneTwice) {
  const std::string respin = spin({{0, 1, 2, 3, 42, 4, 41, 1, 2}}), loss = spin({nothing});
  struct Case {
    // Only a pointer is kept, so the string it comes from has to outlive the loop, as isShort
    // does.
    const char* answer;
    bool wasPlayed;
  };
  const std::string isShort = spin({{0, 1, 2, 3, 42, 4, 41, 1}});
  // An answer of eight symbols counts as played: the boxes are let go and the next press costs a
  // new bet. With "0" the respin is still owed, so the boxes stay held and the next press plays it
  // for nothing.
  for (const Case& one : {Case{isShort.c_str(), true}, Case{"0", false}}) {
    SCOPED_TRACE(one.answer);
    open({respin, one.answer, loss, loss});
    table->press();
    ASSERT_TRUE(table->rests());
    ASSERT_TRUE(table->until([&] { return *Slot::JsonDataLine == 2; }));
    ASSERT_TRUE(table->until([&] { return root->uiButton->InteractableSpinButton(); }));
    EXPECT_EQ(held().empty(), one.wasPlayed);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    EXPECT_EQ(myInfo().OldChip, one.wasPlayed ? before - slotInfo().TotalBet : before);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_EQ(held(), Ints{});
  }
}

TEST_F(S041Test, ARespinWaitsForAPressWhereAutoPlayEndsForLackOfCoins) {
  open({spin({{0, 1, 2, 3, 42, 4, 41, 1, 2}}), spin({nothing}), spin({nothing})});
  // Enough for one bet, after which 10 coins remain. Auto play can't go on with that, though a
  // respin is still due.
  myInfo().Chip(slotInfo().TotalBet + 10);
  table->hold("SpinButton", 1.2f);
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(table->until([] { return !slotInfo().IsAutoPlay; }));
  table->game.run(1);
  GUIManager::Instance().HidePopup(true);
  table->game.run(5);
  // With the popup gone and time passed, the respin has neither started by itself nor been lost.
  EXPECT_EQ(held(), (Ints{4, 6}));
  table->press();
  EXPECT_FALSE(slotInfo().IsStartSpin);
  // The respin took nothing from the 10 coins.
  EXPECT_EQ(myInfo().Chip(), 10u);
  ASSERT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(held(), Ints{});
}

TEST_F(S041Test, FreeGamesGoOnAfterARespinThatCantBeShown) {
  // The third answer has two symbols instead of nine. The respin is given up, but the second free
  // game it interrupted the way to must still be there.
  open({spin({.window = {43, 1, 43, 3, 0, 4, 43, 1, 2}, .games = 2}),
        freeSpin({{0, 42, 2, 3, 1, 4, 0, 1, 2}}), freeSpin({{0, 42}}), freeSpin({nothing}), spin({nothing})});
  table->press();
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(spinsOn());
  ASSERT_TRUE(table->rests());
  ASSERT_TRUE(table->until([&] { return held().size() == 1; }));
  ASSERT_TRUE(table->until([&] { return held().empty() && root->uiButton->InteractableSpinButton(); }));
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);
  table->game.run(3);
  EXPECT_EQ(slotInfo().FreeGamesCount, 1);  // the player starts it
  // Free games remain, so the bet can't be changed although the machine waits for a press.
  EXPECT_FALSE(root->uiButton->arrInfoButton.at(UIButton::Bet)->interactable);
  table->press();
  EXPECT_EQ(slotInfo().FreeGamesCount, 0);
  ASSERT_TRUE(table->isPlayersTurn());
}

TEST_F(S041Test, EachBoxRestsOnItsSymbolHoweverItStops) {
  // Four ways to stop: by itself, by the stop button at frame 40, with long frames of 0.1, and as
  // a respin with boxes 0 and 8 held. The 42s of the third answer start the fourth spin, so it
  // gets no press.
  open({spin({nothing}), spin({nothing}), spin({{42, 1, 2, 3, 4, 0, 1, 2, 42}}),
        spin({{42, 2, 2, 3, 0, 0, 1, 1, 42}})});
  for (int round = 0; round < 4; ++round) {
    SCOPED_TRACE(fmt::format("round {}", round));
    if (round < 3) table->press();
    if (round == 3) {
      ASSERT_TRUE(spinsOn());
    }
    // The frames are counted here instead of using until(), to press at a given frame and to
    // choose the frame's length. The limit of 900 keeps a spin that never ends from hanging the
    // test.
    for (int frames = 0; !slotInfo().IsStartSpin && frames < 900; ++frames) {
      if (round == 1 && frames == 40) table->press("StopButton");
      table->game.frame(round == 2 ? 0.1f : 1 / 60.0f);
    }
    EXPECT_EQ(MachineGame::window(*set), set->spinInfo.symbolList);
    for (int i = 0; i < 9; ++i) {
      EXPECT_FLOAT_EQ(reel(i).cell().object().position().y, 0);
      EXPECT_FLOAT_EQ(reel(i).object().position().y, 1);
      // Columns lie 204 apart and rows 196, with box 4 at the centre. Box 6, for example, gives x
      // = (0 - 1) x 204 = -204 and y = (1 - 2) x 196 = -196.
      EXPECT_FLOAT_EQ(reel(i).object().child(0)->position().x, static_cast<float>(i % 3 - 1) * 204);
      EXPECT_FLOAT_EQ(reel(i).object().child(0)->position().y, static_cast<float>(1 - i / 3) * 196);
    }
    // After the third round the machine goes straight on to its respin, which waiting for the
    // player's turn would play to the end.
    if (round < 2) {
      ASSERT_TRUE(table->isPlayersTurn());
    }
  }
}

TEST_F(S041Test, HoldsEveryOtherBoxOnceTwoKeepersOfFreeGamesAreDown) {
  // Two 43s in the first answer leave hope for a third; the single one in the second doesn't.
  open({spin({{43, 1, 43, 3, 0, 4, 1, 0, 2}}), spin({{43, 1, 0, 3, 0, 4, 1, 0, 2}})});
  int suspense = 0;  // one piece, however many boxes it holds
  engine::SoundDevice::listen([&](const engine::SoundDevice::Entry& entry) {
    suspense += entry.operation == "play" && entry.name == "se_rainbow";
  });
  table->frameTime = 1 / 60.0f;
  for (const bool hopes : {true, false}) {
    table->press();
    const auto isLit = [&] { return table->part("Base4")->get<engine::Animator>()->getBool("IsRainbow"); };
    // The wait also ends when the spin does, so that the hopeless round needn't time out; isLit()
    // is asked again to tell the two apart.
    EXPECT_EQ(table->until([&] { return isLit() || slotInfo().IsStartSpin; }) && isLit(), hopes);
    table->game.run(1);
    EXPECT_EQ(reel(4).isSpinning, hopes);
    ASSERT_TRUE(table->isPlayersTurn());
    EXPECT_FALSE(isLit());
    // Still 1 after the second round, as that one adds no sound of its own.
    EXPECT_EQ(suspense, 1);
  }
  engine::SoundDevice::listen({});
}

}  // namespace
}  // namespace tessarine
