#pragma once
#include <string>
#include <vector>

namespace tessarine {

// The lines that a developer has typed, newest first. The latest ten outlive the run.
class CommandHistory {
 public:
  static constexpr int MAX_COMMAND_HISTORY = 10;

  CommandHistory();
  void push(const std::string& command);  // the newest one again is not kept twice
  std::string peekUp();                   // one step into the past, from the oldest on to the newest
  std::string peekDown();
  void resetIndex() { m_nIdex = -1; }

 private:
  std::string at(int index);
  void save() const;
  std::vector<std::string> m_lstCommands;
  int m_nIdex = -1;  // none is looked at
};

}  // namespace tessarine
