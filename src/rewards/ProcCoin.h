#pragma once
#include <array>
#include <vector>

#include "engine/Draw.h"
#include "engine/Static.h"

namespace tessarine {

// Bursts of coins that fly from a reward to the balance. All coins are made once at start-up.
class ProcCoin {
 public:
  static constexpr int MAXIMUM_DIRECTION = 4, MAXIMUM_COIN = 25;

  static void Init();
  static void Process();
  // From the marker's children "pos_start", "pos_mid_1", "pos_mid_2", "pos_end", as places in the coin layer.
  static void Insert(const engine::Object& marker);
  static void Insert(engine::Vec3 start, engine::Vec3 end);

 private:
  using Curve = std::array<engine::Vec3, 4>;
  struct info_obj_coin {
    bool is_process = false;
    int pnt = 0;  // frame of its turn
    float time = 0, time_frame = 0;
    engine::Ref<engine::Object> go;
    engine::Ref<engine::Image> img;
    Curve curve{};
  };
  struct info_obj_proc_coin {
    bool is_process = false;
    int pnt = 0;  // coins launched
    float time = 0, next_time = 0;
    std::vector<info_obj_coin> coins;
    Curve curve{};
    engine::Ref<engine::Object> obj_effect, tf_eff_start, tf_eff_end;
  };
  static void start(const Curve& curve);
  static void ProcessOne(info_obj_proc_coin& slot);
  static void launch(info_obj_proc_coin& slot);
  static engine::Vec3 CalcPosition(const Curve& curve, float t);

  static inline engine::Static<std::vector<info_obj_proc_coin>> objs;
  static inline engine::Static<engine::Ref<engine::Object>> tf_show, tf_hide;
  static inline engine::Static<std::array<engine::Picture, 9>> spr_coins;
};

}  // namespace tessarine
