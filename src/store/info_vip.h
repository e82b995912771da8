#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Static.h"

namespace tessarine {

// What one VIP level grants; the prot_ values are whole percents.
struct data_info_vip {
  int lv = 0;
  std::uint64_t point = 0;  // from this level to the next; 0 = the top
  std::uint64_t coin_lv_up = 0;
  int prot_coin_bonus = 0, prot_vip_bonus = 0;
  float price = 0;
  int prot_lv_up_coin_bonus = 0, prot_daily_bonus = 0, prot_daily_stamp = 0, prot_time_bonus = 0,
      prot_shop_bonus = 0, prot_fb_share_bonus = 0, prot_friend_bonus = 0;
};

// The VIP table; the index is the level. Every sign-in replaces it.
class info_vip {
 public:
  static void Parsing(const std::string& data);  // throws when the text is not such a table
  static const data_info_vip& row(int lv);       // the nearest one there is
  static const data_info_vip& row();             // of the player's level
  static int GetVipLv();
  static std::uint64_t GetVipExp();
  static std::uint64_t GetVipExpGoal();
  static std::uint64_t GetAddVipPoint(std::uint64_t pnt);
  static std::uint64_t GetShareBonusCoin();
  static std::uint64_t GetProtShareBonus();
  static std::uint64_t GetProtFriendBonus();
  static std::uint64_t GetProtCoinBonus();
  static bool IsTopLv();
  static bool IsTopLv(int lv);

  static inline engine::Static<int> total_lv{0};
  static inline engine::Static<std::vector<data_info_vip>> info;
};

// base + base x percent / 100, the remainder dropped.
std::uint64_t withPercent(std::uint64_t base, int percent);

}  // namespace tessarine
