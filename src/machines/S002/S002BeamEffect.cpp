/*
 * Plays one of two beam sounds when a clip calls the matching method.
 */
#include "engine/Class.h"
#include "engine/Scene.h"

#include "foundation/SoundManager.h"

namespace tessarine {

// The sounds of the beams, called by their clips.
class S002BeamEffect : public engine::Component {
 public:
  void OnPlayStartBeamSound();
  void OnPlayBeamSound();
};

void S002BeamEffect::OnPlayStartBeamSound() {
  playSound("se_laser");
}

void S002BeamEffect::OnPlayBeamSound() {
  playSound("se_fire2");
}

// The clips find these methods by the names given here, so a renamed method must keep its string.
static const engine::Class<S002BeamEffect> declared("S002BeamEffect", [](auto& c) {
  c.method("OnPlayStartBeamSound", &S002BeamEffect::OnPlayStartBeamSound);
  c.method("OnPlayBeamSound", &S002BeamEffect::OnPlayBeamSound);
});

}  // namespace tessarine
