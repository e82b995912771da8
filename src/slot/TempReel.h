#pragma once
#include "slot/Reel.h"

namespace tessarine {

class TempReel : public Reel {
 public:
  void SetForcedStopReel(Symbol::States state) override;
  void Spinning() override;
  void Stopping() override;
  void StartSpin() override;
  engine::Routine Spin() override;
  engine::Routine Stop() override;
  void EndSpin() override;

  bool StopCheck = false;  // at rest since it last started
  bool startSpin = false;  // still taking back the lift of its start

 private:
  void handOver();
  void landAll();
  int fitting(int cell) const;  // blanks and symbols take turns
};

}  // namespace tessarine
