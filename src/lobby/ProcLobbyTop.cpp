/*
 * Swaps the lobby's two shop buttons and pulses the gift badge. Init has to run first, because it
 * finds the objects that the other methods use. Process then sets the buttons on each call and
 * lets ApplyShopBounus look at the badge every 0.2 seconds.
 */
#include "lobby/ProcLobbyTop.h"

#include "engine/Clock.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_obj.h"

namespace tessarine {

constexpr float check = 0.2f;              // seconds between two looks at the badge
constexpr float delay = 3.0f - check / 2;  // fifteen good checks

void ProcLobbyTop::Init() {
  tf_top = *info_obj::pn_lobbytop;
  tf_top->setActive(true);
  ShopButton = tf_top->find("Btn/Btn_Buycoins");
  EventShopButton = tf_top->find("Btn/Btn_EventShop");
  EventShopButton->setActive(false);
  tf_top->find("Btn/Btn_sp_offer")->setActive(false);
  obj_shop_bonus = tf_top->find("btn_ShopBonus");
  obj_shop_bonus->setActive(false);
  time_delay = time_shop_bonus = 0.0f;
  is_shop_bonus = is_scale_bonus = false;
  ApplyShopBounus();
}

void ProcLobbyTop::Process() {
  time_shop_bonus += engine::Clock::delta();
  if (*time_shop_bonus >= check) {
    time_shop_bonus -= check;
    ApplyShopBounus();
  }
  const bool event = myInfo().DealShopOpen();
  EventShopButton->setActive(event);
  ShopButton->setActive(!event);
}

void ProcLobbyTop::Close() {
  tf_top->setActive(false);
}

void ProcLobbyTop::ApplyShopBounus() {
  const auto hourly = tf_top->find("Bonus/BonusHour");
  const bool isDue = ProcUtil::GetUnixTimeUtc() >= myInfo().time_bonus_shop && !(hourly && hourly->active());
  // A shown badge changes its size at each look, which makes the pulse, and goes at the first look
  // that finds no gift due.
  if (is_shop_bonus) {
    Toggle();
    if (isDue) return;
    obj_shop_bonus->setActive(false);
    is_shop_bonus = false;
    time_delay = 0;
  } else if (isDue) {
    time_delay += check;
    if (*time_delay < delay) return;
    is_shop_bonus = true;
    Toggle();
    obj_shop_bonus->setActive(true);
  }
}

void ProcLobbyTop::Toggle() {
  is_scale_bonus = !*is_scale_bonus;
  obj_shop_bonus->setScale(is_scale_bonus ? 1.05f : 1.0f);
}

}  // namespace tessarine
