#include "poker/S900UIButton.h"

#include "engine/Class.h"

namespace tessarine {

void S900UIButton::ChangeState(State, bool) {}
void S900UIButton::ActivateInfoButtons(bool) {}

static const engine::Class<S900UIButton, UIButton> declared("S900UIButton");

}  // namespace tessarine
