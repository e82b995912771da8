/*
 * Takes in a developer's lines and keeps the last one until it is fetched. onSendButton trims the
 * field's text and passes it to sendCommand, which feeds the list, the history and m_strLastCheat;
 * takeLastCheat hands that out once and empties it. The up and down keys put older lines back into
 * the field.
 */
#include "poker/console/CommandModule.h"

#include "engine/Class.h"
#include "engine/Input.h"

#include "poker/console/CommandList.h"
#include "poker/console/IPInputPopup.h"

namespace tessarine {
namespace {

std::string trimmed(const std::string& text) {
  static constexpr const char* blanks = " \t\r\n";
  const std::size_t first = text.find_first_not_of(blanks);
  // For "  deal " the first letter is at 2 and the last at 5, so 5 - 2 + 1 = 4 characters stay. A
  // text of blanks alone gives an empty one.
  return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

}  // namespace

void CommandModule::started() {
  // The history is made only here, and sending or stepping through it uses it unchecked, so
  // started has to run before them.
  m_commandHistory.emplace();
  _commandInput->ended = {this, [this](const std::string&) {
                            // An edit that ends without Return sends nothing.
                            if (engine::Input::pressed(engine::Key::Return)) onSendButton();
                          }};
}

void CommandModule::step() {
  if (!_commandInput->isFocused()) return;  // the table's keys
  if (engine::Input::released(engine::Key::Up)) onUpButton();
  if (engine::Input::released(engine::Key::Down)) onDownButton();
}

// The field keeps the focus, whatever was pressed: the next line follows.
void CommandModule::write(const std::string& line) {
  _commandInput->set(line);
  _commandInput->focus();
}

void CommandModule::onSendButton() {
  const std::string command = trimmed(_commandInput->text());
  if (command.empty()) return;
  sendCommand(command);
  write("");
}

void CommandModule::sendCommand(const std::string& command) {
  _commandList->addCommand("> " + command, {1, 1, 1, 1}, "");
  m_commandHistory->push(command);
  // The next step up then begins at the line just sent.
  m_commandHistory->resetIndex();
  // A second line before the next fetch replaces the first: they do not queue.
  m_strLastCheat = command;
}

void CommandModule::onUpButton() {
  write(m_commandHistory->peekUp());
}
void CommandModule::onDownButton() {
  write(m_commandHistory->peekDown());
}

void CommandModule::OnClickRemoteLog() {
  IPInputPopup::Open(object());
}

static const engine::Class<CommandModule> declared("CommandModule", [](auto& c) {
  c.field("_commandList", &CommandModule::_commandList);
  c.field("_commandInput", &CommandModule::_commandInput);
  c.method("onSendButton", &CommandModule::onSendButton);
  c.method("onUpButton", &CommandModule::onUpButton);
  c.method("onDownButton", &CommandModule::onDownButton);
  c.method("onClickExitBtn", &CommandModule::onClickExitBtn);
  c.method("OnClickRemoteLog", &CommandModule::OnClickRemoteLog);
});

}  // namespace tessarine
