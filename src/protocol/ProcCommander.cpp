/*
 * Works through a list of named commands, one small step for each call of Process(). The shared
 * mode tells whether the command at pos has yet to start or is waiting to finish.
 */
#include "protocol/ProcCommander.h"

#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "lobby/ProcSlideMsg.h"

namespace tessarine {

void ProcCommander::Parsing(const std::string&) {
  mode = MODE_IDLE;
  pos = 0;
}

void ProcCommander::Close() {
  lst->clear();
  Parsing({});
}

void ProcCommander::Process() {
  if (lst->empty()) return;
  const DataCommander command = lst->at(pos);
  if (mode == MODE_IDLE) {
    CommandInit(command);
    mode = MODE_RUN;
  } else if (CommandProcess(command)) {
    mode = MODE_IDLE;
    pos += 1;
    if (pos == static_cast<int>(lst->size())) Close();
  }
}

void ProcCommander::CommandInit(const DataCommander& command) {
  const std::string& name = command.commands.at(0);
  if (name == "Exit") ProcUtil::CloseApp();
  if (name == "GoStore") ProcUtil::UpdateStore();
  if (name == "BandNotice") {
    // Argument 1 is the timer's delay and must be a number, as std::stof throws otherwise;
    // argument 2 is the text.
    ProcTimer::RegistTimer(std::stof(command.commands.at(1)), BandNotice, command.commands.at(2));
  }
}

// A notice never ends: the queue stays on it.
bool ProcCommander::CommandProcess(const DataCommander& command) {
  return command.commands.at(0) != "BandNotice";
}

void ProcCommander::BandNotice(engine::Value str) {
  ProcSlideMsg::Insert(str.as<std::string>(), 1);
}

}  // namespace tessarine
