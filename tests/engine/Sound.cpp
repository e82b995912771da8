/*
 * Checks sound at three levels: channels that tell by the Clock whether they play, the device
 * whose output is caught in a file, and the Limiter on bare samples. The channel tests run once
 * without a device and once with SDL's dummy driver and expect the same from both. Clips are made
 * on the spot as ogg bytes of one constant level, so their loudness can be calculated.
 */
#include "engine/Sound.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>
#include <unistd.h>

#include "engine/Clock.h"
#include "engine/Limiter.h"
#include "engine/Log.h"
#include "engine/Static.h"

#include "pack/SoundRecipe.h"

namespace engine {
namespace {

std::string ogg(float seconds) {
  return tessarine::oggFile(
      std::vector<std::int16_t>(static_cast<std::size_t>(tessarine::soundRate * seconds), 9000));
}

class Sound : public ::testing::TestWithParam<const char*> {  // the driver; none = no device
 protected:
  Sound() {
    Log::setTerminal(false);
    // Leaves the device closed; the channels have to keep time without it.
    if (!GetParam()) return;
    // SDL reads the driver's name when audio is opened, so it has to be set before.
    setenv("SDL_AUDIODRIVER", GetParam(), 1);
    SoundDevice::open();
  }
  ~Sound() override { StaticValue::resetAll(); }
  static SoundClip clip(const char* name, float seconds) {
    // These bytes end with the function, so the clip must not depend on them afterwards.
    const std::string bytes = ogg(seconds);
    return openSound(name, bytes.data(), bytes.size());
  }
};

// The 1-second clip plays 0.75, rests for 5 that don't count, and has reached 0.875 at the next
// check, then 1.125, past its end. At pitch 2 the 2-second clip lasts 1 second.
TEST_P(Sound, LastsByTheClockAndGoesOnAfterAPause) {
  std::string heard;
  SoundDevice::listen(
      [&](const SoundDevice::Entry& entry) { heard += entry.operation + " " + entry.name + ", "; });
  SoundChannel channel;
  channel.play();
  EXPECT_FALSE(channel.playing());
  channel.setClip(clip("se_win", 1));
  EXPECT_FLOAT_EQ(soundLength(channel.clip()), 1);
  channel.play();
  Clock::advance(0.75f);
  channel.pause();
  EXPECT_FALSE(channel.playing());
  Clock::advance(5);
  channel.play();
  Clock::advance(0.125f);
  EXPECT_TRUE(channel.playing());
  Clock::advance(0.25f);
  EXPECT_FALSE(channel.playing());
  channel.setLoops(true);
  channel.play();
  Clock::advance(100);
  EXPECT_TRUE(channel.playing());
  // A new clip stops the old one, which is the only stop heard. A sound that ran out makes no
  // entry, nor does stopping it afterwards or playing without a clip.
  channel.setClip(clip("bgm_lobby", 2));
  EXPECT_FALSE(channel.playing());
  channel.setLoops(false);
  channel.setPitch(2);
  channel.play();
  Clock::advance(1.125f);
  EXPECT_FALSE(channel.playing());
  channel.stop();
  EXPECT_EQ(heard, "play se_win, pause se_win, play se_win, play se_win, stop se_win, play bgm_lobby, ");
}

TEST_P(Sound, DamagedClipsAreNone) {
  const std::string whole = ogg(1);
  EXPECT_FALSE(openSound("a", whole.data(), 20));
  EXPECT_FALSE(openSound("a", "no sound", 8));
  EXPECT_FALSE(openSound("a", nullptr, 0));
}

// The name function is needed because a null parameter can't become part of a test's name.
INSTANTIATE_TEST_SUITE_P(, Sound, ::testing::Values(nullptr, "dummy"),
                         [](const auto& info) { return std::string(info.param ? info.param : "none"); });

TEST(SoundDevice, HearsWhatIsPlayedAndNotMuted) {
  const std::string file = std::filesystem::temp_directory_path() / ("sound-" + std::to_string(getpid()));
  // SDL's disk driver writes the mixed samples into the named file instead of playing them.
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
  const struct {
    float seconds;
    int muted, stopped;  // so many of the channels
    int channels = 1;    // that begin it in the same frame
  } cases[] = {{0.05f, 0, 0}, {0.05f, 1, 0}, {5, 0, 0}, {5, 0, 1}, {5, 0, 0, 9}, {5, 1, 0, 2}};
  for (const auto& [seconds, muted, stopped, count] : cases) {
    const std::string bytes = ogg(seconds);
    SoundDevice::open();
    {
      // The channels end with this block, before the reset below takes the device away.
      std::vector<SoundChannel> channels(static_cast<std::size_t>(count));
      for (int i = 0; i < count; ++i) {
        SoundChannel& channel = channels[i];
        channel.setClip(openSound("se_win" + std::to_string(i), bytes.data(), bytes.size()));
        EXPECT_NEAR(soundLength(channel.clip()), seconds, 0.001f);
        channel.setMuted(i < muted);
        channel.play();
        if (i < stopped) channel.stop();
      }
      for (int frame = 0; frame < 40; ++frame) {
        SoundChannel::step();
        // The driver works in real time, so the frames have to last; 40 of them give it at least
        // 0.4 seconds.
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
      }
    }
    StaticValue::resetAll();
    std::ifstream heard(file, std::ios::binary);
    const std::string waves{std::istreambuf_iterator<char>(heard), {}};
    EXPECT_FALSE(waves.empty());
    float peak = 0;
    for (std::size_t i = 0; i + sizeof peak <= waves.size(); i += sizeof peak) {
      float sample;
      // Copied because the bytes of a string needn't be aligned for a float.
      std::memcpy(&sample, &waves[i], sizeof sample);
      peak = std::max(peak, std::abs(sample));
    }
    const float level = 9000 / 32768.0f * Limiter::headroom;
    // The peak should be zero if all channels are muted or stopped, else that of a single clip.
    // The margin of a fifth allows for the lossy ogg coding.
    EXPECT_NEAR(peak, muted + stopped == count ? 0 : level, 0.2f * level) << seconds << " " << count;
  }
  std::filesystem::remove(file);
}

TEST(Limiter, TurnsLoudMomentsDownWithoutCuttingThemOff) {
  std::vector<float> sound(64 * Limiter::block);
  const auto wave = [](std::size_t i) { return std::sin(0.3f * static_cast<float>(i)); };
  // Block 20 is seven times as loud as the rest.
  for (std::size_t i = 0; i < sound.size(); ++i) sound[i] = wave(i) * (i / Limiter::block == 20 ? 7 : 1);
  Limiter limiter;
  limiter.run(sound);
  // The limiter puts out each sample one block late, so the first block has no counterpart in the
  // input.
  for (std::size_t i = Limiter::block; i < sound.size(); ++i) {
    const std::size_t place = i - Limiter::block;
    const float before = wave(place) * Limiter::headroom * (place / Limiter::block == 20 ? 7 : 1);
    ASSERT_LE(std::abs(sound[i]), 1.0001f) << place;
    // Earlier blocks must pass unchanged but for the headroom. Block 19 is left out, as the
    // turning down may begin before the loud one.
    if (place / Limiter::block < 19) {
      ASSERT_FLOAT_EQ(sound[i], before);
    }
    // Near zero the quotient would say little. Elsewhere it must stay above a quarter, which also
    // rules out a changed sign.
    if (std::abs(before) > 0.01f) {
      ASSERT_GT(sound[i] / before, 0.25f) << place;
    }
  }
}

}  // namespace
}  // namespace engine
