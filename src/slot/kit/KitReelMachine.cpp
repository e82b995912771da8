/*
 * Takes one reel set through a spin as a state machine. Spin() clears the last round and enters
 * the start state; play() then acts on the current state at each step. The reels report back: each
 * one released to stop releases the next in stopOrder(), and once all rest, allReelsRest() leads
 * on to the result. From there play() times the win, the cycle of lines and the celebrations, with
 * the ready popup state as the gate between them. Stop presses shorten this path through
 * isForcedStopReels.
 */
#include "slot/kit/KitReelMachine.h"

#include <algorithm>
#include <utility>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "slot/ModeSlot.h"
#include "slot/PayTable.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"
#include "slot/kit/Look.h"

namespace tessarine {

using engine::Random;

KitSlot& KitReelMachine::machine() const {
  // The cast is unchecked: the set must stand under a KitSlot.
  return static_cast<KitSlot&>(*slot);
}

bool KitReelMachine::isFreeSpin() const {
  return slotInfo().IsRemainFreeGames();
}

void KitReelMachine::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  PayTable::SetPayTable(myInfo().SlotIndex, payRows, reelCols, payLines);
  drawLines();
  // The counter over the reels is copied from the lobby only when none is bound; otherwise the one
  // at hand is just set up again.
  if (!normalWin) {
    engine::Object& root = machine().object();
    const auto& counter = data.counter;
    normalWin = ProcUtil::GetLobbyObject("NormalWin")->copy(&root)->get<UINormalWin>();
    normalWin->Init(counter.place, counter.scale,
                    counter.parent.empty() ? &root : root.findDeep(counter.parent).get());
  } else {
    normalWin->Init();
  }
  if (data.fillers.opens.empty()) {
    keepWindow();
  } else {
    openWith(data.fillers.opens);
  }
  ChangeState(data.states.ready);
}

void KitReelMachine::drawPayLines(const ReelSetData::PayLines& lines) {
  using Form = ReelSetData::PayLines::Form;
  switch (lines.form) {
    case Form::None:
      break;
    case Form::Ribbons:
      CreatePayLinesPool(lines.margin, lines.depth, lines.height);
      break;
    case Form::OneColor:
      CreateOneColorPayLinesPool(lines.color, lines.margin, lines.depth, lines.height);
      break;
    case Form::Thin:
      CreatePayLinesPool(lines.color, lines.margin, lines.depth, lines.height);
      break;
  }
}

// ---- states ----

void KitReelMachine::step() {
  ReelMachine::step();
  if (GetState()) play();
}

// The state is read once, so a change made here is acted on at the next step. Branches that wait
// return until their time is up, and only then change anything.
void KitReelMachine::play() {
  const StateValue state = GetState();
  const ReelSetData::States& states = data.states;
  if (state == states.start) {
    startReels();
    ChangeState(states.spin);
  } else if (state == states.result) {
    present();
  } else if (state == states.win) {
    const bool isBig = slotInfo().IsGreaterThanWin;
    if (!WaitForSeconds(isBig ? data.bigWin : data.allLines)) return;
    reelSetInfo->WinLineCount = 0;
    if (isBig) {
      ChangeState(states.ready);
      machine().celebrate(*this, machine().round.states.bigWin);
    } else {
      SetReadyPopup(Ready::WinCounted);
    }
  } else if (state == states.winLine) {
    showLine();
  } else if (state == states.winLineEnd) {
    if (!WaitForSeconds(data.oneLine)) return;
    // While lines are left the cycle shows the next one; after the last, the pass is over and goes
    // through the popup gate.
    if (reelSetInfo->WinLineCount < static_cast<int>(reelSetInfo->winLineList.size())) {
      ChangeState(states.winLine);
    } else {
      isFirstPass = false;
      SetReadyPopup(Ready::PassOver);
    }
  } else if (state == states.winJackpot) {
    if (!WaitForSeconds(data.jackpotWin)) return;
    if (data.jackpotRests) ChangeAllSymbolState(Symbol::States::Base);
    ChangeState(states.ready);
    machine().celebrate(*this, machine().round.states.jackpot);
    jackpotSeen();
  } else if (state == states.freeEnd) {
    if (!WaitForSeconds(data.freeRest)) return;
    freeGameRested();
    PaylineReset();
    nextFreeGame();
  } else if (state == states.readyPopup) {
    if (ModeSlot::ProcReadyPopup()) goOn(next_);
  }
}

void KitReelMachine::SetReadyPopup(Ready next) {
  next_ = next;
  ChangeState(data.states.readyPopup);
}

// ---- what scrolls past ----

void KitReelMachine::RandomReelSymbols(int mode) {
  if (data.fillers.hasBlanks) {
    fillStrips();
  } else {
    ReelMachine::RandomReelSymbols(mode);
  }
}

