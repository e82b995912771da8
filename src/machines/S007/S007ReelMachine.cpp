/*
 * Runs reels on which three special symbols in the middle row win a feature.
 * CheckAllSpecialSymbol() writes what the window holds into reelSetInfo, and the landing reels
 * read it there to light frames and sign while a feature may still come. The present methods show
 * the outcome and set a state, from which play() leads free games, multiplier and jackpot on in
 * timed steps. A forced stop passes over the show reel by reel, so SetForcedStopReels() sets the
 * final lights itself.
 */
#include "machines/S007/S007ReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S007/S007.h"
#include "machines/S007/S007JackpotEffect.h"
#include "machines/S007/S007MultiplierBonus.h"
#include "machines/S007/S007PayTableEffect.h"
#include "machines/S007/S007ReelLineEffect.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

using Frame = S007ReelLineEffect::EffectType;
using Sign = NeonSign::State;

// Built on the first call and then shared. The constructor hands it to the base, so it must not
// depend on a finished object.
const ReelSetData& S007ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.log = "S002SlotMachines";
    set.resultLog = "S002ReelMachines.SetReelSeverData():: ";
    set.states = ReelSetData::States::of<States>();
    set.states.freeEnd = States::FreeGamesBonus;
    // The two lists differ in one symbol: 23 is among the paid fillers but not among the free
    // ones.
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 20, 23, 24, 25, 26},
                   .free = {0, 1, 2, 3, 4, 5, 20, 24, 25, 26},
                   .hasBlanks = true,
                   .waitsForTurn = true,
                   .opens = {-1, -1, -1, 24, 25, 26, -1, -1, -1}};
    set.teaser.rule = ReelSetData::Teaser::Rule::Leading;
    set.stop.sound = "se_stop1";
    set.payLines.form = ReelSetData::PayLines::Form::None;
    set.counter.place = {92, -235};  // over the reels
    set.winSound = "se_win";
    set.allLines = 1;
    set.freeRest = 1;
    set.winCounted = {};
    return set;
  }();
  return data;
}

// Each timed state breaks out until its wait is over, so it stays in force and the next call asks
// again. Free games go from WinFreeGames after 1 second to WinFreeGamesEffect, and after 2 more to
// nextFreeGame(). States not named here are left to the base.
void S007ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::WinFreeGames:
      if (!WaitForSeconds(1)) break;
      AllChangeReelLineEffect(Frame::Free);
      ShowWinSymbol(Symbol::States::Win);
      ChangeState(States::WinFreeGamesEffect);
      break;
    case States::WinFreeGamesEffect:
      if (!WaitForSeconds(2)) break;
      ShowWinSymbol(Symbol::States::Base);
      nextFreeGame();
      break;
    case States::MultiplierResult:
      // The total is multiplied on leaving this state, not in the next one, which is entered again
      // and again while it waits and would multiply each time.
      machine().multiplyTotal(spinInfo.Multiplier);
      ChangeState(States::MultiplierBonus);
      break;
    case States::MultiplierBonus:
      if (!WaitForSeconds(1)) break;
      ChangeState(States::Ready);
      machine().multiplierBonus->EndBonus();
      machine().endFreeGames();
      break;
    case States::WinJackpot:
      if (!WaitForSeconds(1)) break;
      machine().jackpotEffect->WinJackpot();
      ShowWinSymbol(Symbol::States::Win);
      ChangeState(States::WinJackpotEffect);
      break;
    case States::WinJackpotEffect:
      if (!WaitForSeconds(1)) break;
      AllChangeReelLineEffect(Frame::None);
      ShowWinSymbol(Symbol::States::Base);
      // The reels go back to Ready before the machine takes over with its own Jackpot state.
      ChangeState(States::Ready);
      machine().ChangeState(S007::States::Jackpot);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S007ReelMachine::Spin() {
  stopSound("se_win");
  clearFrames();
  AllChangeReelLineEffect(Frame::Spin);
  // Chosen before the base spins, because spinSound() hands out this name, and kept because
  // reelLands() must stop the same sound.
  spinSound_ = fmt::format("me_spin{}", engine::Random::range(1, 4));
  KitReelMachine::Spin();
}

void S007ReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) stopSound(spinSound_);
  const int specials = reelSetInfo->SpecialSymbolCount;
  // With a count of 2, reels 0 and 1 play se_bonuseffect and reel 2 plays se_stop4. With a count
  // of 0 each reel has its own sound, se_stop1 for reel 0.
  playSound(specials == 0           ? fmt::format("se_stop{}", reel.index + 1)
            : reel.index < specials ? "se_bonuseffect"
                                    : "se_stop4");
}

