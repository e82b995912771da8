#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

class S024UIInformation : public UIInformation {
 public:
  S024UIInformation() { isStill = true; }
  void HideAll() override;
  void FreeSelectText();  // asks for the choice

  engine::Ref<engine::Object> freeSelect;
};

}  // namespace tessarine