void KitReelMachine::fillStrips() {
  const ReelSetData::Fillers& fillers = data.fillers;
  // Free games have a list of their own only where it is filled; otherwise they use the paid one.
  // If the chosen list is empty, normal symbols are drawn at random.
  const std::vector<int>& ids = isFreeSpin() && !fillers.free.empty() ? fillers.free : fillers.paid;
  // With blanks the strip alternates: symbols on even positions, blanks on odd ones.
  const auto isBlank = [&](int position) { return fillers.hasBlanks && position % 2 == 1; };
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      reelStrips(reel, position) = isBlank(position) ? static_cast<int>(SymbolType::Blank)
                                   : ids.empty()
                                       ? Slot::GetServerSymbolIndex(Random::below(*Slot::normalSymbolCount))
                                       : ids[Random::below(static_cast<int>(ids.size()))];
    }
    for (const auto& plant : fillers.plants) {
      // Without a value for `inFreeGames` the comparison is with itself, so the plant applies to
      // both kinds of spin.
      if (plant.inFreeGames.value_or(isFreeSpin()) != isFreeSpin()) continue;
      // A negative `reel` means every reel, each with its own draw. At 25 percent the draws 0 to
      // 24 plant the symbol.
      if ((plant.reel >= 0 && plant.reel != reel) || Random::below(100) >= plant.percent) continue;
      // The last position is never drawn, so the step from a blank to the symbol after it stays on
      // the strip: 7 becomes 8.
      const int position = Random::below(reelStripsLength - 1);
      reelStrips(reel, isBlank(position) ? position + 1 : position) = plant.symbol;
    }
  }
}

// Between blanks and symbols that take turns the result must fit on what stands there already.
void KitReelMachine::placeResult(Reel& reel) {
  if (!data.fillers.hasBlanks || CheckReelStripsOrder(reel.index, reel.stopIndex + 1)) return;
  // One step changes odd to even or back. From 2 upwards it goes down, below that up, so 2 becomes
  // 1 and 1 becomes 2.
  reel.stopIndex += reel.stopIndex >= 2 ? -1 : 1;
}

// ---- a spin ----

void KitReelMachine::OnClickSpinButton() {
  Debug::LogFormat("{}.OnClickSpinButton()::...",
                   data.log.empty() ? machine().round.code + "SlotMachines" : data.log);
  Spin();
}

void KitReelMachine::Spin() {
  reelSetInfo->IsDoneSpin = false;
  reelSetInfo->PreSpecialSymbolCount = reelSetInfo->SpecialSymbolCount = specialSymbolCount = 0;
  isForcedStopReels = isReadyToStopReels = isStopAllReels = isPlayRainbowSound = isFirstPass = false;
  wasStopped_ = isStopKept_ = isButtonTaken_ = false;
  tempBet = 0;
  won_.clear();
  reelSetInfo->winLineList.clear();
  PaylineReset();
  ResetTimer();  // a line may have been shown for a while
  InitReelSymbol(false);
  fillStrips();
  ChangeState(data.states.start);
}

std::vector<KitReel*> KitReelMachine::stopOrder() const {
  std::vector<KitReel*> order;
  for (int i = 0; i < reelCols; ++i) {
    order.push_back(static_cast<KitReel*>(reels[i].get()));
  }
  return order;
}

bool KitReelMachine::isLast(const KitReel& reel) const {
  const auto order = stopOrder();
  return !order.empty() && order.back() == &reel;
}

bool KitReelMachine::isInWindow(const KitReel& reel) const {
  return reel.index < reelCols && reels[reel.index].get() == &reel;
}

// Only the first reel may stop by itself; the others wait for releaseNext().
void KitReelMachine::StartSpin() {
  const auto order = stopOrder();
  if (!order.empty()) order.front()->isStopReady = true;
  for (KitReel* reel : order) reel->StartSpin();
}

void KitReelMachine::showFrame(int reel, StateValue effect) {
  if (effect && reel < static_cast<int>(arrReelLineEffect.size())) arrReelLineEffect[reel]->Show(effect);
}

void KitReelMachine::AllChangeReelLineEffect(StateValue effect) {
  for (int reel = 0; reel < reelCols; ++reel) showFrame(reel, effect);
}

void KitReelMachine::clearFrames() {
  for (const auto& frame : arrReelLineEffect) frame->HideAll();
}

void KitReelMachine::OnClickStopButton() {
  Debug::LogFormat("{}SlotMachines.OnClickStopButton()::...", machine().round.code);
  if (!isReadyToStopReels) {  // there is nothing to land on
    // Remembers the early press only where the machine's data wants it; the reels spin on either
    // way.
    isStopKept_ = data.stop.keepsEarly;
    return;
  }
  wasStopped_ = true;
  hurryReels();
}

// Shortens the wait of all reels, but not their order: each still needs its release, unless the
// snap at once cuts in.
void KitReelMachine::hurryReels() {
  isForcedStopReels = true;
  for (const auto& reel : reels) reel->spinDuration = data.stop.wait;
}

