/*
 * Runs the spins of a classic reel set, whose wins stand in the middle row unless there are lines.
 * decide() counts how many reels from the left stop specially and whether the last one is held;
 * these two values then steer the waits, the landing sounds and CheckReelLineEffect() as the reels
 * come down. Spin() clears them together with WinReelLine, which CheckWinLine() fills and
 * ShowWinSymbol() reads. A rainbow begun for the held reel ends through stopRainbow() on its
 * landing, on a forced stop or when the result is presented.
 */
#include "slot/kit/ClassicReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"
#include "slot/kit/Look.h"

namespace tessarine {

void ClassicReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  slotInfo().IsClassicSlot = true;
  // ShowWinSymbol() indexes this by reel, and Spin() and CheckWinLine() only refill it, so it must
  // get its size here.
  WinReelLine.assign(static_cast<std::size_t>(reelCols), false);
}

int ClassicReelMachine::highestSymbol() const {
  // Normal symbols count from 0: with 7 of them the highest is 6.
  return machine().round.normalSymbols - 1;
}

bool ClassicReelMachine::isPremium(int symbol) const {
  return symbol == highestSymbol() || symbol == SymbolType::Wild || symbol > 40;
}

void ClassicReelMachine::ReelChangeSymbolState(int reel, Symbol::States premium, Symbol::States other) {
  for (int row = 0; row < reelRows; ++row) {
    const auto cell = cellAt(row, reel);
    cell->ChangeState(isPremium(cell->Index) ? premium : other);
  }
}

// ---- a spin ----

void ClassicReelMachine::Spin() {
  slotInfo().WinTotalPayout2 = 0;
  SymbolLineEffect = false;
  SpecialSoundIndex = 0;
  std::fill(WinReelLine.begin(), WinReelLine.end(), false);
  // Goes round from 1 to spinSounds: with 3 tunes the index runs 1, 2, 3, 1. spinSounds must not
  // be 0. The step comes before the base class's Spin(), so that spinSound() names the same tune
  // from there until it is stopped.
  reelSpinSoundIndex = reelSpinSoundIndex % data.spinSounds + 1;
  stopSound("se_reelwin");
  AllChangeReelLineEffect(data.frames.spin);
  KitReelMachine::Spin();
}

std::string ClassicReelMachine::spinSound() const {
  return fmt::format("se_reelspin{}.mp3", reelSpinSoundIndex);
}

float ClassicReelMachine::nextWait(int reel) {
  auto order = stopOrder();
  std::erase_if(order, [this](const KitReel* other) { return !isInWindow(*other); });
  const bool isBeforeLast = order.size() > 1 && order[order.size() - 2]->index == reel;
  // Reels outside the window have been dropped, so the last but one is counted among the visible
  // ones. If they stop in the order 0, 1, 2 and there is hope, reel 1 gets the teaser's seconds,
  // or spinDelay where none are set.
  return SymbolLineEffect && isBeforeLast ? data.teaser.seconds.value_or(spinDelay) : stopDuration;
}

void ClassicReelMachine::reelFalls(KitReel& reel) {
  // A reel forced by itself makes no sound. When the whole set is forced, the reels before the
  // last are silent, too, so one sound stands for all.
  if (reel.isForcedStopReel || (isForcedStopReels && !isLast(reel))) return;
  const bool isSpecial = !isForcedStopReels && isInWindow(reel) && soundsSpecial(reel.index);
  playSound(isSpecial ? "se_specialstop" : data.landSound);
}

void ClassicReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) stopSound(spinSound());
}

void ClassicReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  ChangeAllSymbolState(Symbol::States::Base);  // also of reels that rest already
  AllChangeReelLineEffect(data.frames.none);
  stopRainbow();
}

void ClassicReelMachine::fail() {
  KitReelMachine::fail();
  AllChangeReelLineEffect(data.frames.none);
}

void ClassicReelMachine::CheckReelLineEffect(int reel) {
  const ReelSetData::Frames& frames = data.frames;
  if (wasStopped()) return;
  showFrame(reel, frames.landed);
  if (held(reel)) lightHopes(reel);
  if (reel == 0) {
    if (SpecialSoundIndex > 0) showFrame(0, frames.hold);
  } else if (!SymbolLineEffect) {
    // The first reel may still show the hold frame from its own landing; the second one has ended
    // that hope.
    if (reel == 1) showFrame(0, frames.none);
    if (soundsSpecial(reel)) showFrame(reel, frames.special);
  } else if (reel == reelCols - 1) {
    ChangeAllSymbolState(Symbol::States::Base);
    AllChangeReelLineEffect(frames.none);
    stopRainbow();
  } else {
    // With three reels this is the landing of reel 1 while there is hope. The last reel has been
    // dealt with above, so reel + 1 exists.
    machine().ticker().GoodLuck();
    stopSound(spinSound());
    startRainbow(1, true);
    awaitLast(true);
    showFrame(reel, frames.hold);
    showFrame(reel + 1, frames.rainbow);
    reels[reel + 1]->boost = data.teaser.boost;
  }
}

