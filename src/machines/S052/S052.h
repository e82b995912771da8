#pragma once
#include <string>

#include "slot/kit/KitSlot.h"

namespace tessarine {

class S052ReelMachine;

// Piggy Vault: coins land with a value and fly into a piggy bank. A full one bursts into free games.
class S052 : public SlotWith<S052ReelMachine> {
 public:
  S052() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void ChangeBetting(int index) override;
  void ChangeBetIndex(bool plus) override;
  void OnClickSpinButton() override;
  void OnSpinButtonDown() override;
  void OnClickBetButton() override;
  void OnClickBetUpButton() override;
  void OnClickBetDownButton() override;
  void OnFinishFreeGames(bool isWin) override;
  void AnimatorEvent(const std::string& name);  // "CoinShot", "FreeStart", "CoinShow", "CoinSound"

 protected:
  void initNumbers() override;
  void spinStarts() override;
  void showTotal() override;
  void totalShown() override;

 private:
  void openBets();
  bool turnsBets();  // a press on one of the bet popup's buttons
};

}  // namespace tessarine
