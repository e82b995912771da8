/*
 * Offers one product from the VIP list and compares it with the regular coin product at the same
 * index. The product and its texts are worked out in the constructor and again each second, since
 * the prices and bonuses behind them can change while the popup is open. Process handles the
 * buttons, the purchase gate and, in slot mode, a timed closing. If no matching pair is found at
 * the start, Init hides the popup and ends it on its first step.
 */
#include "store/popups/PopupVipSale.h"

#include <fmt/format.h>

#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_obj.h"
#include "shell/PopupClosing.h"
#include "store/BuyGate.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Held by shared_ptr so that the purchase callback can keep a weak pointer to it.
class VipSale : public std::enable_shared_from_this<VipSale> {
 public:
  VipSale()
      : popup_(*ProcPopup::go_current),
        btn_purchase(popup_->find("btn_Purchase")->get<engine::Button>()),
        closing_(popup_->get<engine::ClipPlayer>()) {
    offer();
  }
  // Both pointers stay null if the VIP list is empty, and regular_ stays null if the regular list
  // is too short for the chosen index. fill needs both of them.
  bool isOpen() const { return vip_item && regular_; }

  bool Process() {
    if (ProcUtil::IsEscape()) closing_.begin();
    // From here on nothing but the closing goes on: no new offer, timer or button.
    if (closing_.began()) return closing_.over();
    if (engine::Clock::newSecond()) offer();  // a sale or the rebuy bonus may have ended
    btn_purchase->interactable = !gate_.busy();
    const std::string& button = *ProcInput::nameButton;
    // time_ grows only in slot mode, because the first test cuts off the second elsewhere. When
    // the limit is reached, the closing takes precedence over a button of the same step.
    if (*ProcMode::mode == Def::MODE_SLOT && (time_ += engine::Clock::delta()) >= Def::TIME_SLOT_WAIT_CLOSE) {
      closing_.press();
    } else if (button == "Purchase") {
      buy();
    } else if (button == "Close") {
      closing_.press();
    }
    return false;
  }

 private:
  void offer() {
    SetPurchaseItem();
    if (isOpen()) fill();
  }
  void SetPurchaseItem() {
    ShopInfo& shop = shopInfo();
    const ItemList& offers = shop.GetVipShopItemList();
    const ItemList& regular = shop.GetCoinItemList();
    if (offers.empty()) return;
    // Takes the first product that costs at least the player's highest purchase. The search stops
    // before the last product, so that one is the fallback and wanted can always be dereferenced.
    // With prices 5, 20 and 50, a maximum of 10 picks 20, and a maximum of 90 picks 50. The list
    // must not be empty, which the return above ensures.
    const auto wanted = std::find_if(offers.begin(), offers.end() - 1, [](const ItemPtr& item) {
      return item->LocalPrice >= myInfo().price_max_purchase;
    });
    vip_item = *wanted;
    const auto item_idx = static_cast<std::size_t>(wanted - offers.begin());
    if (item_idx < regular.size()) regular_ = regular[item_idx];
  }

  void fill() {
    // The three percentages are added up before they are applied: 20, 10 and 5 make 35. The VIP
    // product's own percentage then goes on top of that result.
    const int bonus =
        regular_->Percent + myInfo().GetRebuyProt() + static_cast<int>(info_vip::GetProtCoinBonus());
    const std::uint64_t was = withPercent(regular_->BaseChip, regular_->Percent);
    const std::uint64_t now = withPercent(withPercent(regular_->BaseChip, bonus), vip_item->Percent);
    // The gain in percent over the regular amount: 1500 against 1000 gives 50. The lower bound of
    // 1 keeps a regular amount of 0 from being a divisor.
    const double extra =
        (static_cast<double>(now) / static_cast<double>(std::max<std::uint64_t>(was, 1)) - 1) * 100;
    write(*popup_, "txt_was", Util::AddComma(was));
    write(*popup_, "txt_get_coin", Util::AddComma(now));
    write(*popup_, "txt_extra", Util::AddComma(extra));
    write(*popup_, "btn_Purchase/txt_price", fmt::format("${} <size=36>USD</size>", vip_item->LocalPrice));
  }

  void buy() {
    gate_.buy(
        vip_item,
        [self = weak_from_this()](const WebPurchase::Response&) {
          Debug::Log("VipSale OnPurchaseSuccess");
          if (const auto sale = self.lock()) sale->closing_.begin();
        },
        [](const std::string& why) { Debug::Log("VipSale OnPurchaseFailed - " + why); });
  }

  engine::Ref<engine::Object> popup_;
  engine::Ref<engine::Button> btn_purchase;
  PopupClosing closing_;
  BuyGate gate_;
  ItemPtr vip_item, regular_;  // the same place of both lists
  float time_ = 0;             // on a machine, where it closes by itself
};

}  // namespace

ProcPopup::Done PopupVipSale::Init() {
  const auto sale = std::make_shared<VipSale>();
  if (!sale->isOpen()) {
    ProcPopup::go_current->setActive(false);
    // Returns true at once, so the hidden popup ends without its opening sound or a closing
    // animation.
    return [] { return true; };
  }
  if (info_obj::IsWideSlot()) ProcPopup::go_current->setAngle(-90);
  ProcUtil::PlayShowPopup();
  return [sale] { return sale->Process(); };
}

}  // namespace tessarine
