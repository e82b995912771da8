/*
 * Turns text recipes of voices and notes into 16-bit samples in one channel, and packs samples as
 * Ogg Vorbis. read fills a Recipe line by line, and a voice has to be declared before it plays.
 * renderSound then plays the notes of each voice into a buffer of floats, gives that buffer its
 * vowel and echo, mixes the voices, and treats the mix as a whole: hall, loop, loudness, end.
 * Notes point at voices inside the recipe's map, so they are good only while it lives. findSounds
 * and soundsOf map names to recipe files and pitch shifts without rendering.
 */
#include "SoundRecipe.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iterator>
#include <numbers>
#include <optional>
#include <random>
#include <sstream>
#include <stdexcept>
#include <vorbis/vorbisenc.h>

namespace tessarine {
namespace {

constexpr float tau = 2 * std::numbers::pi_v<float>;
constexpr float longest = 300;  // seconds; more is a typing error

enum class Wave { Sine, Triangle, Square, Saw, Noise, Pluck };
const std::map<std::string, Wave> waveNames{{"sine", Wave::Sine},     {"triangle", Wave::Triangle},
                                            {"square", Wave::Square}, {"saw", Wave::Saw},
                                            {"noise", Wave::Noise},   {"pluck", Wave::Pluck}};

struct Voice {
  Wave wave = Wave::Sine;
  float gain = 1, pitch = 69;  // pitch: what x plays
  float attack = .005f, decay = .2f, sustain = .6f, release = .1f;
  float low = 0, high = 0, band = 0, ring = .7f;  // filters in hertz, and how sharply they ring
  float open = 0;                                 // octaves that a filter opens with the note's level
  float slide = 0, glide = .05f;                  // semitones it starts off its pitch, seconds to get there
  // vibrato is in semitones, rate in swings a second, detune in hundredths of a semitone to either
  // side.
  float vibrato = 0, rate = 5.5f, detune = 0;
  float fm = 0, depth = 2;  // a second tone at so many times the pitch bends the first: bells
  // echo is a delay in beats, 0 for none; repeat is the share that each echo keeps of the one
  // before.
  float echo = 0, repeat = .35f, vowel = 0;
  float next = 0, length = 1;  // beat at which its next line goes on, and what its notes last there
  int line = 0;                // of its last notes
};

// next, length and line are not listed, so a recipe can't set them by name; readNotes and readLine
// keep them.
const std::map<std::string, float Voice::*> settingNames{
    {"gain", &Voice::gain},     {"pitch", &Voice::pitch},     {"attack", &Voice::attack},
    {"decay", &Voice::decay},   {"sustain", &Voice::sustain}, {"release", &Voice::release},
    {"low", &Voice::low},       {"high", &Voice::high},       {"band", &Voice::band},
    {"ring", &Voice::ring},     {"open", &Voice::open},       {"slide", &Voice::slide},
    {"glide", &Voice::glide},   {"vibrato", &Voice::vibrato}, {"rate", &Voice::rate},
    {"detune", &Voice::detune}, {"fm", &Voice::fm},           {"depth", &Voice::depth},
    {"echo", &Voice::echo},     {"repeat", &Voice::repeat},   {"vowel", &Voice::vowel},
};

struct Note {
  // Points into Recipe::voices. A std::map leaves its entries where they are when others are added
  // or the map is moved, but the notes of a copied Recipe would still point into the old one.
  const Voice* voice;
  float beat, beats, pitch, loudness;
};

struct Recipe {
  // loop is in beats, and 0 means that the sound plays once.
  float tempo = 60, loop = 0, volume = .7f, room = 0;
  std::map<std::string, Voice> voices;
  std::vector<Note> notes;
  std::map<std::string, float> also;  // more names, with the semitones they are moved by
};

// --- reading -------------------------------------------------------------------------------------

std::optional<float> number(const std::string& word) {
  try {
    std::size_t used = 0;
    const float value = std::stof(word, &used);
    if (used == word.size()) return value;
    // "3/4" is read in two halves and gives 0.75. A divisor of 0 or less makes it no number.
    if (word[used] != '/') return {};
    const std::string below = word.substr(used + 1);
    const float divisor = std::stof(below, &used);
    if (used == below.size() && divisor > 0) return value / divisor;
  } catch (const std::logic_error&) {
  }
  return {};
}

float need(std::istream& words, const std::string& what) {
  std::string word;
  words >> word;
  if (const auto value = number(word)) return *value;
  throw std::runtime_error(what + " needs a number, not \"" + word + "\"");
}

// "C4", "F#3", "Bb5": semitones, 69 is the A of 440 Hz.
std::optional<float> pitchOf(const std::string& word) {
  // The position of a letter is its semitone above C: D at 2, F at 5, B at 11. The blanks hold the
  // places between and must not match themselves.
  static const std::string letters = "C D EF G A B";
  const auto letter = word.empty() ? std::string::npos : letters.find(word[0]);
  if (letter == std::string::npos || word[0] == ' ') return {};
  float pitch = float(letter);
  std::size_t at = 1;
  if (at < word.size() && (word[at] == '#' || word[at] == 'b')) pitch += word[at++] == '#' ? 1 : -1;
  const auto octave = number(word.substr(at));
  // A4 is 9 + 12 * (4 + 1) = 69, and Bb5 is 11 - 1 + 12 * (5 + 1) = 82.
  return octave ? std::optional(pitch + 12 * (*octave + 1)) : std::nullopt;
}

// notes: C4, C4+E4+G4 together, x (the voice's own pitch), . (rest); then ! loud or ? soft; then :beats,
// which stays until the next one, also in the voice's next line.
void readNotes(std::istream& words, Voice& voice, std::vector<Note>& notes) {
  float length = voice.length;
  int times = 1;
  // Gathered with beats counted from the start of the line, and moved to their final beat once the
  // whole line is read. So "at" and "times" can stand anywhere in it and apply to all of it.
  std::vector<Note> line;
  float beat = 0;
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    if (word == "at") {
      voice.next = need(words, "at");
      continue;
    }
    if (word == "times") {
      times = int(need(words, "times"));
      continue;
    }
    const std::string whole = word;
    // The length comes off first, as it stands last: in C4+E4!:2 the ! is the final letter once :2
    // is gone.
    if (const auto colon = word.find(':'); colon != std::string::npos) {
      const auto value = number(word.substr(colon + 1));
      if (!value || *value <= 0) throw std::runtime_error("no length in \"" + whole + "\"");
      length = *value;
      word.resize(colon);
    }
    float loudness = 1;
    if (word.ends_with('!') || word.ends_with('?')) {
      loudness = word.back() == '!' ? 1.5f : .5f;
      word.pop_back();
    }
    std::istringstream tones(word);
    // A rest adds no tone but still moves beat on below. Tones joined by + share one beat.
    for (std::string tone; word != "." && std::getline(tones, tone, '+');) {
      const auto pitch = tone == "x" ? std::optional(voice.pitch) : pitchOf(tone);
      if (!pitch) throw std::runtime_error("\"" + whole + "\" is no note");
      line.push_back({&voice, beat, length, *pitch, loudness});
    }
    beat += length;
  }
  voice.length = length;
  // With a line of 4 beats, times 2 and next at 0, the copies start at 0 and 4, and next ends at
  // 8, where the voice's following line goes on.
  for (int i = 0; i < times; ++i, voice.next += beat)
    for (Note note : line) {
      note.beat += voice.next;
      notes.push_back(note);
    }
}

void readVoice(std::istream& words, Recipe& recipe) {
  std::string name, wave, key;
  words >> name >> wave;
  const auto found = waveNames.find(wave);
  if (found == waveNames.end()) throw std::runtime_error("\"" + wave + "\" is no wave");
  // A name declared again reuses its entry: it starts over from the defaults, and notes read
  // before follow the new settings too, since they hold its address.
  Voice& voice = recipe.voices[name];
  voice = {found->second};
  while (words >> key) {
    const auto setting = settingNames.find(key);
    if (setting == settingNames.end()) throw std::runtime_error("a voice has no \"" + key + "\"");
    voice.*setting->second = need(words, key);
  }
}

// se_bet0 se_bet1+2 se_bet2+4
void readNames(std::istream& words, Recipe& recipe) {
  for (std::string word; words >> word;) {
    // se_bet1+2 splits into se_bet1 and +2, so a name can hold neither sign. Of a name given twice
    // in one recipe the first shift stays.
    const auto sign = word.find_first_of("+-");
    const auto shift = sign == std::string::npos ? std::optional(0.0f) : number(word.substr(sign));
    if (!shift) throw std::runtime_error("no semitones in \"" + word + "\"");
    recipe.also.emplace(word.substr(0, sign), *shift);
  }
}

void readLine(std::istream& words, Recipe& recipe, int line) {
  std::string word, name;
  if (!(words >> word)) return;
  // At least 1 keeps the seconds per beat, 60 / tempo, finite and positive.
  if (word == "tempo")
    recipe.tempo = std::max(need(words, word), 1.0f);
  else if (word == "loop")
    recipe.loop = need(words, word);
  else if (word == "volume")
    recipe.volume = need(words, word);
  else if (word == "room")
    recipe.room = need(words, word);
  else if (word == "voice")
    readVoice(words, recipe);
  else if (word == "also")
    readNames(words, recipe);
  else if (word == "play") {
    words >> name;
    const auto voice = recipe.voices.find(name);
    if (voice == recipe.voices.end()) throw std::runtime_error("no voice is named \"" + name + "\"");
    readNotes(words, voice->second, recipe.notes);
    voice->second.line = line;
  } else
    throw std::runtime_error("\"" + word + "\" is unknown");
}

Recipe read(const std::string& text, const std::string& name) {
  Recipe recipe;
  std::istringstream lines(text);
  std::string line;
  for (int number = 1; std::getline(lines, line); ++number) try {
      // A comment behind other words needs a blank after its #, or F#3 would be cut to F.
      std::istringstream words(line.substr(0, line.find("# ")));
      if (!line.starts_with('#')) readLine(words, recipe, number);
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(name + ":" + std::to_string(number) + ": " + error.what());
    }
  // In a loop, each voice that plays has to end on the loop's last beat, or it would be out of
  // step with the next round. The tolerance takes up the rounding of lengths such as 1/3.
  for (const auto& [voiceName, voice] : recipe.voices)
    if (recipe.loop > 0 && voice.line > 0 && std::abs(voice.next - recipe.loop) > .02f)
      throw std::runtime_error(fmt::format("{}:{}: {} ends at beat {:g}, the loop at {:g}", name, voice.line,
                                           voiceName, voice.next, recipe.loop));
  return recipe;
}

// --- playing -------------------------------------------------------------------------------------

using Samples = std::vector<float>;

// A filter with two poles that stays stable while its frequency moves.
struct Filter {
  float a = 0, b = 0;
  struct Out {
    float low, band, high;
  };
  Out step(float in, float hertz, float ring) {
    // tan grows without bound towards half the sample rate, hence the limit at .45 of it. A larger
    // ring means less damping and a sharper peak.
    const float g =
        std::tan(std::numbers::pi_v<float> * std::clamp(hertz, 20.0f, soundRate * .45f) / soundRate);
    const float k = 1 / ring, d = 1 / (1 + g * (g + k));
    const float band = d * (a + g * (in - b)), low = b + g * band;
    a = 2 * band - a;
    b = 2 * low - b;
    // The three outputs add up to the input. band is scaled by k, so its peak keeps a gain of 1
    // however sharp it is.
    return {low, band * k, in - k * band - low};
  }
};

// Rounds off the corner of a wave's jump, which would whistle otherwise.
float corner(float phase, float step) {
  // phase runs from 0 to 1, then jumps back. In the last step before the jump the correction
  // climbs from 0 to 1; in the first step after it, it goes from -1 back to 0.
  if (phase < step) return phase /= step, 2 * phase - phase * phase - 1;
  if (phase > 1 - step) return phase = (phase - 1) / step, phase * phase + 2 * phase + 1;
  return 0;
}

float saw(float phase, float step) {
  // At the jump both sides meet at 0: 1 - 1 before it, -1 + 1 after it.
  return 2 * phase - 1 - corner(phase, step);
}

float envelope(const Voice& voice, float time, float held) {
  const auto rising = [&](float t) {
    if (t < voice.attack) return t / voice.attack;
    // Nears sustain exponentially: after decay seconds about 2% of the way is left.
    return voice.sustain + (1 - voice.sustain) * std::exp(-4 * (t - voice.attack) / voice.decay);
  };
  if (time < held) return rising(time);
  // Falls from the level the note had when let go, so a release during the attack makes no jump.
  // After release seconds under 1% is left, and playNote stops there.
  return rising(held) * std::exp(-5 * (time - held) / voice.release);
}

class Tone {
 public:
  Tone(const Voice& voice, float pitch, std::mt19937& random) : voice(voice), pitch(pitch), random(random) {
    if (voice.wave != Wave::Pluck) return;
    // A plucked tone is noise going round in a ring, and the ring's length sets its pitch. That
    // length is fixed here, so slide and vibrato don't move it. The half sample taken off comes
    // back through the averaging in wave.
    const float period = std::max(2.0f, soundRate / hertz(pitch) - .5f);
    string.resize(std::size_t(period) + 3);
    between = period - std::floor(period);
    for (float& s : string) s = noise();
  }

