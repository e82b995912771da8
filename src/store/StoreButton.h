#pragma once
#include "engine/Scene.h"
#include "engine/Static.h"

#include "store/BuyGate.h"

namespace tessarine {

// A row that sells one product.
class StoreButton : public engine::Component {
 public:
  void Name(const std::string& name);
  void PriceString(const std::string& price);
  void RealChips(std::uint64_t coins);
  void SetPricePerUnit(std::uint64_t coins, float price);
  void SetPercent(int percent, std::uint64_t coins);
  void OnButtonClick();

  std::string ProductID;
  bool NextPopup = false;  // one of several rows

  static inline engine::Static<BuyGate> clickCheck;  // one purchase for all rows
};

}  // namespace tessarine
