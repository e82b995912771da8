/*
 * Keeps named texts in memory and writes changes through to a SQLite file in the current folder.
 * The public functions share one Store, whose values() notices a new folder, starts over and loads
 * the file there. A change goes into the map, marks its key as unsaved and calls save(), which
 * writes all marked keys in one transaction. Database errors end in save(), so callers go on with
 * what memory holds.
 */
#include <charconv>
#include <filesystem>
#include <set>
#include <sqlite3.h>

#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"

namespace engine {
namespace {

struct DatabaseError {
  int code;
  std::string text;
  bool isDamage() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB; }
};

class Database {
 public:
  explicit Database(const std::string& path) {
    const int code = sqlite3_open(path.c_str(), &handle_);
    if (code != SQLITE_OK) {
      // SQLite may hand out a handle even when opening fails, and no destructor runs after a throw
      // from here, so it is closed by hand.
      const DatabaseError failure{code, sqlite3_errstr(code)};
      sqlite3_close(handle_);
      throw failure;
    }
    sqlite3_busy_timeout(handle_, 1000);
  }
  Database(const Database&) = delete;
  ~Database() { sqlite3_close(handle_); }

  // Runs one statement; each row is told as its texts.
  void run(const char* sql, std::initializer_list<std::string_view> values = {},
           const std::function<void(std::string, std::string)>& row = {}) {
    sqlite3_stmt* statement = nullptr;
    int code = sqlite3_prepare_v2(handle_, sql, -1, &statement, nullptr);
    int place = 0;
    for (const std::string_view value : values) {
      // Bound without a copy, which holds because the statement is finalized before this call
      // returns. A null pointer would bind SQL NULL, so a view without data is bound as empty
      // text.
      sqlite3_bind_text64(statement, ++place, value.data() ? value.data() : "", value.size(), SQLITE_STATIC,
                          SQLITE_UTF8);
    }
    const auto text = [&](int column) {
      const void* bytes = sqlite3_column_blob(statement, column);
      return std::string(static_cast<const char*>(bytes),
                         static_cast<std::size_t>(sqlite3_column_bytes(statement, column)));
    };
    if (code == SQLITE_OK) {
      while ((code = sqlite3_step(statement)) == SQLITE_ROW) {
        if (row) row(text(0), text(1));
      }
    }
    // The message belongs to the handle's latest call, so it is copied before finalize. The mask
    // leaves the primary code that isDamage() compares: 267, a finer kind of SQLITE_CORRUPT,
    // becomes 11.
    const DatabaseError failure{code & 0xFF, sqlite3_errmsg(handle_)};
    sqlite3_finalize(statement);
    if (code != SQLITE_DONE) throw failure;
  }

 private:
  sqlite3* handle_ = nullptr;
};

// All values are held in memory and written through at once. Whatever can't be written stays marked
// and goes with the next write that succeeds.
class Store {
 public:
  using Values = std::map<std::string, std::string, std::less<>>;
  const Values& values() {
    if (folder_ != Files::folder()) {
      *this = Store();
      folder_ = Files::folder();
      save();
    }
    return values_;
  }
  void set(std::string_view key, std::string_view text) {
    const auto known = values().find(key);
    if (known != values_.end() && known->second == text) return;
    values_.insert_or_assign(std::string(key), std::string(text));
    unsaved_.emplace(key);
    save();
  }
  void remove(std::string_view key) {
    const auto known = values().find(key);
    if (known == values_.end()) return;
    values_.erase(known);
    // The mark outlives the value: write() takes a marked key without a value as a deletion.
    unsaved_.emplace(key);
    save();
  }
  void clear() {
    for (const auto& [key, text] : values()) unsaved_.insert(key);
    values_.clear();
    save();
  }
  void flush() {
    values();
    save(true);
  }

