/*
 * Takes lines from any thread and hands them to the terminal, a file and the subscribed sinks. On
 * the main thread a line goes straight through tell; those of other threads are queued under
 * waitingGuard until deliver tells them, so that state is used on the main thread alone. Terminal
 * and file each remember their own recent lines and fold repeats into counts.
 */
#include "engine/Log.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Clock.h"
#include "engine/Static.h"
#include "engine/Trace.h"

namespace engine {
namespace {

// Puts lines into a file, with the time, or on the terminal. A waiting screen says the same few things
// in turn, frame by frame: what was among the last different lines is only counted.
class Paper {
 public:
  explicit Paper(std::string file = {}) : file_(std::move(file)) {}
  ~Paper() {
    for (const Recent& each : recent_) putCount(each);
  }

  // A line written four times in a row appears at once, and later, when it is forgotten or the
  // paper goes, as "again 3x".
  void write(const std::string& line) {
    const auto known =
        std::find_if(recent_.begin(), recent_.end(), [&](const Recent& each) { return each.line == line; });
    if (known != recent_.end()) {
      ++known->repeats;
      // Moves the repeated line to the end, so the front stays the one unheard for longest and is
      // forgotten first.
      std::rotate(known, known + 1, recent_.end());
      return;
    }
    if (recent_.size() == remembered) {
      putCount(recent_.front());
      recent_.erase(recent_.begin());
    }
    recent_.push_back({line});
    put(line);
  }

 private:
  static constexpr std::size_t remembered = 8;
  static constexpr std::streamoff fullFile = 1'000'000;  // bytes
  struct Recent {
    std::string line;
    int repeats = 0;
  };

  void putCount(const Recent& recent) {
    if (recent.repeats > 0) put(fmt::format("{} (again {}x)", recent.line, recent.repeats));
  }

  void put(const std::string& text) {
    if (file_.empty()) {
      std::fprintf(stderr, "%s\n", text.c_str());
      return;
    }
    out_.clear();  // a full disk may have room again
    // Looked at before the write, so a file may pass the limit by its last line. If the rename
    // fails, the same file is opened again and grows on.
    if (out_.is_open() && out_.tellp() >= fullFile) {
      out_.close();
      std::error_code ignored;
      std::filesystem::rename(file_, std::filesystem::path(file_).replace_extension("old.txt"), ignored);
    }
    // With ate the position stands at the end at once, so tellp counts what an earlier run left.
    if (!out_.is_open()) out_.open(file_, std::ios::app | std::ios::ate);
    out_ << Clock::text("yyyy-MM-dd HH:mm:ss.fff ", Clock::utcNow()) << text << std::endl;
  }

  const std::string file_;
  std::ofstream out_;
  std::vector<Recent> recent_;  // the one that came last stands last
};

struct Line {
  std::string text, stack;
  LogKind kind;
};

struct State {
  bool enabled = true;
  std::unique_ptr<Paper> terminal = std::make_unique<Paper>(), file;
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
  const std::string marked = marks[static_cast<int>(line.kind)] + line.text;
  if (state->terminal && line.kind != LogKind::Log) state->terminal->write(marked);
  if (state->file) state->file->write(marked);
  // A copy, since a sink may subscribe or unsubscribe while it is told.
  const auto sinks = state->sinks;
  for (const auto& [number, sink] : sinks) {
    auto& speaking = state->speaking;
    // If sink 1 of two logs, that line goes to sink 2 alone, and before the one being told.
    if (std::find(speaking.begin(), speaking.end(), number) != speaking.end()) continue;
    speaking.push_back(number);
    sink(line.text, line.stack, line.kind);
    std::erase(state->speaking, number);
  }
}

}  // namespace

void Log::send(const std::string& text, LogKind kind) {
  const bool isMain = std::this_thread::get_id() == mainThread;
  if (isMain && !state->enabled) return;
  // The stack is taken here, on the thread that logs; in deliver it would be the wrong one.
  const Line line{text, kind >= LogKind::Error ? trace() : "", kind};
  if (isMain) return tell(line);
  std::lock_guard lock(waitingGuard);
  waiting.push_back(line);
}

void Log::deliver() {
  std::vector<Line> lines;
  {
    // Held for the swap alone: files and sinks may be slow, and other threads need not wait for
    // them.
    std::lock_guard lock(waitingGuard);
    lines.swap(waiting);
  }
  for (const Line& line : lines) {
    if (state->enabled) tell(line);
  }
}

bool Log::enabled() {
  return state->enabled;
}
void Log::setEnabled(bool enabled) {
  state->enabled = enabled;
}
void Log::setTerminal(bool on) {
  state->terminal = on ? std::make_unique<Paper>() : nullptr;
}
void Log::setFile(const std::string& path) {
  state->file = std::make_unique<Paper>(path);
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
    // Throws the current exception again to learn its type; with none in flight the program would
    // end.
    throw;
  } catch (const std::exception& failure) {
    Log::exception(std::string(place) + ": " + failure.what());
  } catch (...) {
    Log::exception(std::string(place) + ": unknown failure");
  }
}

}  // namespace engine
