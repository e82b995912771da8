#pragma once
#include <span>

#include "engine/Scene.h"

#include "store/info_vip.h"

namespace tessarine {

// One line of what a VIP level grants.
struct VipBenefit {
  const char* text;   // the object that shows it
  const char* words;  // before the percent
  int data_info_vip::*percent;
};

void showBenefits(const engine::Object& board, const data_info_vip& level,
                  std::span<const VipBenefit> benefits);

}  // namespace tessarine
