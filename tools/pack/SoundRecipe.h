#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/Sound.h"

namespace tessarine {

constexpr int soundRate = engine::soundRate;

// Plays a recipe (content/README.md shows how they are written) into samples. Music with a loop ends
// where it begins. A mistake throws std::runtime_error that begins "name:line: ".
std::vector<std::int16_t> renderSound(const std::string& recipe, const std::string& name,
                                      float semitones = 0);

struct Sound {
  std::filesystem::path recipe;
  float semitones = 0;  // one recipe serves a row of sounds that climb

  std::vector<std::int16_t> render() const;
};

// Every sound that the recipes of one folder serve, by name.
std::map<std::string, Sound> findSounds(const std::filesystem::path& folder);

// What one machine hears: its own sounds go before those of the same name that all share.
std::map<std::string, Sound> soundsOf(const std::filesystem::path& folder, const std::string& machine,
                                      std::map<std::string, Sound> shared);

std::string oggFile(const std::vector<std::int16_t>& samples);  // as the engine reads it

}  // namespace tessarine
