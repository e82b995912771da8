/*
 * Switches the table's controls as the round changes state: ChangeState picks which of three play
 * buttons is shown and whether the info buttons take taps.
 */
#include "poker/S900UIButton.h"

#include "engine/Class.h"

#include "shell/ApplicationManager.h"

namespace tessarine {

void S900UIButton::ChangeState(State state, bool) {
  switch (state) {
    case State::Start:
      ActivateInfoButtons(false);
      break;
    case State::Spin:
      show(Draw);
      spin(Draw)->interactable = true;
      break;
    case State::Stop:
      show(Deal);
      ActivateInfoButtons(true);
      break;
    case State::AutoPlay:
      ActivateInfoButtons(false);
      InteractableSpinBtn(false);
      break;
    case State::HandsSkip:
      show(Skip);
      ActivateInfoButtons(false);
      break;
    default:
      break;
  }
}

void S900UIButton::show(Press button) {
  // Place 1 of arrSpinButton is left alone, as Draw is 2 and Skip 3.
  for (const Press press : {Deal, Draw, Skip}) spin(press)->setActive(press == button);
}

// A multiplier belongs to the bet that has won it.
void S900UIButton::ActivateInfoButtons(bool active) {
  const bool isLocked = ApplicationManager::Instance().IsMultiplyLock;
  for (int i = 0; i < static_cast<int>(arrInfoButton.size()); ++i) {
    const auto button = info(i);
    if (!button) continue;
    // Switching off spares Menu and JackpotBoard, which keep the state they had; switching on
    // covers them too.
    if (active || (i != Menu && i != JackpotBoard)) enable(button, active);
    // Has to follow the line above, which would switch the bet buttons on again in spite of the
    // lock.
    if (isLocked && (i == BetDown || i == BetUp)) enable(button, false);
  }
  ApplicationManager::Instance().IsSpinReady = active;
}

static const engine::Class<S900UIButton, UIButton> declared("S900UIButton");

}  // namespace tessarine
