#pragma once

#include "Classic.h"

// A classic machine whose free games have no number: a symbol in the middle of the last reel wins them, and
// they end by what lies in the middle row: here so many wilds. More wilds come there than in the base game.
class Endless : public Classic {
 public:
  using Classic::Classic;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  virtual bool isOver(const Window& row, Play& play) const;

  const Json& free_ = machine_.data.at("free");
};
