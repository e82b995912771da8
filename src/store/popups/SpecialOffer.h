#pragma once
#include <array>
#include <vector>

#include "engine/Draw.h"

#include "shell/CustomPopup.h"
#include "store/BuyGate.h"

namespace tessarine {

// "DCSpecialOffer": up to three packages of coins for a short time.
class SpecialOffer : public CustomPopup {
 public:
  enum OfferType { DailyOffer, ManyOffer, SingleOffer };  // panels; the last one is what is shown

  void started() override { ShopListSet(); }
  void step() override;
  void Init(const engine::Arguments& val) override;
  void BackButton() override;

  void OnClickOffer1BuyChip() { buy("Offer1ProductID", offerProductID[0]); }
  void OnClickOffer2BuyChip() { buy("Offer2ProductID", offerProductID[1]); }
  void OnClickOffer3BuyChip() { buy("Offer3ProductID", offerProductID[2]); }
  void OnClickSingleOfferBuyChip() { buy("singleOfferProductID", singleOfferProductID); }
  void OnClickClose();
  void OnClickStore();

  // What the other panels show.
  void DailyOfferSet(const Item& item);
  void SingleOfferSet(const Item& item);
  void AddProduct(const std::string& id);
  void AddProduct(const Item& item);
  static void ManyOfferSet(const engine::Object& row, const Item& item);
  static int OfferIndex(const Item& item);

  std::vector<engine::Ref<engine::Object>> ActiveOfferShop;  // by OfferType
  std::string singleOfferProductID;

 private:
  void ShopListSet();
  void SetOfferItems(const engine::Object& panel, const ItemList& offers);
  void buy(const char* which, const std::string& productId);
  engine::Ref<engine::Object> addRow(const std::string& id);

  BuyGate clickCheck;
  engine::Ref<engine::Object> offerScroll;  // the rows of ManyOffer
  engine::Ref<engine::Text> Time_txt;
  std::array<std::string, 3> offerProductID;
};

}  // namespace tessarine
