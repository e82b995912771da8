/*
 * Plays Ogg Vorbis clips through SDL_mixer. A clip keeps its packed bytes and unpacks them once
 * for each pitch, long ones on another thread; a SoundChannel drives a Voice, which takes a device
 * channel at its first play with an open device. Whether something is playing is reckoned from the
 * clock, so the game and the listener see the same course of events without a device. Plays whose
 * clip isn't unpacked yet wait in a shared list, and SoundChannel::step() must be called regularly
 * to start them.
 */
#include "engine/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>
#include <future>
#include <vorbis/vorbisfile.h>

#include "engine/Clock.h"
#include "engine/Limiter.h"
#include "engine/Log.h"
#include "engine/Static.h"

namespace engine {
namespace {

// The open device and which of its channels are taken.
class Output {
 public:
  Output() {
    Mix_SetPostMix(limit, &limiter_);  // first: the device runs as soon as it is open
    // No change of format is allowed, so the mixer works in mono floats at soundRate. Both limit()
    // and the chunks built by hand in hear() rely on that.
    isOpen_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
              Mix_OpenAudioDevice(soundRate, AUDIO_F32SYS, 1, 8 * Limiter::block, nullptr, 0) == 0;
    if (!isOpen_) Log::warning(std::string("no sound device, the game stays silent: ") + SDL_GetError());
  }
  Output(const Output&) = delete;
  ~Output() {
    // Ends the callback while limiter_ still exists. Voices share the Output, so this runs when
    // the last holder lets go.
    if (isOpen_) Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  bool isOpen() const { return isOpen_; }
  // Gives the lowest free channel or a new one: with 0 and 2 taken it is 1, with 0 to 2 taken it
  // is 3. The list never shrinks, because allocating fewer channels would cut off those above.
  int take() {
    const auto free = std::find(taken_.begin(), taken_.end(), false);
    const int channel = static_cast<int>(free - taken_.begin());
    free == taken_.end() ? taken_.push_back(true) : void(*free = true);
    Mix_AllocateChannels(static_cast<int>(taken_.size()));
    return channel;
  }
  void give(int channel) { taken_[channel] = false; }

 private:
  // Runs on the audio thread. The size is in bytes: 4096 of them are 1024 samples.
  static void limit(void* limiter, Uint8* bytes, int size) {
    const auto samples = reinterpret_cast<float*>(bytes);
    static_cast<Limiter*>(limiter)->run({samples, static_cast<std::size_t>(size) / sizeof *samples});
  }

  Limiter limiter_;
  bool isOpen_ = false;
  std::vector<bool> taken_;
};

struct State {
  std::shared_ptr<Output> output;
  Callback<const SoundDevice::Entry&> listener;
};
Static<State> state;

// In seconds, without a device: its last page tells the samples, its head how many make a second. 0: damaged.
float length(std::string_view file) {
  // Bytes beyond the end count as 0. With 88200 samples at 44100 a second the length is 2; the
  // floor of 1 avoids dividing by zero when the head is cut short.
  const auto number = [file](std::size_t at, std::size_t size) {
    std::int64_t value = 0;
    if (at + size <= file.size()) std::memcpy(&value, &file[at], size);
    return static_cast<float>(value);
  };
  const std::size_t last = file.rfind("OggS");
  return last == file.npos ? 0 : number(last + 6, 8) / std::max(1.0f, number(40, 4));
}

using Wave = std::shared_ptr<std::vector<float>>;

// Stands in for fread: the view shrinks by what was copied, and 0 tells the decoder that the data
// is at its end.
std::size_t readOn(void* to, std::size_t size, std::size_t count, void* file) {
  auto& rest = *static_cast<std::string_view*>(file);
  const std::size_t read = rest.copy(static_cast<char*>(to), size * count);
  rest.remove_prefix(read);
  return read / size;
}

}  // namespace

struct SoundData {
  std::string name, file;  // Ogg Vorbis
  float seconds = 0;
  // Must stay the last member. It is destroyed first, and letting go of a future from std::async
  // waits for its task, which still reads the file through `this`.
  mutable std::map<float, std::shared_future<Wave>> waves;  // by pitch

