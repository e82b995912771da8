#pragma once

#include <deque>
#include <functional>

#include "Accounts.h"
#include "Net.h"

// An answer code: the game shows it or acts on it, nothing has been changed.
struct Refusal : std::exception {
  explicit Refusal(int code) : code(code) {}
  const char* what() const noexcept override { return "a request makes no sense"; }
  int code;
};
constexpr int failed = -1, senseless = -100, signedInElsewhere = -109, wrongKey = -200, oldVersion = -999,
              unknownKey = -9999;

struct Product {
  std::string kind, id;
  double price = 0;
  Coins coins = 0, vip = 0;
  int percent = 0, spins = 0, type = 0, tag = 0;
  Coins granted() const { return coins * (100 + percent) / 100; }
};

constexpr const char* rushPrize = "Jackpot Rush";  // who sends it to the inbox

// What a message says under a key; 0 or nothing when it does not say.
Coins numberIn(const Json& message, const char* key);
std::string textIn(const Json& message, const char* key);

class Game;

// One request of a signed-in player.
struct Call {
  Game& game;
  Account& account;
  const Json& in;
  const std::string& form;  // "", "ex" or "ex2"
  std::int64_t now;

  Coins number(const char* key) const { return numberIn(in, key); }
  std::string text(const char* key) const { return textIn(in, key); }
  void pay(Coins coins) const { account.balance += coins; }
};

// Everything the game server knows, and the way of a request through it.
class Game {
 public:
  Game(const std::filesystem::path& source, const std::filesystem::path& data, std::uint64_t seed);

  static std::string scriptName(const std::string& path);  // empty when the path names none
  Reply script(const Request& request, std::int64_t time);

  std::string signIn(Account& account, const std::string& device);  // gives a new access key
  std::string deviceOf(const Account& account) const;               // that has signed in last
  void forgetKeys() { keys_.clear(); }
  void signInElsewhere(Account& account) { signIn(account, "elsewhere"); }

  bool isOpen(int machine) const;
  Dealer& dealer(int machine);                    // refuses a machine that is not open
  void replay(int machine, const Json& answers);  // none: deal again
  // Experience and points with what they lead to, told to the player under LV, XP, LC and VLV, VXP, VLC.
  Coins addVip(Account& account, Coins points);
  Coins addExperience(Account& account, Coins experience);
  const Json& vip(const Account& account) const;
  Coins vipPart(const Account& account, Coins coins, const char* column) const;
  void giveGift(Account& account, int kind, const std::string& from, Coins coins, std::int64_t now);

  const Product* product(const std::string& id) const;
  // Has a product of this kind been paid for on the device that nobody has been granted yet?
  bool owes(const std::string& device, const std::string& kind);

  std::map<int, Machine> machines;
  Json vipTable, rules, poker;
  std::vector<Product> products;
  std::vector<Account> people;  // of the house: nobody signs in as them, and their ids are below 0
  Accounts accounts;
  Random random;
  int socketPort = 0;
  std::map<int, std::vector<int>> nextHands;  // ordered ones, by poker table
  std::string nextPurchase;   // "cancel" or "fail" for the next one at the billing service
  bool isMaintained = false;  // the lists say so; who asks all the same is answered
  std::int64_t lastSignedIn = 0;
  std::int64_t now = 0;  // of the latest request, for what happens between requests

 private:
  struct Key {
    std::int64_t account;
    std::string device;
  };
  struct Undelivered {
    std::string request, answer, order;  // of a purchase
  };
  Json answer(const std::string& name, const std::string& form, const Json& in);

  std::map<int, std::unique_ptr<Dealer>> dealers_;
  std::map<std::string, Key> keys_;
  std::map<std::int64_t, std::string> current_;  // the newest access key of an account
  std::map<std::pair<std::int64_t, std::string>, Undelivered> undelivered_;  // by account and script
};

std::string randomKey();
// The message of a request body: "params=" and JSON, plain or as a form; nothing when it is damaged.
Json readMessage(const std::string& body);
