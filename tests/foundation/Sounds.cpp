/*
 * Plays effects on a fixed set of channels and music beside them, and checks which clips sound
 * after each call. Lobby clips and machine clips live in separate maps: PlayLocal reads the
 * lobby's, while Play and InsertSound deal with the machine's, which Clear empties. Stopping an
 * effect starts a fade, so tests run the game for half a second before they expect silence. The
 * manager is a singleton reached through the fixture, which fills the lobby maps anew for each
 * test.
 */
#include "Game.h"
#include "foundation/SoundManager.h"

namespace tessarine {
namespace {

// As far as its length is told; nobody hears it.
engine::SoundClip clip(const std::string& name, float seconds) {
  // The length is the sample count over the rate, so 100 seconds are 800,000 samples at 8000. The
  // count sits at byte 6 of an Ogg page and the rate at byte 40 of a Vorbis header; 44 bytes just
  // hold both. Copying the low four bytes of rate relies on a little-endian machine.
  constexpr std::int64_t rate = 8000;
  const auto samples = static_cast<std::int64_t>(seconds * rate);
  std::string file = "OggS" + std::string(40, '\0');
  std::memcpy(&file[6], &samples, 8);
  std::memcpy(&file[40], &rate, 4);
  return engine::openSound(name, file.data(), file.size());
}

class SoundsTest : public ::testing::Test {
 protected:
  SoundsTest() {
    sounds.IsEffectOn = true;
    for (const char* name : {"se_a", "win", "se_win"}) sounds.lobby_clip[name] = clip(name, 100);
    sounds.lobby_clip["short"] = clip("short", 0.2f);
    sounds.lobby_bgms["bgm_a"] = clip("bgm_a", 1);
  }
  // Names come in channel order, not in the order of the calls, and each ends with a space.
  std::string playing() const {
    std::string names;
    for (const auto& channel : sounds.channels) {
      if (channel.playing()) names += engine::soundName(channel.clip()) + " ";
    }
    return names;
  }
  std::string heard;  // outlives the game, which ends with "stop"
  Game game;
  SoundManager& sounds = SoundManager::Instance();
};

// "short" takes channel 0 and se_a the other fourteen, after which the search wraps to 0. Half a
// second later "short" has ended, so se_a gets channel 0; "win" then finds none silent and cuts
// off channel 1. A clip that isn't found leaves the index alone.
TEST_F(SoundsTest, TakesTheNextSilentChannelAndElseCutsTheOldestOff) {
  sounds.PlayLocal("short", false);
  for (int i = 1; i < SoundManager::numberOfChannels; ++i) sounds.PlayLocal("se_a", false);
  EXPECT_EQ(sounds.currentIndex, 14);
  EXPECT_EQ(sounds.channelIndex, 0);
  game.run(0.5f);
  sounds.PlayLocal("se_a", false);
  sounds.PlayLocal("win", false);
  EXPECT_EQ(sounds.currentIndex, 1);
  EXPECT_TRUE(sounds.IsFxSoundPlay("win"));
  sounds.PlayLocal("se_missing", false);
  sounds.Play("se_a", false);
  EXPECT_EQ(sounds.currentIndex, 1) << "a machine has no lobby sounds";
}

// "win" leaves se_win alone, since the longer name isn't an ending of the shorter. "se_win.MP3"
// loses its extension, whatever its case, and stops both se_win and win.
TEST_F(SoundsTest, StopsEveryClipWhoseNameEndsTheGivenOne) {
  for (const char* name : {"se_a", "win", "se_win"}) sounds.PlayLocal(name, true);
  sounds.Stop("win");
  game.run(0.5f);
  EXPECT_EQ(playing(), "se_a se_win ");
  sounds.PlayLocal("win", true);
  sounds.Stop("se_win.MP3");
  EXPECT_EQ(playing(), "se_a se_win win ") << "faded, not cut";
  game.run(0.5f);
  EXPECT_EQ(playing(), "se_a ");
  sounds.PlayLocal("se_win", 0.5f, true);
  EXPECT_EQ(sounds.channels[sounds.currentIndex].volume(), 0.5f);
}

// StopAll leaves the channels fading, and "win" takes one of them over. The fade has to let go of
// that channel, or it would silence the new sound as well.
TEST_F(SoundsTest, AChannelTakenDuringItsFadeKeepsItsNewSound) {
  for (int i = 0; i < SoundManager::numberOfChannels; ++i) sounds.PlayLocal("se_a", true);
  sounds.StopAll();
  sounds.PlayLocal("win", true);
  game.run(0.5f);
  EXPECT_EQ(playing(), "win ");
}

TEST_F(SoundsTest, AMachineClosedInTheMiddleOfASoundFadesItOut) {
  sounds.InsertSound("se_reel", clip("se_reel", 100));
  sounds.Play("se_reel", true);
  sounds.Clear();
  EXPECT_EQ(playing(), "se_reel ") << "its samples live on, though its package is gone";
  game.run(0.5f);
  EXPECT_EQ(playing(), "");
}

// PlayBGM also finds bgm_a, which was put just among the lobby's music, whereas PlayLocalBGM
// doesn't find the machine's bgm_b. Clear ends the music but keeps the lobby's clips.
TEST_F(SoundsTest, MusicIsRememberedWhileItIsOffAndAMissingOneChangesNothing) {
  sounds.IsBgmOn(false);
  sounds.PlayLocalBGM("bgm_a", true);
  EXPECT_FALSE(sounds.IsPlayingCurrentBGM());
  sounds.IsBgmOn(true);
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_a"));
  sounds.InsertBGM("bgm_b", clip("bgm_b", 1));
  sounds.PlayBGM("bgm_b.mp3", true);
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_b.mp3"));
  sounds.PlayLocalBGM("bgm_b", true);
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_b.mp3")) << "the lobby has no such music";
  sounds.PlayLocalBGM("bgm_a", true);
  sounds.PlayBGM("bgm_missing", true);
  game.expectLog("The bgm_missing sound is not found.");
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_a"));
  sounds.StopBGM();
  sounds.PlayBGM("bgm_a", true);
  EXPECT_TRUE(sounds.IsPlayingBGM("bgm_a"));
  sounds.Clear();
  EXPECT_FALSE(sounds.IsPlayingCurrentBGM());
  EXPECT_FALSE(sounds.lobby_bgms.empty());
}

TEST_F(SoundsTest, MusicThatHasEndedStaysSilent) {
  // Tries both ways music can return, resuming and flipping the switch, and is true if either
  // starts it. It leaves the switch on for the next step.
  const auto comesBack = [&] {
    sounds.ResumeBGM();  // as after a video
    const bool resumed = sounds.IsPlayingCurrentBGM();
    sounds.IsBgmOn(false);
    sounds.IsBgmOn(true);
    return resumed || sounds.IsPlayingCurrentBGM();
  };
  sounds.PlayLocalBGM("bgm_a", true);
  EXPECT_TRUE(comesBack());
  sounds.StopBGM();
  EXPECT_FALSE(comesBack());
  sounds.PlayLocalBGM("bgm_a", true);
  sounds.Clear();
  EXPECT_FALSE(comesBack());
  sounds.IsBgmOn(false);
  sounds.PlayLocalBGM("bgm_a", true);
  sounds.StopBGM();
  sounds.IsBgmOn(true);
  EXPECT_FALSE(sounds.IsPlayingCurrentBGM()) << "ended while the switch was off";
}

TEST_F(SoundsTest, IsHeardInTheJournal) {
  engine::SoundDevice::listen(
      [&](const engine::SoundDevice::Entry& entry) { heard += entry.operation + " " + entry.name + ", "; });
  sounds.PlayLocal("se_a", false);
  sounds.PlayLocalBGM("bgm_a", true);
  EXPECT_EQ(heard, "play se_a, play bgm_a, ");
}

// Turning effects off refuses new sounds but doesn't stop one that is already playing.
TEST_F(SoundsTest, EffectsThatAreOffPlayNothing) {
  sounds.PlayLocal("se_a", true);
  sounds.IsEffectOn = false;
  sounds.PlayLocal("win", true);
  EXPECT_EQ(playing(), "se_a ");
}

}  // namespace
}  // namespace tessarine
