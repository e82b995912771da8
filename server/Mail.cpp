/*
 * Plays the server in an exchange of mail and keeps the letters it is given. The caller feeds
 * lines to hear, whose answer depends on state_: encryption comes first, then the log-in, then
 * sender, recipient and letter. write gathers the lines of a letter and, at its end, has the
 * helpers take out headers and text, so that the Mailbox holds them decoded. Each Reply also says
 * how the connection goes on, and a fault chosen at the start makes one step go wrong.
 */
#include "Mail.h"

#include <algorithm>
#include <fstream>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>
#include <strings.h>

namespace {

std::string encode(const std::string& bytes) {
  // Room for four letters per 3 bytes begun, and for the zero that EVP_EncodeBlock adds: 10 bytes
  // need 16 + 1 = 17.
  std::string text(bytes.size() / 3 * 4 + 5, '\0');
  const auto* from = reinterpret_cast<const unsigned char*>(bytes.data());
  text.resize(
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), from, static_cast<int>(bytes.size())));
  return text;
}

std::string decode(const std::string& text) {
  std::string bytes(text.size(), '\0');
  const auto* from = reinterpret_cast<const unsigned char*>(text.data());
  const int size =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), from, static_cast<int>(text.size()));
  // A damaged text gives a negative size and so ends up empty.
  bytes.resize(std::max(0, size));
  // The block decoder counts padding as zero bytes: QQ== gives 3 bytes, and two of them have to
  // go.
  for (std::size_t end = text.size(); end > 0 && text[end - 1] == '=' && !bytes.empty(); --end)
    bytes.pop_back();
  return bytes;
}

bool begins(const std::string& line, const std::string& word) {
  return strncasecmp(line.c_str(), word.c_str(), word.size()) == 0;
}

std::string between(const std::string& line, char left, char right) {
  const std::size_t from = line.find(left), to = line.find(right, from);
  return to == std::string::npos ? "" : line.substr(from + 1, to - from - 1);
}

// Letters beyond ASCII stand in words "=?UTF-8?B?...?=", with blanks between them that don't count.
std::string readable(std::string header) {
  const std::string mark = "=?UTF-8?B?";
  std::size_t last = std::string::npos;
  for (std::size_t at; (at = header.find(mark)) != std::string::npos;) {
    const std::size_t end = header.find("?=", at + mark.size());
    if (end == std::string::npos) break;
    const std::string word = decode(header.substr(at + mark.size(), end - at - mark.size()));
    // last is where the previous decoded word ends. If only blanks lie between, they are replaced
    // along with this word.
    if (last != std::string::npos && header.find_first_not_of(" \r\n", last) == at) {
      header.replace(last, end + 2 - last, word);
    } else {
      header.replace(at, end + 2 - at, word);
      last = at;
    }
    last += word.size();
  }
  return header;
}

// A letter as it came: its headers, an empty line, its text. Without that line all of it is text.
std::size_t textStart(const std::string& letter) {
  // The line end put in front lets a letter that starts with an empty line count as one without
  // headers. It also shifts positions by 2, so the text begins at head + 2 instead of head + 4.
  const std::size_t head = ("\r\n" + letter).find("\r\n\r\n");
  return head == std::string::npos ? 0 : head + 2;
}

std::string headerOf(const std::string& letter, const std::string& name) {
  const std::size_t head = textStart(letter);
  for (std::size_t at = 0; at < head; at = letter.find("\r\n", at) + 2) {
    if (!begins(letter.substr(at, name.size() + 2), name + ": ")) continue;
    // A header goes on through the following lines that begin with a space.
    std::size_t end = letter.find("\r\n", at);
    while (letter[end + 2] == ' ') end = letter.find("\r\n", end + 2);
    return readable(letter.substr(at + name.size() + 2, end - at - name.size() - 2));
  }
  return "";
}

std::string textOf(const std::string& letter) {
  std::string text = letter.substr(textStart(letter));
  if (headerOf(letter, "Content-Transfer-Encoding") != "base64") return text;
  // decode takes unbroken groups of four letters, and write has ended each line with a line end.
  std::erase_if(text, [](char c) { return c == '\r' || c == '\n'; });
  return decode(text);
}

}  // namespace

Mailbox::Mailbox(const std::filesystem::path& folder) {
  const std::filesystem::path file = folder / "mail-password";
  // A missing or empty file leads on to a new password.
  if (std::ifstream(file) >> password) return;
  constexpr std::string_view letters = "abcdefghijkmnopqrstuvwxyzABCDEFGHJKLMNPQRSTUVWXYZ23456789";
  unsigned char drawn[13];
  if (RAND_bytes(drawn, sizeof drawn) != 1) throw std::runtime_error("no password can be drawn");
  for (const unsigned char number : drawn) password += letters[number % letters.size()];
  std::ofstream(file) << password << "\n";
}

MailTalk::Reply MailTalk::greet() const {
  if (fault_ == "timeout") return {"", Silence};
  if (fault_ == "drop") return {"", End};
  return {"220 localhost"};
}

MailTalk::Reply MailTalk::hear(const std::string& line) {
  // These two states go first because the line is no command then: inside a letter, even QUIT is
  // text.
  if (state_ == Writing) return write(line);
  if (state_ == Proving) return logIn(line);
  if (begins(line, "QUIT")) return {"221 Bye", End};
  if (begins(line, "EHLO")) {
    // With the fault "open" the log-in is offered at once, but the state is still Open and so AUTH
    // is refused below.
    const bool asksForSafety = state_ == Open && fault_ != "open";
    return {asksForSafety ? "250-localhost\r\n250 STARTTLS" : "250-localhost\r\n250 AUTH PLAIN"};
  }
  if (state_ == Open) {
    if (!begins(line, "STARTTLS")) return {"530 Not before STARTTLS"};
    state_ = Safe;
    return {"220 Go on", fault_ == "certificate" ? EncryptAsStranger : Encrypt};
  }
  if (state_ == Safe) {
    const std::string plain = "AUTH PLAIN";
    if (!begins(line, plain)) return {"530 Not before the log-in"};
    // The proof may follow on the same line; otherwise 334 asks for it and the next line is taken
    // as the proof.
    if (line.size() > plain.size() + 1) return logIn(line.substr(plain.size() + 1));
    state_ = Proving;
    return {"334 "};
  }
  if (begins(line, "MAIL FROM:")) {
    sender_ = between(line, '<', '>');
  } else if (begins(line, "RCPT TO:")) {
    recipient_ = between(line, '<', '>');
  } else if (begins(line, "DATA") && !sender_.empty() && !recipient_.empty()) {
    state_ = Writing;
    return {"354 Write"};
  } else {
    return {"503 Not now"};
  }
  return {"250 Good"};
}

MailTalk::Reply MailTalk::logIn(const std::string& proof) {
  const char none = '\0';
  // none is a char, so its zero byte is kept in the joined string, where a literal would end at
  // it.
  const bool isRight = proof == encode(none + box_.user + none + box_.password) && fault_ != "code";
  state_ = isRight ? Known : Safe;
  return {isRight ? "235 Welcome" : "535 Wrong account or password"};
}

MailTalk::Reply MailTalk::write(const std::string& line) {
  if (line != ".") {
    // Senders double a dot that begins a line, since a lone dot ends the letter. One is taken off
    // again: "..a" becomes ".a".
    letter_ += line.substr(line[0] == '.') + "\r\n";
    return {};
  }
  box_.letters.push_back(
      {headerOf(letter_, "From"), recipient_, headerOf(letter_, "Subject"), textOf(letter_)});
  letter_.clear();
  state_ = Known;
  return {"250 Kept"};
}
