#pragma once
#include <cstdint>
#include <string>

#include "engine/Static.h"

namespace tessarine {

// Game-wide flags and counters.
class info_game {
  template <class T>
  using Static = engine::Static<T>;

 public:
  static void SetSlotInfo();       // a new lobby visit: forget what the last machine visit counted
  static void SetLevelUpBefore();  // before a spin or deal answer is applied
  static void SetLevelUp(std::uint64_t coin);
  static void SetVipLevelUpBefore();  // before a purchase answer is applied
  static void SetVipLevelUp(std::uint64_t coin);

  static inline Static<bool> is_full{false};
  static inline Static<bool> is_first_play{false};
  static inline Static<bool> is_direct_coin{true};  // balance changes in the lobby count up in the top bar
  static inline Static<bool> is_exit{false};        // the app closes at the end of this frame
  static inline Static<bool> is_303{false};         // the server knows no account for the social id
  static inline Static<std::string> start_time;
  static inline Static<bool> is_enter{false};
  static inline Static<bool> is_developper{false};
  static inline Static<bool> is_force_beta{false};
  static inline Static<int> select_slot{0};  // machine chosen in the lobby; -1 = none
  static inline Static<bool> is_disconnect{false};
  static inline Static<bool> is_server_down{false};
  static inline Static<bool> lv_up_now{false};  // a level-up waits for its popup
  static inline Static<std::uint64_t> lv_up_get_coin{0};
  static inline Static<std::uint64_t> lv_up_get_vip_point{0};
  static inline Static<bool> vip_lv_up_now{false};
  static inline Static<std::uint64_t> vip_lv_up_get_coin{0};
  static inline Static<int> prev_lv{0};
  static inline Static<int> prev_vip_lv{0};
  static inline Static<std::uint64_t> prev_vip_exp{0};
  static inline Static<int> num_slot_spin{0};  // spins answered in this machine visit
  static inline Static<bool> is_slot_enter{false};
  static inline Static<bool> is_slot_buy{false};
  static inline Static<bool> is_share{true};
  static inline Static<int> num_spin_product_popup{0};
  static inline Static<int> num_win_share{0};
  static inline Static<int> num_count_share{0};
  static inline Static<std::string> version_share_update{"0.0.0"};
  static inline Static<bool> is_sharing{false};
  static inline Static<bool> is_offer{false};
  static inline Static<bool> is_recoup{false};
  static inline Static<int> watch_ad_type{0};
  static inline Static<bool> is_recoup_out{false};
  static inline Static<bool> first_contact{false};
  static inline Static<std::string> jr_rush_url;
  static inline Static<int> jr_rush_port{0};
  static inline Static<bool> is_jackpot_rush{false};
  static inline Static<std::uint64_t> chip_jackpot_rush{0};
  static inline Static<bool> is_freebies{false};
  static inline Static<std::string> freebies_id;
  static inline Static<bool> is_store_offer{false};
  static inline Static<bool> is_show_ad{false};
  static inline Static<bool> is_check_permission_friend{false};
  static inline Static<bool> is_permission_friend{false};
};

}  // namespace tessarine