// Cells that raise hopes stay lit on the first reels until one lands that ends them.
void ClassicReelMachine::lightHopes(int landed) {
  const auto rest = [this](int reel) {
    ReelChangeSymbolState(reel, Symbol::States::Base, Symbol::States::Base);
  };
  // Reads held() without a check. A machine that gives a state for reel 1 must therefore give one
  // for reel 0, which is dimmed along with it.
  const auto dim = [this](int reel) { ReelChangeSymbolState(reel, *held(reel), Symbol::States::Off); };
  rest(landed);
  if (landed == 0) {
    if (SpecialSoundIndex > 0) dim(0);
  } else {
    rest(0);
    if (landed > 1 || !SymbolLineEffect) return;
    // The player may stop the reels within this delay. The check is repeated inside, or cells
    // would go dark after the forced stop had set them to Base.
    after(object(), 0.05f, {this, [this, dim] {
                              if (wasStopped()) return;
                              dim(0);
                              dim(1);
                            }});
  }
}

void ClassicReelMachine::stopRainbow() {
  // Callers needn't know whether a rainbow runs: if none did, the teaser and the words of the
  // ticker are left alone.
  if (!endRainbow()) return;
  awaitLast(false);
  machine().ticker().SpinStarts();  // instead of its good wishes
}

// ---- the answer ----

void ClassicReelMachine::placeResult(Reel& reel) {
  KitReelMachine::placeResult(reel);
  const std::optional<int>& alone = data.fillers.alone;
  // An unset `alone` equals no symbol, so this returns then, too. Otherwise the two strip places
  // around the result must not repeat the symbol: with stopIndex 10 and three rows these are 10
  // and 14, and on a strip of 12 the latter wraps to 2.
  if (serverReelStrips(1, reel.index) != alone) return;
  for (const int position : {reel.stopIndex, reel.stopIndex + reelRows + 1}) {
    int& symbol = reelStrips(reel.index, position % reelStripsLength);
    if (symbol == alone) symbol = engine::Random::below(machine().round.normalSymbols);
  }
}

void ClassicReelMachine::decide() {
  SpecialSoundIndex = 0;
  while (SpecialSoundIndex < reelCols && fits(middle(0), middle(SpecialSoundIndex))) ++SpecialSoundIndex;
  // raisesHope() reads the count, so it has to be complete. By default jackpot, jackpot, other
  // counts 2 and raises hope; jackpot, other, jackpot counts 1 and doesn't.
  SymbolLineEffect = raisesHope();
  KitReelMachine::decide();
}

bool ClassicReelMachine::fits(int, int next) const {
  return next == data.jackpot.symbol;
}

bool ClassicReelMachine::raisesHope() const {
  return SpecialSoundIndex > 1;
}

void ClassicReelMachine::CheckWinLine() {
  std::fill(WinReelLine.begin(), WinReelLine.end(), true);
}

// ---- the result ----

void ClassicReelMachine::present() {
  stopRainbow();
  AllChangeReelLineEffect(data.frames.none);
  KitReelMachine::present();
}

void ClassicReelMachine::lightWin(bool isBig) {
  AllChangeReelLineEffect(isBig ? data.frames.bigWin : data.frames.win);
  SideSymbolChange(Symbol::States::Off);  // the next symbols look in at the window's edges
  if (isBig) machine().showSign(RoundData::Moment::BigWin);
}

void ClassicReelMachine::lightJackpot() {
  // Without a jackpot symbol there is nothing to look for in the window, so the jackpot is lit
  // like a win on lines.
  if (data.jackpot.symbol == ReelSetData::Special::none) {
    ShowAllWinLineAndSymbol();
  } else {
    lightSymbol(data.jackpot.symbol);
  }
}

void ClassicReelMachine::lightSymbol(int symbol) {
  KitReelMachine::ShowWinSymbol(symbol);
  ChangeWinSymbol(data.allLit);
}

void ClassicReelMachine::showLine() {
  // Without winning lines to show, the marked middle cells are lit instead, and the set moves on
  // to `ready` here.
  if (!reelSetInfo->winLineList.empty()) {
    KitReelMachine::showLine();
    return;
  }
  ShowWinSymbol(Symbol::States::Win);
  ChangeState(data.states.ready);
}

void ClassicReelMachine::ShowWinSymbol(Symbol::States state) {
  for (int reel = 0; reel < reelCols; ++reel) {
    if (WinReelLine[reel]) cellAt(1, reel)->ChangeState(state);
  }
}

void ClassicReelMachine::ShowAllWinLineAndSymbol() {
  ShowWinSymbol(Symbol::States::Win);
  KitReelMachine::ShowAllWinLineAndSymbol();
}

static const engine::Class<ClassicReelMachine, KitReelMachine> declared("ClassicReelMachine");

}  // namespace tessarine
