#pragma once
#include <cstdint>
#include <string>

#include "slot/kit/CountUp.h"

namespace tessarine {

// A sum that counts up in a panel of its own, and stays until it is hidden.
class S016UIWin : public engine::Component {
 public:
  void step() override { count_.step(); }
  void ShowWin(std::uint64_t lineBet, std::uint64_t dividend, float duration,
               const std::string& countingSound, int multi, engine::Callback<> callback, int length);
  void ShowWin(std::uint64_t startchip, std::uint64_t winchip, float duration,
               const std::string& countingSound, engine::Callback<> callback, int length);
  void WinCountSkip();  // the callback doesn't come
  void HideWinPopup();

  engine::Ref<engine::Object> goWin;
  engine::Ref<engine::Text> textWinChip;

 private:
  CountUp count_;
  std::uint64_t winChip_ = 0;
  int length_ = 0;
};

}  // namespace tessarine
