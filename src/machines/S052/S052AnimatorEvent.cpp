#include "engine/Class.h"

#include "machines/S052/S052.h"
#include "slot/kit/ClipSounds.h"

namespace tessarine {

// Clips tell the machine what has happened.
class S052AnimatorEvent : public ClipSounds {
 public:
  void Event(const std::string& name) { object().getInParents<S052>()->AnimatorEvent(name); }
};

static const engine::Class<S052AnimatorEvent, ClipSounds> declared("S052AnimatorEvent", [](auto& c) {
  c.method("Event", &S052AnimatorEvent::Event);
});

}  // namespace tessarine
