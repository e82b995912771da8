/*
 * Sets up the werewolf round and ends its free games. data() is filled once and handed to the kit,
 * which calls the three overrides around the total. They pass the work on: uiAnimator shows the
 * window with the coins, and reels() puts box, marks and villagers back.
 */
#include "machines/S013/S013.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S013/S013Animator.h"
#include "machines/S013/S013NeonsignEffect.h"
#include "machines/S013/S013ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"

namespace tessarine {

class S013UIInformation : public UIInformation {
 public:
  S013UIInformation() { totalLength = 9; }
  void WheelActivated() { line(aniBlinkText, textBlink, 3, "Wheel Activated"); }
  void SpinTheWheel() { line(aniBlinkText, textBlink, 3, "SPIN THE WHEEL"); }
};

// The object is filled on the first call and the same one is handed out after that.
const RoundData& S013::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S013";
    round.pressLog = "S013 Slot";
    round.holdLog = "S013SlotMachines";
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Bonus, SymbolType::Jackpot};
    round.freeSpin = Ask::FreeSpinEx;
    round.start = {};
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music.name = "bgm_basic.mp3";
    round.freeGames.music.name = "bgm_freebasic.mp3";
    round.freeGames.total = 3.5f;
    round.freeGames.boostedTotal = 6;
    round.freeGames.celebration = 2.5f;
    round.sign = RoundData::signOf<S013NeonsignEffect::States>();
    return round;
  }();
  return data;
}

// The wolf howls, and shows what he has brought.
void S013::showTotal() {
  // openFreeGames() had set this to 0.6 seconds for the free games; the round's own pause comes
  // back here.
  autoPlayTime = round.autoPlay;
  reels().uiAnimator->SetFreeGameResult(slotInfo().FreeGamesTotalPayout);
  reels().uiAnimator->EndFreeGame();
  HideNeonsign();
  reels().PaylineReset();
  ChangeState(States::FreeGamesResult);
}

void S013::totalShown() {
  reels().endFreeGames();
}

void S013::celebrateTotal() {
  // Only the wolf rises here; the box goes home in endFreeGames().
  reels().ReelBoxMove(S013ReelMachine::ReelState::AnimatorRestitution);
  KitSlot::celebrateTotal();
}

static const engine::Class<S013, KitSlot> root("S013");
static const engine::Class<S013UIInformation, UIInformation> bar("S013UIInformation");

}  // namespace tessarine
