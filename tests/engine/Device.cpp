#include "engine/Device.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"

namespace engine {
namespace {

TEST(Device, RecognisesThePlayersMachineAndKeepsItsId) {
  const std::string folder = std::filesystem::temp_directory_path() / ("device-" + std::to_string(getpid()));
  unsetenv("LC_ALL");
  std::string first;
  for (const auto& [locale, language, country] :
       {std::tuple("de_AT.UTF-8", "German", "AT"), std::tuple("C.UTF-8", "English", "US")}) {
    Log::setTerminal(false);
    Files::setFolder(folder);
    setenv("LANG", locale, 1);
    Device::recognise();
    EXPECT_EQ(Device::facts().language, language);
    EXPECT_EQ(Device::facts().country, country);
    EXPECT_EQ(Device::facts().id.size(), 32u);
    if (first.empty()) first = Device::facts().id;
    EXPECT_EQ(Device::facts().id, first);
    EXPECT_GT(Device::freeStorage(), 0);
    Device::facts().freeStorage = 5;
    EXPECT_EQ(Device::freeStorage(), 5);
    StaticValue::resetAll();
  }
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace engine