  // Melodies are large: they are unpacked while the game goes on, and only kept while they are heard.
  bool isMelody() const { return seconds > 3; }
  const std::shared_future<Wave>& forDevice(float pitch) const {
    std::shared_future<Wave>& wave = waves[pitch];
    // A deferred clip is unpacked inside the first get(), on the caller's thread.
    const auto when = isMelody() ? std::launch::async : std::launch::deferred;
    if (!wave.valid()) wave = std::async(when, [this, pitch] { return unpack(pitch); });
    return wave;
  }
  std::vector<float> samples() const {
    std::vector<float> all;
    std::string_view rest = file;
    OggVorbis_File reader;
    if (ov_open_callbacks(&rest, &reader, nullptr, 0, {readOn, nullptr, nullptr, nullptr}) != 0) return all;
    float** channels = nullptr;
    // Only the first channel is kept. The end gives 0 and an error a negative count; either way
    // what was read so far is returned.
    for (long count; (count = ov_read_float(&reader, &channels, 4096, nullptr)) > 0;)
      all.insert(all.end(), channels[0], channels[0] + count);
    ov_clear(&reader);
    return all;
  }
  void forget() const {
    // Waves still in the making stay, since erasing one would wait for its task. A voice that
    // plays an erased wave holds its own reference.
    if (isMelody()) std::erase_if(waves, [](const auto& wave) { return isReady(wave.second); });
  }
  static bool isReady(const std::shared_future<Wave>& wave) {
    // Deferred counts as ready, so short clips are unpacked and heard within play().
    return wave.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
  }

 private:
  // A loop is read round its end: whatever is between its last sample and its first belongs to it.
  Wave unpack(float pitch) const {
    std::vector<float> whole = samples();
    if (pitch == 1) return std::make_shared<std::vector<float>>(std::move(whole));
    // At pitch 2, 1000 samples become 500. At pitch 1.5, sample 3 is read at 4.5, halfway between
    // samples 4 and 5. An empty clip gives an empty wave, and the loop with its modulo isn't
    // entered.
    const auto sound = std::make_shared<std::vector<float>>(static_cast<float>(whole.size()) / pitch);
    for (std::size_t i = 0; i < sound->size(); ++i) {
      const double place = static_cast<double>(i) * pitch;
      const auto before = static_cast<std::size_t>(place);
      const float now = whole[before % whole.size()], next = whole[(before + 1) % whole.size()];
      (*sound)[i] = std::lerp(now, next, static_cast<float>(place - std::floor(place)));
    }
    return sound;
  }
};

SoundClip openSound(std::string name, const void* bytes, std::size_t size) {
  auto sound = std::make_shared<SoundData>();
  sound->name = std::move(name);
  // Copied, so the caller may release its bytes. A length of 0 or below gives no clip.
  sound->file.assign(static_cast<const char*>(bytes), size);
  sound->seconds = length(sound->file);
  return sound->seconds > 0 ? sound : nullptr;
}

const std::string& soundName(const SoundClip& clip) {
  return clip->name;
}

float soundLength(const SoundClip& clip) {
  return clip->seconds;
}

std::vector<float> soundSamples(const SoundClip& clip) {
  return clip->samples();
}

struct SoundChannel::Voice {
  enum class Mode { Stopped, Playing, Paused };
  SoundClip clip;
  Mode mode = Mode::Stopped;
  // In Clock::realNow() seconds; resuming moves the start on by the length of the pause.
  double start = 0, pausedAt = 0;
  float volume = 1, pitch = 1, seconds = 0;  // seconds: how long this play lasts
  bool loops = false, muted = false;
  bool isDue = false;  // heard as soon as the clip is unpacked
  // Weak, so that waiting doesn't keep a voice alive. The raw pointers in the next list are taken
  // out by the destructor.
  static inline Static<std::vector<std::weak_ptr<Voice>>> due;
  static inline Static<std::vector<const Voice*>> heard;  // those with a channel of the device
  std::shared_ptr<Output> output;                         // none while the device has not been needed
  int channel = 0;
  // Keeps the samples alive that the chunk points into; it may change only while the channel is
  // halted.
  Wave wave;
  Mix_Chunk chunk{};