  float step(float time) {
    float now = pitch + voice.slide * std::exp(-4 * time / voice.glide);
    if (voice.vibrato != 0)
      now += voice.vibrato * std::sin(tau * voice.rate * time) * std::min(1.0f, time * 4);
    if (voice.detune == 0) return wave(now, 0);
    // Two layers with phases of their own, one below and one above the pitch, beat slowly against
    // each other.
    return .6f * (wave(now - voice.detune / 100, 0) + wave(now + voice.detune / 100, 1));
  }

 private:
  static float hertz(float pitch) { return 440 * std::exp2((pitch - 69) / 12); }
  float noise() { return std::uniform_real_distribution<float>(-1, 1)(random); }

  float wave(float now, int layer) {
    // The share of a cycle that passes per sample, kept below half, where a tone would fold back
    // to a lower one.
    const float step = std::min(hertz(now) / soundRate, .45f);
    float& phase = phases[layer];
    phase += step;
    phase -= std::floor(phase);
    switch (voice.wave) {
      case Wave::Sine: {
        if (voice.fm == 0) return std::sin(tau * phase);
        // The bend fades with decay, so a bell starts bright and nears a plain sine.
        age += 1.0f / soundRate;
        modulator += step * voice.fm;
        modulator -= std::floor(modulator);
        return std::sin(tau * phase +
                        voice.depth * std::exp(-3 * age / voice.decay) * std::sin(tau * modulator));
      }
      case Wave::Triangle:
        return 4 * std::abs(phase - .5f) - 1;
      case Wave::Saw:
        return saw(phase, step);
      case Wave::Square:
        // Two saws half a cycle apart make a square with both jumps rounded: at phase .25 it is
        // -.5 - .5 = -1, at .75 it is .5 + .5 = 1.
        return saw(phase, step) - saw(phase < .5f ? phase + .5f : phase - .5f, step);
      case Wave::Noise:
        return noise();
      case Wave::Pluck:
        break;
    }
    // A plucked string: a burst that goes round and loses its edge.
    const std::size_t size = string.size();
    const auto ago = [&](std::size_t steps) { return string[(at + size - steps) % size]; };
    // Averages three neighbours about one period back. Their mean delay is floor(period) + between
    // + .5, which is soundRate / hertz for all but the highest pitches. The weights add up to
    // .996, so the string fades, its high tones first.
    const float out = .498f * ((1 - between) * ago(size - 3) + ago(size - 2) + between * ago(size - 1));
    string[at] = out;
    at = (at + 1) % size;
    return out;
  }

