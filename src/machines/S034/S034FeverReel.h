#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

class S034ReelMachine;

// Takes the middle reel's place in a fever. It turns through the temperatures, lands on one that is not above
// the server's, and climbs to that step by step. The player can't stop it.
class S034FeverReel : public KitReel {
 public:
  static constexpr int coolest = 7, hottest = 11;
  static constexpr int marker = 12;  // stands for any of them on the other reels
  static bool isTemperature(int symbol) { return symbol >= coolest && symbol <= hottest; }

  S034FeverReel() : KitReel({0.06f, {{3, 0.06f}, {-4, 0.04f}, {1, 0.02f}}}) {}
  void build(S034ReelMachine& set);

  void ReadySpin();  // shows in place of the middle reel
  void StartSpin() override;
  void Cool();      // before a spin
  void FeverEnd();  // gives way to it, and leaves it the temperature

  int nextFiller() override;
  void land(int place, Symbol& cell) override;
  void BounceDown() override;
  void BounceUp() override;
  void EndSpin() override;
  engine::Routine TargetSymbolFindingEvent();

  // ---- told by the clips of a step, once each ----
  void StopSound();
  void FailSound();

  engine::Ref<engine::Object> Mercury, Wall;  // of the thermometer, and of heat: they rise with it

 private:
  S034ReelMachine& machineSet() const;
  void lay(int middle, Symbol::States state);
  void heat(int symbol);

  int symbolIndex = coolest;      // comes in next; in a step: stands in the middle after it
  int StoptargetIndex = coolest;  // on which it lands
  bool blank = false;             // comes in next
  bool isOver = false;            // the last step
  bool failSoundCheck = false, stopSoundCheck = false;
};

}  // namespace tessarine
