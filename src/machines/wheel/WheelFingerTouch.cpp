#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {

// The sound of the hint that shows how to swing the wheel.
class WheelFingerTouch : public engine::Component {
 public:
  void OnPlayFingerTouchSound() { SoundManager::Instance().Play("se_arrow", 0.6f, false); }
};

static const engine::Class<WheelFingerTouch> declared("WheelFingerTouch", [](auto& c) {
  c.method("OnPlayFingerTouchSound", &WheelFingerTouch::OnPlayFingerTouchSound);
});

}  // namespace tessarine