// Free games keep their own light.
void S007ReelMachine::clearFrames() {
  for (const auto& frame : arrReelLineEffect) {
    if (isFreeSpin()) {
      // The cast needs each frame in the list to be an S007ReelLineEffect, as HideFreeSpin() is
      // not part of Look.
      static_cast<S007ReelLineEffect&>(*frame).HideFreeSpin();
    } else {
      frame->HideAll();
    }
  }
}

void S007ReelMachine::ShowWinSymbol(Symbol::States state) {
  for (int reel = 0; reel < reelCols; ++reel) cellAt(1, reel)->ChangeState(state);
}

// ---- the answer ----

// Special symbols count in the middle row, and only when the first reel brings one.
int S007ReelMachine::CheckAllSpecialSymbol() {
  // Besides counting, this fills the flags that CheckReelLineEffect() reads as the reels land. A
  // free symbol, a blank and a jackpot symbol give true, false, true, a count of 2 and both flags
  // set.
  ReelSetInfo& info = *reelSetInfo;
  info.HasFreeGameSymbol = info.HasJackpotSymbol = false;
  int count = 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    const int symbol = window(1, reel);
    // The range test relies on the ids from Free1 to Free3 lying together.
    const bool isFree = symbol >= SymbolType::Free1 && symbol <= SymbolType::Free3,
               isJackpot = symbol == SymbolType::Jackpot;
    // Asking for reel 0 first keeps the test from reading the entry that the last spin left there.
    const bool counts = (isFree || isJackpot) && (reel == 0 || info.arrSpecialSymbol[0]);
    info.arrSpecialSymbol[reel] = counts;
    info.HasFreeGameSymbol |= counts && isFree;
    info.HasJackpotSymbol |= counts && isJackpot;
    count += counts;
  }
  return count;
}

void S007ReelMachine::decide() {
  // This is the count of the whole window. The one in reelSetInfo is another: it grows in
  // specialLands() as the reels land.
  specialSymbolCount = CheckAllSpecialSymbol();
  if (specialSymbolCount < 3) {
    // Free games are asked for first, so three special symbols of mixed kind win them if at least
    // one is a free symbol.
    winLines();
  } else if (reelSetInfo->HasFreeGameSymbol) {
    winFreeGames();
  } else {
    winJackpot();
  }
}

// ---- the result ----

void S007ReelMachine::presentFreeGames() {
  playSound("me_freegamewin");
  machine().payTableEffect->Show(0);
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  // When free games are won again during free games, the multiplier and the frames stay as they
  // are.
  if (!isFreeSpin()) {
    machine().free.start(gamesWon());
    spinInfo.Multiplier = 0;                                       // of earlier free games
    machine().multiplierBonus->animator->setBool("IsFree", true);  // the engine sets off
    AllChangeReelLineEffect(Frame::FreeSymbolWin);
  }
  slotInfo().IsFreeGamesPlayBgm = true;  // from its beginning, also when they are won again
  ShowWinSymbol(Symbol::States::On);
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freegamecount", true, 2, 0, false);
  ChangeState(States::WinFreeGames);
}

// Only opens the celebration: play() waits in WinJackpot, starts the jackpot effect and at last
// gives control to the machine.
void S007ReelMachine::presentJackpot() {
  playSound("se_win");
  machine().payTableEffect->Stop();
  machine().showSign(RoundData::Moment::BigWin);
  machine().ticker().Jackpot();
  ShowWinSymbol(Symbol::States::On);
  ChangeState(States::WinJackpot);
}

// The board can light one row, so with several winning lines it shows the first in the list.
void S007ReelMachine::lightWin(bool) {
  AllChangeReelLineEffect(isFreeSpin() ? Frame::FreeWin : Frame::Win);
  if (spinInfo.winLineList.empty()) {
    machine().payTableEffect->Stop();
  } else {
    machine().payTableEffect->Show(spinInfo.winLineList.front());
  }
}

void S007ReelMachine::showWinAgain(bool) {
  ShowWinSymbol(Symbol::States::Win);
  ChangeState(States::Win);
}

void S007ReelMachine::presentNothing() {
  clearFrames();
  machine().payTableEffect->Stop();
  machine().HideNeonsign();
  KitReelMachine::presentNothing();
}

