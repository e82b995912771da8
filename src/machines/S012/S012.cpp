/*
 * Holds the round rules of the ice-cream machine and its handling of free games. While these go
 * on, the next spin is requested as soon as an answer lands. At their end showTotal quiets the
 * reels and hands the total to the stage's banner, which calls ShowBonusWin to count it up.
 */
#include "machines/S012/S012.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S012/S012Animator.h"
#include "machines/S012/S012ReelMachine.h"
#include "machines/S012/S012Sales.h"
#include "machines/S012/S012UIInformation.h"
#include "machines/S012/S012UINumber.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

const RoundData& S012::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S012";
    round.normalSymbols = 9;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free, SymbolType::Jackpot, S012Order::White,
                            S012Order::Choco, S012Order::Red,   S012Order::Wild};
    round.spin = Ask::SpinEx2;
    round.freeSpin = Ask::FreeSpinEx2;
    round.start = {};
    round.jackpot.restart = RoundData::Jackpot::Restart::BeforePopup;
    round.music = {"bgm_basic.mp3"};
    round.freeGames.music = {"bgm_freebasic.mp3", 1};
    round.afterBigWin.allFirst = true;
    return round;
  }();
  return data;
}

void S012::Init() {
  KitSlot::Init();
  playSound("se_open.mp3");
}

S012UINumber& S012::number() const {
  // The cast relies on uiNumber holding an S012UINumber.
  return static_cast<S012UINumber&>(*uiNumber);
}

// ---- free games ----

void S012::landAnswer() {
  KitSlot::landAnswer();
  // Read after the base has landed the answer. The next free spin is asked for when this answer
  // wins free games or when the running ones aren't over.
  const bool goesOn = free.runs() && !isRunOver();
  if (slotInfo().IsWinFreeGames || goesOn) nextSpin_.ask(round.freeSpin);
}

void S012::showTotal() {
  const SlotInfo& info = slotInfo();
  autoPlayTime = round.autoPlay;
  playSound("se_congratulation");
  HideNeonsign();
  reelMachine->PaylineReset();
  reelMachine->ChangeAllSymbolState(Symbol::States::Base);
  playMusic({"bgm_basic.mp3", 0.6f});
  if (info.FreeGamesTotalPayout > 0) {
    ticker().Congratulations(0);
  } else {
    ticker().HideAll();
  }
  S012Animator& stage = *reels().sales->uiAnimator;
  // The banner gets the total before the guests leave; the state changes 2.5 seconds later, which
  // leaves it time to show.
  stage.FreeGameResult(info.FreeGamesTotalPayout);
  stage.AllCharacterOut();
  after(object(), 2.5f, {this, [this] { ChangeState(States::FreeGamesResult); }});
}

void S012::ShowBonusWin() {
  // A booster doubles the counted sum, with ani_multiply as its badge.
  sum_.start(sumText, {.to = slotInfo().FreeGamesTotalPayout,
                       .seconds = 0.7f,
                       .digits = 11,
                       .doubles = myInfo().UseItemBooster(),
                       .badge = ani_multiply});
}

void S012::OnFreeWinPopupButton() {
  KitSlot::OnFreeWinPopupButton();
  reels().sales->OriginalOrderSet();
}

static const engine::Class<S012, KitSlot> declared("S012", [](auto& c) {
  c.field("sumText", &S012::sumText);
  c.field("ani_multiply", &S012::ani_multiply);
  c.method("ShowBonusWin", &S012::ShowBonusWin);
});

}  // namespace tessarine
