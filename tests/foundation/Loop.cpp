// Managers, clicked buttons and the log.
#include <gmock/gmock.h>

#include "engine/Class.h"
#include "engine/Ui.h"

#include "Game.h"
#include "foundation/ContainerProcess.h"
#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/LogSender.h"
#include "foundation/MonoSingleton.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/StateMachine.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

// Counts its own set-ups and disposals, so the tests can tell when MonoSingleton makes, finds or
// drops an instance.
class Keeper : public MonoSingleton<Keeper> {
 public:
  void Init() override {
    ++inits;
    // Asking for the instance during Init must give this same object. If it were not known yet, a
    // second one would be made and inits would go past 1.
    Instance().asked = true;  // uses itself
  }
  void Dispose() override { ++disposals; }
  bool asked = false;
  // Static because they are read after the object is gone. They carry over between tests, so
  // whoever counts must reset them first.
  static inline int inits, disposals;
};
const engine::Class<Keeper> declaredKeeper("Keeper");

class ManagerTest : public ::testing::Test {
 protected:
  ManagerTest() { Keeper::inits = Keeper::disposals = 0; }
  Game game;
};

TEST_F(ManagerTest, IsMadeOnDemandOnceAndBearsItsName) {
  Keeper& keeper = Keeper::Instance();
  EXPECT_EQ(&Keeper::Instance(), &keeper);
  EXPECT_TRUE(keeper.asked);
  EXPECT_EQ(Keeper::inits, 1);
  EXPECT_EQ(keeper.object().name(), "Keeper");
  game.expectLog("MonoSingleton::No instance of Keeper, a temporary one is created.");
  keeper.object().destroy();
  // The destruction is carried out by the frame, so Dispose is checked after it.
  game.frame();
  EXPECT_EQ(Keeper::disposals, 1);
  game.expectLog("MonoSingleton::OnDestroy():: instance=Keeper");
  // Once the old instance is gone the next call makes a new one, which runs Init again.
  Keeper::Instance();
  EXPECT_EQ(Keeper::inits, 2);
}

TEST(Managers, AreDisposedOfOnceWhenTheRunEnds) {
  Keeper::inits = Keeper::disposals = 0;
  {
    // The inner block ends the game before the counts are read. That inits stays at 1 shows that
    // the shutdown itself didn't bring up another Keeper.
    Game game;
    Keeper::Instance();
  }
  EXPECT_EQ(Keeper::disposals, 1);
  EXPECT_EQ(Keeper::inits, 1);
}

TEST_F(ManagerTest, OneThatStandsInTheSceneIsTaken) {
  // The component is placed by hand before anybody asks, so Instance must adopt it and still run
  // Init once.
  const auto placed = engine::Object::create("placed")->add<Keeper>();
  EXPECT_EQ(&Keeper::Instance(), &*placed);
  EXPECT_EQ(Keeper::inits, 1);
  game.expectNoLog("No instance of");
}

TEST(StartUp, BringsTheWholeGameToItsTitle) {
  Game game;
  game.enter();
  game.frame();
  game.run(1);
  game.expectLogs({"ContainerProcess::Awake", "ContainerProcess::Star", "set game mode 0 -> 0",
                   "balance url - ", "cache url - "});
  game.expectNoLog("nothing here");
  game.expectNoLog("temporary one is created");
  EXPECT_EQ(*ProcMode::mode, Def::MODE_TITLE);
}

