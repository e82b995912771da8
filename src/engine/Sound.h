#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"

namespace engine {

constexpr int soundRate = 22050;  // samples a second, one channel: as sounds are packed and played

struct SoundData;
using SoundClip = std::shared_ptr<const SoundData>;  // kept alive by whoever still plays it

SoundClip openSound(std::string name, const void* bytes, std::size_t size);  // none when damaged
const std::string& soundName(const SoundClip& clip);
float soundLength(const SoundClip& clip);
std::vector<float> soundSamples(const SoundClip& clip);

// One voice. Sounds last by the game's clock: without a device everything works alike and is not
// heard. Pitch and loop count from the next play on; a new clip ends the one before. Equal sounds that
// begin in one frame are heard once, also under two names.
class SoundChannel {
 public:
  SoundChannel();
  ~SoundChannel();
  void setClip(SoundClip clip);
  const SoundClip& clip() const;
  void play();  // from the start, or on after a pause
  void pause();
  void stop();
  bool playing() const;
  void setVolume(float volume);  // 0 to 1
  float volume() const;
  void setPitch(float pitch);
  void setLoops(bool loops);
  bool loops() const;
  void setMuted(bool muted);
  static void step();  // a frame: a melody that has been unpacked begins

 private:
  struct Voice;
  std::shared_ptr<Voice> voice_;
};

// The device, and a journal of what was played for tests and the robot.
class SoundDevice {
 public:
  struct Entry {
    double time = 0;
    std::string operation, name;  // "play", "pause", "stop"
    float volume = 1;
    bool loops = false;
  };
  static void open();  // one warning when there is no device
  static void listen(Callback<const Entry&> listener);
};

}  // namespace engine
