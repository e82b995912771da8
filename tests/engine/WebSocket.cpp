/*
 * Checks web sockets over TLS against an echo server on this machine. Certificate makes a key and
 * a self-signed certificate, EchoServer presents it and speaks just enough of the WebSocket
 * protocol, and the fixture tells the client to trust its file. The server answers on its own
 * thread, while the client moves when the test calls WebSocket::step(), mostly through until().
 * Events are written one after another into story, so comparing that string checks their order as
 * well as their content.
 */
#include <arpa/inet.h>
#include <filesystem>
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "engine/Static.h"
#include "engine/Storage.h"
#include "engine/Web.h"

namespace engine {
namespace {

// A certificate for "localhost" that nobody but itself vouches for, in a file to trust.
struct Certificate {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* document = X509_new();
  // The process id in the name keeps test programs that run side by side from overwriting each
  // other's file.
  std::string file =
      std::filesystem::temp_directory_path() / ("authority-" + std::to_string(getpid()) + ".pem");
  Certificate() {
    // Versions count from zero, so 2 means version 3, the first that allows extensions such as the
    // host name below.
    X509_set_version(document, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(document), 1);
    // Valid from an hour ago to an hour from now.
    X509_gmtime_adj(X509_getm_notBefore(document), -3600);
    X509_gmtime_adj(X509_getm_notAfter(document), 3600);
    X509_set_pubkey(document, key);
    X509_NAME* name = X509_get_subject_name(document);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1,
                               -1, 0);
    // Subject and issuer are the same, so the certificate is its own authority and trusting this
    // file is enough.
    X509_set_issuer_name(document, name);
    // This is the name a client compares with the host it asked for; "test" above plays no part in
    // that.
    X509_EXTENSION* hosts = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(document, hosts, -1);
    X509_EXTENSION_free(hosts);
    // The signature covers everything set before it, so this has to stay the last change to the
    // certificate.
    X509_sign(document, key, EVP_sha256());
    FILE* out = fopen(file.c_str(), "w");
    PEM_write_X509(out, document);
    fclose(out);
  }
  ~Certificate() {
    std::filesystem::remove(file);
    X509_free(document);
    EVP_PKEY_free(key);
  }
};

// Takes one connection after another: sends every text back, and closes with code 4001 at "go".
class EchoServer {
 public:
  // One thread serves one connection at a time; further clients wait in the queue of 8. A client
  // that refuses the certificate makes SSL_accept() fail, and the loop goes on to the next.
  explicit EchoServer(const Certificate& certificate)
      : context_(SSL_CTX_new(TLS_server_method())), listening_(socket(AF_INET, SOCK_STREAM, 0)) {
    SSL_CTX_use_certificate(context_, certificate.document);
    SSL_CTX_use_PrivateKey(context_, certificate.key);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    bind(listening_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listening_, 8);
    getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
    port = ":" + std::to_string(ntohs(address.sin_port));
    thread_ = std::thread([this] {
      for (int connection; (connection = accept(listening_, nullptr, nullptr)) >= 0; close(connection)) {
        SSL* secure = SSL_new(context_);
        SSL_set_fd(secure, connection);
        if (SSL_accept(secure) == 1) serve(secure);
        SSL_free(secure);
      }
    });
  }
  ~EchoServer() {
    shutdown(listening_, SHUT_RDWR);
    // The thread uses the context for each connection, so it must have ended before the context is
    // freed.
    thread_.join();
    close(listening_);
    SSL_CTX_free(context_);
  }
  // Includes the colon, so that it can be put straight after a host name.
  std::string port;
  std::atomic<int> farewell = 0;  // the code that the last client gave

