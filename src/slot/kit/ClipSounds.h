#pragma once
#include <string>

#include "engine/Scene.h"

namespace tessarine {

// Plays and stops the sounds that the clips of its object name.
class ClipSounds : public engine::Component {
 public:
  void SoundPlay(const std::string& name);
  void SoundPlayLoop(const std::string& name);
  void SoundStop(const std::string& name);
};

}  // namespace tessarine