TEST(ScreenModes, TheOldOneClosesBeforeTheNewOneBegins) {
  Game game;
  game.stage();
  std::string told;
  // Writes down the mode and the selected slot as seen in each callback, so the text shows both
  // the order of calls and the state at that moment.
  struct Screen : IContainerMode {
    Screen(std::string& told, std::string name) : told(told), name(std::move(name)) {}
    void tell(const char* what) {
      told += fmt::format("{} {} in {} of {}, ", name, what, *ProcMode::mode, *info_game::select_slot);
    }
    void Process() override { tell("steps"); }
    void Init() override { tell("begins"); }
    void Close() override { tell("closes"); }
    // The ampersand binds to told alone: both screens append to the test's string, while name is a
    // copy of their own.
    std::string &told, name;
  };
  (*ProcMode::s_arrContainerMode)[1] = std::make_unique<Screen>(told, "lobby");
  (*ProcMode::s_arrContainerMode)[3] = std::make_unique<Screen>(told, "loading");
  // SetMode2 puts mode 1 in place without calling the lobby's Init; the expected text has no
  // "lobby begins".
  ProcMode::SetMode2(1);
  info_game::select_slot = 2;
  info_obj::pn_popup->setPosition({5, 5, 0});
  ProcMode::SetMode(3);
  ProcMode::Process();
  // Close still sees mode 1 but already the slot reset from 2 to -1; Init sees the new mode 3. The
  // popup panel is back at the origin as well.
  EXPECT_EQ(told, "lobby closes in 1 of -1, loading begins in 3 of -1, loading steps in 3 of -1, ");
  EXPECT_EQ(info_obj::pn_popup->position(), engine::Vec3());
  game.expectLog("set game mode 1 -> 3");
}

TEST(StartUp, AClickIsKnownToAllUntilTheFrameEnds) {
  Game game;
  game.stage();
  engine::Pointer::select(&*engine::Object::create("btn_Close"));
  ProcInput::ButtonSwap();
  std::string seen;
  // Walks the real order of the frame but runs Reset alone. The mark is taken before the step
  // runs, so Reset's own place still counts as an x.
  for (const auto& [name, run] : ContainerProcess::frameOrder()) {
    seen += *ProcInput::nameButton == "Close" ? "x" : "-";
    if (run == ProcInput::Reset) run();
  }
  // At least ten places see the click, and at least one comes after Reset has cleared it.
  EXPECT_THAT(seen, testing::MatchesRegex("x{10,}-+"));
}

TEST(StateMachine, UpdatesOnlyTheCurrentState) {
  Game game;
  StateMachine<int>& machine = *engine::Object::create("machine")->add<StateMachine<int>>();
  std::string told;
  const auto tell = [&](const char* what) { return [&told, what] { told += what; }; };
  machine.AddState(1, tell("start1 "), tell("update1 "), tell("end1 "));
  machine.AddState(2, tell("start2 "), nullptr, nullptr);
  machine.ChangeState(1);
  // Changing to the current state does nothing. Without this the text would show a second start1.
  machine.ChangeState(1);
  game.frame();
  machine.ChangeState(2);
  game.frame();
  machine.ChangeState(7);
  machine.ChangeState(1);
  // ChangeState runs start and a first update at once, and the frame adds the second update1.
  // State 2 has no update or end, and the unknown state 7 adds nothing, so the last change yields
  // start1 update1 without a frame.
  EXPECT_EQ(told, "start1 update1 update1 end1 start2 start1 update1 ");
  // An unknown state still ends the current one, so the machine is no longer in state 1.
  machine.ChangeState(7);
  EXPECT_FALSE(machine == 1);
  told.clear();
  // State 3 leaves during the update that ChangeState itself runs: end3, start1 and update1 come
  // from inside that call, and the frame adds the last update1.
  machine.AddState(
      3, nullptr, [&] { machine.ChangeState(1); }, tell("end3 "));
  machine.ChangeState(3);
  game.frame();
  EXPECT_EQ(told, "end3 start1 update1 update1 ") << "an update may leave its state";
}

TEST(ProcInput, KnowsAClickByTheEndOfItsName) {
  Game game;
  // What follows the last underscore is the name; without an underscore the whole name is taken.
  for (const auto& [name, known] :
       {std::pair("btn_Close", "Close"), {"Buy", "Buy"}, {"slot_item_12", "12"}}) {
    engine::Pointer::select(&*engine::Object::create(name));
    ProcInput::ButtonSwap();
    EXPECT_EQ(*ProcInput::nameButton, known);
    ProcInput::Reset();
  }
  // With nothing selected the name stays empty, as Reset left it.
  engine::Pointer::select(nullptr);
  ProcInput::ButtonSwap();
  EXPECT_EQ(*ProcInput::nameButton, "");
}

