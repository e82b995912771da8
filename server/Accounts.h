#pragma once

#include <deque>
#include <filesystem>
#include <map>
#include <memory>
#include <set>

#include "Dealer.h"

struct sqlite3;

constexpr int day = 24 * 3600;

// Seconds until a bonus comes again. Who comes at the same hour each day finds the daily ones.
constexpr int dailyPause = 20 * 3600, hourlyPause = 3600, storePause = 5400;

struct Gift {
  std::int64_t number = 0;
  int kind = 0;  // 1 a friend's, 3 the house's
  std::string from;
  Coins coins = 0;
  std::int64_t until = 0;
};

// What a player has done so far; one for each machine and, under number 0, for all.
struct Tally {
  Coins won = 0, used = 0, largest = 0, free = 0, picked = 0;
  int spins = 0, wins = 0, frees = 0, picks = 0, jackpots = 0;
  std::map<int, int> classes;  // big wins by class
  std::map<int, Coins> classCoins;
};

// A poker round between deal and draw, and the multipliers that wait for the next one.
struct PokerRound {
  Coins bet = 0;
  int hands = 0;
  std::vector<int> cards, multipliers;
};

// Times are seconds since 1970.
struct Account {
  static constexpr int videosADay = 10;

  std::int64_t id = 0;
  std::string key, device, social, name = "Guest";
  int picture = 0;
  Coins balance = 0;
  int level = 1;
  Coins experience = 0, goal = 500;
  int vipLevel = 0;
  Coins vipPoints = 0;
  int boosters = 0, boughtSpins = 0, friends = 0;

  std::int64_t seenAt = 0;  // the latest request
  std::int64_t wheelAt = 0, stampAt = 0, starterAt = 0, hourlyAt = 0, giftAt = 0, videosAt = 0,
               timeBonusFrom = 0;
  int stamps = 0, starter = 1, videos = videosADay;
  bool rated = false;
  Coins lastWheel = 0, lastBigWin = 0;

  std::string winBooster;       // product of a bought win-booster wheel that still waits to be turned
  Coins winBoosterCoins = 0;    // which it multiplies
  Coins winBoosterBrought = 0;  // with the purchase
  std::int64_t rebuyUntil = 0;
  int offer = 1;
  double highestPrice = 0;

  int saleTurns = 0;
  std::string sale, nextSale;  // kinds of products; the second goes before the next turn
  std::int64_t saleFrom = 0;
  Coins vipUpdate = 0;                  // to be paid at the next sign-in
  Coins lost = 0;                       // in the open machine
  std::map<std::string, Coins> recoup;  // what was last offered for it, by product

  Coins nextPrize = -1;  // of either wheel, when it has been ordered
  int nextBooster = 0;   // kind of product to offer with the next big win, likewise

  std::int64_t lastGift = 0;
  std::vector<Gift> inbox;
  std::map<std::string, std::int64_t> gifts, links;  // friend codes and link tokens, with the time of use
  std::set<std::string> shared;
  std::set<std::int64_t> notices;            // that he has taken or doesn't want to see again
  std::map<std::string, std::int64_t> told;  // when others stood first in a list

  std::map<int, Tally> tallies;
  std::map<std::int64_t, Coins> wins;  // of the last eight days, by day since 1970
  int machine = 0;
  Play play;
  std::map<int, nlohmann::json> kept;  // dealers' notes on this player, by machine
  PokerRound poker;

  std::int64_t seen(std::int64_t now);  // he is here; tells when he was last

  // Every machine's tally and the one of all.
  template <class Action>
  void count(Action action) {
    action(tallies[0]);
    action(tallies[machine]);
  }
  void bet(Coins coins) {
    balance -= coins;
    lost += coins;
    count([&](Tally& tally) { tally.used += coins; });
  }
  void win(Coins coins, std::int64_t now) {
    balance += coins;
    lost = std::max<Coins>(0, lost - coins);
    count([&](Tally& tally) {
      tally.won += coins;
      tally.largest = std::max(tally.largest, coins);
      tally.wins += coins > 0;
    });
    if (coins) wins[now / day] += coins;
    wins.erase(wins.begin(), wins.lower_bound(now / day - 7));
  }
  static int videoPause(int left) { return left > 0 ? 60 : day; }
  int videosLeft(std::int64_t now) const { return videos == 0 && videosAt <= now ? videosADay : videos; }
  int rebuyPercent(std::int64_t now) const { return rebuyUntil > now ? 20 : 0; }
  std::int64_t saleUntil() const { return saleFrom + 2 * 3600; }
  bool isOnSale(const std::string& kind, std::int64_t now) const {
    return sale == kind && saleFrom < now && now < saleUntil();
  }
  std::int64_t friendCode() const { return 100000 + id; }
  std::string socialCode() const { return social.empty() ? "" : "F" + social; }
  Tally tally(int machine) const {
    const auto found = tallies.find(machine);
    return found == tallies.end() ? Tally{} : found->second;
  }
};

// A purchase in the billing service's book.
struct Order {
  std::int64_t number = 0;
  std::string device, product, token;
  std::int64_t time = 0;
  bool refunded = false, consumed = false;
  std::int64_t account = 0;        // whom it was granted to
  nlohmann::ordered_json granted;  // what it gave, until he has heard of it or signs in anew; not stored

  bool isOwned() const { return !refunded && !consumed; }
  std::string id() const { return "order-" + std::to_string(number); }
};

nlohmann::json describe(const Account& account);
void amend(Account& account, const nlohmann::json& fields);

// Accounts, orders and jackpot meters, kept in one file. Whatever is asked for to be changed is written at
// the next commit, in one transaction: after a crash the file holds every finished request and no half one.
// A commit that fails throws, and all is again as the file has it. A damaged file is set aside under another
// name, and a fresh one begins. A single row that can't be read stays as it is, and nobody has its account.
class Accounts {
 public:
  explicit Accounts(const std::filesystem::path& file);
  ~Accounts();

  Account* find(std::int64_t id);
  Account* findDevice(const std::string& device);
  Account* findSocial(const std::string& social);
  Account& create(const std::string& device);
  std::vector<const Account*> all();
  void change(const Account& account) { changed_.insert(account.id); }

  std::deque<Order>& orders() { return orders_; }  // oldest first
  Order* findOrder(const std::string& id);
  Order& addOrder(Order order);
  void change(const Order& order) { changedOrders_.insert(order.number); }

  std::vector<double> meters(int machine);
  void setMeters(int machine, const std::vector<double>& meters);
  void commit();

 private:
  void open(const std::filesystem::path& file);
  void forgetChanges();
  [[noreturn]] void fail() const;
  void run(const std::string& sql);
  // Runs a statement with the given values and hands over the first column of each row.
  std::vector<std::string> query(const char* sql, const std::vector<std::string>& values);
  Account* first(const std::vector<std::string>& ids);

  sqlite3* file_ = nullptr;
  std::map<std::int64_t, std::unique_ptr<Account>> known_;  // none: its row can't be read
  std::deque<Order> orders_;
  std::set<std::int64_t> changed_, changedOrders_;
  std::map<int, std::string> meters_;
};
