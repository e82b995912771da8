#pragma once
#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

// The lobby's top bar: buy coins or the event shop, and a badge that pulses when the shop has a gift.
class ProcLobbyTop {
 public:
  static void Init();
  static void Process();
  static void Close();
  static void ApplyShopBounus();
  static void Toggle();

 private:
  static inline engine::Static<engine::Ref<engine::Object>> tf_top, ShopButton, EventShopButton,
      obj_shop_bonus;
  static inline engine::Static<bool> is_shop_bonus{false};   // the badge is shown
  static inline engine::Static<bool> is_scale_bonus{false};  // at its larger size
  static inline engine::Static<float> time_shop_bonus{0.0f}, time_delay{0.0f};
};

}  // namespace tessarine
