#pragma once
#include <functional>
#include <string>

namespace engine {

enum class LogKind { Log, Warning, Error, Exception };

// The platform's log. Every line goes to the subscribers and into the file, warnings and errors also to
// the terminal, from the main thread; lines of other threads wait until the next frame. A subscriber that
// logs is not fed its own line.
class Log {
 public:
  using Sink = std::function<void(const std::string& text, const std::string& stack, LogKind kind)>;

  static void write(const std::string& text) { send(text, LogKind::Log); }
  static void warning(const std::string& text) { send(text, LogKind::Warning); }
  static void error(const std::string& text) { send(text, LogKind::Error); }
  static void exception(const std::string& text) { send(text, LogKind::Exception); }
  static void send(const std::string& text, LogKind kind);

  static bool enabled();
  static void setEnabled(bool enabled);
  static void setTerminal(bool on);
  static void setFile(const std::string& path);  // "log.txt"; when full it becomes "log.old.txt"
  static int subscribe(Sink sink);               // returns a number to unsubscribe with
  static void unsubscribe(int number);
  static void deliver();  // lines of other threads; the frame loop calls it
};

// Runs a step of somebody else's code; a failure is logged with the place and does not spread.
template <class F>
bool guarded(const char* place, F&& step);
void logCaught(const char* place);  // call inside a catch block

template <class F>
bool guarded(const char* place, F&& step) {
  try {
    step();
    return true;
  } catch (...) {
    logCaught(place);
    return false;
  }
}

}  // namespace engine
