/*
 * Switches the music through playMusic() and stopMusic() and keeps no state itself, so callers
 * decide when. Only the respin tune checks first and does nothing while free games remain.
 */
#include "machines/S054/S054ReelSpinSound.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {

void S054ReelSpinSound::ReadySoundPlay() {
  playMusic({"21_BGM_STAND_VURADOZUR.ogg", 0.7f});
}

void S054ReelSpinSound::FreeSpinSoundPlay() {
  playMusic({"02_BGM_FREESPIN_VURADOZUR.ogg"});
}

void S054ReelSpinSound::ReSpinSoundPlay() {
  if (!slotInfo().IsRemainFreeGames()) playMusic({"23_BGM_NORMAL_RESPIN_VURADOZUR.ogg"});
}

void S054ReelSpinSound::Stop() {
  stopMusic();
}

static const engine::Class<S054ReelSpinSound> declared("S054ReelSpinSound");

}  // namespace tessarine
