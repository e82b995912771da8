/*
 * Writes through Log into a folder of its own and reads the files back, to fix how repeats are
 * folded, when a full file is moved aside and which stack a subscriber gets. StaticValue::resetAll
 * stands for the end of a run: it writes what is pending and drops the settings and subscribers.
 */
#include "engine/Log.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/Ref.h"
#include "engine/Static.h"

namespace engine {
namespace {

class LogTest : public ::testing::Test {
 protected:
  LogTest() {
    std::filesystem::create_directories(folder);
    Log::setTerminal(false);
    Log::setFile(folder + "/log.txt");
  }
  // The reset comes first, since it may still write counts into the folder.
  ~LogTest() override {
    StaticValue::resetAll();
    std::filesystem::remove_all(folder);
  }

  // Without their times.
  std::vector<std::string> linesOf(const std::string& name) const {
    std::vector<std::string> lines;
    std::ifstream file(folder + "/" + name);
    // Cuts the 24 characters of the time; a shorter line would throw std::out_of_range.
    for (std::string line; std::getline(file, line);) lines.push_back(line.substr(24));
    return lines;
  }

  const std::string folder = std::filesystem::temp_directory_path() / ("log-" + std::to_string(getpid()));
};

// Three texts and five warnings make eight remembered lines. The ninth, "warning: 5", pushes out
// the oldest, whose 999 repeats are told just before it.
TEST_F(LogTest, LinesThatTakeTurnsAreWrittenOnceAndCounted) {
  int heard = 0;
  Log::subscribe([&](const std::string&, const std::string&, LogKind) { ++heard; });
  for (int frame = 0; frame < 1000; ++frame) {
    for (const char* text : {"login 4", "waits", "mode 4"}) Log::write(text);
  }
  for (int i = 0; i < 6; ++i) Log::warning(std::to_string(i));
  const std::vector<std::string> soFar{
      "login 4",    "waits",      "mode 4",     "warning: 0",           "warning: 1",
      "warning: 2", "warning: 3", "warning: 4", "login 4 (again 999x)", "warning: 5"};
  EXPECT_EQ(linesOf("log.txt"), soFar);
  StaticValue::resetAll();
  std::vector<std::string> whole = soFar;
  whole.insert(whole.end(), {"waits (again 999x)", "mode 4 (again 999x)"});
  EXPECT_EQ(linesOf("log.txt"), whole);
  // Subscribers hear the repeats too: 3 * 1000 + 6.
  EXPECT_EQ(heard, 3006);
}

// A line takes about 10,028 bytes, so a file is full after 100 of them: 0 to 99 are gone, 100 to
// 199 are in the old file and 50 are in the new one.
TEST_F(LogTest, AFullFileMakesRoomForTheNext) {
  const std::string filler(10'000, '-');
  for (int i = 0; i < 250; ++i) Log::write(std::to_string(i) + filler);
  // stoi stops at the first dash of the filler.
  EXPECT_EQ(std::stoi(linesOf("log.old.txt").front()), 100);
  EXPECT_EQ(std::stoi(linesOf("log.old.txt").back()), 199);
  EXPECT_EQ(std::stoi(linesOf("log.txt").front()), 200);
  EXPECT_LT(std::filesystem::file_size(folder + "/log.old.txt"), 1'020'000);

  StaticValue::resetAll();  // the next run goes on in the same file
  Log::setTerminal(false);
  Log::setFile(folder + "/log.txt");
  Log::write("good morning");
  EXPECT_EQ(linesOf("log.txt").size(), 51u);
}

TEST_F(LogTest, ErrorsTellTheWayThatLedToThem) {
  std::string stack;
  Log::subscribe([&](const std::string&, const std::string& way, LogKind) { stack = way; });
  // The stack must come from the place of the throw, not from where guarded logs it.
  guarded("step", [] { throwNone("Ref<engine::Object>"); });
  EXPECT_NE(stack.find("engine::throwNone"), std::string::npos) << stack;
  // Without an exception the stack is that of the call itself, with nothing left over from the
  // earlier throw.
  Log::error("alone");
  EXPECT_EQ(stack.find("engine::throwNone"), std::string::npos) << stack;
  EXPECT_NE(stack.find("engine::Log::send"), std::string::npos) << stack;
  Log::warning("no failure");
  EXPECT_EQ(stack, "");
}

}  // namespace
}  // namespace engine
