#pragma once
#include "slot/UIButton.h"

namespace tessarine {

// The control bar of the wide machines. It has no level-up banner.
class UIWideButton : public UIButton {
 public:
  void CheckLevelUp(engine::Callback<const std::string&> callback, const std::string& countingSound) override;
  void SpecialOfferButton(bool specialOffer) override;
  void SetarrSpinButton(bool active) { InteractableSpinBtn(active); }
};

}  // namespace tessarine
