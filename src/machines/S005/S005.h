#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S005BonusGame;
class S005ReelMachine;
class S005UIInformation;

// A game show. The player stops each reel himself; three cases open a bonus in which he picks others, and
// only there free games are won.
class S005 : public SlotWith<S005ReelMachine, S005UIInformation> {
 public:
  S005() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void ResolutionSet() override;
  void OnClickReelStopButton(int reel);

  engine::Ref<S005BonusGame> bonusGame;

 protected:
  void showTotal() override;
};

}  // namespace tessarine
