#include "machines/S053/S053.h"

#include "engine/Class.h"

#include "machines/S053/S053Popup.h"
#include "machines/S053/S053ReelMachine.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINumber.h"

namespace tessarine {

const RoundData& S053::data() {
  static const RoundData data = [] {
    RoundData round = blockRound("S053");
    round.normalSymbols = 9;
    round.specialSymbols = {SymbolType::Free1, SymbolType::Free2, SymbolType::Free};
    round.creditsDelay = 0.1f;
    round.freeGames.total = 4;
    round.freeGames.boostedTotal = 6;
    round.afterBigWin = {};
    return round;
  }();
  return data;
}

void S053::initNumbers() {
  uiNumber->SetLenght(5, 9, 17);
  BlockSlot::initNumbers();
}

// The popup of a big total is asked for while the balance counts already: no spin may start below it.
void S053::play() {
  if (GetState() == round.states.readyPopup && GUIManager::Instance().ActionWinPopupClose) return;
  BlockSlot::play();
}

// What has won rests below the popup, and shines again after it.
void S053::showCelebration() {
  reels().ShowWinSymbol(Symbol::States::Base);
}

void S053::OnFinishFreeGames(bool isWin) {
  reels().ShowWinSymbol(Symbol::States::Win);
  BlockSlot::OnFinishFreeGames(isWin);
}

// ---- free games ----

void S053::showTotal() {
  ChangeState(States::FreeGamesResult);
  after(object(), 1, {this, [this] {
                        reels().uiPopup->ShowWinFreeBoard(true);
                        reels().uiPopup->ShowFreeTotalWin(slotInfo().FreeGamesTotalPayout);
                      }});
}

void S053::celebrateTotal() {
  reels().changeLines();
  reels().uiPopup->ShowWinFreeBoard(false);
  OnFreeWinPopupButton();
  if (!isBigTotal()) return;
  GUIManager::Instance().ShowWinPopup(totalType(), slotInfo().FreeGamesTotalPayout,
                                      {this, &S053::OnFreeWinPopupButton}, true);
}

static const engine::Class<S053, BlockSlot> declared("S053");

}  // namespace tessarine
