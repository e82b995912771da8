#pragma once
#include <array>
#include <map>
#include <string>

#include "engine/Routine.h"
#include "engine/Sound.h"

#include "foundation/MonoSingleton.h"

namespace tessarine {

// Plays every sound by its name: "se_" effects and "me_" jingles on fifteen channels in turn, "bgm_"
// music on one. Machine sounds come from the open machine's package, lobby sounds are built in.
class SoundManager : public MonoSingleton<SoundManager> {
 public:
  static constexpr int numberOfChannels = 15;

  void Init() override;
  void Dispose() override;

  void Play(const std::string& soundName, bool loop) { Play(soundName, 1, 1, loop, false); }
  void Play(const std::string& soundName, float volume, bool loop) {
    Play(soundName, volume, 1, loop, false);
  }
  void Play(const std::string& soundName, float volume, float pitch, bool loop, bool isLocal);
  void PlayLocal(const std::string& soundName, bool loop) { Play(soundName, 1, 1, loop, true); }
  void PlayLocal(const std::string& soundName, float volume, bool loop) {
    Play(soundName, volume, 1, loop, true);
  }
  void Stop(std::string soundName);  // fades out every channel whose sound's name ends this one
  void StopAll();
  bool IsFxSoundPlay(const std::string& strName) const;

  void PlayBGM(const std::string& soundName, bool loop) { PlayBGM(soundName, 1, 1, loop, false); }
  void PlayBGM(const std::string& soundName, float volume, bool loop) {
    PlayBGM(soundName, volume, 1, loop, false);
  }
  void PlayBGM(const std::string& soundName, float volume, float pitch, bool loop, bool isLocal);
  void PlayLocalBGM(const std::string& soundName, bool loop) { PlayBGM(soundName, 1, 1, loop, true); }
  void PlayLocalBGM(const std::string& soundName, float volume, bool loop) {
    PlayBGM(soundName, volume, 1, loop, true);
  }
  void StopBGM();  // for good: neither ResumeBGM nor the music switch brings it back
  void PauseBGM();
  void ResumeBGM();  // whatever the music switch says: callers ask it first
  void MuteBGM();
  bool IsPlayingBGM(const std::string& soundName) const;
  bool IsPlayingCurrentBGM() const { return bgmAudioSource.playing(); }

  void Pause();
  void Resume();
  void Mute();
  void Clear();  // a machine is left
  void LobbyCache(const std::string& soundName);
  void InsertSound(const std::string& name, engine::SoundClip ac) { slot_clip[name] = std::move(ac); }
  void InsertBGM(const std::string& name, engine::SoundClip ac) { slot_bgms[name] = std::move(ac); }

  bool IsBgmOn() const { return isBgmOn; }
  void IsBgmOn(bool on);

  bool IsEffectOn = false;           // off: new effects do nothing
  bool m_bPlayCouningSound = false;  // the win displays' counting sound runs
  bool isDebugLog = false;
  std::map<std::string, engine::SoundClip> lobby_clip, lobby_bgms, slot_clip, slot_bgms;
  std::array<engine::SoundChannel, numberOfChannels> channels;
  int channelIndex = 0;  // of the next effect
  int currentIndex = 0;  // of the last one

 private:
  engine::SoundClip LoadSoundFromAssetBundle(const std::string& soundName) const;
  engine::Routine FadeOutCore(int channel, float duration);
  void fadeOut(int channel);
  void chooseNextChannel();
  void Log(const std::string& msg) const;
  void LogError(const std::string& msg) const;

  std::array<engine::RoutineHandle, numberOfChannels> fades;
  engine::SoundChannel bgmAudioSource;
  engine::SoundClip bgmAudioClip;
  std::string bgmSoundName;
  bool isBgmOn = true, muted = false, bgmMuted = false;
};

// By its name: a machine's own ends in ".mp3" or ".ogg", "bgm_basic" is built in.
struct Music {
  std::string name;
  float volume = 1;
};

inline void stopMusic() {
  SoundManager::Instance().StopBGM();
}
// Again and again, in place of what plays. That goes on where a package lacks the music; one without a name
// is silence.
inline void playMusic(const Music& music) {
  if (music.name.empty()) return stopMusic();
  SoundManager::Instance().PlayBGM(music.name, music.volume, true);
}

// An effect or jingle, once. Without a name nothing happens.
inline void playSound(const std::string& name) {
  if (!name.empty()) SoundManager::Instance().Play(name, false);
}
inline void stopSound(const std::string& name) {
  if (!name.empty()) SoundManager::Instance().Stop(name);
}

}  // namespace tessarine