 private:
  // SSL_read() may return fewer bytes than asked for, hence the loop. An empty result tells the
  // callers that the connection has ended.
  static std::string take(SSL* secure, std::size_t size) {
    std::string bytes(size, '\0');
    for (std::size_t got = 0; got < size;) {
      const int more = SSL_read(secure, &bytes[got], static_cast<int>(size - got));
      if (more <= 0) return "";
      got += static_cast<std::size_t>(more);
    }
    return bytes;
  }
  // Writes a single unmasked frame, as servers do: 0x80 marks it as final, and kind is 1 for text
  // or 8 for closing. The length has to fit into 7 bits and stay below 126, where longer forms
  // begin.
  static void give(SSL* secure, int kind, const std::string& text) {
    const std::string frame =
        std::string{static_cast<char>(0x80 | kind), static_cast<char>(text.size())} + text;
    SSL_write(secure, frame.data(), static_cast<int>(frame.size()));
  }
  void serve(SSL* secure) {
    std::string head;
    // Reads byte by byte so that nothing after the blank line is swallowed, since frames may
    // follow directly.
    while (!head.ends_with("\r\n\r\n")) {
      const std::string next = take(secure, 1);
      if (next.empty()) return;
      head += next;
    }
    // The handshake proves itself by hashing the client's key, 24 characters of base64, joined
    // with the protocol's fixed text; a client rejects any other accept value.
    const std::string mark = "Sec-WebSocket-Key: ";
    const std::string key =
        head.substr(head.find(mark) + mark.size(), 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
    unsigned char digest[20];
    EVP_Digest(key.data(), key.size(), digest, nullptr, EVP_sha1(), nullptr);
    const std::string answer =
        "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: "
        "Upgrade\r\nSec-WebSocket-Accept: " +
        base64({reinterpret_cast<char*>(digest), sizeof(digest)}) + "\r\n\r\n";
    SSL_write(secure, answer.data(), static_cast<int>(answer.size()));
    // A client's frame is two bytes of header, four of mask and the text, here with lengths below
    // 126 only. Each byte of the text is combined with the mask byte at its index modulo 4.
    for (std::string start; !(start = take(secure, 2)).empty();) {
      const std::string mask = take(secure, 4);
      std::string text = take(secure, start[1] & 0x7F);
      for (std::size_t i = 0; i < text.size(); ++i) text[i] ^= mask[i % 4];
      if ((start[0] & 0xF) == 8) {
        // A closing frame begins with its code, high byte first: 0x03 0xE9 is 1001.
        farewell = static_cast<unsigned char>(text[0]) << 8 | static_cast<unsigned char>(text[1]);
        return give(secure, 8, text);
      }
      // The bytes 0x0F 0xA1 are 4001. The literal is split because the d of "done" would otherwise
      // be read as another hex digit of the escape.
      text == "go" ? give(secure, 8,
                          "\x0F\xA1"
                          "done")
                   : give(secure, 1, text);
    }
  }

  SSL_CTX* context_;
  int listening_;
  std::thread thread_;
};

class Socket : public ::testing::Test {
 protected:
  Socket() { WebRequest::setAuthority(certificate.file); }
  ~Socket() override { StaticValue::resetAll(); }
  // Texts and "opened" end in a space, errors in a comma, and "closed" with its code comes without
  // anything after it, so a failed attempt reads like "reason, closed 1006".
  WebSocket::Events events() {
    return {[this] { story += "opened "; }, [this](const std::string& text) { story += text + " "; },
            [this](int code) { story += "closed " + std::to_string(code); },
            [this](const std::string& error) { story += error + ", "; }};
  }
  // Gives up after 5000 rounds of about a millisecond without failing by itself; the expectation
  // after each call has to notice that.
  template <class F>
  static void until(F reached) {
    for (int i = 0; i < 5000 && !reached(); ++i) {
      WebSocket::step();
      usleep(1000);
    }
  }
  std::string storyOf(const std::string& url) {
    story.clear();
    const auto socket = WebSocket::open(url, events());
    until([&] { return story.find("closed") != story.npos; });
    return story;
  }
  // The server is built from the certificate, so the order of these two members matters.
  Certificate certificate;
  EchoServer server{certificate};
  std::string story;
};

TEST_F(Socket, CarriesTextsInOrderAndTellsWhyItWasClosed) {
  const auto socket = WebSocket::open("wss://localhost" + server.port, events());
  EXPECT_FALSE(socket->isOpen());
  // Sent before the handshake is done, this text must be dropped: the server would echo it, and
  // the story would show it.
  socket->send("too early");
  until([&] { return socket->isOpen(); });
  for (const char* text : {"one", "two", "go"}) socket->send(text);
  until([&] { return story.find("closed") != story.npos; });
  // The closing code is the server's own 4001, sent in answer to "go", which is itself not echoed.
  EXPECT_EQ(story, "opened one two closed 4001");
  EXPECT_FALSE(socket->isOpen());
  socket->send("too late");
}

TEST_F(Socket, AFarewellGoesOutEvenWhenTheSocketIsDroppedAtOnce) {
  auto socket = WebSocket::open("wss://localhost" + server.port, events());
  until([&] { return socket->isOpen(); });
  socket->close(1000, "Bye!");
  until([&] { return story.find("closed") != story.npos; });
  EXPECT_EQ(story, "opened closed 1000");
  story.clear();
  socket = WebSocket::open("wss://localhost" + server.port, events());
  until([&] { return socket->isOpen(); });
  // Reset only once the second socket is open: the server takes connections one by one, so the
  // first can no longer write its 1000 here.
  server.farewell = 0;
  socket->close(1001, "Bye!");
  // With the socket gone its events fall silent, so the story stays at "opened ", but the closing
  // frame must still reach the server.
  socket = nullptr;
  until([&] { return server.farewell != 0; });
  EXPECT_EQ(server.farewell, 1001);
  EXPECT_EQ(story, "opened ");
}

TEST_F(Socket, WhatWasNeverToldGoesWithTheRun) {
  const auto socket = WebSocket::open("wss://localhost" + server.port, events());
  until([&] { return socket->isOpen(); });
  socket->send("one");
  for (int i = 0; i < 5000 && WebSocket::traffic().received == 0; ++i) {
    // gather() takes in what has arrived without telling it, unlike step(). The echo is thus
    // received but still waiting when the reset comes, and must never be told.
    WebSocket::gather();
    usleep(1000);
  }
  EXPECT_EQ(WebSocket::traffic().received, 1);
  StaticValue::resetAll();
  EXPECT_EQ(story, "opened ");
}

TEST_F(Socket, RefusesWhomItCannotTrust) {
  const std::string refused = "couldn't connect to host safely: its certificate is not trusted, closed 1006";
  // This comes first, while the certificate is still trusted, so that the wrong name is the only
  // reason to refuse.
  EXPECT_EQ(storyOf("wss://127.0.0.1" + server.port), refused) << "the certificate is for another name";
  WebRequest::setAuthority("");
  // The same authority setting governs both kinds of connection, so a page and a socket are
  // refused with the same words.
  const auto page = WebRequest::get("https://localhost" + server.port);
  for (int i = 0; i < 500 && !page->done(); ++i) WebRequest::step(20);
  EXPECT_EQ(page->error(), "couldn't connect to host safely: its certificate is not trusted");
  EXPECT_EQ(storyOf("wss://localhost" + server.port), refused);
  // Code 1006 stands for a connection that ended without a closing frame, as here, where none was
  // ever made.
  EXPECT_EQ(storyOf("wss://localhost:1"), "couldn't connect to host, closed 1006");
  EXPECT_EQ(storyOf("ws://localhost:1"), "could not resolve host, closed 1006");
  const auto open = WebSocket::open("wss://localhost" + server.port, events());
  StaticValue::resetAll();  // a socket may outlive the run
  EXPECT_FALSE(open->isOpen());
}

}  // namespace
}  // namespace engine
