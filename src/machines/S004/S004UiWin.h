#pragma once
#include "slot/UIWin.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The total of a bonus game or of the free games. It stays until the machine hides it; one that a booster has
// doubled goes by itself when nobody waits for it.
class S004UiWin : public UIWin {
 public:
  void ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
               const std::string& countingSound, engine::Callback<> callback, int length) override;
  void ShowFreeGamesResult(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                           engine::Callback<> callback, int length);

  engine::Ref<engine::Object> Win;  // the title of a plain win

 private:
  void showTitle(WinType winType);

  CountUp count_{*this};
};

}  // namespace tessarine
