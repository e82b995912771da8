#include "machines/S054/S054ReelSpinSound.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

void change(const char* music, float volume) {
  playMusic({music, volume});
}

}  // namespace

void S054ReelSpinSound::ReadySoundPlay() {
  change("21_BGM_STAND_VURADOZUR.ogg", 0.7f);
}

void S054ReelSpinSound::FreeSpinSoundPlay() {
  change("02_BGM_FREESPIN_VURADOZUR.ogg", 1);
}

void S054ReelSpinSound::ReSpinSoundPlay() {
  if (!slotInfo().IsRemainFreeGames()) change("23_BGM_NORMAL_RESPIN_VURADOZUR.ogg", 1);
}

void S054ReelSpinSound::Stop() {
  stopMusic();
}

static const engine::Class<S054ReelSpinSound> declared("S054ReelSpinSound");

}  // namespace tessarine
