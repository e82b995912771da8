#include "Accounts.h"

#include <algorithm>
#include <sqlite3.h>
#include <stdexcept>

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Gift, number, kind, from, coins, until)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Tally, won, used, largest, free, picked, spins, wins, frees,
                                                picks, jackpots, classes, classCoins)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(PokerRound, bet, hands, cards, multipliers)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Play, bet, picks, respins, free, won, isFree, doubled, meters,
                                                place, round, kept)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Account, id, key, device, social, name, picture, balance, level, experience, goal, vipLevel, vipPoints,
    boosters, boughtSpins, friends, seenAt, wheelAt, stampAt, starterAt, hourlyAt, giftAt, videosAt,
    timeBonusFrom, stamps, starter, videos, rated, lastWheel, lastBigWin, winBooster, winBoosterCoins,
    winBoosterBrought, rebuyUntil, offer, highestPrice, saleTurns, sale, nextSale, saleFrom, vipUpdate, lost,
    recoup, nextPrize, nextBooster, lastGift, inbox, gifts, links, shared, notices, told, tallies, wins,
    machine, play, kept, poker)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Order, number, device, product, token, time, refunded,
                                                consumed, account)

nlohmann::json describe(const Account& account) {
  return account;
}

void amend(Account& account, const nlohmann::json& fields) {
  nlohmann::json whole = account;
  whole.update(fields);
  whole["id"] = account.id;
  account = whole.get<Account>();
}

// What was taken while the clock was ahead is due in one pause all the same.
std::int64_t Account::seen(std::int64_t now) {
  for (std::int64_t* next : {&wheelAt, &stampAt, &starterAt}) *next = std::min(*next, now + dailyPause);
  hourlyAt = std::min(hourlyAt, now + hourlyPause);
  giftAt = std::min(giftAt, now + storePause);
  videosAt = std::min(videosAt, now + day);
  timeBonusFrom = std::min(timeBonusFrom, now);
  for (auto* used : {&gifts, &links, &told})
    for (auto& [code, time] : *used) time = std::min(time, now);
  return std::exchange(seenAt, now);
}

Accounts::Accounts(const std::filesystem::path& file) {
  if (sqlite3_open(file.c_str(), &file_) != SQLITE_OK)
    throw std::runtime_error(file.string() + ": " + sqlite3_errmsg(file_));
  run("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL; PRAGMA busy_timeout=2000;"
      "CREATE TABLE IF NOT EXISTS accounts(id INTEGER PRIMARY KEY, device TEXT, social TEXT, data TEXT);"
      "CREATE INDEX IF NOT EXISTS devices ON accounts(device);"
      "CREATE INDEX IF NOT EXISTS socials ON accounts(social);"
      "CREATE TABLE IF NOT EXISTS meters(machine INTEGER PRIMARY KEY, data TEXT);"
      "CREATE TABLE IF NOT EXISTS orders(number INTEGER PRIMARY KEY, data TEXT);");
  for (const std::string& data : query("SELECT data FROM orders ORDER BY number", {}))
    orders_.push_back(nlohmann::json::parse(data).get<Order>());
}

Accounts::~Accounts() {
  sqlite3_close(file_);
}

void Accounts::run(const std::string& sql) {
  char* error = nullptr;
  if (sqlite3_exec(file_, sql.c_str(), nullptr, nullptr, &error) == SQLITE_OK) return;
  const std::string text = error ? error : "unknown";
  sqlite3_free(error);
  throw std::runtime_error("accounts: " + text);
}

std::vector<std::string> Accounts::query(const char* sql, const std::vector<std::string>& values) {
  sqlite3_stmt* raw = nullptr;
  if (sqlite3_prepare_v2(file_, sql, -1, &raw, nullptr) != SQLITE_OK)
    throw std::runtime_error(std::string("accounts: ") + sqlite3_errmsg(file_));
  const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(raw, sqlite3_finalize);
  for (std::size_t i = 0; i < values.size(); ++i)
    sqlite3_bind_text(raw, static_cast<int>(i) + 1, values[i].c_str(), static_cast<int>(values[i].size()),
                      SQLITE_STATIC);
  std::vector<std::string> rows;
  int step;
  while ((step = sqlite3_step(raw)) == SQLITE_ROW)
    rows.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(raw, 0)),
                      sqlite3_column_bytes(raw, 0));
  if (step != SQLITE_DONE) throw std::runtime_error(std::string("accounts: ") + sqlite3_errmsg(file_));
  return rows;
}

