#pragma once
#include <cstdint>
#include <string>

namespace tessarine {

// One product of the store.
class Item {
 public:
  std::string ToString() const;

  int Id = 0;
  std::string Name;
  int Type = 0;
  std::string ProductID;  // of the billing service
  float LocalPrice = 0, Price = 0, BasePrice = 0;
  std::uint64_t BaseChip = 0;  // coins before the bonus
  std::uint64_t RealChip = 0;  // coins granted
  int Percent = 0;
  std::uint64_t VipExp = 0;
  std::int64_t DealStartTime = 0, DealEndTime = 0;
  int Increase = 0;
  std::string PriceString;
  std::uint64_t AddDayChip = 0;  // more coins, paid each day
  int AddDayCount = 0;
  int Multiple = 0;
  int DealShopIndex = 0;
  int Tag = 0;
};

}  // namespace tessarine
