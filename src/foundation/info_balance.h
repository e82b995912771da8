#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/Static.h"

namespace tessarine {

// What the operators tell running clients through a file on the content server: maintenance windows,
// forced versions, product ids, hidden machines. The title reads it before it signs in.
class info_balance {
  template <class T>
  using Static = engine::Static<T>;

 public:
  static bool Init(
      const std::string& json_str);  // true: this version must use the beta server; throws JsonError
  static void Clear();
  static bool IsPreventLvUp(int lv);
  static bool IsPreventWinShare(int win);  // the win kind minus 3

  static inline Static<bool> is_load{false};
  static inline Static<std::vector<std::string>>
      arrServerCheck;  // start, end, two parts of the notice; or empty
  static inline Static<std::string> ForceiOS, ForceAndroid, ForceCanvas;
  static inline Static<std::vector<std::vector<std::string>>> arrProductIds;  // rows of ten
  static inline Static<std::vector<int>> prevent_feed_lv_up, prevent_win_share;
  static inline Static<std::string> attribution_ads_event_name, attribution_ads_event_name_bk;
  static inline Static<std::array<bool, 3>> info_freebies;
  static inline Static<float> freebies_x{0.0f}, freebies_y{-277.0f};
  static inline Static<std::vector<float>> touch_ys;  // by machine number minus 1
  static inline Static<std::vector<int>> jr_idx_machine;
  static inline Static<std::vector<std::array<float, 4>>> jr_pos_images;
  static inline Static<std::string> event_sound_name;
  static inline Static<std::string> s_strHideSlotIndex, s_strDeleteSlotIndex, s_strHideSlotDay;
  static inline Static<std::string> s_strShopStopDay, s_strAppStopDay;
};

}  // namespace tessarine