TEST(PopupPanel, GivesTheFirstFreeButtonItsHandlerAndSwitchesItsLayer) {
  Game game;
  game.stage();
  // This button would otherwise be found before those made below. It takes a frame until it is
  // really gone.
  info_obj::pn_popup->find("FirstButton")->destroy();
  game.frame();
  const auto button = [&](const std::string& name, std::vector<std::string> methods) {
    const auto made = engine::Object::create(name, &**info_obj::pn_popup)->add<engine::Button>();
    // Methods named in onClick are kept apart from listeners; the two empty listeners show later
    // whether a button was touched.
    for (const auto& method : methods) made->onClick.push_back({.method = method});
    made->add([] {});
    made->add([] {});
    return made;
  };
  const auto own = button("own", {"OnClose"}), swap = button("swap", {"ButtonSwap"}),
             none = button("none", {});
  // The button with a method of its own is passed over and the one with ButtonSwap has its two
  // listeners replaced by one. The last button is free too but comes later, so it keeps both.
  ProcUtil::ConnectLinkGP();
  EXPECT_EQ(own->listeners.size(), 2u);
  EXPECT_EQ(swap->listeners.size(), 1u);
  EXPECT_EQ(none->listeners.size(), 2u);
  ProcUtil::PanelCanvasOn();
  // Switching on twice doesn't stack: a single PanelCanvasOff below removes the canvas.
  ProcUtil::PanelCanvasOn();
  EXPECT_EQ(info_obj::pn_popup->get<engine::Canvas>()->order, 2);
  ProcUtil::PanelCanvasOff();
  EXPECT_FALSE(info_obj::pn_popup->get<engine::Canvas>());
}

TEST(Debug, IsSilentUntilItIsSwitchedOn) {
  Game game;
  Debug::ToggleShowDebugMessages(false);
  Debug::Log("hidden");
  Debug::ToggleShowDebugMessages(true);
  Debug::LogFormat("{} shown", 1);
  game.expectNoLog("hidden");
  game.expectLog("1 shown");
}

TEST(RemoteLog, PostsRecordsInTheColourOfTheirTag) {
  Game game;
  game.answer("/log/", {"ok"});
  LogSender::Connect("10.0.0.9");
  Debug::Log("ab");
  Debug::LogWarning("not sent");
  Debug::Log("[PACKET_SEND] x");
  Debug::LogError("M");
  // One request for "ab", one for the tagged line and two for the error; the warning sends none.
  ASSERT_EQ(game.requests().size(), 4u) << "an error arrives twice, once with its stack";
  const std::string first = game.requests()[0].body;
  EXPECT_EQ(first.size(), 24u);
  // The length is given because the bytes contain zeros, at which a plain string would end. The
  // first four bytes change with the tag, as the second request shows.
  EXPECT_EQ(first.substr(0, 8), std::string("\xFF\xFF\xFF\0\x10\0\0\0", 8));
  // The text begins after 20 bytes, and two spaces plus "ab" bring the body to 24.
  EXPECT_EQ(first.substr(20), "  ab");
  EXPECT_EQ(game.requests()[0].url.substr(0, 25), "http://10.0.0.9:8080/log/");
  EXPECT_EQ(game.requests()[1].body.substr(0, 4), std::string("\xFF\x7B\x9E\0", 4));
  EXPECT_NE(game.requests()[3].body.find("  [ERROR] M [callstack] "), std::string::npos);
}

TEST(RemoteLog, FallsSilentWhenNobodyAnswers) {
  Game game;
  game.answer("/log/", {"", 0, "couldn't connect to host"});
  LogSender::Connect();
  Debug::Log("one");
  // Gives the failure time to arrive; the second message is then dropped without a request.
  game.run(0.5f);
  Debug::Log("two");
  EXPECT_EQ(game.requests().size(), 1u);
}

}  // namespace
}  // namespace tessarine
