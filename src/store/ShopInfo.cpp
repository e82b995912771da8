/*
 * Answers what is for sale and at what bonus, from lists of shared products that are searched
 * front to back. The time of day decides which deals count: the sale queries just read the lists,
 * while the two refresh methods also drop ended deals and copy the next window into the player's
 * profile. Prices come in separately through SetItemPrice and are matched to products by position.
 */
#include "store/ShopInfo.h"

#include <fmt/format.h>

#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "slot/SpinInfo.h"
#include "store/info_vip.h"

namespace tessarine {

namespace {

std::int64_t now() {
  return Util::GetUnixEpochTime();
}

template <class Test>
ItemPtr firstOf(const ItemList& list, Test&& test) {
  // The first match wins, so the order of a list decides between products that pass the same test.
  const auto found = std::find_if(list.begin(), list.end(), test);
  return found == list.end() ? nullptr : *found;
}

const Item* runningSale(const ItemList& deals) {
  // Both ends lie outside the window: a deal from 100 to 200 runs from 101 to 199. The plain
  // pointer holds as long as the list keeps the product.
  return firstOf(deals,
                 [](const ItemPtr& item) { return item->DealStartTime < now() && now() < item->DealEndTime; })
      .get();
}

// Drops what has ended and tells the profile the window of the first that is left. Is it open?
bool refresh(ItemList& list, std::int64_t& start, std::int64_t& end, int& shop) {
  // A deal whose end is exactly now goes too, which agrees with the test at the end, where the end
  // no longer counts as open.
  std::erase_if(list, [](const ItemPtr& item) { return item->DealEndTime <= now(); });
  // With no deal left, a default Item overwrites the old window in the profile, so the ended deal
  // does not linger there.
  const Item next = list.empty() ? Item() : *list.front();
  start = next.DealStartTime;
  end = next.DealEndTime;
  shop = next.DealShopIndex;
  return start <= now() && now() < end;
}

}  // namespace

ShopInfo& shopInfo() {
  return DataManager::Instance().GetShopInfo();
}

ItemPtr ShopInfo::IsItem(std::string_view productId, const ItemList& list) {
  return firstOf(list, [&](const ItemPtr& item) { return item->ProductID == productId; });
}

ItemPtr ShopInfo::Getitem(std::string_view productId) const {
  // The order matters for an id that stands in several lists: the regular shop's product is
  // returned before the deal's.
  for (const ItemList* list :
       {&shopItemList, &boosterShopItemList, &dealShopItemList, &VipShopItemList, &allinShopItemList,
        &newslotShopItemList, &exShopItemList, &offer1ItemList, &offer2ItemList}) {
    if (ItemPtr item = IsItem(productId, *list)) return item;
  }
  return nullptr;
}

int ShopInfo::GetDealID(std::string_view productId) const {
  // Deals are searched before new-slot offers; a product in neither list gets 0, which is then
  // sent along with its receipt.
  ItemPtr item = IsItem(productId, dealShopItemList);
  if (!item) item = IsItem(productId, newslotShopItemList);
  return item ? item->Id : 0;
}

ItemList ShopInfo::GetExItem(std::string_view text) const {
  ItemList found;
  std::copy_if(exShopItemList.begin(), exShopItemList.end(), std::back_inserter(found),
               [&](const ItemPtr& item) { return item->ProductID.find(text) != std::string::npos; });
  return found;
}

ItemPtr ShopInfo::ofType(int type) const {
  return firstOf(exShopItemList, [&](const ItemPtr& item) { return item->Type == type; });
}

ItemPtr ShopInfo::GetWinBoosterItem() const {
  return ofType(SpinInfo::WinBoosterType);
}

ItemPtr ShopInfo::GetWinBoosterItem(std::uint64_t coins) const {
  constexpr int firstWinBooster = 10;
  return firstOf(exShopItemList, [&](const ItemPtr& item) {
    // The coins must match exactly, and the lower types are left out, so a product of type 3 with
    // the same coins is not taken.
    return item->RealChip == coins && item->Type >= firstWinBooster;
  });
}

// Mostly the product of the reference price, now and then the one before it.
ItemPtr ShopInfo::GetExRefillItem() const {
  if (shopItemList.empty()) return nullptr;
  // With a draw from 0 to 99, the values from 29 up keep the reference product, which is 71 in
  // 100.
  const bool same = engine::Random::below(100) + 1 > 29;
  const int count = static_cast<int>(shopItemList.size());
  const auto found = std::find_if(shopItemList.begin(), shopItemList.end(),
                                  [&](const ItemPtr& item) { return item->LocalPrice == HighPrice; });
  // A missing reference price gives a place equal to the count. With six products that yields
  // index 4 when `same` holds and 5 otherwise; a reference at index 3 yields 3 or 2. The lower
  // bound of 0 covers a list of one.
  const int place = static_cast<int>(found - shopItemList.begin());
  if (same && place == count) return shopItemList[std::max(count - 2, 0)];
  return shopItemList[same ? place : std::max(place - 1, 0)];
}

bool ShopInfo::IsDealShop() const {
  return runningSale(dealShopItemList) != nullptr;
}

std::int64_t ShopInfo::DealShopEndTime() const {
  const Item* sale = runningSale(dealShopItemList);
  return sale ? sale->DealEndTime : -1;
}

int ShopInfo::GetEventProtage(float price) const {
  if (!IsDealShop()) return 0;
  const ItemPtr item =
      firstOf(dealShopItemList, [&](const ItemPtr& deal) { return deal->LocalPrice == price; });
  return item ? item->Percent : 0;
}

std::uint64_t ShopInfo::GetExtraChip(const Item& item) const {
  // The percents are added up before they are applied, so 20, 10 and 5 make 35 percent of the
  // coins and do not compound.
  return withPercent(item.RealChip, GetEventProtage(item.BasePrice) + myInfo().GetRebuyProt() +
                                        static_cast<int>(info_vip::GetProtCoinBonus()));
}

bool ShopInfo::DealShopRefresh() {
  MyInfo& my = myInfo();
  // The profile's fields are passed by reference, so refresh writes the new window straight into
  // them.
  return refresh(dealShopItemList, my.DealStartTime, my.DealEndTime, my.DealShopIndex);
}
bool ShopInfo::NewSlotShopRefresh() {
  MyInfo& my = myInfo();
  return refresh(newslotShopItemList, my.NewSlotStartTime, my.NewSlotEndTime, my.NewSlotShopIndex);
}

void ShopInfo::SetItemPrice(const std::vector<std::string>&, const std::vector<float>& price) {
  // One counter runs through all three lists, so the prices must come in this order. After six
  // shop products, price[6] belongs to the first deal. The product names are not consulted.
  std::size_t next = 0;
  for (const ItemList* list : {&shopItemList, &dealShopItemList, &exShopItemList}) {
    for (const ItemPtr& item : *list) {
      // When the prices run out, the remaining products keep the price they had.
      if (next == price.size()) return;
      item->Price = price[next++];
      item->PriceString = fmt::format("${}", item->Price);
    }
  }
}

}  // namespace tessarine
