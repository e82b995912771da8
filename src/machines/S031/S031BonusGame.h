#pragma once
#include <array>

#include "slot/MonoState.h"

namespace tessarine {

class S031;

// The eggs that are gathered in the nest.
class S031BonusGame : public MonoState {
 public:
  enum class States {
    Ready,
    Start,
    Result,  // entered by the reels, once all rest
    Win,
    WinSound,
    WinEffect,
    EggMoveReady,
    EggMove,
    SpinAgain,
    Popup,
    End
  };
  void Init(S031& machine);
  void Enter();                  // five eggs or more lie on the reels
  void GameUpdate();             // each frame, from 2 s after that on
  void CheckReelLine(int reel);  // which falls onto what has landed
  void celebrateJackpot();       // each frame of the root's state Jackpot
  void celebrateBigWin();        // each frame of its state BonusBigWin

  std::array<bool, 5> isNewBonusSymbolReel{};

 private:
  engine::Ref<S031> machine_;
};

}  // namespace tessarine
