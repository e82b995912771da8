/*
 * Picks one offer, shows its coins, VIP points and price, and runs the popup step by step until
 * its closing is over. Init chooses the offer and returns a closure that owns the panel. A
 * purchase lowers high_idx, which caps what later calls of Init can choose.
 */
#include "store/popups/PopupNewSlotSale.h"

#include <fmt/format.h>

#include "engine/Clock.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "shell/PopupClosing.h"
#include "store/BuyGate.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// The dearest that the player has paid before, but none above the last one that he was offered.
int choose() {
  const ItemList& items = shopInfo().GetNewSlotShopItemList();
  // The last match wins, so the list should run from cheap to dear. With prices 5, 10 and 20 and a
  // highest payment of 12 this gives 1; with no match it stays 0.
  int idx = 0;
  for (std::size_t i = 0; i < items.size(); ++i) {
    if (items[i]->LocalPrice <= myInfo().price_max_purchase) idx = static_cast<int>(i);
  }
  return std::min(idx, *PopupNewSlotSale::high_idx);
}

class NewSlotSale : public std::enable_shared_from_this<NewSlotSale> {
 public:
  explicit NewSlotSale(int idx)
      : idx_(idx),
        item_(shopInfo().GetNewSlotShopItemList().at(idx)),
        closing_(ProcPopup::go_current->get<engine::Animator>(), "Event_sale_close") {
    showCoins();
    const engine::Object& popup = **ProcPopup::go_current;
    write(popup, "Vip/txt_vip", "+" + Util::AddComma(info_vip::GetAddVipPoint(item_->VipExp)));
    write(popup, "btn_Buy/txt_price", fmt::format("${} <size=36>USD</size>", item_->LocalPrice));
  }

  bool step() {
    if (ProcUtil::IsEscape()) closing_.begin();
    if (closing_.began()) return closing_.over();
    if (engine::Clock::newSecond()) showCoins();  // a sale or the rebuy bonus may have ended
    if (gate_.busy()) return false;
    if (*ProcInput::nameButton == "Buy") buy();
    if (*ProcInput::nameButton == "Close") closing_.press();
    return false;
  }

 private:
  void showCoins() const {
    write(**ProcPopup::go_current, "Coins/txt_get_coin", Util::AddComma(PopupNewSlotSale::GetCoin(idx_)));
  }
  void buy() {
    gate_.buy(
        item_,
        [self = weak_from_this(), idx = idx_](const WebPurchase::Response&) {
          Debug::Log("NewSlotSale OnPurchaseSuccess");
          // The answer may come after the popup has gone: the cap is lowered in any case, while
          // closing needs the popup. After offer 3 the next is at most 2.
          PopupNewSlotSale::high_idx = std::max(0, idx - 1);
          if (const auto popup = self.lock()) popup->closing_.begin();
        },
        [](const std::string& why) { Debug::Log("NewSlotSale OnPurchaseFailed - " + why); });
  }

  int idx_;
  ItemPtr item_;
  PopupClosing closing_;
  BuyGate gate_;
};

}  // namespace

int PopupNewSlotSale::GetExtra(int idx) {
  const ItemList& store = shopInfo().GetCoinItemList();
  // The ordinary coin product at the same position lends its percent; past the end of that list it
  // is 0.
  const int event = idx < static_cast<int>(store.size()) ? store[idx]->Percent : 0;
  return info_vip::row().prot_coin_bonus + event + myInfo().GetRebuyProt();
}

std::uint64_t PopupNewSlotSale::GetCoin(int idx) {
  const Item& item = *shopInfo().GetNewSlotShopItemList().at(idx);
  // The percents compound: 1000 coins with 20 extra and an item Percent of 50 become 1200, then
  // 1800, not 1700.
  return withPercent(withPercent(item.BaseChip, GetExtra(idx)), item.Percent);
}

ProcPopup::Done PopupNewSlotSale::Init() {
  if (shopInfo().GetNewSlotShopItemList().empty()) return nullptr;
  // Storing the choice keeps the cap from rising here, as choose never exceeds it.
  high_idx = choose();
  ProcUtil::PlayShowPopup();
  return [sale = std::make_shared<NewSlotSale>(high_idx)] { return sale->step(); };
}

}  // namespace tessarine
