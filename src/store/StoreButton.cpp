/*
 * Writes a product's texts into the button's child objects, found by their paths, and starts the
 * purchase on a click. The clickCheck guard is also released by ProcPurchase::Restart, so a
 * session that ends in mid-purchase does not leave the buttons blocked.
 */
#include "store/StoreButton.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "shell/GUIManager.h"

namespace tessarine {

void StoreButton::Name(const std::string& name) {
  write(object(), "Title(Text)", name);
}
void StoreButton::PriceString(const std::string& price) {
  write(object(), "Image/Price(Text)", price);
}
void StoreButton::RealChips(std::uint64_t coins) {
  write(object(), "PayValue(Text)", Util::ShortFormatNumber(coins, 12));
}
void StoreButton::SetPricePerUnit(std::uint64_t coins, float price) {
  // Rounds to whole dollars, at least one, so the division below cannot be by zero: 4.99 counts as
  // 5, and 0.30 as 1. Ten million coins for 4.99 show as 2,000,000 per dollar.
  const auto dollars = std::max<std::uint64_t>(1, static_cast<std::uint64_t>(price + 0.5f));
  write(object(), "BonusInfo(Text)",
        "($1=" + Util::AddComma(static_cast<std::int32_t>(coins / dollars)) + ")");
}
void StoreButton::SetPercent(int, std::uint64_t) {
  write(object(), "BonusInfo(Text)", "($1=1,000,000)");
}

// The answer itself has queued what there is to collect.
void StoreButton::OnButtonClick() {
  // A click while a purchase is still running is ignored.
  if (clickCheck->busy()) return;
  if (ProcUtil::IsDisConnectPopup()) return GUIManager::Instance().HideGUINow();
  clickCheck->buy(ProductID, [](const WebPurchase::Response&) { Debug::Log("PurchaseSuccess!!!"); });
}

// Constructing this static object registers the class under its name, together with the members
// listed here.
static const engine::Class<StoreButton> declared("StoreButton", [](auto& c) {
  c.field("ProductID", &StoreButton::ProductID);
  c.field("NextPopup", &StoreButton::NextPopup);
  c.method("OnButtonClick", &StoreButton::OnButtonClick);
});

}  // namespace tessarine
