/*
 * Checks what the engine tells of the machine against surroundings that the tests arrange: the
 * language, the data folder and the network. The first test recognises the machine twice in one
 * folder and resets the static values in between, so the id has to come back from outside them.
 * The second plays in a forked child, so that the test process keeps its own network, and reads
 * the verdict from the exit code.
 */
#include "engine/Device.h"

#include <cstring>
#include <filesystem>
#include <gtest/gtest.h>
#include <net/if.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Static.h"
#include "engine/Storage.h"

namespace engine {
namespace {

TEST(Device, RecognisesThePlayersMachineAndKeepsItsId) {
  const std::string folder = std::filesystem::temp_directory_path() / ("device-" + std::to_string(getpid()));
  // LC_ALL would outrank the LANG that each round sets.
  unsetenv("LC_ALL");
  std::string first;
  for (const auto& [locale, language, country] :
       {std::tuple("de_AT.UTF-8", "German", "AT"), std::tuple("C.UTF-8", "English", "")}) {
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

// In a child that has a network of its own, first without anything, then with the loopback alone.
TEST(Device, NoticesThatTheNetworkIsGone) {
  enum { Right, Wrong, NotAllowed };
  const auto play = [] {
    if (unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0) return NotAllowed;
    const auto answers = [](bool here, bool elsewhere) {
      Clock::advance(1);
      const bool isHereRight = Device::reaches("http://127.0.0.1:8000/a.php") == here;
      Clock::advance(1);
      return isHereRight && Device::reaches("https://example.com") == elsewhere;
    };
    Log::setTerminal(false);
    if (!answers(true, true)) return Wrong;  // nobody plays: only the facts count
    Device::recognise();
    if (!answers(false, false)) return Wrong;
    // A new network namespace starts with its loopback down, so it is switched on by hand here.
    ifreq loopback{};
    std::strcpy(loopback.ifr_name, "lo");
    loopback.ifr_flags = IFF_UP;
    if (ioctl(socket(AF_INET, SOCK_DGRAM, 0), SIOCSIFFLAGS, &loopback) != 0) return NotAllowed;
    if (!answers(true, false)) return Wrong;
    Device::facts().online = false;
    return answers(false, false) ? Right : Wrong;
  };
  const pid_t child = fork();
  // _exit leaves out the exit handlers and buffered output that the child inherited from the test
  // process.
  if (child == 0) _exit(play());
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFEXITED(status));
  if (WEXITSTATUS(status) == NotAllowed) GTEST_SKIP() << "this machine gives no network namespaces";
  EXPECT_EQ(WEXITSTATUS(status), Right);
}

}  // namespace
}  // namespace engine
