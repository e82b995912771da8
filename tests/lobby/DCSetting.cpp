/*
 * Opens the settings dialog in a lobby, presses its switches and buttons and checks what follows
 * at once, what follows on closing and what a newly opened dialog shows. Sound, push and server
 * choice react to the press itself, while the request about notifications goes out when the dialog
 * closes. Tests that depend on configuration or deployment values set them before open().
 */
#include "lobby/dialogs/DCSetting.h"

#include <gmock/gmock.h>

#include "engine/Device.h"

#include "foundation/Config.h"
#include "foundation/Deployment.h"
#include "foundation/LocalData.h"
#include "foundation/SoundManager.h"
#include "foundation/VersionSetter.h"
#include "rewards/PushSdk.h"
#include "shell/Lobby.h"
#include "shell/UIDialog.h"

namespace tessarine {
namespace {

class DCSettingTest : public LobbyTest {
 protected:
  DCSettingTest() {
    // In place before the lobby is entered, so that whatever looks for the push service on entry
    // finds the one the tests can read.
    PushSdk::set(push);
    enter();
  }
  // The reference is good only while the dialog is open; after close() a test calls open() again.
  DCSetting& open() {
    const auto dialog = gui().ShowDialog<DCSetting>();
    game.run(0.5f);
    return *dialog;
  }
  void close() {
    press("CloseBtn(Bg)");
    game.run(1);
  }
  // Presses the switch of a line and tells whether it is on now.
  bool turn(const DCSetting& dialog, int index) {
    // The button is looked for inside one frame, since the lines share the name Switch. The same
    // index leads to the line's frame, button and text.
    press("Switch", dialog.find("Setting/Frame" + std::to_string(index)));
    const bool on = dialog.button.at(index)->on();
    EXPECT_EQ(dialog.text.at(index)->active(), on);
    return on;
  }

  const std::shared_ptr<LocalPush> push = std::make_shared<LocalPush>();
};

TEST_F(DCSettingTest, SwitchesActAtOnceAndStayAsTheyWereLeft) {
  SoundManager::Instance().PlayLocalBGM("bgm_lobby", true);
  DCSetting& dialog = open();
  game.expectNoLog("setvalue");
  EXPECT_FALSE(turn(dialog, DCSetting::Music));
  EXPECT_FALSE(SoundManager::Instance().IsPlayingCurrentBGM());
  EXPECT_TRUE(turn(dialog, DCSetting::Music));
  EXPECT_TRUE(SoundManager::Instance().IsPlayingCurrentBGM());
  EXPECT_FALSE(turn(dialog, DCSetting::Effects));
  EXPECT_FALSE(SoundManager::Instance().IsEffectOn);
  EXPECT_FALSE(turn(dialog, DCSetting::Notifications));
  EXPECT_FALSE(push->isSubscribed);
  EXPECT_FALSE(turn(dialog, DCSetting::Touch));
  close();

  push->isSubscribed = true;  // by the phone's own settings
  const LocalData& kept = myInfo().LocalDataLoad();
  EXPECT_EQ((std::array{kept.IsMusic, kept.IsSFX, kept.IsNotify, kept.IsTouch}),
            (std::array{true, false, false, false}));
  // The saved IsNotify is still false, yet the switch must show on: the dialog takes this state
  // from the push service and not from the saved data.
  const DCSetting& again = open();
  const auto isOn = [&](int index) { return again.button.at(index)->on(); };
  EXPECT_TRUE(isOn(DCSetting::Music) && isOn(DCSetting::Notifications));
  EXPECT_FALSE(isOn(DCSetting::Effects) || isOn(DCSetting::Touch));
}

TEST_F(DCSettingTest, TheServerHearsOnceWhetherThePlayerWantsNotifications) {
  turn(open(), DCSetting::Notifications);
  // Nothing is sent while the dialog is open, so switching back and forth would cost no requests.
  EXPECT_EQ(game.countRequests("game_option.php"), 0);
  close();
  EXPECT_EQ(game.countRequests("game_option.php"), 1);
  // The body is percent-encoded: quotes appear as %22 and the colon as %3A.
  EXPECT_THAT(game.lastBody("game_option.php"), testing::HasSubstr("%22PS%22%3A0"));
}

TEST_F(DCSettingTest, OnlyInHouseTheServerCanBeChosen) {
  Config::a().urlType = UrlType::AWS_LIVE;
  EXPECT_FALSE(open().find("Setting/Frame3")->active());
  close();
  Config::a().urlType = UrlType::LOCAL_QA_DEV;
  const DCSetting& dialog = open();
  const auto isLit = [&](const char* choice) {
    return dialog.find("Setting/Frame3")->find(choice)->active();
  };
  EXPECT_TRUE(isLit("Choice1/On") && !isLit("Choice2/On"));
  press("Choice2");
  // The choice holds from the press on, without closing the dialog.
  EXPECT_EQ(Config::a().urlType, UrlType::LOCAL_QA_LIVE);
  EXPECT_TRUE(isLit("Choice2/On") && !isLit("Choice1/On"));
}

TEST_F(DCSettingTest, TellsTheBuildAndOpensOurPages) {
  Config::a().urlType = UrlType::AWS_LIVE;
  VersionSetter::instance->version = "1.0.3";
  VersionSetter::instance->build_code = 57;
  myInfo().FriendCode = 4711;
  // The first value has no slash at its end and the second has one; the expected addresses below
  // show a single slash at the joint in both cases.
  Deployment::set("site", "https://site.test");
  Deployment::set("legal", "https://legal.test/");
  const DCSetting& dialog = open();
  EXPECT_EQ(text(dialog.find("Acount/Info/AppVersion(Text)")), "LIVE_1.0.3(a57)");
  EXPECT_EQ(text(dialog.find("Acount/Info/FriendsCode(Text)")), "4711");
  const std::pair<const char*, const char*> pages[] = {
      {"FAQ", "https://site.test/faq"},
      {"Privacy", "https://legal.test/data/privacy-policy.html"},
      {"Terms", "https://legal.test/data/terms-of-service.html"}};
  for (const auto& [button, address] : pages) {
    press(button);
    EXPECT_EQ(engine::Device::lastAddress(), address);
  }
  close();
  // With this value the letter before the build code changes from a to b, which shows in a newly
  // opened dialog.
  Deployment::set("social.app", "local");
  EXPECT_EQ(text(open().find("Acount/Info/AppVersion(Text)")), "LIVE_1.0.3(b57)");
}

}  // namespace
}  // namespace tessarine
