// What no machine shows by itself, or only one that is large: the kit's round on machines that stand.
#include <gmock/gmock.h>

#include "foundation/AssetBundleManager.h"
#include "foundation/MyInfo.h"
#include "machines/Answers.h"
#include "machines/MachineGame.h"
#include "machines/S048/S048.h"
#include "protocol/NetManager.h"
#include "rewards/ProcReward.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"
#include "slot/UINormalWin.h"
#include "slot/kit/AskAhead.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

// Fifteen cells, row by row over five reels: 21 1 2 4 5, then 0 21 4 6 7, then 1 2 21 5 0. So 21
// stands once on each of the first three reels, on a diagonal.
const Ints freeWindow{21, 1, 2, 4, 5, 0, 21, 4, 6, 7, 1, 2, 21, 5, 0};

// Ember Sevens with its reels twice: one spin plays both sets.
class TwoSets : public ClassicSlot {
 public:
  TwoSets() : ClassicSlot(data()) {}
  // It's static because the base is constructed from it, before this object has members of its
  // own. The change is made to a copy, so S048's own data keeps its way of asking.
  static const RoundData& data() {
    static const RoundData data = [] {
      RoundData round = S048::data();
      round.spin = Ask::SpinEx;
      return round;
    }();
    return data;
  }
  // The order is that of the sets in the answer: twoWins() lists the upper win first, and the
  // tests find its 10 in reelMachine and its 15 in lower.
  std::vector<KitReelMachine*> sets() const override { return {reelMachine.get(), lower.get()}; }
  // The second set is copied from the template before the base goes on, since sets() would hand
  // out a null pointer for it until then.
  void initReelSets() override {
    const auto reels = AssetBundleManager::Instance().slotAssetBundle->prototype("s048")->find("Reels");
    lower = reels->copy(&object())->get<KitReelMachine>();
    ClassicSlot::initReelSets();
  }
  // The base has to land the answer first; the extra outcome is then added to the upper set alone,
  // so it comes on top of the win from the window.
  void landAnswer() override {
    ClassicSlot::landAnswer();
    if (isBonusDue) Bonus::add(*reelMachine);
  }
  engine::Ref<KitReelMachine> lower;
  bool isBonusDue = false;  // behind the upper set's win

 private:
  // A protected member may be named through a derived class. The pointer made that way has the
  // type of the base's member, so won() can be called on a set that is no Bonus.
  struct Bonus : KitReelMachine {
    static void add(KitReelMachine& set) { (set.*&Bonus::won)(Outcome::Bonus); }
  };
};

// Ember Sevens with a fourth reel, which lands last. It shows the first one's strip beside the window.
class FourReels : public S048ReelMachine {
 public:
  // The base fills reels first, as the copy is made from the front one. The cells come along with
  // the copied object, but the new Reel has to be told of them one by one. reelCols isn't raised,
  // so code that goes by it still sees three reels.
  void Init(Slot& slot, int index, int payLines) override {
    S048ReelMachine::Init(slot, index, payLines);
    const auto fourth = reels.front()->object().copy(&object())->get<Reel>();
    fourth->Init(*this, 0, reelRows, 0, &object());
    for (const auto& cell : fourth->object().children()) fourth->AddSymbol(cell->get<Symbol>());
    reels.push_back(fourth);
  }
  // The added reel is appended to the base's order, which makes it the last to stop. The cast
  // relies on it being a copy of a KitReel.
  std::vector<KitReel*> stopOrder() const override {
    auto order = S048ReelMachine::stopOrder();
    order.push_back(static_cast<KitReel*>(reels.back().get()));
    return order;
  }
  // Noted before the base acts, so a test sees that a reel has landed even while the next one is
  // being held.
  void CheckReelLineEffect(int reel) override {
    landed.push_back(reel);
    S048ReelMachine::CheckReelLineEffect(reel);
  }
  Ints landed;
};
class BesideTheWindow : public ClassicSlot {
 public:
  BesideTheWindow() : ClassicSlot(S048::data()) {}
  // Puts a FourReels on the machine's own object and gives it what the template had set on the old
  // set: the clones, the sizes and the effects. This has to happen before the base's
  // initReelSets(), which is then run with the new set in reelMachine.
  void initReelSets() override {
    const auto& old = static_cast<ClassicReelMachine&>(*reelMachine);
    set = object().add<FourReels>();
    set->reelClone = old.reelClone;
    set->symbolClone = old.symbolClone;
    set->reelRows = set->reelCols = 3;
    set->symbolSize = old.symbolSize;
    set->reelStripsLength = old.reelStripsLength;
    set->arrReelLineEffect = old.arrReelLineEffect;
    reelMachine = set;
    ClassicSlot::initReelSets();
  }
  engine::Ref<FourReels> set;
};

