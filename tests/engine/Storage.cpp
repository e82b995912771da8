/*
 * Puts Settings, Files and Protected through restarts, a killed process, damaged files and a full
 * disk, all in one temporary folder. begin plays a new run of the program: it resets the static
 * state, listens to the log again and opens the folder once more. What a test reads after it must
 * therefore come from the disk. The collected log lines show that trouble is told, and told once.
 */
#include "engine/Storage.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

class Storage : public ::testing::Test {
 protected:
  Storage() : folder(std::filesystem::temp_directory_path() / ("storage-" + std::to_string(getpid()))) {
    // A former process with the same id may have left its folder behind.
    std::filesystem::remove_all(folder);
    begin();
  }
  ~Storage() override {
    StaticValue::resetAll();
    std::filesystem::remove_all(folder);
  }
  // A new run of the program over the same folder.
  void begin() {
    StaticValue::resetAll();
    Log::setTerminal(false);
    // The reset has dropped the former subscriber, so this one is needed again. The collected
    // lines stay until a test clears them.
    Log::subscribe([this](const std::string& text, const std::string&, LogKind) { log.push_back(text); });
    Files::setFolder(folder);
  }
  void damage(const std::string& name, long at, const std::string& bytes) {
    // Opening for reading as well keeps the contents; writing alone would empty the file.
    std::fstream file(folder / name, std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(at);
    file << bytes;
  }

  std::filesystem::path folder;
  std::vector<std::string> log;
};

// Files can't grow beyond so many bytes while it lives.
struct FullDisk {
  explicit FullDisk(rlim_t bytes) {
    // Beyond the limit the system sends this signal, which would end the process. Ignored, it lets
    // the write fail with an error instead.
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Lowers just the soft limit. The hard one stays, so the destructor may raise the soft one
    // again.
    const rlimit limit{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  rlimit before;
};

TEST_F(Storage, SettingsOutliveTheProgram) {
  Settings::set("name", "Vega \xED\x95\x9C");
  Settings::set("level", -7);
  Settings::set("gone", "x");
  Settings::remove("gone");
  begin();
  EXPECT_EQ(Settings::text("name"), "Vega \xED\x95\x9C");
  EXPECT_EQ(Settings::number("level"), -7);
  // A text that is no number gives the fallback.
  EXPECT_EQ(Settings::number("name", 3), 3);
  EXPECT_FALSE(Settings::has("gone"));
  EXPECT_EQ(Settings::text("gone", "none"), "none");
  Settings::clear();
  begin();
  EXPECT_FALSE(Settings::has("name"));
  EXPECT_TRUE(log.empty()) << log.front();
}

// The child writes value after value, each of one repeated letter, and reports n when both stores
// have it. Killed at some moment, it must leave letter n or n + 1 in full length, never a mixture.
TEST_F(Storage, AKillAtAnyMomentLeavesTheOldOrTheNewValue) {
  for (int round = 0; round < 8; ++round) {
    int finished[2];
    ASSERT_EQ(pipe(finished), 0);
    const pid_t child = fork();
    if (child == 0) {
      // The child inherits the parent's open state through fork and must let go of it before
      // opening the folder itself.
      StaticValue::resetAll();
      Files::setFolder(folder);
      for (int n = 1;; ++n) {
        const std::string value(20000, static_cast<char>('a' + n % 26));
        Settings::set("value", value);
        Files::write("value", value);
        if (write(finished[1], &n, sizeof(n)) < 0) _exit(1);
      }
    }
    int last = 0;
    // Waits for some finished rounds, so the kill hits a child in the middle of its work; the
    // pause below shifts the moment in each round.
    for (int i = 0; i < 3 + round; ++i) ASSERT_GT(read(finished[0], &last, sizeof(last)), 0);
    usleep(static_cast<useconds_t>(137 * round));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // While this end is open, the loop below would wait forever instead of seeing the end of the
    // pipe.
    close(finished[1]);
    // Empties the pipe, so that last is the final number the child reported.
    while (read(finished[0], &last, sizeof(last)) > 0) {
    }
    close(finished[0]);
    begin();
    for (const std::string& kept : {Settings::text("value"), Files::read("value").value_or("")}) {
      ASSERT_EQ(kept.size(), 20000u);
      EXPECT_EQ(kept, std::string(20000, kept[0]));
      EXPECT_TRUE(kept[0] == 'a' + last % 26 || kept[0] == 'a' + (last + 1) % 26)
          << kept[0] << " after " << last;
    }
  }
  EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(Storage, ADamagedStoreIsSetAsideWithOneLine) {
  // Once the head of the file is overwritten, once a later part with the head left whole.
  for (const long at : {0l, 4096l}) {
    for (int i = 0; i < 200; ++i) Settings::set("key" + std::to_string(i), std::string(100, 'x'));
    Settings::flush();
    // Closes the store, so that nothing still in memory can mend the damage.
    StaticValue::resetAll();
    damage("settings.db", at, std::string(4096, '#'));
    log.clear();
    begin();
    EXPECT_FALSE(Settings::has("key1"));
    Settings::set("key1", "new");
    EXPECT_EQ(log.size(), 1u);
    begin();
    EXPECT_EQ(Settings::text("key1"), "new");
    EXPECT_TRUE(std::filesystem::exists(folder / "settings.db.damaged"));
  }
}

// Two failed settings make one line, and the failed file another. The new value is read from
// memory meanwhile, and the next setting that succeeds takes the waiting ones to disk with it.
TEST_F(Storage, AFullDiskIsToldOnceAndTheValueHoldsUntilThereIsRoom) {
  Settings::set("value", "old");
  Files::write("file", "old");
  {
    const FullDisk full(100);
    Settings::set("value", "new");
    Settings::set("other", std::string(5000, 'x'));
    EXPECT_EQ(Settings::text("value"), "new");
    EXPECT_EQ(log.size(), 1u);
    EXPECT_FALSE(Files::write("file", std::string(5000, 'x')));
    EXPECT_EQ(log.size(), 2u);
  }
  EXPECT_EQ(Files::read("file"), "old");
  // The failed write must leave no half-written file beside the old one.
  EXPECT_EQ(Files::list(""),
            (std::vector<std::string>{"file", "settings.db", "settings.db-shm", "settings.db-wal"}));
  Settings::set("third", "x");
  begin();
  EXPECT_EQ(Settings::text("value"), "new");
  EXPECT_EQ(Settings::text("other").size(), 5000u);
}

TEST_F(Storage, FilesStayInsideTheirFolder) {
  // The length is given because the text begins with a zero byte, which would otherwise end it.
  EXPECT_TRUE(Files::write("cache/slot/1x1/a.png", std::string("\0png", 4)));
  EXPECT_EQ(Files::read("cache/slot/1x1/a.png"), std::string("\0png", 4));
  // Two dots at the start of a longer name are allowed; it is the ".." step alone that leads
  // upwards.
  EXPECT_TRUE(Files::write("cache/slot/1x1/..b", ""));
  EXPECT_EQ(Files::list("cache/slot/1x1"), (std::vector<std::string>{"..b", "a.png"}));
  EXPECT_TRUE(Files::list("cache/none").empty());
  EXPECT_FALSE(Files::read("cache/slot"));
  EXPECT_TRUE(Files::remove("cache/slot/1x1/a.png"));
  EXPECT_FALSE(Files::remove("cache/slot/1x1/a.png"));
  EXPECT_TRUE(log.empty()) << log.front();
  for (const char* name : {"", "/etc/passwd", "../x", "cache/../../x", ".."}) {
    log.clear();
    EXPECT_FALSE(Files::write(name, "x")) << name;
    // A refused name must also be told, in one line.
    EXPECT_EQ(log.size(), 1u) << name;
  }
}

TEST_F(Storage, SecretsAreUnreadableWithoutTheDeviceKey) {
  EXPECT_FALSE(Protected::get("CertKey"));
  EXPECT_TRUE(Protected::set("CertKey", "s3cret"));
  EXPECT_TRUE(Protected::set("Empty", ""));
  Settings::flush();
  begin();
  EXPECT_EQ(Protected::get("CertKey"), "s3cret");
  EXPECT_EQ(Protected::get("Empty"), "");
  struct stat key;
  ASSERT_EQ(stat((folder / "protected.key").c_str(), &key), 0);
  EXPECT_EQ(key.st_mode & 0777, 0600u);
  // Searches all files in the folder, the key's and the database's included, for the plain text.
  for (const std::string& name : Files::list(""))
    EXPECT_EQ(Files::read(name)->find("s3cret"), std::string::npos) << name;
  // A secret is bound to its name: copied under another, it can't be opened even with the right
  // key.
  Settings::set("protected/Other", Settings::text("protected/CertKey"));
  EXPECT_FALSE(Protected::get("Other")) << "an entry passed for another";
  // With another key of 32 bytes the stored secret counts as absent, not as an error.
  Files::write("protected.key", std::string(32, 'x'));
  EXPECT_FALSE(Protected::get("CertKey"));
  Protected::remove("CertKey");
  EXPECT_FALSE(Protected::get("CertKey"));
}

TEST(Digest, KnownTexts) {
  EXPECT_EQ(md5(""), "D41D8CD98F00B204E9800998ECF8427E");
  // One, two and three bytes end in two, one and no padding signs. The bytes 00 FF split into 0,
  // 15 and 60, which are A, P and 8.
  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {std::string("\0\xFF", 2), "AP8="}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(base64(bytes), text);
    EXPECT_EQ(fromBase64(text), bytes);
  }
  // Refused are a length that isn't a multiple of four, a sign outside the alphabet and padding
  // before the end.
  for (const char* wrong : {"Zg=", "Z", "Zm9v!AAA", "=", "Zg==Zg=="})
    EXPECT_FALSE(fromBase64(wrong)) << wrong;
}

}  // namespace
}  // namespace engine
