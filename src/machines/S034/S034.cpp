/*
 * Runs a classic three-part round in which a temperature on the reels starts a fever before the
 * win is shown. layWindow() hides the temperature behind a marker and keeps it in
 * targetSymbolIndex, and decide() turns that into a bonus. presentBonus() enters WinBonus, play()
 * then hands over to FeverReel, and the fever reel sets Result when it is done, so present() runs
 * a second time for the pay. targetSymbolIndex stays set until the next Spin(), and lighting,
 * sound and win line all branch on it.
 */
#include "machines/S034/S034.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S034/S034Effects.h"
#include "machines/S034/S034FeverReel.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"

namespace tessarine {

using Cell = Symbol::States;
using Board = S034BoardEffect::States;

constexpr int seven = 5, wild = SymbolType::Wild, jackpot = SymbolType::Jackpot;
constexpr int fever = S034FeverReel::marker;

const RoundData& S034::data() {
  static const RoundData data = [] {
    RoundData round = classicRound("S034");
    round.normalSymbols = 6;
    // 7 to 11 are the temperatures; fever, 12, is the marker that hides them.
    round.specialSymbols = {wild, jackpot, 7, 8, 9, 10, 11, fever, SymbolType::Blank};
    round.meterDigits = {22};
    round.creditsDelay = 0;
    round.afterJackpot = {};
    return round;
  }();
  return data;
}

const ReelSetData& S034ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    set.fillers.opens = {-1, -1, -1, jackpot, jackpot, jackpot, -1, -1, -1};
    set.loopsSpinSound = true;
    set.frames = ReelSetData::Frames::of<S034ReelLineEffect::EffectType>();
    set.frames.special = set.frames.hold;
    set.jackpot = {.symbol = jackpot, .countsApart = true};
    set.countsGamesApart = true;  // a fever pays what its window does
    // The bonus comes first, so the fever has run before a jackpot or win is shown.
    set.order = {Outcome::Bonus, Outcome::Jackpot, Outcome::Win};
    set.counter.place = {0, -50, 0};
    set.counterWait = 0;
    set.buttonBack = {};
    set.bigWin = set.allLines = 1.5f;
    set.oneLine = 2;
    set.jackpotRests = true;
    set.winCounted = {.showsWin = true};
    return set;
  }();
  return data;
}

void S034ReelMachine::Init(Slot& slot, int index, int payLines) {
  ClassicReelMachine::Init(slot, index, payLines);
  // After the base Init, since build() reads the rows, cell pitch and symbol clone of this set.
  FeverReel->build(*this);
}

void S034ReelMachine::play() {
  // The fever begins two seconds after presentBonus(). Leaving WinBonus first keeps this branch
  // from starting it again; from here the fever reel decides when Result comes.
  if (!EqualsState(States::WinBonus)) {
    ClassicReelMachine::play();
  } else if (WaitForSeconds(2)) {
    ChangeState(States::Ready);
    FeverReel->ReadySpin();
    AllChangeReelLineEffect(S034ReelLineEffect::EffectType::FeverOff);
    showFrame(1, S034ReelLineEffect::EffectType::FeverBonus);
    boardEffect->Show(Board::FeverSpin);
    machine().ticker().GoodLuck();
    FeverReel->StartSpin();
  }
}

void S034ReelMachine::Spin() {
  // Zero means no fever. A value left from the last round would make decide() start another one.
  targetSymbolIndex = 0;
  boardEffect->Show(Board::Spin);
  FeverReel->Cool();
  ClassicReelMachine::Spin();
}

// One symbol in five is a jackpot's, or a fever.
void S034ReelMachine::fillStrips() {
  ClassicReelMachine::fillStrips();
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; position += 2) {  // between blanks
      // The middle reel gets the marker and the outer ones the jackpot, so a bare temperature is
      // never put in by this loop.
      if (engine::Random::below(5) == 0) reelStrips(reel, position) = reel == 1 ? fever : jackpot;
    }
  }
}

// ---- the answer ----

// Which temperature it is nobody sees yet.
void S034ReelMachine::layWindow() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      int& symbol = window(row, reel);
      // A 9 in the window becomes 12 and targetSymbolIndex becomes 9. This must come before the
      // base lays the window, or the reels would land showing the temperature.
      if (S034FeverReel::isTemperature(symbol)) targetSymbolIndex = std::exchange(symbol, fever);
    }
  }
  ClassicReelMachine::layWindow();
}

void S034ReelMachine::decide() {
  if (targetSymbolIndex) winBonus();
  ClassicReelMachine::decide();
}

