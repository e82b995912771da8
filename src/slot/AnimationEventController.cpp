/*
 * Relays calls to the machine in the current slot, or to the sound player. Each machine method
 * names a component and a method, and tell() looks the component up on info_obj::goSlot at the
 * moment of the call, so nothing is kept between events.
 */
#include "slot/AnimationEventController.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "foundation/info_obj.h"

namespace tessarine {
namespace {

// Machines are told by the names in the class table, so that this relay knows none of them.
void tell(const char* machine, const char* method, const engine::Value& argument = {}) {
  // Both the slot and the component may be absent; the event is then dropped without a message.
  if (!info_obj::goSlot) return;
  if (const auto root = info_obj::goSlot->get(machine)) root->call(method, argument);
}

}  // namespace

void AnimationEventController::SendEvent(const std::string& action) {
  // The object travels along, so that the receiver can tell which one sent the action.
  tell("BaseSlot", "RecieveAnimationEvent", AnimationEvent{action, &object()});
}

void AnimationEventController::PlaySound(const std::string& name) {
  playSound(name);
}

void AnimationEventController::ShowS011BonusWin() {
  tell("S011", "ShowBonusWin");
}

void AnimationEventController::ShowS012BonusWin() {
  tell("S012", "ShowBonusWin");
}

static const engine::Class<AnimationEventController> declared("AnimationEventController", [](auto& c) {
  c.method("SendEvent", &AnimationEventController::SendEvent);
  c.method("PlaySound", &AnimationEventController::PlaySound);
  c.method("ShowS011BonusWin", &AnimationEventController::ShowS011BonusWin);
  c.method("ShowS012BonusWin", &AnimationEventController::ShowS012BonusWin);
});

}  // namespace tessarine
