/*
 * Drives the displays around a slot machine, from the control bar and the player's figures to win
 * popups, jackpot meters and digit rows, and reads back what they show. Small structs build just
 * enough of an object tree for a display to find its parts by name; tests then set the player and
 * slot data, call the display and run the game for a time. Since the data are shared through
 * myInfo() and slotInfo(), a game is made before they are filled. The displays take a new balance
 * or level from there, so it has to be set before the call that shows it.
 */
#include <gmock/gmock.h>

#include "engine/Animation.h"
#include "engine/Input.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/MachineGame.h"
#include "shell/ApplicationManager.h"
#include "slot/Machine.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UILevelUp.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/UISpriteNumber.h"
#include "slot/UIUserInfo.h"
#include "slot/UIWin.h"

namespace tessarine {
namespace {

using engine::Object;
using engine::Ref;
using engine::Text;
using testing::ElementsAre;

// An object with parts; a part whose name ends with "~" plays clips too.
Ref<Object> parts(const std::string& name, const std::vector<std::string>& paths) {
  const auto whole = Object::create(name);
  for (const std::string& path : paths) {
    // A path is cut at its last slash: "Credits/Text(AddChip)" makes Text(AddChip) under Credits.
    // The parent is looked up in the tree built so far, so it has to come earlier in the list.
    const auto cut = path.rfind('/');
    const auto parent = cut == std::string::npos ? whole : whole->find(path.substr(0, cut));
    const auto part = Object::create(path.substr(cut == std::string::npos ? 0 : cut + 1), parent.get());
    part->add<Text>();
    part->add<engine::Image>();
    part->add<engine::ClipPlayer>();
  }
  return whole;
}

std::string textOf(const Ref<Object>& whole, const std::string& path) {
  return whole->find(path)->get<Text>()->text;
}

// A booster is in use once a spin has taken one off.
void useBooster() {
  myInfo().item_2xbooster_count(5);
  myInfo().item_2xbooster_count(4);
  ASSERT_TRUE(myInfo().UseItemBooster());
}

// ---- control bar ----

struct Bar {
  Bar() {
    const auto object = Object::create("bar");
    const auto buttons = [&](int count, const char* name) {
      std::vector<Ref<engine::Button>> made;
      for (int i = 0; i < count; ++i) made.push_back(make<engine::Button>(name + std::to_string(i), object));
      return made;
    };
    const auto info = buttons(6, "info"), spin = buttons(3, "spin");
    bar = object->add<UIButton>();
    bar->arrInfoButton = info;
    bar->arrSpinButton = spin;
    // Applied after the button arrays are set, since changing the state shows and hides the
    // buttons in them.
    bar->DirectChangeState(UIButton::State::Spin);
  }
  // Spin, auto, stop, info buttons: shown and usable "O", shown "o", hidden "-".
  std::string panel() const {
    // Three signs for the spin buttons and one for the first info button, which stands for all
    // six: "O--o" means a usable spin button, auto and stop hidden, and info buttons shown but
    // unusable.
    std::string panel;
    for (const auto& button : bar->arrSpinButton) {
      panel += !button->object().active() ? '-' : button->interactable ? 'O' : 'o';
    }
    return panel + (bar->arrInfoButton[0]->interactable ? "O" : "o");
  }
  Ref<UIButton> bar;
};

TEST(UIButton, ShowsTheButtonsOfEachMoment) {
  using State = UIButton::State;
  Game game;
  Bar bar;
  const auto after = [&](State state, bool isAutoPlay = false) {
    bar.bar->ChangeState(state, isAutoPlay);
    return bar.panel();
  };
  EXPECT_EQ(after(State::Start), "O--o");
  EXPECT_EQ(after(State::Spin), "--Oo");
  EXPECT_EQ(after(State::Stop), "O--O");
  EXPECT_EQ(after(State::FreeBonusStop), "o--o");
  EXPECT_EQ(after(State::EnableSpin), "O--O");
  EXPECT_EQ(after(State::AutoPlay), "-O-o");
  EXPECT_EQ(after(State::FreeBonusStop, true), "-o-o");
  EXPECT_EQ(after(State::EnableSpin), "-o-o");  // the spin button is hidden
  EXPECT_EQ(after(State::EnableAuto), "-O-o");
  EXPECT_EQ(after(State::AutoSpinStop), "--Oo");
  EXPECT_EQ(after(State::AutoStop), "O-OO");
  EXPECT_EQ(after(State::SkipEnable), "O-Oo");
  EXPECT_FALSE(ApplicationManager::Instance().IsSpinReady);
  EXPECT_EQ(after(State::Hands), "O-Oo");
}

TEST(UIButton, TellsOnceOfABetThatALevelUnlocks) {
  Game game;
  myInfo().Level = 4;
  Bar bar;
  const auto highlight = Object::create("new", &bar.bar->arrInfoButton[UIButton::Bet]->object());
  highlight->setActive(false);
  // The third bet opens at level 5, between the 4 the bar was built with and the 7 set next; the
  // fourth, at 10, stays locked.
  slotInfo().betLevelLimit = {1, 1, 5, 10};
  myInfo().Level = 7;
  EXPECT_FALSE(bar.bar->BetLockCheck());  // no level gained in this machine
  myInfo().LevelUpBonusList = {100};
  EXPECT_TRUE(bar.bar->BetLockCheck());
  EXPECT_TRUE(highlight->active());
  EXPECT_FALSE(bar.bar->BetLockCheck());
}

// ---- player bar ----

TEST(UIUserInfo, CelebratesEachLevelBeforeItShowsTheNewOne) {
  Game game;
  myInfo().Level = 4;
  myInfo().Exp = 250;
  myInfo().MaxExp = 1000;
  const auto object = parts("player", {"Image(expgauge)", "Text(Level)", "Text(Name)"});
  const auto player = object->add<UIUserInfo>();
  const auto coins = make<Text>("coins");
  const auto banner = make<UILevelUp>("banner");
  banner->textBonusChip = coins;
  game.run(0.25f);
  EXPECT_FLOAT_EQ(player->guageImage->filled, 0.25f);

  // Two levels are gained with one bonus for each. The label steps from 4 over 5 to 6 as the
  // banner goes through them, at about six seconds a level, although the data hold level 6 from
  // the start.
  myInfo().Level = 6;
  myInfo().Exp = 0;
  myInfo().LevelUpBonusList = {1000, 2000};
  player->ShowLevelUp(banner, {}, "");
  game.run(1);
  EXPECT_EQ(coins->text, "+1,000");
  EXPECT_EQ(textOf(object, "Text(Level)"), "Lv.4");
  game.run(5);
  EXPECT_EQ(coins->text, "+2,000");
  EXPECT_EQ(textOf(object, "Text(Level)"), "Lv.5");
  game.run(6);
  EXPECT_FALSE(banner->object().active());
  EXPECT_EQ(textOf(object, "Text(Level)"), "Lv.6");
  EXPECT_FLOAT_EQ(player->guageImage->filled, 0);

  // Without a next level to reach, MaxExp is zero, and the gauge stands full though Exp is zero
  // too.
  myInfo().MaxExp = 0;
  player->UpdateUserInfo(true);
  EXPECT_EQ(textOf(object, "Text(Level)"), "Lv.6 (MAX)1");
  EXPECT_FLOAT_EQ(player->guageImage->filled, 1);
}

TEST(UILevelUpInfo, StandsOverTheBetButtonWhenTheLevelUnlocksABet) {
  for (const auto& [lastLimit, height] : {std::pair{1, -520.0f}, {2, -700.0f}}) {
    MachineGame table("S002", {spin({.window = lossWindow, .levelUps = {500}})});
    // Level 1 opens the third bet when its limit is 1, which puts the banner at -520; with a limit
    // of 2 the bet stays closed and the banner stands at -700.
    slotInfo().betLevelLimit = {0, 0, lastLimit};  // the answer says level 1
    table.press();
    ASSERT_TRUE(table.until([&] { return table.part("LevelUp")->active(); }));
    table.game.run(1);
    EXPECT_FLOAT_EQ(table.part("NewBetBanner")->position().y, height) << lastLimit;
  }
}

// ---- numbers of the bottom bar ----

struct Numbers {
  // Sets up one bet of 20 on 25 lines, a total of 500. The bet data and the balance go in first,
  // because Set() writes them into the texts.
  explicit Numbers(std::uint64_t balance) {
    object = parts("numbers", {"Line", "Bet", "TotalBet", "Credits", "Credits/Text(AddChip)"});
    numbers = object->add<UINumber>();
    slotInfo().betList = {20};
    slotInfo().betLevelLimit = {1};
    slotInfo().Init(1, 25, false);
    myInfo().Chip(balance);
    numbers->Set();
  }
  std::string credits() const { return textOf(object, "Credits"); }
  Ref<Object> object;
  Ref<UINumber> numbers;
};

TEST(UINumber, TakesTheBetOffAtOnceAndCountsAWinUp) {
  Game game;
  Numbers bar(10000);
  EXPECT_EQ(textOf(bar.object, "Line"), "25");
  EXPECT_EQ(textOf(bar.object, "TotalBet"), "500");
  // The test leaves the stored balance alone, so the 500 is taken off by the call itself.
  bar.numbers->UpdateBettingCredits();
  EXPECT_EQ(bar.credits(), "9,500");
  myInfo().Chip(12000);
  bar.numbers->UpdateWinCredits("se_wincount");
  game.run(0.5f);
  EXPECT_NE(bar.credits(), "12,000");
  game.run(0.5f);
  EXPECT_EQ(bar.credits(), "12,000");
  EXPECT_TRUE(bar.numbers->isShowWinCredits);  // holds for half a second more
  game.run(1);
  EXPECT_FALSE(bar.numbers->isShowWinCredits);

  myInfo().Chip(15000);
  bar.numbers->UpdateWinCredits("");
  bar.numbers->UpdateWinCreditsSkip();
  EXPECT_EQ(bar.credits(), "15,000");

  slotInfo().IsRemainFreeGames(true);
  myInfo().Chip(20000);
  bar.numbers->UpdateWinCredits("");
  game.run(1);
  EXPECT_EQ(bar.credits(), "15,000");  // waits for the end of the free games
}

TEST(UINumber, ShowsABoostedWinInTwoHalves) {
  Game game;
  useBooster();
  Numbers bar(9500);
  myInfo().Chip(12000);
  bar.numbers->UpdateWinCredits("");
  game.run(1.5f);
  // Half of the win of 2,500 comes first: 9,500 + 1,250 = 10,750. The reading rests there before
  // the other half is counted.
  EXPECT_EQ(bar.credits(), "10,750");
  game.run(0.5f);
  EXPECT_EQ(bar.credits(), "10,750");
  game.run(3);
  EXPECT_EQ(bar.credits(), "12,000");
  EXPECT_FALSE(SoundManager::Instance().m_bPlayCouningSound);

  myInfo().Chip(14000);
  bar.numbers->UpdateWinCredits("");
  bar.numbers->UpdateWinCreditsSkip();
  // A skip goes to the half only, 12,000 + 1,000; the second half is still counted afterwards.
  EXPECT_EQ(bar.credits(), "13,000");
  game.run(4);
  EXPECT_EQ(bar.credits(), "14,000");
}

TEST(UINumber, ACountThatIsHiddenLeavesTheTrueBalance) {
  Game game;
  Numbers bar(1000);
  myInfo().Chip(5000);
  bar.numbers->UpdateWinCredits("se_wincount");
  bar.object->setActive(false);
  // Hiding the bar ends the count within the call, without another frame.
  EXPECT_EQ(bar.credits(), "5,000");
  bar.object->setActive(true);
  myInfo().Chip(6000);
  bar.numbers->UpdateBuyCredits("");
  game.run(2);
  EXPECT_EQ(bar.credits(), "6,000");
  EXPECT_EQ(textOf(bar.object, "Credits/Text(AddChip)"), "+1,000");
}

// ---- ticker ----

struct Ticker {
  Ticker() {
    object = parts("ticker", {"MoveText", "MoveText/Text", "BlinkText", "BlinkText/Text", "MultiLineText",
                              "MultiLineText/Text(win)", "MultiLineText/Text(count)", "SingleLineText",
                              "SingleLineText/Text"});
    ticker = object->add<UIInformation>();
    ticker->welcomeText = "Hello";
  }
  // Looks for an active line among the three single ones and falls back to the two fields of
  // MultiLineText, games first and win second, as in "10 5,000".
  std::string shown() const {
    for (const char* part : {"MoveText", "BlinkText", "SingleLineText"}) {
      if (object->find(part)->active()) return textOf(object, std::string(part) + "/Text");
    }
    return textOf(object, "MultiLineText/Text(count)") + " " + textOf(object, "MultiLineText/Text(win)");
  }
  Ref<Object> object;
  Ref<UIInformation> ticker;
};

TEST(UIInformation, AsksForASpinAfterAWhileUnlessOneStarts) {
  Game game;
  Ticker bar;
  bar.ticker->Welcome();
  game.run(4);
  EXPECT_EQ(bar.shown(), "Hello");
  bar.ticker->CheckPressSpinToPlay(true, 3);  // the new wait replaces the old
  game.run(2);
  EXPECT_EQ(bar.shown(), "Hello");
  game.run(1.5f);
  EXPECT_EQ(bar.shown(), "Press Spin to Play");
  bar.ticker->Congratulations(5);
  game.run(1);
  // False calls off the wait, so the text set next stays even after six seconds.
  bar.ticker->CheckPressSpinToPlay(false, 1.5f);
  bar.ticker->GoodLuck();
  game.run(6);
  EXPECT_EQ(bar.shown(), "GOOD LUCK!");
}

TEST(UIInformation, AskedAgainForTheSameWaitLetsItGoOn) {
  Game game;
  Ticker bar;
  bar.ticker->GoodLuck();
  for (int i = 0; i < 4; ++i) {
    // The calls come 0.5 seconds apart. If each restarted the 1.5 second wait, it would not have
    // run out by the end of the loop.
    bar.ticker->CheckPressSpinToPlay(true, 1.5f);
    game.run(0.5f);
  }
  EXPECT_EQ(bar.shown(), "Press Spin to Play");
}

TEST(UIInformation, CountsOfAHiddenBarAreOverAtOnce) {
  Game game;
  Ticker bar;
  bar.ticker->InitFreeGames();
  bar.object->setActive(false);
  bar.ticker->CountFreeGames(10, "", false, 1, 0, false);
  bar.ticker->FreeWin(5000, "");
  // No frame has run, so both counts must have finished inside their calls.
  EXPECT_EQ(bar.ticker->oldFreeCount, 10);
  EXPECT_EQ(bar.ticker->oldWinChip, 5000u);
}

TEST(UIInformation, CountsEndOnTheExactAmount) {
  Game game;
  Ticker bar;
  // 16,777,217 is 2^24 + 1, the first whole number a float cannot hold. The text cuts 16.777217 to
  // 16.77 instead of rounding to 16.78.
  bar.ticker->SpinWin(16777217, true, "");
  game.run(0.5f);
  EXPECT_NE(bar.shown(), "YOU WON! 16.77M");
  game.run(1);
  EXPECT_EQ(bar.shown(), "YOU WON! 16.77M");
  bar.ticker->ShowWinPayLine("{0}Line {1}", 3, 2000, 9, true);
  EXPECT_EQ(bar.shown(), "3Line 2,000");

  bar.ticker->InitFreeGames();
  bar.ticker->CountFreeGame(3);
  bar.ticker->CountFreeGames(10, "", false, 1, 0, false);
  game.run(1.25f);
  EXPECT_EQ(bar.shown(), "10 0");
  bar.ticker->FreeWin(5000, "");
  game.run(0.25f);
  bar.ticker->SkipFreeWin();
  EXPECT_EQ(bar.shown(), "10 5,000");
  game.run(2);
  EXPECT_EQ(bar.shown(), "10 5,000");
}

TEST(UIInformation, AWinDuringTheCountOfAnotherCountsOnFromThere) {
  Game game;
  Ticker bar;
  bar.ticker->InitFreeGames();
  bar.ticker->CountFreeGame(3);
  for (const std::uint64_t total : {5000, 6000}) {
    bar.ticker->FreeWin(total, "");
    game.run(0.25f);
  }
  // The comma after the 5 pins the reading to the five thousands, a quarter of a second into the
  // count towards 6,000.
  EXPECT_EQ(bar.shown().substr(0, 4), "3 5,");
}

TEST(UIInformation, AddedGamesAreCountedBesideAWin) {
  Game game;
  Ticker bar;
  bar.ticker->InitFreeGames();
  bar.ticker->FreeWin(5000, "");
  game.run(0.75f);
  bar.ticker->CountFreeGames(4, "", false, 0.8f, 0, false);
  game.run(0.3f);
  EXPECT_EQ(bar.ticker->textWin->text, "5,000");
}

TEST(UIInformation, TheFirstFreeGameEndsTheCountOfThoseWon) {
  Game game;
  Ticker bar;
  bar.ticker->InitFreeGames();
  bar.ticker->CountFreeGames(8, "", false, 2, 0, false);
  game.run(1);
  bar.ticker->CountFreeGame(7);
  // Runs past the two seconds of the first count, which would put 8 back if it were still alive.
  game.run(1.5f);
  EXPECT_EQ(bar.shown(), "7 0");
}

// ---- win displays ----

struct SmallWin {
  SmallWin() {
    object = parts("win", {"WinText", "BG", "Win_numBox_Efeect_1"});
    win = object->add<UINormalWin>();
    // The tree is built without a NormalWinText; text() finds one because Init() has run.
    win->Init();
  }
  std::string text() const { return textOf(object, "NormalWinText"); }
  void show(std::uint64_t coins) {
    win->ShowWin(
        coins, [this] { told += "done "; }, [this] { told += "skipped "; }, "", 1.625f, 15);
  }
  Ref<Object> object;
  Ref<UINormalWin> win;
  std::string told;
};

TEST(UINormalWin, TellsTheMachineOnceHalfASecondAfterTheCount) {
  Game game;
  SmallWin small;
  small.show(4000);
  game.run(1.75f);
  EXPECT_EQ(small.text(), "4,000");
  // The amount is complete, but the report waits until 1.625 + 0.5 = 2.125 seconds.
  EXPECT_EQ(small.told, "");
  game.run(0.5f);
  EXPECT_EQ(small.told, "done ");
  game.run(2);
  EXPECT_EQ(small.told, "done ");
  EXPECT_FALSE(small.object->find("NormalWinText")->active());
  EXPECT_FALSE(SoundManager::Instance().m_bPlayCouningSound);
}

TEST(UINormalWin, ATapSkipsTheCountAndABoosterStillDoublesIt) {
  Game game;
  useBooster();
  SmallWin small;
  small.show(4000);
  game.run(0.25f);
  // The tap comes at 0.25 seconds, long before the count would end. It brings the single amount
  // and the skipped callback; doubling and done follow later.
  engine::Input::feedPointer({0, 0}, true);
  game.run(0.25f);
  EXPECT_EQ(small.text(), "4,000");
  EXPECT_EQ(small.told, "skipped ");
  game.run(4);
  EXPECT_EQ(small.text(), "8,000");
  EXPECT_EQ(small.told, "skipped done ");

  const auto total = make<Text>("total", small.object);
  small.win->SetTotalWinText(total, 15);
  small.win->DirectTotalWinUpdate(300);  // a big win, which a popup counts
  EXPECT_EQ(total->text, "600");

  slotInfo().IsWinFreeGames = true;  // their total is doubled in the end
  small.show(500);
  game.run(6);
  EXPECT_EQ(small.text(), "500");
}

TEST(UINormalWin, HiddenInTheMiddleOfACountItLetsTheMachineGoOn) {
  Game game;
  SmallWin small;
  small.show(4000);
  game.run(0.5f);
  EXPECT_TRUE(SoundManager::Instance().m_bPlayCouningSound);
  small.win->HideWinPopup();
  EXPECT_FALSE(SoundManager::Instance().m_bPlayCouningSound);
  game.run(3);
  // Hiding silences the sound at once and drops both callbacks, so code that hides the popup
  // cannot count on done.
  EXPECT_EQ(small.told, "");
}

TEST(UIWin, CountsMultiplesOfTheBetOrCoinsAndDoublesThem) {
  Game game;
  useBooster();
  const auto panel = Object::create("panel");
  const auto amount = make<Text>("amount", panel);
  const auto root = Object::create("win");
  // Kept inactive until goWin and textWinChip are set, so the component is not activated with
  // these references empty.
  root->setActive(false);
  const auto win = root->add<UIWin>();
  win->goWin = panel;
  win->textWinChip = amount;
  root->setActive(true);
  int called = 0;
  amount->set("9,999");
  win->ShowWin(
      WinType::Jackpot, 100, 250, "", [&] { ++called; }, 10);
  EXPECT_EQ(amount->text, "0") << "the last sum";
  game.run(1.5f);
  EXPECT_EQ(amount->text, "250");
  game.run(3);
  EXPECT_EQ(amount->text, "500");
  EXPECT_EQ(called, 2);
  game.run(2);
  EXPECT_FALSE(panel->active());

  slotInfo().IsRemainFreeGames(true);
  // Here 40 is a multiple of the bet of 100, giving 4,000, whereas the jackpot's 250 was an amount
  // in coins. With free games remaining, the booster does not double it.
  win->ShowWin(WinType::MegaBigWin, 100, 40, "", {}, 10);
  game.run(2);
  EXPECT_EQ(amount->text, "4,000");
  game.run(2);
  EXPECT_EQ(amount->text, "4,000");
}

// ---- meters and digits ----

TEST(UISingleJackpot, RisesInASecondAndStartsAgainAfterAWin) {
  Game game;
  const auto meter = make<UISingleJackpot>("meter");
  meter->textJackpot = make<Text>("text");
  meter->length = 16;
  meter->ChangeJackpot(1000000);
  meter->Init(2000000, 16);
  game.run(0.5f);
  // The rise starts slowly along a cosine: halfway through, 1,000,000 * (1 - cos 45) = 292,893 has
  // been added.
  EXPECT_NEAR(static_cast<double>(meter->tjackpot), 1292893, 2);
  game.run(0.75f);
  EXPECT_EQ(meter->textJackpot->text, "2,000,000");
  // 5 is below the 2,000,000 on show, so no rise begins; the true passed below lets the meter
  // start again at a lower value.
  meter->Show(5, false);
  EXPECT_FALSE(meter->isShow);
  meter->Show(5000, true);
  game.run(0.5f);
  meter->ChangeJackpot(300);  // a bet change ends the rise
  game.run(1);
  EXPECT_EQ(meter->textJackpot->text, "300");
}

TEST(UISingleJackpot, FallsOnlyWhereItMay) {
  Game game;
  const auto meter = make<UISingleJackpot>("meter");
  meter->textJackpot = make<Text>("text");
  meter->length = 16;
  meter->ChangeJackpot(5000);
  meter->Show(3000, false);
  EXPECT_FALSE(meter->isShow);
  meter->mayFall = true;
  meter->Show(3000, false);
  game.run(0.5f);
  EXPECT_GT(meter->tjackpot, 3000u);
  EXPECT_LT(meter->tjackpot, 5000u);
  game.run(1);
  EXPECT_EQ(meter->textJackpot->text, "3,000");
}

TEST(DigitRows, AreCentredBySignsOrByPictures) {
  Game game;
  const auto places = [](UIImageNumber& number, const char* text = "12") {
    std::vector<float> x;
    for (int i = 0; i < 4; ++i) number.arrImageNumber.push_back(make<engine::Image>("digit"));
    number.width = 40;
    number.isProportional = true;
    number.Show(text);
    for (const auto& digit : number.arrImageNumber) {
      if (digit->object().active()) x.push_back(digit->object().position().x);
    }
    return x;
  };
  // Two signs of 40 make a row of 80. Images start at its left end, -40; sprites are placed by
  // their middles, half a sign further right.
  EXPECT_THAT(places(*make<UIImageNumber>("images")), ElementsAre(-40, 0));
  EXPECT_THAT(places(*make<UISpriteNumber>("sprites")), ElementsAre(-20, 20));
  const auto narrow = make<UISpriteNumber>("narrow comma");
  narrow->arrSpriteNumber.assign(11,
                                 std::make_shared<engine::PictureData>(engine::PictureData{.size = {8, 9}}));
  // The last picture is the comma, half as wide as a digit and so 20 wide when digits take 40. The
  // row of 100 starts at -50, with middles at -30, 0 and 30.
  narrow->arrSpriteNumber.back() = std::make_shared<engine::PictureData>(engine::PictureData{.size = {4, 9}});
  EXPECT_THAT(places(*narrow, "1,2"), ElementsAre(-30, 0, 30));
}

}  // namespace
}  // namespace tessarine
