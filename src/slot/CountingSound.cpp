#include "slot/CountingSound.h"

#include "foundation/SoundManager.h"

namespace tessarine {

void CountingSound::play() {
  SoundManager& sounds = SoundManager::Instance();
  if (sounds.m_bPlayCouningSound || sounds.IsFxSoundPlay(name)) return;
  sounds.m_bPlayCouningSound = mine_ = true;
  sounds.Play(name, 1, 1, true, sounds.lobby_clip.contains(name));  // else it is the machine's own
}

void CountingSound::stop() {
  SoundManager& sounds = SoundManager::Instance();
  sounds.m_bPlayCouningSound = mine_ = false;
  sounds.Stop(name);
}

void CountingSound::release() {
  if (mine_ && SoundManager::exists()) stop();  // at the program's end it goes first
}

}  // namespace tessarine
