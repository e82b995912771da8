#include "engine/Log.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Static.h"

namespace engine {
namespace {

struct Line {
  std::string text;
  LogKind kind;
};

struct State {
  bool enabled = true;
  bool terminal = true;
  int lastNumber = 0;
  std::vector<std::pair<int, Log::Sink>> sinks;
  std::vector<int> speaking;  // sinks that are being told a line right now
};
Static<State> state;

const std::thread::id mainThread = std::this_thread::get_id();
std::mutex waitingGuard;
std::vector<Line> waiting;

void tell(const Line& line) {
  static const char* const marks[] = {"", "warning: ", "error: ", "exception: "};
  if (state->terminal) std::fprintf(stderr, "%s%s\n", marks[static_cast<int>(line.kind)], line.text.c_str());
  const auto sinks = state->sinks;
  for (const auto& [number, sink] : sinks) {
    auto& speaking = state->speaking;
    if (std::find(speaking.begin(), speaking.end(), number) != speaking.end()) continue;
    speaking.push_back(number);
    sink(line.text, "", line.kind);
    std::erase(state->speaking, number);
  }
}

}  // namespace

void Log::send(const std::string& text, LogKind kind) {
  if (std::this_thread::get_id() != mainThread) {
    std::lock_guard lock(waitingGuard);
    waiting.push_back({text, kind});
  } else if (state->enabled) {
    tell({text, kind});
  }
}

void Log::deliver() {
  std::vector<Line> lines;
  {
    std::lock_guard lock(waitingGuard);
    lines.swap(waiting);
  }
  for (const Line& line : lines) send(line.text, line.kind);
}

bool Log::enabled() {
  return state->enabled;
}
void Log::setEnabled(bool enabled) {
  state->enabled = enabled;
}
void Log::setTerminal(bool on) {
  state->terminal = on;
}

int Log::subscribe(Sink sink) {
  state->sinks.emplace_back(++state->lastNumber, std::move(sink));
  return state->lastNumber;
}

void Log::unsubscribe(int number) {
  std::erase_if(state->sinks, [&](const auto& entry) { return entry.first == number; });
}

void logCaught(const char* place) {
  try {
    throw;
  } catch (const std::exception& failure) {
    Log::exception(std::string(place) + ": " + failure.what());
  } catch (...) {
    Log::exception(std::string(place) + ": unknown failure");
  }
}

}  // namespace engine
