/*
 * Renders short recipes to samples and judges them by length, by the strength of a frequency and
 * by the step between neighbouring samples. Recipes with mistakes must throw a message with file
 * and line, and findSounds is tried on a folder made for the test.
 */
#include <algorithm>
#include <cmath>
#include <fstream>
#include <gtest/gtest.h>
#include <numbers>
#include <unistd.h>

#include "pack/SoundRecipe.h"

using namespace tessarine;

namespace {

// How much of a frequency a sound holds.
double strength(const std::vector<std::int16_t>& sound, double hertz) {
  // Summing against both cosine and sine makes the result independent of phase. A steady sine of
  // amplitude 2000 gives about 1000 at its own frequency and next to nothing elsewhere.
  double a = 0, b = 0;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const double angle = 2 * std::numbers::pi * hertz * double(i) / soundRate;
    a += sound[i] * std::cos(angle), b += sound[i] * std::sin(angle);
  }
  return std::hypot(a, b) / double(sound.size());
}

}  // namespace

TEST(SoundRecipe, NotesSoundAtTheirPitchForTheirTime) {
  for (const std::string wave : {"sine", "triangle", "square", "saw", "pluck"}) {
    const auto sound = renderSound("tempo 120\nvoice v " + wave + " decay 3\nplay v A4:2", wave);
    EXPECT_NEAR(double(sound.size()) / soundRate, 1.1, .05) << wave;  // two beats and the release
    // 455 Hz lies a little over half a semitone above A4, so a slightly mistuned note fails too.
    EXPECT_GT(strength(sound, 440), 10 * strength(sound, 455)) << wave;
  }
}

TEST(SoundRecipe, LoopsEndWhereTheyBegin) {
  const auto sound =
      renderSound("loop 1\nroom .2\nvoice v sine attack .05 release .4 echo .3\nplay v A3:.5 E4:.5", "loop");
  ASSERT_EQ(sound.size(), soundRate);
  int widest = 0;
  for (std::size_t i = 1; i < sound.size(); ++i) widest = std::max(widest, std::abs(sound[i] - sound[i - 1]));
  // The jump from the last sample back to the first may be no larger than the widest step inside
  // the sound, or the loop would click.
  EXPECT_LE(std::abs(sound.front() - sound.back()), widest);
  // With an attack of .05 seconds the first note is still faint here, so this loudness has to come
  // from the tail carried over the seam.
  EXPECT_GT(std::abs(sound[5]) + std::abs(sound[40]), 300);  // the last note still rings
}

TEST(SoundRecipe, MistakesNameFileAndLine) {
  const struct {
    const char *recipe, *message;
  } cases[] = {
      {"tempo fast", "a.snd:1: tempo needs a number, not \"fast\""},
      {"# head\nvoice v flute", "a.snd:2: \"flute\" is no wave"},
      {"voice v sine colour 3", "a.snd:1: a voice has no \"colour\""},
      {"voice v sine\n\nplay v C4 H4", "a.snd:3: \"H4\" is no note"},
      {"voice v sine\nplay v C4:0", "a.snd:2: no length in \"C4:0\""},
      {"play v C4", "a.snd:1: no voice is named \"v\""},
      {"voice v sine", "a.snd:1: plays no note"},
      {"loop 4\nvoice v sine\nplay v C4:1 .\nplay v E4", "a.snd:4: v ends at beat 3, the loop at 4"},
      {"loop 1\nvoice v sine\nplay v times 2 C4:.25\nplay v E4 .:.5",
       "a.snd:4: v ends at beat 1.25, the loop at 1"},
      {"voice v sine\nplay v C4:9999", "a.snd:1: lasts longer than five minutes"},
  };
  // A note without a length takes the one before it, even from an earlier play line: two C4 of
  // .25, E4 of .25 and a rest of .5 end at beat 1.25.
  for (const auto& [recipe, message] : cases) try {
      renderSound(recipe, "a.snd");
      ADD_FAILURE() << "accepted: " << recipe;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), message);
    }
}

TEST(SoundRecipe, OneRecipeServesARowOfSounds) {
  const auto folder = std::filesystem::path(testing::TempDir()) / ("sounds-" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  // The temporary stream closes at the end of the statement, so the recipe is complete before
  // findSounds reads it. Twelve semitones up turn the 220 Hz of A3 into 440.
  std::ofstream(folder / "low.snd") << "also high+12\nvoice v sine\nplay v A3:.5";
  const auto sounds = findSounds(folder);
  ASSERT_EQ(sounds.size(), 2u);
  EXPECT_GT(strength(sounds.at("low").render(), 220), 1000);
  EXPECT_GT(strength(sounds.at("high").render(), 440), 1000);

  std::ofstream(folder / "high.snd") << "voice v sine\nplay v A5";
  EXPECT_THROW(findSounds(folder), std::runtime_error);  // two recipes for one name
  std::filesystem::remove_all(folder);
}
