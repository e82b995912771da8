/*
 * Sends a player's inquiry through the form that the settings dialog opens, and checks what
 * reaches the mail transport and how the lobby is left. The fixture installs its own transport
 * before it enters the lobby; this records each letter and returns a mail that mirrors the shared
 * Post. A test fills in the form with write(), presses btn_send, changes the Post to decide the
 * letter's fate and runs the game so that the form can notice. The address check at the end needs
 * neither form nor lobby.
 */
#include "lobby/dialogs/ContactUs.h"

#include <gmock/gmock.h>

#include "foundation/Deployment.h"
#include "lobby/SocialNetwork.h"
#include "shell/Lobby.h"
#include "shell/UIDialog.h"
#include "shell/UILoading.h"
#include "shell/UIPopup.h"

namespace tessarine {
namespace {

using testing::HasSubstr;

// The form as the settings open it. Its letters go to the test, which says what becomes of them.
class ContactUsTest : public LobbyTest {
 protected:
  // Shared by the test and the mails handed out, so a letter's fate can still change after the
  // form has taken its mail.
  struct Post {
    bool isDone = false;
    int progress = 0;
    std::string error;
  };
  class ScriptedMail : public engine::Mail {
   public:
    explicit ScriptedMail(std::shared_ptr<Post> post) : post_(std::move(post)) {}
    bool done() const override { return post_->isDone; }
    const std::string& error() const override { return post_->error; }
    int progress() const override { return post_->progress; }

   private:
    const std::shared_ptr<Post> post_;
  };

  ContactUsTest() {
    Deployment::set("mail.host", "mail.example.test");
    Deployment::set("mail.user", "game@example.test");
    Deployment::set("mail.password", "thirteen-long");
    engine::Mail::setTransport([this](const engine::Mail::Server& to, const engine::Mail::Letter& written) {
      server = to;
      letters.push_back(written);
      return std::make_unique<ScriptedMail>(post);
    });
    enter();
  }
  void open() {
    gui().ShowDialog("DCSetting");
    game.run(0.5f);
    press("Mail");
    game.run(0.5f);
  }
  void type(const char* field, const std::string& text) {
    press(field);
    // feedText names no field, so the press before it decides which one gets the text.
    engine::Input::feedText(text);
    game.frame();
  }
  void write(const std::string& address = "ann@example.test", const std::string& text = "Where are they?") {
    open();
    type("Email", address);
    type("Body", text);
  }
  // The cast gives null for no popup as well as for one of another type, so both count as closed.
  static bool isFormOpen() { return dynamic_cast<ContactUs*>(gui().customPopup.get()); }
  static bool isWaiting() { return gui().uiLoading->goDataLoading->active(); }
  std::string answer() {
    return gui().uiPopup->object().activeInScene() ? gui().uiPopup->textDesc->text : "";
  }
  void expectFreeAgain(const char* words) {
    EXPECT_THAT(answer(), HasSubstr(words));
    EXPECT_TRUE(engine::Pointer::on());
    EXPECT_FALSE(isWaiting());
    EXPECT_FALSE(isFormOpen());
  }

