/*
 * Sends a machine's requests to the server or to recorded answers, both found in one table by the
 * value of Ask. ask() chooses the way at once and hands on both callbacks. askPick() starts a
 * routine that first waits until no count of the balance runs and no exit is under way, then wraps
 * the answer's handler so that a throw ends in giveUp.
 */
#include "slot/kit/Ask.h"

#include <array>

#include "engine/Log.h"

#include "foundation/ProcUtil.h"
#include "poker/PokerMessages.h"
#include "protocol/NetError.h"
#include "protocol/NetManager.h"
#include "protocol/PickMessages.h"
#include "protocol/SpinMessages.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/ModeSlot.h"
#include "slot/UINumber.h"
#include "slot/kit/PanelSlot.h"

namespace tessarine {
namespace {

struct Script {
  void (NetManager::*request)(SuccessCallback, ResponseCallback);
  void (Slot::*replay)(const Slot::Success&, const Slot::Failure&);
};

// Indexed by the value of Ask, so the rows must keep that enum's order: Ask::Pick is 6 and finds
// PickREQ. A new kind needs its row at the same place and a larger array size.
const std::array<Script, 11> scripts{{
    {&NetManager::SpinREQ, &Slot::LocalJsonSpin<WebSpin>},
    {&NetManager::SpinExREQ, &Slot::LocalJsonSpin<WebSpinEx>},
    {&NetManager::SpinEx2REQ, &Slot::LocalJsonSpin<WebSpinEx2>},
    {&NetManager::FreeSpinREQ, &Slot::LocalJsonSpin<WebFreeSpin>},
    {&NetManager::FreeSpinExREQ, &Slot::LocalJsonSpin<WebFreeSpinEx>},
    {&NetManager::FreeSpinEx2REQ, &Slot::LocalJsonSpin<WebFreeSpinEx2>},
    {&NetManager::PickREQ, &Slot::LocalJsonSpin<WebPick>},
    {&NetManager::PickExREQ, &Slot::LocalJsonSpin<WebPickEx>},
    {&NetManager::PickEx2REQ, &Slot::LocalJsonSpin<WebPickEx2>},
    {&NetManager::DealREQ, &Slot::LocalJsonSpin<WebDeal>},
    {&NetManager::DrawREQ, &Slot::LocalJsonSpin<WebDraw>},
}};

// On the way out nothing is sent, but the player may yet stay.
engine::Routine pick(PanelSlot& machine, Ask what, Slot::Success take, engine::Callback<> giveUp) {
  // The count that follows a popup may not have begun yet.
  if (machine.round.creditsDelay > 0) co_await engine::seconds(2 * machine.round.creditsDelay);
  // Both conditions are read again after each frame, as one may begin while the other still holds.
  while (machine.uiNumber->isShowWinCredits || ModeSlot::Instance()->IsExitGameStart()) {
    co_await engine::nextFrame();
  }
  const Slot::Success taken{&machine, [take, giveUp](IWebResponse& answer) {
                              if (!engine::guarded("askPick()", [&] { take(answer); })) giveUp();
                            }};
  // Recorded picks need replaysPicks besides being off line; otherwise the request goes to
  // NetManager with an empty failure callback.
  if (!ApplicationManager::Instance().isOnLine && machine.round.replaysPicks) {
    ask(machine, what, taken, {&machine, [giveUp](ResponseType) { giveUp(); }});
  } else {
    (NetManager::Instance().*scripts[static_cast<std::size_t>(what)].request)(taken, {});
  }
}

}  // namespace

void ask(PanelSlot& machine, Ask what, const Slot::Success& success, const Slot::Failure& failure) {
  const Script& script = scripts[static_cast<std::size_t>(what)];
  if (!ApplicationManager::Instance().isOnLine && machine.round.replays) {
    (machine.*script.replay)(success, failure);
  } else if (ProcUtil::IsDisConnectPopup()) {
    failure(ResponseType::Error);
  } else {
    (NetManager::Instance().*script.request)(success, failure);
  }
}

void askPick(PanelSlot& machine, Ask what, const Slot::Success& take, const engine::Callback<>& giveUp) {
  // The routine takes its callbacks by value because it outlives this call; references to these
  // arguments could dangle after its first wait.
  machine.run(pick(machine, what, take, giveUp));
}

void showPickError() {
  GUIManager::Instance().ShowPopup(PopupType::SystemMessage, TitleType::Notice, "Data Error!!!",
                                   "SLOT_PICK:" + NetError::GetErrorCode("ERR_DATA_ERROR"), "OK");
}

}  // namespace tessarine
