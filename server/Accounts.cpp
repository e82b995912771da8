/*
 * Keeps accounts, orders and the machines' meters as JSON texts in one SQLite file. Accounts are
 * read when first asked for and then stay in memory, while orders are all read at the start.
 * Changes gather in memory until commit writes them in one transaction; if that fails,
 * forgetChanges goes back to what the file holds. A file found damaged on opening is set aside and
 * a new one begun, while a single unreadable row is only told of.
 */
#include "Accounts.h"

#include <algorithm>
#include <cstdio>
#include <sqlite3.h>
#include <stdexcept>

// These lists decide what is saved: a member that isn't named is lost when the row is read again.
// The names are the keys in the file, and a key missing there takes the type's default, so older
// rows stay readable when a member is added.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Gift, number, kind, from, coins, until)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Tally, won, used, largest, free, picked, spins, wins, frees,
                                                picks, jackpots, classes, classCoins)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(PokerRound, bet, hands, cards, multipliers)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Play, bet, picks, respins, free, won, isFree, freeWon,
                                                doubled, meters, place, round, kept)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Account, id, key, device, social, name, picture, balance, level, experience, goal, vipLevel, vipPoints,
    boosters, boughtSpins, friends, seenAt, wheelAt, stampAt, starterAt, hourlyAt, giftAt, videosAt,
    timeBonusFrom, stamps, starter, videos, rated, lastWheel, lastBigWin, winBooster, winBoosterCoins,
    winBoosterBrought, rebuyUntil, offer, highestPrice, saleTurns, sale, nextSale, saleFrom, vipUpdate, lost,
    recoup, nextPrize, nextBooster, lastGift, inbox, gifts, links, shared, notices, told, tallies, wins,
    machine, play, kept, poker)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Order, number, device, product, token, time, refunded,
                                                consumed, account)

namespace {

// Sets a broken file apart from errors such as a lock or a full disk. Only this one makes the
// constructor put the file away.
struct Damage : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// What was written last may stand in the files beside it.
std::string setAside(const std::filesystem::path& file) {
  // The first name that is free: accounts.db.damaged, then accounts.db.damaged2,
  // accounts.db.damaged3 and so on, so earlier ones are kept.
  const std::string name = file.string() + ".damaged";
  std::string aside = name;
  for (int i = 2; std::filesystem::exists(aside); ++i) aside = name + std::to_string(i);
  // The endings stay last in the new names, so SQLite still finds the side files beside the one
  // set aside. The file itself moves last; if a rename throws before, it is still in its place.
  for (const char* part : {"-wal", "-shm", ""})
    if (std::filesystem::exists(file.string() + part))
      std::filesystem::rename(file.string() + part, aside + part);
  return aside;
}

// The callers go on after this, so one bad row doesn't keep the server from starting or serving
// the others.
void tellOfRow(const char* kind, std::int64_t number, const std::exception& error) {
  std::fprintf(stderr, "accounts.db: %s %lld can't be read: %s\n", kind, static_cast<long long>(number),
               error.what());
}

}  // namespace

nlohmann::json describe(const Account& account) {
  return account;
}

// Changes members by their JSON names. Only the top level is merged: a "play" with nothing but a
// bet replaces the whole play, and its other members take their defaults. A value of the wrong
// type throws before the account is touched.
void amend(Account& account, const nlohmann::json& fields) {
  nlohmann::json whole = account;
  whole.update(fields);
  // The number is also the key of the row and of known_, so fields can't change it.
  whole["id"] = account.id;
  account = whole.get<Account>();
}

// What was taken while the clock was ahead is due in one pause all the same.
std::int64_t Account::seen(std::int64_t now) {
  // Caps each due time at one pause from now and never puts one off. With now at 1000 and a pause
  // of 300, 9000 becomes 1300 and 1200 stays.
  for (std::int64_t* next : {&wheelAt, &stampAt, &starterAt}) *next = std::min(*next, now + dailyPause);
  hourlyAt = std::min(hourlyAt, now + hourlyPause);
  giftAt = std::min(giftAt, now + storePause);
  videosAt = std::min(videosAt, now + videoPause(videos));
  rebuyUntil = std::min(rebuyUntil, now + day);
  timeBonusFrom = std::min(timeBonusFrom, now);
  // These times say when something happened, not when it is due, so none may lie after now.
  for (auto* used : {&gifts, &links, &told})
    for (auto& [code, time] : *used) time = std::min(time, now);
  // Returns the time of the visit before and notes this one.
  return std::exchange(seenAt, now);
}

