#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S016ReelMachine;
class S016UIInformation;

// A father who tinkers, and four babies who won't sit still. While the reels turn they may play one of four
// games, each of which settles the spin in its own way; free games consist of nothing else.
class S016 : public SlotWith<S016ReelMachine, S016UIInformation> {
 public:
  enum class States {
    None,
    Init,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    DirectBigWin,
    Bonus,
    Jackpot,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  S016() : SlotWith(data()) {}
  static const RoundData& data();

  void OnFinishFreeGames(bool isWin) override;
  void OnFreeGameEndButton() { OnFinishFreeGames(true); }

  bool CheckWinEvent = false;  // a win of the base game is being shown: nobody gets bored

 protected:
  void play() override;
  void showTotal() override;
};

}  // namespace tessarine
