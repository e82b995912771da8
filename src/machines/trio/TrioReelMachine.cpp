/*
 * Plays one of three reel sets that spin on one bet, each with its own multiplier, signs and
 * lines. Spin() sets the opening look, OnResponseSuccess() times the landing and reveals the
 * multiplier, and the present methods show the result. Totals and counts shared by the sets are
 * kept in slotInfo() and the root. The root's lastSign(), lastWinner() and nextLines() settle
 * which set speaks, counts or shows its lines on behalf of the others.
 */
#include "machines/trio/TrioReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S003/S003Effects.h"
#include "machines/S003/S003UIInformation.h"
#include "machines/trio/TrioSlot.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UISpriteNumber.h"
#include "slot/WinRange.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

using Fire = S003ReelFireEffect::State;
using Sign = NeonSign::State;

void TrioReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  const engine::Vec3 middle = slot.object().toLocal(object().worldPosition());
  normalWin->place({middle.x, middle.y, 0});
  uiImageNumber->Show("1");
}

int TrioReelMachine::multiplier() const {
  // An answer with multiplier 0 counts as 1, so the factor never wipes out a win.
  return std::max(1, spinInfo.Multiplier);
}

bool TrioReelMachine::hasSign() const {
  // In a free game the symbols in the window decide; in a paid spin it is the flag in the answer.
  return isFreeSpin() ? countOf(SymbolType::Free) > 0 : spinInfo.WinFreeGame == 1;
}

// ---- a spin ----

void TrioReelMachine::Spin() {
  // TrioSlot::spinStarts sets spinDelay to 2 before the last free game and to 0 otherwise, so this
  // gives 4 or 2 seconds.
  spinDuration = spinDelay + 2;
  KitReelMachine::Spin();
  if (isLastReelSet) multiplierEffect->Init();
  multiplierEffect->setActive(false);
  reelFireEffect->Show(isFreeSpin() ? Fire::Three : Fire::None);
  uiImageNumber->Show(isFreeSpin() ? "3" : "1");
  clearFrames();
  freeGameEffect->Show(S003FreeGameEffect::State::Spin);
}

// Each set begins to land as the one before it is through.
void TrioReelMachine::OnResponseSuccess() {
  const bool isLastGame = isFreeSpin() && slotInfo().FreeGamesCount == 0;
  if (trio.landsInTurn) {
    // Each set starts to land one full row of stops after the set before it. With five reels, a
    // stopDuration of 0.2 and a paid spinDuration of 2, set 0 begins at 1.2 seconds, set 1 at 2.2
    // and set 2 at 3.2.
    reels.front()->spinDuration = (isFreeSpin() ? spinDelay + 2.5f : spinDuration * 0.6f) +
                                  static_cast<float>(reelSetIndex * reelCols) * stopDuration;
  }
  KitReelMachine::OnResponseSuccess();
  // Adds up the games of the three sets; spinStarts has zeroed the sum, and award() shows it.
  if (isFreeSpin()) slotInfo().FreeGamesSubCount += spinInfo.FreeGameCount;
  after(object(), isLastGame ? 1 : 0, {this, &TrioReelMachine::ShowMultiplier});
}

void TrioReelMachine::ShowMultiplier() {
  // With a multiplier other than 3, 6 or 9 the display keeps what Spin() put there: 3 in a free
  // game, else 1.
  const Fire fire = multiplier() == 9   ? Fire::Nine
                    : multiplier() == 6 ? Fire::Six
                    : multiplier() == 3 ? Fire::Three
                                        : Fire::None;
  if (fire == Fire::None) return;
  uiImageNumber->Show(std::to_string(multiplier()));
  reelFireEffect->Show(fire);
  if (!isFreeSpin() || fire != Fire::Three) multiplierEffect->Show(fire);
  // The count is kept in the root and zeroed for each spin, so the sound comes with the third set
  // that shows nine.
  if (fire == Fire::Nine && ++machine().nineMultiplierCount == 3) playSound("se_allnine.mp3");
}

