#pragma once
#include "engine/Scene.h"

namespace tessarine {

// The machine's music: waiting, in free games, and while a genie holds the reels.
class S054ReelSpinSound : public engine::Component {
 public:
  void ReadySoundPlay();
  void FreeSpinSoundPlay();
  void ReSpinSoundPlay();  // free games keep their own
  void Stop();
};

}  // namespace tessarine