  const Voice& voice;
  float pitch, phases[2]{0, .37f}, modulator = 0, age = 0, between = 0;
  Samples string;
  std::size_t at = 0;
  std::mt19937& random;
};

void add(Samples& to, std::size_t at, float value) {
  // Grows by a quarter of a second at a time, so a buffer may end in silence; trim cuts that off
  // where there is no loop.
  if (at >= to.size()) to.resize(at + soundRate / 4, 0);
  to[at] += value;
}

void playNote(const Note& note, float beat, std::mt19937& random, Samples& out) {
  const Voice& voice = *note.voice;
  // beat is the seconds per beat here. The release comes on top of the note's own length and
  // overlaps what follows.
  const float held = note.beats * beat, full = held + voice.release;
  const auto start = std::size_t(note.beat * beat * soundRate), count = std::size_t(full * soundRate);
  Tone tone(voice, note.pitch, random);
  Filter filter;
  for (std::size_t i = 0; i < count; ++i) {
    const float time = float(i) / soundRate, level = envelope(voice, time, held);
    float value = tone.step(time);
    // With open at 2 and level at 1 a filter sits two octaves up, at 4 times its frequency, and it
    // comes down as the note fades.
    const float opened = std::exp2(voice.open * level);
    if (voice.low > 0) value = filter.step(value, voice.low * opened, voice.ring).low;
    if (voice.band > 0) value = filter.step(value, voice.band * opened, voice.ring).band;
    if (voice.high > 0) value = filter.step(value, voice.high * opened, voice.ring).high;
    add(out, start + i, value * level * voice.gain * note.loudness);
  }
}

// Lets a voice sing: three resonances of a throat for a, e, i, o, u (1 to 5).
void sing(int vowel, Samples& sound) {
  static constexpr float throat[5][3] = {
      {800, 1150, 2900}, {450, 1900, 2600}, {300, 2200, 3000}, {450, 800, 2830}, {325, 700, 2700}};
  // One filter for each resonance, as each remembers its own past. All three get the same input,
  // saved before value is overwritten.
  Filter filters[3];
  for (float& value : sound) {
    const float in = value;
    value = 0;
    for (int i = 0; i < 3; ++i)
      value += filters[i].step(in, throat[(vowel - 1) % 5][i], 9).band * (i == 0   ? 3.0f
                                                                          : i == 1 ? 1.8f
                                                                                   : .8f);
  }
}

void echo(float seconds, float repeat, Samples& sound) {
  const auto delay = std::size_t(seconds * soundRate);
  // Counts the delays until 1% is left: at a repeat of .35 that is about 4.4, and the sound grows
  // by as much.
  const float ends = std::log(.01f) / std::log(std::clamp(repeat, .01f, .9f));
  sound.resize(sound.size() + std::size_t(ends * float(delay)));
  // Going forward, the source already has its own echoes in it, so one pass makes the whole chain.
  for (std::size_t i = delay; i < sound.size(); ++i) sound[i] += repeat * sound[i - delay];
}

// A hall of four echoes that blur one another.
void hall(float amount, Samples& sound) {
  Samples wet(sound.size() + soundRate);
  // The delays are primes, so their echoes seldom fall together.
  for (const int delay : {653, 787, 877, 1013}) {
    Samples line(wet.size());
    float soft = 0;
    for (std::size_t i = 0; i < line.size(); ++i) {
      const float back = i >= std::size_t(delay) ? line[i - delay] : 0;
      // Softens what goes round, so high tones die sooner than low ones. The factor .8 below takes
      // a fifth off each round, which keeps the echo from building up.
      soft += .45f * (back - soft);
      line[i] = (i < sound.size() ? sound[i] : 0) + .8f * soft;
      if (i >= std::size_t(delay)) wet[i] += .25f * back;
    }
  }
  sound.resize(wet.size());
  for (std::size_t i = 0; i < wet.size(); ++i) sound[i] += amount * wet[i];
}

// What still sounds after the last beat is heard at the start of the next round.
void closeLoop(std::size_t length, Samples& sound) {
  if (sound.size() < length) sound.resize(length);
  // The remainder also folds a tail that is longer than one round.
  for (std::size_t i = length; i < sound.size(); ++i) sound[i % length] += sound[i];
  sound.resize(length);
}

void trim(Samples& sound) {
  while (!sound.empty() && std::abs(sound.back()) < .0008f) sound.pop_back();
  const std::size_t fade = std::min<std::size_t>(sound.size(), soundRate / 200);
  // The last sample gets the factor 0, and the fade takes 5 ms at most, so the end makes no click.
  for (std::size_t i = 0; i < fade; ++i) sound[sound.size() - 1 - i] *= float(i) / float(fade);
}

std::string readText(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

}  // namespace

std::vector<std::int16_t> renderSound(const std::string& text, const std::string& name, float semitones) {
  Recipe recipe = read(text, name);
  for (Note& note : recipe.notes) note.pitch += semitones;
  const float beat = 60 / recipe.tempo;
  float end = recipe.loop;
  for (const Note& note : recipe.notes) end = std::max(end, note.beat + note.beats);
  if (recipe.notes.empty()) throw std::runtime_error(name + ":1: plays no note");
  // Checked before any sample is made, so a mistyped beat can't ask for hours of sound.
  if (end * beat > longest) throw std::runtime_error(name + ":1: lasts longer than five minutes");

  // A fixed seed, so that a recipe gives the same noise each time it is rendered.
  std::mt19937 random(1);
  Samples all;
  // Voices are rendered apart, since vowel and echo belong to a single voice. Comparing addresses
  // finds its notes, as they point into this very map.
  for (const auto& [voiceName, voice] : recipe.voices) {
    Samples one;
    for (const Note& note : recipe.notes)
      if (note.voice == &voice) playNote(note, beat, random, one);
    if (voice.vowel > 0) sing(int(voice.vowel), one);
    if (voice.echo > 0) echo(voice.echo * beat, voice.repeat, one);
    if (all.size() < one.size()) all.resize(one.size());
    for (std::size_t i = 0; i < one.size(); ++i) all[i] += one[i];
  }
  // The hall comes before the loop is closed, so its tail is folded back to the start too.
  if (recipe.room > 0) hall(recipe.room, all);
  if (recipe.loop > 0) closeLoop(std::size_t(recipe.loop * beat * soundRate), all);

  // Above 0, so that silence isn't divided by 0.
  float peak = 1e-6f;
  // Scaling by the peak makes the voices' gains count relative to each other. After the curve
  // below, a sample at half the peak stands at about .68 and the peak at 1.
  for (const float value : all) peak = std::max(peak, std::abs(value));
  // Pressing the peaks a little lets the rest be heard on a small speaker.
  for (float& value : all) value = std::tanh(1.4f * value / peak) / std::tanh(1.4f);
  // A loop keeps its exact length, or each round would drift off the beat.
  if (recipe.loop == 0) trim(all);
  std::vector<std::int16_t> samples(all.size());
  // A volume of 1 reaches 32767, the top of the range; a greater one would no longer fit.
  std::transform(all.begin(), all.end(), samples.begin(),
                 [&](float value) { return std::int16_t(std::lround(value * recipe.volume * 32767)); });
  return samples;
}

std::vector<std::int16_t> Sound::render() const {
  return renderSound(readText(recipe), recipe.string(), semitones);
}

std::map<std::string, Sound> findSounds(const std::filesystem::path& folder) {
  std::map<std::string, Sound> found;
  const auto put = [&](const std::string& name, const Sound& sound) {
    // emplace leaves an existing entry as it is, so a second recipe for a name is reported with
    // both files and doesn't replace the first.
    if (const auto [known, fresh] = found.emplace(name, sound); !fresh)
      throw std::runtime_error(sound.recipe.string() + ": " + name + " is also in " +
                               known->second.recipe.string());
  };
  for (const auto& entry : std::filesystem::directory_iterator(folder)) {
    const auto& file = entry.path();
    if (file.extension() != ".snd") continue;
    put(file.stem(), {file});
    // Each recipe is read in full to learn its other names, so a mistake in one of them shows up
    // here. The loop binds to a member of the unnamed Recipe, which keeps it alive until the end.
    for (const auto& [name, semitones] : read(readText(file), file).also) put(name, {file, semitones});
  }
  return found;
}

std::map<std::string, Sound> soundsOf(const std::filesystem::path& folder, const std::string& machine,
                                      std::map<std::string, Sound> shared) {
  std::map<std::string, Sound> known;
  if (!machine.empty() && std::filesystem::exists(folder / machine)) known = findSounds(folder / machine);
  // merge takes over just the names that are still free, so a machine's own sound wins over a
  // shared one.
  known.merge(shared);
  return known;
}

std::string oggFile(const std::vector<std::int16_t>& samples) {
  constexpr std::size_t step = 1024;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state sound;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_info_init(&info);
  vorbis_comment_init(&comment);
  if (vorbis_encode_init_vbr(&info, 1, soundRate, .5f) != 0)
    throw std::runtime_error("no sound can be packed");
  vorbis_analysis_init(&sound, &info);
  vorbis_block_init(&sound, &block);
  ogg_stream_init(&stream, 1);

  std::string file;
  const auto flush = [&] {
    for (ogg_page page; ogg_stream_flush(&stream, &page);) {
      file.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len));
      file.append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
    }
  };
  ogg_packet head[3];
  vorbis_analysis_headerout(&sound, &comment, &head[0], &head[1], &head[2]);
  for (ogg_packet& packet : head) ogg_stream_packetin(&stream, &packet);
  // Ogg Vorbis wants the audio to begin on a fresh page, so the headers are flushed by themselves.
  flush();
  // For 2500 samples the steps hold 1024, 1024, 452 and 0. Writing 0 tells the encoder that the
  // sound is over; without samples that step is the only one.
  for (std::size_t at = 0; at < samples.size() + step; at += step) {  // a last step of nothing ends it
    const std::size_t count = at < samples.size() ? std::min(step, samples.size() - at) : 0;
    float* const to = vorbis_analysis_buffer(&sound, int(step))[0];
    for (std::size_t i = 0; i < count; ++i) to[i] = float(samples[at + i]) / 32768;
    vorbis_analysis_wrote(&sound, int(count));
    // One step of input may complete no block or several, so all that are ready are taken out
    // before more is written.
    while (vorbis_analysis_blockout(&sound, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&sound, &packet);)
        ogg_stream_packetin(&stream, &packet);
    }
  }
  flush();

  // info goes last, since the encoder's state refers to it.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&sound);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return file;
}

}  // namespace tessarine
