/*
 * Adds to the shared reel play a bonus that is handed over to S009BonusGame, and a teaser while
 * bonus or jackpot symbols may still come. A won bonus goes from WinBonus through WinBonusEffect
 * to BonusGameUpdate, where each call of play passes on to the bonus game, and back to Ready
 * through BonusGameEnd. The teaser is decided anew as each reel lands: SpecialSymbolCount in
 * reelSetInfo counts what has come, and lights and isSpinDelay mark the reel that is awaited.
 * Stopping the reels by hand ends it.
 */
#include "machines/S009/S009ReelMachine.h"

#include "engine/Class.h"
#include "engine/Ui.h"

#include "foundation/SoundManager.h"
#include "machines/S009/S009.h"
#include "machines/S009/S009BonusGame.h"
#include "machines/S009/S009NeonsignEffect.h"
#include "machines/S009/S009UIInformation.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

using Sign = S009NeonsignEffect::State;

const ReelSetData& S009ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.states = ReelSetData::States::of<States>();
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 20, 22, 23},
                   .free = {0, 1, 2, 3, 4, 5, 6, 7},
                   .opens = {4, 20, 20, 20, 4, 0, 22, 22, 22, 0, 23, 5, 23, 5, 23}};
    set.teaser.rule = ReelSetData::Teaser::Rule::Scatter;
    set.spinSound = {};
    set.free = {};
    set.bonus = {.symbol = SymbolType::Bonus, .inFreeGames = false};
    set.jackpot.inFreeGames = false;
    set.jackpotRests = true;
    set.countsGamesApart = true;  // in the bonus: lines beside its symbols pay too
    set.payLines.depth = 3;
    set.counter.place = {0, -330};
    set.buttonRests = 0.5f;
    set.oneLine = 1.3f;
    set.allLines = 1.5f;
    set.allSound = true;
    set.allLit = Symbol::States::Win;
    return set;
  }();
  return data;
}

// Only states that differ from the kit are handled here. A free spin waits one second in
// FreeGamesResult before its win is presented; a paid one goes the kit's way at once.
void S009ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::Result:
      if (isFreeSpin()) {
        ChangeState(States::FreeGamesResult);
      } else {
        KitReelMachine::play();
      }
      break;
    case States::FreeGamesResult:
      if (WaitForSeconds(1)) present();
      break;
    case States::WinBonus:
      if (WaitForSeconds(2)) openBonus();
      break;
    case States::BonusGameUpdate:
      machine().BonusGame->GameUpdate();
      break;
    case States::BonusGameEnd:
      closeBonus();
      break;
    default:
      KitReelMachine::play();
  }
}

void S009ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  endTeaser();
}

// Lights and rainbow of the last spin must be gone before the reels move.
void S009ReelMachine::Spin() {
  endTeaser();
  KitReelMachine::Spin();
}

// ---- the bonus ----

// Each special symbol is a shot.
void S009ReelMachine::winBonus() {
  KitReelMachine::winBonus();
  // S009BonusGame measures its shots against this number, so it must be set before the bonus
  // opens: three symbols give three shots.
  slotInfo().FreeGamesSubCount = specialSymbolCount;
}

void S009ReelMachine::presentBonus() {
  PaylineReset();
  playSound("se_specialstop");
  playSound("me_congratulation");
  machine().ticker().Congratulations(0);
  machine().Girl->play("Action_Re");
  machine().showSign(RoundData::Moment::Win);
  ShowWinSymbol(SymbolType::Bonus);
  ChangeWinSymbol(Symbol::States::Win);
  enter(States::WinBonus);
}

void S009ReelMachine::openBonus() {
  slotInfo().IsWinBonusGames = false;
  slotInfo().IsRemainBonusGames(true);
  // Leaving WinBonus before the request keeps a later call of play from opening the bonus again
  // while the answer is on its way.
  ChangeState(States::WinBonusEffect);
  machine().GamePlayEffect->setTrigger("IsBonusGameStart");
  machine().BonusGame->OnRequestServerData();
}