// Its free spins go on until something happens that these answers don't bring.
class Endless : public ClassicSlot {
 public:
  Endless() : ClassicSlot(S048::data()) {}
  bool isRunOver() const override { return false; }
};

// Its template or its data lack something.
class Unfinished : public ClassicSlot {
 public:
  Unfinished() : ClassicSlot(S048::data()) {}
  void initReelSets() override {
    // Counted before the throw, or a failed attempt would leave no trace.
    ++tries;
    throw std::runtime_error("no reels");
  }
  int tries = 0;
};

// Here the first press brings a prize, with a celebration.
class PickByPress : public ClassicSlot {
 public:
  PickByPress() : ClassicSlot(data()) {}
  static const RoundData& data() {
    static const RoundData data = [] {
      RoundData round = S048::data();
      // openAs() stores the pick's answer among the local rounds, so the pick has to be taken from
      // there like a spin.
      round.replaysPicks = true;
      return round;
    }();
    return data;
  }
  // Until the prize has been taken a press turns no reels, and it needs a bet only under auto
  // play. After that the machine plays like its base.
  Turn turn() const override {
    return isOpen ? ClassicSlot::turn() : Turn{.needsBet = slotInfo().IsAutoPlay, .turnsReels = false};
  }
  // The first press asks for a pick instead of a window. Its answer opens the machine, marks the
  // round as standing through IsStartSpin and goes to BigWin, from where the celebration follows.
  // Later presses find isOpen set and ask for nothing here.
  void spinStarts() override {
    ClassicSlot::spinStarts();
    const auto take = [this](IWebResponse&) {
      isOpen = slotInfo().IsStartSpin = true;
      ChangeState(S048::States::BigWin);
    };
    if (!isOpen) askPick(*this, Ask::Pick, {this, take}, {});
  }
  bool isOpen = false;
};

// Holds one table at a time. Tests that loop call table.reset() before they open the next one:
// assigning a new table would build it while the old one still exists, and both would use the same
// global slot and player state.
struct KitTest : testing::Test {
  void open(const std::string& code, const std::vector<std::string>& answers) {
    table = std::make_unique<MachineGame>(code, answers);
    root = dynamic_cast<KitSlot*>(table->slot.get());
  }
  // Ember Sevens with another root.
  template <class Root>
  engine::Ref<Root> openAs(int sets, const std::string& answer) {
    // The machine is opened the usual way first, for its package and scene. Then its root
    // component is replaced by a Root on the same object, which takes over the reels and panels
    // that the template had linked to the old one.
    open("S048", {});
    const auto old = root;
    old->destroy();
    const auto machine = table->root->add<Root>();
    machine->reelMachine = old->reelMachine;
    machine->uiNumber = old->uiNumber;
    machine->uiInformation = old->uiInformation;
    machine->reelSets = sets;
    machine->payLines = 1;
    for (int line = 0; line < 9; ++line) Slot::dicLocalSymbol->emplace(line, engine::Json::parse(answer));
    // The table's helpers look at table->slot, so they have to be pointed at the new root as well.
    table->slot = root = machine;
    // Lets the new root start up, including initReelSets(), before the test touches it.
    table->game.run(1);
    return machine;
  }
  // MachineGame begins off line with replayed rounds. From here on the machine sends requests,
  // which are met by what game.answer() has queued.
  void goOnLine() { ApplicationManager::Instance().isOnLine = true; }

  std::unique_ptr<MachineGame> table;
  engine::Ref<KitSlot> root;
};

