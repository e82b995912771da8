/*
 * Sends letters through Mail to a server that runs beside the test, then asks that server what
 * arrived. The fixture makes WebRequest trust the server's authority, and its send helper steps
 * the transfer until it is done. Faults are ordered from the server through control, and their
 * results are compared as exact messages. One test speaks to the server with curl alone, without
 * Mail.
 */
#include "engine/Mail.h"

#include <curl/curl.h>
#include <filesystem>
#include <gtest/gtest.h>

#include "engine/Static.h"
#include "engine/Web.h"

#include "server/RunningServer.h"

namespace engine {
namespace {

class MailTest : public ::testing::Test {
 protected:
  // The server is a member, so it is already running when this body asks for its authority.
  MailTest() { WebRequest::setAuthority(server.authority()); }
  ~MailTest() override { StaticValue::resetAll(); }

  // Gives a fresh copy each time, which a test may alter without touching the others.
  Mail::Server account() const {
    const auto& settings = server.settings();
    return {settings["mail.host"], settings["mail.port"], settings["mail.user"], settings["mail.password"]};
  }
  static std::string send(const Mail::Server& account, const Mail::Letter& letter) {
    const auto mail = Mail::send(account, letter);
    // Just this letter may be under way; a request left over from an earlier send would show here.
    EXPECT_EQ(WebRequest::open(), 1);
    // The count of steps is bounded, so a stuck transfer ends in a failed comparison and not in a
    // hanging test.
    for (int i = 0; i < 250 && !mail->done(); ++i) WebRequest::step(20);
    return mail->done() ? mail->error() : "(still under way)";
  }

  const RunningServer server;
  const Mail::Letter letter{"ann@example.test", "Ann", "help@example.test", "Bug Issue", "Hello"};
};

TEST_F(MailTest, ALetterArrivesAsItWasWritten) {
  // Letters beyond ASCII and a long name force the header to be encoded and folded, and it must
  // still arrive whole.
  const std::string name = "J\xC3\xB6rg \xE2\x9C\xA8 of the seven very long names and as many titles";
  // A lone dot ends a message in SMTP and a leading dot has to be doubled, so both must survive.
  // The 3000 letters exceed the 998 that a mail line may hold. Line ends arrive as \r\n.
  const std::string text = "First\n.\n.second\n\xC3\xA4" + std::string(3000, 'x');
  EXPECT_EQ(send(account(), {"joerg@example.test", name, "help@example.test", "Bug Issue", text}), "");
  const auto mails = server.control({{"do", "mails"}});
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["sender"], name + " <joerg@example.test>");
  EXPECT_EQ(mails[0]["recipient"], "help@example.test");
  EXPECT_EQ(mails[0]["subject"], "Bug Issue");
  EXPECT_EQ(mails[0]["text"], "First\r\n.\r\n.second\r\n\xC3\xA4" + std::string(3000, 'x'));
}

// Line breaks in the typed fields are dropped, so "Bug\r\nFrom: Sly" stays one subject, "BugFrom:
// Sly", and the second RCPT adds no recipient.
TEST_F(MailTest, WhatWasTypedAddsNoHeaderAndNoCommand) {
  Mail::Letter sly = letter;
  sly.senderName = "Eve\r\nSubject: Sly";
  sly.sender = "eve@example.test>\r\nRCPT TO:<all@example.test";
  sly.subject = "Bug\r\nFrom: Sly";
  // The result is left aside; what counts is what the server received.
  send(account(), sly);
  const auto mails = server.control({{"do", "mails"}});
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["recipient"], "help@example.test");
  EXPECT_EQ(mails[0]["subject"], "BugFrom: Sly");
  EXPECT_TRUE(mails[0]["sender"].get<std::string>().starts_with("EveSubject: Sly <eve@")) << mails;
}

TEST_F(MailTest, ALetterWithoutHeadersArrivesToo) {
  const Mail::Server to = account();
  std::string text = "Hello";
  const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
  // Curl copies its string options but not this list, which therefore has to live until the
  // transfer is over.
  const std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> recipients(
      curl_slist_append(nullptr, "<help@example.test>"), curl_slist_free_all);
  curl_easy_setopt(curl.get(), CURLOPT_URL, ("smtp://" + to.host + ":" + std::to_string(to.port)).c_str());
  curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
  curl_easy_setopt(curl.get(), CURLOPT_TIMEOUT, 20L);
  // Makes the transfer fail rather than go on without encryption.
  curl_easy_setopt(curl.get(), CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));
  curl_easy_setopt(curl.get(), CURLOPT_CAINFO, server.authority().c_str());
  curl_easy_setopt(curl.get(), CURLOPT_USERNAME, to.user.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_PASSWORD, to.password.c_str());
  curl_easy_setopt(curl.get(), CURLOPT_MAIL_FROM, "<ann@example.test>");
  curl_easy_setopt(curl.get(), CURLOPT_MAIL_RCPT, recipients.get());
  curl_easy_setopt(curl.get(), CURLOPT_UPLOAD, 1L);
  // The plus turns the lambda into a plain function pointer, which a variadic call such as
  // curl_easy_setopt needs.
  curl_easy_setopt(
      curl.get(), CURLOPT_READFUNCTION, +[](char* room, std::size_t, std::size_t, void* text) {
        // The first call hands over the text and leaves it empty, so the second returns 0, which
        // tells curl that the upload is complete. A text over 100 bytes would be cut.
        return std::exchange(*static_cast<std::string*>(text), "").copy(room, 100);
      });
  curl_easy_setopt(curl.get(), CURLOPT_READDATA, &text);
  EXPECT_EQ(curl_easy_perform(curl.get()), CURLE_OK);
  const auto mails = server.control({{"do", "mails"}});
  ASSERT_EQ(mails.size(), 1u);
  EXPECT_EQ(mails[0]["subject"], "");
  EXPECT_EQ(mails[0]["text"], "Hello\r\n");
}

TEST_F(MailTest, WhatGoesWrongIsTold) {
  const std::string refused = "the mail server refuses the account";
  const std::string untrusted = "couldn't connect to host safely: its certificate is not trusted";
  // Orders the fault before sending, since it concerns the letter that follows.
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
  // A plain refusal is expected here, so the dropped connection ordered before must be over by
  // now.
  EXPECT_EQ(send(other, letter), refused);
  other.port = 1;
  // The wrong password is still set but plays no part, as no connection comes about.
  EXPECT_EQ(send(other, letter), "couldn't connect to host");
  WebRequest::setAuthority("");
  EXPECT_EQ(send(account(), letter), untrusted);
  // None of the failed attempts may have left a letter behind.
  EXPECT_TRUE(server.control({{"do", "mails"}}).empty());
}

TEST_F(MailTest, ThePasswordStandsWhereNobodyElseReads) {
  // The password lies beside the authority's file and ready.json one folder above; both must be
  // open to their owner alone.
  const std::filesystem::path data = std::filesystem::path(server.authority()).parent_path();
  for (const auto& file : {data / "mail-password", data.parent_path() / "ready.json"}) {
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600)) << file;
  }
}

TEST_F(MailTest, ASilentServerIsLeft) {
  server.control({{"do", "fault"}, {"script", "mail"}, {"kind", "timeout"}});
  WebRequest::setPatience(1);
  EXPECT_EQ(send(account(), letter), "Requesting client timed out");
  // A request that ran out of patience must also be closed, not just reported.
  EXPECT_EQ(WebRequest::open(), 0);
}

}  // namespace
}  // namespace engine
