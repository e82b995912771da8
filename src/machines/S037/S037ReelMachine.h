/*
 * Declares a points-counting reel set that also drives a jackpot board, which it reaches through a
 * registered reference.
 */
#pragma once
#include "slot/kit/PointsReelMachine.h"

namespace tessarine {

class S037BoardEffect;

class S037ReelMachine : public PointsReelMachine {
 public:
  S037ReelMachine();

  void Spin() override;
  void CheckReelLineEffect(int reel) override;

  engine::Ref<S037BoardEffect> boardEffect;

 protected:
  bool raisesHope() const override;
  bool fits(int first, int next) const override;
  // The first reel is held in another state than the rest.
  std::optional<Symbol::States> held(int reel) const override {
    return reel == 0 ? Symbol::States::Etc : Symbol::States::PreWin;
  }
  void presentJackpot() override;
};

}  // namespace tessarine
