#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Where letters to the support team arrive, and the account that may send them.
struct Mailbox {
  struct Letter {
    std::string sender, recipient, subject, text;
  };
  explicit Mailbox(const std::filesystem::path& folder);

  const std::string user = "game@tessarine.example";
  std::string password;  // drawn at the first start, and kept
  std::vector<Letter> letters;
};

// The server's side of one exchange by mail, line by line. Log-in and letter wait for a safe line.
class MailTalk {
 public:
  enum Next { Listen, Encrypt, EncryptAsStranger, Silence, End };
  struct Reply {
    std::string text;  // none: the letter goes on
    Next next = Listen;
  };
  // Faults: code (the account is refused), certificate (one that nobody signed), open (no safe line is
  // offered), timeout, drop.
  MailTalk(Mailbox& box, std::string fault) : box_(box), fault_(std::move(fault)) {}
  Reply greet() const;
  Reply hear(const std::string& line);

 private:
  Reply logIn(const std::string& proof);
  Reply write(const std::string& line);

  Mailbox& box_;
  const std::string fault_;
  enum { Open, Safe, Proving, Known, Writing } state_ = Open;
  std::string sender_, recipient_, letter_;
};
