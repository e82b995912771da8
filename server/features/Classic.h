#pragma once

#include "../Dealer.h"

// A classic machine: three reels on which symbols and blanks take turns. The middle row pays for three
// alike, and for three of a mix; what has a pay for one or two pays for these as well, some on every row.
class Classic : public Dealer {
 public:
  explicit Classic(const Machine& machine);
  std::vector<std::string> words() const override;  // also what pays alone, by its name

 protected:
  Window deal(Random& random, bool free) const override;
  Deal judge(const Window& window, Play& play) override;
  Window windowFor(const std::string& outcome, Random& random) override;

  Coins rowPays(const Window& row) const;        // all three together
  Coins singlesPay(const Window& window) const;  // each by itself

 private:
  std::vector<std::vector<double>> chancesOf_;  // by reel
};
