/*
 * Plays effects on a fixed set of channels, taken in turn, and music on one source of its own.
 * Clips are looked up by name in the tables, and sounds that are not local may also come from the
 * asset bundles. Play uses the channel chosen at the end of the previous Play and then picks the
 * next. Stopping an effect fades it out over several frames, and the fade kept for each channel
 * lets a new sound cancel it. The music's name and clip are remembered while the music switch is
 * off, so that it can start when the switch comes on.
 */
#include "foundation/SoundManager.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Template.h"

#include "foundation/AssetBundleManager.h"
#include "foundation/Debug.h"

namespace tessarine {
namespace {

constexpr float m_fStopDuration = 0.1f;

std::string upToDot(const std::string& name) {
  return name.substr(0, name.find('.'));
}

// Only the text is lowered, so `ending` must be given in lower case: "BELL.MP3" matches ".mp3".
bool endsWithAnyCase(const std::string& text, std::string_view ending) {
  return text.size() >= ending.size() &&
         std::equal(ending.begin(), ending.end(), text.end() - static_cast<std::ptrdiff_t>(ending.size()),
                    [](char a, unsigned char b) { return a == std::tolower(b); });
}

engine::SoundClip in(const std::map<std::string, engine::SoundClip>& table, const std::string& name) {
  const auto found = table.find(name);
  return found == table.end() ? nullptr : found->second;
}

}  // namespace

void SoundManager::Init() {
  Log("SoundManager.Init():: Initialize SoundManager...");
  object().keepAcrossScenes();
  bgmAudioSource.setLoops(true);
}

void SoundManager::Dispose() {
  Log("SoundManager.Dispose():: Destroy SoundManager...");
  StopBGM();
  // With the switch off, a later Play returns at once and cannot start a channel again.
  IsEffectOn = false;
  for (auto& channel : channels) channel.stop();
}

// ---- effects ----

void SoundManager::Play(const std::string& soundName, float volume, float pitch, bool loop, bool isLocal) {
  if (!IsEffectOn) return;
  auto& table = isLocal ? lobby_clip : slot_clip;
  engine::SoundClip clip = in(table, soundName);
  // Local sounds are looked up in lobby_clip alone, so they have to be in that table before they
  // are played.
  if (!clip && !isLocal) clip = LoadSoundFromAssetBundle(soundName);
  if (!clip) return LogError("SoundManager.Play():: The " + soundName + " sound is not found.");
  // Kept under the requested name, so the asset bundle is asked once per sound until Clear empties
  // the slot table.
  table[soundName] = clip;

  auto& channel = channels[channelIndex];
  // The old fade has to end before the new volume is set; left running, it would turn the new
  // sound down and then stop it.
  stop(fades[channelIndex]);
  channel.stop();
  channel.setVolume(volume);
  channel.setPitch(pitch);
  channel.setLoops(loop);
  channel.setClip(clip);
  channel.play();
  // Set before choosing, because chooseNextChannel counts on from here.
  currentIndex = channelIndex;
  chooseNextChannel();
  Log(fmt::format("SoundManager.Play():: channels[{}] isPlaying={} soundName={}", currentIndex,
                  channel.playing(), soundName));
}

// The next silent one; when all play, the one after the last used is cut off.
void SoundManager::chooseNextChannel() {
  // The last step comes back to the channel just used. With 4 channels and currentIndex 2, the
  // order is 3, 0, 1, 2.
  for (int step = 1; step <= numberOfChannels; ++step) {
    channelIndex = (currentIndex + step) % numberOfChannels;
    if (!channels[channelIndex].playing()) return;
  }
  channelIndex = (currentIndex + 1) % numberOfChannels;
}

void SoundManager::Stop(std::string soundName) {
  if (endsWithAnyCase(soundName, ".mp3") || endsWithAnyCase(soundName, ".ogg"))
    soundName = upToDot(soundName);
  for (int i = 0; i < numberOfChannels; ++i) {
    // The clip's name need only be the end of the given one, so "fx/win.mp3", cut to "fx/win",
    // stops a clip called "win".
    if (channels[i].clip() && soundName.ends_with(engine::soundName(channels[i].clip()))) fadeOut(i);
  }
}

void SoundManager::StopAll() {
  Log("SoundManager::StopAll():: ...");
  for (int i = 0; i < numberOfChannels; ++i) fadeOut(i);
}

// A channel already fading is left to finish. A second fade would take the half-lowered volume for
// the original and put that back at the end.
void SoundManager::fadeOut(int channel) {
  if (channels[channel].playing() && !fades[channel])
    fades[channel] = run(FadeOutCore(channel, m_fStopDuration));
}

engine::Routine SoundManager::FadeOutCore(int channel, float duration) {
  auto& source = channels[channel];
  const float before = source.volume();
  while (source.volume() > 0) {
    // Each frame takes off a share of the starting volume, so any volume needs the same time. From
    // 0.8 over 0.1 seconds, a frame of 0.02 takes off 0.16, which makes five frames.
    source.setVolume(std::max(0.0f, source.volume() - before * engine::Clock::delta() / duration));
    co_await engine::endOfFrame();
  }
  source.stop();
  // Restored only after the stop, so the sound does not jump back to full volume for a moment.
  source.setVolume(before);
}

bool SoundManager::IsFxSoundPlay(const std::string& strName) const {
  if (strName.empty()) return false;
  for (const auto& channel : channels) {
    if (channel.clip() && engine::soundName(channel.clip()) == strName) return channel.playing();
  }
  return false;
}

void SoundManager::Pause() {
  for (auto& channel : channels) {
    if (channel.playing()) channel.pause();
  }
}

void SoundManager::Resume() {
  for (auto& channel : channels) {
    if (channel.clip()) channel.play();
  }
}

void SoundManager::Mute() {
  // A switch, not a setting: a second call lets the channels be heard again, at the volumes they
  // have.
  muted = !muted;
  for (auto& channel : channels) channel.setMuted(muted);
}

// ---- music ----

void SoundManager::PlayBGM(const std::string& soundName, float volume, float pitch, bool loop, bool isLocal) {
  Debug::Log("PlayBGM - " + soundName);
  // The same name reuses the clip at hand, but the music still starts over with the new volume,
  // pitch and loop.
  if (soundName != bgmSoundName) {
    engine::SoundClip clip = in(lobby_bgms, soundName);
    // Slot music is filed without its extension, so "theme.ogg" is looked up as "theme"; the other
    // lookups use the full name.
    if (!clip && !isLocal) clip = in(slot_bgms, upToDot(soundName));
    if (!clip && !isLocal) clip = LoadSoundFromAssetBundle(soundName);
    // Leaves before anything is changed, so the music that was playing goes on.
    if (!clip) return LogError("SoundManager.PlayBGM():: The " + soundName + " sound is not found.");
    bgmAudioClip = clip;
    bgmSoundName = soundName;
  }
  bgmAudioSource.stop();
  bgmAudioSource.setVolume(volume);
  bgmAudioSource.setPitch(pitch);
  bgmAudioSource.setLoops(loop);
  bgmAudioSource.setClip(bgmAudioClip);
  // With the switch off, the source is fully set up but silent, and IsBgmOn(true) starts it later.
  if (isBgmOn) bgmAudioSource.play();
  Log(fmt::format("SoundManager.PlayBGM():: soundName={} loop={}", soundName, loop));
}

void SoundManager::StopBGM() {
  Debug::Log("StopBGM");
  bgmAudioSource.setClip(nullptr);
  bgmAudioClip = nullptr;
  // The name must go together with the clip. Otherwise PlayBGM with the same name would skip the
  // lookup and play no clip, and IsBgmOn would try to resume music that is gone.
  bgmSoundName.clear();
}

void SoundManager::PauseBGM() {
  Debug::Log("PauseBGM");
  bgmAudioSource.pause();
}

void SoundManager::ResumeBGM() {
  Debug::Log("ResumeBGM");
  bgmAudioSource.play();
}

void SoundManager::MuteBGM() {
  Debug::Log("MuteBGM");
  bgmMuted = !bgmMuted;
  bgmAudioSource.setMuted(bgmMuted);
}

bool SoundManager::IsPlayingBGM(const std::string& soundName) const {
  return bgmSoundName == soundName && bgmAudioSource.playing();
}

void SoundManager::IsBgmOn(bool on) {
  if (!on) {
    Debug::Log("StopBGM");
    bgmAudioSource.stop();  // and waits until the switch is on again
  } else if (!bgmSoundName.empty()) {
    ResumeBGM();
  }
  isBgmOn = on;
}

// ---- clips ----

void SoundManager::Clear() {
  // Only starts the fades, which end about 0.1 seconds later, when the slot tables are already
  // empty. The lobby tables are kept.
  StopAll();
  StopBGM();
  slot_clip.clear();
  slot_bgms.clear();
}

// Fills the table that Play searches for local sounds. A name already there is not loaded again,
// and one that cannot be loaded is logged and not entered.
void SoundManager::LobbyCache(const std::string& soundName) {
  if (lobby_clip.count(soundName)) return Debug::Log("already - Sounds / " + soundName);
  const engine::SoundClip clip = engine::Resources::sound("Sounds/" + soundName);
  if (!clip) return Debug::Log("error - Sounds / " + soundName);
  Debug::Log("cache - Sounds / " + soundName);
  lobby_clip[soundName] = clip;
}

engine::SoundClip SoundManager::LoadSoundFromAssetBundle(const std::string& soundName) const {
  return AssetBundleManager::Instance().GetSoundAsset(soundName);
}

void SoundManager::Log(const std::string& msg) const {
  // Off unless isDebugLog is set; LogError does not look at that flag.
  if (isDebugLog) Debug::Log(msg);
}

// Nobody would ever hear that a sound is missing.
void SoundManager::LogError(const std::string& msg) const {
  Debug::LogError(msg);
}

static const engine::Class<SoundManager> declared("SoundManager", [](auto& c) {
  c.field("isDebugLog", &SoundManager::isDebugLog);
});

}  // namespace tessarine
