/*
 * Declares the reel machine that Temp drives: the slot passes button clicks in, and the machine
 * reports back by changing the slot's state.
 */
#pragma once
#include "slot/ReelMachine.h"

namespace tessarine {

class Temp;
class UIButton;
class UINumber;

class TempReelMachine : public ReelMachine {
 public:
  // Beyond the base step, step acts only on Start and ReadyResult.
  enum class States {
    Ready,
    Start,
    Spin,
    ReadyResult,
    Result,
    FreeStart,
    FreePlay,
    FreeEnd,
    WinJackpot,
    WinWait,
    Win,
    WinLine,
    WinLineEnd,
    ReSpin,
    ReSpinEnd,
    ReadyPopup = 1000
  };

  void step() override;
  void Init(Slot& slot, int index, int payLines) override;
  void SetStartPosition() override;
  void RandomReelSymbols(int mode) override;
  void Spin() override;
  void SetForcedStopReels() override;

  // True once every reel has set StopCheck in EndSpin; StartSpin clears it.
  bool AllReelsStopCheck() const;
  engine::Routine TempStartCondition();
  // Resets the round before running TempStartCondition, as the reset takes back the leave to stop.
  void OnClickSpinButton();
  void OnClickAutoButton();
  void OnClickStopButton();
  static int symbolAfter(int neighbour);  // blanks and symbols take turns

  engine::Ref<UINumber> uiNumber;
  engine::Ref<UIButton> uiButton;
  float PressstopDuration = 0.1f;

 protected:
  Column columnOf(Reel& reel) const override;
};

}  // namespace tessarine
