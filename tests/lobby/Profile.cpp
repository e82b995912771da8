// The player's card and the picker of his picture.
#include "foundation/ProcUtil.h"
#include "lobby/UIMyInfo.h"
#include "lobby/dialogs/DCEditPhoto.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "shell/Lobby.h"
#include "shell/UIDialog.h"
#include "shell/UILoading.h"

namespace tessarine {
namespace {

// XP [1,4] fills the level bar to 1/4, and VXP [400,1600] leaves 1,200 points to go. FC 7 is also
// the code the fixture gives the player.
constexpr const char* own = R"({"EC":0,"CH":50000,"LV":5,"XP":[1,4],"WC":1,"JP":2,"BG":3,"SP":4,"FC":7,
                                "VLV":1,"VXP":[400,1600]})";

class ProfileTest : public LobbyTest {
 protected:
  // SetMyInfo comes after the fields it shows in the lobby; set later, they would not reach the
  // panel through this call.
  ProfileTest() {
    enter();
    myInfo().FriendCode = 7;
    myInfo().NickName = "Ann";
    myInfo().Thumbnail = 3;
    myInfo().Level = 5;
    UIMyInfo::Instance().SetMyInfo(false);
    game.answer("player_info.php", {own});
  }
  static std::string dialog() { return gui().uiDialog->GetContentName(); }
  // Looks in whichever dialog is open at the moment, so Profile/userImage is the card's picture or
  // the picker's preview. Ask again after a change of dialog.
  static engine::Ref<engine::Object> part(const char* path) { return gui().uiDialog->content->find(path); }
  static float filled(const char* path) { return part(path)->get<engine::Image>()->filled; }
  static std::string name() { return part("Profile/Text_ID")->get<engine::InputField>()->text(); }
  static bool sees(const char* object) { return seen(**info_obj::pn_popup, object); }
  void open(const DCUserInfo::Whose& whose = {}) {
    DCUserInfo::Open(whose);
    game.run(1);
  }
  void rename(const std::string& to) {  // leaves the cursor in the field
    // The press has to come first: the loop below ends only when Backspace reaches a field that
    // has the cursor.
    press("Pencil");
    while (!name().empty()) hit(engine::Key::Backspace);
    engine::Input::feedText(to);
    game.frame();
  }
  // Down and up fall into separate frames, so that the next hit of the same key counts as a new
  // press.
  void hit(engine::Key key) {
    engine::Input::feedKey(key, true);
    game.frame(0.01f);
    engine::Input::feedKey(key, false);
    game.frame(0.01f);
  }
  // After an answer with an error code the modal stays open; its first button sends the same
  // request again, which then takes the next answer in the queue.
  void retry() {
    press("First", gui().goModal);
    game.run(1);
  }
};

TEST_F(ProfileTest, OnlyTheOwnCardCanBeChanged) {
  DCUserInfo::Open();
  // One short frame is not enough for the answer to arrive, so the card is still without its data.
  game.frame(0.01f);
  EXPECT_FALSE(sees("Pencil")) << "nothing is known yet";
  game.run(1);
  EXPECT_EQ(name(), "Ann");
  for (const char* button : {"Pencil", "BTN_EditPhoto", "btn_vip", "btn_login"}) EXPECT_TRUE(sees(button));
  EXPECT_EQ(text(part("Profile/vip/txt_point")), "1,200");
  EXPECT_EQ(filled("Profile/Image(bar)"), 0.25f);
  press("btn_Records");
  EXPECT_EQ(text(part("Record/value/Text3")), "4");
  EXPECT_FALSE(sees("Pencil"));

  // Answers are used up in order, so the old one has to go before the new one can count.
  game.forget("player_info.php");
  // XP and VXP have 0 as their second number: the bars must be full and the points 0, with no
  // division by zero and no negative rest. CH does not fit into 32 bits.
  game.answer("player_info.php",
              {R"({"EC":0,"CH":12345678901,"LV":9,"XP":[5,0],"FC":8,"VLV":15,"VXP":[9000,0]})"});
  const engine::Picture face = ProcUtil::GetThumbnailSprite(9);
  // Code 8 is not the player's 7, which hides the buttons. Name and picture come from the caller,
  // as the answer has neither; the last member is the dialog that closing leads back to.
  open({"Maximiliana Featherstone", 8, face, "DCLogin"});
  EXPECT_EQ(name(), "Maximiliana Featherstone");
  EXPECT_EQ(part("Profile/userImage")->get<engine::Image>()->picture, face);
  for (const char* button : {"Pencil", "BTN_EditPhoto", "btn_vip", "btn_login"}) EXPECT_FALSE(sees(button));
  EXPECT_EQ(text(part("Profile/vip/txt_point")), "0") << "the top level";
  EXPECT_EQ(filled("Profile/vip/vip_exp_gage/gage_cur"), 1);
  EXPECT_EQ(filled("Profile/Image(bar)"), 1);
  press("CloseBtn(Bg)");
  EXPECT_EQ(dialog(), "DCLogin");
  // Shown without Open, so the name given for the last card must not linger.
  gui().ShowDialog<DCUserInfo>();
  game.run(1);
  EXPECT_EQ(name(), "Ann") << "whoever says nothing gets the own card";
}