std::string TrioReelMachine::spinSound() const {
  return isLastReelSet ? data.spinSound : "";
}

void TrioReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  multiplierEffect->setActive(false);
  if (!machine().ticker().isMultiText()) return;
  machine().ticker().MultiTextCheck();
  machine().ticker().GoodLuck();
}

// The lowest set lands first: then the bar says what free games are worth.
void TrioReelMachine::releaseNext(KitReel& reel) {
  KitReelMachine::releaseNext(reel);
  if (isFreeSpin() && reelSetIndex == 0) machine().ticker().FreeAward();
}

void TrioReelMachine::reelLands(KitReel& reel) {
  KitReelMachine::reelLands(reel);
  if (!isFreeSpin() && hasSign()) CheckWinFreeGame(reel.index);
}

// The signs light up from the first reel of the lowest set to the last one of the highest.
void TrioReelMachine::CheckWinFreeGame(int reel) {
  // Set 0 lights up with reel 0, set 1 with reel 2 and set 2 with reel 4.
  if (reel != reelSetIndex * 2) return;
  freeGameEffect->Show(S003FreeGameEffect::State::Fire);
  machine().neonsignEffect->Show(Sign::FreeSymbol);
  // After a forced stop the sets no longer take turns, so one of them sounds for all.
  if (wasStopped() && machine().lastSign() != this) return;
  playSound("se_devils0" + std::to_string(reelSetIndex + 1));
  playSound("se_emberkins");
}

// ---- the result ----

WinType TrioReelMachine::winType() const {
  const SlotInfo& info = slotInfo();
  // Whole bets only: 1500 won on a bet of 100 is checked as 15, and a bet of zero as 0.
  return WinRange::CheckWin(info.Bet ? static_cast<int>(info.WinTotalPayout / info.Bet) : 0);
}

// It takes the place of what the sets before it have won.
void TrioReelMachine::winJackpot() {
  slotInfo().WinTotalPayout = 0;
  slotInfo().WinTotalPayout2 = 0;
  KitReelMachine::winJackpot();
}

void TrioReelMachine::presentLines() {
  KitReelMachine::presentLines();
  if (!slotInfo().IsWinFreeGames) freeGameEffect->Show(S003FreeGameEffect::State::Win);
}

void TrioReelMachine::presentNothing() {
  const SlotInfo& info = slotInfo();
  if (info.WinTotalPayout > 0 || info.IsWinFreeGames) {
    if (trio.dims) ChangeAllSymbolState(Symbol::States::Off);
  } else {
    machine().showSign(RoundData::Moment::Over);
  }
  KitReelMachine::presentNothing();
}

void TrioReelMachine::lightJackpot() {
  KitReelMachine::lightJackpot();
  AllChangeReelLineEffect(S003ReelLineEffect::EffectType::Jackpot);
  freeGameEffect->Show(S003FreeGameEffect::State::SuperFire);
  after(object(), data.jackpotWin, {this, &TrioReelMachine::clearFrames});
}

// As all light up together one is heard for all.
void TrioReelMachine::soundWin() const {
  if (GetState() == data.states.winLine || machine().lastWinner() == this) KitReelMachine::soundWin();
}

// Each counts its own win. The last one counts the balance, too, and says what all have won.
void TrioReelMachine::countWin() {
  if (machine().lastWinner() == this) {
    KitReelMachine::countWin();
  } else {
    // This shorter count ends in winCounted as well; without it the set would not go on.
    normalWin->ShowWin(counted(), {this, &TrioReelMachine::winCounted}, {}, {}, 1.6f, 15);
  }
}

// ---- line by line: one set after the other, then all together ----

void TrioReelMachine::showWinAgain(bool) {
  showLines(machine().nextLines() == this);
}

void TrioReelMachine::showLines(bool shows) {
  PaylineReset();
  if (!shows && trio.dims) ChangeAllSymbolState(Symbol::States::Off);
  enter(shows ? data.states.winLine : data.states.ready);
}

