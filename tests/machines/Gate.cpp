/*
 * Plays paid rounds, auto-play, free games and failed answers on S002 and S022 and checks chips,
 * lights, texts and the return of the spin button. Each test hands open() a list of answers that
 * the spins use up in order, presses, and waits until the table has come to the wanted point. Paid
 * spins land on the main set, while an answer made by freeGame() carries one window and one payout
 * for each of three side sets. Tests that need an outcome no prepared answer can give switch to
 * requests or call the error handler themselves.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Device.h"

#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S002/S002ReelMachineBig.h"
#include "machines/gate/GateBigReelMachine.h"
#include "machines/gate/GateFreeGames.h"
#include "machines/gate/GateReelMachine.h"
#include "machines/gate/GateSlot.h"
#include "protocol/IWebResponse.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/PayLinesPool.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"

// S002 and S022: the same rounds on two machines that differ in a record.
namespace tessarine {
namespace {

using SetStates = GateReelMachine::States;

// Three rows of five reels: 21 lands on reel 0 in the top row, on reel 2 in the middle one and on
// reel 4 in the bottom one.
const Ints freeWindow{21, 1, 2, 4, 5, 0, 6, 21, 6, 7, 1, 2, 4, 5, 21};
const Ints jackpotWindow{23, 1, 23, 4, 23, 0, 23, 4, 23, 7, 1, 2, 0, 5, 6};
// Reels 1 to 3 are filled with 4, and the 4 at the left makes the top row four alike. The losing
// window below differs in just that cell, which leaves reel 0 without a 4.
const Ints wonFree{4, 4, 4, 4, 5, 1, 4, 4, 4, 6, 2, 4, 4, 4, 7};
const Ints lostFree{0, 4, 4, 4, 5, 1, 4, 4, 4, 6, 2, 4, 4, 4, 7};

// Of three reel sets: what each pays.
std::string freeGame(const Ints& pays) {
  Result game;
  // Zero picks the losing window: {10, 0, 20} gives a won, a lost and a won set.
  for (const int won : pays) game.sets.push_back({won ? wonFree : lostFree, won});
  return freeSpin(game);
}

const std::string loss = spin({lossWindow});

class GateTest : public testing::TestWithParam<const char*> {
 protected:
  // Has to come first in a test: table is null before it, and root and main refer to the machine
  // that is built here.
  void open(const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>(GetParam(), answers);
    root = dynamic_cast<GateSlot*>(table->slot.get());
    main = dynamic_cast<GateReelMachine*>(root->reelMachine.get());
  }
  bool rests() { return table->rests(); }
  bool celebrated() { return table->celebrated(); }
  bool isPlayersTurn() { return table->isPlayersTurn(); }
  static Ints window(const ReelMachine& set) { return MachineGame::window(set); }

  std::unique_ptr<MachineGame> table;
  engine::Ref<GateSlot> root;
  engine::Ref<GateReelMachine> main;
};

TEST_P(GateTest, PlaysEveryKindOfRoundAndGivesTheSpinButtonBack) {
  // Six presses use eight answers, because the free round takes its own spin and two free games.
  open({loss, spin({lineWindow, 5}), spin({.window = lineWindow, .pays = 100, .big = 1}),
        spin({freeWindow, 2}), freeGame({160, 0, 0}), freeGame({0, 0, 0}),
        spin({.window = jackpotWindow, .pays = 500000, .big = 1}), loss});
  const std::uint64_t bet = slotInfo().TotalBet;
  EXPECT_EQ(bet, 25 * slotInfo().Bet);
  for (const char* round : {"loss", "line", "big", "free", "jackpot", "loss"}) {
    SCOPED_TRACE(round);
    const std::uint64_t before = myInfo().Chip();
    table->press();
    EXPECT_EQ(myInfo().OldChip, before - bet);
    ASSERT_TRUE(rests());
    // These two answers carry big = 1, so their celebration has to be over before the turn can
    // return.
    if (round == std::string("big") || round == std::string("jackpot")) {
      ASSERT_TRUE(celebrated());
    }
    ASSERT_TRUE(isPlayersTurn());
  }
  EXPECT_EQ(*Slot::JsonDataLine, 8);
  table->game.expectNoLog("Exception");
}

// The word of the lost connection takes the celebration's place.
TEST_P(GateTest, GoesOnAfterABigWinThatNobodyCouldCelebrate) {
  open({spin({.window = lineWindow, .pays = 100, .big = 1}), loss});
  table->press();
  // Cut only after the press, with the round under way. The answer has big = 1, but no celebration
  // is awaited below.
  engine::Device::facts().online = false;
  ASSERT_TRUE(rests());
  EXPECT_TRUE(isPlayersTurn());
}

TEST_P(GateTest, AStopWaitsForNoFreeGames) {
  open({spin({freeWindow, 5})});
  table->press();
  // Half a second of turning, 30 frames of 1/60, before the stop is pressed.
  for (int i = 0; i < 30; ++i) table->game.frame(1 / 60.0f);
  table->press("StopButton");
  // The short limit is the point: the stop must not be held up by the five free games that this
  // window wins.
  EXPECT_TRUE(table->until([] { return slotInfo().IsStartSpin; }, 2));
  EXPECT_EQ(window(*main), freeWindow);
  table->game.expectNoLog("assetName=se_line");
}

TEST_P(GateTest, ShowsAWinThatTheClientFindsNoLineFor) {
  open({spin({lossWindow, 7}), loss});
  table->press();
  ASSERT_TRUE(rests());
  EXPECT_TRUE(table->until([&] { return root->isWin; }, 1));
  EXPECT_TRUE(isPlayersTurn());
  // The amount follows from the answer's 7 alone, at a Bet of 200, and is still shown when the
  // turn has returned.
  EXPECT_EQ(table->text("SingleLineText/Text"), "YOU WON! 1,400");
}

TEST_P(GateTest, DrawsWinningLinesInFrontOfTheCells) {
  open({});
  std::vector<ReelMachine*> sets{main.get()};
  for (const auto& side : root->arrReelMachines) {
    // No spin is played here, so the side sets' lines are created by hand before their depth is
    // read.
    side->CreatePayLines();
    sets.push_back(side.get());
  }
  for (const ReelMachine* set : sets) {
    const float depth = set->payLinesPool->object().worldPosition().z;
    EXPECT_NEAR(depth, 2, 1e-4) << "behind the gate and all else that comes before the reels";
    // The smaller z is the nearer one, so the lines have to lie below the depth of the cells.
    EXPECT_LT(depth, set->reels.front()->GetStopSymbol(0)->object().worldPosition().z);
  }
}

TEST_P(GateTest, CyclesThroughWinningLinesUntilTheNextSpin) {
  // The 3s fill reels 0 to 2 in the top and the middle row. That makes two lines of 1,000,
  // together the 10 * 200 that the answer pays.
  open({spin({{3, 3, 3, 4, 5, 3, 3, 3, 6, 7, 1, 2, 4, 5, 0}, 10}), loss});
  table->press();
  for (const char* line : {"YOU WON! 2,000", "1Line 1,000", "2Line 1,000"}) {
    EXPECT_TRUE(table->until([&] { return table->text("SingleLineText/Text") == line; })) << line;
  }
  // The sum comes a second time, so the display starts over after the last line.
  EXPECT_TRUE(table->until([&] { return table->text("SingleLineText/Text") == "YOU WON! 2,000"; }));
  table->press();
  EXPECT_TRUE(main->EqualsState(SetStates::Spin));
}

// ---- auto-play ----

TEST_P(GateTest, StartsAutoPlayOnlyWhenTheButtonIsHeldForASecond) {
  open(std::vector<std::string>(20, loss));
  table->hold("SpinButton", 0.875f);
  ASSERT_TRUE(isPlayersTurn());
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  // Read after the short hold, so that the comparison below sees only what auto-play has spent.
  const std::uint64_t balance = myInfo().Chip();
  table->hold("SpinButton", 1.25f);
  EXPECT_TRUE(slotInfo().IsAutoPlay);
  table->game.run(10);
  EXPECT_GT(*Slot::JsonDataLine, 2);
  EXPECT_LT(myInfo().Chip(), balance - slotInfo().TotalBet);  // more than one spin
}

TEST_P(GateTest, EndsAutoPlayWhenACoinIsMissingForTheNextBet) {
  open({loss});
  // Enough for one bet, and one coin short of the second: with a total bet of 5,000 the balance
  // goes from 9,999 to 4,999, where auto-play has to end without touching it.
  myInfo().Chip(2 * slotInfo().TotalBet - 1);
  table->hold("SpinButton", 1.25f);
  ASSERT_TRUE(table->until([] { return !slotInfo().IsAutoPlay; }));
  EXPECT_EQ(myInfo().Chip(), slotInfo().TotalBet - 1);
  table->game.expectLog("AllinBonus");
  EXPECT_TRUE(table->part("SpinButton")->active());
}

// Between two spins, too: after a celebration more than a second passes before the next one.
TEST_P(GateTest, AutoPlayThatWasEndedTakesNoFurtherBet) {
  open({spin({.window = lineWindow, .pays = 100, .big = 1}), loss, loss});
  table->hold("SpinButton", 1.25f);
  ASSERT_TRUE(celebrated());
  // In this state the next automatic spin is still waiting for its delay, so the button must be
  // able to call it off.
  ASSERT_TRUE(table->until([&] { return root->EqualsState(GateSlot::States::DelayAuto); }));
  table->press("AutoButton");
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  table->game.run(10);
  // Only the big win was taken; the next answer is left for the press at the end.
  EXPECT_EQ(*Slot::JsonDataLine, 1);
  EXPECT_FALSE(GUIManager::Instance().ActionWinPopupClose) << "celebrated again";
  EXPECT_TRUE(root->EqualsState(GateSlot::States::None));
  table->press();
  EXPECT_TRUE(isPlayersTurn());
}

// ---- trouble ----

TEST_P(GateTest, ALevelUpIsCelebratedAlsoWhenItsRoundCantBeShown) {
  // Three symbols can't fill a window of fifteen, so the answer is refused, yet its level-up has
  // to get through.
  open({spin({.window = {1, 2, 3}, .levelUps = {500}}), loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsResponseError; }));
  table->game.run(1);
  table->game.expectLog("Popup Insert - UserLvUp");
}

TEST_P(GateTest, ARepeatedRequestTakesOneBetAndNoOtherSpinStartsBesideIt) {
  open({loss, loss});
  // Without local answers nothing lands this spin; its outcomes are handed in below by direct
  // calls, first Error and then Retry.
  Slot::dicLocalSymbol->clear();
  table->press();
  table->game.run(1);
  const std::uint64_t balance = myInfo().Chip();
  slotInfo().IsAutoPlay = true;
  root->OnSpinResponseError(ResponseType::Error);
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  EXPECT_TRUE(main->IsStoppedAllReels());
  // After the error a spin may start again. The retry takes that permission back, because the
  // repeated request is itself the running spin.
  EXPECT_TRUE(slotInfo().IsStartSpin);
  root->OnSpinResponseError(ResponseType::Retry);
  EXPECT_FALSE(slotInfo().IsStartSpin);
  table->game.run(1);
  table->press();
  EXPECT_FALSE(main->IsStoppedAllReels());
  // One bet below the balance. Had the press during the retry started a spin of its own, a second
  // bet would be missing too.
  EXPECT_EQ(myInfo().OldChip, balance - slotInfo().TotalBet);
}

// ---- free games ----

TEST_P(GateTest, TheGateOpensByItselfAndTheLastWinnerShowsTheSumOfAll) {
  open({spin({freeWindow, 1}), freeGame({10, 0, 20}), loss});
  table->press();
  ASSERT_TRUE(table->until([&] { return root->freeGames->isPressToStart; }));
  // Nothing is pressed in between, so the wait has to end by itself within the limit.
  EXPECT_TRUE(table->until([&] { return !root->freeGames->isPressToStart; }, 5.25f));
  ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesTotalPayout > 0; }));
  const std::uint64_t bet = slotInfo().Bet;
  ASSERT_TRUE(table->until([&] { return root->isWin; }));
  // All three sets together: 10 + 0 + 20 = 30. The set shown as winner is the third, the last one
  // with a payout.
  EXPECT_EQ(root->reelMachine->normalWin->winChip, 30 * bet);
  EXPECT_EQ(root->lastWinner(), root->arrReelMachines[2].get());
  EXPECT_EQ(window(*root->reelMachineBig), Ints({4, 4, 4}));
  const auto row = [&](int index) {
    return root->reelMachineBig->reels.front()->GetStopSymbol(index)->state;
  };
  // In the winning window reel 0 has its 4 in the top row, so the big reel keeps row 0 lit and
  // turns row 1 off, although both show a 4.
  EXPECT_EQ(row(0), Symbol::States::Base);
  EXPECT_EQ(row(1), Symbol::States::Off);
  ASSERT_TRUE(isPlayersTurn());
  EXPECT_TRUE(main->object().active());
  EXPECT_FALSE(slotInfo().IsRemainFreeGames());
}

TEST_P(GateTest, TheMusicOfTheBaseGameReturnsAlsoWhenFreeGamesWonNothing) {
  open({spin({freeWindow, 1}), freeGame({0, 0, 0}), loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  // Drops what was logged before the free games, so that music started earlier can't satisfy the
  // check below.
  table->game.clearLog();
  ASSERT_TRUE(isPlayersTurn());
  table->game.expectLogs({"PlayBGM - bgm_freegame", "PlayBGM - bgm_basic"});
}

TEST_P(GateTest, FreeGamesEndWithoutTheBigStripAndWithAnswersThatLackASet) {
  open({spin({freeWindow, 2}), freeGame({10, 10, 10}), freeGame({10}), loss});
  // The cast-like search may find no such set, and then there is no list to empty.
  if (const auto big = table->root->getInChildren<S002ReelMachineBig>()) big->symbolIndexList.clear();
  table->press();
  ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesTotalPayout == 30 * slotInfo().Bet; }));
  // The second game's answer has one set instead of three. Its 10 still counts: 30 + 10 = 40.
  ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesTotalPayout > 30 * slotInfo().Bet; }));
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 40 * slotInfo().Bet);
  EXPECT_TRUE(isPlayersTurn());
}

TEST_P(GateTest, AFreeGameThatCantBeShownIsOverAllTheSame) {
  const std::string broken = freeSpin({{1, 2, 3}, 10}),
                    big = freeSpin({.window = {1, 2, 3}, .pays = 500, .big = 1});
  open({spin({freeWindow, 4}), freeGame({10, 0, 0}), broken, freeGame({20, 0, 0}), broken,
        spin({freeWindow, 1}), big, loss});
  table->press();
  ASSERT_TRUE(isPlayersTurn());
  // The two broken games use up their turns but add nothing: 10 + 20 = 30, where their 10 each
  // would have made 50.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
  // The paid spin and its four free games, broken ones included. The next press therefore starts
  // with the second winning spin.
  EXPECT_EQ(*Slot::JsonDataLine, 5);
  table->press();
  EXPECT_TRUE(isPlayersTurn()) << "nothing was shown that could be celebrated";
}

TEST_P(GateTest, NoSetLandsWhenOneOfThemCant) {
  // The first two sets are complete and only the third is too short, which must be enough to
  // refuse the whole game.
  const std::string broken = freeSpin({.sets = {{wonFree, 50}, {lostFree}, {{1, 2, 3}, 10}}});
  open({spin({freeWindow, 3}), freeGame({10, 0, 0}), broken, freeGame({20, 0, 0}), loss});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 2 && slotInfo().IsStartSpin; }));
  const Ints before = window(*root->arrReelMachines[0]);
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 1; }));
  EXPECT_EQ(window(*root->arrReelMachines[0]), before);
  ASSERT_TRUE(isPlayersTurn());
  // The 50 of the refused game's first set is left out as well: 10 + 20 = 30.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
}

// The window that won the free games must not win them again.
TEST_P(GateTest, AFreeGameWhoseAnswerHoldsNoResultIsOverAllTheSame) {
  open({spin({freeWindow, 2})});
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  // Switched only now, so the paid spin still came from the local answers and the free games go
  // out as requests.
  ApplicationManager::Instance().isOnLine = true;
  table->game.answer("slot_free_spin.php", {R"({"EC":0,"CH":5000000})"});
  // Each failed game must lower the count by one, from 2 to 1 to 0. If the old window were judged
  // again, it would win new games and the count wouldn't run out.
  for (int left = 1; left >= 0; --left) {
    ASSERT_TRUE(table->until([&] { return slotInfo().FreeGamesCount == left; }));
    table->game.run(1);
    GUIManager::Instance().HidePopup(true);  // its notice has been read
  }
  EXPECT_TRUE(isPlayersTurn());
  EXPECT_EQ(table->game.countRequests("slot_free_spin.php"), 2);
}

TEST_P(GateTest, FreeGamesAreNotWonAgainOnTheWay) {
  const std::string again = freeSpin({.sets = {{freeWindow, 10}, {lostFree}, {lostFree}}});
  open({spin({freeWindow, 2}), again, freeGame({20, 0, 0}), loss});
  table->press();
  ASSERT_TRUE(isPlayersTurn());
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
  // The spin and two games. The 21s in the first game pay their 10 but add no games, so the last
  // answer stays unused.
  EXPECT_EQ(*Slot::JsonDataLine, 3);
}

TEST_P(GateTest, TeasesReelByReelUntilTheThirdFreeSymbolHasLanded) {
  open({spin({freeWindow, 1})});  // on reels 0, 2 and 4
  std::string lights;
  // Called by until() as its condition: it notes the five lights, one letter for each reel, and
  // reports whether the spin is over.
  const auto note = [&] {
    std::string now;
    for (int i = 0; i < 5; ++i) {
      const auto frame = table->part("Light" + std::to_string(i))->get<engine::Animator>();
      now += frame->getBool("IsFreegame") ? 'F' : frame->getBool("IsRainbow") ? 'r' : '-';
    }
    // A state is added only when it differs from the last one noted, so the string holds the
    // changes and not the number of frames.
    if (!lights.ends_with(now)) lights += " " + now;
    return slotInfo().IsStartSpin;
  };
  table->press();
  ASSERT_TRUE(table->until(note));
  // Reel 0 lands a 21 and turns F while reel 1 is teased with r. Reel 1 lands without one and goes
  // dark, the tease moves to reel 2, and so on until reels 0, 2 and 4 show F.
  EXPECT_EQ(lights, " ----- Fr--- F-r-- F-Fr- F-F-r F-F-F");
  EXPECT_TRUE(table->part("Fire2")->active());
  EXPECT_FALSE(table->part("Fire3")->active());
}

TEST_P(GateTest, AnnouncesTheFreeGamesWithItsBeams) {
  // Here 21 lands once on each of the five reels.
  open({spin({{21, 21, 2, 4, 21, 0, 6, 21, 6, 7, 1, 2, 4, 21, 5}, 1})});
  table->press();
  const auto& beams = root->freeGames->beamAnimator;
  // The machines differ in the beam they use, and the loop below makes sure that the other two
  // stay off.
  const char* own = GetParam() == std::string("S002") ? "IsBeam3" : "IsBeam1";
  EXPECT_TRUE(table->until([&] { return beams->getBool(own); }));
  for (const char* other : {"IsBeam1", "IsBeam2", "IsBeam3"})
    EXPECT_EQ(beams->getBool(other), other == std::string(own));
}

INSTANTIATE_TEST_SUITE_P(Machines, GateTest, testing::Values("S002", "S022"));

}  // namespace
}  // namespace tessarine