TEST_F(ProfileTest, ANameThatGetsThroughLateIsTheSameEverywhere) {
  game.answer("thumbnail_change.php", {R"({"EC":9})"});
  game.answer("thumbnail_change.php", {R"({"EC":0})"});
  open();
  // A name of spaces is not sent, and the field takes back the old one.
  rename("  ");
  hit(engine::Key::Return);
  EXPECT_EQ(name(), "Ann");
  EXPECT_EQ(game.countRequests("thumbnail_change.php"), 0);

  rename("Zoe");
  hit(engine::Key::Return);
  game.run(1);
  // The first answer is an error, so neither the field nor MyInfo may keep the new name yet.
  EXPECT_EQ(name(), "Ann");
  EXPECT_EQ(myInfo().NickName, "Ann");
  retry();
  EXPECT_EQ(name(), "Zoe");
  EXPECT_EQ(myInfo().NickName, "Zoe");
  EXPECT_EQ(UIMyInfo::Instance().textNickname->text, "Zoe");
  EXPECT_EQ(game.countRequests("thumbnail_change.php"), 2);
  rename(std::string(60, 'a'));
  EXPECT_EQ(name().size(), 50) << "as much as the server keeps";
}

TEST_F(ProfileTest, TheCloseButtonSendsTheNameAndTheAnswerFindsNoDialog) {
  // Half a second is long enough for the dialog to be gone when the answer comes.
  game.answer("thumbnail_change.php", {R"({"EC":9})", 0.5f});
  game.answer("thumbnail_change.php", {R"({"EC":0})", 0.5f});
  open();
  rename("Zoe");
  press("CloseBtn(Bg)");
  game.run(2);
  EXPECT_EQ(dialog(), "");
  EXPECT_EQ(myInfo().NickName, "Ann");
  retry();
  EXPECT_EQ(UIMyInfo::Instance().textNickname->text, "Zoe");
  EXPECT_EQ(myInfo().NickName, "Zoe");
}

TEST_F(ProfileTest, APictureThatGetsThroughLateIsTheSameEverywhere) {
  game.answer("thumbnail_change.php", {R"({"EC":9})"});
  game.answer("thumbnail_change.php", {R"({"EC":0})"});
  open();
  press("BTN_EditPhoto");
  game.run(1);
  const auto preview = [] { return part("Profile/userImage")->get<engine::Image>()->picture; };
  const auto face = [](int number) { return ProcUtil::GetThumbnailSprite(number); };
  EXPECT_EQ(preview(), face(3));
  press("5");
  press("6");
  EXPECT_EQ(preview(), face(6));
  EXPECT_EQ(myInfo().Thumbnail, 3);
  press("btn_Set");
  game.run(1);
  // The preview falls back to 5, the choice before the last, and not to the stored 3.
  EXPECT_EQ(preview(), face(5)) << "back to the one before";
  EXPECT_EQ(myInfo().Thumbnail, 3);
  retry();
  EXPECT_EQ(dialog(), "DCUserInfo");
  EXPECT_EQ(myInfo().Thumbnail, 6);
  EXPECT_EQ(UIMyInfo::Instance().imagePic->picture, face(6));
  EXPECT_EQ(part("Profile/userImage")->get<engine::Image>()->picture, face(6));
}

TEST_F(ProfileTest, PicturesOfHigherLevelsAreLockedAndTheHighestNotShown) {
  auto& table = gui().thumbnailSortList;
  table.resize(4);
  // The player has level 5: pictures 0 and 1 are open, 2 is locked and 3 is left out.
  const int levels[] = {0, 5, 10, 51};
  for (int i = 0; i < 4; ++i) table[i].second["L"] = levels[i];
  myInfo().FacebookId = "100001";
  gui().LoginFace->picture = ProcUtil::GetThumbnailSprite(40);
  DCEditPhoto::Open();
  game.run(1);
  EXPECT_FALSE(sees("3"));
  EXPECT_FALSE(part("Scroll/Content/1/LockTag")->active());
  EXPECT_EQ(text(part("Scroll/Content/2/LockTag/Text(Level)")), "Level 10");
  press("0");
  // A locked picture ignores the press, so the preview keeps what picture 0 brought: the Facebook
  // face.
  press("2");
  EXPECT_EQ(part("Profile/userImage")->get<engine::Image>()->picture, gui().LoginFace->picture);
}

TEST_F(ProfileTest, APickerClosedBeforeItsGridLeavesNoSpinner) {
  DCEditPhoto::Open();
  game.frame();
  gui().HideDialogNow();
  game.run(1);
  EXPECT_FALSE(gui().uiLoading->goDataLoading->active());
}

TEST_F(ProfileTest, TheThirdMachineIsNotSeenBehindThePicker) {
  const auto machine = engine::Object::create("s003", *info_obj::pn_slot);
  info_obj::goSlot = machine;
  myInfo().SlotIndex = 3;
  DCEditPhoto::Open();
  game.run(1);
  // The machine is hidden by a Canvas that is switched off. Closing has to remove that Canvas, and
  // the object itself must still be active.
  EXPECT_FALSE(machine->get<engine::Canvas>()->on);
  back();
  EXPECT_FALSE(machine->get<engine::Canvas>());
  EXPECT_TRUE(machine->active());
}

}  // namespace
}  // namespace tessarine
