#pragma once
#include "engine/Ui.h"

namespace tessarine {

// Where a developer says to which machine the log goes, and whether it does so from the next start on.
class IPInputPopup : public engine::Component {
 public:
  static void Open(engine::Object& above);

  void shown() override;
  void OnCilck_Confirm();
  void OnClickAlwaysUse();
  void OnClick_Cancel() { object().destroy(); }
  static bool IsAvailableIP(const std::string& va);

  engine::Ref<engine::InputField> ipInputField;
  engine::Ref<engine::Toggle> userDebugToggle;
};

}  // namespace tessarine
