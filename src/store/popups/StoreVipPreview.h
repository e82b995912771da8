#pragma once
#include <cstdint>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "store/info_store_item.h"

namespace tessarine {

// The store's VIP gauge: where the points of the selected product would lead. The line below it tells those
// points first, then each bonus that is in the product's coins.
class StoreVipPreview {
 public:
  explicit StoreVipPreview(const engine::Object& gauge);
  void select(const info_store_item& row);
  // The line rests unless both tabs have a selection with a bonus.
  void step(const info_store_item* showing, const info_store_item* other);

 private:
  enum ModeVipLv { MODE_VIP_LV_NORMAL, MODE_VIP_LV_SCALE, MODE_VIP_LV_STAND, MODE_VIP_LV_RESTORE };
  enum ModeProt { MODE_PROT_HIDE, MODE_PROT_APPEAR, MODE_PROT_SHOW, MODE_PROT_DISAPPEAR };

  void ApplyVip(std::uint64_t points);
  void SetModeVipLv(ModeVipLv m);
  void ProcVipLvUp();
  void showLevelUp();
  void SetModeProt(ModeProt m);
  void ProcLineInfo(const info_store_item& row);
  void rest();
  void SetProtText(const info_store_item& row);

  ModeVipLv mode_vip_lv = MODE_VIP_LV_NORMAL;
  ModeProt mode_prot = MODE_PROT_HIDE;
  float time_vip_lv = 0, time_prot = 0;
  int idx_bomb = 0;
  int pos_prot = -1;  // the bonus that the line tells; -1: the points

  engine::Ref<engine::Animator> ani_vip_lv;
  engine::Ref<engine::Object> tf_scale, obj_eff_bomb[2];
  engine::Ref<engine::Text> txt_vip_lv, txt_prot_plus_info;
  engine::Ref<engine::Image> gage_normal, gage_plus_1;
};

}  // namespace tessarine
