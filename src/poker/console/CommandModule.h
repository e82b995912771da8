#pragma once
#include <optional>
#include <string>
#include <utility>

#include "engine/Ui.h"

#include "poker/console/CommandHistory.h"

namespace tessarine {

class CommandList;

// The console: a field for a line, the lines before it, and keys that bring them back.
class CommandModule : public engine::Component {
 public:
  void started() override;
  void step() override;
  void sendCommand(const std::string& command);
  std::string takeLastCheat() { return std::exchange(m_strLastCheat, {}); }

  void onSendButton();
  void onUpButton();
  void onDownButton();
  void onClickExitBtn() { setActive(false); }
  void OnClickRemoteLog();

  engine::Ref<CommandList> _commandList;
  engine::Ref<engine::InputField> _commandInput;

 private:
  void write(const std::string& line);
  std::string m_strLastCheat;  // waits for the next deal
  std::optional<CommandHistory> m_commandHistory;
};

}  // namespace tessarine
