#pragma once
#include "slot/UIButton.h"

namespace tessarine {

// The control bar of the classic machines.
class UIClassicButton : public UIButton {
 public:
  void created() override;
  void CheckLevelUp(engine::Callback<const std::string&> callback, const std::string& countingSound) override;
  void SpecialOfferButton(bool specialOffer) override;

  engine::Ref<engine::Object> levelUp;
};

}  // namespace tessarine
