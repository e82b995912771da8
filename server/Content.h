#pragma once

#include <filesystem>

#include "Game.h"

// The files of the content server: what the packer has written, and lists made from what is there where it
// has written none.
class Content {
 public:
  Content(std::filesystem::path folder, std::filesystem::path source, const Game& game);
  Reply file(const std::string& path) const;

 private:
  std::string generate(const std::string& path) const;  // empty: no such list
  Json packages() const;
  Json pictures() const;

  std::filesystem::path folder_, source_;
  const Game& game_;
};
