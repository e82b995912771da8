/*
 * Passes sounds on by name: the methods registered at the end start one once, start one as a loop
 * through SoundManager, or stop it; the component keeps no state of its own.
 */
#include "slot/kit/ClipSounds.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void ClipSounds::SoundPlay(const std::string& name) {
  playSound(name);
}

void ClipSounds::SoundPlayLoop(const std::string& name) {
  SoundManager::Instance().Play(name, true);
}

void ClipSounds::SoundStop(const std::string& name) {
  stopSound(name);
}

static const engine::Class<ClipSounds> declared("ClipSounds", [](auto& c) {
  c.method("SoundPlay", &ClipSounds::SoundPlay);
  c.method("SoundPlayLoop", &ClipSounds::SoundPlayLoop);
  c.method("SoundStop", &ClipSounds::SoundStop);
});

}  // namespace tessarine