// Hides the win light alone, so the Free frame still burns when the next free game starts.
void S007ReelMachine::freeGameRested() {
  ShowWinSymbol(Symbol::States::Base);
  for (const auto& frame : arrReelLineEffect) frame->Hide(Frame::FreeWin);
}

// ---- while a feature may come ----

void S007ReelMachine::CheckReelLineEffect(int reel) {
  const ReelSetInfo& info = *reelSetInfo;
  // After a forced stop the final lights are set elsewhere. Without a special symbol on reel 0
  // both flags are false, so nothing is teased.
  if (wasStopped() || (!info.HasFreeGameSymbol && !info.HasJackpotSymbol)) return;
  if (info.arrSpecialSymbol.at(reel)) {
    specialLands(reel);
  } else {
    hopeEnds();
  }
}

// Every reel so far has brought one.
void S007ReelMachine::specialLands(int reel) {
  // The flag speaks for the whole window, so free symbols go before jackpot symbols when both are
  // there.
  const bool isFree = reelSetInfo->HasFreeGameSymbol;
  const int count = ++reelSetInfo->SpecialSymbolCount;
  if (reel == 0) machine().neonsignEffect->Show(isFree ? Sign::FreeSymbol : Sign::JackpotSymbol);
  if (!isFree) machine().jackpotEffect->ShowJackpot(count);
  showFrame(reel, isFree ? Frame::FreeSymbol : Frame::JackpotSymbol);
  // The last sound must end before the next begins, and this also clears the mark that is set
  // again below if another reel is to come.
  stopRainbow();
  if (reel < reelCols - 1) {
    isPlayRainbowSound = true;
    // With three reels the count here is 1 or 2, which gives the two names that stopRainbow()
    // knows.
    playSound(fmt::format("me_rainbow{}.mp3", count));
    showFrame(reel + 1, Frame::Rainbow);
  } else if (!isFree) {
    machine().HideNeonsign();
  }
}

void S007ReelMachine::hopeEnds() {
  stopRainbow();
  clearFrames();
  machine().HideNeonsign();
  machine().jackpotEffect->ShowJackpot(0);
  // Clearing both flags makes CheckReelLineEffect() pass over the reels still to land. A special
  // symbol on reel 2 no longer counts once reel 1 has missed.
  reelSetInfo->HasFreeGameSymbol = reelSetInfo->HasJackpotSymbol = false;
}

void S007ReelMachine::stopRainbow() {
  // The flag also tells SetForcedStopReels() that a feature was being teased, so it has to fall
  // together with the sounds.
  isPlayRainbowSound = false;
  stopSound("me_rainbow1");
  stopSound("me_rainbow2");
}

void S007ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  if (slotInfo().IsWinFreeGames) {
    stopRainbow();
    AllChangeReelLineEffect(Frame::FreeSymbolWin);
  } else if (slotInfo().IsWinJackpot) {
    stopRainbow();
    AllChangeReelLineEffect(Frame::JackpotSymbol);
    // Three is the count that specialLands() would have reached on the last reel.
    machine().jackpotEffect->ShowJackpot(3);
  } else if (isPlayRainbowSound) {
    // The stop came amid a teaser that wins nothing, so its lights must go.
    hopeEnds();
  }
}

// ---- what clips and buttons of a template may ask for ----

void S007ReelMachine::HideUIWinPopup() {
  machine().uiWinPopup->HideWinPopup();
}

void S007ReelMachine::UpdateWinCreditsAndHideWinpopup() {
  machine().uiNumber->UpdateWinCredits("se_wincount");
  // The popup stays for a delay of 5 with the item booster and 3 without, and the reels enter Win
  // only when it has gone.
  after(object(), myInfo().UseItemBooster() ? 5 : 3, {this, [this] {
                                                        HideUIWinPopup();
                                                        ChangeState(States::Win);
                                                      }});
}

// Clips and buttons find these methods by the text given here, so a method renamed in C++ should
// keep its text.
static const engine::Class<S007ReelMachine, KitReelMachine> declared("S007ReelMachine", [](auto& c) {
  c.method("HideUIWinPopup", &S007ReelMachine::HideUIWinPopup);
  c.method("UpdateWinCreditsAndHideWinpopup", &S007ReelMachine::UpdateWinCreditsAndHideWinpopup);
});

}  // namespace tessarine
