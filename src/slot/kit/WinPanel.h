#pragma once
#include <cstdint>
#include <string>

#include "slot/WinType.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// A win that counts up in a panel of its own, and stays until it is hidden. Kinds from Jackpot on are in
// coins, the others multiples of the line bet.
class WinPanel : public engine::Component {
 public:
  virtual void ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend,
                       const std::string& countingSound, engine::Callback<> callback, int length);
  void ShowWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, float duration,
               const std::string& countingSound, engine::Callback<> callback, int length);
  void ShowWin(std::uint64_t winChip, const std::string& countingSound, float duration, int length);
  // One of several in a row: its sound is heard once.
  void ShowRelayWin(WinType winType, std::uint64_t lineBet, std::uint64_t dividend, float duration,
                    const std::string& countingSound, engine::Callback<> callback, bool isBonus, int length);
  void WinCountSkip();  // the callback doesn't come
  void HideWinPopup();

  engine::Ref<engine::Object> goWin;
  engine::Ref<engine::Image> imageBonus;  // the badge of a bonus; may be none
  engine::Ref<engine::Text> textWinChip;

 protected:
  void count(CountUp::Data data);

 private:
  void showBadge(bool show);

  CountUp count_{*this};
  std::uint64_t winChip_ = 0;
  int length_ = 0;
};

}  // namespace tessarine