void TrioReelMachine::goOn(Ready next) {
  if (next != Ready::PassOver || slotInfo().IsAutoPlay) {
    KitReelMachine::goOn(next);
    return;
  }
  PaylineReset();
  ChangeState(data.states.ready);
  // The lines pass from set to set. If sets 0 and 2 have won, set 0 hands over to set 2; that one
  // finds no winner after it, and the loop below then shows both together.
  if (const auto other = machine().nextLines(this)) {
    ChangeAllSymbolState(trio.dims ? Symbol::States::Off : Symbol::States::Base);
    other->showLines(true);
    return;
  }
  for (auto set = machine().nextLines(); set; set = machine().nextLines(set)) set->showAllLines();
}

// ---- free games ----

void TrioReelMachine::ShowSuperFire(bool visible) {
  using State = S003FreeGameEffect::State;
  freeGameEffect->Show(visible ? State::SuperFire : State::Idle);
  if (!visible) ResetWinLinesAndSymbols();
}

void TrioReelMachine::ResetFreeGame() {
  ResetWinLinesAndSymbols();
  uiImageNumber->Show("1");
  freeGameEffect->Show(S003FreeGameEffect::State::Idle);
  reelFireEffect->Show(Fire::None);
}

void TrioReelMachine::showFreeSymbol() {
  const auto result = [this] { ChangeState(States::Result); };
  ChangeState(States::WinFreeSymbol);
  // Three ways lead to the result. With no sign in any set it comes at once. A set without one
  // waits othersWait, and a set with one takes award plus counted. By default that is 2.2 seconds
  // against 1 + 1.2, so the sets go on together; change these times together.
  if (!machine().lastSign()) {
    result();
    return;
  }
  if (!hasSign()) {
    after(object(), trio.othersWait, {this, result});
    return;
  }
  // The sign is looked for on the last reel. The checks below allow for none being found there,
  // and the award is given even so.
  const auto symbol = GetSymbol(reelCols - 1, SymbolType::Free);
  if (machine().lastSign() == this) playSound("voc_laugh");
  if (!wasStopped()) machine().neonsignEffect->Show(Sign::FreeSymbol);
  if (symbol) {
    symbol->ChangeState(Symbol::States::Win);
    const engine::Vec3 place = symbol->object().worldPosition();
    // Its own z is kept, so the plus moves over the symbol without changing its depth.
    goFreeGamePlus->setWorldPosition({place.x, place.y, goFreeGamePlus->worldPosition().z});
  }
  goFreeGamePlus->setActive(true);
  after(object(), trio.award, {this, &TrioReelMachine::award});
  after(object(), trio.award + trio.counted, {this, [this, symbol, result] {
                                                if (symbol) symbol->ChangeState(Symbol::States::Base);
                                                goFreeGamePlus->setActive(false);
                                                goFreeGameAward->setActive(false);
                                                result();
                                              }});
}

void TrioReelMachine::award() {
  goFreeGameAward->setActive(true);
  if (machine().lastSign() == this) playSound("se_freegameawarded");
  uiAwardNumber->Show(std::to_string(slotInfo().FreeGamesSubCount));
  // Each set with a sign adds one game. The number above is the sum for all sets, and the bar is
  // told the count only after the game has been added.
  machine().free.add(1);
  machine().ticker().CountFreeGame(slotInfo().FreeGamesCount);
}

static const engine::Class<TrioReelMachine, KitReelMachine> declared("TrioReelMachine", [](auto& c) {
  c.field("reelFireEffect", &TrioReelMachine::reelFireEffect);
  c.field("multiplierEffect", &TrioReelMachine::multiplierEffect);
  c.field("freeGameEffect", &TrioReelMachine::freeGameEffect);
  c.field("goFreeGamePlus", &TrioReelMachine::goFreeGamePlus);
  c.field("goFreeGameAward", &TrioReelMachine::goFreeGameAward);
  c.field("uiAwardNumber", &TrioReelMachine::uiAwardNumber);
  c.field("uiImageNumber", &TrioReelMachine::uiImageNumber);
});

}  // namespace tessarine
