/*
 * Fills the squares of a day card, either with amounts or with marks, counting days from 0 at the
 * first square.
 */
#include "rewards/popups/DayCoins.h"

#include "foundation/Util.h"
#include "store/info_vip.h"

namespace tessarine {

void writeDays(const std::vector<engine::Ref<engine::Text>>& squares, const std::vector<std::uint64_t>& coins,
               int extraPercent) {
  // The shorter list ends the loop: five squares and seven amounts write five.
  for (std::size_t day = 0; day < std::min(squares.size(), coins.size()); ++day) {
    squares[day]->set(Util::AddComma(withPercent(coins[day], extraPercent)));
  }
}

void stampDays(const std::vector<engine::Ref<engine::Text>>& squares, int count) {
  for (int day = 0; day < static_cast<int>(squares.size()); ++day) {
    squares[day]->find("Mark")->setActive(day < count);
  }
}

}  // namespace tessarine
