#pragma once
#include "machines/block/BlockSlot.h"

namespace tessarine {

class S053ReelMachine;

// Lantern Night: in free games whatever lands stays, and the others spin again until nothing comes.
class S053 : public SlotWith<S053ReelMachine, UIInformation, BlockSlot> {
 public:
  S053() : SlotWith(data()) {}
  static const RoundData& data();

  void OnFinishFreeGames(bool isWin) override;

 protected:
  void play() override;
  void initNumbers() override;
  void showCelebration() override;
  void showTotal() override;
  void celebrateTotal() override;
};

}  // namespace tessarine
