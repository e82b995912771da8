/*
 * Plays the slot machine screen in a simulated game: loading the machine, spinning by tap, key and
 * touch, leaving it, and the booster badge. The fixture builds a small machine from a text
 * template, and its load() hands the prototype to ModeLoadSlot in place of a download. From there
 * the tests feed input or server answers, let game time run, and read the result from shared state
 * such as ProcMode::mode, info_obj and myInfo(). A machine must have been entered before reels()
 * or screen() are used, because both reach into the live screen.
 */
#include <gmock/gmock.h>

#include "engine/Input.h"
#include "engine/Storage.h"
#include "engine/Ui.h"

#include "foundation/DataManager.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "pack/PackedScene.h"
#include "protocol/NetManager.h"
#include "shell/ApplicationManager.h"
#include "shell/ProcPopup.h"
#include "slot/Machine.h"
#include "slot/ModeLoadSlot.h"
#include "slot/ModeSlot.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/ProcRapidSpin.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/TempReelMachine.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

// Tests tap by coordinates, so positions here and in the tests must change together: Spin lies at
// 250,-560, and the Info buttons at x = -300, -240, -180 and -120. Name is a picture inside a
// button and Sign a picture without one, which gives the touch test both kinds. NoMachine carries
// no machine component and serves as the prefab that can't be played.
const char* const templateMachine = R"(
s002 720x1280 + Temp reelMachine=Reels payLines=1
  Bar + UIButton arrSpinButton=[Spin Auto Stop] arrInfoButton=[Info0..3]
    Spin 250,-560 180x110 + Image takesTaps=yes + Button
    Auto 250,-560 180x110 hidden + Image takesTaps=yes + Button
    Stop 250,-560 180x110 hidden + Image takesTaps=yes + Button
    for i in 0..3
      Info$i $(i*60-300),-560 50x50 + Button
    Player 0,560 200x80 + Button
      Name 200x80 + Image takesTaps=yes
    Sign 0,440 300x60 + Image takesTaps=yes
  Reels + TempReelMachine reelClone=Reel symbolClone=Cell uiButton=Bar reelRows=3 reelCols=3 symbolSize=100,100 reelStripsLength=20
  Reel hidden + TempReel
    Frame
      Holder
  Cell hidden + TempSymbol arrGoSymbols=[Picture0..5]
    for i in 0..5
      Picture$i
NoMachine 100x100
)";

// The whole game, with the template machine as machine 2.
class MachineScreen : public testing::Test {
 protected:
  // Mistakes in the template fail here, before they can turn into puzzling failures later. EXPECT
  // is used because a fatal assertion can't stand in a constructor. Machine 2 is what tests later
  // expect as LastSlot and after a failed change of machine.
  MachineScreen() : scene(templateMachine) {
    EXPECT_THAT(scene.mistakes, testing::IsEmpty());
    game.enter();
    game.frame();
    info_obj::pn_title->setActive(false);
    myInfo().SlotIndex = 2;
    myInfo().localData.IsTouch = true;
    engine::Settings::set("TouchGuide", "ok");
  }
  void load(const char* prototype = "s002") {
    ProcMode::SetMode(Def::MODE_LOAD_SLOT);
    ModeLoadSlot::Instance()->LoadPrefabComplete(scene.package->prototype(prototype));
  }
  // A test below finds the mode changed after 3.125 s, so 3.5 s leaves a little room. A failing
  // ASSERT ends only this helper, and the calling test goes on.
  void enter() {
    load();
    game.run(3.5f);
    ASSERT_EQ(*ProcMode::mode, Def::MODE_SLOT);
  }
  // Is a spin request really sent now?
  bool asks() {
    // Compares counts, so spins requested earlier don't matter. The queue is cleared first, so
    // that a request still waiting can't hold this one back; a caller loses whatever was pending.
    const int before = game.countRequests("slot_spin.php");
    NetManager::Instance().AllClearRequest();
    NetManager::Instance().SpinREQ({}, {});
    game.frame();
    game.frame();
    return game.countRequests("slot_spin.php") > before;
  }
  ModeSlot& screen() { return *ModeSlot::Instance(); }
  TempReelMachine& reels() { return *info_obj::goSlot->find("Reels")->get<TempReelMachine>(); }

  Game game;
  PackedScene scene;
};