  // The transport reaches this through the fixture and holds no share of its own, so the count is
  // back at one when no mail is left.
  std::shared_ptr<Post> post = std::make_shared<Post>();
  engine::Mail::Server server;
  std::vector<engine::Mail::Letter> letters;
};

TEST_F(ContactUsTest, TheLetterTellsWhoWritesAndNothingCanBeTouchedUntilItHasLeft) {
  myInfo().NickName = "Ann";
  myInfo().FriendCode = 4711;
  write();
  press("Issue");
  game.frame();
  gui().customPopup->find("Issue/List")->child(4)->get<engine::Button>()->click();
  press("btn_send");
  ASSERT_EQ(letters.size(), 1u);
  EXPECT_EQ(server.host, "mail.example.test");
  EXPECT_EQ(server.port, 587);
  EXPECT_EQ(letters[0].sender, "ann@example.test");
  EXPECT_EQ(letters[0].senderName, "Ann");
  EXPECT_EQ(letters[0].recipient, "support@tessarine.example");
  EXPECT_EQ(letters[0].subject, "Purchasing Issue");
  EXPECT_TRUE(
      letters[0].text.starts_with("Player data \n Player ID (Friends Code) : 4711. \n Build Version : "));
  EXPECT_TRUE(
      letters[0].text.ends_with(" User E-Mail : ann@example.test \n\n User Input Text\nWhere are they?"));

  EXPECT_FALSE(engine::Pointer::on());
  EXPECT_TRUE(isWaiting());
  // Neither a second press nor the back key may disturb a letter under way: it stays at one
  // letter, and the form stays open.
  press("btn_send");
  back();
  EXPECT_EQ(letters.size(), 1u);
  EXPECT_TRUE(isFormOpen());
  post->isDone = true;
  game.run(0.25f);
  expectFreeAgain("Submitted Successfully.");
  game.expectNoLog("thirteen-long");
}

TEST_F(ContactUsTest, AFailureIsToldAndThePlayerGoesOn) {
  const auto refused = [&] { post->isDone = true, post->error = "refused"; };
  const auto silent = [&] {
    // Progress last grows at the start of round 19, so the loop ends 21 s after it. Twelve more
    // seconds make 33, past the 30 s limit, which therefore runs from the last progress and not
    // from the sending.
    for (int second = 0; second < 40; ++second) post->progress += second < 20, game.run(1);
    EXPECT_TRUE(isFormOpen()) << "something moved less than 30 s ago";
    game.run(12);
  };
  for (const std::function<void()>& fate : {std::function<void()>(refused), std::function<void()>(silent)}) {
    *post = {};
    write();
    press("btn_send");
    fate();
    game.run(0.25f);
    expectFreeAgain("Your inquiry has not been sent successfully.");
    // The answer and the settings are both closed, so that the next write() can start from the
    // lobby again.
    gui().HidePopup(true);
    gui().HideGUINow();
    game.run(0.5f);
  }
  game.expectLogs({"Mail Send Error : refused", "Mail Send Error : the mail server is silent"});

  Deployment::set("mail.password", "");
  write();
  press("btn_send");
  game.run(0.25f);
  // The two letters are those of the loop; this third attempt ends in the same words without
  // reaching the transport.
  EXPECT_EQ(letters.size(), 2u);
  expectFreeAgain("Your inquiry has not been sent successfully.");
}

TEST_F(ContactUsTest, AFormThatIsTakenAwayWhileItSendsGivesTheTouchBack) {
  write();
  press("btn_send");
  // The new popup displaces the form while the Post is still not done, so the touch has to come
  // back without an answer to the letter.
  ProcPopup::Insert("ConnectionLost");
  game.frame();
  EXPECT_TRUE(engine::Pointer::on());
  EXPECT_FALSE(isWaiting());
  EXPECT_EQ(post.use_count(), 1) << "the letter is still under way";
}

TEST_F(ContactUsTest, WhatIsMissingIsAskedFor) {
  write("ann@Example.test");
  press("btn_send");
  EXPECT_THAT(answer(), HasSubstr("Please enter your e-mail address"));
  gui().HidePopup(true);
  gui().HideGUINow();
  write("ann@example.test", "");
  press("btn_send");
  EXPECT_EQ(answer(), "Not enough data.");
  EXPECT_TRUE(isFormOpen());
  EXPECT_TRUE(letters.empty());
}

TEST_F(ContactUsTest, AClosingFormSendsNothing) {
  write();
  press("btn_exit");
  // Pressed right after btn_exit, before the closing has had any time to run.
  press("btn_send");
  game.run(0.5f);
  EXPECT_TRUE(letters.empty());
  EXPECT_FALSE(isFormOpen());
  EXPECT_TRUE(gui().uiDialog->GetContent());
  press("Mail");
  game.run(0.5f);
  EXPECT_TRUE(isFormOpen());
  // One step back closes the form and the settings beneath it.
  back();
  game.run(0.5f);
  EXPECT_FALSE(isFormOpen() || gui().uiDialog->GetContent());
}

TEST_F(ContactUsTest, TheNetworkKnowsTheAddress) {
  const auto network = SocialNetwork::use();
  network->signedIn = true;
  network->granted = {"email"};
  open();
  EXPECT_EQ(gui().customPopup->find("Email")->get<engine::InputField>()->text(), "robin@example.test");
}

TEST(ContactUsAddress, HoldsAnAddressAndNothingThatEndsIt) {
  // The longest accepted address has 241 + 13 = 254 characters; with one more it is refused.
  // Capitals pass before the @ but not after it.
  const std::pair<std::string, bool> cases[] = {
      {"ann@example.test", true},
      {"Ann.O'Hara+game@mail.example.test", true},
      {"ann@Example.test", false},
      {"ann@example", false},
      {"ann", false},
      {"", false},
      {"my address: ann@example.test", false},
      {"ann@example.test,eve@example.test", false},
      {"Ann<ann@example.test>", false},
      {"ann@example.test\r\nBcc:all@example.test", false},
      {"j\xC3\xB6rg@example.test", false},
      {std::string(241, 'a') + "@example.test", true},
      {std::string(242, 'a') + "@example.test", false},
      {std::string(1'000'000, 'a'), false},
  };
  for (const auto& [text, isValid] : cases) {
    EXPECT_EQ(ContactUs::IsValidEmail(text), isValid) << text.substr(0, 300);
  }
}

}  // namespace
}  // namespace tessarine
