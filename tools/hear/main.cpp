/*
 * Tells how loud sound recipes come out, and plays a recorded session again as one mix to find
 * where it gets too loud. Every sound passes through play(), which packs and unpacks it, so what
 * is measured is what the game would hear. describe() measures the given files one by one. mix()
 * turns the journal into spans of time, renders each sound once, adds them all into one buffer and
 * checks that against the limiter. Sounds are rendered in parallel, while printing waits until all
 * are done.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <ebur128.h>
#include <fstream>
#include <map>
#include <numbers>
#include <set>
#include <string>
#include <vector>

#include "engine/Json.h"
#include "engine/Limiter.h"

#include "pack/Parallel.h"
#include "pack/SoundRecipe.h"

using namespace tessarine;

namespace {

constexpr auto usage = R"(./hear FILE.snd...
  What a recipe sounds like, in LUFS: its loudest 0.4 s, the same from a phone's speaker, the whole of it; and
  the step where a loop closes (1 is full scale).
./hear --mix JOURNAL SOUNDS MACHINE
  Plays what a robot's journal heard at one machine once more, and says how much of it is too loud together,
  and how loud its music and all else that loops was, at the volume it was played with.
)";

// Marks a sound that was started and not yet stopped. readJournal() replaces it with the time of
// the journal's last entry, so it never reaches the mix as a length.
constexpr double endless = 1e9;

using Samples = std::vector<float>;

// As the game hears it once it was packed.
Samples play(const Sound& sound) {
  const std::string file = oggFile(sound.render());
  return engine::soundSamples(engine::openSound("", file.data(), file.size()));
}

// A phone's speaker loses 12 dB an octave below 350 Hz.
Samples onPhone(Samples sound) {
  // g is the corner frequency bent for the sample rate, and k of √2 gives the flattest curve
  // without a peak at the corner. a and b carry the filter's state from one sample to the next, so
  // the samples have to be taken in order.
  const float g = std::tan(std::numbers::pi_v<float> * 350 / soundRate), k = std::numbers::sqrt2_v<float>;
  float a = 0, b = 0;
  for (float& value : sound) {
    const float high = (value - (k + g) * a - b) / (1 + g * (g + k)), band = g * high + a;
    a += 2 * g * high;
    b += 2 * g * band;
    value = high;
  }
  return sound;
}

// loudest never falls below -99, even when the meter gives minus infinity for silence. whole is
// overwritten by the meter.
struct Loudness {
  double loudest = -99, whole = -99;
};

Loudness measure(Samples sound) {
  // The meter looks back over 0.4 s. Asking it every 0.02 s finds the loudest stretch wherever it
  // begins. A rest shorter than one step is dropped, but that lies in the silence added below.
  constexpr std::size_t step = soundRate / 50;
  sound.resize(sound.size() + soundRate * 2 / 5);  // a short one ends within the 0.4 s, too
  // The mode for the whole loudness includes the momentary one, which the loop asks for.
  ebur128_state* meter = ebur128_init(1, soundRate, EBUR128_MODE_I);
  Loudness loudness;
  for (std::size_t at = 0; at + step <= sound.size(); at += step) {
    double now = 0;
    ebur128_add_frames_float(meter, &sound[at], step);
    ebur128_loudness_momentary(meter, &now);
    loudness.loudest = std::max(loudness.loudest, now);
  }
  ebur128_loudness_global(meter, &loudness.whole);
  ebur128_destroy(&meter);
  return loudness;
}

int describe(const std::vector<std::string>& files) {
  std::vector<std::string> lines(files.size());
  // Each worker writes only its own line, so no lock is needed and the output keeps the order of
  // the arguments.
  parallel(files.size(), [&](std::size_t i) {
    const Samples sound = play({files[i]});
    const Loudness loudness = measure(sound);
    lines[i] = fmt::format("{:7.2f} {:7.1f} {:7.1f} {:7.1f} {:7.3f}  {}\n", float(sound.size()) / soundRate,
                           loudness.loudest, measure(onPhone(sound)).loudest, loudness.whole,
                           std::abs(sound.front() - sound.back()), files[i]);
  });
  std::printf("seconds loudest   phone   whole    seam\n");
  for (const std::string& line : lines) std::printf("%s", line.c_str());
  return 0;
}

struct Played {
  std::string name;
  double start = 0, end = 0;
  float volume = 1;
  bool loops = false;
};

std::vector<Played> readJournal(const std::string& path, const std::map<std::string, Sound>& sounds) {
  std::ifstream file(path);
  if (!file) throw std::runtime_error(path + ": cannot be read");
  std::vector<Played> all;
  double now = 0;
  for (std::string line; std::getline(file, line);) {
    const auto entry = engine::Json::parse(line);
    // Taken from every entry, not only from sounds, so that the last entry of any kind ends what
    // is still playing.
    now = entry.at("time").asDouble();
    if (entry.at("what").asText() != "sound") continue;
    const std::string& name = entry.at("name").asText();
    const auto same = [&](const Played& other) { return other.name == name && other.end == endless; };
    if (entry.at("operation").asText() != "play") {
      // The latest one: effects that came to their end by themselves are never stopped.
      if (const auto last = std::find_if(all.rbegin(), all.rend(), same); last != all.rend()) last->end = now;
    } else {
      const auto* volume = entry.find("volume");
      // A missing volume counts as full. For loops the presence of the field decides, whatever its
      // value.
      all.push_back({name, now, endless, volume ? float(volume->asDouble()) : 1, entry.has("loops")});
    }
  }
  // Equal sounds that began together are heard once, until the last of them ends.
  std::map<std::tuple<std::filesystem::path, float, double>, Played> heard;
  for (Played& each : all) {
    const auto known = sounds.find(each.name);
    // Sounds the machine does not have are left out here, because mix() looks names up with at(),
    // which would throw.
    if (known == sounds.end()) continue;
    const auto& [recipe, semitones] = known->second;
    each.end = std::min(each.end, now);
    Played& one = heard.try_emplace({recipe, semitones, each.start}, each).first->second;
    one.end = std::max(one.end, each.end);
    one.volume = std::max(one.volume, each.volume);
  }
  all.clear();
  for (const auto& [begin, each] : heard) all.push_back(each);
  return all;
}

int mix(const std::string& journal, const std::string& folder, const std::string& machine) {
  const std::map<std::string, Sound> sounds = soundsOf(folder, machine, findSounds(folder));
  const std::vector<Played> evening = readJournal(journal, sounds);
  std::map<std::string, Samples> heard;
  // Makes all the keys before the workers start. They then only fill the values, each its own, and
  // the map itself does not change under them.
  for (const Played& each : evening) heard[each.name];
  parallel(heard.size(), [&](std::size_t i) {
    const auto one = std::next(heard.begin(), std::ptrdiff_t(i));
    one->second = play(sounds.at(one->first));
  });
  Samples all;
  for (const Played& each : evening) {
    const Samples& sound = heard[each.name];
    const auto start = std::size_t(each.start * soundRate);
    auto count = std::size_t((each.end - each.start) * soundRate);
    // A sound that does not loop ends with its samples, or earlier if it was stopped. A loop fills
    // its whole span: one of 1 s, played from 2 to 5, is heard three times.
    if (!each.loops) count = std::min(count, sound.size());
    // Has to come before the sum, where the remainder by a size of zero would be undefined.
    if (sound.empty()) continue;
    all.resize(std::max(all.size(), start + count));
    for (std::size_t i = 0; i < count; ++i) all[start + i] += each.volume * sound[i % sound.size()];
  }
  constexpr std::size_t tenth = soundRate / 10;
  int loud = 0, count = 0;
  float peak = 0;
  // Only full tenths are counted; a shorter rest at the end is left out.
  for (std::size_t at = 0; at + tenth <= all.size(); at += tenth, ++count) {
    float most = 0;
    for (std::size_t i = at; i < at + tenth; ++i)
      most = std::max(most, std::abs(all[i]) * engine::Limiter::headroom);
    // One sample above 1, after the limiter's headroom is applied, makes the whole tenth too loud.
    // With 3 such tenths out of 600 the report says 60 s and 0.50 %.
    loud += most > 1;
    peak = std::max(peak, most);
  }
  std::printf("%s: %.0f s, %.2f %% of all tenths too loud, peak %.2f\n", machine.c_str(), count / 10.0,
              100.0 * loud / std::max(count, 1), peak);

  // A loop that was played at two volumes gets two lines, and one played often at the same volume
  // only one.
  std::set<std::pair<std::string, float>> loops;
  for (const Played& each : evening)
    if (each.loops && !heard[each.name].empty()) loops.emplace(each.name, each.volume);
  // The volume is added in decibels instead of measuring a scaled copy: a loop of -20 LUFS at 0.5
  // comes out at about -26.
  for (const auto& [name, volume] : loops)
    std::printf("%7.1f  %s at %.2g\n", measure(heard[name]).whole + 20 * std::log10(volume), name.c_str(),
                volume);
  return 0;
}

}  // namespace

int main(int count, char** words) {
  const std::vector<std::string> arguments(words + 1, words + count);
  try {
    // The count includes the program's name, so --mix needs exactly three words after it. With any
    // other number it falls through to the usage text and exit code 2.
    if (count == 5 && arguments[0] == "--mix") return mix(arguments[1], arguments[2], arguments[3]);
    if (count > 1 && !arguments[0].starts_with('-')) return describe(arguments);
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
  std::fprintf(stderr, "%s", usage);
  return 2;
}