TEST_F(MachineScreen, MakesTheMachineAfterTwoSecondsAndNotBefore) {
  load();
  // 1.875 s is just short of the two seconds and 1.875 + 0.25 = 2.125 s just past them, so the two
  // checks close in on the moment from both sides.
  game.run(1.875f);
  EXPECT_FALSE(info_obj::GetGoSlot());
  game.run(0.25f);
  EXPECT_TRUE(info_obj::GetGoSlot());
  game.run(1);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_SLOT);
  EXPECT_FALSE(info_obj::goLoadSlot->active());
  EXPECT_EQ(DataManager::Instance().GetKeyData("LastSlot")->asInt(), 2);
}

TEST_F(MachineScreen, GoesBackToTheLobbyWhenNothingBringsTheMachine) {
  // Here the mode is set but no prefab is ever handed over; the second case hands over one without
  // a machine. Both must end in the lobby within a frame.
  ProcMode::SetMode(Def::MODE_LOAD_SLOT);
  game.frame();
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
  game.expectLog("Popup Insert - DownloadError");

  load("NoMachine");
  game.frame();
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
}

// From above to below: blanks and symbols take turns.
bool takeTurns(TempReelMachine& set) {
  for (const auto& reel : set.reels) {
    for (int row = 1; row < 3; ++row) {
      // Index -1 is a blank. Symbol, blank, symbol passes; symbol, blank, blank fails at row 2,
      // where both neighbours are blank.
      const bool blank = reel->GetStopSymbol(row)->Index == -1,
                 above = reel->GetStopSymbol(row - 1)->Index == -1;
      if (blank == above) return false;
    }
  }
  return true;
}

TEST_F(MachineScreen, SpinsByTapAndByKeyAndRapidlyWhileTheKeyIsHeld) {
  enter();
  using States = TempReelMachine::States;
  // The press is held for a whole frame before the release, so that the button sees both.
  engine::Input::feedPointer({250, -560}, true);
  game.frame();
  engine::Input::feedPointer({250, -560}, false);
  game.frame();
  game.frame();
  EXPECT_TRUE(reels().EqualsState(States::Spin));
  game.run(6);
  EXPECT_TRUE(reels().EqualsState(States::Ready));
  EXPECT_TRUE(takeTurns(reels()));

  engine::Input::feedKey(engine::Key::Space, true);
  game.frame();
  game.frame();
  EXPECT_TRUE(reels().EqualsState(States::Spin));
  // Two frames of holding count as a push but not yet as rapid spinning, which sets in during the
  // eight seconds that follow. The log is cleared in between, so the Stop and Spin found there
  // come from the held key alone.
  EXPECT_TRUE(ProcRapidSpin::IsPush());
  EXPECT_FALSE(ProcRapidSpin::IsRapid());
  game.clearLog();
  game.run(8);  // presses stop and spin by itself
  EXPECT_TRUE(ProcRapidSpin::IsRapid());
  game.expectLog("btn_name : Stop");
  game.expectLog("btn_name : Spin");
  engine::Input::feedKey(engine::Key::Space, false);
  // A spin may still be turning when the key is released; the stop symbols are compared only once
  // it has had time to end.
  game.run(6);
  EXPECT_FALSE(ProcRapidSpin::IsRapid());
  EXPECT_TRUE(takeTurns(reels()));
}

TEST_F(MachineScreen, PlaysOnAfterALeaveThatCameToNothing) {
  enter();
  EXPECT_TRUE(asks());

  // A tile tapped while input is blocked.
  screen().IsExitGameStart(true);
  // With this flag down, SelectSlot() leads nowhere, and asks() then shows that the exit begun
  // above no longer holds spins back.
  ApplicationManager::Instance().IsEscapePush = false;
  screen().SelectSlot();
  EXPECT_TRUE(asks());

  // The other machine can't be selected: this one stays as it was.
  ApplicationManager::Instance().IsEscapePush = true;
  screen().slot_select = 5;
  screen().IsExitGameStart(true);
  screen().SelectSlot();
  EXPECT_FALSE(asks());
  screen().RecoupClose();
  // The index is 5 before the server has answered. Its error must bring back 2, the game mode and
  // the right to spin.
  EXPECT_EQ(myInfo().SlotIndex, 5);
  game.answer("slot_select.php", {"", 0, "500 Internal Server Error"});
  game.run(20);
  EXPECT_EQ(myInfo().SlotIndex, 2);
  EXPECT_EQ(screen().mode, ModeSlot::MODE_GAME);
  EXPECT_TRUE(asks());
}

