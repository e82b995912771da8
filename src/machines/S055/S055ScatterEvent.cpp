/*
 * Passes the state of the scatters on to the frame, the lamp board and the wheel. SetNormal,
 * SetHit and SetJackpot go through frame(), which also hides freeSpineBG, while SetFreeSpine sets
 * the board and starts the wheel. Lamp counts otherwise come in through SetScatterState.
 */
#include "machines/S055/S055ScatterEvent.h"

#include "engine/Class.h"

#include "machines/S055/S055DisplayBoard.h"
#include "machines/S055/S055Wheel.h"

namespace tessarine {

using Mode = S055DisplayBoard::DISPLAY_BOARD_MODE;

void S055ScatterEvent::SetScatterState(SCATTER_STATE state, int amount) {
  displayBoard->SetBoardState(state == SCATTER_STATE::FREESPINE ? Mode::FREESPIN : Mode::NORMAL, amount);
}

void S055ScatterEvent::frame(SCATTER_STATE state) {
  outLine->SetOutLine(state);
  freeSpineBG->setActive(false);
}

void S055ScatterEvent::SetNormal() {
  frame(SCATTER_STATE::NORMAL);
}

void S055ScatterEvent::SetHit() {
  frame(SCATTER_STATE::HIT);
}

void S055ScatterEvent::SetJackpot() {
  frame(SCATTER_STATE::JACKPOT);
}

void S055ScatterEvent::SetFreeSpine() {
  outLine->SetOutLine(SCATTER_STATE::FREESPINE);
  displayBoard->SetBoardState(Mode::NORMAL, 5);
  // multi has to be set before this, and counts from 1.
  wheel->StartWheel(multi);
}

void S055OutLine::SetOutLine(S055ScatterEvent::SCATTER_STATE state) {
  // The state's number is the place in outLines, so the list must keep the enum's order: HIT is 1
  // and lights outLines[1]. A state past the end leaves every frame dark.
  for (std::size_t i = 0; i < outLines.size(); ++i)
    outLines[i]->setActive(i == static_cast<std::size_t>(state));
}

static const engine::Class<S055ScatterEvent> declared("S055ScatterEvent", [](auto& c) {
  c.field("wheel", &S055ScatterEvent::wheel);
  c.field("displayBoard", &S055ScatterEvent::displayBoard);
  c.field("outLine", &S055ScatterEvent::outLine);
  c.field("freeSpineBG", &S055ScatterEvent::freeSpineBG);
  c.field("multi", &S055ScatterEvent::multi);
});
static const engine::Class<S055OutLine> declaredFrame("S055OutLine", [](auto& c) {
  c.field("outLines", &S055OutLine::outLines);
});

}  // namespace tessarine
