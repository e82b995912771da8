/*
 * Exercises the download, storage and delivery of packages of templates. A served list maps keys
 * to versioned files, and LoadPrefab queues a callback that Process answers once the file has been
 * fetched, stored and loaded. Several keys may share one file, so its download and its memory are
 * shared too. The tests vary what the server, the disk and the list do, then look at the order of
 * answers, the request counts, the popups and the loading shade. Those who wait under the shade
 * are told of a failure, while the others go on waiting or are dropped.
 */
#include "engine/Device.h"
#include "engine/Storage.h"

#include "Game.h"
#include "foundation/Config.h"
#include "foundation/Deployment.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "pack/PackedScene.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "shell/UILoading.h"

namespace tessarine {
namespace {

using engine::Files;

constexpr const char* list = "json/bundle_aos_qa.json";

class PackagesTest : public ::testing::Test {
 protected:
  PackagesTest() {
    Deployment::set("content", "https://content/");
    game.stage();
    game.frame();
    // Answers are matched by part of the address, so this one serves s002_3 and s002_4 alike, half
    // a second after the request.
    game.answer("slot/s002", {package, 0.5f});
  }
  // Two keys name the same file, once in capitals, so they must end up as one download. The number
  // after the underscore is the version.
  void init(const std::string& packages = R"(["s002","s002","Slot/S002_3"],["s002_pay","","slot/s002_3"])") {
    game.forget(list);
    // The first block is for other client versions and names s002_1. Were it chosen, the tests
    // would not see s002_3 requested.
    game.answer(list, {R"([{"client_version":["9.0.0","9.9.9"],"bundles":[["s002","","old/s002_1"]]},)"
                       R"({"client_version":["1.0.0","1.0.0"],"bundles":[)" +
                       packages + "]}]"});
    ProcBundles::Init();
    run(0.25f);
  }
  void run(float seconds) {
    for (float time = 0; time < seconds; time += Game::frameTime) {
      game.frame();
      ProcBundles::Process();
    }
  }
  void ask(const std::string& key, const std::string& who, bool isUnderShade = false) {
    ProcBundles::LoadPrefab(
        key,
        [this, who](engine::Ref<engine::Object> prototype) {
          // An empty prototype is how a waiting caller learns of a failure; it is recorded as
          // "none".
          told += who + ":" + (prototype ? prototype->name() : "none") + " ";
        },
        isUnderShade);
  }
  static bool isShadeUp() { return GUIManager::Instance().uiLoading->goDataLoading->active(); }