 private:
  // A damaged file is set aside, and a fresh one gets everything that is known. Other trouble is
  // told once, until something succeeds again.
  void save(bool waits = false) {
    if (folder_.empty()) return;
    try {
      try {
        write(waits);
      } catch (const DatabaseError& failure) {
        // The connection must be gone before the file is renamed; the second write() then opens a
        // new one.
        database_.reset();
        if (!failure.isDamage()) throw;
        setAside();
        write(waits);
      }
      isTroubled_ = false;
    } catch (const DatabaseError& failure) {
      database_.reset();  // drops what was written of an unfinished change
      if (!std::exchange(isTroubled_, true)) Log::error("Settings: kept in memory only: " + failure.text);
    }
  }

  void write(bool waits) {
    if (!database_) open();
    if (!unsaved_.empty()) {
      database_->run("BEGIN IMMEDIATE");
      for (const std::string& key : unsaved_) {
        const auto value = values_.find(key);
        if (value == values_.end()) {
          database_->run("DELETE FROM settings WHERE key = ?", {key});
        } else {
          database_->run("INSERT OR REPLACE INTO settings VALUES(?, ?)", {key, value->second});
        }
      }
      database_->run("COMMIT");
      // Only after COMMIT, so that a failure on the way leaves every mark for the next try.
      unsaved_.clear();
    }
    // With synchronous=NORMAL the latest commits may be lost in a power cut; the checkpoint syncs
    // them and carries the log into the main file.
    if (waits) database_->run("PRAGMA wal_checkpoint(FULL)");
  }

  void open() {
    database_ = std::make_unique<Database>(path());
    database_->run("PRAGMA journal_mode=WAL");
    database_->run("PRAGMA synchronous=NORMAL");
    database_->run(
        "CREATE TABLE IF NOT EXISTS settings(key TEXT PRIMARY KEY, value TEXT NOT NULL) WITHOUT ROWID");
    // Gathered apart, so that a failure halfway leaves the values as they were. Marked keys are
    // newer than the file and win: a 3 not yet written stays 3 though the file says 5.
    Values stored;
    database_->run("SELECT key, value FROM settings", {}, [&](std::string key, std::string value) {
      stored.emplace(std::move(key), std::move(value));
    });
    for (auto& [key, value] : stored) {
      if (!unsaved_.contains(key)) values_.insert_or_assign(key, std::move(value));
    }
  }

  void setAside() {
    std::error_code ignored;
    std::filesystem::rename(path(), path() + ".damaged", ignored);
    // The old log must not be applied to the fresh file. That one starts empty, so every known
    // value is marked again.
    for (const char* ending : {"-wal", "-shm"}) std::filesystem::remove(path() + ending, ignored);
    for (const auto& [key, value] : values_) unsaved_.insert(key);
    Log::warning(
        "Settings: the stored file is damaged; it is settings.db.damaged now, and a fresh one begins");
  }

  std::string path() const { return folder_ + "/settings.db"; }

  std::string folder_;
  std::unique_ptr<Database> database_;
  Values values_;
  std::set<std::string, std::less<>> unsaved_;
  bool isTroubled_ = false;
};
Static<Store> store;

}  // namespace

bool Settings::has(std::string_view key) {
  return store->values().contains(key);
}

std::string Settings::text(std::string_view key, std::string_view otherwise) {
  const auto known = store->values().find(key);
  return known == store->values().end() ? std::string(otherwise) : known->second;
}

int Settings::number(std::string_view key, int otherwise) {
  const std::string known = text(key);
  int value = otherwise;
  // The whole text must be a number in range: "12" gives 12, but "12px" and "99999999999" give the
  // fallback.
  const auto [end, error] = std::from_chars(known.data(), known.data() + known.size(), value);
  return error == std::errc() && end == known.data() + known.size() ? value : otherwise;
}

void Settings::set(std::string_view key, std::string_view text) {
  store->set(key, text);
}

void Settings::set(std::string_view key, int number) {
  store->set(key, std::to_string(number));
}

void Settings::remove(std::string_view key) {
  store->remove(key);
}

void Settings::clear() {
  store->clear();
}

void Settings::flush() {
  store->flush();
}

}  // namespace engine