void KitReelMachine::fail() {
  for (KitReel* reel : stopOrder()) reel->standStill();
  stopSound(spinSound());
  ChangeState(data.states.ready);
}

void KitReelMachine::reelSpins(KitReel& reel) {
  const std::string sound = spinSound();
  // Starts with the last reel to land, the same one that ends it in reelLands().
  if (isLast(reel) && !sound.empty()) SoundManager::Instance().Play(sound, data.loopsSpinSound);
}

// After a press all land at once, as soon as the last reel finds out.
void KitReelMachine::reelTurns(KitReel& reel) {
  if (!isForcedStopReels || data.stop.snap != ReelSetData::Stop::Snap::AtOnce || !isLast(reel)) return;
  // Cleared first, so that the snap happens once and not at each further frame.
  isForcedStopReels = false;
  reel.isForcedStopReel = true;
  SetForcedStopReels();
}

void KitReelMachine::reelStops(KitReel& reel) {
  if (!isLast(reel)) releaseNext(reel);
}

// `reel` must be in the stop order with another behind it; reelStops() keeps the last one away.
void KitReelMachine::releaseNext(KitReel& reel) {
  const auto order = stopOrder();
  const auto next = std::find(order.begin(), order.end(), &reel) + 1;
  (*next)->isStopReady = true;
  (*next)->spinDuration = isForcedStopReels ? data.stop.wait : nextWait(reel.index);
}

// After reel 2 one symbol is enough to hope on; after reel 3 it takes two.
bool KitReelMachine::scatterMayCome(int reel, int count) {
  return (reel <= 2 && count >= 1) || (reel <= 3 && count >= 2);
}

// Reels count from 0, so after reel 2 there must be three symbols.
bool KitReelMachine::jackpotMayCome(int reel, int count) {
  return reel <= 3 && reel < count;
}

// Adds the reel just released to the running count that Spin() has zeroed, so it may be called
// only once for each reel. A possible win earns the longer teaser wait, any other case the usual
// one.
float KitReelMachine::nextWait(int reel) {
  using Rule = ReelSetData::Teaser::Rule;
  const ReelSetData::Teaser& teaser = data.teaser;
  ReelSetInfo& info = *reelSetInfo;
  int& count = info.PreSpecialSymbolCount;
  if (info.arrSpecialSymbol.at(reel)) ++count;
  bool mayCome = false;
  if (teaser.rule == Rule::Scatter) {
    mayCome = info.HasFreeGameSymbol || info.HasBonusGameSymbol ? scatterMayCome(reel, count)
              : info.HasJackpotSymbol                           ? jackpotMayCome(reel, count)
                                                                : false;
  } else if (teaser.rule == Rule::Leading) {
    mayCome = reel < count && reel < 2;
  }
  if (teaser.endsAtThree && count == 3) mayCome = false;
  return mayCome ? teaser.seconds.value_or(spinDelay) : stopDuration;
}

void KitReelMachine::reelLands(KitReel& reel) {
  const bool last = isLast(reel);
  if (last) stopSound(spinSound());
  // After a press the reels land together, so only the last one sounds.
  if (last || !wasStopped_) playSound(data.landSound);
}

void KitReelMachine::reelRests() {
  // Reels outside this spin's order are asked too; they count as resting from the start.
  const bool allRest = std::all_of(reels.begin(), reels.end(), [](const auto& reel) {
    return static_cast<const KitReel&>(*reel).isResting();
  });
  if (allRest) allReelsRest();
}

// Of several sets none shows its result before all rest; the root tells them.
void KitReelMachine::allReelsRest() {
  if (isForcedStopReels && data.stop.snap == ReelSetData::Stop::Snap::AllAtRest) SetForcedStopReels();
  isStopAllReels = machine().sets().size() > 1;
  // A set that would go straight to its result waits in the ready state instead; one with another
  // stopped state goes there at once.
  const bool waits = isStopAllReels && data.states.stopped == data.states.result;
  ChangeState(waits ? data.states.ready : data.states.stopped);
}

// Puts the reels on the result. Clearing isSpinning ends their loops, so that a spinning reel goes
// straight to its bounce. At once, reels that already rest are left alone; in the other case all
// are set again.
void KitReelMachine::SetForcedStopReels() {
  const bool isAtOnce = data.stop.snap == ReelSetData::Stop::Snap::AtOnce;
  for (KitReel* reel : stopOrder()) {
    if (isAtOnce && reel->isResting()) continue;
    reel->isSpinning = false;
    reel->SetForcedStopReel(Symbol::States::Base);
  }
  stopSound(spinSound());
  playSound(data.stop.sound);
}

static const engine::Class<KitReelMachine, ReelMachine> declared("KitReelMachine", [](auto& c) {
  c.field("normalWin", &KitReelMachine::normalWin);
  c.field("arrReelLineEffect", &KitReelMachine::arrReelLineEffect);
});

}  // namespace tessarine
