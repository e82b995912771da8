#pragma once

#include "../Dealer.h"

// A classic machine: the middle row pays for three alike, and for three of a mix. What has a pay for one or
// two pays for these as well, some on every row. Features of a machine are a class below it.
class Classic : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override;  // also what pays alone, by its name

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

  Window middleRow(const Window& window) const;
  virtual Coins rowPays(const Window& row) const;  // all three together
  Coins singlesPay(const Window& window) const;    // each by itself
  Coins runPays(int symbol, int count) const;      // so many of it
};
