// A phone kills games without asking. Whatever was being written is old or new afterwards, never half.
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>

#include "engine/Engine.h"
#include "engine/Storage.h"

#include "foundation/FileIO.h"
#include "foundation/LocalData.h"
#include "foundation/PlayerPrefsSerializer.h"
#include "foundation/ProcInterrupt.h"

namespace tessarine {
namespace {

using engine::Files;

constexpr const char* keys = "localtemp.sav";
constexpr const char* package = "Bundle/s002_3";

[[noreturn]] void writeForEver(const std::string& folder, std::uint32_t round) {
  const engine::Engine engine({.folder = folder});
  for (;; ++round) {
    LocalData record;
    record.Id = round;
    record.CertKey = std::string(1000, 'k');
    PlayerPrefsSerializer<LocalData>::Save(LocalData::key, record);
    FileIO::Serialize(keys, engine::Json::object({{"round", round}, {"text", std::string(3000, 'x')}}));
    Files::write(package, std::string(200'000, static_cast<char>('a' + round % 26)));
    ProcInterrupt::RemoveAll();
    ProcInterrupt::Insert("purchase", round);
  }
}

TEST(KilledProcess, LeavesEveryStoredThingOldOrNew) {
  const std::string folder =
      std::filesystem::temp_directory_path() / ("tessarine-killed-" + std::to_string(getpid()));
  std::uint32_t last = 1;
  int patience = 60;  // milliseconds; on a busy machine it takes longer until something is written
  for (int kill = 0; kill < 12; ++kill) {
    const pid_t child = fork();
    if (child == 0) writeForEver(folder, last);  // goes on where the one before was killed
    std::this_thread::sleep_for(std::chrono::milliseconds(patience + 7 * kill));
    ::kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    const engine::Engine engine({.folder = folder});
    const auto record = PlayerPrefsSerializer<LocalData>::Load(LocalData::key);
    if (!record || record->Id == last) patience *= 2;
    if (!record) continue;  // killed before the first was written
    EXPECT_EQ(record->CertKey.size(), 1000u);
    last = record->Id;
    const engine::Json map = FileIO::Deserialize(keys);
    if (!map.isNull()) {
      EXPECT_NEAR(map.at("round").asInt(), record->Id, 1);
    }
    if (const auto bytes = Files::read(package)) {
      EXPECT_EQ(*bytes, std::string(200'000, bytes->at(0)));
    }
    ProcInterrupt::Load();
    EXPECT_LE(ProcInterrupt::lst->size(), 1u);
  }
  EXPECT_GT(last, 1u);
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace tessarine