  ~Voice() {
    // First of all, so that the device has stopped reading the wave before the channel is given
    // back.
    silence();
    if (!output) return;
    output->give(channel);
    std::erase(*heard, this);
  }
  // A play that runs out keeps its mode, and only the clock tells that it is over. Loops last
  // infinitely long.
  bool isPlaying() const { return mode == Mode::Playing && Clock::realNow() - start < seconds; }
  void silence() {
    isDue = false;
    if (!output) return;
    Mix_HaltChannel(channel);  // returns when the device no longer reads the clip
    level();
  }
  void sound() {
    if (!output && state->output && state->output->isOpen()) {
      output = state->output;
      channel = output->take();
      heard->push_back(this);
    }
    isDue = output != nullptr;
    hear();
  }
  void hear() {
    // A paused voice stays due, and step() starts it once play() has resumed it.
    if (!isDue || mode == Mode::Paused) return;
    const std::shared_future<Wave>& unpacked = clip->forDevice(pitch);
    if (!SoundData::isReady(unpacked)) return;
    isDue = false;
    wave = unpacked.get();
    // The leading 0 tells the mixer that the memory isn't its own to free.
    chunk = {0, reinterpret_cast<Uint8*>(wave->data()), static_cast<Uint32>(wave->size() * sizeof(float)),
             MIX_MAX_VOLUME};
    Mix_PlayChannel(channel, &chunk, loops ? -1 : 0);
    level();
  }
  // Equal sounds that began in one frame, under whatever names, would only be louder together: the loudest of
  // them is heard, and the next one as soon as that falls silent.
  void level() const {
    if (!output || !clip) return;
    const auto isEqual = [this](const Voice* other) {
      return start == other->start && seconds == other->seconds && pitch == other->pitch && other->clip &&
             clip->file == other->clip->file;
    };
    // Ties go to this voice, then to the earliest in the list. With volumes 0.5 and 0.8 the second
    // is set to 102 of 128 and the first to 0. The files are compared last, as that costs the
    // most.
    const Voice* loudest = this;
    for (const Voice* each : *heard)
      if (isEqual(each) && each->loudness() > loudest->loudness()) loudest = each;
    for (const Voice* each : *heard)
      if (isEqual(each))
        Mix_Volume(each->channel, each == loudest ? static_cast<int>(each->loudness() * MIX_MAX_VOLUME) : 0);
  }
  float loudness() const {
    return muted || Mix_Playing(channel) == 0 || Mix_Paused(channel) != 0 ? 0 : volume;
  }
  void tell(const char* operation) const {
    state->listener({Clock::realNow(), operation, clip->name, volume, loops});
  }
};

SoundChannel::SoundChannel() : voice_(std::make_shared<Voice>()) {}

SoundChannel::~SoundChannel() = default;

void SoundChannel::setClip(SoundClip clip) {
  // Before the clip changes, because stopping still reports the old clip and halts the channel
  // that reads its wave.
  stop();
  voice_->wave = nullptr;
  if (voice_->clip) voice_->clip->forget();
  voice_->clip = std::move(clip);
}

const SoundClip& SoundChannel::clip() const {
  return voice_->clip;
}

void SoundChannel::play() {
  Voice& voice = *voice_;
  if (!voice.clip) return;
  if (voice.mode == Voice::Mode::Paused) {
    // Started at 10, paused at 12 and resumed at 15, the start becomes 13: two seconds are played,
    // as before the pause.
    voice.start += Clock::realNow() - voice.pausedAt;
    if (voice.output) Mix_Resume(voice.channel);
    voice.level();
  } else {
    voice.silence();
    // Start and length are set before sound(), because level() finds equal sounds by them.
    voice.start = Clock::realNow();
    voice.seconds = voice.loops ? std::numeric_limits<float>::infinity() : voice.clip->seconds / voice.pitch;
    voice.sound();
    if (voice.isDue) Voice::due->push_back(voice_);
  }
  voice.mode = Voice::Mode::Playing;
  voice.tell("play");
}

void SoundChannel::pause() {
  if (!playing()) return;
  voice_->mode = Voice::Mode::Paused;
  voice_->pausedAt = Clock::realNow();
  if (voice_->output) Mix_Pause(voice_->channel);
  voice_->level();
  voice_->tell("pause");
}

void SoundChannel::stop() {
  // Asked before the state changes: a play that had already run out is not reported as stopped.
  const bool isHeard = playing() || voice_->mode == Voice::Mode::Paused;
  voice_->silence();
  voice_->mode = Voice::Mode::Stopped;
  if (isHeard) voice_->tell("stop");
}

bool SoundChannel::playing() const {
  return voice_->isPlaying();
}

void SoundChannel::setVolume(float volume) {
  voice_->volume = std::clamp(volume, 0.0f, 1.0f);
  voice_->level();
}

float SoundChannel::volume() const {
  return voice_->volume;
}

void SoundChannel::setPitch(float pitch) {
  // The floor keeps the divisions by pitch finite. What the device already plays goes on
  // unchanged.
  voice_->pitch = std::max(pitch, 0.01f);
}

void SoundChannel::setLoops(bool loops) {
  voice_->loops = loops;
}

bool SoundChannel::loops() const {
  return voice_->loops;
}

void SoundChannel::setMuted(bool muted) {
  voice_->muted = muted;
  voice_->level();
}

void SoundChannel::step() {
  // Voices leave the list once they are started, silenced or destroyed.
  std::erase_if(*Voice::due, [](const auto& each) {
    const auto voice = each.lock();
    if (voice) voice->hear();
    return !voice || !voice->isDue;
  });
}

static void sayNothing(const char*, int, const char*, int, const char*, ...) {}

void SoundDevice::open() {
  // The library below the library prints a page when there is no device: our one line is enough.
  using Handler = void (*)(const char*, int, const char*, int, const char*, ...);
  // Looked up at run time, so nothing needs linking and systems without it go on. It must come
  // before the Output, which opens the device.
  if (void* setHandler = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")) {
    reinterpret_cast<int (*)(Handler)>(setHandler)(sayNothing);
  }
  state->output = std::make_shared<Output>();
}

void SoundDevice::listen(Callback<const Entry&> listener) {
  state->listener = std::move(listener);
}

}  // namespace engine
