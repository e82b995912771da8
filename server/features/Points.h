#pragma once

#include "Classic.h"

// A classic machine with symbols worth points, which add up to jackpots on the middle row.
class Points : public Classic {
 public:
  using Classic::Classic;

 protected:
  Deal judge(const Window& window, Play& play) override;
  Window windowFor(const std::string& outcome, Random& random) override;
};