Accounts::Accounts(const std::filesystem::path& file) {
  try {
    open(file);
  } catch (const Damage& damage) {
    // The file must be closed before it is renamed. If the second open fails as well, its
    // exception goes to the caller.
    sqlite3_close(file_);
    const std::string aside = setAside(file);
    std::fprintf(stderr, "server: %s\nThis file is %s now, and new accounts begin.\n", damage.what(),
                 aside.c_str());
    open(file);
  }
  for (const std::string& data : query("SELECT data FROM orders ORDER BY number", {})) {
    // The place is taken before the row is parsed, so an unreadable order still counts and those
    // after it keep their numbers.
    Order& order = orders_.emplace_back();
    const auto number = static_cast<std::int64_t>(orders_.size());
    try {
      order = nlohmann::json::parse(data).get<Order>();
    } catch (const nlohmann::json::exception& error) {
      tellOfRow("order", number, error);
      order.refunded = true;  // it is worth nothing
    }
    // An order's number is its place plus one, and commit and forgetChanges find it by that. It is
    // set last because parsing overwrites it.
    order.number = number;
  }
}

Accounts::~Accounts() {
  // Nothing is saved here: what wasn't committed before is gone.
  sqlite3_close(file_);
}

void Accounts::open(const std::filesystem::path& file) {
  if (sqlite3_open(file.c_str(), &file_) != SQLITE_OK)
    throw std::runtime_error(file.string() + ": " + sqlite3_errmsg(file_));
  // Until it is known to be whole, closing it changes nothing in it.
  sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
  // Waits up to two seconds for another connection's lock before a statement fails.
  run("PRAGMA busy_timeout=2000");
  // Stops at the first fault it finds. A file that is no database at all fails inside query, which
  // throws Damage too.
  if (const std::string found = query("PRAGMA quick_check(1)", {}).at(0); found != "ok")
    throw Damage(file.string() + ": " + found);
  // Serves a new file and an existing one alike, since it creates only what isn't there.
  run("PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
      "CREATE TABLE IF NOT EXISTS accounts(id INTEGER PRIMARY KEY, device TEXT, social TEXT, data TEXT);"
      "CREATE INDEX IF NOT EXISTS devices ON accounts(device);"
      "CREATE INDEX IF NOT EXISTS socials ON accounts(social);"
      "CREATE TABLE IF NOT EXISTS meters(machine INTEGER PRIMARY KEY, data TEXT);"
      "CREATE TABLE IF NOT EXISTS orders(number INTEGER PRIMARY KEY, data TEXT);");
  // The file has passed, so closing may again write the -wal file back into it.
  sqlite3_db_config(file_, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
}

// Always throws. It must follow the failed call directly, as SQLite keeps only the latest error of
// a connection.
void Accounts::fail() const {
  const std::string text = std::string(sqlite3_db_filename(file_, "main")) + ": " + sqlite3_errmsg(file_);
  const int code = sqlite3_errcode(file_);
  if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB) throw Damage(text);
  throw std::runtime_error(text);
}

