/*
 * Builds a slot from S010's settings with a few of them changed, and gives the slot and its reels
 * the same data. Its own behaviour is the lit bet button, which goes out by a count of spins or by
 * a press.
 */
#include "engine/Class.h"

#include "machines/S010/S010.h"
#include "machines/coast/CoastReelMachine.h"
#include "machines/coast/CoastSymbol.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"

namespace tessarine {

// A coast at sunset: S010's twin.
class S026 : public CoastSlot {
 public:
  S026() : CoastSlot(data()) {}
  static const CoastData& data() {
    static const CoastData data = [] {
      // A copy, so the changes below don't reach S010.
      CoastData coast = S010::data();
      coast.round.code = "S026";
      coast.set.log = "S010SlotMachines";
      coast.round.meterDigits = {13};
      coast.round.freeGames.total = 3;
      coast.round.freeGames.boostedTotal = 5;
      coast.silencesMusic = false;
      return coast;
    }();
    return data;
  }
  void OnClickBetButton() override;

 protected:
  void spinStarts() override;

 private:
  void endHighlight();
};

// The bet button is lit until the player has used it, or has spun a few times.
void S026::spinStarts() {
  CoastSlot::spinStarts();
  // With 3 to go, the third spin puts the light out. At 0 the first test fails, and the count
  // never goes below it.
  if (BetButtonSpin > 0 && --BetButtonSpin == 0) endHighlight();
}

void S026::OnClickBetButton() {
  // A press while IsCheckAutoPlay is set leaves the light on.
  if (!slotInfo().IsCheckAutoPlay) endHighlight();
  CoastSlot::OnClickBetButton();
}

void S026::endHighlight() {
  // Ends the count too, or later spins would put the light out again.
  BetButtonSpin = 0;
  uiButton->BetButtonAction(false);
}

class S026ReelMachine : public CoastReelMachine {
 public:
  S026ReelMachine() : CoastReelMachine(S026::data()) {}
};

class S026Symbol : public CoastSymbol {
 public:
  S026Symbol() : CoastSymbol(0, true) {}
};

class S026UIInformation : public UIInformation {
 public:
  S026UIInformation() { totalLength = 13; }
  void Welcome() override {
    UIInformation::Welcome();
    CheckPressSpinToPlay(true, 6);
  }
};

static const engine::Class<S026, CoastSlot> declared("S026");
static const engine::Class<S026ReelMachine, CoastReelMachine> declaredSet("S026ReelMachine");
static const engine::Class<S026Symbol, CoastSymbol> declaredSymbol("S026Symbol");
static const engine::Class<S026UIInformation, UIInformation> declaredTicker("S026UIInformation");

}  // namespace tessarine
