#pragma once
#include "engine/Draw.h"

#include "shell/CustomPopup.h"

namespace tessarine {

// Coins for a win that was shared. They are in the balance already; then comes what follows a win.
class ShareBonus : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [coins]
  bool settle() override;
  void Hide();

  engine::Ref<engine::Text> txtCoin;

 private:
  bool isOver = false;
};

}  // namespace tessarine
