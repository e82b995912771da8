/*
 * Writes a letter as a MIME message and uploads it to a mail server with libcurl. send goes
 * through the transport if one is set, else begin makes a MailTransfer, whose constructor builds
 * the whole message and starts. From then on libcurl pulls pieces with give and reports the
 * server's lines, both counted as progress, until finish sets the error and ends.
 */
#include "engine/Mail.h"

#include <sys/socket.h>

#include "engine/Clock.h"
#include "engine/Static.h"
#include "engine/Storage.h"
#include "engine/Transfer.h"

namespace engine {
namespace {

Static<Mail::Transport> transport;

// Nothing that was typed begins a header line of its own.
std::string plain(std::string text) {
  // The cast keeps the bytes of UTF-8 letters, which as signed chars would be below a space.
  std::erase_if(text, [](char c) { return static_cast<unsigned char>(c) < ' ' || c == 0x7F; });
  return text;
}

// Headers are ASCII: other letters stand in words of base 64, each of which holds whole letters.
std::string encoded(const std::string& text) {
  // 45 bytes become 60 letters of base 64, and the 12 around them make 72.
  constexpr std::size_t most = 45;  // bytes of a word, which is 75 letters long at most
  std::string words;
  for (std::size_t at = 0; at < text.size();) {
    // Steps back from a byte that continues a letter: if bytes 44 and 45 are one letter, the word
    // ends before 44. At least one byte stays, so the loop moves on even in broken text.
    std::size_t end = std::min(at + most, text.size());
    while (end < text.size() && end > at + 1 && (text[end] & 0xC0) == 0x80) --end;
    // Later words start on a new line with a space, which marks it as part of the same header.
    words += (at ? "\r\n =?UTF-8?B?" : "=?UTF-8?B?") + base64(text.substr(at, end - at)) + "?=";
    at = end;
  }
  return words;
}

std::string now() {
  const auto part = [time = Clock::utcNow()](const char* form) { return Clock::text(form, time, false); };
  return part("dd ") + part("MMMM").substr(0, 3) + part(" yyyy HH:mm:ss") + " +0000";
}

// The text in base 64 keeps any letter and any length of line.
std::string written(const Mail::Letter& letter) {
  constexpr std::size_t lineLength = 76;
  const std::string sender = encoded(plain(letter.senderName)) + " <" + plain(letter.sender) + ">";
  std::string text;
  // Mail ends its lines with carriage return and newline, and this must happen before base 64
  // hides them.
  for (const char c : letter.text) text += c == '\n' ? "\r\n" : std::string(1, c);
  text = base64(text);
  std::string all = "From: " + sender + "\r\nReply-To: " + sender + "\r\nTo: <" + plain(letter.recipient) +
                    ">\r\nSubject: " + encoded(plain(letter.subject)) + "\r\nDate: " + now() +
                    "\r\nMIME-Version: 1.0\r\nContent-Type: text/plain; charset=utf-8"
                    "\r\nContent-Transfer-Encoding: base64\r\n\r\n";
  for (std::size_t at = 0; at < text.size(); at += lineLength) all += text.substr(at, lineLength) + "\r\n";
  return all;
}

class MailTransfer final : public Mail, Transfer {
 public:
  MailTransfer(const Server& server, const Letter& letter)
      : Transfer("smtp://" + server.host + ":" + std::to_string(server.port), "smtp"),
        text_(written(letter)),
        recipients_(curl_slist_append(nullptr, ("<" + plain(letter.recipient) + ">").c_str())) {
    set(CURLOPT_USE_SSL, static_cast<long>(CURLUSESSL_ALL));
    set(CURLOPT_USERNAME, server.user.c_str());
    set(CURLOPT_PASSWORD, server.password.c_str());
    set(CURLOPT_MAIL_FROM, ("<" + plain(letter.sender) + ">").c_str());
    set(CURLOPT_MAIL_RCPT, recipients_);
    set(CURLOPT_UPLOAD, 1L);
    set(
        CURLOPT_READFUNCTION, +[](char* room, std::size_t, std::size_t size, void* self) {
          return static_cast<MailTransfer*>(self)->give(room, size);
        });
    set(CURLOPT_READDATA, static_cast<void*>(this));
    set(
        CURLOPT_HEADERFUNCTION, +[](char*, std::size_t, std::size_t size, void* self) {
          // Returning another number than the size would make libcurl break off.
          ++static_cast<MailTransfer*>(self)->progress_;
          return size;
        });
    set(CURLOPT_HEADERDATA, static_cast<void*>(this));
    // Comes last, since the callbacks read what is set above.
    start();
  }
  ~MailTransfer() override {
    // libcurl does not copy the list of recipients, so the exchange ends before it is freed.
    end();
    curl_slist_free_all(recipients_);
  }

  // The socket is asked for before end, while the exchange still stands.
  void finish(CURLcode code) override {
    // The line ends here: libcurl keeps it, and would wait two minutes for a farewell when the program ends.
    if (code == CURLE_OK) shutdown(info<curl_socket_t>(CURLINFO_ACTIVESOCKET), SHUT_RDWR);
    error_ = code == CURLE_LOGIN_DENIED     ? "the mail server refuses the account"
             : code == CURLE_USE_SSL_FAILED ? "the mail server knows no safe line"
                                            : failure(code);
    end();
  }
  bool done() const override { return ended(); }
  const std::string& error() const override { return error_; }
  int progress() const override { return progress_; }
  double moved() const override { return progress_; }

 private:
  std::size_t give(char* room, std::size_t size) {
    // Copies at most what is left; at the end that is 0, which tells libcurl the letter is
    // complete.
    size = text_.copy(room, size, sent_);
    sent_ += size;
    ++progress_;
    return size;
  }

  std::string text_, error_;
  curl_slist* recipients_;
  std::size_t sent_ = 0;
  int progress_ = 0;  // lines of the server and pieces of the letter
};

}  // namespace

std::unique_ptr<Mail> Mail::send(const Server& server, const Letter& letter) {
  return transport ? (*transport)(server, letter) : begin(server, letter);
}

std::unique_ptr<Mail> Mail::begin(const Server& server, const Letter& letter) {
  return std::make_unique<MailTransfer>(server, letter);
}

void Mail::setTransport(Transport replacement) {
  transport = std::move(replacement);
}

}  // namespace engine
