#pragma once
#include "slot/kit/PointsReelMachine.h"

namespace tessarine {

class S037BoardEffect;
class S037ReelLineEffect;

class S037ReelMachine : public PointsReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinWait,
    Win,
    WinLine,
    WinLineEnd,
    WinJackpot,
    ReadyPopup = 1000
  };
  S037ReelMachine();

  void Spin() override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;

  std::vector<engine::Ref<S037ReelLineEffect>> arrReelLineEffect;
  engine::Ref<S037BoardEffect> boardEffect;

 protected:
  bool raisesHope() const override;
  bool fits(int first, int next) const override;
  void lightWin(bool isBig) override;
  void present() override;
  void presentJackpot() override;

 private:
  bool isPremium(int symbol) const;
  void AllChangeReelLineEffect(StateValue effect);
  void ReelChangeSymbolState(int reel, Symbol::States premium, Symbol::States other);
  void tease();
};

}  // namespace tessarine
