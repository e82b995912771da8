/*
 * Runs a popup with up to three coin packages and a countdown. When it starts, ShopListSet shows
 * the SingleOffer panel and fills it from one of two lists, depending on whether this is the
 * player's first offer; the product ids go to offerProductID, where the buy buttons find them. On
 * each step the remaining time is written to Time_txt, and the next popup follows when it has run
 * out. Purchases go through clickCheck, which also blocks leaving while it is busy. The other
 * panels have their own methods to fill them, and those with a timer redirect Time_txt.
 */
#include "store/popups/SpecialOffer.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcBundles.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "rewards/ProcAds.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "store/StoreButton.h"

namespace tessarine {
namespace {

using Texts = std::initializer_list<std::pair<const char*, std::string>>;

// Paths are relative to area, and the pairs are written in the given order.
void write(const engine::Object& area, const Texts& texts) {
  for (const auto& [path, text] : texts) engine::write(area, path, text);
}

bool isFirstOffer() {
  return myInfo().SpecialOffer == 1;
}

// Of two looks, the one for the first offer or the one for the next.
void showLook(const engine::Object& looks) {
  // Child 0 has to be the look for the first offer and child 1 the one for later offers; just one
  // of them is visible afterwards.
  looks.child(0)->setActive(isFirstOffer());
  looks.child(1)->setActive(!isFirstOffer());
}

}  // namespace

// ---- what is offered ----

void SpecialOffer::ShopListSet() {
  offerScroll = find("Contents/SPECIAL OFFER/Popup02/product");
  // Old rows go and the height starts at 0, because AddProduct by id adds to the height it finds.
  for (const auto& row : offerScroll->children()) row->destroy();
  offerScroll->setSize({offerScroll->size().x, 0});
  ShopInfo& shop = shopInfo();
  // Hides every panel first, so that only the one switched on below is visible.
  for (const auto& panel : ActiveOfferShop) panel->setActive(false);
  // at throws if the panel list is too short, so the plain index in the next statement is within
  // range.
  ActiveOfferShop.at(SingleOffer)->setActive(true);
  SetOfferItems(*ActiveOfferShop[SingleOffer],
                isFirstOffer() ? shop.GetOffer1ItemList() : shop.GetOffer2ItemList());
}

void SpecialOffer::SetOfferItems(const engine::Object& panel, const ItemList& offers) {
  // step writes to this text, so it has to be set before the first step; started takes care of
  // that through ShopListSet.
  Time_txt = panel.find("Timer/Timer_BG/Time")->get<engine::Text>();
  const auto backgrounds = panel.find("BG/BackGround");
  backgrounds->child(backgrounds->childCount() - 1)->setActive(true);
  showLook(*panel.find("Top/Title"));
  constexpr std::array groups{"Txt", "Txt2", "Txt3"};
  for (std::size_t k = 0; k < groups.size(); ++k) {
    const auto group = panel.find(groups[k]);
    // There are three places. With two offers, "Txt3" gets a null item and is hidden; a fourth
    // offer would not be shown.
    const ItemPtr item = k < offers.size() ? offers[k] : nullptr;
    group->setActive(item != nullptr);
    if (!item) continue;
    // The index ties the place to its button: OnClickOffer1BuyChip buys entry 0, and so on.
    offerProductID[k] = item->ProductID;
    write(*group, {{"RealChip/BG/RealChip_Text", Util::AddComma(item->RealChip)},
                   {"RealChip/BG/BasePrice/BasePrice_Text", Util::AddComma(item->BaseChip)},
                   {"Btn_Getchip/LocalPrice/LocalPrice_Text",
                    fmt::format("${}\n  <size=40>USD</size>", item->LocalPrice)}});
  }
}

void SpecialOffer::step() {
  BackButton();
  const std::int64_t left = myInfo().PackageTime - Util::GetUnixEpochTime();
  // Held at 0 so that the text doesn't show a negative time while a fade delays the change of
  // popup.
  Time_txt->set(Util::GetDayTimeString(static_cast<int>(std::max<std::int64_t>(left, 0))));
  // An offer ending at 1000 still shows 0 at second 1000 and gives way at 1001. If the GUI is
  // fading then, the test is simply made again on the next step.
  if (left < 0 && !GUIManager::Instance().IsFading()) RunNextPopup();
}

// ---- buttons ----

void SpecialOffer::Init(const engine::Arguments&) {
  // Throws on each call, with or without arguments.
  throw std::logic_error("DCSpecialOffer takes no arguments");
}

void SpecialOffer::BackButton() {
  // The gate comes first, so a pending purchase keeps the popup open.
  if (ProcUtil::IsEscape() && !clickCheck.busy() && accepts()) RunNextPopup();
}

void SpecialOffer::buy(const char* which, const std::string& productId) {
  if (clickCheck.busy()) return;
  Debug::Log(which + productId);
  // The callback captures nothing of this popup, so it can run after the popup has gone. It
  // records the purchase in info_game and doesn't close anything.
  clickCheck.buy(productId, [](const WebPurchase::Response&) {
    Debug::Log("PurchaseOfferSuccess!!!");
    info_game::is_offer = true;
  });
}

void SpecialOffer::OnClickClose() {
  if (clickCheck.busy() || !accepts()) return;
  // The detour to the free coins needs both the is_store_offer flag and an ad that is possible for
  // this place; otherwise the next popup comes directly.
  if (!info_game::is_store_offer || !ProcAds::IsPossibleAds(Def::TYPE_AD_SHOPOUT)) return RunNextPopup();
  ProcPopup::Insert("FreeCoinsPopUp", {Def::TYPE_AD_SHOPOUT});
  GUIManager::Instance().HideGUINow();
}

void SpecialOffer::OnClickStore() {
  if (clickCheck.busy() || !accepts()) return;
  GUIManager::Instance().HideGUINow();
  ProcPopup::Insert("NewStore");
}

// ---- the other panels ----

void SpecialOffer::DailyOfferSet(const Item& item) {
  const engine::Object& panel = *ActiveOfferShop.at(DailyOffer);
  // What the package brings in total: 1000 now and 200 on each of 30 days make 7000. The count is
  // widened first, so the product is calculated in 64 bits.
  const std::uint64_t total = item.RealChip + item.AddDayChip * static_cast<std::uint64_t>(item.AddDayCount);
  // The factor in "Day_Text" is a whole-number division, so 7900 over a base of 1000 shows X7. A
  // base of 0 counts as 1 to avoid dividing by zero.
  write(panel,
        {{"Btn_Getchip/Text", fmt::format("${} USD", item.LocalPrice)},
         {"Txt/Txt_max/RealChip_Text", Util::AddComma(total)},
         {"Txt/Txt_max/BaseChip_Text", Util::AddComma(item.BaseChip)},
         {"Txt/Txt_now_everyday/NowChip_Text", Util::AddComma(item.RealChip)},
         {"Txt/Txt_now_everyday/DayChip_Text", Util::AddComma(item.AddDayChip)},
         {"Txt/Txt_8x/Day_Text", fmt::format("X{}", total / std::max<std::uint64_t>(item.BaseChip, 1))}});
  // Moves the countdown of step to this panel's text.
  Time_txt = panel.find("Top/Time_img/Time")->get<engine::Text>();
}

void SpecialOffer::SingleOfferSet(const Item& item) {
  const engine::Object& panel = *ActiveOfferShop.at(SingleOffer);
  const auto backgrounds = panel.find("BG/BackGround");
  const int last = backgrounds->childCount() - 1;
  // The last background belongs to later offers, and a first offer draws one of those before it.
  // With a single background last is 0, so it is shown without drawing from an empty range.
  const int shown = isFirstOffer() && last > 0 ? engine::Random::below(last) : last;
  for (int i = 0; i <= last; ++i) backgrounds->child(i)->setActive(i == shown);
  showLook(*panel.find("Top/Percent"));
  showLook(*panel.find("Top/Title"));
  write(panel,
        {{"Btn_Getchip/LocalPrice/LocalPrice_Text", fmt::format("${}<size=50>USD</size>", item.LocalPrice)},
         {"Txt/RealChip/BG/BasePrice/BasePrice_Text", Util::AddComma(item.BaseChip)},
         {"Txt/RealChip/BG/RealChip_Text", Util::AddComma(item.RealChip)}});
  Time_txt = panel.find("Txt/Time")->get<engine::Text>();
}

engine::Ref<engine::Object> SpecialOffer::addRow(const std::string& id) {
  // offerScroll has to be set by ShopListSet before rows can be added.
  const auto row = ProcBundles::LoadPrefabNow("BtnOffer")->copy(offerScroll);
  row->get<StoreButton>()->ProductID = id;
  return row;
}

void SpecialOffer::AddProduct(const std::string& id) {
  addRow(id);
  // Each row makes the scroll area 125 higher, so three rows give 375.
  offerScroll->setSize(offerScroll->size() + engine::Vec2{0, 125});
}

void SpecialOffer::AddProduct(const Item& item) {
  const auto row = addRow(item.ProductID);
  // The new row is already counted as a child, hence the minus one: the first goes to 0 and the
  // third to -276.
  row->setPosition({0, (offerScroll->childCount() - 1) * -138.0f, 0});
  row->get<StoreButton>()->NextPopup = true;
  ManyOfferSet(*row, item);
}

void SpecialOffer::ManyOfferSet(const engine::Object& row, const Item& item) {
  // The price is rounded to whole dollars for the "$1=" text: 4.99 becomes 5, so 1000000 coins
  // show 200000 per dollar. Prices under 0.5 count as 1, which also rules out a division by zero.
  const auto dollars = std::max<std::uint64_t>(1, static_cast<std::uint64_t>(item.LocalPrice + 0.5f));
  write(row, {{"Btn/Text", fmt::format("${} <size=24>USD</size>", item.LocalPrice)},
              {"BasePrice/BasePrice_Text", fmt::format("$ {}", item.BasePrice)},
              {"RealChip/RealChip_Text", Util::AddComma(item.RealChip)},
              {"RealChip/UnitChip_Text", "($1=" + Util::AddComma(item.RealChip / dollars) + ")"},
              {"Percent/Percent_Text", fmt::format("{}% OFF!!", item.Percent)}});
}

int SpecialOffer::OfferIndex(const Item& item) {
  // Looks for "offer1" to "offer4" inside the id and returns the position from 0, so an id with
  // "offer3" gives 2. An id with none of them gives 0, the same as "offer1".
  for (int i = 0; i < 4; ++i) {
    if (item.ProductID.find("offer" + std::to_string(i + 1)) != std::string::npos) return i;
  }
  return 0;
}

// Constructing this static object registers the class with the engine. The strings are separate
// from the C++ names, so renaming a member doesn't change the name it is registered under.
static const engine::Class<SpecialOffer, CustomPopup> declared("SpecialOffer", [](auto& c) {
  c.field("ActiveOfferShop", &SpecialOffer::ActiveOfferShop);
  c.field("singleOfferProductID", &SpecialOffer::singleOfferProductID);
  c.method("OnClickOffer1BuyChip", &SpecialOffer::OnClickOffer1BuyChip);
  c.method("OnClickOffer2BuyChip", &SpecialOffer::OnClickOffer2BuyChip);
  c.method("OnClickOffer3BuyChip", &SpecialOffer::OnClickOffer3BuyChip);
  c.method("OnClickSingleOfferBuyChip", &SpecialOffer::OnClickSingleOfferBuyChip);
  c.method("OnClickClose", &SpecialOffer::OnClickClose);
  c.method("OnClickStore", &SpecialOffer::OnClickStore);
});

}  // namespace tessarine
