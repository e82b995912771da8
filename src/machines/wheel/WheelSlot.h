#pragma once
#include "machines/wheel/WheelData.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

class RollingMeter;
class WheelMachine;
class WheelReelMachine;
class WheelUIInformation;

// Root of the machines with free spins, and a wheel that the player swings for coins or one of three
// jackpots.
class WheelSlot : public SlotWith<WheelReelMachine, WheelUIInformation> {
 public:
  enum class States { None, Init, Spin };
  explicit WheelSlot(const WheelData& data) : SlotWith(data.round), data(data) {}

  void ChangeBetting(int index) override;
  void OnClickSpinButton() override;
  void OnNoWinPopup();  // back from the wheel, or from free spins with a smaller total
  void showMeters();

  const WheelData& data;
  engine::Ref<WheelMachine> wheelMachine;
  std::vector<engine::Ref<RollingMeter>> arrUIJackpot;

 protected:
  void initReelSets() override;
  void spinStarts() override;
  void showTotal() override;
  void showCelebration() override;
};

}  // namespace tessarine
