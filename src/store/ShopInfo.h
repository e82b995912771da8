#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/Item.h"

namespace tessarine {

using ItemPtr = std::shared_ptr<Item>;  // a running purchase keeps its product while the lists change
using ItemList = std::vector<ItemPtr>;

// What can be bought with real money. Every sign-in fills it anew.
class ShopInfo {
 public:
  ItemList& GetShopItemList() { return shopItemList; }
  ItemList& GetBoosterShopItemList() { return boosterShopItemList; }
  ItemList& GetDealShopItemList() { return dealShopItemList; }
  ItemList& GetVipShopItemList() { return VipShopItemList; }
  ItemList& GetAllinShopItemList() { return allinShopItemList; }
  ItemList& GetNewSlotShopItemList() { return newslotShopItemList; }
  ItemList& GetExShopItemList() { return exShopItemList; }
  ItemList& GetOffer1ItemList() { return offer1ItemList; }
  ItemList& GetOffer2ItemList() { return offer2ItemList; }

  ItemList& GetCoinItemList() { return IsDealShop() ? dealShopItemList : shopItemList; }  // on offer now

  // Look-ups give none when there is no such product.
  ItemPtr Getitem(std::string_view productId) const;
  static ItemPtr IsItem(std::string_view productId, const ItemList& list);
  ItemPtr GetShopItem(std::string_view productId) const { return IsItem(productId, shopItemList); }
  ItemPtr GetDealShopItem(std::string_view productId) const { return IsItem(productId, dealShopItemList); }
  int GetDealID(std::string_view productId) const;
  ItemList GetExItem(std::string_view text) const;
  ItemPtr GetExSpinAgainItem() const { return ofType(1); }
  ItemPtr GetStarterPackItem() const { return ofType(2); }
  ItemPtr GetPiggyBankItem() const { return ofType(3); }
  ItemPtr GetWinBoosterItem() const;
  ItemPtr GetWinBoosterItem(std::uint64_t coins) const;
  ItemPtr GetExRefillItem() const;

  bool IsDealShop() const;               // a sale is running
  std::int64_t DealShopEndTime() const;  // -1 when none is
  int GetEventProtage(float price) const;
  std::uint64_t GetExtraChip(const Item& item) const;  // coins that come with it, and all percents on them
  bool DealShopRefresh();
  bool NewSlotShopRefresh();
  void SetItemPrice(const std::vector<std::string>& priceList, const std::vector<float>& price);

  bool IsAvailableShop = false;
  float HighPrice = 0;
  std::string purchaseTime, purchaseId;  // the purchase in progress

 private:
  ItemPtr ofType(int type) const;
  ItemList shopItemList, dealShopItemList, allinShopItemList, newslotShopItemList, VipShopItemList,
      exShopItemList, offer1ItemList, offer2ItemList, boosterShopItemList;
};

ShopInfo& shopInfo();  // the one that DataManager holds

}  // namespace tessarine