static bool isSeven(int symbol) {
  return symbol == seven || symbol == wild;
}

bool S034ReelMachine::fits(int first, int next) const {
  // A seven or wild goes on with a seven, a wild or the fever; a jackpot only with a jackpot. Any
  // other first symbol fits nothing.
  return isSeven(first) ? isSeven(next) || next == fever : first == jackpot && next == jackpot;
}

bool S034ReelMachine::isPremium(int symbol) const {
  return isSeven(symbol) || symbol == jackpot;
}

bool S034ReelMachine::raisesHope() const {
  // A fever in the middle has its own special sound, so it raises no hope for the last reel.
  return SpecialSoundIndex > 1 && middle(1) != fever;
}

bool S034ReelMachine::soundsSpecial(int reel) const {
  return ClassicReelMachine::soundsSpecial(reel) || (reel == 1 && middle(1) == fever);
}

// Its pay tells a fever's own win from one of the whole row.
bool S034ReelMachine::CheckFreverWin() const {
  const auto isBar = [](int symbol) { return symbol >= 0 && symbol <= 2; };
  const auto pays = static_cast<int>(spinInfo.Dividend);
  // Temperature 7 pays 2, 8 pays 3, up to 11, which pays 6 or 10. With 9 in the middle a dividend
  // of 4 is therefore the fever's own, unless both outer reels show bars (0 to 2), when the row is
  // taken to have won.
  return targetSymbolIndex && !(isBar(middle(0)) && isBar(middle(2))) &&
         (pays == targetSymbolIndex - 5 || (targetSymbolIndex == S034FeverReel::hottest && pays == 10));
}

void S034ReelMachine::CheckWinLine() {
  const bool isRow = !CheckFreverWin();
  // A fever's own win marks the middle reel alone.
  WinReelLine = {isRow, true, isRow};
}

// ---- while the reels land ----

// The fever reel turns alone.
void S034ReelMachine::releaseNext(KitReel& reel) {
  // The fever reel is built with reelCols as its index, one past the last reel, so its landing
  // releases no other.
  if (isInWindow(reel)) ClassicReelMachine::releaseNext(reel);
}

// ---- the result ----

// Once after the reels, and again after a fever: then for what it has won.
void S034ReelMachine::present() {
  if (slotInfo().IsRemainBonusGames()) {
    slotInfo().IsRemainBonusGames(false);
    // Puts the temperature on the middle reel before the base shows the win, which needs that reel
    // back in the window.
    FeverReel->FeverEnd();
    keepWindow();
    machine().ticker().SpinStarts();  // instead of its good wishes
    returnButton();
  }
  boardEffect->Show(Board::Off);
  ClassicReelMachine::present();
}

void S034ReelMachine::presentBonus() {
  // The two flags hand the round over: the bonus is spent here, and the second tells the next
  // present() that a fever has been played.
  slotInfo().IsWinBonusGames = false;
  slotInfo().IsRemainBonusGames(true);
  playSound("me_congratulation.mp3");
  lightSymbol(fever);
  boardEffect->Show(Board::Fever);
  enter(States::WinBonus);
}

// The fever has a jingle of its own.
void S034ReelMachine::soundWin() const {
  if (!targetSymbolIndex) ClassicReelMachine::soundWin();
}

void S034ReelMachine::lightWin(bool isBig) {
  if (targetSymbolIndex) {
    AllChangeReelLineEffect(S034ReelLineEffect::EffectType::FeverResult);
    boardEffect->Show(Board::Result);
  } else {
    ClassicReelMachine::lightWin(isBig);
    if (isBig) boardEffect->Show(Board::BigWin);
  }
}

// The others go out, and breathe while the win is shown again.
void S034ReelMachine::ShowAllWinLineAndSymbol() {
  ClassicReelMachine::ShowAllWinLineAndSymbol();
  // On the first pass the losing cells just stay off.
  if (isFirstPass) return;
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) {
      if (cell->Equals(Cell::Off)) cell->ChangeState(Cell::Etc);
    }
  }
}

void S034ReelMachine::showLine() {
  ShowWinSymbol(Cell::Win);
  ChangeState(States::WinLineEnd);
}

static const engine::Class<S034, ClassicSlot> declared("S034");
static const engine::Class<S034ReelMachine, ClassicReelMachine> declaredSet("S034ReelMachine", [](auto& c) {
  c.field("FeverReel", &S034ReelMachine::FeverReel);
  c.field("boardEffect", &S034ReelMachine::boardEffect);
});

}  // namespace tessarine
