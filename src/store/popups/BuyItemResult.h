#pragma once
#include "shell/CustomPopup.h"

namespace tessarine {

// "Chips Received": what a purchase has brought. The player collects it here, or later in the lobby.
class BuyItemResult : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [coins]
  void started() override;
  void step() override { BackButton(); }
  void destroyed() override;
  bool settle() override;
  void OnClickButton();

 private:
  void HidePopup();
  static void Close(const engine::Ref<BuyItemResult>& popup);

  std::uint64_t chip = 0;
  bool clickCheck = false;
  engine::Ref<engine::Object> tf_coin;
};

}  // namespace tessarine
