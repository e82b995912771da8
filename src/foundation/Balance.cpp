/*
 * Works out the player's coins from the server's figure and what is still owed to him. take()
 * keeps that figure in latest for takeLate(); owe() raises byPopups, pay() and payUnseen() lower
 * it, and less() stops each subtraction at 0 instead of wrapping.
 */
#include "foundation/Balance.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"

namespace tessarine {

void Balance::take(std::uint64_t servers, std::uint64_t given) {
  if (servers < given) return;  // it names no balance: one would hold these coins
  latest = servers;
  myInfo().Chip(less(servers, given + owed()));
  ProcUtil::LowerCredits();
}

// With latest at 1,000 and 200 brought, 1,200 is taken as it is. Another figure is dropped and
// 1,000 applied again.
void Balance::takeLate(std::uint64_t servers, std::uint64_t brought) {
  take(servers == *latest + brought ? servers : *latest);
}

void Balance::owe(std::uint64_t coins) {
  byPopups += coins;
}

void Balance::pay(std::uint64_t coins) {
  byPopups = less(byPopups, coins);
  ProcUtil::AddChip(coins);
}

void Balance::payUnseen(std::uint64_t coins) {
  byPopups = less(byPopups, coins);
  // Off only while Chip() is set below; the old value is put back afterwards.
  const bool counts = std::exchange(*info_game::is_direct_coin, false);
  myInfo().Chip(myInfo().Chip() + coins);
  myInfo().OldChip += coins;  // no win that a machine would count up
  info_game::is_direct_coin = counts;
}

std::uint64_t Balance::owed() {
  return *byPopups + *info_game::lv_up_get_coin + *info_game::vip_lv_up_get_coin;
}

void Balance::forget() {
  byPopups = info_game::lv_up_get_coin = info_game::vip_lv_up_get_coin = 0;
  info_game::lv_up_now = info_game::vip_lv_up_now = false;
}

}  // namespace tessarine
