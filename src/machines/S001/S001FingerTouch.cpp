#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {

// The sound of the hint that shows how to swing the wheel.
class S001FingerTouch : public engine::Component {
 public:
  void OnPlayFingerTouchSound() { SoundManager::Instance().Play("se_arrow", 0.6f, false); }
};

static const engine::Class<S001FingerTouch> declared("S001FingerTouch", [](auto& c) {
  c.method("OnPlayFingerTouchSound", &S001FingerTouch::OnPlayFingerTouchSound);
});

}  // namespace tessarine
