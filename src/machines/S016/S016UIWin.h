/*
 * A win panel that counts up a win in two ways: from zero to a line bet times its factors, or
 * between two given amounts.
 */
#pragma once
#include "slot/kit/WinPanel.h"

namespace tessarine {

class S016UIWin : public WinPanel {
 public:
  void ShowWin(std::uint64_t lineBet, std::uint64_t dividend, float duration,
               const std::string& countingSound, int multi, engine::Callback<> callback, int length);
  void ShowWin(std::uint64_t startchip, std::uint64_t winchip, float duration,
               const std::string& countingSound, engine::Callback<> callback, int length);
};

}  // namespace tessarine