// Ends in Ready, so play runs it once for each bonus.
void S009ReelMachine::closeBonus() {
  machine().startMusic();
  machine().Girl->play("Idle_Re");
  machine().HideNeonsign();
  PaylineReset();
  ChangeAllSymbolState(Symbol::States::Base);
  ChangeState(States::Ready);
}

// Switches the button of each cell in symbolList, whatever symbol it holds, since a tap anywhere
// fires the next shot.
void S009ReelMachine::acceptShots(bool accept) {
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) cell->get<engine::Button>()->setEnabled(accept);
  }
}

// What the reels have promised is taken back.
void S009ReelMachine::presentNothing() {
  // In free games the sign stays as it is between spins.
  if (!isFreeSpin()) machine().HideNeonsign();
  ChangeAllSymbolState(Symbol::States::Base);
  KitReelMachine::presentNothing();
}

void S009ReelMachine::lightWin(bool) {
  if (slotInfo().IsGreaterThanWin) playSound("me_congratulation");
}

// ---- while something may come ----

void S009ReelMachine::reelLands(KitReel& reel) {
  // The sound needs a running teaser: a special symbol that lands while SpecialCheck is off stays
  // silent here.
  if (!wasStopped() && SpecialCheck && reelSetInfo->arrSpecialSymbol.at(reel.index))
    playSound("se_specialstop");
  KitReelMachine::reelLands(reel);
}

// From here on CheckReelLineEffect does nothing, so what the teaser has already lit must be
// cleared now.
void S009ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  machine().HideNeonsign();
  endTeaser();
}

// The awaited reel has arrived, so its light goes out first. The bonus is asked before the
// jackpot: if the window can hold both, a special symbol counts for the bonus. A plain reel
// matters only when a special symbol has landed before it.
void S009ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  lights.at(reel)->setActive(false);
  const bool isSpecial = reelSetInfo->arrSpecialSymbol.at(reel);
  if (isSpecial && reelSetInfo->HasBonusGameSymbol) {
    bonusLands(reel);
  } else if (isSpecial && reelSetInfo->HasJackpotSymbol) {
    jackpotLands(reel);
  } else if (reelSetInfo->SpecialSymbolCount > 0) {
    otherLands(reel);
  }
}

// The first symbol starts the teaser only on reels 0 to 2. With symbols on reels 0 and 2, reel 0
// starts it at count 1 and reel 2 arrives with count 2; from 3 on, if no more may come, the
// rainbow ends.
void S009ReelMachine::bonusLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  if (reel <= 2 && count == 1) startTeaser(reel);
  if (scatterMayCome(reel, count)) {
    machine().neonsignEffect->Show(Sign::Move);
    tease(reel, SymbolType::Bonus);
  } else if (count >= 3) {
    endRainbow();
  }
}

// A jackpot teaser starts on reel 0 or not at all.
void S009ReelMachine::jackpotLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  if (reel == 0) startTeaser(reel);
  if (jackpotMayCome(reel, count)) {
    machine().neonsignEffect->Show(Sign::JackpotSymbol);
    tease(reel, SymbolType::Jackpot);
  } else if (slotInfo().IsWinJackpot) {
    ShowWinSymbol(reel, SymbolType::Jackpot, Symbol::States::On, Symbol::States::Off);
    endRainbow();
  }
}

void S009ReelMachine::otherLands(int reel) {
  // The exchange reads the flag and clears it in one step: a reel that was awaited and brought
  // nothing is dimmed, once.
  if (std::exchange(reels.at(reel)->isSpinDelay, false)) {
    reels.at(reel)->ChangeAllSymbolState(Symbol::States::Off);
  }
  // A bonus may skip a reel, so the wait can pass on to the next one; a jackpot row is broken by
  // the first gap, and its sign goes out.
  if (reelSetInfo->HasBonusGameSymbol && scatterMayCome(reel, reelSetInfo->SpecialSymbolCount)) {
    awaitNext(reel);
  } else {
    if (reelSetInfo->HasJackpotSymbol) machine().HideNeonsign();
    endTeaser();
  }
}

