#pragma once
#include <cstdint>

#include "engine/Draw.h"

namespace tessarine {

// A jackpot meter. It rises in a second, until it is restarted.
class UISingleJackpot : public engine::Component {
 public:
  void step() override;
  void Init(std::uint64_t jackpot, int length);
  void Show(std::uint64_t jackpot, bool isJackpot);  // isJackpot: it has been won and starts again from 0
  void ChangeJackpot(std::uint64_t jackpot);         // at once

  engine::Ref<engine::Text> textJackpot;
  bool isShow = false;
  int length = 0;
  bool mayFall = false;  // else it only rises
  float timer = 0;
  std::uint64_t jackpot = 0, tjackpot = 0, oldJackpot = 0;  // target, shown, start

 private:
  void write(std::uint64_t value);
};

}  // namespace tessarine