void Accounts::run(const std::string& sql) {
  if (sqlite3_exec(file_, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK) fail();
}

// Gives the first column of every row as text, and also runs statements that give no rows. Values
// are bound as text in the order of the question marks, hence the CASTs in the statements.
std::vector<std::string> Accounts::query(const char* sql, const std::vector<std::string>& values) {
  sqlite3_stmt* raw = nullptr;
  if (sqlite3_prepare_v2(file_, sql, -1, &raw, nullptr) != SQLITE_OK) fail();
  // Finalizes on every way out. When fail throws below, that happens only after it has read the
  // message.
  const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(raw, sqlite3_finalize);
  for (std::size_t i = 0; i < values.size(); ++i)
    sqlite3_bind_text(raw, static_cast<int>(i) + 1, values[i].c_str(), static_cast<int>(values[i].size()),
                      SQLITE_STATIC);
  std::vector<std::string> rows;
  int step;
  while ((step = sqlite3_step(raw)) == SQLITE_ROW)
    rows.emplace_back(reinterpret_cast<const char*>(sqlite3_column_text(raw, 0)),
                      sqlite3_column_bytes(raw, 0));
  // The loop ends on anything but a row, so an error halfway must be told from the proper end.
  if (step != SQLITE_DONE) fail();
  return rows;
}

// Returns null for an unknown number and for a row that can't be read. The pointer is good until
// forgetChanges drops the account.
Account* Accounts::find(std::int64_t id) {
  if (const auto found = known_.find(id); found != known_.end()) return found->second.get();
  const auto rows = query("SELECT data FROM accounts WHERE id = CAST(? AS INTEGER)", {std::to_string(id)});
  if (rows.empty()) return nullptr;
  // The entry is made before the row is read: if reading fails it stays null, and the row is
  // neither read nor told of again.
  std::unique_ptr<Account>& account = known_[id];
  try {
    account = std::make_unique<Account>(nlohmann::json::parse(rows[0]).get<Account>());
    if (account->id != id) throw std::runtime_error("its number is another");
  } catch (const std::exception& error) {
    tellOfRow("account", id, error);
    account = nullptr;
  }
  return account.get();
}

// Passes over accounts that can't be read, so an older one may take the place of a damaged one.
Account* Accounts::first(const std::vector<std::string>& ids) {
  for (const std::string& id : ids)
    if (Account* account = find(std::stoll(id))) return account;
  return nullptr;
}

// A device keeps the account it made last: the others were given up for it.
Account* Accounts::findDevice(const std::string& device) {
  return first(query("SELECT id FROM accounts WHERE device = ? ORDER BY id DESC", {device}));
}

// Like findDevice this searches the columns in the file, which follow a change only with the next
// commit.
Account* Accounts::findSocial(const std::string& social) {
  return first(query("SELECT id FROM accounts WHERE social = ?", {social}));
}

Account& Accounts::create(const std::string& device) {
  // MAX of an empty table is NULL, which becomes 0, so the first account gets number 1.
  const auto last = query("SELECT IFNULL(MAX(id), 0) FROM accounts", {});
  auto account = std::make_unique<Account>();
  account->id = std::stoll(last[0]) + 1;
  account->device = device;
  change(*account);
  // std::move alone moves nothing, so account->id can still be read for the key; the assignment
  // then takes the pointer over.
  return *(known_[account->id] = std::move(account));
}

// Reads every saved account into memory and leaves out those that can't be read.
std::vector<const Account*> Accounts::all() {
  std::vector<const Account*> accounts;
  for (const std::string& id : query("SELECT id FROM accounts", {}))
    if (const Account* account = find(std::stoll(id))) accounts.push_back(account);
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

// Meters set since the last commit come before the saved ones. With neither, or with a row that
// can't be read, the list is empty.
std::vector<double> Accounts::meters(int machine) {
  if (const auto changed = meters_.find(machine); changed != meters_.end())
    return Json::parse(changed->second).get<std::vector<double>>();
  const auto rows =
      query("SELECT data FROM meters WHERE machine = CAST(? AS INTEGER)", {std::to_string(machine)});
  try {
    if (!rows.empty()) return Json::parse(rows[0]).get<std::vector<double>>();
  } catch (const Json::exception& error) {
    tellOfRow("the meters of machine", machine, error);
  }
  return {};  // they begin anew
}

void Accounts::setMeters(int machine, const std::vector<double>& meters) {
  meters_[machine] = Json(meters).dump();
}

void Accounts::commit() {
  // Saves a transaction when nothing has changed.
  if (changed_.empty() && changedOrders_.empty() && meters_.empty()) return;
  try {
    // All or nothing: an account and an order that changed with it can't be saved one without the
    // other.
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
    // Not through run, which would throw if the rollback failed and so hide the first error.
    sqlite3_exec(file_, "ROLLBACK", nullptr, nullptr, nullptr);
    forgetChanges();
    throw;
  }
  // The notes of what changed are dropped only now that COMMIT has gone through.
  changed_.clear();
  changedOrders_.clear();
  meters_.clear();
}

void Accounts::forgetChanges() {
  meters_.clear();
  // The accounts are dropped from memory and find reads them again from the file. Pointers to them
  // are no longer valid after this.
  for (std::int64_t id : std::exchange(changed_, {})) known_.erase(id);
  for (std::int64_t number : std::exchange(changedOrders_, {})) {
    const auto rows =
        query("SELECT data FROM orders WHERE number = CAST(? AS INTEGER)", {std::to_string(number)});
    // No row means the order was never saved. With three saved and two new, each new one takes one
    // off the end, and three are left whichever comes first.
    if (rows.empty()) {
      orders_.pop_back();  // a new one: they stand last
      continue;
    }
    Order& order = orders_[number - 1];
    Order saved = nlohmann::json::parse(rows[0]).get<Order>();
    // granted isn't among the members that are saved, so the order read from the file lacks it; it
    // is carried over from memory if the saved order already had its account.
    if (saved.account) saved.granted = std::move(order.granted);
    order = std::move(saved);
  }
}