// The reels before this one step back.
void S009ReelMachine::startTeaser(int reel) {
  SpecialCheck = true;
  startRainbow(0.7f);
  // For reel 2 this dims reels 0 and 1, which held no special symbol; for reel 0 there is nothing
  // to dim.
  for (int i = 0; i < reel; ++i) reels.at(i)->ChangeAllSymbolState(Symbol::States::Off);
}

// The reel shows what it brought, and the next one takes its time.
void S009ReelMachine::tease(int reel, int symbol) {
  ShowWinSymbol(reel, symbol, Symbol::States::On, Symbol::States::Off);
  awaitNext(reel);
}

// Needs a reel after this one; for the last reel at() throws. Callers ask scatterMayCome or
// jackpotMayCome first.
void S009ReelMachine::awaitNext(int reel) {
  lights.at(reel + 1)->setActive(true);
  reels.at(reel + 1)->isSpinDelay = true;
}

void S009ReelMachine::endTeaser() {
  endRainbow();
  SpecialCheck = false;
  for (const auto& light : lights) light->setActive(false);
}

// ---- what clips and buttons of a template may ask for ----

void S009ReelMachine::OnStartFreeGame() {
  playMusic({"bgm_freegame"});
  playSound("me_freestart");
  slotInfo().IsRemainFreeGames(true);
  ChangeAllSymbolState(Symbol::States::Base);
  ChangeState(States::Ready);
  machine().ChangeState(S009::States::AutoPlay);
}

void S009ReelMachine::OnEndBonusOrFreeGame() {
  // Games are left, so play goes on; the closing steps below wait for the last one.
  if (slotInfo().FreeGamesCount > 0) {
    machine().ChangeState(S009::States::AutoPlay);
    return;
  }
  slotInfo().IsRemainFreeGames(false);
  machine().startMusic();
  playSound("me_freeend");
  machine().ChangeState(S009::States::FreeGamesResult);
}

void S009ReelMachine::OnClickReelStopButton(int reel) {
  reels.at(reel)->isForcedStopReel = true;
}

void S009ReelMachine::SetForcedStopReel(int reel) {
  reels.at(reel)->SetForcedStopReel(Symbol::States::Base);
}

void S009ReelMachine::ShowBonusSymbolAnimation(int state) {
  ChangeWinSymbol(static_cast<Symbol::States>(state));
}

// Covers the paying window only, and leaves winning cells in the state they have.
void S009ReelMachine::ChangeAllSymbolOff() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      const auto cell = cellAt(row, reel);
      if (!cell->IsWinSymbol()) cell->ChangeState(Symbol::States::Off);
    }
  }
}

static const engine::Class<S009ReelMachine, KitReelMachine> declared("S009ReelMachine", [](auto& c) {
  c.field("lights", &S009ReelMachine::lights);
  c.method("OnStartFreeGame", &S009ReelMachine::OnStartFreeGame);
  c.method("OnEndBonusOrFreeGame", &S009ReelMachine::OnEndBonusOrFreeGame);
  c.method("OnClickReelStopButton", &S009ReelMachine::OnClickReelStopButton);
  // The template's name has an s at the end, but it is bound to the version that takes one reel,
  // not to the override without arguments.
  c.method("SetForcedStopReels", &S009ReelMachine::SetForcedStopReel);
  c.method("ShowBonusSymbolAnimation", &S009ReelMachine::ShowBonusSymbolAnimation);
  c.method("ChangeAllSymbolOff", &S009ReelMachine::ChangeAllSymbolOff);
});

}  // namespace tessarine
