/*
 * Leads a round of the auction machine and joins its reels to the panel above them. The number of
 * jackpot symbols, kept by the reels, decides both the kind of jackpot and the meter that starts
 * anew. When free games end, showTotal() first runs a routine that puts the board away, and the
 * base shows the total after it.
 */
#include "machines/S008/S008.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S008/S008Interface.h"
#include "machines/S008/S008ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

const RoundData& S008::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S008";
    round.states = RoundData::States::of<States>();
    round.states.freeTotal = States::BonusGamesResult;
    round.states.freeBigWin = States::BonusGamesBigWin;
    round.normalSymbols = 9;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Paddle, SymbolType::Free, SymbolType::Jackpot};
    round.start.clear();
    round.freeGames.music.name = "bgm_bonusgame.mp3";
    using Sign = NeonSign::State;
    round.sign = {{Moment::Spin, Sign::None}, {Moment::FreeSpin, Sign::None},
                  {Moment::Win, Sign::Win},   {Moment::FreeWin, Sign::Win},
                  {Moment::Over, Sign::None}, {Moment::BigWin, Sign::BigWinOrJackpotWin}};
    return round;
  }();
  return data;
}

void S008::initMeters() {
  uiInterface->ShowPrizes();
}

void S008::ChangeBetting(int index) {
  KitSlot::ChangeBetting(index);
  uiInterface->ShowPrizes();
}

// Once the last reel falls there is nothing to stop.
void S008::OnClickStopButton() {
  // The reels set this flag when the last one falls and clear it at the next Spin().
  if (!reels().isAllReelBounceDown) KitSlot::OnClickStopButton();
}

void S008::OnClickReelStopButton(int) {
  Debug::Log("Slot.OnClickReelStopButton()::...");
}

// ---- jackpots: the first one is that of five symbols ----

WinType S008::GetJackpotType(int) const {
  constexpr WinType types[] = {WinType::Jackpot,     WinType::MiniJackpot,  WinType::MinorJackpot,
                               WinType::MaxiJackpot, WinType::MajorJackpot, WinType::GrandJackpot};
  const int count = reels().jackpotCount;
  // One symbol gives MiniJackpot and five give GrandJackpot. A count of 0 or above 5 falls back to
  // the plain Jackpot, and the argument plays no part.
  return types[count <= 5 ? count : 0];
}

// Those of one and two symbols never grow.
int S008::wonMeter() const {
  // Five symbols give meter 0, four give 1 and three give 2. Two would give 3, which has no
  // growing meter, so the answer is -1.
  const int meter = 5 - reels().jackpotCount;
  return meter <= 2 ? meter : -1;
}

void S008::restartMeter(int index) {
  // A negative index has no meter to reset, but the prizes are still drawn anew, since the reels
  // hold them back after a jackpot.
  if (index >= 0) slotInfo().UpdateBaseJackpot(index);
  uiInterface->ShowPrizes();
}

void S008::OnJackpotPopupButton() {
  uiInterface->ClearJackpots();
  KitSlot::OnJackpotPopupButton();
}

// ---- free games ----

void S008::showTotal() {
  // Returns at once; the total of the base appears at the end of the routine.
  run(CloseBoard());
}

engine::Routine S008::CloseBoard() {
  uiInterface->CoverRows();
  reelMachine->ChangeAllSymbolState(Symbol::States::Base);
  co_await engine::seconds(2);
  uiInterface->Show(S008Interface::GameType::NomalGame);
  while (uiInterface->moves()) co_await engine::nextFrame();
  // Emptied only after the panel has stopped moving, so the paddles do not vanish while the board
  // slides away.
  uiInterface->ClearBoard();
  HideNeonsign();
  playSound("me_congratulations");
  KitSlot::showTotal();
}

static const engine::Class<S008, KitSlot> declared("S008", [](auto& c) {
  c.field("uiInterface", &S008::uiInterface);
  c.method("OnClickReelStopButton", &S008::OnClickReelStopButton);
});

}  // namespace tessarine
