/*
 * Sets up the game S005 and ties its stage, reels and ticker together. The constructor hands the
 * rules from data() to the base class; Init then prepares the common parts, the bonus stage and
 * the glows. During play the class mainly passes things on: a press on a reel's button goes to the
 * ticker and the reel machine, and the total is shown on a darkened, empty stage.
 */
#include "machines/S005/S005.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S005/S005BonusGame.h"
#include "machines/S005/S005Effects.h"
#include "machines/S005/S005ReelMachine.h"
#include "machines/S005/S005UIInformation.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

const RoundData& S005::data() {
  // Built on the first call and shared from then on, so nothing that changes during play belongs
  // in here. The constructor needs it before there is a finished S005, hence a static function.
  static const RoundData data = [] {
    RoundData round;
    round.code = "S005";
    round.normalSymbols = 7;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Bonus, SymbolType::Jackpot,
                            SymbolType::Blank};
    round.meterDigits = {20};
    round.start.clear();
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.afterBigWin.allFirst = true;
    round.afterNothing.prompt = 0.5f;
    return round;
  }();
  return data;
}

void S005::Init() {
  KitSlot::Init();
  // Gives the stage its pointer to this slot; it has to come before any bonus is opened.
  bonusGame->Init(*this);
  ResolutionSet();
}

void S005::OnClickReelStopButton(int reel) {
  Debug::Log("Slot.OnClickReelStopButton()::...");
  ticker().PressToStop();
  reels().OnClickReelStopButton(reel);
}

// The big glows reach further on long screens.
void S005::ResolutionSet() {
  // The objects are found by their path and used at once, so a renamed one must be changed here
  // too.
  const std::string table = "Reel_Effect/ReelEffLower/MachineLineEff/PayTableLight_Up";
  fitToScreen(*find(table), 430, 420);
  fitToScreen(*find(table + " (1)"), 430, 420);
  fitToScreen(*find("JewelLineEffect/ReelGreenEffLower/GreenMachineLineEff (2)/GreenBigLinePayTalbe"), 470,
              450);
  fitToScreen(*find("BonusGame/GreenBigBox/GreenBig"), 460, 450);
}

// Of free games, or of cases that held none.
void S005::showTotal() {
  reels().darken();
  bonusGame->ShowResult();
  KitSlot::showTotal();
  playSound("me_freeend");
}

static const engine::Class<S005, KitSlot> declared("S005", [](auto& c) {
  c.field("bonusGame", &S005::bonusGame);
  c.method("OnClickReelStopButton", &S005::OnClickReelStopButton);
});

}  // namespace tessarine
