#include "slot/kit/AskAhead.h"

#include "protocol/IWebResponse.h"
#include "slot/ModeSlot.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

AskAhead::AskAhead(KitSlot& machine) : machine_(machine), what_(machine.round.freeSpin) {
  machine.ahead = this;
}

void AskAhead::ask(Ask what) {
  what_ = what;
  send();
}

// The player may have sent a failed request again: then its answer still comes. On the way out nothing is
// sent; if he stays, await() asks.
void AskAhead::send() {
  if (ModeSlot::Instance()->IsExitGameStart()) return;
  state_ = State::Asked;
  tessarine::ask(machine_, what_, {&machine_, [this](IWebResponse&) { state_ = State::In; }},
                 {&machine_, [this](ResponseType type) {
                    state_ = type == ResponseType::Retry ? State::Asked : State::Failed;
                  }});
}

bool AskAhead::await() {
  if (state_ == State::Failed || state_ == State::None) send();
  return isIn();
}

}  // namespace tessarine
