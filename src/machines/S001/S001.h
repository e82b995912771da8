#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S001NeonsignEffect;
class S001ReelMachine;
class RollingMeter;
class S001WheelMachine;

// Ferris Fortune: free spins, and a wheel that the player swings for coins or one of three jackpots.
class S001 : public KitSlot {
 public:
  enum class States { None, Init, Spin };
  S001();

  void Init() override;
  void ChangeBetting(int index) override;
  void OnClickSpinButton() override;
  void OnNoWinPopup();  // back from the wheel, or from free spins with a smaller total
  void showMeters();

  S001ReelMachine& reels() const;
  S001NeonsignEffect& sign() const;

  engine::Ref<S001WheelMachine> wheelMachine;
  std::vector<engine::Ref<RollingMeter>> arrUIJackpot;

 protected:
  void startMusic() override;
  void initReelSets() override;
  void spinStarts() override;
  void showTotal() override;
  void showCelebration() override;
};

}  // namespace tessarine