Account* Accounts::find(std::int64_t id) {
  if (const auto found = known_.find(id); found != known_.end()) return found->second.get();
  const auto rows = query("SELECT data FROM accounts WHERE id = CAST(? AS INTEGER)", {std::to_string(id)});
  if (rows.empty()) return nullptr;
  return (known_[id] = std::make_unique<Account>(nlohmann::json::parse(rows[0]).get<Account>())).get();
}

Account* Accounts::first(const std::vector<std::string>& ids) {
  return ids.empty() ? nullptr : find(std::stoll(ids[0]));
}

// A device keeps the account it made last: the others were given up for it.
Account* Accounts::findDevice(const std::string& device) {
  return first(query("SELECT id FROM accounts WHERE device = ? ORDER BY id DESC LIMIT 1", {device}));
}

Account* Accounts::findSocial(const std::string& social) {
  return first(query("SELECT id FROM accounts WHERE social = ? LIMIT 1", {social}));
}

Account& Accounts::create(const std::string& device) {
  const auto last = query("SELECT IFNULL(MAX(id), 0) FROM accounts", {});
  auto account = std::make_unique<Account>();
  account->id = std::stoll(last[0]) + 1;
  account->device = device;
  change(*account);
  return *(known_[account->id] = std::move(account));
}

std::vector<const Account*> Accounts::all() {
  std::vector<const Account*> accounts;
  for (const std::string& id : query("SELECT id FROM accounts", {})) accounts.push_back(find(std::stoll(id)));
  return accounts;
}

Order* Accounts::findOrder(const std::string& id) {
  const auto found =
      std::find_if(orders_.begin(), orders_.end(), [&](const Order& order) { return order.id() == id; });
  return found == orders_.end() ? nullptr : &*found;
}

Order& Accounts::addOrder(Order order) {
  order.number = static_cast<std::int64_t>(orders_.size()) + 1;
  change(order);
  return orders_.emplace_back(std::move(order));
}

std::vector<double> Accounts::meters(int machine) {
  if (const auto changed = meters_.find(machine); changed != meters_.end())
    return Json::parse(changed->second).get<std::vector<double>>();
  const auto rows =
      query("SELECT data FROM meters WHERE machine = CAST(? AS INTEGER)", {std::to_string(machine)});
  return rows.empty() ? std::vector<double>{} : Json::parse(rows[0]).get<std::vector<double>>();
}

void Accounts::setMeters(int machine, const std::vector<double>& meters) {
  meters_[machine] = Json(meters).dump();
}

void Accounts::commit() {
  if (changed_.empty() && changedOrders_.empty() && meters_.empty()) return;
  try {
    run("BEGIN");
    for (std::int64_t id : changed_) {
      const Account& account = *known_.at(id);
      query("REPLACE INTO accounts(id, device, social, data) VALUES(CAST(? AS INTEGER), ?, ?, ?)",
            {std::to_string(id), account.device, account.social, describe(account).dump()});
    }
    for (std::int64_t number : changedOrders_)
      query("REPLACE INTO orders VALUES(CAST(? AS INTEGER), ?)",
            {std::to_string(number), nlohmann::json(orders_[number - 1]).dump()});
    for (const auto& [machine, data] : meters_)
      query("REPLACE INTO meters VALUES(CAST(? AS INTEGER), ?)", {std::to_string(machine), data});
    run("COMMIT");
  } catch (...) {
    sqlite3_exec(file_, "ROLLBACK", nullptr, nullptr, nullptr);
    forgetChanges();
    throw;
  }
  changed_.clear();
  changedOrders_.clear();
  meters_.clear();
}

void Accounts::forgetChanges() {
  meters_.clear();
  for (std::int64_t id : std::exchange(changed_, {})) known_.erase(id);
  for (std::int64_t number : std::exchange(changedOrders_, {})) {
    const auto rows =
        query("SELECT data FROM orders WHERE number = CAST(? AS INTEGER)", {std::to_string(number)});
    if (rows.empty()) {
      orders_.pop_back();  // a new one: they stand last
      continue;
    }
    Order& order = orders_[number - 1];
    Order saved = nlohmann::json::parse(rows[0]).get<Order>();
    if (saved.account) saved.granted = std::move(order.granted);
    order = std::move(saved);
  }
}