TEST_F(KitTest, AFreeSpinWaitsForTheAnswerThatWasAskedForAhead) {
  // With this window the 4 is a number of free spins and no payout; the count is 3 once the first
  // of them has begun.
  open("S001", {spin({freeWindow, 4})});
  AskAhead ahead(*root);
  table->press();
  ASSERT_TRUE(table->until([] { return slotInfo().IsRemainFreeGames(); }));
  goOnLine();
  const std::string script = "slot_free_spin.php";
  // Five seconds late, so that the run has to wait for it. The request goes out meanwhile, while
  // the reels still stand.
  table->game.answer(script, {freeSpin({lossWindow, 10}), 5});
  table->game.answer(script, {freeSpin({{1, 2, 3}, 10})});  // can't be shown, counts all the same
  table->game.answer(script, {freeSpin({lossWindow, 20})});
  table->game.run(7);  // the sign tells of them
  ASSERT_EQ(table->game.countRequests(script), 1);
  EXPECT_TRUE(slotInfo().IsStartSpin) << "no reel turns without an answer";
  ASSERT_TRUE(table->until([] { return slotInfo().FreeGamesCount == 3; }, 6));
  EXPECT_EQ(table->game.countRequests(script), 1);
  ahead.ask(Ask::FreeSpin);
  ASSERT_TRUE(table->until([&] { return ahead.isIn(); }, 1));
  EXPECT_EQ(slotInfo().FreeGamesCount, 3) << "the running spin is left alone";
  ASSERT_TRUE(table->isPlayersTurn());
  // 10 + 20 + 20. The second answer has three symbols instead of fifteen: it uses up a spin, but
  // its 10 isn't paid. Three answers are queued for four spins, and the last one serves twice.
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 50 * slotInfo().Bet);
  EXPECT_EQ(table->game.countRequests(script), 4);
  EXPECT_TRUE(GUIManager::Instance().goModal->active()) << "the player reads of the lost one";
}

