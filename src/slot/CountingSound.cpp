#include "slot/CountingSound.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void CountingSound::play() {
  SoundManager& sounds = SoundManager::Instance();
  if (sounds.m_bPlayCouningSound || sounds.IsFxSoundPlay(name)) return;
  sounds.m_bPlayCouningSound = mine_ = true;
  sounds.PlayLocal(name, true);
}

void CountingSound::stop() {
  SoundManager& sounds = SoundManager::Instance();
  sounds.m_bPlayCouningSound = mine_ = false;
  sounds.Stop(name);
}

void CountingSound::release() {
  if (mine_) stop();
}

}  // namespace tessarine
