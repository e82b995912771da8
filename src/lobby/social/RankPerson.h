#pragma once
#include "lobby/social/Person.h"

namespace tessarine {

// A row of a ranking. The first three have their trophies.
class RankPerson : public Person {
 public:
  void Chip(std::uint64_t coins) override;
  void Count(std::uint64_t number);  // the same without coins
  void Rank(int place) override;     // 0 = too far behind to be counted
  void SetNickName(const std::string& text) override;

  std::string path = "Rank";  // the part of the row that is shown and filled
};

}  // namespace tessarine
