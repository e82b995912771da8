/*
 * Describes the round to the kit in one table and steps in where the kit's own course doesn't fit:
 * a direct big win and the end of the free games. The closing runs through the stage: showTotal()
 * starts a clip, whose call to FreeGameResult() moves the reel machine on to FreeFinish.
 */
#include "machines/S016/S016.h"

#include "engine/Class.h"

#include "machines/S016/S016Animator.h"
#include "machines/S016/S016ReelMachine.h"
#include "slot/SymbolType.h"

namespace tessarine {

const RoundData& S016::data() {
  // Built once, on the first call, and shared from then on; being static it is ready for the
  // constructor, which hands it to the base class.
  static const RoundData data = [] {
    RoundData round;
    round.code = "S016";
    round.pressLog = "S016 Slot";
    round.holdLog = "S016SlotMachines";
    round.states = RoundData::States::of<States>();
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot};
    round.spin = Ask::SpinEx2;
    round.freeSpin = Ask::FreeSpinEx;
    round.meterDigits = {22};
    for (const Press press : {Press::Spin, Press::Stop, Press::Auto}) round.sounds[press] = {"se_button1"};
    for (const Press press : {Press::Bet, Press::Shop, Press::Info}) round.sounds[press] = {"se_button2"};
    round.start = {};
    round.music = {"bgm_bonus1.mp3", 0.5f};
    round.autoPlay = 1;
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    return round;
  }();
  return data;
}

void S016::play() {
  if (GetState() == States::DirectBigWin) {
    CheckWinEvent = true;
    celebrateBigWin();
  } else {
    KitSlot::play();
  }
}

// The babies are put to bed first; that leads on to the total.
void S016::showTotal() {
  HideNeonsign();
  reelMachine->PaylineReset();
  reelMachine->ChangeAllSymbolState(Symbol::States::Base);
  S016Animator& stage = *reels().uiAnimator;
  // FreeGameResult() does nothing unless this is set, so it has to be set before the clip can call
  // back.
  stage.endFree = true;
  stage.EndFreeGame();
}

void S016::OnFinishFreeGames(bool isWin) {
  reels().checkTime = 0;
  CheckWinEvent = false;
  if (!free.runs()) startMusic();  // each free game has its own
  KitSlot::OnFinishFreeGames(isWin);
}

static const engine::Class<S016, KitSlot> declared("S016", [](auto& c) {
  c.method("OnFreeGameEndButton", &S016::OnFreeGameEndButton);
});

}  // namespace tessarine