  Game game;
  // Members are set before the constructor's body runs, so the package is ready when the body
  // hands it to the server. It holds two templates, one for each key of the default list.
  const std::string package = PackedScene("s002 + Text text=Two\ns002_pay\n").bytes;
  std::string told;
};

TEST_F(PackagesTest, TwoRequestsShareOneDownloadAndAreAnsweredInTheirOrder) {
  init();
  ask("s002", "first");
  ask("s002_pay", "second");
  ask("s002", "third");
  run(0.25f);
  // Requests with a callback don't count here; a tile is known by its empty one.
  EXPECT_EQ(ProcBundles::NumDownSlot(), 0) << "no tile asked";
  EXPECT_TRUE(ProcBundles::isOnItsWay("s002"));
  EXPECT_EQ(told, "");
  run(1);
  EXPECT_EQ(told, "first:s002 second:s002_pay third:s002 ");
  EXPECT_EQ(game.countRequests("bundle/aos/slot/s002_3"), 1);
  EXPECT_EQ(ProcBundles::GetVersion("s002"), "3");
  ask("s002", "at once");
  // The tail of 13 characters is there before another frame runs, so a loaded package answers
  // inside the call.
  EXPECT_EQ(told.substr(told.size() - 13), "at once:s002 ");
  EXPECT_TRUE(ProcBundles::GetPrefabsBundle("s002"));
  // The package leaves memory when both of its keys are unloaded. The stored file is not affected,
  // so HasPrefab stays true.
  ProcBundles::UnloadPrefab("s002");
  EXPECT_TRUE(ProcBundles::GetPrefabsBundle("s002")) << "its other template is in use";
  ProcBundles::UnloadPrefab("s002_pay");
  EXPECT_FALSE(ProcBundles::GetPrefabsBundle("s002"));
  EXPECT_TRUE(ProcBundles::HasPrefab("s002"));
}

TEST_F(PackagesTest, AStoredPackageSurvivesARestartAndIsSweptWhenItIsReplaced) {
  init();
  ProcBundles::LoadPrefab("s002", {}, false);
  // Progress runs from 0 to 1, and the key is found in capitals too.
  EXPECT_EQ(ProcBundles::GetSlotProtage("S002"), 0);
  run(1);
  EXPECT_EQ(ProcBundles::GetSlotProtage("S002"), 1);
  EXPECT_EQ(Files::read("bundle.dat"), R"(["s002_3"])");
  // A file the record doesn't know is swept by the next Init.
  Files::write("Bundle/stray", "x");
  init();
  EXPECT_TRUE(ProcBundles::HasPrefab("s002"));
  EXPECT_EQ(Files::list("Bundle"), std::vector<std::string>{"s002_3"});
  Files::remove("bundle.dat");
  Files::write("bundle.dat", "");
  init();
  EXPECT_TRUE(ProcBundles::HasPrefab("s002")) << "the other copy of the list holds";
  ask("s002", "stored");
  run(0.5f);
  EXPECT_EQ(told, "stored:s002 ");
  // Still the one request from the start: after the restarts the template comes from storage.
  EXPECT_EQ(game.countRequests("slot/s002_3"), 1);
  // The list now wants version 4, so the stored version 3 no longer counts and both file and
  // record go.
  init(R"(["s002","s002","slot/s002_4"])");
  EXPECT_FALSE(ProcBundles::HasPrefab("s002"));
  EXPECT_TRUE(Files::list("Bundle").empty());
  EXPECT_EQ(Files::read("bundle.dat"), "");
}

TEST_F(PackagesTest, ADamagedFileIsFetchedAgainAndStillDelivered) {
  init();
  game.forget("slot/s002");
  // Answers are used in the order given: first half a package, then a whole one for the second
  // try.
  game.answer("slot/s002", {package.substr(0, package.size() / 2)});
  game.answer("slot/s002", {package});
  ask("s002", "patient");
  run(2);
  EXPECT_EQ(told, "patient:s002 ");
  game.expectLog("Load Bundle Error ReDownload - s002_3");
}

TEST_F(PackagesTest, AServerInTroubleIsAskedOnceASecond) {
  init();
  game.forget("slot/s002");
  game.answer("slot/s002", {"", 0, "503 Service Unavailable"});
  ask("s002", "patient");
  run(2.5f);
  // Tries at about 0, 1 and 2 seconds make three within 2.5.
  EXPECT_EQ(game.countRequests("slot/s002_3"), 3);
  game.forget("slot/s002");
  game.answer("slot/s002", {package});
  run(1.5f);
  EXPECT_EQ(told, "patient:s002 ");
}

TEST_F(PackagesTest, AServerThatKeepsRefusingHoldsNobodyUnderTheShade) {
  ProcMode::mode = 1;
  init();
  game.forget("slot/s002");
  game.answer("slot/s002", {"", 0, "404 Not Found"});
  // Waits without the shade, so it hears nothing of the refusals and stays queued until the file
  // comes at last.
  ask("s002", "silent");
  ask("s002_pay", "first", true);
  // Still undecided after 8.5 seconds; by 10.5 the caller under the shade is released with an
  // empty prototype and one popup.
  run(8.5f);
  EXPECT_EQ(told, "");
  EXPECT_TRUE(isShadeUp());
  run(2);
  EXPECT_EQ(told, "first:none ");
  EXPECT_FALSE(isShadeUp());
  ASSERT_EQ(ProcPopup::lst->size(), 1u);
  EXPECT_EQ(ProcPopup::lst->at(0).type, "DownloadError");
  ask("s002", "second", true);
  run(1.25f);
  EXPECT_EQ(told, "first:none second:none ") << "one refusal is enough now";
  game.forget("slot/s002");
  game.answer("slot/s002", {package});
  run(1.5f);
  EXPECT_EQ(told, "first:none second:none silent:s002 ");
}

TEST_F(PackagesTest, ALostConnectionIsNoRefusal) {
  init();
  game.forget("slot/s002");
  game.answer("slot/s002", {"", 0, "couldn't connect to host"});
  ask("s002", "patient", true);
  // The same wait that ends a 404 changes nothing here, because no server has answered; the
  // request lives on until the line is back.
  run(20);
  EXPECT_TRUE(isShadeUp());
  game.forget("slot/s002");
  game.answer("slot/s002", {package});
  run(1.5f);
  EXPECT_EQ(told, "patient:s002 ");
}

TEST_F(PackagesTest, TheShadeGoesWithTheLastWhoWaitsUnderIt) {
  init(R"(["s002","","slot/s002_3"],["s022","","slot/s022_1"],["s057","","slot/s057_1"])");
  game.answer("slot/s057", {package, 2});
  ProcBundles::LoadPrefab("s022", {}, true);  // as a tile does; it never arrives
  EXPECT_EQ(ProcBundles::NumDownSlot(), 1);
  ask("s022", "silent");
  // Neither request for s022 raises the shade: the tile has no callback to wait for, and the other
  // asked without it.
  EXPECT_FALSE(isShadeUp());
  ask("s002", "first", true);
  ask("s057", "last", true);
  run(1.5f);
  EXPECT_EQ(told, "first:s002 ");
  // s002 has come after half a second but s057 takes two, so one caller still waits. When that one
  // is served the shade falls, although s022 is still outstanding.
  EXPECT_TRUE(isShadeUp());
  run(1.5f);
  EXPECT_FALSE(isShadeUp());
}

TEST_F(PackagesTest, ForeverDamagedOnesAreGivenUpAndTheNextRequestStartsAfresh) {
  ProcMode::mode = 1;
  init();
  game.forget("slot/s002");
  game.answer("slot/s002", {"garbage"});
  ask("s002", "nobody");
  run(3);
  // A file that arrives but can't be used is fetched four times and then dropped, callback
  // included, unlike a refusal, which keeps silent callers queued.
  EXPECT_EQ(game.countRequests("slot/s002_3"), 4);
  EXPECT_FALSE(ProcBundles::isOnItsWay("s002"));
  EXPECT_EQ(ProcPopup::lst->at(0).type, "DownloadError");
  game.forget("slot/s002");
  game.answer("slot/s002", {package});
  ask("s002", "again");
  run(1);
  EXPECT_EQ(told, "again:s002 ");
}

TEST_F(PackagesTest, ThreeQuartersOfThePackageMustBeFree) {
  ProcMode::mode = 1;
  init();
  const auto size = static_cast<std::int64_t>(package.size());
  // One byte below three quarters of the size is refused; the exact figure, set further down, is
  // accepted.
  engine::Device::facts().freeStorage = size * 15 / 20 - 1;
  ProcBundles::LoadPrefab("s002", {}, false);
  run(1);
  EXPECT_FALSE(ProcBundles::HasPrefab("s002"));
  EXPECT_EQ(ProcBundles::GetSlotProtage("s002"), 0);
  EXPECT_EQ(ProcPopup::lst->at(0).type, "HaveNoSpaceLobby");
  engine::Device::facts().freeStorage = size * 15 / 20;
  ProcBundles::LoadPrefab("s002", {}, false);
  run(1);
  EXPECT_TRUE(ProcBundles::HasPrefab("s002"));
  // With a boundless figure from the device, the result must still be held down by the real disk.
  engine::Device::facts().freeStorage = std::numeric_limits<std::int64_t>::max();
  EXPECT_LT(ProcUtil::GetFreeSize(), engine::Device::facts().freeStorage) << "the disk has its own end";
}

TEST_F(PackagesTest, OneThatCantBeWrittenIsNotRecorded) {
  ProcMode::mode = 1;
  init();
  // A folder that isn't empty stands where the file should go, so writing fails. The shade must
  // fall all the same, and no record may claim the package.
  Files::makeFolder("Bundle/s002_3/in the way");
  ProcBundles::LoadPrefab(
      "s002", [](engine::Ref<engine::Object>) {}, true);
  EXPECT_TRUE(isShadeUp());
  run(1);
  EXPECT_FALSE(isShadeUp());
  EXPECT_FALSE(ProcBundles::HasPrefab("s002"));
  EXPECT_FALSE(Files::exists("bundle.dat"));
  EXPECT_EQ(ProcPopup::lst->at(0).type, "HaveNoSpaceLobby");
}

TEST_F(PackagesTest, ACancelledDownloadCanStartAgain) {
  init();
  ask("s002", "cancelled");
  run(0.25f);
  // Comes before the half second is over, so the callback is dropped along with the download.
  ProcBundles::SlotCancel("s002");
  run(1);
  EXPECT_EQ(told, "");
  ask("s002", "again");
  run(1);
  EXPECT_EQ(told, "again:s002 ");
  // Takes the key out of the record while the file stays; a later request is still delivered.
  ProcBundles::RemoveSlot("s002");
  EXPECT_FALSE(ProcBundles::HasPrefab("s002"));
  EXPECT_EQ(Files::list("Bundle"), std::vector<std::string>{"s002_3"})
      << "the file stays until it is replaced";
  told.clear();
  ask("s002", "anew");
  run(1);
  EXPECT_EQ(told, "anew:s002 ");
}

TEST_F(PackagesTest, UnknownKeysAndBrokenListsAreSurvived) {
  // The number in the second row breaks the list, but the row before it stays known.
  init(R"(["s002","s002","slot/s002_3"],["x",5])");
  game.expectLog("the package list is damaged");
  EXPECT_EQ(ProcBundles::GetSlotProtage("s002"), 0);
  // -1 marks an unknown key, as against 0 for a known one with nothing loaded yet.
  EXPECT_EQ(ProcBundles::GetSlotProtage("s999"), -1);
  EXPECT_EQ(ProcBundles::GetVersion("s999"), "1");
  EXPECT_FALSE(ProcBundles::GetPrefabsBundle("s999"));
  ProcBundles::RemoveSlot("s999");
  ProcBundles::SlotCancel("s999");
  ask("s999", "nobody");
  // An unknown key gets no callback at all, just a line in the log.
  EXPECT_EQ(told, "");
  game.expectLog("LoadPrefab file not list : s999");
}

}  // namespace
}  // namespace tessarine
