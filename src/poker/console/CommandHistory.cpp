/*
 * Stores typed lines under numbered settings and walks through them in a ring, with m_nIdex as the
 * place last looked at.
 */
#include "poker/console/CommandHistory.h"

#include "engine/Storage.h"

namespace tessarine {
namespace {

std::string key(std::size_t i) {
  return "commandhistory_" + std::to_string(i);
}

}  // namespace

CommandHistory::CommandHistory() {
  for (std::size_t i = 0; i < MAX_COMMAND_HISTORY; ++i) {
    const std::string command = engine::Settings::text(key(i));
    // Keys are filled from 0 up, so the first empty one ends the list.
    if (command.empty()) break;
    m_lstCommands.push_back(command);
  }
}

void CommandHistory::push(const std::string& command) {
  if (!m_lstCommands.empty() && m_lstCommands.front() == command) return;
  // Each older line moves by one place, so save has to write the keys anew instead of adding one.
  m_lstCommands.insert(m_lstCommands.begin(), command);
  save();
}

void CommandHistory::save() const {
  for (std::size_t i = 0; i < m_lstCommands.size() && i < MAX_COMMAND_HISTORY; ++i)
    engine::Settings::set(key(i), m_lstCommands[i]);
}

std::string CommandHistory::peekUp() {
  return at(m_nIdex + 1);
}
std::string CommandHistory::peekDown() {
  return at(m_nIdex - 1);
}

std::string CommandHistory::at(int index) {
  const int count = static_cast<int>(m_lstCommands.size());
  if (!count) return {};
  // With three lines, up from -1 gives 0, the newest, and up from 2 gives 3 % 3, again 0. Down
  // from 0 gives -1 and so 2, the oldest.
  m_nIdex = index < 0 ? count - 1 : index % count;
  return m_lstCommands[m_nIdex];
}

}  // namespace tessarine
