/*
 * Gives clips three sound calls they can reach by registered name. One plays an effect through
 * playSound, one goes straight to the sound manager with a fixed 0.25, and one starts music at
 * 0.6.
 */
#include "engine/Class.h"
#include "engine/Scene.h"

#include "foundation/SoundManager.h"

namespace tessarine {

// Sounds that the clips of the street call for.
class S009SoundEvent : public engine::Component {
 public:
  void PlaySound(const std::string& name) { playSound(name); }
  void PlaySoundSmall(const std::string& name) { SoundManager::Instance().Play(name, 0.25f, false); }
  void PlayBgmSound(const std::string& name) { playMusic({name, 0.6f}); }
};

static const engine::Class<S009SoundEvent> declared("S009SoundEvent", [](auto& c) {
  c.method("PlaySound", &S009SoundEvent::PlaySound);
  c.method("PlaySoundSmall", &S009SoundEvent::PlaySoundSmall);
  c.method("PlayBgmSound", &S009SoundEvent::PlayBgmSound);
});

}  // namespace tessarine
