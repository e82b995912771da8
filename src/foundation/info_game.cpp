/*
 * Remembers the player's level and VIP standing before a server answer is applied, and afterwards
 * records what a level-up brought. Each Before call must run while myInfo() still holds the old
 * values, and its partner once it holds the new ones. While a level-up is pending,
 * SetLevelUpBefore and SetLevelUp change nothing, so its figures survive further answers.
 */
#include "foundation/info_game.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Points from one standing to a later one, over the level boundaries between them.
std::uint64_t vipPoints(int fromLevel, std::uint64_t fromPoints, int toLevel, std::uint64_t toPoints) {
  if (toLevel <= fromLevel) return toPoints > fromPoints ? toPoints - fromPoints : 0;
  const std::uint64_t first = info_vip::row(fromLevel).point;
  // From level 2 with 30 of 100 points to level 4 with 20, where level 3 takes 200: 70 + 20 + 200
  // = 290.
  std::uint64_t sum = (first > fromPoints ? first - fromPoints : 0) + toPoints;
  for (int level = fromLevel + 1; level < toLevel; ++level) sum += info_vip::row(level).point;
  return sum;
}

}  // namespace

void info_game::SetSlotInfo() {
  num_slot_spin = 0;
  is_slot_buy = false;
  is_slot_enter = false;
}

void info_game::SetLevelUpBefore() {
  Debug::Log("SetLevelUpBefore");
  if (lv_up_now) return;
  prev_lv = myInfo().Level;
  if (vip_lv_up_now) return;
  prev_vip_lv = myInfo().vip_lv;
  prev_vip_exp = myInfo().vip_exp;
}

void info_game::SetLevelUp(std::uint64_t coin) {
  if (lv_up_now) return;
  Debug::LogFormat("SetLevelUp - {}", coin);
  lv_up_now = true;
  lv_up_get_coin = coin;
  lv_up_get_vip_point = vipPoints(prev_vip_lv, prev_vip_exp, myInfo().vip_lv, myInfo().vip_exp);
}

void info_game::SetVipLevelUpBefore() {
  Debug::Log("SetVipLevelUpBefore");
  vip_lv_up_now = false;
  prev_vip_lv = myInfo().vip_lv;
  vip_lv_up_get_coin = 0;
}

void info_game::SetVipLevelUp(std::uint64_t coin) {
  Debug::LogFormat("SetVipLevelUp - {}", coin);
  if (coin != 0) vip_lv_up_now = true;
  vip_lv_up_get_coin = coin;
}

}  // namespace tessarine
