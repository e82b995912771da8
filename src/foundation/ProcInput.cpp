/*
 * Notes which button was clicked by writing the end of its object's name to nameButton.
 */
#include "foundation/ProcInput.h"

#include "engine/Ui.h"

#include "foundation/Debug.h"

namespace tessarine {
namespace {

void record(const engine::Ref<engine::Object>& clicked) {
  if (!clicked) return;
  const std::string& name = clicked->name();
  // "btn_lobby_shop" gives "shop". Without a "_", rfind returns npos, which plus 1 wraps to 0 and
  // keeps the whole name.
  ProcInput::nameButton = name.substr(name.rfind('_') + 1);
  Debug::Log("Click Button - " + *ProcInput::nameButton);
}

}  // namespace

void ProcInput::Reset() {
  nameButton->clear();
}
void ProcInput::Button() {
  record(engine::PressScale::lastClicked());
}
void ProcInput::ButtonSwap() {
  record(engine::Pointer::selected());
}

}  // namespace tessarine