TEST_F(KitTest, TheTotalOfARunIsShownToTheCoin) {
  open("S048", {});
  SpinInfo::BigWinType = 1;
  // No spins are left and a total is already there, so goOn() ends the run at once. 61,234 is no
  // multiple of a bet in the list: counted in whole bets of 100 it would shrink to 61,200.
  root->free.start(0, 61'234);
  root->free.goOn();
  ASSERT_TRUE(table->celebrated());
  EXPECT_EQ(GUIManager::Instance().win_chip, 61'234u);
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(KitTest, WhatIsAskedForOnTheWayOutIsSentIfThePlayerStays) {
  open("S001", {});
  goOnLine();
  table->game.answer("slot_free_spin.php", {freeSpin({lossWindow, 10})});
  AskAhead ahead(*root);
  // While the player is leaving, both requests are held back. They go out once the exit is taken
  // back, and the free spin's answer can then come in.
  table->screen.IsExitGameStart(true);
  ahead.ask(Ask::FreeSpin);
  askPick(*root, Ask::Pick, {}, {});
  table->game.run(1);
  table->screen.IsExitGameStart(false);
  ahead.await();
  table->game.run(1);
  EXPECT_TRUE(ahead.isIn());
  EXPECT_EQ(table->game.countRequests("slot_pick.php"), 1);
}

TEST_F(KitTest, AFreeSpinThatThePlayerSendsAgainIsPlayedOnce) {
  open("S001", {});
  goOnLine();
  const std::string script = "slot_free_spin.php";
  // The first answer is an error, which offers a retry. The second takes 1.5 seconds, so await()
  // is called while the repeated request is still open and must not send a third one.
  table->game.answer(script, {R"({"EC":-100})"});
  table->game.answer(script, {freeSpin({lossWindow, 10}), 1.5f});
  AskAhead ahead(*root);
  ahead.ask(Ask::FreeSpin);
  table->game.run(1);
  NetManager::Instance().OnClickRetryButton();
  EXPECT_FALSE(ahead.await()) << "its answer is on the way";
  table->game.run(4);
  EXPECT_TRUE(ahead.isIn());
  EXPECT_EQ(table->game.countRequests(script), 2);
}

// S037 keeps an early stop and S002 drops it. The round before is stopped too, which must not
// count as a stop of the round that follows.
TEST_F(KitTest, AStopBeforeTheAnswerIsKeptWhereTheMachineSaysSo) {
  const std::string classic = spin({row(20, 4, 1)});
  for (const bool isKept : {true, false}) {
    SCOPED_TRACE(isKept);
    open(isKept ? "S037" : "S002", {isKept ? classic : spin({lossWindow})});
    table->press();
    table->press("StopButton");  // the round before this one, too
    ASSERT_TRUE(table->isPlayersTurn());
    goOnLine();
    // The answer takes 1.5 seconds and the stop comes about one second after the press, so it
    // falls before the answer.
    table->game.answer("slot_spin.php", {isKept ? classic : spin({freeWindow, 1}), 1.5f});
    table->press();
    table->game.run(1);
    root->OnClickStopButton();  // by the space key, while the button is away
    ASSERT_TRUE(table->until([&] { return root->reelMachine->isReadyToStopReels; }, 2));
    EXPECT_EQ(root->reelMachine->wasStopped(), isKept);
    EXPECT_EQ(table->until([] { return slotInfo().IsStartSpin; }, 2.5f),
              isKept);  // else it waits for a third
    table.reset();
  }
}

// The first spin wins a small line, and the next begins 0.5 or 1.25 seconds into showing it. How
// far that display had got must not shorten the jackpot's own: its popup may not come within two
// seconds of the reels standing.
TEST_F(KitTest, AJackpotIsShownAsLongHoweverFarALineWasBeforeIt) {
  for (const float seconds : {0.5f, 1.25f}) {
    // In the second window 23 runs across all five reels, by rows 0, 1, 1, 2, 2.
    open("S002", {spin({{1, 2, 0, 3, 4, 1, 1, 1, 5, 6, 0, 3, 4, 5, 6}, 5}),
                  spin({{23, 2, 0, 3, 4, 1, 23, 23, 5, 6, 0, 3, 4, 23, 23}, 70'000})});
    table->press();
    ASSERT_TRUE(table->isPlayersTurn());
    table->game.run(seconds);
    table->press();
    ASSERT_TRUE(table->rests());
    EXPECT_FALSE(table->until([] { return bool(GUIManager::Instance().ActionWinPopupClose); }, 2));
    table.reset();
  }
}

TEST_F(KitTest, BlanksAndSymbolsTakeTurnsHoweverTheReelsWereStopped) {
  for (const char* code : {"S048", "S056"}) {  // random fillers; a strip from a file
    SCOPED_TRACE(code);
    open(code, std::vector<std::string>(20, spin({{-1, 0, 1, 2, -1, -1, -1, 0, 3}})));
    for (int round = 0; round < 20; ++round) {
      table->press();
      // The stop comes between 0 and 2.375 seconds after the press, an eighth later each round, to
      // catch the strips at different points of their way.
      table->game.run(static_cast<float>(round) / 8);
      table->press("StopButton");
      ASSERT_TRUE(table->isPlayersTurn());
      for (const auto& reel : root->reelMachine->reels) {
        // Sorting by height gives the order on the reel, whatever order symbolList has after
        // turning.
        std::map<float, bool> isBlank;  // by height
        for (const auto& cell : reel->symbolList) isBlank[cell->object().position().y] = cell->Index < 0;
        // Begins as the opposite of the lowest cell, so the first comparison passes. After that,
        // exchange() compares a cell with the one below it and keeps it for the next.
        bool below = !isBlank.begin()->second;
        for (const auto& [height, blank] : isBlank) EXPECT_NE(std::exchange(below, blank), blank) << round;
      }
    }
    table.reset();
  }
}

TEST_F(KitTest, ReelsLandAtEvenIntervals) {
  struct Pace {
    const char* code;
    std::string answer;
    int spread;  // frames that one interval may be longer than another
  };
  const std::vector<Pace> paces{
      {"S002", spin({lossWindow}), 2}, {"S008", spin({lossWindow}), 2}, {"S048", spin({row(0, 1, 2)}), 6}};
  for (const Pace& pace : paces) {
    SCOPED_TRACE(pace.code);
    open(pace.code, std::vector<std::string>(8, pace.answer));
    const auto& reels = root->reelMachine->reels;
    for (int round = 0; round < 8; ++round) {
      Ints landed(reels.size());
      table->press();
      for (int frame = 0; !table->isReady(); ++frame) {
        ASSERT_LT(frame, 900);
        // Overwritten as long as the reel turns, so what stays is the last frame in which it did.
        // Reels that end at frames 60, 80 and 103 would give intervals of 20 and 23, a spread of
        // 3.
        for (std::size_t i = 0; i < reels.size(); ++i)
          if (reels[i]->isSpinning) landed[i] = frame;
        table->game.frame(1 / 60.0f);
      }
      Ints intervals;
      for (std::size_t i = 1; i < landed.size(); ++i) intervals.push_back(landed[i] - landed[i - 1]);
      const auto [shortest, longest] = std::minmax_element(intervals.begin(), intervals.end());
      EXPECT_LE(*longest - *shortest, pace.spread) << testing::PrintToString(intervals);
    }
    table.reset();
  }
}

TEST_F(KitTest, AReelBesideTheWindowRaisesNoHope) {
  // Two 23s on the first reels make the machine hold the third, which is why nothing more lands
  // for three seconds.
  const auto machine = openAs<BesideTheWindow>(1, spin({row(23, 23, 1)}));
  machine->OnClickSpinButton();
  ASSERT_TRUE(table->until([&] { return machine->set->landed.size() == 2; }));
  EXPECT_FALSE(table->until([&] { return machine->set->landed.size() > 2; }, 3)) << "the third one is held";
  ASSERT_TRUE(table->rests());
  // There is no 3 among them: the fourth reel comes to rest without a check of its own.
  EXPECT_THAT(machine->set->landed, testing::UnorderedElementsAre(0, 1, 2));
}

TEST_F(KitTest, ARunWithoutANumberEndsWhereItsAnswerCantBeShown) {
  openAs<Endless>(1, freeSpin({{1, 2, 3}, 1}));
  for (int line = 0; line < 3; ++line)
    Slot::dicLocalSymbol->at(line) = engine::Json::parse(freeSpin({row(1, 1, 1), 10}));
  root->free.start({});
  root->free.goOn();
  EXPECT_TRUE(table->isPlayersTurn());
  EXPECT_EQ(*Slot::JsonDataLine, 4);
  EXPECT_EQ(slotInfo().FreeGamesTotalPayout, 30 * slotInfo().Bet);
}

TEST_F(KitTest, AMachineIsSetUpOnceAlsoWhenThatFails) {
  // openAs() lets a second of frames pass after the failure, so an attempt per frame would push
  // the count far above 1.
  EXPECT_EQ(openAs<Unfinished>(1, "{}")->tries, 1);
}

TEST_F(KitTest, NothingIsPlayedBelowAJackpotWheel) {
  open("S002", std::vector<std::string>(9, spin({lossWindow})));
  root->JackpotWheel = true;
  table->press();
  EXPECT_TRUE(slotInfo().IsStartSpin);
  root->JackpotWheel = false;
  // Holding the button this long turns auto play on. The rest depends on it, as nobody presses
  // again: rounds stop following while the wheel is there and go on by themselves once it has
  // gone.
  table->hold("SpinButton", 1.25f);
  root->JackpotWheel = true;
  ASSERT_TRUE(table->until([] { return slotInfo().IsStartSpin; }));
  const int played = *Slot::JsonDataLine;
  table->game.run(10);
  EXPECT_EQ(*Slot::JsonDataLine, played);
  root->JackpotWheel = false;
  table->game.run(10);
  EXPECT_GT(*Slot::JsonDataLine, played);
}

TEST_F(KitTest, AHeldPressStartsNoAutoPlayBehindAPopup) {
  open("S002", {spin({lossWindow})});
  ProcReward::Link();  // knows of popups
  // The popup opens half a second into a press of two seconds, before the hold has turned auto
  // play on. Neither that nor the release may then start a round.
  after(root->object(), 0.5f,
        {root.get(), [] { GUIManager::Instance().SimplePopup("Gone", PopupType::POPUP_OK); }});
  table->hold("SpinButton", 2);
  EXPECT_FALSE(slotInfo().IsAutoPlay);
  EXPECT_TRUE(slotInfo().IsStartSpin);
}

// What the upper set wins with three of one symbol, and the lower one with three others.
std::string twoWins(int big, int upper = 1) {
  // Without `big` nothing is celebrated unless `upper` is 23, which brings the jackpot in the
  // upper set. The payouts differ, 10 and 15, so that the sets can't be mistaken for one another.
  return spin({.big = big, .sets = {{row(upper, upper, upper), 10}, {row(2, 2, 2), 15}}});
}

TEST_F(KitTest, WhatOneOfTwoSetsWonBesidesFollowsThePopup) {
  for (const bool isAutoPlay : {false, true}) {
    const auto two = openAs<TwoSets>(2, twoWins(1));
    slotInfo().IsAutoPlay = isAutoPlay;
    two->isBonusDue = true;
    two->OnClickSpinButton();
    ASSERT_TRUE(table->celebrated());
    // Read after the popup has closed. Under auto play a higher line proves that the next spin has
    // begun; by hand it's enough that the player may press. Were the added outcome to get stuck
    // behind the popup, neither would happen.
    const int played = *Slot::JsonDataLine;
    EXPECT_TRUE(isAutoPlay ? table->until([&] { return *Slot::JsonDataLine > played; })
                           : table->isPlayersTurn());
    table.reset();
  }
}

TEST_F(KitTest, TheJackpotOfOneSetWaitsForTheCounterOfTheOther) {
  const auto two = openAs<TwoSets>(2, twoWins(0, 23));
  two->OnClickSpinButton();
  ASSERT_TRUE(table->until([&] { return two->isWin; }));
  // While isWin is set the lower counter is at work on its 15 bets, and the jackpot's popup has
  // yet to come.
  EXPECT_EQ(two->lower->normalWin->winChip, 15 * slotInfo().Bet);
  ASSERT_TRUE(table->celebrated());
  EXPECT_FALSE(two->isWin);
  EXPECT_TRUE(table->isPlayersTurn());
}

TEST_F(KitTest, TwoSetsCountTheirOwnWinsAndGoOnTogether) {
  const auto two = openAs<TwoSets>(2, twoWins(0));
  const auto counts = [](const KitReelMachine& set) { return set.normalWin->winChip / slotInfo().Bet; };
  two->OnClickSpinButton();
  ASSERT_TRUE(table->until([&] { return two->isWin; }));
  EXPECT_EQ(counts(*two->reelMachine), 10u);
  EXPECT_EQ(counts(*two->lower), 15u);
  ASSERT_TRUE(table->until([&] { return !two->isWin; }));
  table->game.run(1);
  for (const KitReelMachine* set : two->sets()) {
    EXPECT_TRUE(set->cellAt(1, 0)->Equals(Symbol::States::Win)) << "until the next spin";
  }
  // By hand the winning cells stay lit after the counters have ended. Under auto play the next
  // spin has to start within 0.75 seconds instead, and not before both sets are through.
  slotInfo().IsAutoPlay = true;
  two->OnClickSpinButton();
  ASSERT_TRUE(table->until([&] { return two->isWin; }));
  ASSERT_TRUE(table->until([&] { return !two->isWin; }));
  EXPECT_TRUE(table->until([] { return !slotInfo().IsStartSpin; }, 0.75f)) << "nothing was celebrated";
}

TEST_F(KitTest, ReelsMayHaveMoreRowsThanPay) {
  open("S009", {spin({lossWindow})});
  KitReelMachine& set = *root->reelMachine;
  set.reelRows = 6;
  // Six rows are shown, of which rows 3 to 5 pay. Init() is run again because the set was built
  // for the old number of rows.
  set.payRows = set.firstRow = 3;
  set.Init(*root, 0, root->payLines);
  EXPECT_EQ(set.cellAt(2, 4)->Index, set.data.fillers.opens.back());
  const Ints above = MachineGame::window(set);
  table->press();
  ASSERT_TRUE(table->isPlayersTurn());
  const Ints shown = MachineGame::window(set);
  EXPECT_EQ(Ints(shown.begin() + 15, shown.end()), lossWindow);
  // Of the 30 cells the first 15 are the rows above the paying ones. The answer says nothing about
  // them, yet they have to change with the spin.
  EXPECT_NE(Ints(shown.begin(), shown.begin() + 15), Ints(above.begin(), above.begin() + 15));
}

TEST_F(KitTest, AMachineOpensWithItsOwnMusicWhenFreeGamesWereBrokenOff) {
  open("S009", {spin({lossWindow})});
  // The mark lies in the slot's shared state and not in the machine, so the copy that is made on
  // the second visit finds it.
  slotInfo().IsRemainFreeGames(true);
  table->visitAgain();
  EXPECT_TRUE(SoundManager::Instance().IsPlayingBGM("bgm_basic.mp3"));
}

TEST_F(KitTest, APressMayAskForAPickAlsoWhenTheMachinePlaysOn) {
  for (const bool isAutoPlay : {false, true}) {
    const auto machine = openAs<PickByPress>(1, picked({.values = {5}, .kinds = {1}, .big = 1}));
    slotInfo().IsAutoPlay = isAutoPlay;
    // Under auto play the round is begun by the state machine, by hand through the button. Both
    // ways lead to spinStarts() and its pick.
    isAutoPlay ? machine->ChangeState(S048::States::AutoPlay) : machine->OnClickSpinButton();
    EXPECT_TRUE(table->celebrated());
    table.reset();
  }
}

}  // namespace
}  // namespace tessarine
