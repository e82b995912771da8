#pragma once
#include "engine/Scene.h"

#include "store/BuyGate.h"

namespace tessarine {

// The panel that sells turns of the daily wheel's second face: it slides in below the wheel while there
// are none. Each of its buttons sells the product at its own place.
class SpinShop : public engine::Component {
 public:
  void created() override;
  void Appear(float delay);
  void Leave();
  bool busy() const { return gate_.busy(); }
  void OnPurchasSpinAgain(int index);

  engine::Ref<engine::Object> btn_1spin;  // comes when the panel has arrived
  PurchaseSuccess bought;

 private:
  void OneBtnActive();

  ItemList ProductList;
  BuyGate gate_;
  bool isIn_ = false;
};

}  // namespace tessarine
