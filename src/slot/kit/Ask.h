#pragma once
#include "slot/Slot.h"

namespace tessarine {

class PanelSlot;

// What a machine may ask the server for: spins, free spins and picks, each in three forms; hands of poker.
enum class Ask {
  Spin,
  SpinEx,
  SpinEx2,
  FreeSpin,
  FreeSpinEx,
  FreeSpinEx2,
  Pick,
  PickEx,
  PickEx2,
  Deal,
  Draw
};

// On line the answer comes in a later frame. Off line the next recorded one arrives inside this call:
// ask last, once everything that the answer lands on stands ready. So does the failure when there is no
// network; the player reads of it.
void ask(PanelSlot& machine, Ask what, const Slot::Success& success, const Slot::Failure& failure);

// The prizes of a bonus, asked for once no count of the balance runs: it would end on them. A failed
// request is repeated as the player answers its message. `giveUp` ends the feature when no answer can be
// had: `take` has thrown, or none is recorded.
void askPick(PanelSlot& machine, Ask what, const Slot::Success& take, const engine::Callback<>& giveUp);
void showPickError();  // tells the player, whose prizes are booked already, that they can't be shown

}  // namespace tessarine
