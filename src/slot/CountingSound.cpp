#include "slot/CountingSound.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void CountingSound::play() {
  SoundManager& sounds = SoundManager::Instance();
  if (sounds.m_bPlayCouningSound || sounds.IsFxSoundPlay(name)) return;
  sounds.m_bPlayCouningSound = mine_ = true;
  if (sounds.lobby_clip.contains(name)) {
    sounds.PlayLocal(name, true);
  } else {  // a machine's own
    sounds.Play(name, true);
  }
}

void CountingSound::stop() {
  SoundManager& sounds = SoundManager::Instance();
  sounds.m_bPlayCouningSound = mine_ = false;
  sounds.Stop(name);
}

void CountingSound::release() {
  if (mine_ && SoundManager::exists()) stop();  // a display may outlive it as the game ends
}

}  // namespace tessarine
