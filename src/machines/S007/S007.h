#pragma once
#include <cstdint>

#include "slot/kit/KitSlot.h"

namespace tessarine {

class S007JackpotEffect;
class S007MultiplierBonus;
class S007PayTableEffect;
class S007ReelMachine;

// Honey from the orchard to the station. Three alike in the middle row win; after the last free game a train
// of honey may multiply all that the free games have won.
class S007 : public SlotWith<S007ReelMachine> {
 public:
  S007() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void OnSpinResponseSuccess(IWebResponse& answer) override;
  void OnJackpotPopupButton() override;
  void multiplyTotal(int multiplier);  // of the free games
  void endFreeGames();

  engine::Ref<S007MultiplierBonus> multiplierBonus;
  engine::Ref<S007PayTableEffect> payTableEffect;
  engine::Ref<S007JackpotEffect> jackpotEffect;

 protected:
  void initReelSets() override;
  void play() override;
  void spinStarts() override;
  void showTotal() override;

 private:
  std::uint64_t oldJackpot = 0;  // as the banner last rang it in
};

}  // namespace tessarine
