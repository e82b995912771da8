#pragma once
#include <cstdint>

#include "engine/Draw.h"

namespace tessarine {

// One product row of the store popup.
struct info_store_item {
  int prot_vip = 0, prot_event = 0, prot_rebuy = 0, prot_total = 0;  // percent
  std::uint64_t add_point_vip = 0;
  engine::Ref<engine::Object> obj, obj_select, obj_no_select;
  engine::Ref<engine::Text> gradient;  // the price, which has one while the row is selected

  void Look(const engine::Object& look);  // where its marks and its price are
  void Select(bool is_select) const;
};

}  // namespace tessarine
