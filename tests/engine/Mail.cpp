#include "engine/Mail.h"

#include <filesystem>
#include <gtest/gtest.h>

#include "engine/Static.h"
#include "engine/Web.h"

#include "server/RunningServer.h"

namespace engine {
namespace {

class MailTest : public ::testing::Test {
 protected:
  MailTest() { WebRequest::setAuthority(server.authority()); }
  ~MailTest() override { StaticValue::resetAll(); }

  Mail::Server account() const {
    const auto& settings = server.settings();
    return {settings["mail.host"], settings["mail.port"], settings["mail.user"], settings["mail.password"]};
  }
  static std::string send(const Mail::Server& account, const Mail::Letter& letter) {
    const auto mail = Mail::send(account, letter);
    EXPECT_EQ(WebRequest::open(), 1);
    for (int i = 0; i < 250 && !mail->done(); ++i) WebRequest::step(20);
    return mail->done() ? mail->error() : "(still under way)";
  }

  const RunningServer server;
  const Mail::Letter letter{"ann@example.test", "Ann", "help@example.test", "Bug Issue", "Hello"};
};

TEST_F(MailTest, ALetterArrivesAsItWasWritten) {
  const std::string name = "J\xC3\xB6rg \xE2\x9C\xA8 of the seven very long names and as many titles";
  const std::string text = "First\n.\n.second\n\xC3\xA4" + std::string(3000, 'x');
  EXPECT_EQ(send(account(), {"joerg@example.test", name, "help@example.test", "Bug Issue", text}), "");
  const auto mails = server.control({{"do", "mails"}});
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["sender"], name + " <joerg@example.test>");
  EXPECT_EQ(mails[0]["recipient"], "help@example.test");
  EXPECT_EQ(mails[0]["subject"], "Bug Issue");
  EXPECT_EQ(mails[0]["text"], "First\r\n.\r\n.second\r\n\xC3\xA4" + std::string(3000, 'x'));
}

TEST_F(MailTest, WhatWasTypedAddsNoHeaderAndNoCommand) {
  Mail::Letter sly = letter;
  sly.senderName = "Eve\r\nSubject: Sly";
  sly.sender = "eve@example.test>\r\nRCPT TO:<all@example.test";
  sly.subject = "Bug\r\nFrom: Sly";
  send(account(), sly);
  const auto mails = server.control({{"do", "mails"}});
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["recipient"], "help@example.test");
  EXPECT_EQ(mails[0]["subject"], "BugFrom: Sly");
  EXPECT_TRUE(mails[0]["sender"].get<std::string>().starts_with("EveSubject: Sly <eve@")) << mails;
}

TEST_F(MailTest, WhatGoesWrongIsTold) {
  const std::string refused = "the mail server refuses the account";
  const std::string untrusted = "couldn't connect to host safely: its certificate is not trusted";
  const auto fault = [&](const char* kind) {
    server.control({{"do", "fault"}, {"script", "mail"}, {"kind", kind}});
    return send(account(), letter);
  };
  EXPECT_EQ(fault("code"), refused);
  EXPECT_EQ(fault("certificate"), untrusted);
  EXPECT_EQ(fault("open"), "the mail server knows no safe line");
  EXPECT_EQ(fault("drop"), "Failed to receive data");
  Mail::Server other = account();
  other.password = "guessed";
  EXPECT_EQ(send(other, letter), refused);
  other.port = 1;
  EXPECT_EQ(send(other, letter), "couldn't connect to host");
  WebRequest::setAuthority("");
  EXPECT_EQ(send(account(), letter), untrusted);
  EXPECT_TRUE(server.control({{"do", "mails"}}).empty());
}

TEST_F(MailTest, ThePasswordStandsWhereNobodyElseReads) {
  const std::filesystem::path data = std::filesystem::path(server.authority()).parent_path();
  for (const auto& file : {data / "mail-password", data.parent_path() / "ready.json"}) {
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600)) << file;
  }
}

TEST_F(MailTest, ASilentServerIsLeft) {
  server.control({{"do", "fault"}, {"script", "mail"}, {"kind", "timeout"}});
  WebRequest::setPatience(1);
  EXPECT_EQ(send(account(), letter), "Requesting client timed out");
  EXPECT_EQ(WebRequest::open(), 0);
}

}  // namespace
}  // namespace engine