TEST_F(MachineScreen, LeavesOnceAndOnlyWhenNoLevelUpWaits) {
  enter();
  // A waiting level-up keeps GoLobby() from even starting to leave.
  info_game::lv_up_now = true;
  EXPECT_FALSE(screen().ProcReadyPopup());
  screen().GoLobby();
  EXPECT_FALSE(screen().IsExitGameStart());
  info_game::lv_up_now = false;
  ProcPopup::ClearPopup();
  game.frame();
  EXPECT_TRUE(screen().ProcReadyPopup());

  NetManager::Instance().AllClearRequest();
  screen().GoLobby();
  // The second call must not send another recoup_check.php. Leaving then waits for RecoupClose(),
  // after which the machine is gone.
  screen().GoLobby();
  game.run(0.5f);
  EXPECT_EQ(game.countRequests("recoup_check.php"), 1);
  screen().RecoupClose();
  game.run(1);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
  EXPECT_FALSE(info_obj::goSlot);
}

TEST_F(MachineScreen, LeavesForAnotherMachineWhenAllPopupsHaveBeenSeen) {
  enter();
  // The mode is set directly, to wait at the last step: two seconds under a popup change nothing,
  // and one second without it is enough to leave.
  screen().mode = ModeSlot::MODE_WAIT_EXIT;
  ProcPopup::Insert("ConnectionLost");
  screen().Process();
  game.run(2);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_SLOT);
  ProcPopup::ClearPopup();
  game.run(1);
  EXPECT_NE(*ProcMode::mode, Def::MODE_SLOT);
}

TEST_F(MachineScreen, BadgeCountsBoostedSpinsAndHidesAtNone) {
  myInfo().item_2xbooster_count(3);
  enter();
  const auto places = info_obj::pn_slot->find("Booster_UI_Position");
  const auto count = places->findDeep("BoosterCount")->get<engine::Text>();
  EXPECT_TRUE(places->active());
  // The badge hangs in the place named after the current machine, number 2.
  EXPECT_EQ(count->object().parent()->parent()->name(), "S002");
  myInfo().item_2xbooster_count(2);
  EXPECT_EQ(count->text, "2 spins");
  // Free games hide the badge without touching the count, so it returns by itself when they end.
  slotInfo().IsRemainFreeGames(true);
  EXPECT_FALSE(places->active());
  slotInfo().IsRemainFreeGames(false);
  EXPECT_TRUE(places->active());
  myInfo().item_2xbooster_count(1);
  EXPECT_EQ(count->text, "1 spin");
  myInfo().item_2xbooster_count(0);
  EXPECT_FALSE(places->active());
}

TEST_F(MachineScreen, ATouchOnTheReelsSpinsButNotOneOnAButtonABoardOrInTheZoneOfTheControlBar) {
  enter();
  const auto spinsAfterTouch = [&](engine::Vec2 place) {
    engine::Input::feedPointer(place, true);
    game.run(0.5f);
    engine::Input::feedPointer(place, false);
    // Read before the six seconds that bring the reels to rest, so that each touch starts from
    // Ready.
    const bool spins = !reels().EqualsState(TempReelMachine::States::Ready);
    game.run(6);
    return spins;
  };
  EXPECT_FALSE(spinsAfterTouch({0, 560})) << "on what belongs to a button";
  EXPECT_FALSE(spinsAfterTouch({0, 440})) << "on a picture that takes taps";
  EXPECT_FALSE(spinsAfterTouch({0, -500}));
  EXPECT_TRUE(spinsAfterTouch({0, -300}));
  slotInfo().IsClassicSlot = true;  // its bar is higher
  EXPECT_FALSE(spinsAfterTouch({0, -300}));
  // Of these three heights only -200 parts the next two touches: -250 lies below it and does
  // nothing, -150 lies above it and spins.
  info_balance::touch_ys = std::vector<float>{10, -200, 0};
  EXPECT_FALSE(spinsAfterTouch({0, -250}));
  EXPECT_TRUE(spinsAfterTouch({0, -150}));
}

}  // namespace
}  // namespace tessarine
