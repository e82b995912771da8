#pragma once
#include "machines/wheel/WheelData.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

class RollingMeter;
class WheelMachine;
class WheelNeonsignEffect;
class WheelReelMachine;
class WheelUIInformation;

// Root of the machines with free spins, and a wheel that the player swings for coins or one of three
// jackpots.
class WheelSlot : public KitSlot {
 public:
  enum class States { None, Init, Spin };
  explicit WheelSlot(const WheelData& data) : KitSlot(data.round), data(data) {}

  void ChangeBetting(int index) override;
  void OnClickSpinButton() override;
  void OnNoWinPopup();  // back from the wheel, or from free spins with a smaller total
  void showMeters();

  WheelReelMachine& reels() const;
  WheelNeonsignEffect& sign() const;
  WheelUIInformation& ticker() const;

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
