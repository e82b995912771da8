/*
 * Shows the coins of the time bonus with the most it can bring, in a VIP or a plain layout, and
 * pays them on the first tap. A second later it returns to the free coins.
 */
#include "rewards/popups/ChipBonus.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcTimer.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "rewards/WayBack.h"
#include "store/info_vip.h"

namespace tessarine {

void ChipBonus::Init(const engine::Arguments& val) {
  coins = WaitingCoins(val.at(0));
  // The VIP amount just picks the layout; its size is not shown. A missing or zero second argument
  // means the plain one.
  const bool isVip = val.size() > 1 && val[1].as<std::uint64_t>() != 0;
  find("vip_on")->setActive(isVip);
  find("vip_off")->setActive(!isVip);
  write(object(), "Coin_TEXT", Util::AddComma(coins.sum()));
  write(object(), isVip ? "vip_on/txt_up_coin" : "vip_off/txt_up_coin",
        "Up to " + Util::AddComma(myInfo().GetTimeBonusMax()) + " Coins");
  if (!isVip) return;
  write(object(), "vip_on/txt_vip_bonus",
        fmt::format("VIP{} Benefits(+{}%)", myInfo().vip_lv, info_vip::row().prot_time_bonus));
}

void ChipBonus::started() {
  ProcUtil::PlayShowPopup();
}

void ChipBonus::OnClickButton() {
  if (std::exchange(is_click, true)) return;
  ProcUtil::PlayButtonSound();
  find("BTN/Click_Check")->get<engine::Image>()->takesTaps = false;
  coins.pay(*find("coin_gift"));
  // The popup may have gone when the timer fires, hence the Ref tested inside.
  ProcTimer::RegistTimer(1, [popup = engine::Ref(this)](engine::Value) {
    if (popup) backToFreeCoins();
  });
}

static const engine::Class<ChipBonus, CustomPopup> declared("ChipBonus", [](auto& c) {
  c.method("OnClickButton", &ChipBonus::OnClickButton);
});

}  // namespace tessarine
