/*
 * Fills a panel's buttons from the store's "spinagain" items and slides the panel in and out.
 * Buttons and ProductList share one order, so a click's index picks the product shown on that
 * button. isIn_ is set from Appear to Leave and gates the purchases.
 */
#include "rewards/popups/SpinShop.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/Util.h"
#include "shell/Tween.h"

namespace tessarine {
namespace {

void fill(const engine::Object& row, const Item& item) {
  write(row, "txt_get_coins",
        fmt::format("{} + {} Spin", Util::AddComma(shopInfo().GetExtraChip(item)), item.AddDayCount));
  write(row, "txt_get_spins", std::to_string(item.AddDayCount));
  write(row, "txt_price", fmt::format("${}", item.LocalPrice));
}

}  // namespace

void SpinShop::created() {
  ProductList = shopInfo().GetExItem("spinagain");
  const auto buttons = object().all<engine::Button>();
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    // With 3 products and 5 buttons, buttons 0 to 2 are filled and 3 and 4 hidden; a product
    // beyond the last button is not shown.
    const bool isSold = i < ProductList.size();
    buttons[i]->setActive(isSold);
    if (isSold) fill(buttons[i]->object(), *ProductList[i]);
  }
  // Has to follow the loop, so that the button stays hidden until OneBtnActive whatever the loop
  // did with it.
  btn_1spin->setActive(false);
}

void SpinShop::Appear(float delay) {
  isIn_ = true;
  AddTween(object(),
           TweenDelay(delay).Next(TweenMoveLocal(0, 0, 0, 0.7f).EndEvent({this, &SpinShop::OneBtnActive})));
}

void SpinShop::OneBtnActive() {
  btn_1spin->setActive(!ProductList.empty());
  AddTween(btn_1spin, TweenPop(0.3f));
}

void SpinShop::Leave() {
  isIn_ = false;
  btn_1spin->setActive(false);
  AddTween(object(), TweenMoveLocal(0, -1000, 0, 1));
}

void SpinShop::OnPurchasSpinAgain(int index) {
  // A click while the panel slides out ends here; after that, at() throws on an index without a
  // product.
  if (!isIn_) return;
  gate_.buy(ProductList.at(index)->ProductID, bought,
            [](const std::string& why) { Debug::Log("DailySpin OnPurchaseFailed - " + why); });
}

static const engine::Class<SpinShop> declared("SpinShop", [](auto& c) {
  c.field("btn_1spin", &SpinShop::btn_1spin);
  c.method("OnPurchasSpinAgain", &SpinShop::OnPurchasSpinAgain);
});

}  // namespace tessarine
